/*
 * Checks when components hear of their life: creation, activation, start, updates and destruction,
 * also when a hook changes the scene while it runs. Recorder notes its hooks in a shared string,
 * and Actor runs whatever a test puts into its hooks. Take empties that string, so a comparison
 * covers just what happened since the last one, and TakeAfter runs frames first. Creation and
 * activation act inside the call, starting waits for a frame, and Destroy waits for the end of
 * one.
 */
#include "Engine/Core/Time.h"
#include "Engine/Core/Types.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Object.h"
#include "LogCapture.h"
#include <gtest/gtest.h>
#include <stdexcept>

using namespace Engine;

namespace {

std::string s_Order;

/// Writes down which of its hooks run.
struct Recorder : Component {
    void Created() override { Note("created"); }
    void Enabled() override { Note("enabled"); }
    void Started() override { Note("started"); }
    void FixedStep(float) override { Note("step"); }
    void Update(float) override { Note("update"); }
    void LateUpdate(float) override { Note("late"); }
    void Disabled() override { Note("disabled"); }
    void Destroyed() override { Note("destroyed"); }
    void FocusChanged(bool focused) override { Note(focused ? "focus" : "unfocus"); }
    void PauseChanged(bool paused) override { Note(paused ? "pause" : "resume"); }
    void Quitting() override { Note("quit"); }

    // Writes the object's name and the hook, such as "a.step ", with a space to part the entries.
    // Two recorders on one object can't be told apart.
    void Note(std::string_view hook) const { s_Order += Name() + "." + std::string(hook) + " "; }
};

/// Does in a hook whatever a test wants.
struct Actor : Component {
    void Created() override { Do(created); }
    void Enabled() override { Do(enabled); }
    void Update(float) override { Do(update); }
    void Disabled() override { Do(disabled); }
    void Destroyed() override { Do(destroyed); }

    static void Do(const std::function<void()>& action) {
        // Hooks a test leaves empty do nothing; calling an empty std::function would throw.
        if (action) action();
    }
    // On an active object Created and Enabled run inside Add, before a test can set these. To
    // catch them, add the Actor below an inactive object and activate that later.
    std::function<void()> created, enabled, update, disabled, destroyed;
};

template <int Order>
class Ordered : public Component {
public:
    // Gives each Order a type with its own place among the updates. The word template is needed
    // because type depends on the parameter.
    static void Describe(TypeBuilder<Ordered>& type) { type.template Base<Component>().UpdateOrder(Order); }

private:
    // Writes the bare number, so -3, 0 and 7 read "-307".
    void Update(float) override { s_Order += std::to_string(Order); }
};

struct LifeTest : testing::Test {
    LifeTest() {
        // A frame as long as a fixed step, so a frame notes "step" once.
        Time::SetFixedFrameTime(0.02f);
        s_Order.clear();
    }
    ~LifeTest() override { Frame::Reset(); }

    // Returns the notes and leaves the string empty in one go.
    static std::string Take() { return std::exchange(s_Order, {}); }
    static std::string TakeAfter(int frames) {
        // Notes made before the call aren't dropped; they come first in the result.
        while (frames-- > 0)
            Frame::Run();
        return Take();
    }
};

}

TEST_F(LifeTest, HooksRunInTheirOrder) {
    Object* a = Object::Create("a");
    a->Add<Recorder>();
    EXPECT_EQ(Take(), "a.created a.enabled ");
    EXPECT_EQ(TakeAfter(1), "a.started a.step a.update a.late ");
    EXPECT_EQ(TakeAfter(1), "a.step a.update a.late ");
    a->SetActive(false);
    EXPECT_EQ(Take(), "a.disabled ");
    EXPECT_EQ(TakeAfter(1), "");
    a->SetActive(true);
    EXPECT_EQ(Take(), "a.enabled ");
    // Started isn't repeated after the object was switched off and on.
    EXPECT_EQ(TakeAfter(1), "a.step a.update a.late ");
    a->Destroy();
    EXPECT_EQ(Take(), "");
    // The object is already out of the updates, so the frame only ends it, and the second frame
    // adds nothing.
    EXPECT_EQ(TakeAfter(2), "a.disabled a.destroyed ");
}

