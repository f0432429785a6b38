/*
 * Feeds made-up pointer, wheel, key and text input to UI controls and checks the values, callbacks
 * and places that result. Controls are either added straight to the canvas or read from a JSON
 * template and copied; a Run lets frames pass where layout has to settle before input. Scrolling
 * and Fields build their control in the constructor, so their tests start from the same list at
 * its upper end or the same empty field. Page and the log in Fields turn calls into strings, which
 * makes their order part of the check.
 */
#include "Engine/Core/Types.h"
#include "Engine/Device/ScriptedDevice.h"
#include "Engine/UI/DropDown.h"
#include "Engine/UI/InputField.h"
#include "Engine/UI/Layout.h"
#include "Engine/UI/LayoutGroups.h"
#include "Engine/UI/SafeArea.h"
#include "Engine/UI/ScrollView.h"
#include "Screen.h"
#include <fstream>
#include <sstream>

using namespace Engine;

namespace {

/// What the controls of a template call.
class Page : public Component {
public:
    // The names given here are the ones that a template's bindings use: "Switch(true)" finds
    // Switch by this string, so renaming one means changing the JSON as well.
    static void Describe(TypeBuilder<Page>& type) {
        type.Base<Component>()
            .Operation("Press", &Page::Press)
            .Operation("Switch", &Page::Switch)
            .Operation("Slide", &Page::Slide);
    }
    void Press() { log.emplace_back("press"); }
    void Switch(bool on) { log.emplace_back(on ? "on" : "off"); }
    // Logs the value as whole hundredths, cut off rather than rounded: 0.25 becomes "25".
    void Slide(float value) { log.push_back(std::to_string(static_cast<int>(value * 100))); }
    std::vector<std::string> log;
};

class Controls : public OnCanvas {
protected:
    // Reports a template's problems as a test failure but still returns it, and the caller owns
    // it. The message after << is evaluated only when the check fails, so front() isn't called on
    // an empty list.
    static std::unique_ptr<Template> Read(const std::string& text) {
        auto read = Template::Read("Test", text);
        EXPECT_TRUE(read->Problems().empty()) << read->Problems().front();
        return read;
    }
    // Sends finished text instead of key presses, so letters that no Key stands for can be typed
    // too.
    void Write(const std::string& text) { Do({.kind = Kind::Text, .text = text}); }
};

}

TEST_F(Controls, CallWhatTheirTemplateBinds) {
    // The template names Page, so the type is registered before the text is read.
    Types::Register<Page>();
    const auto page = Read(R"json({
        "Page": {}, "UIRect": {"anchors": "Fill"},
        "children": [
            {"UIRect": {"anchors": "BottomLeft", "pivot": [0, 0]}, "Picture": {}, "Button": {"onClick": ["Press", "Switch(true)"]}},
            {"UIRect": {"anchors": "BottomLeft", "pivot": [0, 0], "position": [100, 0]}, "Picture": {}, "Toggle": {"onChange": "Switch"}},
            {"UIRect": {"anchors": "BottomLeft", "pivot": [0, 0], "position": [200, 0], "size": [200, 100]}, "Picture": {},
             "Slider": {"handle": "Handle", "onChange": "Slide"}, "children": [{"name": "Handle", "UIRect": {"anchors": "FillLeft", "size": [0, 0]}}]}
        ]})json");
    Object* shown = page->Copy(root);
    Run();
    Tap({50, 50});
    Tap({150, 50});
    Tap({150, 50});
    // The slider spans x 200 to 400, so 250 gives 50 / 200 = 0.25 and 350 gives 0.75. At 900 the
    // pointer is far outside, but the slider still holds it and stops at 1.
    Press({250, 50});
    PointAt({350, 50});
    PointAt({900, 50});
    Release();
    // The first "on" is the fixed argument of the button's second call; the next "on" and "off"
    // are the toggle passing its new state.
    EXPECT_EQ(
        shown->Get<Page>()->log, (std::vector<std::string>{"press", "on", "on", "off", "25", "75", "100"}));

    auto* button = shown->GetInChildren<Button>();
    // Without its template calls the button reaches only the handler added below, which is why the
    // page's log still has 7 entries at the end.
    button->TemplateCalls() = {};
    int clicks = 0;
    button->clicked.Add(Handler<>([&clicks] { ++clicks; }));
    Tap({50, 50});
    // Disabling the group above is enough to disable the button, whose own setting isn't touched.
    // The second tap therefore doesn't count.
    shown->Add<UIGroup>()->SetInteractable(false);
    Tap({50, 50});
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(button->GetState(), Selectable::State::Disabled);
    EXPECT_EQ(shown->Get<Page>()->log.size(), 7u);
}

