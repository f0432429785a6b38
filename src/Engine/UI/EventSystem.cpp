/*
 * Runs the input of each event system in turns and finds what lies under a point of the screen. A
 * tick makes its system the current one, picks the first module that wants to work and lets it
 * process; code called meanwhile gets that system from Current. Selection belongs to each system,
 * whereas the raycasters are shared: their hits are gathered in one list and sorted with the
 * topmost first.
 */
#include "Engine/UI/EventSystem.h"
#include "Engine/Core/Types.h"
#include "Engine/Render/Roster.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/PointerModule.h"
#include <algorithm>
#include <tuple>

namespace Engine {

namespace {

Ref<EventSystem> s_Current;

}

// Remembers the system before it, so turns can be nested: when B's turn ends within A's, A is
// current again.
EventSystem::Turn::Turn(EventSystem& system) : m_Before(std::exchange(s_Current, &system)) {}
EventSystem::Turn::~Turn() {
    s_Current = m_Before;
}

void Raycaster::Describe(TypeBuilder<Raycaster>& type) {
    type.Base<Component>();
}

const std::vector<Raycaster*>& Raycaster::All() {
    return Roster<Raycaster>::All();
}
void Raycaster::Enabled() {
    Roster<Raycaster>::Join(*this);
}
void Raycaster::Disabled() {
    Roster<Raycaster>::Leave(*this);
}

void UIRaycaster::Describe(TypeBuilder<UIRaycaster>& type) {
    type.Base<Raycaster>();
}

// A nested canvas without its own order has its nodes in the list of the canvas that draws it, so
// rank and place come from there, while the search is limited to the canvas on this object.
void UIRaycaster::Raycast(const Vector2& screen, std::vector<RaycastHit>& hits) {
    Canvas* canvas = Get<Canvas>();
    if (!canvas || !canvas->IsActiveAndEnabled()) return;
    Canvas& drawn = canvas->DrawnBy();
    const std::vector<Canvas*>& order = Canvas::InOrder();
    const auto rank = std::ranges::find(order, &drawn) - order.begin();
    std::vector<std::size_t> places;
    drawn.FindHits(*canvas, screen, places);
    for (auto place = places.rbegin(); place != places.rend(); ++place) {
        RaycastHit hit;
        hit.object = &drawn.m_Nodes[*place].rect->GetObject();
        hit.raycaster = this;
        hit.screen = screen;
        hit.rank = static_cast<int>(rank);
        hit.place = static_cast<int>(*place);
        hits.push_back(hit);
    }
}

void EventSystem::Describe(TypeBuilder<EventSystem>& type) {
    type.Base<Component>()
        .UpdateOrder(-50) // input comes before menus and the game
        .Field("firstSelected", &EventSystem::m_FirstSelected)
        .Field("ticksItself", &EventSystem::m_TicksItself)
        .Field("sendsMoves", &EventSystem::m_SendsMoves)
        .Field("dragThreshold", &EventSystem::m_DragThreshold);
}

EventSystem* EventSystem::Current() {
    if (s_Current) return s_Current.Get();
    return All().empty() ? nullptr : All().front();
}
const std::vector<EventSystem*>& EventSystem::All() {
    return Roster<EventSystem>::All();
}

void EventSystem::Enabled() {
    Roster<EventSystem>::Join(*this);
}
void EventSystem::Disabled() {
    Roster<EventSystem>::Leave(*this);
    if (InputModule* module = m_Module.Get()) module->Deactivated();
    // Forgotten, so that the next tick after enabling calls Activated again.
    m_Module = nullptr;
}

void EventSystem::Update(float) {
    if (m_TicksItself) Tick();
}

void EventSystem::Tick() {
    if (!IsActiveAndEnabled()) return;
    const Turn turn(*this);
    // Added before the search below, so that an object without a module gets one in the same tick.
    if (!Get<InputModule>()) GetObject().Add<StandardInput>();
    InputModule* wanted = nullptr;
    for (InputModule* module : GetObject().GetAll<InputModule>()) {
        if (!wanted && module->WantsToWork()) wanted = module;
    }
    // The old module is deactivated before the new one is activated, and neither is called while
    // the choice stays the same.
    if (m_Module != wanted) {
        if (InputModule* module = m_Module.Get()) module->Deactivated();
        m_Module = wanted;
        if (wanted) wanted->Activated();
    }
    if (InputModule* module = m_Module.Get()) module->Process();
}

void EventSystem::Select(Object* object) {
    UIEvent event{this};
    Select(object, event);
}

void EventSystem::Select(Object* object, UIEvent& event) {
    // The flag stops handlers of the two events below from changing the selection while it is
    // being announced.
    if (m_IsSelecting || m_Selected == object) return;
    const Turn turn(*this);
    m_IsSelecting = true;
    event.system = this;
    const Ref<Object> old = m_Selected;
    // Stored before anyone is told, so the deselected object already sees the new one in Selected.
    m_Selected = object;
    Events::Send(old.Get(), &IDeselected::Deselected, event);
    Events::Send(m_Selected.Get(), &ISelected::Selected, event);
    m_IsSelecting = false;
}

std::vector<RaycastHit> EventSystem::Raycast(const Vector2& screen) {
    std::vector<RaycastHit> hits;
    for (Raycaster* raycaster : Raycaster::All()) {
        if (!raycaster->IsDestroyed()) raycaster->Raycast(screen, hits);
    }
    // Highest rank first, then the nearest, then the one drawn last. The distance is negated
    // because the order is descending: (2, -5, 3) comes before (2, -5, 1), and both before (1, -1,
    // 9).
    std::ranges::sort(hits, std::greater(),
        [](const RaycastHit& hit) { return std::tuple(hit.rank, -hit.distance, hit.place); });
    return hits;
}

bool EventSystem::IsPointerOver(std::optional<int> id) const {
    const InputModule* module = m_Module.Get();
    return module && module->IsPointerOver(id);
}

void InputModule::Describe(TypeBuilder<InputModule>& type) {
    type.Base<Component>();
}

// A module must sit on the same object as its event system.
EventSystem& InputModule::System() const {
    return *Get<EventSystem>();
}

}
