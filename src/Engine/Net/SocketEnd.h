#pragma once
#include "Engine/Net/WebSocket.h"

namespace Engine {

/// The half of a websocket that does the work, on a thread of its own. Its operations may be called from any
/// thread.
class ISocketSession {
public:
    virtual ~ISocketSession() = default;
    virtual void Send(std::string message, bool isBinary) = 0;
    /// Sends what waits, then takes leave.
    virtual void Close(int code, std::string reason) = 0;
};

/// The half that its owner holds, on the main thread.
class SocketEnd final : public WebSocket {
public:
    SocketEnd(WebSocketEvents events, std::shared_ptr<ISocketSession> session);
    ~SocketEnd() override;

    bool Send(std::string text) override;
    bool SendBinary(std::string bytes) override;
    void Close(int code, std::string reason) override;

    // What the session reports.
    void Opened();
    void Received(const std::string& message, bool isBinary);
    void Failed(const std::string& error);
    void Closed(int code, const std::string& reason);

private:
    std::shared_ptr<ISocketSession> m_Session;
};

}
