/*
 * Serves HTTP and websockets with Asio and Beast, doing the network work on the socket thread and
 * calling the handlers on the main thread. Listener accepts clients, and a Connection reads a
 * request, posts it to the main thread and writes the answer when the reply is posted back; an
 * upgrade instead moves its stream into a Session. The listener holds connections weakly, and they
 * live through their pending callbacks. The handlers are held weakly too, so posted requests do
 * nothing once the server is gone.
 */
#include "Engine/Net/HttpServer.h"
#include "Engine/Net/Sockets.inl"
#include <boost/asio/buffer.hpp>
#include <boost/asio/post.hpp>
#include <boost/beast/http/parser.hpp>
#include <boost/beast/http/read.hpp>
#include <boost/beast/http/write.hpp>
#include <boost/beast/websocket/rfc6455.hpp>
#include <future>
#include <optional>
#include <stdexcept>

namespace Engine {

namespace http = boost::beast::http;

namespace {

using namespace Sockets;
using Request = Session::Request;

HttpServerRequest Convert(Request& request) {
    HttpServerRequest result;
    result.method = std::string(request.method_string());
    const std::string target(request.target());
    // Cuts at the first "?": "/a?b=1" gives the path "/a" and the query "b=1". Moving the body out
    // at the end leaves the request without one.
    const std::size_t query = target.find('?');
    result.path = target.substr(0, query);
    if (query != std::string::npos) result.query = target.substr(query + 1);
    for (const auto& field : request)
        result.headers.emplace_back(field.name_string(), field.value());
    result.body = std::move(request.body());
    return result;
}

/// What the main thread has of a server. It goes with the server.
struct Handlers {
    HttpServer::Handler request;
    HttpServer::SocketHandler socket;
};

class Connection;

/// What the socket thread has of it.
struct Listener : std::enable_shared_from_this<Listener> {
    HttpServerOptions options;
    std::weak_ptr<const Handlers> handlers; ///< for the main thread to look at
    bool takesSockets = false;
    tcp::acceptor acceptor{Context()};
    std::optional<asio::ssl::context> tls;
    std::vector<std::weak_ptr<Connection>> connections;
    std::vector<std::weak_ptr<Session>> sockets;

    void Open();
    void Accept();
    void Close();
};

/// One client's connection: a request, its answer, the next request; or a websocket.
class Connection : public std::enable_shared_from_this<Connection> {
public:
    Connection(std::shared_ptr<Listener> listener, tcp::socket socket)
        : m_Listener(std::move(listener)), m_Stream(std::move(socket)) {}

    void Start() {
        if (!m_Listener->tls) return Read();
        m_Stream.AddTls(*m_Listener->tls)
            .async_handshake(asio::ssl::stream_base::server, [self = shared_from_this()](error_code error) {
                // After a failed handshake nothing holds the connection any more, so it ends.
                if (!error) self->Read();
            });
    }

    void Cut() {
        // An upgraded connection has given its stream away; Listener::Close cuts the session
        // instead.
        if (!m_IsSocket) m_Stream.Close();
    }

private:
    void Read() {
        // A parser serves one request, so each gets a new one. m_Incoming stays, as it may already
        // hold the start of the next request.
        m_Parser.emplace();
        m_Parser->body_limit(m_Listener->options.maxBody);
        http::async_read(
            m_Stream, m_Incoming, *m_Parser, [self = shared_from_this()](error_code error, std::size_t) {
                // The rest of the body is still unread, so Refuse answers and ends the connection
                // instead of reading on.
                if (error == http::error::body_limit) return self->Refuse(413);
                if (error) return self->Cut(); // gone, or no request at all
                self->Handle(self->m_Parser->release());
            });
    }

