#pragma once
#include <cstdint>
#include <string>

namespace TVK {

/// One echo request to another machine. It is never done where the system lets programs send none.
class Ping {
public:
    explicit Ping(const std::string& address); ///< numeric: "127.0.0.1"
    ~Ping();
    Ping(const Ping&) = delete;

    /// Whether the echo has come.
    bool IsDone();

private:
    int m_Socket = -1;
    bool m_IsRaw = false; ///< answers come with the header of the network's own packets
    bool m_IsDone = false;
    std::uint16_t m_Id = 0;
};

}
