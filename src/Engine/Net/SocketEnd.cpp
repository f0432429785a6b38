#include "Engine/Net/SocketEnd.h"
#include <utility>

namespace Engine {

namespace {

/// Calls a copy: the handler may replace or drop itself.
template <class... Arguments>
void Call(std::function<void(Arguments...)> handler, const std::type_identity_t<Arguments>&... arguments) {
    if (handler) handler(arguments...);
}

}

SocketEnd::SocketEnd(WebSocketEvents events, std::shared_ptr<ISocketSession> session)
    : m_Session(std::move(session)) {
    m_Events = std::move(events);
}

SocketEnd::~SocketEnd() {
    if (m_State != WebSocketState::Closed) m_Session->Close(1000, {});
}

bool SocketEnd::Send(std::string text) {
    if (m_State != WebSocketState::Open) return false;
    m_Session->Send(std::move(text), false);
    return true;
}

bool SocketEnd::SendBinary(std::string bytes) {
    if (m_State != WebSocketState::Open) return false;
    m_Session->Send(std::move(bytes), true);
    return true;
}

void SocketEnd::Close(int code, std::string reason) {
    if (m_State == WebSocketState::Closing || m_State == WebSocketState::Closed) return;
    m_State = WebSocketState::Closing;
    m_Session->Close(code, std::move(reason));
}

void SocketEnd::Opened() {
    if (m_State != WebSocketState::Connecting) return; // given up meanwhile
    m_State = WebSocketState::Open;
    Call(m_Events.opened);
}

void SocketEnd::Received(const std::string& message, bool isBinary) {
    Call(isBinary ? m_Events.binary : m_Events.text, message);
}

void SocketEnd::Failed(const std::string& error) {
    if (m_State != WebSocketState::Closing) Call(m_Events.failed, error); // who takes leave doesn't mind
}

void SocketEnd::Closed(int code, const std::string& reason) {
    if (std::exchange(m_State, WebSocketState::Closed) != WebSocketState::Closed)
        Call(m_Events.closed, code, reason);
}

}
