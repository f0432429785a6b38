/*
 * Checks how described types go to JSON and back, with their classes, enums, lists and maps. Types
 * list their fields in Describe, the fixture registers them, ToJson writes them by a profile, and
 * FromJson reads them or refuses with a place and a reason. A content reader is milder: it
 * collects problems and takes the rest. Limits on depth, size and memory are checked, and
 * thousands of damaged texts are read to see that the reader withstands them. At the end, enum
 * names and functions called with texts are checked through the same type descriptions.
 */
#include "Engine/Core/Json.h"
#include "Engine/Core/Math.h"
#include "Engine/Core/OrderedMap.h"
#include <cstdlib>
#include <gtest/gtest.h>
#include <limits>
#include <map>
#include <random>

using namespace Engine;

// A game's history in small: steps of several kinds, nested in each other, with their class names in the
// text.
namespace Shop {

// The gap makes the value of Happy, 5, differ from its position in the list of names, 1.
enum class EMood { Grumpy, Happy = 5 };

struct Step {
    virtual ~Step() = default;
    static void Describe(TypeBuilder<Step>& type) {
        // WrittenField puts a member into the text; Field only makes it known.
        type.WrittenField("id", &Step::id).WrittenField("next", &Step::next).Field("shown", &Step::shown);
    }
    int id = 0;
    int shown = 7; // never written
    std::vector<std::shared_ptr<Step>> next;
};

struct Other {
    virtual ~Other() = default;
    int before = 1; // moves Step away from the beginning of Pay
};

struct Pay : Other, Step {
    static void Describe(TypeBuilder<Pay>& type) {
        // In the text the members of Pay come before those of its base, although the base is named
        // first here.
        type.Base<Step>().WrittenField("amount", &Pay::amount).WrittenField("mood", &Pay::mood);
    }
    std::int16_t amount = 3;
    EMood mood = EMood::Happy;
};

// Registered, but no Step. Its name is known and must still be refused where a Step is expected.
struct Elsewhere {
    virtual ~Elsewhere() = default;
    static void Describe(TypeBuilder<Elsewhere>&) {}
};

struct Settings {
    static void Describe(TypeBuilder<Settings>& type) {
        type.WrittenField("name", &Settings::name)
            .WrittenField("volume", &Settings::volume)
            .WrittenField("flags", &Settings::flags);
        type.WrittenField("moods", &Settings::moods)
            .WrittenField("limit", &Settings::limit)
            .WrittenField("place", &Settings::place);
    }
    std::string name;
    float volume = 0.1f;
    // A vector of bool packs its bits and has no bool elements to point to, so it can't be read
    // like other lists.
    std::vector<bool> flags;
    OrderedMap<EMood, double> moods;
    std::optional<int> limit;
    Vector3 place{0, 0, 0};
};

}

using namespace Shop;

class JsonTest : public testing::Test {
protected:
    JsonTest() { Types::Register<Step, Pay, Elsewhere, Settings>(); }

    static std::string FailureOf(std::string_view text, const JsonLimits& limits = {}) {
        // Begins with a real object, to show that a refused text leaves the target pointing to
        // what it held before.
        std::shared_ptr<Step> step = std::make_shared<Step>();
        const auto before = step;
        std::string failure;
        EXPECT_FALSE(FromJson(text, step, &failure, limits)) << text;
        EXPECT_EQ(step, before);
        return failure;
    }
};

TEST_F(JsonTest, ARecordKeepsItsClassesAndMembersThroughItsText) {
    auto root = std::make_shared<Step>();
    auto pay = std::make_shared<Pay>();
    pay->id = 2;
    pay->amount = -40;
    pay->shown = 99;
    root->id = 1;
    // The empty entry has to survive as null, so that the list keeps its length.
    root->next = {pay, nullptr};

    const std::string text = ToJson(root, SavedGameJson);
    // Each object carries its class, written with a dot and followed by the outer name: Shop::Pay
    // becomes "Shop.Pay, Shop".
    EXPECT_EQ(text,
        R"({"$type":"Shop.Step, Shop","id":1,"next":[{"$type":"Shop.Pay, Shop","amount":-40,"mood":5,"id":2,"next":[]},null]})");

    std::shared_ptr<Step> read;
    ASSERT_TRUE(FromJson(text, read));
    ASSERT_EQ(read->next.size(), 2u);
    const auto copy = std::dynamic_pointer_cast<Pay>(read->next[0]);
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->amount, -40);
    EXPECT_EQ(copy->id, 2);
    // The 99 was not written, so the copy has the 7 every new Step starts with.
    EXPECT_EQ(copy->shown, 7);
    EXPECT_EQ(copy->before, 1);
    EXPECT_EQ(ToJson(read, SavedGameJson), text);
}

