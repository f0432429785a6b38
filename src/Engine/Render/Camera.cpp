/*
 * Joins enabled cameras to a roster, from which Main picks one, and turns a camera's fields and
 * its object's pose into a Lens. That lens is built anew for every request, so a changed field or
 * a moved object takes effect at once.
 */
#include "Engine/Render/Camera.h"
#include "Engine/Core/Types.h"
#include "Engine/Render/Display.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Render/Roster.h"
#include "Engine/Scene/Object.h"

namespace Engine {

void Camera::Describe(TypeBuilder<Camera>& type) {
    type.Base<Component>()
        .Field("fieldOfView", &Camera::fieldOfView)
        .Field("flat", &Camera::flat)
        .Field("flatSize", &Camera::flatSize)
        .Field("nearest", &Camera::nearest)
        .Field("farthest", &Camera::farthest)
        .Field("viewport", &Camera::viewport)
        .Field("layers", &Camera::layers)
        .Field("order", &Camera::order)
        .Field("clearing", &Camera::clearing)
        .Field("background", &Camera::background)
        .Field("smoothEdges", &Camera::smoothEdges);
}

void Camera::Enabled() {
    Roster<Camera>::Join(*this);
}
void Camera::Disabled() {
    Roster<Camera>::Leave(*this);
}

// Cameras with a target of their own don't count. Among equal orders the one that comes first in
// the roster wins.
Camera* Camera::Main() {
    Camera* first = nullptr;
    for (Camera* camera : Roster<Camera>::All()) {
        if (!camera->target && (!first || camera->order < first->order)) first = camera;
    }
    return first;
}

Lens Camera::GetLens() const {
    Lens lens;
    lens.position = GetObject().Position();
    lens.rotation = GetObject().Rotation();
    lens.flat = flat;
    lens.fieldOfView = fieldOfView;
    lens.flatSize = flatSize;
    lens.nearest = nearest;
    lens.farthest = farthest;
    lens.viewport = viewport;
    // Without a target the display's size is used.
    lens.targetSize = target ? target->Size() : Vector2(Display::Size());
    return lens;
}

void Camera::Render() {
    Drawing::Draw(*this);
}

}
