/*
 * A bare socket server that answers its only client with fixed bytes, whatever was asked, and then
 * hangs up. The constructor opens the port and leaves the waiting to a thread, which the
 * destructor wakes and joins.
 */
#include "Engine/Net/RudeServer.h"
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

namespace {

int Listen(int& port) {
    const int number = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof place;
    // The port is still zero here, so the system picks a free one; getsockname then tells which.
    bind(number, reinterpret_cast<sockaddr*>(&place), size);
    listen(number, 1);
    getsockname(number, reinterpret_cast<sockaddr*>(&place), &size);
    port = ntohs(place.sin_port);
    return number;
}

}

// Listen writes m_Port while m_Socket is being set, which works because m_Port is declared first
// and already has its 0.
RudeServer::RudeServer(std::string bytes) : m_Socket(Listen(m_Port)) {
    m_Thread = std::thread([listener = m_Socket, bytes = std::move(bytes)] {
        const int client = accept(listener, nullptr, nullptr);
        if (client < 0) return;
        std::string request;
        char part[1024];
        // The end of the headers may be split between two reads, so all that came so far is
        // searched.
        while (request.find("\r\n\r\n") == std::string::npos) {
            const ssize_t count = read(client, part, sizeof part);
            if (count <= 0) break;
            request.append(part, static_cast<std::size_t>(count));
        }
        // MSG_NOSIGNAL keeps a client that has already gone from ending the process with SIGPIPE.
        [[maybe_unused]] const ssize_t sent = send(client, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        close(client);
    });
}

RudeServer::~RudeServer() {
    shutdown(m_Socket, SHUT_RDWR); // wakes it where nobody came
    m_Thread.join();
    // Closed after the join, while no thread can still use the number.
    close(m_Socket);
}

int UnusedPort() {
    int port = 0;
    close(Listen(port));
    return port;
}
