#include "Varnley2/App/Program.h"
#include "Engine/Core/Types.h"
#include "Engine/Device/Options.h"
#include "Engine/Preview.h"
#include "Engine/Scene/Object.h"
#include "Engine/Start.h"
#include "Rules/Data/RegisterTypes.h"
#include "TVK/Debugging/M.h"
#include "Varnley2/Sampler/Sampler.h"
#include "Varnley2/Show/Show.h"
#include "Varnley2/World/WorldTypes.h"

namespace VRN2 {

void StartProgram(const Engine::Display::Options& display) {
    TVK::M::Init();
    TVK::M::SetOnlyProblems(true);
    Engine::Start(display);
    RegisterRulesTypes();
    RegisterWorldTypes();
    Engine::Types::Register<Show, ShowCar, Sampler, EaseGraph, Wall>();

    if (const auto shown = Engine::Options::Find("show"))
        Engine::Preview(*shown);
    else
        Engine::Object::Create("Show")->Add<Show>();
}

}
