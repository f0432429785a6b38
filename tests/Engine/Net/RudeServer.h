#pragma once
#include <string>
#include <thread>

/// Takes one connection, reads until the end of the request's headers, sends these very bytes and hangs up.
class RudeServer {
public:
    explicit RudeServer(std::string bytes);
    ~RudeServer();

    std::string Address() const { return "http://127.0.0.1:" + std::to_string(m_Port); }

private:
    int m_Port = 0; ///< set by opening the socket
    int m_Socket;
    std::thread m_Thread;
};

/// A port of this machine on which nobody listens.
int UnusedPort();