TEST_F(Controls, OneToggleOfAGroupIsOn) {
    auto* group = root->Add<ToggleGroup>();
    Toggle* toggles[3];
    int changes = 0;
    for (int i = 0; i < 3; ++i) {
        // The toggles begin at x 0, 100 and 200 and are 90 wide, so the taps at 150 meet the
        // second one.
        toggles[i] = &Add<Toggle>(*root, {100.0f * float(i), 0, 90, 90});
        toggles[i]->SetGroup(group);
        toggles[i]->changed.Add(Handler<bool>([&changes](bool) { ++changes; }));
    }
    toggles[0]->SetSilently(true);
    EXPECT_EQ(changes, 0);
    Tap({150, 50});
    // One tap makes two changes: the second toggle goes on and the group switches the first one
    // off.
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(group->On(), toggles[1]);
    Tap({150, 50}); // stays on
    EXPECT_EQ(group->On(), toggles[1]);
    // Only now may a tap on the toggle that is on leave the group with none.
    group->SetAllowsNone(true);
    Tap({150, 50});
    EXPECT_EQ(group->On(), nullptr);
}

TEST_F(Controls, SlidersKeepToTheirSteps) {
    Slider& slider = Add<Slider>(*root, {0, 0, 100, 20});
    slider.SetRange(2, 6);
    slider.SetWholeNumbers(true);
    // With whole numbers 4.6 becomes 5, and each arrow key then moves by 1. The keys reach the
    // slider only because it is selected first.
    slider.Set(4.6f);
    EXPECT_EQ(slider.Value(), 5);
    slider.Select();
    Type(Key::Left);
    Type(Key::Left);
    EXPECT_EQ(slider.Value(), 3);
    // Values beyond the range are held at its end: 100 becomes 6, and the part is (6 - 2) / (6 -
    // 2) = 1.
    slider.Set(100);
    EXPECT_EQ(slider.Value(), 6);
    EXPECT_EQ(slider.Part(), 1);
}

TEST_F(Controls, ADropDownOpensItsList) {
    // The list has a single Item, from which a row for each of the three options is made. Its
    // pivot at the bottom and its anchors at the top make it stand on the upper edge of the box.
    const auto made = Read(R"({
        "UIRect": {"anchors": "BottomLeft", "pivot": [0, 0], "size": [200, 50]}, "Picture": {},
        "DropDown": {"options": [{"text": "one"}, {"text": "two"}, {"text": "three"}], "caption": "Caption", "list": "List"},
        "children": [
            {"name": "Caption", "Label": {"catchesHits": false}},
            {"name": "List", "UIRect": {"anchors": "FillTop", "pivot": [0, 0]}, "Picture": {}, "ColumnLayout": {}, "FitContent": {"height": "Preferred"},
             "children": [{"name": "Item", "Picture": {}, "LayoutItem": {"min": [-1, 50]}, "Toggle": {}, "children": [{"Label": {}}]}]}
        ]})");
    auto* dropDown = made->Copy(root)->Get<DropDown>();
    std::vector<int> chosen;
    dropDown->changed.Add(Handler<int>([&chosen](int value) { chosen.push_back(value); }));
    Run();
    Tap({20, 20});
    ASSERT_TRUE(dropDown->IsOpen());
    // The rows are 50 high and start at y 50, with the first option uppermost: "three" lies at 50
    // to 100, "two" at 100 to 150 and "one" at 150 to 200.
    Tap({20, 120}); // the middle one of three that stand on it
    EXPECT_FALSE(dropDown->IsOpen());
    EXPECT_EQ(dropDown->Value(), 1);
    EXPECT_EQ(dropDown->GetObject().Find("Caption")->Get<Label>()->GetText(), "two");
    Tap({20, 20});
    Tap({600, 300}); // beside it
    EXPECT_FALSE(dropDown->IsOpen());
    Tap({20, 20});
    Type(Key::Escape);
    EXPECT_FALSE(dropDown->IsOpen());
    // Closing by a tap beside the list or by Escape chooses nothing, so the one real choice
    // remains the only entry. The selection is back on the drop-down as well.
    EXPECT_EQ(chosen, std::vector{1});
    EXPECT_EQ(events->Selected(), &dropDown->GetObject());
}

