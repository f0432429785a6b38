/*
 * Passes a component's work on: its name comes from the object, destroying and enabling go through
 * Life, and routines go to a runner that is made with the first one.
 */
#include "Engine/Scene/Component.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Types.h"
#include "Engine/Scene/Life.h"
#include "Engine/Scene/Object.h"

namespace Engine {

void Component::Describe(TypeBuilder<Component>&) {}

Component::Component() = default;
Component::~Component() = default;

const std::string& Component::Name() const {
    return m_Object->Name();
}

void Component::Destroy() {
    Life::Destroy(*this);
}

void Component::SetEnabled(bool enabled) {
    Life::SetEnabled(*this, enabled);
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (IsDestroyed() || !m_Object->IsActiveInHierarchy()) {
        LogError("A routine can't run on " + m_Object->Path() + ", which is not active");
        // An empty handle is the answer when nothing was started.
        return {};
    }
    if (!m_Routines) m_Routines = std::make_unique<RoutineRunner>();
    return m_Routines->Start(std::move(routine));
}

void Component::StopRoutines() {
    // The runner itself is kept for later routines.
    if (m_Routines) m_Routines->StopAll();
}

}
