/*
 * Checks the Web functions against a local server: texts, JSON posts, cached pictures, uploads,
 * the connectivity check and ping. The requests run as routines on a component, so nothing moves
 * unless whole frames are run; each test therefore starts a request and then runs frames until its
 * callback has left a mark. The fixture records each request the server gets, which lets the tests
 * prove that something was not asked for.
 */
#include "Engine/Device/ScriptedDevice.h"
#include "Engine/Net/HttpServer.h"
#include "Engine/Render/Texture.h"
#include "Engine/Scene/Frame.h"
#include "LogCapture.h"
#include "TVK/Utils/RoutineExecutor.h"
#include "TVK/WebRequests/Web.h"
#include <gmock/gmock.h>
#include <thread>

using namespace TVK;
using Engine::HttpServer;
using Engine::HttpServerRequest;
using testing::ElementsAre;

namespace {

/// Whole frames until the condition holds: the requests run on a component.
void RunFramesUntil(const std::function<bool()>& condition) {
    // There is no limit, so a condition that never comes true hangs the test. The yield gives
    // other threads a turn between frames.
    while (!condition()) {
        Engine::Frame::Run();
        std::this_thread::yield();
    }
}

class WebTest : public testing::Test {
protected:
    WebTest() { Engine::Frame::Reset(); }
    ~WebTest() override {
        Engine::Frame::Reset();
        // The probe address is static and would otherwise still point to this test's server, which
        // is gone by then.
        Web::SetProbeAddress({});
    }

    /// What the connectivity check says.
    static bool IsConnected() {
        // Empty until the callback has run, so that "no answer yet" and "not connected" stay
        // apart.
        std::optional<bool> answer;
        Web::CheckConnection([&](bool isConnected) { answer = isConnected; }, "nowhere", 1);
        RunFramesUntil([&] { return answer.has_value(); });
        return *answer;
    }

    LogCapture m_Log;
    // Must stay above m_Server: members are destroyed in reverse order, so the server, whose
    // function writes here, goes first.
    std::vector<HttpServerRequest> m_Asked;
    HttpServer m_Server{[this](const HttpServerRequest& request, const HttpServer::Reply& reply) {
        m_Asked.push_back(request);
        Engine::HttpResponse response;
        response.status = request.path == "/missing" ? 404 : request.path == "/created" ? 201 : 200;
        response.body = "text";
        if (request.path == "/picture") {
            const auto png = Engine::Image(3, 2, {255, 0, 0}).ToPng();
            response.body.assign(png.begin(), png.end());
        }
        reply(std::move(response));
    }};
};

}

TEST_F(WebTest, GetsTextsAndPostsData) {
    std::string text;
    Web::Get(m_Server.Address() + "/missing", [&](const std::string&) { text = "wrong"; });
    // An error status reaches the log and not the callback, which would have set the text to
    // "wrong".
    RunFramesUntil([&] { return m_Log.Contains("returned error HTTP status 404"); });
    Web::Get(m_Server.Address() + "/text", [&](std::string received) { text = std::move(received); });
    RunFramesUntil([&] { return !text.empty(); });
    EXPECT_EQ(text, "text");
    Web::SendPostRequest(m_Server.Address() + "/post", {{"b", "\"1\""}, {"a", ""}});
    // The third request, after the missing page and the text.
    RunFramesUntil([&] { return m_Asked.size() == 3; });
    // The entries keep the order in which they were given, b before a, and quotes within a value
    // are escaped.
    EXPECT_EQ(m_Asked.back().body, R"({"b":"\"1\"","a":""})");
    EXPECT_EQ(*m_Asked.back().headers.Find("Content-Type"), "application/json");
    EXPECT_EQ(Web::DictionaryToPostData({{"a", "1"}, {"b", "2"}}), "a=1&b=2");
    // Form data needs its own signs escaped within names and values, or "a&b" would read as two
    // entries. A space becomes %20 and not a plus.
    EXPECT_EQ(Web::DictionaryToPostData({{"a&b", "1=2 %"}}), "a%26b=1%3D2%20%25");
}

