/*
 * Runs the HTTP client against real servers on this machine and checks answers, limits, failures
 * and the redirection of service addresses. A test starts a server with a handler, sends a request
 * and lets ResultOf turn the main loop until the task is done. HttpServer plays the well-behaved
 * side and may hold its replies back, while RudeServer breaks off in the middle. Trusted
 * certificates and the services' address are global settings, which the tests that set them clear
 * again.
 */
#include "Engine/Device/Folders.h"
#include "Engine/Net/Certificate.h"
#include "Engine/Net/Http.h"
#include "Engine/Net/HttpServer.h"
#include "Engine/Net/RudeServer.h"
#include "Engine/Net/RunUntil.h"
#include "Engine/Net/Services.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

HttpRequest Request(std::string address, std::string method = "GET", std::string body = {}) {
    HttpRequest request;
    request.address = std::move(address);
    request.method = std::move(method);
    request.body = std::move(body);
    return request;
}

HttpResponse Response(int status, std::string body = {}) {
    HttpResponse response;
    response.status = status;
    response.body = std::move(body);
    return response;
}

}

TEST(Http, SendsAndReceivesEverything) {
    HttpServer server([](const HttpServerRequest& request, const HttpServer::Reply& reply) {
        // The request itself says which status it wants, and the body repeats what arrived, so one
        // handler serves all the cases.
        HttpResponse response = Response(std::stoi(request.Parameter("status")),
            request.method + " " + request.path + "\n" + request.body);
        // Sent as "X-Token" and looked up in other letters on both sides: the names of headers
        // ignore case.
        response.headers.Set("X-Token", *request.headers.Find("x-token") + "!");
        reply(std::move(response));
    });
    // The length is given because the text holds a zero byte, at which it would otherwise end.
    const std::string body("a\0b\xFF\r\n", 6);
    // HEAD gets no body, though the handler writes one for it as well.
    const struct {
        const char* method;
        int status;
        std::string sent, received;
    } cases[] = {
        {"GET", 200, "", "GET /me\n"},
        {"POST", 201, body, "POST /me\n" + body},
        {"POST", 500, "", "POST /me\n"},
        {"PUT", 404, body, "PUT /me\n" + body},
        {"DELETE", 401, "", "DELETE /me\n"},
        {"HEAD", 200, "", ""},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.method);
        HttpRequest request = Request(
            server.Address() + "/me?a=1&status=" + std::to_string(each.status), each.method, each.sent);
        request.headers.Set("X-Token", "secret");
        const HttpResponse response = ResultOf(Http::Send(request));
        EXPECT_EQ(response.status, each.status);
        EXPECT_EQ(response.IsSuccess(), each.status < 300);
        // A status such as 404 or 500 is no success, but no failure either: failures are for
        // requests that got no proper answer.
        EXPECT_EQ(response.failure, HttpFailure::None) << response.error;
        EXPECT_EQ(response.body, each.received);
        ASSERT_TRUE(response.headers.Find("x-TOKEN"));
        EXPECT_EQ(*response.headers.Find("x-TOKEN"), "secret!");
    }
}

TEST(Http, TwentyAtOnce) {
    std::vector<std::pair<std::string, HttpServer::Reply>> waiting;
    // Holds all the replies and then gives them in reverse. A client that sent fewer than 20 at a
    // time would wait here forever.
    HttpServer server([&waiting](const HttpServerRequest& request, HttpServer::Reply reply) {
        waiting.emplace_back(request.path, std::move(reply));
        if (waiting.size() < 20) return; // nobody is answered before all are there
        for (auto each = waiting.rbegin(); each != waiting.rend(); ++each)
            each->second(Response(200, each->first));
    });
    std::vector<Task<HttpResponse>> tasks;
    for (int i = 0; i < 20; i++)
        tasks.push_back(Http::Get(server.Address() + "/" + std::to_string(i)));
    for (int i = 0; i < 20; i++)
        EXPECT_EQ(ResultOf(tasks[static_cast<std::size_t>(i)]).body, "/" + std::to_string(i));
}

TEST(Http, LongAnswersArriveWholeOrAreGivenUp) {
    std::string body(50'000'000, ' ');
    // A pattern that keeps changing, so that a lost or misplaced piece shows.
    for (std::size_t i = 0; i < body.size(); i++)
        body[i] = static_cast<char>(i * i >> 7);
    HttpServer server(
        [&body](const HttpServerRequest&, const HttpServer::Reply& reply) { reply(Response(200, body)); });

    std::uint64_t last = 0;
    HttpRequest request = Request(server.Address());
    // Each call must report more than the one before, and the total is known from the start.
    request.progress = [&last](std::uint64_t received, std::uint64_t total) {
        EXPECT_GT(received, last);
        EXPECT_EQ(total, 50'000'000u);
        last = received;
    };
    const HttpResponse whole = ResultOf(Http::Send(request));
    // Compared by hand, as EXPECT_EQ would print 50 MB on failure.
    EXPECT_TRUE(whole.body == body);
    EXPECT_GT(last, 0u);

    request.progress = nullptr;
    request.maxBody = 1'000'000;
    // The same answer is now 50 times too long; what was kept of it must not exceed the limit.
    const HttpResponse tooLong = ResultOf(Http::Send(request));
    EXPECT_EQ(tooLong.failure, HttpFailure::TooLong);
    EXPECT_FALSE(tooLong.IsSuccess());
    EXPECT_LE(tooLong.body.size(), request.maxBody);
}