TEST_F(JsonTest, ReadersTakeEveryOrderLetterCaseAndForm) {
    std::shared_ptr<Step> step;
    // Names may differ in case, a list may be wrapped in an object with "$values", 4e1 is a whole
    // number, and the unknown "new" is skipped. "$type" stands last although it decides which
    // object takes "Amount", so the reader has to find it wherever it is.
    ASSERT_TRUE(FromJson(
        R"( {"NEXT": {"$type": "anything", "$values": [{"mood": "happy", "Amount": 4e1, "new": {"a": [1, {}]}, "$type": "Pay"}]}, "id": 6} )",
        step));
    const auto pay = std::dynamic_pointer_cast<Pay>(step->next.at(0));
    ASSERT_TRUE(pay);
    EXPECT_EQ(pay->amount, 40);
    EXPECT_EQ(pay->mood, EMood::Happy);
    EXPECT_EQ(step->id, 6);

    Settings settings;
    // "5" and "happy" mean the same key: the later value 3 replaces 1, but the key keeps its first
    // position.
    ASSERT_TRUE(FromJson(R"({"moods": {"5": 1, "Grumpy": 2, "happy": 3}})", settings));
    EXPECT_EQ(settings.moods, (OrderedMap<EMood, double>{{EMood::Happy, 3}, {EMood::Grumpy, 2}}));
}

TEST_F(JsonTest, ProfilesDifferInNamesNothingsAndLayout) {
    Settings settings;
    settings.flags = {true, false};
    settings.moods[EMood::Happy] = 1;
    settings.moods[EMood::Grumpy] = 0.5;
    // This profile writes enum keys as numbers and a missing limit as null. The next one uses the
    // names and leaves out the limit and the name that were not set. In both, the map keeps the
    // order in which it was filled, and 0.1f stays 0.1 without the digits a double would add.
    EXPECT_EQ(ToJson(settings, SettingsJson),
        R"({"name":"","volume":0.1,"flags":[true,false],"moods":{"5":1.0,"0":0.5},"limit":null,"place":[0.0,0.0,0.0]})");
    EXPECT_EQ(ToJson(settings, HubCallJson),
        R"({"volume":0.1,"flags":[true,false],"moods":{"Happy":1.0,"Grumpy":0.5},"place":[0.0,0.0,0.0]})");
    // A quote, a line break, a control character and a character of four bytes, each of which a
    // writer could spoil. They and the largest float have to come back unchanged from every
    // profile in the loop.
    settings.name = "\"Bo\"\n\x01 \xF0\x9F\x91\x8D";
    settings.limit = 3;
    settings.place.x = std::numeric_limits<float>::max();
    for (const JsonProfile& profile : {SettingsJson, HubCallJson, RewardTableJson, ActionJson}) {
        Settings read;
        std::string failure;
        ASSERT_TRUE(FromJson(ToJson(settings, profile), read, &failure)) << failure;
        EXPECT_EQ(read.name, settings.name);
        EXPECT_EQ(read.flags, settings.flags);
        EXPECT_EQ(read.moods, settings.moods);
        EXPECT_EQ(read.limit, 3);
        EXPECT_EQ(read.volume, 0.1f);
        EXPECT_EQ(read.place, settings.place);
    }
}

TEST_F(JsonTest, ABrokenTextDoesNotBreakItsDocument) {
    Settings settings, read;
    // The letter of two bytes is whole and stays. The lone \xFF and the three bytes of a character
    // that was cut off are replaced one by one, which makes four replacement characters.
    settings.name = "Zo\xC3\xAB \xFF\xF0\x9F\x91";
    ASSERT_TRUE(FromJson(ToJson(settings, SettingsJson), read));
    EXPECT_EQ(read.name, "Zo\xC3\xAB \xEF\xBF\xBD\xEF\xBF\xBD\xEF\xBF\xBD\xEF\xBF\xBD");
}