TEST_F(LifeTest, WhatIsMadeInactiveWakesAtItsFirstActivation) {
    Object* root = Object::Create("root");
    root->SetActive(false);
    Object* a = Object::Create("a", root);
    Object* b = Object::Create("b", a);
    Object* off = Object::Create("off", root);
    off->SetActive(false);
    a->Add<Recorder>();
    // The object is active but its component is switched off: it is created with the others and
    // enabled only when the test says so.
    b->Add<Recorder>()->SetEnabled(false);
    off->Add<Recorder>();
    EXPECT_EQ(TakeAfter(1), "");
    // IsActive tells the object's own switch; the inactive root above it counts only for
    // IsActiveInHierarchy.
    EXPECT_TRUE(a->IsActive());
    EXPECT_FALSE(a->IsActiveInHierarchy());

    root->SetActive(true);
    EXPECT_EQ(Take(), "a.created b.created a.enabled "); // all are created before any is enabled
    b->Get<Recorder>()->SetEnabled(true);
    EXPECT_EQ(Take(), "b.enabled ");

    off->Destroy(); // it never woke, so there is nothing to end
    // Hooks go by kind across all objects: all are started before the first steps, all step before
    // the first updates.
    EXPECT_EQ(TakeAfter(1), "a.started b.started a.step b.step a.update b.update a.late b.late ");
    root->SetActive(false);
    EXPECT_EQ(Take(), "a.disabled b.disabled ");
}

TEST_F(LifeTest, HooksMayChangeWhoIsActive) {
    Object* root = Object::Create("root");
    root->SetActive(false);
    auto* actor = root->Add<Actor>();
    Object* child = Object::Create("child", root);
    child->Add<Recorder>();
    // Switches the child off while the root is waking, before the child's own turn, so its
    // recorder isn't even created.
    actor->created = [&] { child->SetActive(false); };
    root->SetActive(true);
    EXPECT_EQ(Take(), "");
    actor->enabled = [&] { root->SetActive(false); };
    actor->disabled = [&] { child->SetActive(true); };
    // Switching off runs disabled, which turns the child's own switch back on. Switching on then
    // creates the child's recorder, but the actor's enabled hook puts the root out again before
    // the recorder is enabled.
    root->SetActive(false);
    root->SetActive(true);
    EXPECT_EQ(TakeAfter(1), "child.created "); // before anybody was enabled, and so switched off again
    EXPECT_FALSE(child->IsActiveInHierarchy());
}

TEST_F(LifeTest, ADestroyedObjectCountsAsNoneAtOnce) {
    Object* parent = Object::Create("parent");
    Object* child = Object::Create("child", parent);
    const Ref<Recorder> recorder = child->Add<Recorder>();
    const Ref<Object> reference = child;
    Object::Create("grandchild", child)->Add<Recorder>();
    Frame::Run();
    Take();

    child->Destroy();
    // Both kinds of Ref turn empty at the call to Destroy, not when the object goes at the end of
    // the frame.
    EXPECT_FALSE(reference);
    EXPECT_EQ(recorder, nullptr);
    EXPECT_EQ(parent->ChildCount(), 0u);
    EXPECT_EQ(parent->Find("child"), nullptr);
    // The grandchild's recorder is gone from searches too, so Destroy reaches everything below.
    EXPECT_TRUE(FindAll<Recorder>(true).empty());
    EXPECT_EQ(child->Name(), "child"); // a pointer in hand is good until the end of the frame
    EXPECT_EQ(child->Parent(), parent);
    // Calls on a destroyed object must do no harm. Switching it off still notes disabled at once
    // for both, but switching it on doesn't enable them again.
    child->Destroy();
    child->SetParent(nullptr);
    child->SetActive(false);
    child->SetActive(true);
    EXPECT_EQ(Take(), "child.disabled grandchild.disabled ");
    // They were disabled above, so the end of the frame notes only destroyed.
    EXPECT_EQ(TakeAfter(1), "child.destroyed grandchild.destroyed ");
}

TEST_F(LifeTest, ListsAreRebuiltInOneCall) {
    Object* list = Object::Create("list");
    // No frame runs between the rounds, so the old entries still wait for their end. In round 3
    // two of them are waiting, yet the count must be 3 and the first new entry must have index 0.
    for (int round = 1; round < 4; ++round) {
        list->DestroyChildren();
        for (int i = 0; i < round; ++i)
            Object::Create("entry " + std::to_string(i), list);
        EXPECT_EQ(list->ChildCount(), static_cast<std::size_t>(round));
        EXPECT_EQ(list->Child(0)->SiblingIndex(), 0u);
        EXPECT_NE(list->Find("entry " + std::to_string(round - 1)), nullptr);
    }
}

TEST_F(LifeTest, ComponentsAreDestroyedAlone) {
    Object* a = Object::Create("a");
    auto* recorder = a->Add<Recorder>();
    auto* other = a->Add<Recorder>();
    Frame::Run();
    Take();
    recorder->Destroy();
    EXPECT_EQ(a->Get<Recorder>(), other);
    // The step, update and late are from the remaining recorder; disabled and destroyed are from
    // the other one.
    EXPECT_EQ(TakeAfter(1), "a.step a.update a.late a.disabled a.destroyed ");
    other->Destroy();
    a->Destroy(); // both at once
    // Destroying the component and then its object must still end it only once.
    EXPECT_EQ(TakeAfter(1), "a.disabled a.destroyed ");
}

