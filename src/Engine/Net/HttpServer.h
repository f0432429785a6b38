#pragma once
#include "Engine/Net/WebSocket.h"

namespace Engine {

struct HttpServerRequest {
    std::string method;
    std::string path;  ///< "/v1/me", as it was sent
    std::string query; ///< what follows the "?"
    HttpHeaders headers;
    std::string body;

    /// The value of "name=value" in the query, unescaped; empty where it has none.
    std::string Parameter(std::string_view name) const;
};

struct HttpServerOptions {
    std::string address =
        "127.0.0.1";                 ///< to listen on; others than this machine reach it only on another one
    int port = 0;                    ///< 0 for any free one
    std::string certificate;         ///< PEM; with a key the server speaks TLS
    std::string privateKey;          ///< PEM
    std::size_t maxBody = 64u << 20; ///< bytes
};

/// A small web server with websockets, for the services that a machine runs for itself and for tests.
/// Handlers are called on the main thread.
class HttpServer {
public:
    /// Answers the request, now or later; once. From the main thread.
    using Reply = std::function<void(HttpResponse)>;
    using Handler = std::function<void(const HttpServerRequest&, Reply)>;
    /// Takes the socket, which is open, and sets its events before it returns. Dropping it closes it.
    using SocketHandler = std::function<void(const HttpServerRequest&, std::shared_ptr<WebSocket>)>;

    /// Listens at once; throws std::runtime_error where the port is taken.
    explicit HttpServer(Handler handler, SocketHandler socketHandler = {}, HttpServerOptions options = {});
    /// Ends all connections.
    ~HttpServer();

    int Port() const;
    /// "http://127.0.0.1:1234", or "https://…".
    std::string Address() const;
    /// "ws://127.0.0.1:1234", or "wss://…".
    std::string SocketAddress() const;

private:
    struct Implementation;
    std::unique_ptr<Implementation> m_Implementation;
};

}
