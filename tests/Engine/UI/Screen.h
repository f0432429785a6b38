/*
 * Sets up a canvas with a raycaster and an event system, and gives tests the means to build
 * rectangles and send input. Input goes through Do, which sends one event and runs one frame, so
 * the pointer and key helpers cost a frame for each event. Time advances in steps of FrameTime,
 * whatever the speed of the machine. The constructor ends with a frame, and the destructor resets
 * frames and input before the next test.
 */
#pragma once
#include "Engine/Assets/Template.h"
#include "Engine/Core/Time.h"
#include "Engine/Input/Input.h"
#include "Engine/Render/Display.h"
#include "Engine/Scene/Frame.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Picture.h"
#include "Engine/UI/UI.h"
#include "Engine/UI/UIGroup.h"
#include <gtest/gtest.h>

/// A canvas over a screen of 1000 x 500 pixels that nobody sees, and hands to use it.
class OnCanvas : public testing::Test {
protected:
    using Kind = Engine::InputEvent::Kind;
    static constexpr float FrameTime = 0.02f;

    static void SetUpTestSuite() {
        // The function is called for each suite built on this class, but the static is filled once
        // per process, so the engine is not started twice.
        static const bool once = [] {
            Engine::Input::Start();
            Engine::UI::RegisterTypes();
            Engine::UI::Start();
            return true;
        }();
        ASSERT_TRUE(once);
    }

    OnCanvas() {
        Engine::Time::SetFixedFrameTime(FrameTime);
        Engine::Display::SetSize({1000, 500});
        Engine::Input::Send({.kind = Kind::MouseMove, .position = {0, 0}});
        root = Engine::Object::Create("Canvas");
        canvas = root->Add<Engine::Canvas>();
        root->Add<Engine::UIRaycaster>();
        events = Engine::Object::Create("Events")->Add<Engine::EventSystem>();
        Engine::Frame::Run();
    }
    ~OnCanvas() override {
        Engine::Frame::Reset();
        Engine::Input::ReleaseAll();
        Engine::Time::SetFixedFrameTime(0);
    }

    /// By its lower left corner and size, in the parent's units.
    Engine::UIRect& AddRect(
        Engine::Object& parent, const Engine::Rect& place, const std::string& name = "Rect") {
        Engine::UIRect& rect = Engine::UIRect::Of(*Engine::Object::Create(name, &parent));
        // With pivot and anchors at the lower left, the position is the distance between the two
        // lower left corners and the size is the full size.
        rect.SetPivot({0, 0});
        rect.SetAnchors({{0, 0}, {0, 0}});
        rect.SetPosition({place.x, place.y});
        rect.SetSize({place.width, place.height});
        return rect;
    }
    template <class T = Engine::Picture>
    T& Add(Engine::Object& parent, const Engine::Rect& place, const std::string& name = "Rect") {
        Engine::Object& object = AddRect(parent, place, name).GetObject();
        // A component that is no graphic itself gets a picture beside it, added first.
        if (!std::is_base_of_v<Engine::Graphic, T>) object.Add<Engine::Picture>();
        return *object.Add<T>();
    }

    void Run(float seconds = FrameTime) {
        // Half a frame is taken off so that rounding in the sum cannot add or drop one: 0.1
        // seconds stop at 0.09 and give five frames, the default gives one.
        for (float time = 0; time < seconds - FrameTime / 2; time += FrameTime)
            Engine::Frame::Run();
    }
    void Do(Engine::InputEvent event) {
        Engine::Input::Send(std::move(event));
        Run();
    }
    void PointAt(const Engine::Vector2& place) { Do({.kind = Kind::MouseMove, .position = place}); }
    // The pointer arrives a frame before the button goes down.
    void Press(const Engine::Vector2& place) {
        PointAt(place);
        Do({.kind = Kind::MouseDown, .position = place});
    }
    void Release() { Do({.kind = Kind::MouseUp, .position = Engine::Input::MousePosition()}); }
    void Tap(const Engine::Vector2& place) {
        Press(place);
        Release();
    }
    void Type(Engine::Key key) {
        Do({.kind = Kind::KeyDown, .key = key});
        Do({.kind = Kind::KeyUp, .key = key});
    }

    Engine::Object* root;
    Engine::Canvas* canvas;
    Engine::EventSystem* events;
};