TEST_F(JsonTest, WhatDoesNotFitIsRefusedWithPlaceAndReason) {
    // Each reason is only a part of the message. The numbers lie just outside: 2147483648 is one
    // more than an int holds, and 40000 is too large for the 16 bits of amount. \xC0\x80 is a zero
    // written in two bytes, which UTF-8 forbids.
    const struct {
        const char* text;
        const char* reason;
    } cases[] = {
        {R"({"$type": "Shop.Nobody, Shop"})", "1:1: \"Shop.Nobody, Shop\" is no class that can stand here"},
        {R"({"$type": "Shop.Elsewhere, Shop"})",
            "1:1: \"Shop.Elsewhere, Shop\" is no class that can stand here"},
        {"{\n  \"id\": 2147483648}", "2:9: a whole number from -2147483648 to 2147483647 was expected"},
        {R"({"id": 1.5})", "a whole number from"},
        {R"({"id": "1"})", "a whole number was expected"},
        {R"({"$type": "Pay", "mood": "sad"})", "there is no Shop.EMood \"sad\""},
        {R"({"$type": "Pay", "amount": 40000})", "from -32768 to 32767"},
        {R"({"id": 1,})", "a text was expected"},
        {R"({"id": 01})", "this is no number"},
        {R"({"id": 1} x)", "nothing more was expected here"},
        {R"({"next": [1 2]})", "',' was expected"},
        {R"({"next": [1, 2]})", "an object was expected"},
        {R"({"next)", "a text does not end"},
        {"{\"a\": \"\xC0\x80\"}", "a text is no UTF-8"},
        {"", "an object was expected"},
    };
    for (const auto& [text, reason] : cases)
        EXPECT_NE(FailureOf(text).find(reason), std::string::npos) << text << " -> " << FailureOf(text);
}

TEST_F(JsonTest, APlaceNeedsAllItsNumbers) {
    Settings settings;
    std::string failure;
    EXPECT_FALSE(FromJson(R"({"place": [1, 2]})", settings, &failure));
    EXPECT_NE(failure.find("three numbers were expected"), std::string::npos);
}

TEST_F(JsonTest, DepthAndSizeHaveLimits) {
    // Each round adds an object and a list to the first text and a list to the second, so they are
    // 140 and 70 deep. The second stands under an unknown name: what is skipped counts as well.
    std::string deep = "1", unknown = "1";
    for (int i = 0; i < 70; ++i) {
        deep = R"({"next":[)" + deep + "]}";
        unknown = "[" + unknown + "]";
    }
    EXPECT_NE(FailureOf(deep).find("nested deeper than 64"), std::string::npos);
    EXPECT_NE(FailureOf(R"({"unknown":)" + unknown + "}").find("nested deeper than 64"), std::string::npos);

    // About 3000 bytes of text ask for 1001 steps. The memory limit therefore has to count what is
    // built, not what is read.
    std::string wide = R"({"next":[{})";
    for (int i = 0; i < 1000; ++i)
        wide += ",{}";
    EXPECT_NE(FailureOf(wide + "]}", {.maxMemory = 10000}).find("would be built"), std::string::npos);
    EXPECT_NE(FailureOf(wide + "]}", {.maxText = 100}).find("longer than 100 bytes"), std::string::npos);
}

