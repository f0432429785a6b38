/*
 * Sends real requests to a small local server and checks how the two handlers and the static
 * WebRequest functions report answers, failures, timeouts and cancellation. The server writes what
 * it received into its answer, so a single string comparison covers method, body and headers.
 * Tasks finish only while the main loop is driven, which the tests do through ResultOf and
 * RunUntil or by advancing time themselves.
 */
#include "Engine/Core/Time.h"
#include "Engine/Net/HttpServer.h"
#include "Engine/Net/RunUntil.h"
#include "Engine/Render/Texture.h"
#include "LogCapture.h"
#include "TVK/WebRequests/Extensions.h"
#include "TVK/WebRequests/WebRequest.h"
#include <gtest/gtest.h>

using namespace TVK;
using Engine::HttpRequest;
using Engine::HttpServer;
using Engine::HttpServerRequest;

namespace {

std::string Header(const HttpServerRequest& request, const char* name) {
    const std::string* const value = request.headers.Find(name);
    return value ? *value : "none";
}

/// "/404" answers with that status and tells what was sent, "/picture" with a PNG, "/never" not at all.
struct Server {
    // Holds the replies for "/never" without calling them, so those requests stay open. It is
    // declared before the server, and so outlives it, because the server's function writes to it.
    std::vector<HttpServer::Reply> unanswered;
    HttpServer server{[this](const HttpServerRequest& request, const HttpServer::Reply& reply) {
        if (request.path == "/never") {
            unanswered.push_back(reply);
            return;
        }
        Engine::HttpResponse response;
        // The path itself is the status: "/404" gives 404. "/picture" has to be told apart first,
        // as stoi would throw on it.
        response.status = request.path == "/picture" ? 200 : std::stoi(request.path.substr(1));
        // An empty body still leaves its two spaces, which is why a plain GET reads "GET  none
        // none".
        response.body = request.method + " " + request.body + " " + Header(request, "Content-Type") + " " +
            Header(request, "X-Token");
        if (request.path == "/picture") {
            const auto png = Engine::Image(3, 2, {255, 0, 0}).ToPng();
            response.body.assign(png.begin(), png.end());
        }
        reply(std::move(response));
    }};

    std::string operator/(const std::string& path) const { return server.Address() + "/" + path; }
};

/// An address where nobody listens.
std::string ClosedAddress() {
    // The server is a temporary that is gone once the address has been built, so the port is
    // closed before anyone asks for it.
    return HttpServer([](const HttpServerRequest&, const HttpServer::Reply&) {}).Address() + "/200";
}

HttpRequest Put(std::string address) {
    HttpRequest request;
    request.address = std::move(address);
    request.method = "PUT";
    request.headers.Set("Content-Type", "text/plain");
    request.body = "data";
    return request;
}

// Returns the exception for a closer look. One of another type passes through to the test, and a
// task that succeeds ends in the logic_error, so neither can be taken for the expected failure.
template <class Failure, class T>
Failure FailureOf(const Engine::Task<T>& task) {
    try {
        ResultOf(task);
    } catch (const Failure& failure) {
        return failure;
    }
    throw std::logic_error("It should have failed otherwise");
}

}

TEST(WebRequest, TheHandlersDifferInWhatTheyTakeForAFailure) {
    const Server server;
    HttpClientHandler client;
    EngineWebRequestHandler engine;
    // The casts give both pointers one type, without which the braced list could not be deduced.
    for (IWebRequestHandler* handler :
        {static_cast<IWebRequestHandler*>(&client), static_cast<IWebRequestHandler*>(&engine)}) {
        EXPECT_EQ(ResultOf(handler->GetAsync(server / "200")), "GET  none none");
        EXPECT_EQ(ResultOf(handler->GetBytesAsync(server / "200")), "GET  none none");
        EXPECT_EQ(ResultOf(handler->PostAsync(server / "200", "{}")), "POST {} application/json none");
        // SendDataAsync hands over the whole response, so even a 500 is a result here and not a
        // failure, with either handler.
        const auto sent = ResultOf(handler->SendDataAsync(Put(server / "500"), {{"X-Token", "t"}}));
        EXPECT_EQ(sent.status, 500);
        EXPECT_EQ(sent.body, "PUT data text/plain t");
    }
    // GetAsync returns only the body. For a 404 the client handler gives it like any other, while
    // the engine handler throws and carries status and body in the exception.
    EXPECT_EQ(ResultOf(client.GetAsync(server / "404")), "GET  none none");
    const auto failure = FailureOf<EngineWebRequestException>(engine.GetAsync(server / "404"));
    EXPECT_EQ(failure.StatusCode, 404);
    EXPECT_EQ(failure.ContentsBody, "GET  none none");

    const std::string closed = ClosedAddress();
    // Without a connection it is the other way round: the client handler throws, and the engine
    // handler answers with status 0 and an empty body.
    EXPECT_THROW(ResultOf(client.SendDataAsync(Put(closed))), std::runtime_error);
    const auto nothing = ResultOf(engine.SendDataAsync(Put(closed)));
    EXPECT_EQ(nothing.status, 0);
    EXPECT_EQ(nothing.body, "");
}

