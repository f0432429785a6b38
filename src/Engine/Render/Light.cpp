/*
 * A light that joins the roster when enabled and leaves it when disabled. Source combines its
 * settings with the place and forward direction of its object at the time of the call.
 */
#include "Engine/Render/Light.h"
#include "Engine/Core/Types.h"
#include "Engine/Render/Roster.h"
#include "Engine/Scene/Object.h"

namespace Engine {

void Light::Describe(TypeBuilder<Light>& type) {
    type.Base<Component>()
        .Field("kind", &Light::kind)
        .Field("color", &Light::color)
        .Field("strength", &Light::strength)
        .Field("range", &Light::range)
        .Field("angle", &Light::angle)
        .Field("layers", &Light::layers)
        .Field("shadow", &Light::shadow);
}

void Light::Enabled() {
    Roster<Light>::Join(*this);
}
void Light::Disabled() {
    Roster<Light>::Leave(*this);
}

// Copies field by field, so a new setting that drawing needs must be added here as well as in
// Describe.
LightSource Light::Source() const {
    LightSource source;
    source.kind = kind;
    source.color = color;
    source.strength = strength;
    source.position = GetObject().Position();
    source.direction = GetObject().Forward();
    source.range = range;
    source.angle = angle;
    source.layers = layers;
    source.shadow = shadow;
    return source;
}

}
