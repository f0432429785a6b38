#include "Engine/Net/Services.h"
#include "Engine/Net/Sockets.inl"
#include <boost/asio/post.hpp>
#include <boost/asio/ssl/host_name_verification.hpp>
#include <optional>

namespace Engine {

// This stands here, beside its only caller, so that the sessions' own source compiles in half the time.
void Sockets::Session::Greet(
    const std::string& host, const std::string& target, const WebSocketOptions& options) {
    m_Socket.set_option(boost::beast::websocket::stream_base::decorator(
        [options](boost::beast::websocket::request_type& request) {
            for (const auto& [name, value] : options.headers)
                request.set(name, value);
            if (!options.protocol.empty())
                request.set(boost::beast::http::field::sec_websocket_protocol, options.protocol);
        }));
    m_Socket.async_handshake(host, target, [self = shared_from_this()](boost::system::error_code error) {
        if (error) return self->Fail(error.message());
        self->Report(&SocketEnd::Opened);
        self->Open();
    });
}

namespace {

using namespace Sockets;

struct Target {
    bool isSecure = false;
    std::string host; ///< without the brackets of an IPv6 address
    std::string port;
    std::string hostHeader;
    std::string path;
};

std::optional<Target> Parse(std::string_view address) {
    Target target;
    target.isSecure = address.starts_with("wss://");
    if (!target.isSecure && !address.starts_with("ws://")) return std::nullopt;
    address.remove_prefix(target.isSecure ? 6 : 5);
    if (address.find_first_of(std::string_view(" \r\n\0", 4)) != std::string_view::npos) return std::nullopt;

    const std::size_t path = std::min(address.find_first_of("/?"), address.size());
    const std::string_view place = address.substr(0, path);
    target.path = address.substr(path);
    if (!target.path.starts_with('/')) target.path.insert(0, "/");

    const bool hasBrackets = place.starts_with('[');
    const std::size_t hostEnd = hasBrackets ? place.find(']') : place.find(':');
    const std::size_t colon = place.find(':', hostEnd == std::string_view::npos ? place.size() : hostEnd);
    target.host =
        place.substr(hasBrackets, hostEnd == std::string_view::npos ? hostEnd : hostEnd - hasBrackets);
    target.port =
        colon == std::string_view::npos ? (target.isSecure ? "443" : "80") : place.substr(colon + 1);
    target.hostHeader = place;
    if (target.host.empty() || target.port.empty()) return std::nullopt;
    return target;
}

/// Leads a session from its address to its handshake.
class Connector : public std::enable_shared_from_this<Connector> {
public:
    Connector(std::shared_ptr<Session> session, Target target, WebSocketOptions options, std::string trusted)
        : m_Session(std::move(session)), m_Target(std::move(target)), m_Options(std::move(options)),
          m_Trusted(std::move(trusted)), m_Resolver(Context()) {}

    void Start() {
        m_Resolver.async_resolve(m_Target.host, m_Target.port,
            [self = shared_from_this()](error_code error, const tcp::resolver::results_type& places) {
                if (error) return self->m_Session->Fail(error.message());
                self->Connect(places);
            });
    }

private:
    beast::tcp_stream& Tcp() { return m_Session->Connection().Tcp(); }

    void Connect(const tcp::resolver::results_type& places) {
        Tcp().expires_after(std::chrono::milliseconds(static_cast<int>(m_Options.connectTimeout * 1000)));
        Tcp().async_connect(places, [self = shared_from_this()](error_code error, const tcp::endpoint&) {
            if (error) return self->m_Session->Fail(error.message());
            self->Tcp().socket().set_option(tcp::no_delay(true), error);
            self->m_Target.isSecure ? self->Secure() : self->Greet();
        });
    }

    void Secure() {
        error_code error;
        m_Context.set_default_verify_paths(error);
        if (!m_Trusted.empty()) m_Context.load_verify_file(m_Trusted, error);
        if (error) return m_Session->Fail("The trusted certificates can't be read: " + error.message());

        auto& tls = m_Session->Connection().AddTls(m_Context);
        tls.set_verify_mode(asio::ssl::verify_peer);
        tls.set_verify_callback(asio::ssl::host_name_verification(m_Target.host));
        SSL_set_tlsext_host_name(tls.native_handle(), m_Target.host.c_str());
        tls.async_handshake(asio::ssl::stream_base::client, [self = shared_from_this()](error_code failure) {
            if (failure) return self->m_Session->Fail(failure.message());
            self->Greet();
        });
    }

    void Greet() {
        Tcp().expires_never(); // the websocket watches the time from here on
        m_Session->Greet(m_Target.hostHeader, m_Target.path, m_Options);
    }

    std::shared_ptr<Session> m_Session;
    Target m_Target;
    WebSocketOptions m_Options;
    std::string m_Trusted; ///< file with certificates
    tcp::resolver m_Resolver;
    asio::ssl::context m_Context{asio::ssl::context::tls_client};
};

}

std::shared_ptr<WebSocket> WebSocket::Connect(
    const std::string& address, WebSocketEvents events, WebSocketOptions options) {
    const auto session = std::make_shared<Session>(Stream(tcp::socket(Context())), options);
    const auto end = std::make_shared<SocketEnd>(std::move(events), session);
    session->SetEnd(end);

    const std::optional<Target> target = Parse(Services::Resolve(address));
    asio::post(Context(), [session, target, options = std::move(options), trusted = TrustedCertificates()] {
        if (!target || !options.headers.AreSound())
            return session->Fail("The address or a header can't be sent");
        std::make_shared<Connector>(session, *target, options, trusted)->Start();
    });
    return end;
}

}