namespace {

/// A list of 1000 units in a view of 200.
class Scrolling : public Controls {
protected:
    // The content is 800 units higher than the view, which is the whole way it can scroll. Place 1
    // is the upper end and place 0 the lower one.
    Scrolling() {
        view = &Add<ScrollView>(*root, {0, 0, 300, 200});
        content = &AddRect(view->GetObject(), {0, 0, 300, 1000}, "Content");
        view->SetContent(content);
        view->SetPlaceY(1);
        Run();
    }
    // The view's upper edge is at y 200, so this is 0 at the start of the list, 800 at its end and
    // negative when the list is pulled below its start.
    float Top() const { return content->WorldCorners()[1].y - 200; } ///< how far the list moved up
    // Drags in four equal steps and lets go while moving. Flick(20, 100) passes 40, 60 and 80 on
    // its way, and a rising finger moves the list up.
    void Flick(float from, float to) {
        Press({50, from});
        for (int i = 1; i <= 4; ++i)
            PointAt({50, from + (to - from) * float(i) / 4});
        Release();
    }
    ScrollView* view;
    UIRect* content;
};

}

TEST_F(Scrolling, AFlickGoesOnAndEnds) {
    Flick(20, 100);
    const float atRelease = Top();
    // The list follows the finger's 80 units, with some room for what the drag threshold may take.
    EXPECT_NEAR(atRelease, 80, 10);
    EXPECT_GT(view->Velocity().y, 100);
    Run(0.1f);
    EXPECT_GT(Top(), atRelease + 20);
    Run(5);
    EXPECT_FALSE(view->IsMoving());
    // However fast it was, the flight must not end beyond the last 800 units.
    EXPECT_LE(Top(), 800);

    Press({50, 20}); // a finger that rests before it lifts leaves it where it is
    PointAt({50, 60});
    Run(0.4f);
    const float resting = Top();
    Release();
    Run(1);
    EXPECT_NEAR(Top(), resting, 3);
}

TEST_F(Scrolling, BeyondItsEndItGivesWayAndComesBack) {
    Press({50, 150});
    PointAt({50, 130});
    PointAt({50, 30});
    // The finger has gone down 120 units from the start of the list, where nothing is left to
    // scroll to, so the list yields by only a part of that.
    EXPECT_LT(Top(), -25);
    EXPECT_GT(Top(), -100); // less than the finger's way
    PointAt({50, 150});
    EXPECT_NEAR(Top(), 0, 21); // and follows it back
    PointAt({50, 30});
    Release();
    float last = Top();
    for (int i = 0; i < 100; ++i) {
        Run();
        // Checked in each frame, since a spring that overshoots would show a positive value on the
        // way even if it came to rest at 0.
        EXPECT_LE(Top(), 0.5f); // without swinging
        last = Top();
    }
    EXPECT_NEAR(last, 0, 0.01f);
    EXPECT_FALSE(view->IsMoving());
}

TEST_F(Scrolling, TheWheelStopsAtTheEnds) {
    PointAt({50, 50});
    Do({.kind = Kind::Scroll, .position = {0, -1}});
    Run(1);
    // One notch moves the list by 180 units, which makes the place 1 - 180 / 800 = 0.775. Ten more
    // would lead to 1980, so they end at 800.
    EXPECT_NEAR(Top(), 180, 0.1f);
    EXPECT_NEAR(view->Place().y, 1 - 180.0f / 800, 0.001f);
    for (int i = 0; i < 10; ++i)
        Do({.kind = Kind::Scroll, .position = {0, -1}});
    Run(1);
    EXPECT_NEAR(Top(), 800, 0.1f);
    EXPECT_EQ(view->Place().y, 0);
}

