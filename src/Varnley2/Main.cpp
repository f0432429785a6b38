#include "Engine/Animation/AnimationTypes.h"
#include "Engine/Core/Types.h"
#include "Engine/Device/Options.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/WindowEvents.h"
#include "Engine/Render/Display.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Render/RenderTypes.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Object.h"
#include "Rules/Data/RegisterTypes.h"
#include "TVK/Debugging/M.h"
#include "Varnley2/Show/Show.h"
#include "Varnley2/World/WorldTypes.h"

int main(int count, char** arguments) {
    Engine::Options::Set(count, arguments);
    TVK::M::Init();
    TVK::M::SetOnlyProblems(true);
    Engine::Display::Open({});
    Engine::RegisterRenderTypes();
    Engine::RegisterAnimationTypes();
    VRN2::RegisterRulesTypes();
    VRN2::RegisterWorldTypes();
    Engine::Types::Register<VRN2::Show, VRN2::ShowCar>();

    Engine::WindowEvents::Start();
    Engine::Input::Start();
    Engine::Drawing::Start();
    Engine::Frame::Add(Engine::FrameStage::Update, "Keys", [](float) {
        if (Engine::Input::WasPressed(Engine::Key::Escape)) Engine::Frame::Quit();
    });
    Engine::Object::Create("Show")->Add<VRN2::Show>();
    Engine::Frame::RunUntilQuit();
    Engine::Display::Close();
}
