/*
 * Starts platform variants on a scripted device and checks what they answer about friends, blocked
 * users, cross play, start options and launch parameters. The fixture gives each test its own
 * device and temporary data, and resets the current platform afterwards. With<Adapter> replaces a
 * platform's own storage and records the order of the start steps. The last test asks a local web
 * server whether cross play is enabled and drives the request frame by frame.
 */
#include "Engine/Device/Options.h"
#include "Engine/Device/ScriptedDevice.h"
#include "Engine/Net/HttpServer.h"
#include "Engine/Scene/Frame.h"
#include "LogCapture.h"
#include "TVK/PersistentStorage/PlayerPrefsPersistentStorage.h"
#include "TVK/Platform/Adapters.h"
#include "TVK/Platform/CrossPlayConfig.h"
#include "TemporaryData.h"
#include <gmock/gmock.h>
#include <thread>

using namespace TVK;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// With the simplest storage, which notes that the platform was current when it was made.
template <class Adapter>
class With final : public Adapter {
public:
    bool wasCurrent = false;
    bool hadSystems = false;

protected:
    void InitializeSystems(Engine::Object* parent) override {
        Adapter::InitializeSystems(parent);
        hadSystems = Platform::Get() == this;
    }
    // wasCurrent becomes true only if InitializeSystems ran earlier and the platform was current
    // in both steps. If the storage were created first, hadSystems would still be false and the
    // test would fail.
    std::unique_ptr<PersistentStorage> CreatePersistentStorageHandler() override {
        wasCurrent = hadSystems && Platform::Get() == this;
        return std::make_unique<PlayerPrefsPersistentStorage>();
    }
};

class PlatformTest : public testing::Test {
protected:
    // This body runs before the members are destroyed, so the platform is reset while the device
    // and the data still exist. The options are global and would otherwise reach the next test.
    ~PlatformTest() override {
        Platform::Reset();
        Engine::Options::Set({});
    }

    TemporaryData m_Data;
    Engine::ScriptedDevice m_Device;
};

}

TEST_F(PlatformTest, IsCurrentBeforeItStarts) {
    EXPECT_EQ(Platform::Get(), nullptr);
    Platform::Init<With<MobilePlatform>>(nullptr);
    ASSERT_TRUE(Platform::Get<MobilePlatform>());
    EXPECT_TRUE(Platform::Get<With<MobilePlatform>>()->wasCurrent);
    EXPECT_EQ(Platform::Get<EditorPlatform>(), nullptr);
    EXPECT_TRUE(PersistentStorage::Handler());
}

TEST_F(PlatformTest, AnswersNeutrallyAndAtOnce) {
    Platform::Init<With<MobilePlatform>>(nullptr);
    Platform& platform = *Platform::Get();
    std::vector<std::string> answers;
    const auto note = [&](const char* what) {
        return [&answers, what](bool yes) { answers.push_back(what + std::string(yes ? " yes" : " no")); };
    };
    platform.ProfanityFilterAsync("damn", Platform::EFilterTextContext::Chat, "",
        [&](const std::string& text) { answers.push_back(text); });
    platform.CheckSingleUserForBlock({}, note("blocked"));
    platform.NativeBlockedUserCheck({"a"}, note("some blocked"));
    platform.CheckUsersForBlock(
        {{}}, [&](const Platform::Identifiers& users) { EXPECT_THAT(users, IsEmpty()); });
    // Neither callback is called: the exact list of answers below holds neither "joined" nor
    // "failed".
    platform.JoinNativeFriendLobby(
        "", 1, 2, [&](const std::string&) { answers.push_back("joined"); },
        [&] { answers.push_back("failed"); });
    Engine::RoutineRunner runner;
    // This routine ends within Start, while the next one gives its answer within Start but keeps
    // running until a frame has passed.
    EXPECT_FALSE(runner.Start(platform.TryEnableCrossPlay(note("crossplay"))).IsRunning());
    const auto asking = runner.Start(platform.AllowedToReceiveNotifications(note("notifications")));
    EXPECT_TRUE(asking.IsRunning());
    EXPECT_THAT(
        answers, ElementsAre("damn", "blocked no", "some blocked no", "crossplay yes", "notifications yes"));
    Engine::Frame::Run();
    EXPECT_FALSE(asking.IsRunning());

    EXPECT_TRUE(platform.IsInternetAvailable());
    // The reach is looked up again on the next call, so a change on the device shows at once.
    m_Device.network.reach = Engine::Reachability::None;
    EXPECT_FALSE(platform.IsInternetAvailable());
}

