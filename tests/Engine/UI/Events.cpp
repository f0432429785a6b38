/*
 * Checks which object an input event reaches and in which order the objects hear of it, from
 * raycasts over clicks, drags and drops to selection by keys and gamepad. Listener writes each
 * event it gets to one shared log, and tests compare what TakeLog returns after each step. Since
 * the log outlives a single test, the EventTest constructor empties it. The later tests exchange
 * the input module or tick an event system by hand to see which module gets its turn.
 */
#include "Engine/UI/Controls.h"
#include "Engine/UI/PointerModule.h"
#include "Screen.h"

using namespace Engine;

namespace {

// Shared by all listeners, so that the order between different objects can be checked too.
std::vector<std::string> s_Log;

/// Notes what happens to its object.
class Listener : public Component,
                 public IPointerEntered,
                 public IPointerLeft,
                 public IPointerPressed,
                 public IPointerReleased,
                 public IClicked,
                 public IDragged,
                 public IDropped,
                 public ISelected,
                 public IDeselected {
public:
    void PointerEntered(PointerEvent&) override { Note("enter"); }
    void PointerLeft(PointerEvent&) override { Note("leave"); }
    void PointerPressed(PointerEvent&) override { Note("press"); }
    void PointerReleased(PointerEvent&) override { Note("release"); }
    void Clicked(PointerEvent& event) override { Note("click" + std::to_string(event.clickCount)); }
    void DragBegan(PointerEvent&) override { Note("drag"); }
    // Left out of the log, since it would depend on the number of moves and not only on what
    // happened.
    void Dragged(PointerEvent&) override {}
    void DragEnded(PointerEvent&) override { Note("end"); }
    // Goes to the object below the pointer, and event.dragged is the one let go: "b drop a".
    void Dropped(PointerEvent& event) override { Note("drop " + event.dragged->Name()); }
    void Selected(UIEvent&) override { Note("select"); }
    void Deselected(UIEvent&) override { Note("deselect"); }

private:
    void Note(const std::string& what) { s_Log.push_back(Name() + " " + what); }
};

class ClickCounter : public Component, public IClicked {
public:
    void Clicked(PointerEvent&) override { ++clicks; }
    int clicks = 0;
};

class EventTest : public OnCanvas {
protected:
    EventTest() { s_Log.clear(); }

    // Hands over the notes and leaves the log empty, so each check sees only what came after the
    // one before.
    std::vector<std::string> TakeLog() { return std::exchange(s_Log, {}); }
    // Hits are sorted with the topmost first. An empty name means that nothing was hit.
    std::string TopAt(const Vector2& place) {
        const std::vector<RaycastHit> hits = EventSystem::Raycast(place);
        return hits.empty() ? "" : hits.front().object->Name();
    }
    using Log = std::vector<std::string>;
};

}

TEST_F(EventTest, OnlyWhatIsSeenOnTopIsHit) {
    Add(*root, {0, 0, 100, 100}, "back");
    Picture& front = Add(*root, {50, 0, 100, 100}, "front");
    EXPECT_EQ(TopAt({20, 20}), "back");
    EXPECT_EQ(TopAt({70, 20}), "front");
    EXPECT_EQ(EventSystem::Raycast({70, 20}).size(), 2u);
    EXPECT_EQ(TopAt({170, 20}), "");

    front.SetAlpha(0); // can't be seen, but stops taps all the same
    EXPECT_EQ(TopAt({70, 20}), "front");
    auto* group = front.GetObject().Add<UIGroup>();
    group->SetAlpha(0);
    EXPECT_EQ(TopAt({70, 20}), "front");
    // Being invisible didn't open the way to the object behind; only this does, for the whole
    // group.
    group->SetCatchesHits(false);
    EXPECT_EQ(TopAt({70, 20}), "back");
    group->SetCatchesHits(true);
    front.SetCatchesHits(false);
    EXPECT_EQ(TopAt({70, 20}), "back");
    front.SetCatchesHits(true);
    front.SetEnabled(false);
    EXPECT_EQ(TopAt({70, 20}), "back");
    front.SetEnabled(true);
    // Among siblings the later one is on top, so as the first one it falls behind "back".
    front.GetObject().SetAsFirstSibling();
    EXPECT_EQ(TopAt({70, 20}), "back");
    front.GetObject().SetAsLastSibling();
    front.GetObject().Destroy();
    EXPECT_EQ(TopAt({70, 20}), "back");
}

