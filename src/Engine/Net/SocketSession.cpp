#include "Engine/Net/Sockets.inl"
#include <boost/asio/buffer.hpp>
#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/post.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <thread>

namespace Engine::Sockets {

namespace websocket = beast::websocket;

namespace {

class SocketThread {
public:
    explicit SocketThread(asio::io_context& context)
        : m_Context(context), m_Thread([&context] { context.run(); }) {}
    ~SocketThread() {
        m_Context.stop();
        m_Thread.join();
    }

private:
    asio::io_context& m_Context;
    std::thread m_Thread;
};

std::chrono::milliseconds Milliseconds(float seconds) {
    return std::chrono::milliseconds(static_cast<int>(seconds * 1000));
}

}

asio::io_context& Context() {
    static auto* const context = new asio::io_context(1); // never freed: the last sockets may outlive it
    static const auto guard = asio::make_work_guard(*context);
    static const SocketThread thread(*context);
    return *context;
}

Session::Session(Stream stream, const WebSocketOptions& options) : m_Socket(std::move(stream)) {
    websocket::stream_base::timeout timeout;
    timeout.handshake_timeout = Milliseconds(options.connectTimeout);
    timeout.idle_timeout = options.keepAlive > 0 ? 2 * Milliseconds(options.keepAlive)
                                                 : websocket::stream_base::none(); // asks after half of it
    timeout.keep_alive_pings = true;
    m_Socket.set_option(timeout);
    m_Socket.read_message_max(options.maxMessage);
}

void Session::Accept(Request request, std::function<void()> accepted) {
    const auto kept = std::make_shared<Request>(std::move(request)); // until the answer is on its way
    const std::string offered((*kept)[beast::http::field::sec_websocket_protocol]);
    m_Socket.set_option(websocket::stream_base::decorator(
        [protocol = offered.substr(0, offered.find(','))](websocket::response_type& response) {
            if (!protocol.empty()) response.set(beast::http::field::sec_websocket_protocol, protocol);
        }));
    m_Socket.async_accept(
        *kept, [self = shared_from_this(), kept, accepted = std::move(accepted)](error_code error) {
            if (error) return self->Fail(error.message());
            accepted();
            self->Open();
        });
}

void Session::Open() {
    m_IsOpen = true;
    Read();
}

void Session::Read() {
    m_Socket.async_read(m_Incoming, [self = shared_from_this()](error_code error, std::size_t) {
        if (error == websocket::error::closed) {
            const websocket::close_reason& reason = self->m_Socket.reason();
            return self->End(reason.code, std::string(reason.reason.data(), reason.reason.size()));
        }
        if (error) return self->Fail(error.message());
        self->Report(&SocketEnd::Received, beast::buffers_to_string(self->m_Incoming.data()),
            self->m_Socket.got_binary());
        self->m_Incoming.consume(self->m_Incoming.size());
        self->Read();
    });
}

void Session::Send(std::string message, bool isBinary) {
    asio::post(m_Socket.get_executor(),
        [self = shared_from_this(), message = std::move(message), isBinary]() mutable {
            if (self->m_HasEnded || self->m_IsLeaving) return;
            self->m_Outgoing.push_back({std::move(message), isBinary});
            if (self->m_Outgoing.size() == 1) self->Write();
        });
}

void Session::Write() {
    m_Socket.binary(m_Outgoing.front().isBinary);
    m_Socket.async_write(
        asio::buffer(m_Outgoing.front().text), [self = shared_from_this()](error_code error, std::size_t) {
            if (error) return self->Fail(error.message());
            self->m_Outgoing.pop_front();
            if (!self->m_Outgoing.empty()) return self->Write();
            if (self->m_IsLeaving) self->TakeLeave();
        });
}

void Session::Close(int code, std::string reason) {
    asio::post(m_Socket.get_executor(), [self = shared_from_this(), code, reason = std::move(reason)] {
        if (self->m_HasEnded || self->m_IsLeaving) return;
        self->m_IsLeaving = true;
        self->m_Leave.code = static_cast<websocket::close_code>(code);
        self->m_Leave.reason.assign(reason.data(), std::min(reason.size(), self->m_Leave.reason.max_size()));
        if (!self->m_IsOpen) return self->Fail("Given up before it was open");
        if (self->m_Outgoing.empty()) self->TakeLeave();
    });
}

void Session::TakeLeave() {
    m_HasTakenLeave = true;
    m_Socket.async_close(m_Leave, [self = shared_from_this()](error_code error) {
        self->End(error ? 1006 : self->m_Leave.code,
            error ? std::string() : std::string(self->m_Leave.reason.data(), self->m_Leave.reason.size()));
    });
}

void Session::Fail(const std::string& error) {
    if (m_HasEnded || m_HasTakenLeave) return; // a leave ends by itself
    Report(&SocketEnd::Failed, error);
    End(1006, {});
    Cut();
}

void Session::Cut() {
    Connection().Close();
}

void Session::End(int code, std::string reason) {
    if (std::exchange(m_HasEnded, true)) return;
    Report(&SocketEnd::Closed, code, std::move(reason));
}

}
