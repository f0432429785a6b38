/*
 * Connects WebSocket clients to servers in the same process and compares the events that both
 * sides report. A Diary turns events into lines, so a test can check their order as a list;
 * EchoServer returns messages and closes when it is sent "leave". RunUntil turns the main loop
 * until a state or a closing is reached. The tests cover leaving from either side, a vanished
 * server, connections that never open, and TLS.
 */
#include "Engine/Device/Folders.h"
#include "Engine/Net/Certificate.h"
#include "Engine/Net/HttpServer.h"
#include "Engine/Net/RudeServer.h"
#include "Engine/Net/RunUntil.h"
#include "Engine/Net/Services.h"
#include "Engine/Net/WebSocket.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

/// Notes what a socket reports, in order.
struct Diary {
    std::vector<std::string> lines;
    bool isClosed = false;

    // The events point to this Diary, so it must stay in place for as long as the socket may
    // report.
    WebSocketEvents Events() {
        return {
            .opened = [this] { lines.push_back("opened"); },
            .text = [this](const std::string& message) { lines.push_back("text " + message); },
            .binary =
                [this](const std::string& message) {
                    // Only the size, since some messages have millions of bytes.
                    lines.push_back("binary " + std::to_string(message.size()));
                },
            .failed = [this](const std::string&) { lines.push_back("failed"); },
            .closed =
                [this](int code, const std::string& reason) {
                    lines.push_back("closed " + std::to_string(code) + " " + reason);
                    isClosed = true;
                },
        };
    }
};

/// Sends back whatever comes in; takes leave when told so.
struct EchoServer {
    // Held here because a dropped socket closes its connection.
    std::vector<std::shared_ptr<WebSocket>> sockets;
    Diary diary;
    std::unique_ptr<HttpServer> server;

    explicit EchoServer(const HttpServerOptions& options = {}) {
        server = std::make_unique<HttpServer>(
            HttpServer::Handler(),
            [this](const HttpServerRequest&, std::shared_ptr<WebSocket> socket) {
                WebSocketEvents events = diary.Events();
                // Captures a plain pointer: a shared one inside the socket's own events would keep
                // the socket alive forever.
                events.text = [raw = socket.get()](const std::string& message) {
                    if (message == "leave") {
                        raw->Close(4001, "as you wish");
                    } else {
                        raw->Send(message);
                    }
                };
                events.binary = [raw = socket.get()](
                                    const std::string& message) { raw->SendBinary(message); };
                // Before the move in the next line, which leaves this pointer empty.
                socket->SetEvents(std::move(events));
                sockets.push_back(std::move(socket));
            },
            options);
    }
};

using Lines = std::vector<std::string>;

}

TEST(WebSocket, MessagesComeBackWholeAndInOrder) {
    EchoServer echo;
    Diary diary;
    const auto socket = WebSocket::Connect(echo.server->SocketAddress() + "/room?id=1", diary.Events());
    // Refused rather than queued while the connection is still being made.
    EXPECT_FALSE(socket->Send("too early"));
    RunUntil([&] { return socket->State() == WebSocketState::Open; });

    Lines expected{"opened"};
    for (int i = 0; i < 100; i++) {
        socket->Send(std::to_string(i));
        expected.push_back("text " + std::to_string(i));
    }
    // A large message between small ones must not be overtaken by them.
    socket->SendBinary(std::string(5'000'000, '\0'));
    socket->Send("");
    // The server closes on this, but all the echoes before it must still arrive.
    socket->Send("leave");
    // An empty message is reported too, as "text " with nothing behind it.
    expected.insert(expected.end(), {"binary 5000000", "text ", "closed 4001 as you wish"});
    RunUntil([&] { return diary.isClosed && echo.diary.isClosed; });
    EXPECT_EQ(diary.lines, expected);
    // The server's diary has no texts, because the echo took the place of that event.
    EXPECT_EQ(echo.diary.lines, Lines{"closed 4001 as you wish"});
    EXPECT_EQ(socket->State(), WebSocketState::Closed);
    EXPECT_FALSE(socket->Send("too late"));
}