TEST_F(LifeTest, AnythingMayBeDestroyedInAnyHook) {
    // Both ways of destroying must give the same notes: first at the end of the frame, then within
    // the call.
    for (const bool atOnce : {false, true}) {
        const auto destroy = [atOnce](Object* object) {
            atOnce ? object->DestroyImmediately() : object->Destroy();
        };
        Object* parent = Object::Create("parent");
        Object* before = Object::Create("before", parent);
        Object* self = Object::Create("self", parent);
        Object* after = Object::Create("after", parent);
        before->Add<Recorder>();
        auto* actor = self->Add<Actor>();
        after->Add<Recorder>();
        actor->update = [&] {
            destroy(before);
            destroy(after);
            destroy(self);
            destroy(parent);
            EXPECT_EQ(actor->Name(), "self"); // still there while its hook runs
        };
        // The heir is made while the actor is being destroyed, and destroyed in turn. It must live
        // and end within the same frame.
        actor->destroyed = [&] { Object::Create("heir")->Add<Recorder>()->GetObject().Destroy(); };
        // Drops what was noted while the objects were made, so the comparison starts with the
        // frame.
        Take();
        Frame::Run();
        // Updates go before, self, after, so "before" still notes its update and "after" doesn't.
        // Nobody reaches LateUpdate, and the heir ends without being started.
        EXPECT_EQ(Take(),
            "before.started after.started before.step after.step before.update before.disabled "
            "before.destroyed after.disabled after.destroyed heir.created heir.enabled heir.disabled "
            "heir.destroyed ");
        EXPECT_EQ(TakeAfter(1), "");
    }
}

TEST_F(LifeTest, ImmediateDestructionLeavesNothingForLater) {
    Object* parent = Object::Create("parent");
    Object* child = Object::Create("child", parent);
    child->Add<Recorder>();
    parent->Add<Recorder>()->Destroy();
    child->Destroy(); // both wait for the end of the frame, when their parent is long gone
    Take();
    // Ends the parent and its recorder now, though the recorder was already waiting. The child
    // left the parent when it was destroyed, so it isn't ended here but in the next frame, and the
    // parent isn't noted again.
    parent->DestroyImmediately();
    EXPECT_EQ(Take(), "parent.disabled parent.destroyed ");
    EXPECT_EQ(TakeAfter(1), "child.disabled child.destroyed ");
}

TEST_F(LifeTest, AFailingHookIsLoggedAndTheOthersRun) {
    const LogCapture log;
    Object* a = Object::Create("a");
    auto* actor = Object::Create("guilty", a)->Add<Actor>();
    Object::Create("b")->Add<Recorder>();
    actor->update = [] { throw std::runtime_error("out of cards"); };
    Take();
    // The recorder on "b" gets all its hooks in the very frame in which the actor's Update throws.
    EXPECT_EQ(TakeAfter(1), "b.started b.step b.update b.late ");
    ASSERT_EQ(log.lines.size(), 1u);
    // The log names the hook, the path of the object from the top and the message of the
    // exception.
    EXPECT_TRUE(log.Contains("Update of a/guilty: out of cards"));
}

TEST_F(LifeTest, UpdatesFollowTheOrderOfTypes) {
    Object* a = Object::Create("a");
    // Added in the order 7, 0, -3, so that only UpdateOrder can explain the result.
    a->Add<Ordered<7>>();
    a->Add<Ordered<0>>();
    a->Add(TypeOf<Ordered<-3>>());
    Object::Create("b")->Add<Ordered<0>>();
    // Reads as -3, 0, 0, 7: the components of equal order on both objects run between the other
    // two.
    EXPECT_EQ(TakeAfter(1), "-3007");
    a->Get<Ordered<0>>()->SetEnabled(false);
    EXPECT_EQ(TakeAfter(1), "-307");
}

TEST_F(LifeTest, WhatIsMadeDuringAFrameStartsInTheNext) {
    auto* actor = Object::Create("maker")->Add<Actor>();
    actor->update = [&] {
        // Empties the hook so that only the first frame makes an object.
        actor->update = nullptr;
        Object::Create("a")->Add<Recorder>();
    };
    // Although made before the LateUpdate of this frame, the new recorder gets none until it has
    // started in the next one.
    EXPECT_EQ(TakeAfter(1), "a.created a.enabled ");
    EXPECT_EQ(TakeAfter(1), "a.started a.step a.update a.late ");
}

TEST_F(LifeTest, HearsOfTheApplication) {
    Object::Create("a")->Add<Recorder>();
    // A component that is switched off hears none of these calls.
    Object::Create("off")->Add<Recorder>()->SetEnabled(false);
    Take();
    Frame::SetFocused(true); // as it was
    Frame::SetFocused(false);
    Frame::SetPaused(true);
    Frame::Quit();
    // After Quit this returns without running a frame, or the notes would also contain started and
    // step.
    Frame::RunUntilQuit();
    EXPECT_EQ(Take(), "a.unfocus a.pause a.quit ");
}
