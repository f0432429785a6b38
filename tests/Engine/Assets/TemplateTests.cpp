/*
 * Reads objects with components from JSON templates and checks their copies, templates that build
 * on others, and the messages for mistakes. The components tell a TypeBuilder their fields and
 * operations, and the fixture registers them, which has to happen before a text can name them.
 * Template::Read then yields an original together with its list of problems, and Copy makes
 * objects from it for the scene. The tests look into these copies with Find and Get, and raise the
 * calls of the switch to see which lamp answers.
 */
#include "Engine/Assets/Calls.h"
#include "Engine/Assets/Template.h"
#include "Engine/Core/Types.h"
#include "Engine/Device/Folders.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Scene.h"
#include <gtest/gtest.h>

using namespace Engine;

// A small desk: a lamp with a bulb, and a switch that turns it on and dims it.
namespace {

class Bulb : public Component {
public:
    static void Describe(TypeBuilder<Bulb>& type) { type.Base<Component>().Field("Watts", &Bulb::watts); }
    int watts = 40;
};

// Neither described nor registered: a Switch reaches a Lamp through it by C++ inheritance alone.
struct Lit {
    virtual ~Lit() = default;
};

class Lamp : public Component, public Lit {
public:
    static void Describe(TypeBuilder<Lamp>& type) {
        type.Base<Component>()
            .Field("Bulb", &Lamp::bulb)
            .Field("Spares", &Lamp::spares)
            .Field("Brightness", &Lamp::brightness);
        // These names are what the calls in a template refer to, such as "Toggle" or "/:Call(Bo)".
        type.Operation("Toggle", &Lamp::Toggle).Operation("Dim", &Lamp::Dim).Operation("Call", &Lamp::Call);
    }
    // Keeps what could be seen of the bulb at this moment. 60 proves that the reference was set
    // and the bulb's fields were read before; -1 means no bulb yet, and 0 that this did not run.
    void Created() override { seenWhenCreated = bulb ? bulb->watts : -1; }
    void Toggle() { isOn = !isOn; }
    void Dim(float value) { brightness = value; }
    void Call(std::string name) { called = name; }

    Ref<Bulb> bulb;
    std::vector<Ref<Object>> spares;
    float brightness = 1;
    int seenWhenCreated = 0;
    bool isOn = false;
    std::string called;
};

class Switch : public Component {
public:
    static void Describe(TypeBuilder<Switch>& type) {
        type.Base<Component>()
            .Field("Lamp", &Switch::lamp)
            .Field("OnPressed", &Switch::onPressed)
            .Field("OnTurned", &Switch::onTurned);
    }
    Ref<Lit> lamp; // by interface
    Calls<> onPressed;
    Calls<float> onTurned;
};

// In the lamp, paths start at its own object: "Drawer/Spare" is a grandchild of the desk. "/" is
// the root of the template. One number for "scale" counts for all three axes, and a single call
// needs no list around it.
constexpr const char* Desk = R"json({
    // the lamp stands on the desk
    "Lamp": {"Bulb": "Socket", "Spares": ["Drawer/Spare", "Socket"], "Brightness": 0.5},
    "position": [1, 2, 3],
    "children": [
        {"name": "Socket", "Bulb": {"Watts": 60}, "layer": 5},
        {"name": "Drawer", "active": false, "scale": 2, "children": [{"name": "Spare", "Bulb": {}}]},
        {"name": "Button", "Switch": {"Lamp": "/", "OnPressed": ["Toggle", "/:Call(Bo)"], "OnTurned": "Dim"}}
    ]
})json";

class TemplateTest : public testing::Test {
protected:
    TemplateTest() { Types::Register<Bulb, Lamp, Switch>(); }
    // The tests leave their copies standing, while the first one expects to find no lamp at all,
    // so they need a reset between them.
    ~TemplateTest() override { Frame::Reset(); }
};

}