TEST_F(Scrolling, PressingStopsAFlightAndClicksNothing) {
    // The button covers the whole content, so every press in this test lands on it, wherever the
    // list has moved.
    Button& button = Add<Button>(content->GetObject(), {0, 0, 300, 1000});
    int clicks = 0;
    button.clicked.Add(Handler<>([&clicks] { ++clicks; }));
    Flick(20, 180);
    // This press only catches the moving list. The same press on a resting list, as in the Tap
    // below, is a click.
    Press({50, 50});
    Release();
    EXPECT_EQ(clicks, 0);
    EXPECT_FALSE(view->IsMoving());
    Tap({50, 50});
    EXPECT_EQ(clicks, 1);
}

TEST_F(Scrolling, ADragAcrossBelongsToTheRowInside) {
    // The row fills the upper 200 units of the content, which is just the part in view, so both
    // drags below begin on it.
    ScrollView& row = Add<ScrollView>(content->GetObject(), {0, 800, 300, 200});
    row.SetAxes(true, false);
    UIRect& wide = AddRect(row.GetObject(), {0, 0, 900, 200});
    row.SetContent(&wide);
    // The finger goes 100 units across and 10 up. The larger part decides, so the inner row moves
    // and the outer list stays.
    Press({200, 100});
    PointAt({170, 105});
    PointAt({100, 110});
    Release();
    EXPECT_LT(wide.Position().x, -60);
    EXPECT_NEAR(Top(), 0, 0.1f);
    // Lets the row run out first; otherwise its own flight would change the position that is
    // compared exactly below.
    Run(5);
    const float across = wide.Position().x;
    Flick(20, 100);
    EXPECT_GT(Top(), 60);
    EXPECT_EQ(wide.Position().x, across);
}

TEST_F(Scrolling, ABarFollowsAndLeads) {
    const auto made = Read(
        R"({"UIRect": {"anchors": "BottomLeft", "pivot": [0, 0], "position": [400, 0], "size": [300, 200]}, "Picture": {},
        "ScrollView": {"content": "Content", "barY": "Bar"},
        "children": [{"name": "Content", "UIRect": {"anchors": "FillTop", "pivot": [0, 1], "size": [0, 1000]}},
                     {"name": "Bar", "UIRect": {"anchors": "FillRight", "size": [20, 0], "pivot": [1, 0.5]}, "Picture": {}, "Scrollbar": {"handle": "Handle"},
                      "children": [{"name": "Handle", "UIRect": {"anchors": "Fill"}, "Picture": {}}]}]})");
    auto* scrolled = made->Copy(root)->Get<ScrollView>();
    Run();
    auto* scrollbar = scrolled->GetInChildren<Scrollbar>();
    // The view shows 200 of 1000 units, so the handle takes a fifth of the bar: 40 of 200 units,
    // which leaves it a way of 160.
    EXPECT_NEAR(scrollbar->Length(), 0.2f, 0.001f);
    EXPECT_EQ(scrollbar->Value(), 1);
    Press({690, 190});
    PointAt({690, 110}); // half of the way that the handle has
    Release();
    EXPECT_NEAR(scrolled->Place().y, 0.5f, 0.001f);
    scrolled->SetPlaceY(0);
    EXPECT_EQ(scrollbar->Value(), 0);
    // Content of 100 fits into the view of 200, so there is nothing to scroll and the bar is
    // switched off.
    scrolled->Content()->SetHeight(100);
    Run(1);
    EXPECT_FALSE(scrollbar->GetObject().IsActive());
}

namespace {

// An input field of 300 by 60 whose handlers log each submitted and ended text in the order they
// are called.
class Fields : public Controls {
protected:
    Fields() {
        made = Read(
            R"({"UIRect": {"anchors": "BottomLeft", "pivot": [0, 0], "size": [300, 60]}, "Picture": {}, "InputField": {"label": "Text", "placeholder": "Hint"},
            "children": [{"name": "Hint", "Label": {"text": "Name"}}, {"name": "Text", "UIRect": {"anchors": "Fill"}, "Label": {}}]})");
        field = made->Copy(root)->Get<InputField>();
        field->submitted.Add(Handler<const std::string&>(
            [this](const std::string& text) { log.push_back("submit " + text); }));
        field->ended.Add(
            Handler<const std::string&>([this](const std::string& text) { log.push_back("end " + text); }));
        Run();
    }
    // The handlers hold this, and members are destroyed right after this body, before the base
    // class is.
    ~Fields() override { Frame::Reset(); } // before the log goes
    // Types other while key is held down, for shortcuts such as Shift with End.
    void Hold(Key key, Key other) {
        Do({.kind = Kind::KeyDown, .key = key});
        Type(other);
        Do({.kind = Kind::KeyUp, .key = key});
    }
    std::unique_ptr<Template> made;
    InputField* field;
    std::vector<std::string> log;
};

}