TEST_F(EventTest, WhatAMaskCutsOffIsNotHit) {
    Add(*root, {0, 0, 300, 300}, "back");
    UIRect& frame = AddRect(*root, {0, 0, 100, 100});
    auto* mask = frame.GetObject().Add<Mask>();
    Add(frame.GetObject(), {0, 0, 300, 300}, "inside");
    EXPECT_EQ(TopAt({50, 50}), "inside");
    EXPECT_EQ(TopAt({150, 50}), "back");
    EXPECT_EQ(TopAt({3, 3}), "inside");
    // The corner at (3, 3) is about 66 from the center of the circle of 50 and no longer belongs
    // to the mask; (50, 3) is 47 from it.
    mask->SetRadius(50);
    EXPECT_EQ(TopAt({3, 3}), "back");
    EXPECT_EQ(TopAt({50, 3}), "inside");
}

TEST_F(EventTest, TransparentPartsOfAPictureCanBeLeftOut) {
    Image image(4, 4, {255, 255, 255, 255});
    for (int y = 0; y < 4; ++y)
        image.At(0, y).a = 0;
    Picture& picture = Add(*root, {0, 0, 100, 100}, "picture");
    // The hit test has to look up the alpha at a place, so the texture is made readable.
    picture.SetSprite(Sprite::Create(Texture::Create(image, {.readable = true})));
    EXPECT_EQ(TopAt({10, 50}), "picture");
    // Each of the four columns is 25 units wide. The point at x 10 falls into the transparent
    // first one, below the threshold of 0.5, and x 30 into the second.
    picture.SetHitAlpha(0.5f);
    EXPECT_EQ(TopAt({10, 50}), "");
    EXPECT_EQ(TopAt({30, 50}), "picture");
}

TEST_F(EventTest, CanvasesCoverEachOtherByTheirOrder) {
    Add(*root, {0, 0, 100, 100}, "screen");
    const auto addCanvas = [&](Object* parent, int order, const std::string& name) {
        Object* object = Object::Create(name + " canvas", parent);
        auto* added = object->Add<Canvas>();
        added->SetOrder(order);
        // Each canvas is hit only through a raycaster of its own, as the last check of this test
        // shows by disabling one.
        object->Add<UIRaycaster>();
        if (parent) added->GetRect().Fill();
        Add(*object, {0, 0, 100, 100}, name);
        return added;
    };
    Canvas* other = addCanvas(nullptr, -1, "behind");
    EXPECT_EQ(TopAt({5, 5}), "screen");
    other->SetOrder(1);
    EXPECT_EQ(TopAt({5, 5}), "behind");
    Canvas* nested = addCanvas(root, 2, "nested");
    EXPECT_EQ(TopAt({5, 5}), "nested");
    nested->SetOwnOrder(false); // back in its place among its siblings
    // Without its own order, nested counts with the root canvas again and lies below the other
    // one, whose order is 1. Once that is disabled, nested wins as the later sibling of "screen".
    EXPECT_EQ(TopAt({5, 5}), "behind");
    other->SetEnabled(false);
    EXPECT_EQ(TopAt({5, 5}), "nested");
    nested->GetObject().Get<UIRaycaster>()->SetEnabled(false);
    EXPECT_EQ(TopAt({5, 5}), "screen");
}

TEST_F(EventTest, APointerEntersAndLeavesFromParentToChild) {
    Object& outer = Add<Listener>(*root, {0, 0, 200, 100}, "outer").GetObject();
    Add<Listener>(outer, {0, 0, 50, 100}, "a");
    Add<Listener>(outer, {50, 0, 50, 100}, "b");
    PointAt({10, 10});
    // The child hears of it before its parent. Going on from a to b stays within outer, which
    // therefore gets no event.
    EXPECT_EQ(TakeLog(), (Log{"a enter", "outer enter"}));
    EXPECT_TRUE(events->IsPointerOver());
    PointAt({60, 10});
    EXPECT_EQ(TakeLog(), (Log{"a leave", "b enter"}));
    PointAt({150, 10});
    EXPECT_EQ(TakeLog(), (Log{"b leave"}));
    PointAt({150, 200});
    EXPECT_EQ(TakeLog(), (Log{"outer leave"}));
    EXPECT_FALSE(events->IsPointerOver());
}