    void Handle(Request request) {
        m_IsHead = request.method() == http::verb::head;
        m_IsKept = request.keep_alive();
        m_Version = request.version();
        if (beast::websocket::is_upgrade(request)) return Upgrade(std::move(request));

        MainThread::Post([self = shared_from_this(), handlers = m_Listener->handlers,
                             plain = std::make_shared<HttpServerRequest>(Convert(request))] {
            // Holds the handlers for the whole call, even if the handler destroys the server.
            const auto alive = handlers.lock();
            if (!alive) return;
            // May be kept and called later; it keeps the connection alive meanwhile. Its copies
            // share isAnswered, so the first answer counts and further ones are ignored.
            const HttpServer::Reply reply = [self, isAnswered = std::make_shared<bool>()](
                                                HttpResponse response) {
                if (std::exchange(*isAnswered, true)) return;
                asio::post(Context(),
                    [self, response = std::move(response)]() mutable { self->Write(std::move(response)); });
            };
            try {
                alive->request(*plain, reply);
            } catch (...) {
                HttpResponse failure;
                failure.status = 500;
                // Does nothing if the handler had replied before it threw.
                reply(std::move(failure));
                throw; // the queue logs it
            }
        });
    }

    void Refuse(int status) {
        HttpResponse response;
        response.status = status;
        m_IsKept = false;
        Write(std::move(response));
    }

    void Write(HttpResponse response) {
        // Goes round once at most, as the answer of Refuse has no headers.
        if (!response.headers.AreSound()) return Refuse(500);
        m_Response = {};
        m_Response.version(m_Version);
        m_Response.result(response.status == 0 ? 200u : static_cast<unsigned>(response.status));
        // With insert, several headers of one name, such as Set-Cookie, all go out; set would
        // replace them.
        for (const auto& [name, value] : response.headers)
            m_Response.insert(name, value);
        m_Response.keep_alive(m_IsKept);
        const std::size_t size = response.body.size();
        // The answer to HEAD has no body but tells its length: for 500 bytes prepare_payload
        // writes 0 for the empty body, and content_length then puts 500 in its place. Hence the
        // order.
        if (!m_IsHead) m_Response.body() = std::move(response.body);
        m_Response.prepare_payload();
        if (m_IsHead) m_Response.content_length(size);

        http::async_write(m_Stream, m_Response, [self = shared_from_this()](error_code error, std::size_t) {
            // Reading starts only after the answer is out, so the requests of one connection never
            // overlap and m_Response can be reused.
            if (!error && self->m_IsKept) return self->Read();
            error_code ignored;
            self->m_Stream.Tcp().socket().shutdown(tcp::socket::shutdown_send, ignored);
        });
    }

    void Upgrade(Request request) {
        // Comes before the stream is moved, as Refuse still writes to it.
        if (!m_Listener->takesSockets) return Refuse(404);
        m_IsSocket = true;
        const auto session = std::make_shared<Session>(std::move(m_Stream), WebSocketOptions());
        std::erase_if(m_Listener->sockets, [](const auto& socket) { return socket.expired(); });
        m_Listener->sockets.push_back(session);

        const auto end = std::make_shared<SocketEnd>(WebSocketEvents(), session);
        session->SetEnd(end);
        const auto plain = std::make_shared<HttpServerRequest>(Convert(request));
        session->Accept(std::move(request), [end, plain, handlers = m_Listener->handlers] {
            MainThread::Post([end, plain, handlers] {
                end->Opened();
                if (const auto alive = handlers.lock()) alive->socket(*plain, end);
            });
        });
    }