TEST_F(Fields, ArrowsLeadWhereTheyPoint) {
    Tap({20, 20});
    Write("אבג");
    // Hebrew runs from right to left, so the caret stands at the left end after typing. Right
    // moves it back between the second and third letter, Backspace removes the second, and Left
    // returns it to the end.
    Type(Key::Right);
    Type(Key::Backspace);
    EXPECT_EQ(field->GetText(), "אג");
    Type(Key::Left);
    Write("ד");
    EXPECT_EQ(field->GetText(), "אגד");
}

TEST_F(Fields, TakeNothingOnceTheyAreDisabled) {
    Tap({20, 20});
    Write("a");
    field->SetInteractable(false);
    Write("b");
    EXPECT_EQ(field->GetText(), "a");
    // Disabling ends the editing with the text so far and doesn't submit it.
    EXPECT_EQ(log, std::vector<std::string>{"end a"});
}

TEST_F(Fields, TakeWhatIsTyped) {
    EXPECT_TRUE(field->Placeholder()->IsEnabled());
    Write("not here");
    Tap({20, 20});
    EXPECT_TRUE(field->IsEditing());
    Write("Zoë 👩‍👩‍👧");
    EXPECT_FALSE(field->Placeholder()->IsEnabled());
    Type(Key::Backspace); // a whole family at once
    EXPECT_EQ(field->GetText(), "Zoë ");
    Write("<b>B");
    // Typed tags are shown as letters and not obeyed: four letters from before and four from
    // "<b>B" make the 8 at which the selection ends below.
    EXPECT_EQ(field->TextLabel()->Layout().Letters(), u"Zoë <b>B");
    Type(Key::Home);
    Type(Key::Delete);
    Write("z");
    Hold(Key::Shift, Key::End);
    EXPECT_EQ(field->SelectionStart(), 1);
    EXPECT_EQ(field->SelectionEnd(), 8);
    // Text written over a selection replaces it, so only the z in front of it remains.
    Write("!");
    EXPECT_EQ(field->GetText(), "z!");
    Type(Key::Return);
    EXPECT_EQ(log, (std::vector<std::string>{"submit z!", "end z!"}));
    EXPECT_FALSE(field->IsEditing());
    // Beginning this way also selects the old text, which is why "other" replaces "z!" instead of
    // following it.
    Type(Key::Return); // still selected: begins again
    Write("other");
    EXPECT_EQ(field->GetText(), "other");
    // Escape brings back the text from when editing began. Like the tap beside the field further
    // down, it logs an end but no submit, which makes four entries in all.
    Type(Key::Escape);
    EXPECT_EQ(field->GetText(), "z!");
    Tap({20, 20});
    Write("y");
    Tap({600, 300});
    EXPECT_EQ(log.size(), 4u);
    EXPECT_FALSE(field->IsEditing());
}

TEST_F(Fields, KeepToTheirContent) {
    // A limit of 0 means none. The limit counts UTF-16 units, of which the thumb takes two: it
    // doesn't fit into 4 after "Ada" but does into 5. Letters are judged one by one against what
    // was already taken, so a second minus, point or @ is dropped while the rest goes on.
    const struct {
        FieldContent content;
        int limit;
        const char *typed, *taken;
    } cases[] = {
        {FieldContent::Standard, 3, "Ada👍", "Ada"},
        {FieldContent::Standard, 4, "Ada👍", "Ada"}, // half a sign is none
        {FieldContent::Standard, 5, "Ada👍x", "Ada👍"},
        {FieldContent::Standard, 0, "a\nb\tc", "abc"},
        {FieldContent::Whole, 0, "-1-2.5x", "-125"},
        {FieldContent::Decimal, 0, "1.2.5", "1.25"},
        {FieldContent::Pin, 4, "-12a345", "1234"},
        {FieldContent::Letters, 0, "Ж1é2 ", "Жé"},
        {FieldContent::Name, 0, " Jean-Luc 2", "Jean-Luc "},
        {FieldContent::Email, 0, "a b@c@d.é", "ab@cd."},
    };
    for (const auto& each : cases) {
        field->SetContent(each.content);
        field->SetLimit(each.limit);
        // Selects what the case before left behind, so that Insert replaces it.
        field->SelectAll();
        field->Insert(each.typed);
        EXPECT_EQ(field->GetText(), each.taken);
    }
    field->SetContent(FieldContent::Standard);
    // The validator is asked for each letter and returns the one to take, or 0 for none: a becomes
    // # at place 0, x is dropped and b stays.
    field->SetValidator([](const std::string& text, int place, char32_t letter) {
        return place == 0 ? U'#' : letter == U'x' ? 0 : letter;
    });
    field->SelectAll();
    field->Insert("axb");
    EXPECT_EQ(field->GetText(), "#b");
}