TEST_F(TemplateTest, CopiesAreWholeAndReferToThemselves) {
    const auto desk = Template::Read("Desk", Desk);
    EXPECT_EQ(desk->Problems(), std::vector<std::string>());
    EXPECT_TRUE(FindAll<Lamp>(true).empty()); // the original stands in no scene

    Object* first = desk->Copy();
    Object* second = desk->Copy();
    EXPECT_EQ(first->Name(), "Desk(Clone)");
    EXPECT_EQ(first->LocalPosition(), Vector3(1, 2, 3));
    Lamp* lamp = second->Get<Lamp>();
    // The reference must lead to the socket of this copy, not to that of the original or of the
    // first copy.
    EXPECT_EQ(lamp->bulb.Get(), second->Find("Socket")->Get<Bulb>());
    EXPECT_EQ(lamp->seenWhenCreated, 60);
    EXPECT_EQ(lamp->spares[0].Get(), second->Find("Drawer/Spare"));
    EXPECT_EQ(lamp->brightness, 0.5f);
    EXPECT_EQ(second->Find("Socket")->Layer(), 5);
    EXPECT_FALSE(second->Find("Drawer")->IsActive());
    EXPECT_EQ(second->Find("Drawer")->LocalScale(), Vector3(2, 2, 2));

    const Switch* button = second->Find("Button")->Get<Switch>();
    // Lit is the second base of Lamp, so the lamp has to be converted before the two addresses can
    // be compared.
    EXPECT_EQ(button->lamp.Get(), static_cast<Lit*>(lamp));
    // Raised just once, as a second Toggle would switch the lamp off again.
    button->onPressed.Raise();
    button->onTurned.Raise(0.25f);
    EXPECT_TRUE(lamp->isOn);
    EXPECT_EQ(lamp->called, "Bo");
    EXPECT_EQ(lamp->brightness, 0.25f);
    EXPECT_FALSE(first->Get<Lamp>()->isOn);

    // The third copy takes the present state, the dimmed 0.25 and not the 0.5 of the template, and
    // again refers to its own socket.
    Object* third = Engine::Copy(*second); // also what lives in a scene
    EXPECT_EQ(third->Name(), "Desk(Clone)(Clone)");
    EXPECT_EQ(third->Get<Lamp>()->bulb.Get(), third->Find("Socket")->Get<Bulb>());
    EXPECT_EQ(third->Get<Lamp>()->brightness, 0.25f);
}

TEST_F(TemplateTest, BuildsOnAnotherAndChangesWhatDiffers) {
    const Folders::Temporary content;
    const auto before = Folders::Content();
    Folders::SetContent(content.Path());
    // "template": "Desk" is looked up as templates/Desk.json in the content folder, so the file
    // has to be there before the first Read.
    WriteFile(content.Path() / "templates/Desk.json", Desk, WriteSafety::Quick);
    // "Socket" exists in the desk and is changed in place; "Shelf" brings a template of its own
    // and is added without "new".
    const auto bright = Template::Read("Bright", R"json({
        "template": "Desk", "Lamp": {"Brightness": 2},
        "children": [{"name": "Socket", "Bulb": {"Watts": 100}}, {"name": "Shelf", "template": "Desk"}]
    })json");
    const auto mistaken = Template::Read("Mistaken", R"json({"template": "Desk", "children": [
        {"name": "Soket", "Bulb": {"Watts": 100}}, {"name": "Vase"},
        {"name": "Socket", "new": true, "children": [{"name": "Plain"}]}
    ]})json");
    Template::ForgetAll();
    // The content folder is shared by all tests. It is put back before the first ASSERT, which
    // would leave the test at once when it fails.
    Folders::SetContent(before);

    ASSERT_EQ(mistaken->Problems().size(), 2u);
    EXPECT_TRUE(mistaken->Problems()[0].ends_with("no child \"Soket\"; did you mean \"Socket\"?"));
    EXPECT_TRUE(mistaken->Problems()[1].ends_with("no child \"Vase\"; what is added says \"new\": true"));
    // Three children come from the desk and three from this text: "Soket" and "Vase" are reported
    // but still added, and "new" allows a second "Socket". "Plain" needs no "new" of its own,
    // since its parent is new.
    EXPECT_EQ(mistaken->Original().ChildCount(), 6u);
    EXPECT_EQ(bright->Problems(), std::vector<std::string>());
    const Object* desk = bright->Copy();
    EXPECT_EQ(desk->LocalPosition(), Vector3(1, 2, 3));
    EXPECT_EQ(desk->ChildCount(), 4u);
    // Naming the lamp again changes the inherited one instead of adding another.
    ASSERT_EQ(desk->GetAll<Lamp>().size(), 1u);
    EXPECT_EQ(desk->Get<Lamp>()->brightness, 2);
    EXPECT_EQ(desk->Get<Lamp>()->bulb->watts, 100);
    // The shelf is built from the plain desk, so the changes made to the outer one, 2 and 100,
    // don't reach it.
    EXPECT_EQ(desk->Find("Shelf")->Get<Lamp>()->brightness, 0.5f);
    EXPECT_EQ(desk->Find("Shelf")->Get<Lamp>()->bulb->watts, 60);
    // Calls and "/" stay within the template they were written in: the button on the shelf
    // switches the lamp of the shelf, not that of the outer desk.
    desk->Find("Shelf/Button")->Get<Switch>()->onPressed.Raise();
    EXPECT_TRUE(desk->Find("Shelf")->Get<Lamp>()->isOn);
    EXPECT_FALSE(desk->Get<Lamp>()->isOn);
}