// Texts that went wrong on their way: whatever is in them, the reader answers or refuses. FUZZ_INPUTS sets
// how many.
TEST_F(JsonTest, DamagedTextsNeverHarm) {
    // Needs at least one round, or the last check finds nothing accepted.
    const char* wanted = std::getenv("FUZZ_INPUTS");
    const int inputs = wanted ? std::atoi(wanted) : 20000;
    const std::string seeds[] = {
        R"({"$type":"Shop.Step, Shop","id":1,"next":[{"amount":-40,"mood":5,"id":2,"next":[{"$type":"Pay"}],"$type":"Shop.Pay, Shop"},null]})",
        R"({"name":"a\u00e4\ud83d\udc4d\"","volume":1e-3,"flags":[true,false],"moods":{"5":1.0,"Grumpy":0.5},"limit":null,"place":[0,1,2]})",
    };
    const std::string pieces[] = {"{", "}", "[", "]", "\"", "\\", ",", ":", "null", "1e999", "-", "\\ud83d",
        "\"$type\":", "\"$values\":", "\xF0\x9F", std::string(1, '\0'), "/*", "99999999999999999999"};
    // A fixed seed, so a failure comes back in the same round when the test is run again.
    std::mt19937 random(4711);
    const auto below = [&](std::size_t end) { return random() % end; };
    int accepted = 0;
    for (int i = 0; i < inputs; ++i) {
        std::string text = seeds[below(2)];
        for (std::size_t changes = 1 + below(6); changes > 0; --changes) {
            // The place may be just behind the last character. Inserting and erasing allow that,
            // but replacing a character has to check for it.
            const std::size_t place = below(text.size() + 1);
            switch (below(4)) {
            case 0:
                text.insert(place, pieces[below(std::size(pieces))]);
                break;
            case 1:
                text.erase(place, 1 + below(8));
                break;
            case 2:
                // substr makes a copy first, so the text can be inserted into itself.
                text.insert(place, text.substr(below(text.size() + 1), below(40)));
                break;
            default:
                if (place < text.size()) text[place] = static_cast<char>(random());
            }
        }
        // Keeps a damaged text from making the reader build more than a megabyte.
        const JsonLimits limits{.maxMemory = 1 << 20};
        std::shared_ptr<Step> step;
        Settings settings;
        std::string failure;
        // Whether a text is accepted doesn't matter for a single round; it only has to be answered
        // without harm. Two readings count in each round.
        accepted += FromJson(text, step, &failure, limits);
        accepted += FromJson(text, settings, &failure, limits);
        // This reader goes on after a mistake and so gets to parts of the text where the others
        // have stopped.
        JsonReader content = JsonReader::ForContent(text);
        ValueTypeOf<Settings>().Read(content, &settings);
    }
    // If nothing were accepted, the damage would be too heavy and only refusals would be tested.
    EXPECT_GT(accepted, 0);
}

TEST_F(JsonTest, ContentReadersReportWhatIsWrongAndTakeTheRest) {
    JsonReader json = JsonReader::ForContent(R"({
        // people write comments
        "name": "Lamp", "volum": 3,
        "flags": 4, /* no list */
        "moods": {"Hapy": 2, "Happy": 3},
        "place": [1, "x", 3]
    })");
    Settings settings;
    ValueTypeOf<Settings>().Read(json, &settings);
    // Mistakes in the content are not a failure: the reader goes on, and they are found in
    // Problems.
    EXPECT_FALSE(json.HasFailed());
    EXPECT_EQ(settings.name, "Lamp");
    EXPECT_EQ(settings.moods.at(EMood::Happy), 3);
    // The "x" is passed over, and y keeps the 0 it had.
    EXPECT_EQ(settings.place, Vector3(1, 0, 3));
    // One each for "volum", the flags, "Hapy" and the "x". The value after "volum" begins in
    // column 34 of the third line.
    ASSERT_EQ(json.Problems().size(), 4u);
    EXPECT_EQ(json.Problems()[0], "3:34: there is no field \"volum\"; did you mean \"volume\"?");
    EXPECT_EQ(json.Problems()[1], "4:18: a list was expected");
}

TEST(EnumTest, NamesComeFromTheCode) {
    EXPECT_EQ(EnumName(EMood::Happy), "Happy");
    // A value without a name becomes its number as text.
    EXPECT_EQ(EnumName(static_cast<EMood>(4)), "4");
    EXPECT_EQ(EnumFromName<EMood>("Grumpy"), EMood::Grumpy);
    // The case has to match here, while the JSON reader above takes "happy" for Happy.
    EXPECT_EQ(EnumFromName<EMood>("grumpy"), std::nullopt);
    EXPECT_EQ(EnumOf<EMood>().Names(), (std::vector<std::string>{"Grumpy", "Happy"}));
}

namespace {
std::string Greet(std::string name, int times, EMood mood) {
    return name + std::to_string(times) + EnumName(mood);
}
struct Tools {
    static void Describe(TypeBuilder<Tools>& type) {
        // The names of the parameters are given by hand, in the order of the function.
        type.Function("Greet", &Greet, "Greets somebody", {"name", "times", "mood"});
    }
};
}

TEST(TypesTest, FunctionsTakeTheirArgumentsAsText) {
    const FunctionInfo& greet = TypeOf<Tools>().Functions()[0];
    // Each text is turned into the type of its parameter: "3" into an int and "happy", in any
    // case, into the enum.
    EXPECT_EQ(greet.Call({"Bo", "3", "happy"}), "Bo3Happy");
    EXPECT_EQ(greet.Parameters()[1].name, "times");
    EXPECT_THROW(greet.Call({"Bo", "many", "Happy"}), std::invalid_argument);
    // Arguments that are left out are not filled in; the call is refused.
    EXPECT_THROW(greet.Call({"Bo"}), std::invalid_argument);
}