TEST_F(WebTest, DownloadsPicturesOnceWhereWanted) {
    std::vector<std::string> errors;
    std::vector<Web::Texture> textures;
    // Answers whether the callback ran within the call itself, which is how a picture from the
    // cache shows. Errors and pictures are counted together, so the wait ends either way.
    const auto get = [&](const char* path, bool useCache) {
        const std::size_t before = errors.size() + textures.size();
        Web::GetTexture(
            m_Server.Address() + path, [&](Web::Texture texture) { textures.push_back(std::move(texture)); },
            [&](std::string error) { errors.push_back(std::move(error)); }, useCache);
        const bool wasAtOnce = errors.size() + textures.size() > before;
        RunFramesUntil([&] { return errors.size() + textures.size() > before; });
        return wasAtOnce;
    };
    // A download without the cache does not fill it either, so the second call has to ask again.
    // That one stores the picture, the third gets it at once, and the fourth passes the cache by:
    // three requests for four calls.
    EXPECT_FALSE(get("/picture", false));
    EXPECT_FALSE(get("/picture", true));
    EXPECT_TRUE(get("/picture", true));
    EXPECT_FALSE(get("/picture", false));
    EXPECT_EQ(m_Asked.size(), 3u);
    // The cache hands out the very same texture, not a copy.
    EXPECT_EQ(textures[1], textures[2]);
    get("/missing", true);
    get("/text", true);
    EXPECT_THAT(errors, ElementsAre("HTTP status 404", "Not a valid texture"));

    bool isUploaded = false;
    // The picture goes out as the body of a PUT in an encoded form, so it is decoded again before
    // its last pixel, column 2 of row 1, is compared.
    Web::UploadTexture(m_Server.Address() + "/upload", textures[0], [&] { isUploaded = true; });
    RunFramesUntil([&] { return isUploaded; });
    const std::string& sent = m_Asked.back().body;
    EXPECT_EQ(m_Asked.back().method, "PUT");
    const auto image =
        Engine::Image::Decode({reinterpret_cast<const std::uint8_t*>(sent.data()), sent.size()});
    ASSERT_TRUE(image);
    EXPECT_EQ(image->At(2, 1), Engine::Pixel(255, 0, 0));
}

TEST_F(WebTest, KnowsWhetherThereIsAConnection) {
    Engine::ScriptedDevice device;
    Web::SetProbeAddress(m_Server.Address() + "/text");
    EXPECT_TRUE(IsConnected());
    Web::SetProbeAddress(m_Server.Address() + "/created");
    // The check wants more than a successful answer: a 201 counts as not connected, where the 200
    // before did.
    EXPECT_FALSE(IsConnected());
    device.network.reach = Engine::Reachability::None;
    Web::SetProbeAddress(m_Server.Address() + "/text");
    EXPECT_FALSE(IsConnected());
    // Still two: when the device reports no network, the answer is given without asking the
    // server.
    EXPECT_EQ(m_Asked.size(), 2u);
}

TEST_F(WebTest, PingsUntilItsTimeIsUp) {
    std::vector<bool> answers;
    const auto ping = [&](const char* target, float timeout) {
        const std::size_t before = answers.size();
        RoutineExecutor::StartRoutine(
            Web::PingGoogleEnumerator([&](bool isDone) { answers.push_back(isDone); }, target, timeout));
        RunFramesUntil([&] { return answers.size() > before; });
    };
    ping("no address", 0.2f);
    // A target that is no address gives a single false rather than an exception or silence.
    EXPECT_THAT(answers, ElementsAre(false));
    ping("127.0.0.1", 20);
    if (!answers.back()) GTEST_SKIP() << "This system lets programs send no echo requests";
}
