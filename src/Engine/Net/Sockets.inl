// Shared by the few sources that speak to Boost.Beast, which takes long to compile: never include it
// elsewhere.
#include "Engine/Core/MainThread.h"
#include "Engine/Net/SocketEnd.h"
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl/context.hpp>
#include <boost/asio/ssl/stream.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http/message.hpp>
#include <boost/beast/http/string_body.hpp>
#include <boost/beast/websocket/stream.hpp>
#include <deque>
#include <memory>
#include <string>

namespace Engine::Sockets {

namespace asio = boost::asio;
namespace beast = boost::beast;
using asio::ip::tcp;
using boost::system::error_code;

/// All connections live on one thread, which runs this.
asio::io_context& Context();

/// A connection with or without TLS as one type, so that all that builds on it is compiled once.
class Stream {
public:
    using executor_type = beast::tcp_stream::executor_type;

    explicit Stream(tcp::socket socket) : m_Tcp(std::make_unique<beast::tcp_stream>(std::move(socket))) {}

    /// From here on everything is encrypted; the handshake comes next.
    asio::ssl::stream<beast::tcp_stream&>& AddTls(asio::ssl::context& context) {
        m_Tls = std::make_unique<asio::ssl::stream<beast::tcp_stream&>>(*m_Tcp, context);
        return *m_Tls;
    }

    executor_type get_executor() { return m_Tcp->get_executor(); }
    beast::tcp_stream& Tcp() { return *m_Tcp; }
    void Close() { m_Tcp->close(); }

    template <class Buffers, class Handler>
    void async_read_some(const Buffers& buffers, Handler&& handler) {
        if (m_Tls) {
            m_Tls->async_read_some(buffers, std::forward<Handler>(handler));
        } else {
            m_Tcp->async_read_some(buffers, std::forward<Handler>(handler));
        }
    }

    template <class Buffers, class Handler>
    void async_write_some(const Buffers& buffers, Handler&& handler) {
        if (m_Tls) {
            m_Tls->async_write_some(buffers, std::forward<Handler>(handler));
        } else {
            m_Tcp->async_write_some(buffers, std::forward<Handler>(handler));
        }
    }

    // How Beast ends a websocket's connection. Both sides have taken leave by then, so TLS needs no leave of
    // its own.
    friend void beast_close_socket(Stream& stream) { stream.Close(); }
    friend void teardown(beast::role_type role, Stream& stream, error_code& error) {
        beast::websocket::teardown(role, stream.Tcp().socket(), error);
    }
    template <class Handler>
    friend void async_teardown(beast::role_type role, Stream& stream, Handler&& handler) {
        beast::websocket::async_teardown(role, stream.Tcp().socket(), std::forward<Handler>(handler));
    }

private:
    std::unique_ptr<beast::tcp_stream> m_Tcp;
    std::unique_ptr<asio::ssl::stream<beast::tcp_stream&>> m_Tls;
};

/// One end of a websocket, from its handshake on.
class Session final : public ISocketSession, public std::enable_shared_from_this<Session> {
public:
    using Request = beast::http::request<beast::http::string_body>;

    Session(Stream stream, const WebSocketOptions& options);

    /// Who hears of everything. Before the handshake.
    void SetEnd(std::weak_ptr<SocketEnd> end) { m_End = std::move(end); }
    Stream& Connection() { return m_Socket.next_layer(); }

    /// The client's handshake.
    void Greet(const std::string& host, const std::string& target, const WebSocketOptions& options);
    /// The server's; `accepted` is called when it is done.
    void Accept(Request request, std::function<void()> accepted);

    void Send(std::string message, bool isBinary) override;
    void Close(int code, std::string reason) override;

    /// Ends it with an error, before or after the handshake.
    void Fail(const std::string& error);
    /// Ends it at once, without taking leave.
    void Cut();

private:
    struct Message {
        std::string text;
        bool isBinary;
    };

    void Open();
    void Read();
    void Write();
    void TakeLeave();
    void End(int code, std::string reason);

    template <class... Arguments>
    void Report(void (SocketEnd::*event)(Arguments...), std::decay_t<Arguments>... arguments) {
        MainThread::Post([end = m_End, event, ... arguments = std::move(arguments)] {
            if (const auto owner = end.lock()) (owner.get()->*event)(arguments...);
        });
    }

    std::weak_ptr<SocketEnd> m_End;
    beast::websocket::stream<Stream> m_Socket;
    beast::flat_buffer m_Incoming;
    std::deque<Message> m_Outgoing; ///< the first one is on its way
    beast::websocket::close_reason m_Leave;
    bool m_IsOpen = false;
    bool m_IsLeaving = false; ///< as soon as all is sent
    bool m_HasTakenLeave = false;
    bool m_HasEnded = false;
};

}