    std::shared_ptr<Listener> m_Listener;
    Stream m_Stream;
    beast::flat_buffer m_Incoming;
    std::optional<http::request_parser<http::string_body>> m_Parser;
    http::response<http::string_body> m_Response;
    unsigned m_Version = 11;
    bool m_IsHead = false;
    bool m_IsKept = false;
    bool m_IsSocket = false; ///< its stream is a websocket's now
};

// Runs in the constructor before anything is posted, so a bad address, a bad certificate or a
// taken port throws to whoever makes the server.
void Listener::Open() {
    if (!options.certificate.empty()) {
        tls.emplace(asio::ssl::context::tls_server);
        tls->use_certificate_chain(asio::buffer(options.certificate));
        tls->use_private_key(asio::buffer(options.privateKey), asio::ssl::context::pem);
    }
    const tcp::endpoint place(
        asio::ip::make_address(options.address), static_cast<std::uint16_t>(options.port));
    acceptor.open(place.protocol());
    acceptor.set_option(tcp::acceptor::reuse_address(true));
    acceptor.bind(place);
    acceptor.listen();
    // With port 0 the system picks one; here it becomes known for Port and Address.
    options.port = acceptor.local_endpoint().port();
}

void Listener::Accept() {
    acceptor.async_accept([self = shared_from_this()](error_code error, tcp::socket socket) {
        // Closing also completes the waiting accept; this ends the chain then, while other errors
        // only lead to the next accept.
        if (!self->acceptor.is_open()) return;
        if (!error) {
            socket.set_option(tcp::no_delay(true), error);
            const auto connection = std::make_shared<Connection>(self, std::move(socket));
            // Drops ended connections, so the list doesn't grow with every client.
            std::erase_if(self->connections, [](const auto& each) { return each.expired(); });
            self->connections.push_back(connection);
            connection->Start();
        }
        self->Accept();
    });
}

void Listener::Close() {
    acceptor.close();
    for (const auto& each : connections) {
        if (const auto connection = each.lock()) connection->Cut();
    }
    for (const auto& each : sockets) {
        if (const auto socket = each.lock()) socket->Cut();
    }
}

}

struct HttpServer::Implementation {
    std::shared_ptr<const Handlers> handlers;
    std::shared_ptr<Listener> listener;
};

HttpServer::HttpServer(Handler handler, SocketHandler socketHandler, HttpServerOptions options)
    : m_Implementation(std::make_unique<Implementation>()) {
    const auto listener = std::make_shared<Listener>();
    // Must come before socketHandler is moved away below.
    listener->takesSockets = static_cast<bool>(socketHandler);
    listener->options = std::move(options);
    m_Implementation->handlers =
        std::make_shared<Handlers>(Handlers{std::move(handler), std::move(socketHandler)});
    m_Implementation->listener = listener;
    listener->handlers = m_Implementation->handlers;
    listener->Open();
    asio::post(Context(), [listener] { listener->Accept(); });
}

HttpServer::~HttpServer() {
    std::promise<void> closed; // the port is free again when this returns
    asio::post(Context(), [&closed, listener = m_Implementation->listener] {
        listener->Close();
        closed.set_value();
    });
    // Waiting also keeps the promise alive for the callback. On the socket thread it would wait
    // for itself forever.
    closed.get_future().wait();
}

int HttpServer::Port() const {
    return m_Implementation->listener->options.port;
}

std::string HttpServer::Address() const {
    const HttpServerOptions& options = m_Implementation->listener->options;
    // An IPv6 address has colons of its own, so brackets keep them apart from the port.
    const std::string host =
        options.address.find(':') == std::string::npos ? options.address : "[" + options.address + "]";
    return (options.certificate.empty() ? "http://" : "https://") + host + ":" + std::to_string(options.port);
}

std::string HttpServer::SocketAddress() const {
    return "ws" + Address().substr(4);
}

std::string HttpServerRequest::Parameter(std::string_view name) const {
    std::string_view rest = query;
    while (!rest.empty()) {
        const std::string_view pair = rest.substr(0, rest.find('&'));
        // The last pair has no "&" behind it, so the step is held to what is left: in "a=1&b=2"
        // first 4, then 3.
        rest.remove_prefix(std::min(pair.size() + 1, rest.size()));
        const std::size_t equals = pair.find('=');
        // The first match wins. A name without "=" gives an empty text, just like a missing one.
        if (Http::Unescape(pair.substr(0, equals)) == name)
            return equals == std::string_view::npos ? "" : Http::Unescape(pair.substr(equals + 1));
    }
    return {};
}

}