TEST(Http, EndsWhenTheServerDoesNot) {
    HttpServer::Reply kept;
    // Keeps the reply instead of using it, so the client waits in vain.
    HttpServer server(
        [&kept](const HttpServerRequest&, HttpServer::Reply reply) { kept = std::move(reply); });

    HttpRequest request = Request(server.Address());
    request.timeout = 0.05f;
    const HttpResponse late = ResultOf(Http::Send(request));
    EXPECT_EQ(late.failure, HttpFailure::TimedOut);
    EXPECT_EQ(late.status, 0);

    // Emptied so that the wait below sees the new request and not the one that timed out.
    kept = nullptr;
    CancellationSource source;
    const auto cancelled = Http::Get(server.Address(), source.Token());
    // Cancel only once the request has reached the server, to catch it in the middle.
    RunUntil([&kept] { return kept != nullptr; });
    source.Cancel();
    EXPECT_TRUE(cancelled.IsCancelled()); // at once
    EXPECT_THROW(cancelled.Result(), Cancelled);

    kept = nullptr;
    // The token was cancelled before, so this task is cancelled from the start.
    const auto never = Http::Get(server.Address(), source.Token());
    EXPECT_TRUE(never.IsCancelled());
    EXPECT_THROW(never.Result(), Cancelled);
    // A request without the token must still work after the cancelled ones.
    const auto next = Http::Get(server.Address());
    RunUntil([&kept] { return kept != nullptr; });
    kept(Response(200, "next"));
    EXPECT_EQ(ResultOf(next).body, "next");
}

TEST(Http, BrokenConnections) {
    // Promises 1000 bytes and sends 9. The piece is handed over, yet the answer counts as broken.
    const RudeServer middle("HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\nonly this");
    const HttpResponse cut = ResultOf(Http::Get(middle.Address()));
    EXPECT_EQ(cut.failure, HttpFailure::Broken);
    EXPECT_EQ(cut.body, "only this");
    EXPECT_FALSE(cut.IsSuccess());
    EXPECT_FALSE(cut.error.empty());

    // Accepts the connection and hangs up without a word, which is Broken; a port where nobody
    // listens is Unreachable.
    const RudeServer silent("");
    EXPECT_EQ(ResultOf(Http::Get(silent.Address())).failure, HttpFailure::Broken);

    EXPECT_EQ(ResultOf(Http::Get("http://127.0.0.1:" + std::to_string(UnusedPort()))).failure,
        HttpFailure::Unreachable);
}

TEST(Http, RefusesWhatCannotBeSent) {
    for (const char* address : {"", "file:///etc/passwd", "http://", "nonsense://a"}) {
        EXPECT_EQ(ResultOf(Http::Get(address)).failure, HttpFailure::BadRequest) << address;
    }
    HttpRequest request = Request("http://127.0.0.1:1");
    // The line break would turn one header into two, so the whole request must be refused.
    request.headers.emplace_back("X-Name", "Ann\r\nX-Admin: yes");
    EXPECT_EQ(ResultOf(Http::Send(request)).failure, HttpFailure::BadRequest);
}

TEST(Http, TlsWantsToKnowTheServer) {
    const Certificate certificate = MakeCertificate();
    HttpServerOptions options;
    options.certificate = certificate.certificate;
    options.privateKey = certificate.privateKey;
    HttpServer server(
        [](const HttpServerRequest&, const HttpServer::Reply& reply) { reply(Response(200, "hidden")); }, {},
        options);

    // Nobody vouches for this certificate yet, so the client must not accept the answer.
    EXPECT_EQ(ResultOf(Http::Get(server.Address())).failure, HttpFailure::Insecure);

    const Folders::Temporary folder;
    WriteFile(folder.Path() / "trusted.pem", certificate.certificate);
    SetTrustedCertificates((folder.Path() / "trusted.pem").string());
    const HttpResponse response = ResultOf(Http::Get(server.Address()));
    // Cleared before the check, so that later tests start without it.
    SetTrustedCertificates({});
    EXPECT_EQ(response.body, "hidden") << response.error;
}

TEST(Services, OneAddressLeadsToAll) {
    // Answers with the path and query it was asked for, which shows where a redirected request
    // ended up.
    HttpServer server([](const HttpServerRequest& request, const HttpServer::Reply& reply) {
        reply(Response(200, request.path + "?" + request.query));
    });
    // The slash at the end must not be doubled in the results.
    Services::SetAddress(server.Address() + "/");
    EXPECT_EQ(
        ResultOf(Http::Get("https://api.example.com/v1/me?full=1")).body, "/api.example.com/v1/me?full=1");
    // Host and port become the first part of the path, and the scheme decides between the HTTP and
    // the socket address.
    EXPECT_EQ(Services::Resolve("wss://rooms.example.com:4530/a"),
        server.SocketAddress() + "/rooms.example.com:4530/a");
    EXPECT_EQ(Services::Resolve("http://localhost:80/x"), "http://localhost:80/x");
    // Only begins like this machine's address and is a different host, so it is redirected, unlike
    // localhost above.
    EXPECT_EQ(Services::Resolve("http://127.0.0.1.example.com"), server.Address() + "/127.0.0.1.example.com");
    Services::SetAddress("");
    EXPECT_EQ(Services::Resolve("https://api.example.com/v1"), "https://api.example.com/v1");
}