TEST(WebSocket, TheClientTakesLeave) {
    EchoServer echo;
    Diary diary;
    auto socket = WebSocket::Connect(echo.server->SocketAddress(), diary.Events());
    RunUntil([&] { return socket->State() == WebSocketState::Open; });
    socket->Send("last words");
    socket->Close(4002, "bye");
    // A second Close changes nothing: both sides still see 4002.
    socket->Close();
    RunUntil([&] { return diary.isClosed && echo.diary.isClosed; });
    EXPECT_EQ(echo.diary.lines, Lines{"closed 4002 bye"});
    EXPECT_EQ(diary.lines.back(), "closed 4002 bye");

    // Emptied in place, as the server's events point to this very object. It also clears isClosed,
    // or the last wait would end at once.
    echo.diary = {};
    // Works without any events as well.
    socket = WebSocket::Connect(echo.server->SocketAddress(), {});
    RunUntil([&] { return socket->State() == WebSocketState::Open; });
    socket = nullptr; // dropping it is leave enough
    RunUntil([&] { return echo.diary.isClosed; });
    // 1000 is the code for a normal end; the space comes from the empty reason.
    EXPECT_EQ(echo.diary.lines, Lines{"closed 1000 "});
}

TEST(WebSocket, TheServerIsGone) {
    EchoServer echo;
    Diary diary;
    const auto socket = WebSocket::Connect(echo.server->SocketAddress(), diary.Events());
    RunUntil([&] { return socket->State() == WebSocketState::Open; });
    // No farewell is sent, so the client notes a failure and 1006, the code for a connection that
    // ended without one.
    echo.server = nullptr;
    RunUntil([&] { return diary.isClosed; });
    EXPECT_EQ(diary.lines, (Lines{"opened", "failed", "closed 1006 "}));

    EchoServer busy; // goes while the client still sends and has taken leave
    Diary leaving;
    const auto sender = WebSocket::Connect(busy.server->SocketAddress(), leaving.Events());
    RunUntil([&] { return sender->State() == WebSocketState::Open; });
    // Large enough to be still on its way when the server goes.
    sender->SendBinary(std::string(50'000'000, '\0'));
    sender->Close();
    busy.server = nullptr;
    RunUntil([&] { return leaving.isClosed; });
    EXPECT_EQ(leaving.lines.size(), 2u); // opened and closed: who takes leave hears of no failure
}

TEST(WebSocket, ConnectionsThatNeverComeAbout) {
    // Gets no handler for sockets and never replies to plain requests.
    HttpServer noSockets([](const HttpServerRequest&, const HttpServer::Reply&) {});
    const RudeServer rude("");
    const std::string addresses[] = {
        "ws://127.0.0.1:" + std::to_string(UnusedPort()),
        noSockets.SocketAddress(),
        "ws" + rude.Address().substr(4),
        "http://127.0.0.1",
        "ws://",
        "",
    };
    // Refused, cut off or malformed: all end in the same two events, so a caller needs only one
    // way to handle them.
    for (const std::string& address : addresses) {
        Diary diary;
        const auto socket = WebSocket::Connect(address, diary.Events());
        RunUntil([&] { return diary.isClosed; });
        EXPECT_EQ(diary.lines, (Lines{"failed", "closed 1006 "})) << address;
    }

    Diary diary; // given up by its owner: no failure
    const auto socket = WebSocket::Connect(noSockets.SocketAddress(), diary.Events());
    socket->Close();
    RunUntil([&] { return diary.isClosed; });
    EXPECT_EQ(diary.lines, Lines{"closed 1006 "});
}

TEST(WebSocket, Tls) {
    const Certificate certificate = MakeCertificate();
    HttpServerOptions options;
    options.certificate = certificate.certificate;
    options.privateKey = certificate.privateKey;
    EchoServer echo(options);

    Diary stranger;
    // The certificate isn't trusted yet, so this one must never open.
    const auto refused = WebSocket::Connect(echo.server->SocketAddress(), stranger.Events());
    RunUntil([&] { return stranger.isClosed; });
    EXPECT_EQ(stranger.lines, (Lines{"failed", "closed 1006 "}));

    const Folders::Temporary folder;
    WriteFile(folder.Path() / "trusted.pem", certificate.certificate);
    SetTrustedCertificates((folder.Path() / "trusted.pem").string());
    Diary diary;
    const auto socket = WebSocket::Connect(echo.server->SocketAddress(), diary.Events());
    // Cleared while the socket is still connecting: the setting must already have been taken up by
    // Connect.
    SetTrustedCertificates({});
    // Waits for any end of connecting, not just Open, so that a refusal shows in the lines below
    // instead of hanging the test.
    RunUntil([&] { return socket->State() != WebSocketState::Connecting; });
    socket->Send("hidden");
    socket->Send("leave");
    RunUntil([&] { return diary.isClosed; });
    EXPECT_EQ(diary.lines, (Lines{"opened", "text hidden", "closed 4001 as you wish"}));
}