TEST_F(EventTest, AClickGoesToTheNearestParentThatTakesIt) {
    auto& counter = Add<ClickCounter>(*root, {0, 0, 200, 100});
    // This child has nothing that takes clicks, so a tap on it goes up to the counter.
    Add(counter.GetObject(), {0, 0, 100, 100});
    Tap({50, 50});
    Tap({150, 50});
    EXPECT_EQ(counter.clicks, 2);
    Press({50, 50}); // slips off
    PointAt({50, 300});
    Release();
    EXPECT_EQ(counter.clicks, 2);
    counter.SetEnabled(false);
    Tap({50, 50});
    EXPECT_EQ(counter.clicks, 2);

    // A finger does the same.
    counter.SetEnabled(true);
    Do({.kind = Kind::TouchDown, .id = 5, .position = {50, 50}});
    Do({.kind = Kind::TouchUp, .id = 5, .position = {50, 50}});
    EXPECT_EQ(counter.clicks, 3);
}

TEST_F(EventTest, ADragBeginsBeyondAThresholdAndEndsInADrop) {
    Add<Listener>(*root, {0, 0, 100, 100}, "a");
    Add<Listener>(*root, {200, 0, 100, 100}, "b");
    Press({50, 50});
    PointAt({55, 50});
    Release();
    // A way of 5 units still counts as a click. The 20 units further down begin a drag, and then
    // no click follows.
    EXPECT_EQ(TakeLog(), (Log{"a enter", "a press", "a release", "a click1"}));
    Press({50, 50});
    TakeLog();
    PointAt({70, 50});
    PointAt({250, 50});
    Release();
    // The release goes to the object that was pressed, though the pointer is over b by then. The
    // drop comes before the end, so the target hears of it while the drag still lasts.
    EXPECT_EQ(TakeLog(), (Log{"a drag", "a leave", "b enter", "a release", "b drop a", "a end"}));
}

TEST_F(EventTest, SeveralPlayersHaveASelectionEach) {
    Object& a = Add<Listener>(*root, {0, 0, 100, 100}, "a").GetObject();
    Object& b = Add<Listener>(*root, {200, 0, 100, 100}, "b").GetObject();
    auto* second = Object::Create("Second player")->Add<EventSystem>();
    second->SetTicksItself(false);
    events->Select(&a);
    second->Select(&b);
    EXPECT_EQ(events->Selected(), &a);
    EXPECT_EQ(second->Selected(), &b);
    EXPECT_EQ(EventSystem::Current(), events);
    events->Select(&b);
    // The first system selects b although the second already holds it, so b hears of it twice.
    // Destroying b clears both selections.
    EXPECT_EQ(TakeLog(), (Log{"a select", "b select", "a deselect", "b select"}));
    b.Destroy();
    EXPECT_EQ(events->Selected(), nullptr);
    EXPECT_EQ(second->Selected(), nullptr);
}

namespace {

// Counts its turns and notes which event system is the current one while it works.
class CountingModule : public InputModule {
public:
    bool WantsToWork() const override { return wants; }
    void Activated() override { ++activations; }
    void Process() override {
        ++turns;
        current = EventSystem::Current();
    }
    bool wants = false;
    int activations = 0, turns = 0;
    EventSystem* current = nullptr;
};

/// Keeps all events from objects of one name.
class FilteringInput : public StandardInput {
protected:
    bool AllowsEvents(const Object& object) const override { return object.Name() != "closed"; }
};

}

