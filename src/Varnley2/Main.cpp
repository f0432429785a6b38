/*
 * Stores the command line first, because StartProgram looks up the option "show", then runs frames
 * until Escape quits; a failed start exits with 1.
 */
#include "Engine/Device/Options.h"
#include "Engine/Input/Input.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Start.h"
#include "Varnley2/App/Program.h"

int main(int count, char** arguments) {
    Engine::Options::Set(count, arguments);
    if (!VRN2::StartProgram({})) return 1;
    Engine::Frame::Add(Engine::FrameStage::Update, "Keys", [](float) {
        if (Engine::Input::WasPressed(Engine::Key::Escape)) Engine::Frame::Quit();
    });
    Engine::Run();
}
