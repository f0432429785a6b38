#pragma once
#include "Engine/Net/Http.h"
#include <functional>
#include <memory>
#include <string>

namespace Engine {

enum class WebSocketState { Connecting, Open, Closing, Closed };

/// What a websocket tells its owner, on the main thread. Any may be none. `closed` comes exactly once, last,
/// however the connection ends; after a failure its code is 1006.
struct WebSocketEvents {
    std::function<void()> opened;
    std::function<void(const std::string& message)> text;
    std::function<void(const std::string& message)> binary;
    std::function<void(const std::string& error)> failed;
    std::function<void(int code, const std::string& reason)> closed;
};

struct WebSocketOptions {
    HttpHeaders headers;
    std::string protocol;      ///< the sub-protocol to ask for
    float connectTimeout = 30; ///< seconds
    float keepAlive =
        30; ///< seconds of silence after which the other side is asked whether it is there; 0 for never
    std::size_t maxMessage = 64u << 20; ///< bytes; a longer message ends the connection
};

/// One end of a websocket, a client's or a server's. Dropping it closes the connection without further
/// events. Main thread only.
class WebSocket {
public:
    /// Connects to a "ws://" or "wss://" address.
    static std::shared_ptr<WebSocket> Connect(
        const std::string& address, WebSocketEvents events, WebSocketOptions options = {});

    virtual ~WebSocket() = default;

    WebSocketState State() const { return m_State; }
    void SetEvents(WebSocketEvents events) { m_Events = std::move(events); }

    /// Messages arrive whole and in order. False, and nothing is sent, unless it is open.
    virtual bool Send(std::string text) = 0;
    virtual bool SendBinary(std::string bytes) = 0;
    virtual void Close(int code = 1000, std::string reason = {}) = 0;

protected:
    WebSocketState m_State = WebSocketState::Connecting;
    WebSocketEvents m_Events;
};

}