TEST_F(PlatformTest, ADevelopersMachineHasFriends) {
    Platform::Init<With<EditorPlatform>>(nullptr);
    auto& platform = *Platform::Get<EditorPlatform>();
    EXPECT_EQ(platform.GetFriendIds().size(), 10u);
    // Ids count from 0 and names from 1, so "editor_friend_3" is "Editor Friend 4" and the last of
    // the ten ids ends in 9.
    EXPECT_EQ(platform.GetFriend("editor_friend_3")->DisplayName, "Editor Friend 4");
    EXPECT_TRUE(platform.GetFriend("editor_friend_3")->IsOnline);
    EXPECT_FALSE(platform.GetFriend("editor_friend_4")->IsOnline);
    EXPECT_EQ(platform.GetFriend("editor_friend_10"), std::nullopt);
    platform.GetPlatformFriends(
        [](const Platform::Friends& friends) { EXPECT_EQ(friends[9]->Id, "editor_friend_9"); }, {});
    // Both callbacks may be left empty.
    platform.GetPlatformFriends({}, {});
    platform.DEBUG_SetGameParameters("+lobby 1234");
    EXPECT_EQ(platform.PopGameParameters(), "+lobby 1234");
    EXPECT_EQ(platform.PopGameParameters(), "");
}

TEST_F(PlatformTest, ADesktopObeysItsStartOptions) {
    Engine::Preferences::SetInt("kept", 1);
    const std::string before = FileSystem::Application::PersistentDataPath();
    // Neither option takes effect: the first differs from "-resetPlayerPrefs" in case, and the
    // second comes last and has no path after it.
    Engine::Options::Set({"-resetplayerprefs", "-persistentPathOverride"});
    Platform::Init<With<StandalonePlatform>>(nullptr);
    EXPECT_EQ(FileSystem::Application::PersistentDataPath(), before);
    EXPECT_TRUE(PersistentStorage::HasKey("kept"));

    PersistentStorage::Reset();
    Engine::Options::Set({"-persistentPathOverride", before + "/other", "-resetPlayerPrefs"});
    Platform::Init<With<StandalonePlatform>>(nullptr);
    EXPECT_EQ(FileSystem::Application::PersistentDataPath(), before + "/other");
    EXPECT_FALSE(PersistentStorage::HasKey("kept"));
}

TEST_F(PlatformTest, AWebPageHandsOverItsQueryOnce) {
    // The parameters are the text between the question mark and the hash sign, without either. An
    // address without a query and an empty address both give an empty string.
    const std::pair<const char*, const char*> cases[] = {{"https://game.example/play", ""},
        {"https://game.example/play?room=1234#top", "room=1234"}, {"", ""}};
    for (const auto& [address, parameters] : cases) {
        PersistentStorage::Reset();
        m_Device.links.launchAddress = address;
        Platform::Init<WebGLPlatform>(nullptr);
        EXPECT_EQ(Platform::Get()->PopGameParameters(), parameters);
        EXPECT_EQ(Platform::Get()->PopGameParameters(), "");
    }
}

TEST_F(PlatformTest, CrossPlayFollowsADocumentOnTheWeb) {
    const LogCapture log;
    Engine::HttpResponse response;
    int asked = 0;
    // The handler refers to response, so changing its status or body below changes the next
    // answer, and asked counts the requests that really arrive.
    Engine::HttpServer server([&](const Engine::HttpServerRequest&, const Engine::HttpServer::Reply& reply) {
        ++asked;
        reply(response);
    });
    const auto isEnabled = [&](CrossPlayConfigProvider& provider) {
        Engine::RoutineRunner runner;
        std::optional<bool> answer;
        const auto asking = runner.Start(provider.IsCrossPlayEnabled(
            server.Address() + "/crossplay", [&](bool enabled) { answer = enabled; }));
        while (asking.IsRunning()) {
            Engine::Frame::Run();
            std::this_thread::yield();
        }
        return answer.value();
    };
    // The flag is the answer as long as no document could be read, be it for an error status or
    // for a body that isn't one.
    CrossPlayConfigProvider provider(true), strict(false);
    response.status = 404;
    EXPECT_TRUE(isEnabled(provider));
    EXPECT_FALSE(isEnabled(strict));
    response.status = 200;
    response.body = "no document";
    EXPECT_TRUE(isEnabled(provider));
    response.body = R"({"EnabledPlatforms": ["PS4", "IOS"], "Other": 1})";
    EXPECT_FALSE(isEnabled(provider));
    response.body = R"({"EnabledPlatforms": ["Android"]})";
    EXPECT_FALSE(isEnabled(provider)); // what was read once holds
    EXPECT_TRUE(isEnabled(strict));
    // provider asked for the 404, the broken body and the first list, strict for the 404 and the
    // last list: 3 + 2 = 5. A failure is asked about again, a document that was read isn't.
    EXPECT_EQ(asked, 5);
}