TEST(WebRequest, WaitsOnlyAsLongAsItIsTold) {
    const Server server;
    Engine::Time::SetFixedFrameTime(0.25f); // a second passes in four frames
    // A limit of 5 seconds is over after 20 frames; the limit of 0 in the next request means to
    // wait without end.
    const auto client = WebRequest::SendDataAsync(Put(server / "never"), {}, 5);
    const auto patient = WebRequest::SendDataAsync(Put(server / "never"), {}, 0);
    RunUntil([&] { return client.IsDone(); });
    EXPECT_TRUE(client.IsCancelled());
    // 100 frames of 0.25 are 25 seconds, five times the limit that ended the first request.
    for (int i = 0; i < 100; ++i) {
        Engine::Time::Advance();
        Engine::MainThread::RunPosted();
    }
    EXPECT_FALSE(patient.IsDone());
    Engine::Time::SetFixedFrameTime(0);

    HttpRequest hasty = Put(server / "never");
    // This limit belongs to the request itself. Running out of time counts as cancelled, yet the
    // task also carries an exception with a message of its own.
    hasty.timeout = 0.01f;
    const auto timedOut = WebRequests::Extensions::SendAsync(std::move(hasty));
    EXPECT_STREQ(
        FailureOf<WebRequestTimedOut>(timedOut).what(), "Request timed out. Task has been cancelled");
    EXPECT_TRUE(timedOut.IsCancelled());

    Engine::CancellationSource source;
    const auto running = WebRequest::GetAsync(server / "never", source.Token());
    source.Cancel();
    RunUntil([&] { return running.IsDone(); });
    EXPECT_TRUE(running.IsCancelled());
    // With a token that is cancelled already, the task is cancelled as soon as it is returned,
    // with no loop run in between.
    EXPECT_TRUE(WebRequests::Extensions::SendAsync(Put(server / "200"), source.Token()).IsCancelled());
}

TEST(WebRequest, CallsBackOnSuccessAndLogsFailures) {
    const Server server;
    const LogCapture log;
    int calls = 0;
    // This callback runs in spite of the 404, and it is one of the four calls awaited below.
    WebRequest::Get(server / "404", [&](const std::string&) { ++calls; });
    WebRequest::Post(server / "200", "x", [&](const std::string&) { ++calls; }, "text/plain");
    WebRequest::GetTexture(server / "picture", [&](const std::shared_ptr<Engine::Texture>& texture) {
        EXPECT_EQ(texture->Size(), Engine::Vector2(3, 2));
        EXPECT_TRUE(texture->Readable());
        ++calls;
    });
    // The body is text and no picture. The callback still runs, with a null texture, so callers
    // have to check for it.
    WebRequest::GetTexture(server / "200", [&](const std::shared_ptr<Engine::Texture>& texture) {
        EXPECT_FALSE(texture);
        ++calls;
    });
    RunUntil([&] { return calls == 4; });
    // With no connection the callback is left out and the failure only logged, so the count stays
    // at 4.
    WebRequest::GetBytes(ClosedAddress(), [&](const std::string&) { ++calls; });
    RunUntil([&] { return !log.lines.empty(); });
    EXPECT_TRUE(log.Contains("A task failed"));
    EXPECT_EQ(calls, 4);
}
