/*
 * Checks that what is told to the static RichPresence functions reaches each registered service in
 * the same order, and that the last values can be read back until they are cleared. Two recording
 * services turn each call they get into a line of text, so one list of strings shows both which
 * calls came and in what order.
 */
#include "TVK/RichPresence/RichPresence.h"
#include <gmock/gmock.h>

using namespace TVK;
using testing::ElementsAre;

namespace {

class Service final : public RichPresence {
public:
    std::vector<std::string> shown;

protected:
    void Begin() override { shown.push_back("begin"); }
    void ShowStatus(const RichPresenceStatus& status) override { shown.push_back(status.Full); }
    void ShowData(const std::string& key, const std::string& value) override {
        shown.push_back(key + "=" + value);
    }
    void ShowConnectData(const std::string& data) override { shown.push_back("join " + data); }
    void ShowGroup(const std::string& group, int groupSize) override {
        shown.push_back(group + " " + std::to_string(groupSize));
    }
    void ShowNothing() override { shown.push_back("nothing"); }
};

}

TEST(RichPresence, RemembersAndTellsEveryService) {
    const auto first = std::make_shared<Service>(), second = std::make_shared<Service>();
    // Set before Init, this value must not survive: Init starts with nothing known, so the
    // services get "begin" and "nothing" but never "WORLD=old".
    RichPresence::SetData("WORLD", "old");
    RichPresence::Init({first, second});
    EXPECT_EQ(RichPresence::GetData("WORLD"), "<unknown>");
    EXPECT_FALSE(RichPresence::GetCurrentStatus());
    RichPresence::SetStatus({"Getting married", "Playing", {}});
    RichPresence::SetData("WORLD", "Classic");
    RichPresence::SetConnectData("1234");
    RichPresence::SetGroup("room", 3);
    EXPECT_EQ(RichPresence::GetCurrentStatus()->Simple, "Playing");
    EXPECT_EQ(RichPresence::GetData("WORLD"), "Classic");
    RichPresence::Clear();
    EXPECT_EQ(RichPresence::GetData("WORLD"), "<unknown>");
    EXPECT_FALSE(RichPresence::GetCurrentStatus());
    EXPECT_THAT(first->shown,
        ElementsAre(
            "begin", "nothing", "Getting married", "WORLD=Classic", "join 1234", "room 3", "nothing"));
    EXPECT_EQ(first->shown, second->shown);
    // The services are held in static state, so an empty list takes them out before another test
    // runs.
    RichPresence::Init({});
}
