/*
 * Registers the component types group by group, and starts and runs the engine's parts in a fixed
 * order. Start opens the display before window events, input, UI and drawing begin. Run returns
 * only when the frame loop has ended, the preferences are flushed and the display is closed.
 */
#include "Engine/Start.h"
#include "Engine/Animation/AnimationTypes.h"
#include "Engine/Audio/AudioTypes.h"
#include "Engine/Core/Types.h"
#include "Engine/Device/Preferences.h"
#include "Engine/Input/Input.h"
#include "Engine/Input/WindowEvents.h"
#include "Engine/Locale/LocaleTypes.h"
#include "Engine/Physics2D/Joint2D.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Render/RenderTypes.h"
#include "Engine/Scene/Frame.h"
#include "Engine/UI/ParticlePicture.h"
#include "Engine/UI/UI.h"

namespace Engine {

void RegisterTypes() {
    RegisterRenderTypes();
    RegisterAnimationTypes();
    RegisterAudioTypes();
    RegisterLocaleTypes();
    RegisterPhysics2DTypes();
    UI::RegisterTypes();
    Types::Register<ParticlePicture>();
}

void Start(const Display::Options& display) {
    Display::Open(display);
    WindowEvents::Start();
    Input::Start();
    UI::Start();
    Drawing::Start();
}

void Run() {
    Frame::RunUntilQuit();
    Preferences::Flush(); // what nobody asked to keep yet
    Display::Close();
}

}
