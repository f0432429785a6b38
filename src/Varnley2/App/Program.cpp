/*
 * Brings the program up in a fixed order: the types, then the engine, the pictures for texts and
 * last the first object. Types are registered before the engine starts and before any object is
 * created here, so that content naming a type can find it.
 */
#include "Varnley2/App/Program.h"
#include "Engine/Core/Types.h"
#include "Engine/Device/Folders.h"
#include "Engine/Device/Options.h"
#include "Engine/Preview.h"
#include "Engine/Render/Content.h"
#include "Engine/Scene/Object.h"
#include "Engine/Start.h"
#include "Engine/Text/TextSprites.h"
#include "Rules/Data/RegisterTypes.h"
#include "TVK/Dates/DateRanges.h"
#include "TVK/Debugging/M.h"
#include "Varnley2/Sampler/Sampler.h"
#include "Varnley2/Show/Show.h"
#include "Varnley2/UI/Hanging/HangingBox.h"
#include "Varnley2/World/WorldTypes.h"

namespace VRN2 {

void RegisterTypes() {
    Engine::RegisterTypes();
    RegisterRulesTypes();
    RegisterWorldTypes();
    TVK::RegisterDateRanges();
    Engine::Types::Register<Show, ShowCar, Sampler, EaseGraph, Wall, MenuPhysicsRoot, HangingBox>();
}

namespace {

/// Texts may show every thing that has a picture: <sprite name="coin">.
void AddTextSprites() {
    // The file name without its ending becomes the sprite's name: coin.png is added as "coin".
    for (const auto& file : Engine::ListFiles(Engine::Folders::Content() / "pictures/things", ".png"))
        Engine::TextSprites::Common().Add(
            file.stem().string(), Engine::Content::LoadSprite("pictures/things/" + file.filename().string()));
}

}

bool StartProgram(const Engine::Display::Options& display) {
    TVK::M::Init();
    TVK::M::SetOnlyProblems(true);
    RegisterTypes();
    Engine::Start(display);
    AddTextSprites();

    // With this option the game's own Show object isn't created, and the result of the preview
    // decides whether the start succeeded.
    if (const auto shown = Engine::Options::Find("show")) return Engine::Preview(*shown);
    Engine::Object::Create("Show")->Add<Show>();
    return true;
}

}
