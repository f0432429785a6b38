/*
 * Sends one ICMP echo on construction and looks for the answer whenever IsDone is called, without
 * blocking. A malformed address or a failed send leaves no socket, and IsDone then stays false, so
 * callers need a time limit of their own.
 */
#include "TVK/WebRequests/Ping.h"
#include <arpa/inet.h>
#include <array>
#include <cstring>
#include <netinet/ip_icmp.h>
#include <sys/socket.h>
#include <unistd.h>

namespace TVK {

namespace {

// Expects the checksum field to be zero. Carries are folded back in twice, since the first fold
// can carry again: 0x2FFFF becomes 0x10001, then 2. The words are summed as they lie in memory, so
// the result is stored without htons.
std::uint16_t Checksum(const icmphdr& header) {
    std::array<std::uint16_t, sizeof(icmphdr) / 2> words;
    std::memcpy(words.data(), &header, sizeof header);
    std::uint32_t sum = 0;
    for (const std::uint16_t word : words)
        sum += word;
    sum = (sum >> 16) + (sum & 0xFFFF);
    return static_cast<std::uint16_t>(~(sum + (sum >> 16)));
}

}

Ping::Ping(const std::string& address) {
    sockaddr_in target{};
    target.sin_family = AF_INET;
    if (inet_pton(AF_INET, address.c_str(), &target.sin_addr) != 1) return;
    // Users may send echoes by the first kind of socket where the system allows it, administrators by the
    // second.
    for (const int kind : {SOCK_DGRAM, SOCK_RAW}) {
        m_IsRaw = kind == SOCK_RAW;
        m_Socket = socket(AF_INET, kind | SOCK_NONBLOCK | SOCK_CLOEXEC, IPPROTO_ICMP);
        if (m_Socket >= 0) break;
    }
    if (m_Socket < 0 || connect(m_Socket, reinterpret_cast<const sockaddr*>(&target), sizeof target) != 0)
        return;
    static std::uint16_t s_LastId = static_cast<std::uint16_t>(getpid());
    // Each ping takes the next number, so that answers on a raw socket can be told apart; after
    // 65535 comes 0.
    m_Id = ++s_LastId;
    icmphdr request{};
    request.type = ICMP_ECHO;
    request.un.echo.id = htons(m_Id);
    request.checksum = Checksum(request);
    if (send(m_Socket, &request, sizeof request, MSG_NOSIGNAL) != sizeof request) {
        close(m_Socket);
        m_Socket = -1;
    }
}

Ping::~Ping() {
    if (m_Socket >= 0) close(m_Socket);
}

bool Ping::IsDone() {
    std::array<char, 1500> packet;
    while (!m_IsDone && m_Socket >= 0) {
        // Packets that don't match are used up in this loop. With none waiting, recv fails at once
        // and the next call looks again.
        const ssize_t size = recv(m_Socket, packet.data(), packet.size(), 0);
        if (size <= 0) break;
        // The low four bits give the IP header's length in words of 4 bytes: 0x45 means 5 * 4 =
        // 20.
        const std::size_t start = m_IsRaw ? static_cast<std::size_t>(packet[0] & 15) * 4 : 0;
        icmphdr answer;
        if (static_cast<std::size_t>(size) < start + sizeof answer) continue;
        std::memcpy(&answer, packet.data() + start, sizeof answer);
        // The system itself numbers the first kind's echoes and hands out only their answers.
        m_IsDone = answer.type == ICMP_ECHOREPLY && (!m_IsRaw || ntohs(answer.un.echo.id) == m_Id);
    }
    return m_IsDone;
}

}
