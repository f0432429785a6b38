/*
 * Checks signals, which call a list of handlers in the order they were added. A handler is known
 * by its object and its operation, which is what removing and adding once compare. The harder
 * cases change the list, destroy the signal or destroy a handler's owner while the signal is being
 * raised.
 */
#include "Engine/Core/Signal.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Object.h"
#include <gtest/gtest.h>
#include <optional>
#include <stdexcept>
#include <string>

using namespace Engine;

namespace {

// A plain object that writes down what it hears; the plus sign tells its two operations apart.
struct Listener {
    void Hear(int value) { heard += std::to_string(value); }
    void HearToo(int value) { heard += "+" + std::to_string(value); }
    std::string heard;
};

struct Ear : Component {
    void Hear(int value) { sum += value; }
    int sum = 0;
};

struct SignalTest : testing::Test {
    ~SignalTest() override { Frame::Reset(); }
};

}

TEST_F(SignalTest, HandlersAreKnownByObjectAndOperation) {
    Listener a;
    Listener b;
    Signal<int> signal;
    signal.Add(&a, &Listener::Hear);
    signal.Add(&a, &Listener::HearToo);
    signal.Add(&b, &Listener::Hear);
    signal.AddOnce(&a, &Listener::Hear); // is there already
    signal.Add(&b, &Listener::Hear);     // allowed twice
    signal.Raise(1);
    EXPECT_EQ(a.heard, "1+1");
    EXPECT_EQ(b.heard, "11");

    // Removes one of the two equal entries, so b hears the 2 once: "11" becomes "112".
    signal.Remove(&b, &Listener::Hear);
    signal.Remove(&a, &Listener::HearToo);
    signal.Remove(&a, &Listener::HearToo); // no longer there
    signal.Raise(2);
    EXPECT_EQ(a.heard, "1+12");
    EXPECT_EQ(b.heard, "112");
}

TEST_F(SignalTest, MayChangeWhileItRuns) {
    Signal<> signal;
    std::string order;
    // Declared before it gets its value, so that the lambda can refer to the handler it is part of
    // and remove it.
    Handler<> second;
    second = Handler<>([&] {
        order += "b";
        signal.Remove(second);
    });
    signal.Add(Handler<>([&] {
        order += "a";
        signal.Add(Handler<>([&] { order += "c"; }));
    }));
    signal.Add(second);
    signal.Raise();
    EXPECT_EQ(order, "ab"); // what is added during a run has its turn in the next
    // The second handler is gone by now and the first "c" has its turn, which adds "ac". The "c"
    // added in this run waits again.
    signal.Raise();
    EXPECT_EQ(order, "abac");
}

TEST_F(SignalTest, MayDieWhileItRuns) {
    auto signal = std::make_unique<Signal<>>();
    int calls = 0;
    signal->Add(Handler<>([&] {
        ++calls;
        signal.reset();
    }));
    // Still called although the handler before it destroyed the signal: the run finishes with the
    // handlers it has.
    signal->Add(Handler<>([&] { ++calls; }));
    signal->Raise();
    EXPECT_EQ(calls, 2);
}

TEST_F(SignalTest, HandlersGoWithTheirOwner) {
    Ear* ear = Object::Create("Ear")->Add<Ear>();
    Signal<int> signal;
    signal.Add(ear, &Ear::Hear);
    signal.Add(Handler<int>(ear, [ear](int) { ear->GetObject().Destroy(); }));
    signal.Add(ear, &Ear::Hear);
    signal.Raise(1);
    EXPECT_EQ(ear->sum, 1); // destroyed before the third had its turn
    // All three handlers belonged to the destroyed component, so none is left.
    EXPECT_EQ(signal.Count(), 0u);

    Listener listener;
    signal.Add(&listener, &Listener::Hear);
    signal.Add(ear, &Ear::Hear);
    signal.Remove(ear, &Ear::Hear); // as components do when they end
    signal.Raise(2);
    EXPECT_EQ(listener.heard, "2");
}

TEST_F(SignalTest, AnHeirAtTheSameAddressIsSomebodyElse) {
    struct Neighbour : Tracked {
        void Hear() { ++calls; }
        int calls = 0;
    };
    // An optional builds its new value in the same storage, which gives the second neighbour the
    // address of the first.
    std::optional<Neighbour> house(std::in_place);
    Signal<> signal;
    signal.AddOnce(&*house, &Neighbour::Hear);
    house.emplace();
    signal.AddOnce(&*house, &Neighbour::Hear);
    signal.Raise();
    // It would be 0 if the old entry kept the new one out, and 2 if the old one were called as
    // well.
    EXPECT_EQ(house->calls, 1);
}

TEST_F(SignalTest, AFailureReachesTheCaller) {
    Signal<> signal;
    signal.Add(Handler<>([] { throw std::runtime_error("no"); }));
    EXPECT_THROW(signal.Raise(), std::runtime_error);
}