TEST_F(Fields, HideAndNeverCopyPasswords) {
    const ScriptedDevice device;
    Tap({20, 20});
    Write("secret");
    Hold(Key::Control, Key::A);
    Hold(Key::Control, Key::C);
    EXPECT_EQ(Device::Clipboard().Text(), "secret");
    field->SetContent(FieldContent::Password);
    EXPECT_EQ(field->TextLabel()->GetText(), "••••••");
    // A different text on the clipboard shows that cutting a password leaves it alone; it would
    // otherwise hold the hidden letters.
    Device::Clipboard().SetText("x");
    Hold(Key::Control, Key::X);
    EXPECT_EQ(Device::Clipboard().Text(), "x");
    Hold(Key::Control, Key::V);
    EXPECT_EQ(field->GetText(), "x");
}

TEST_F(Fields, FollowTheDevicesOwnKeyboard) {
    ScriptedDevice device;
    field->SetLimit(3);
    Tap({20, 20});
    // Beginning to edit opens the keyboard session. The lines below reach through it, so the test
    // stops here if there is none.
    ASSERT_TRUE(device.keyboard.session);
    device.keyboard.session->text = "Adam";
    Run();
    EXPECT_EQ(field->GetText(), "Ada");
    // The shortened text is written back too, so the device's keyboard and the field don't drift
    // apart.
    EXPECT_EQ(device.keyboard.session->text, "Ada");
    device.keyboard.session->status = KeyboardStatus::Done;
    Run();
    EXPECT_EQ(log, (std::vector<std::string>{"submit Ada", "end Ada"}));
}

TEST_F(Controls, ASafeAreaKeepsPanelsInSight) {
    ScriptedDevice device;
    device.screen.width = 1600;
    device.screen.height = 1000;
    device.screen.safeArea = {100, 50, 1400, 950};
    const auto made = Read(
        R"({"UIRect": {"anchors": "Fill"}, "SafeArea": {"panel": "Panel", "use": true, "objectsToScaleDown": ["Panel/Box"]},
        "children": [{"name": "Panel", "UIRect": {"anchors": "Fill"}, "children": [{"name": "Box"}]}]})");
    Object* shown = made->Copy(root);
    // The anchors are the safe area as shares of the screen: 100 / 1600 = 0.0625 and 50 / 1000 =
    // 0.05 at the lower left, 1500 / 1600 = 0.9375 and 1000 / 1000 = 1 at the upper right.
    const Anchors& anchors = shown->Find("Panel")->Get<UIRect>()->GetAnchors();
    EXPECT_NEAR(anchors.min.x, 0.0625f, 1e-5f);
    EXPECT_NEAR(anchors.min.y, 0.05f, 1e-5f);
    EXPECT_NEAR(anchors.max.x, 0.9375f, 1e-5f);
    EXPECT_NEAR(anchors.max.y, 1, 1e-5f);
    const Object* box = shown->FindDeep("Box");
    EXPECT_NEAR(box->LocalScale().x, 0.9f, 1e-5f);
    shown->Get<SafeArea>()->ScaleAdjustment(true);
    EXPECT_EQ(box->LocalScale().x, 1);
}

TEST_F(Controls, AWholeScreenIsReadFromItsFile) {
    std::stringstream text;
    text << std::ifstream(SOURCE_FOLDER "/tests/Engine/UI/Screen.json").rdbuf();
    const auto screen = Read(text.str());
    // Copied without a parent, since the screen brings its own Canvas.
    Object* shown = screen->Copy();
    Run(0.1f);
    EXPECT_GT(shown->Get<Canvas>()->Fill().TriangleCount(), 100u);
}