TEST_F(TemplateTest, ChildrenMayShareAName) {
    // With no template below it there is nothing to match by name, so each entry becomes a child
    // of its own, in the order of the text.
    const auto rows = Template::Read(
        "Rows", R"({"children": [{"name": "Row"}, {"name": "Row", "Bulb": {}}, {"name": "Row"}]})");
    ASSERT_EQ(rows->Original().ChildCount(), 3u);
    EXPECT_TRUE(rows->Original().Child(1)->Get<Bulb>());
}

TEST_F(TemplateTest, MistakesAreNamedWithTheirPlaceAndTheRestLoads) {
    const auto desk = Template::Read("Desk", R"json({
  "Lmap": {"Bulb": "Socket"},
  "Lamp": {"Bulbs": "Socket", "Bulb": "Soket", "Brightness": 0.5},
  "positoin": [1, 2, 3],
  "children": [
    {"name": "Socket"},
    {"name": "Button", "Switch": {"Lamp": "Socket", "OnPressed": ["Togle", "Dim", "Dim(a)", "Toggle(1)"], "OnTurned": "Call"}},
    {"template": "Nowhere"}
  ]
})json");
    const std::vector<std::string> expected = {
        "2:11: there is no component \"Lmap\"; did you mean \"Lamp\"?",
        "4:15: there is no member \"positoin\"; did you mean \"position\"?",
    };
    const auto& problems = desk->Problems();
    // Stops here when the list is short, because the loop below reads it by index.
    ASSERT_GE(problems.size(), 11u);
    for (std::size_t i = 0; i < expected.size(); ++i)
        EXPECT_EQ(problems[i], expected[i]);
    const auto has = [&](std::string_view part) {
        return std::any_of(problems.begin(), problems.end(),
            [&](const std::string& problem) { return problem.find(part) != std::string::npos; });
    };
    EXPECT_TRUE(has("there is no template \"Nowhere\""));
    EXPECT_TRUE(has("there is no field \"Bulbs\"; did you mean \"Bulb\"?"));
    EXPECT_TRUE(has("there is no object \"Soket\"; did you mean \"Socket\"?"));
    EXPECT_TRUE(has("the object \"Socket\" has no Lit"));
    EXPECT_TRUE(has("there is no operation \"Togle\"; did you mean \"Toggle\"?"));
    // OnPressed raises without a value, so Dim has nothing to take there unless the text gives it
    // one in brackets.
    EXPECT_TRUE(has("Dim takes a number, but is given nothing"));
    EXPECT_TRUE(has("Dim takes a number"));
    EXPECT_TRUE(has("Toggle takes no argument"));
    // OnTurned hands over a number and Call wants a text. That is found while reading, not when
    // the call is raised.
    EXPECT_TRUE(has("Call takes a text, but is given a number"));
    EXPECT_EQ(desk->Copy()->Get<Lamp>()->brightness, 0.5f);
}