TEST_F(EventTest, ModulesAreExchangedAndTickedByHand) {
    Object* player = Object::Create("Player");
    auto* first = player->Add<CountingModule>();
    auto* other = player->Add<CountingModule>();
    auto* system = player->Add<EventSystem>();
    system->SetTicksItself(false);
    other->wants = true;
    Run();
    // The system doesn't tick itself, so a frame passes without a turn.
    EXPECT_EQ(other->turns, 0);
    system->Tick();
    EXPECT_EQ(other->turns, 1);
    // The system is the current one only during its own tick; afterwards it is the scene's again.
    EXPECT_EQ(other->current, system);
    EXPECT_EQ(EventSystem::Current(), events);
    // Both modules want to work now, and the one added first wins. It is activated once, not with
    // each tick, and the other gets no more turns.
    first->wants = true;
    system->Tick();
    system->Tick();
    EXPECT_EQ(first->turns, 2);
    EXPECT_EQ(first->activations, 1);
    EXPECT_EQ(other->turns, 1);
}

TEST_F(EventTest, AModuleCanKeepEventsFromTheirTargets) {
    // The standard module has to go, or it would still deliver the click to "closed".
    events->Get<StandardInput>()->Destroy();
    events->GetObject().Add<FilteringInput>();
    auto& open = Add<ClickCounter>(*root, {0, 0, 100, 100}, "open");
    auto& closed = Add<ClickCounter>(*root, {100, 0, 100, 100}, "closed");
    Run();
    Tap({50, 50});
    Tap({150, 50});
    EXPECT_EQ(open.clicks, 1);
    EXPECT_EQ(closed.clicks, 0);
}

TEST_F(EventTest, KeysMoveTheSelection) {
    Button& left = Add<Button>(*root, {0, 0, 50, 50});
    Button& right = Add<Button>(*root, {100, 10, 50, 50});
    Button& top = Add<Button>(*root, {20, 100, 50, 50});
    // Stands between left and right and is nearer, but can't be used, so the Right key must pass
    // over it.
    Button& off = Add<Button>(*root, {60, 0, 30, 50});
    off.SetInteractable(false);
    int clicks = 0;
    right.clicked.Add(Handler<>([&clicks] { ++clicks; }));
    events->SetFirstSelected(&left.GetObject());
    Type(Key::Right); // nothing is selected yet
    EXPECT_EQ(events->Selected(), &left.GetObject());
    Type(Key::Right);
    EXPECT_EQ(events->Selected(), &right.GetObject());
    // Nothing lies further to the right, so the selection stays instead of getting lost.
    Type(Key::Right);
    EXPECT_EQ(events->Selected(), &right.GetObject());
    Type(Key::Return);
    EXPECT_EQ(clicks, 1);
    Type(Key::Up);
    EXPECT_EQ(events->Selected(), &top.GetObject());
    // With horizontal navigation Down does nothing. With explicit navigation it leads just to the
    // neighbour that is set.
    top.SetNavigation(Navigation::Horizontal);
    Type(Key::Down);
    EXPECT_EQ(events->Selected(), &top.GetObject());
    top.SetNavigation(Navigation::Explicit);
    top.SetNeighbour(MoveDirection::Down, &right);
    Type(Key::Down);
    EXPECT_EQ(events->Selected(), &right.GetObject());
    Do({.kind = Kind::PadJoined, .id = 1});
    Do({.kind = Kind::PadAxis, .id = 1, .part = static_cast<int>(GamepadAxis::LeftY), .value = -0.9f}); // up
    EXPECT_EQ(events->Selected(), &top.GetObject());
    Do({.kind = Kind::PadLeft, .id = 1});
    Tap({500, 400}); // beside everything
    EXPECT_EQ(events->Selected(), nullptr);
}

TEST_F(EventTest, AnObjectMayGoWhileItGetsItsEvent) {
    Button& button = Add<Button>(*root, {0, 0, 50, 50});
    // The button is destroyed inside its own clicked call, so the code that called the handler
    // must not rely on it afterwards. The second tap then finds nothing to hit or select.
    button.clicked.Add(Handler<>([&button] { button.GetObject().Destroy(); }));
    Tap({10, 10});
    EXPECT_EQ(TopAt({10, 10}), "");
    Tap({10, 10});
    EXPECT_EQ(events->Selected(), nullptr);
}
