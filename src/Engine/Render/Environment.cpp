/*
 * Describes the fields of Atmosphere and Environment by name and decides which environment counts.
 * Components are in the roster while enabled; Active searches it, and Result joins the chosen
 * one's atmosphere with the colours of its sky material.
 */
#include "Engine/Render/Environment.h"
#include "Engine/Core/Types.h"
#include "Engine/Render/Roster.h"
#include "Engine/Scene/Object.h"
#include "Engine/Scene/Scene.h"

namespace Engine {

void Atmosphere::Describe(TypeBuilder<Atmosphere>& type) {
    type.Field("skyTop", &Atmosphere::skyTop)
        .Field("skyHorizon", &Atmosphere::skyHorizon)
        .Field("ground", &Atmosphere::ground)
        .Field("ambient", &Atmosphere::ambient)
        .Field("fog", &Atmosphere::fog)
        .Field("fogColor", &Atmosphere::fogColor)
        .Field("fogStart", &Atmosphere::fogStart)
        .Field("fogEnd", &Atmosphere::fogEnd)
        .Field("exposure", &Atmosphere::exposure)
        .Field("bloom", &Atmosphere::bloom)
        .Field("shadowDistance", &Atmosphere::shadowDistance);
}

void Environment::Describe(TypeBuilder<Environment>& type) {
    type.Base<Component>()
        .Field("atmosphere", &Environment::atmosphere)
        .Field("sky", &Environment::sky)
        .Field("motionBlur", &Environment::motionBlur)
        .Field("ambientOcclusion", &Environment::ambientOcclusion);
}

void Environment::Enabled() {
    Roster<Environment>::Join(*this);
}
void Environment::Disabled() {
    Roster<Environment>::Leave(*this);
}

// The first in the roster that belongs to the active scene wins. If there is none, the last of all
// steps in, so an environment from another scene is still used.
Environment* Environment::Active() {
    const auto& all = Roster<Environment>::All();
    for (Environment* environment : all) {
        if (environment->GetObject().GetScene() == &Scene::Active()) return environment;
    }
    return all.empty() ? nullptr : all.back();
}

Atmosphere Environment::Result() const {
    // A copy is changed, so the component's own colours return once sky is taken away. Colours
    // that the material lacks stay as they are.
    Atmosphere result = atmosphere;
    if (!sky) return result;
    const auto take = [&](const char* name, Color& color) {
        if (sky->HasColor(name)) color = sky->GetColor(name);
    };
    take("_SkyTop", result.skyTop);
    take("_SkyHorizon", result.skyHorizon);
    take("_Ground", result.ground);
    return result;
}

}
