/*
 * Moves a content rectangle behind a viewport and keeps the two scrollbars in step with it. Drags
 * move the content directly and leave a speed behind; wheel and Show leave a distance in m_ToGo;
 * LateUpdate hands both to Glide, which also brings content back from beyond its ends. WayBack is
 * the one measure of those ends, and everything is reckoned in the viewport's units with y
 * pointing up. RefreshBars compares what is seen with the last time and reports a new place.
 */
#include "Engine/UI/ScrollView.h"
#include "Engine/Core/Time.h"
#include "Engine/Core/Types.h"
#include <algorithm>
#include <cmath>

namespace Engine {

namespace {

constexpr float SlowestFlick = 30; ///< units a second
constexpr float Nearly = 0.5f;     ///< a unit that nobody sees
constexpr float Give = 0.55f;      ///< how easily content leaves its ends

/// How far something gives way that is pulled beyond its end: less and less.
float Stretch(float pulled, float room) {
    if (room <= 0) return 0;
    // With a room of 400, a pull of 100 gives 48 and one of 1000 gives 232; the room itself is
    // never reached.
    return std::copysign(room * (1 - 1 / (std::abs(pulled) * Give / room + 1)), pulled);
}
/// How far one must have pulled for that.
float Unstretched(float stretch, float room) {
    // The inverse of Stretch, which has no answer once the stretch fills the room; 0.95 keeps the
    // divisor below away from 0.
    const float part = room > 0 ? std::min(std::abs(stretch) / room, 0.95f) : 0;
    return std::copysign((1 / (1 - part) - 1) * room / Give, stretch);
}

}

void ScrollView::Describe(TypeBuilder<ScrollView>& type) {
    type.Base<UIComponent>()
        .Field("content", &ScrollView::m_Content)
        .Field("viewport", &ScrollView::m_Viewport)
        .Field("barX", &ScrollView::m_BarX)
        .Field("barY", &ScrollView::m_BarY)
        .Field("horizontal", &ScrollView::m_Horizontal)
        .Field("vertical", &ScrollView::m_Vertical)
        .Field("hidesBars", &ScrollView::m_HidesBars)
        .Field("ends", &ScrollView::m_Ends)
        .Field("springTime", &ScrollView::m_SpringTime)
        .Field("slowdown", &ScrollView::m_Slowdown)
        .Field("wheelStep", &ScrollView::m_WheelStep)
        .Field("onChange", &ScrollView::m_OnChange);
}

void ScrollView::Enabled() {
    UIComponent::Enabled();
    if (m_Content) m_Content->SetShownOnPixels(true);
    if (m_BarX) m_BarX->changed.AddOnce(this, &ScrollView::MoveByBarX);
    if (m_BarY) m_BarY->changed.AddOnce(this, &ScrollView::MoveByBarY);
}
void ScrollView::Disabled() {
    if (m_BarX) m_BarX->changed.Remove(this, &ScrollView::MoveByBarX);
    if (m_BarY) m_BarY->changed.Remove(this, &ScrollView::MoveByBarY);
    // A drag or flick that was under way must not go on when the view is enabled again.
    m_IsDragging = false;
    Stop();
    UIComponent::Disabled();
}

void ScrollView::SetContent(UIRect* content) {
    m_Content = content;
    if (content) content->SetShownOnPixels(true);
    Stop();
}
void ScrollView::SetAxes(bool horizontal, bool vertical) {
    m_Horizontal = horizontal;
    m_Vertical = vertical;
}

// Without a viewport of its own the content's parent serves, and without that this object's
// rectangle.
UIRect& ScrollView::Viewport() const {
    if (m_Viewport) return *m_Viewport;
    UIRect* parent = m_Content ? m_Content->ParentRect() : nullptr;
    return parent ? *parent : GetRect();
}

ScrollView::Room ScrollView::FindRoom() const {
    const UIRect& view = Viewport();
    // Two equal rectangles make WayBack find nothing to correct and Place report the beginning.
    if (!m_Content) return {view.LocalRect(), view.LocalRect()};
    // Going through world corners takes in the content's own scale and pivot.
    const auto corners = m_Content->WorldCorners();
    const Vector3 low = view.GetObject().ToLocalPoint(corners[0]),
                  high = view.GetObject().ToLocalPoint(corners[2]);
    return {{low.x, low.y, high.x - low.x, high.y - low.y}, view.LocalRect()};
}

// With a view from 0 to 400 and content from -100 to 900, a shift of 150 would leave a gap of 50
// on the left, so x comes out as -50. Vertically the signs turn round, as the beginning is the
// upper edge.
Vector2 ScrollView::WayBack(const Vector2& shift) const {
    if (m_Ends == Ends::None) return {0, 0};
    const auto [content, view] = FindRoom();
    Vector2 way(0, 0);
    // What is smaller than the view stands at its beginning: on the left, at the top.
    const float left = view.x - content.x - shift.x, right = view.Right() - content.Right() - shift.x;
    if (m_Horizontal) way.x = left < 0 || content.width <= view.width ? left : std::max(right, 0.0f);
    const float top = view.Top() - content.Top() - shift.y, bottom = view.y - content.y - shift.y;
    if (m_Vertical) way.y = top > 0 || content.height <= view.height ? top : std::min(bottom, 0.0f);
    return way;
}

void ScrollView::MoveContent(const Vector2& shift) {
    if (!m_Content) return;
    // An axis that is switched off is dropped here, so callers may pass a shift for both.
    const Vector2 way(m_Horizontal ? shift.x : 0, m_Vertical ? shift.y : 0);
    if (way != Vector2(0, 0)) m_Content->SetPosition(m_Content->Position() + way);
}

Vector2 ScrollView::Place() const {
    const auto [content, view] = FindRoom();
    const auto place = [](float hidden, float all, float whenAllIsSeen) {
        // Content 1000 wide in a view of 400, with 150 hidden on the left, stands at 150 / 600 =
        // 0.25. Where next to nothing is hidden the division would mean nothing, and the beginning
        // is given: 0 for x, 1 for y.
        return all > Nearly / 10 ? std::clamp(hidden / all, 0.0f, 1.0f) : whenAllIsSeen;
    };
    return {place(view.x - content.x, content.width - view.width, 0),
        place(view.y - content.y, content.height - view.height, 1)};
}

void ScrollView::SetPlace(const Vector2& place) {
    Stop();
    const auto [content, view] = FindRoom();
    const Vector2 hidden(
        std::max(content.width - view.width, 0.0f), std::max(content.height - view.height, 0.0f));
    // Place turned round: 0.25 of 600 hidden units puts the content's left edge 150 left of the
    // view's.
    const Vector2 goal = Vector2(view.x, view.y) -
        hidden * Vector2(std::clamp(place.x, 0.0f, 1.0f), std::clamp(place.y, 0.0f, 1.0f));
    MoveContent(goal - Vector2(content.x, content.y));
    RefreshBars();
}

void ScrollView::Show(const UIRect& rect, bool atOnce) {
    const Rect view = Viewport().LocalRect();
    const auto corners = rect.WorldCorners();
    const Object& frame = Viewport().GetObject();
    const Vector3 low = frame.ToLocalPoint(corners[0]), high = frame.ToLocalPoint(corners[2]);
    Vector2 way(0, 0);
    // A rectangle wider than the view is aligned at its left edge, and a taller one below at its
    // top, so that its beginning is seen.
    if (low.x < view.x || high.x - low.x > view.width) {
        way.x = view.x - low.x;
    } else if (high.x > view.Right()) {
        way.x = view.Right() - high.x;
    }
    if (high.y > view.Top() || high.y - low.y > view.height) {
        way.y = view.Top() - high.y;
    } else if (low.y < view.y) {
        way.y = view.y - low.y;
    }
    Stop();
    // Near an end the full way would uncover empty space; this takes back what is too much.
    way += WayBack(way);
    if (atOnce) {
        MoveContent(way);
        RefreshBars();
    } else {
        m_ToGo = way;
    }
}

void ScrollView::Stop() {
    m_Velocity = m_ToGo = {0, 0};
}

bool ScrollView::IsMoving() const {
    return m_IsDragging || m_Velocity != Vector2(0, 0) || m_ToGo != Vector2(0, 0);
}

/// A finger that comes down on a list in full flight stops it and clicks nothing.
void ScrollView::DragPrepared(PointerEvent& event) {
    if (event.button != PointerButton::Left) return;
    // The speed has to be read before Stop clears it. Above 4 * 30 = 120 units a second the press
    // only catches the list, and PointerModule::Release then sends no click.
    if (glm::length(m_Velocity) > 4 * SlowestFlick) event.mayClick = false;
    Stop();
}

void ScrollView::DragBegan(PointerEvent& event) {
    const Vector2 way = event.position - event.pressPosition;
    const int axis = std::abs(way.x) > std::abs(way.y) ? 0 : 1;
    // A drag along an axis that doesn't move here belongs to a view around this one, if there is any.
    Object* outer = Moves(axis) ? nullptr : Events::FindTaker<IDragged>(GetObject().Parent());
    if (outer) {
        // From now on the module sends Dragged and DragEnded to the outer view. It has already
        // sent DragBegan to this one, so the outer one gets it from here.
        event.dragged = outer;
        Events::Send(outer, &IDragged::DragBegan, event);
        return;
    }
    const std::optional<Vector2> local = Viewport().ScreenToLocal(event.position);
    if (event.button != PointerButton::Left || !local) return;
    m_IsDragging = true;
    m_Grip = *local;
    m_DraggedSince = {0, 0};
    const Vector2 back = WayBack(), room = Viewport().Size(); // it may be caught on its way back
    // Content caught 48 beyond its end counts as pulled by 100, so 52 are still owed. Without this
    // it would jump at the first movement.
    m_Pull = back + Vector2(Unstretched(-back.x, room.x), Unstretched(-back.y, room.y));
}

void ScrollView::Dragged(PointerEvent& event) {
    const std::optional<Vector2> local = Viewport().ScreenToLocal(event.position);
    // Without a DragBegan that was accepted, as with another button, m_IsDragging is false and the
    // content stays.
    if (!m_IsDragging || !local) return;
    m_Pull += *local - m_Grip;
    m_Grip = *local;
    const Vector2 back = WayBack(m_Pull), room = Viewport().Size();
    // First only as far as the end allows, then the stretch on top: a pull of 100 from the end
    // moves the content by 48.
    Vector2 shift = m_Pull + back;
    if (m_Ends == Ends::Elastic) shift += Vector2(Stretch(-back.x, room.x), Stretch(-back.y, room.y));
    MoveContent(shift);
    // The rest stays in m_Pull, so a finger that turns back first uses up what it pulled too far.
    // With hard ends the content waits until that is gone.
    m_Pull -= shift;
    m_DraggedSince += shift;
}

void ScrollView::DragEnded(PointerEvent&) {
    // m_Velocity is kept, and Glide carries on with it as a flick.
    m_IsDragging = false;
}

void ScrollView::Scrolled(PointerEvent& event) {
    Vector2 way(event.scroll.x * -m_WheelStep, event.scroll.y * -m_WheelStep);
    if (m_Horizontal && !m_Vertical) way.x -= way.y; // a plain wheel moves rows, too
    way = {m_Horizontal ? way.x : 0, m_Vertical ? way.y : 0};
    // Notches add up: with 120 still to go, another 180 makes 300.
    way += m_ToGo;
    way += WayBack(way);
    // At the end WayBack cancels the whole notch. While an earlier one is still running the event
    // stays here, so the outer view doesn't start in the middle of it.
    if (glm::length(way) < Nearly && glm::length(m_ToGo) < Nearly) {
        Events::SendUp(
            GetObject().Parent(), &IScrolled::Scrolled, event); // at its end: what lies around it may move
        return;
    }
    m_Velocity = {0, 0};
    m_ToGo = way;
    event.used = true;
}

void ScrollView::LateUpdate(float) {
    // Unscaled, so lists also move while the game's time stands still; the limit keeps one long
    // frame from becoming a leap.
    const float dt = std::min(Time::UnscaledDelta(), 0.1f);
    if (dt > 0) {
        if (m_IsDragging) {
            // The speed of the last few frames, so that a finger that rests before it lifts flicks nothing.
            m_Velocity += (m_DraggedSince / dt - m_Velocity) * (1 - std::exp(-dt / 0.04f));
            // Collected anew for each frame; a frame without movement counts as 0 and brings the
            // speed down.
            m_DraggedSince = {0, 0};
        } else {
            Glide(dt);
        }
    }
    RefreshBars();
}

/// Moves on by itself: where the wheel leads, with the speed of a flick, and back from beyond the ends.
void ScrollView::Glide(float dt) {
    const Vector2 back = WayBack();
    if (m_ToGo == Vector2(0, 0) && m_Velocity == Vector2(0, 0) && glm::length(back) < Nearly / 10) return;
    Vector2 shift(0, 0);
    // Each axis follows the first thing that applies: a way to go, then the spring, then the
    // flick.
    for (const int axis : {0, 1}) {
        float& speed = m_Velocity[axis];
        float& toGo = m_ToGo[axis];
        if (toGo != 0) {
            // At 60 frames a second about 21% of the rest is covered per frame, 38 of 180 in the
            // first. Such a curve never arrives, so the last half unit is taken whole and toGo
            // becomes exactly 0.
            shift[axis] = std::abs(toGo) < Nearly ? toGo : toGo * (1 - std::exp(-dt / 0.07f));
            toGo -= shift[axis];
        } else if (back[axis] != 0) {
            if (m_Ends == Ends::Hard) {
                shift[axis] = back[axis];
                speed = 0;
                continue;
            }
            // A spring that is damped just so that it doesn't swing.
            const float stiffness = 2 / m_SpringTime, beyond = -back[axis];
            // This solves the spring's motion for the whole step, so long frames don't make it
            // overshoot. 48 units beyond at rest, with 0.12 s and a 60th of a second, leave 46.5.
            const float push = (speed + stiffness * beyond) * dt, left = std::exp(-stiffness * dt);
            speed = (speed - stiffness * push) * left;
            const float next = (beyond + push) * left;
            const bool isThere = std::abs(next) < Nearly && std::abs(speed) < SlowestFlick;
            shift[axis] = isThere ? -beyond : next - beyond;
            // Speed must be cleared with the last step, or IsMoving would stay true.
            if (isThere) speed = 0;
        } else {
            // A power of dt makes the loss independent of the frame rate: with 0.1, a speed of
            // 1000 is 100 after a second and stops after about 1.5.
            speed *= std::pow(m_Slowdown, dt);
            if (std::abs(speed) < SlowestFlick || !Moves(axis)) speed = 0;
            shift[axis] = speed * dt;
        }
    }
    MoveContent(shift);
}

void ScrollView::RefreshBars() {
    if (!m_Content) return;
    const Vector2 seen[] = {m_Content->Position(), m_Content->Size(), Viewport().Size()};
    // Runs every frame, so it ends here unless position or sizes have changed, whoever changed
    // them.
    if (std::equal(std::begin(seen), std::end(seen), std::begin(m_Seen))) return;
    std::copy(std::begin(seen), std::end(seen), std::begin(m_Seen));
    const auto [content, view] = FindRoom();
    const Vector2 place = Place();
    const auto refresh = [this](Scrollbar* bar, float value, float length) {
        if (!bar) return;
        bar->SetLength(length);
        // A bar that raised `changed` here would come back through SetPlace, whose Stop would end
        // the flick.
        bar->SetSilently(value);
        if (m_HidesBars) bar->GetObject().SetActive(length < 0.999f);
    };
    // Beyond its ends the content presses the handle together.
    const Vector2 back = WayBack();
    // 400 of 1000 gives a handle of 0.4, and 0.36 when the content is 100 beyond its end. Content
    // that fits gives 1 or more, which hides the bar.
    refresh(m_BarX.Get(), place.x, view.width / std::max(content.width + std::abs(back.x), 1.0f));
    refresh(m_BarY.Get(), place.y, view.height / std::max(content.height + std::abs(back.y), 1.0f));
    if (place == m_LastPlace) return;
    // Stored before anyone is told, so a listener that calls SetPlace meets the current state. The
    // starting value of -1 makes the first place count as new.
    m_LastPlace = place;
    m_OnChange.Raise(place);
    changed.Raise(place);
}

}
