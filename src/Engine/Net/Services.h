#pragma once
#include <string>
#include <string_view>

namespace Engine {

/// One setting that leads every service of the program to servers of one's own, for playing and testing
/// without the internet.
namespace Services {

/// The address that stands in for all, such as "http://127.0.0.1:8600"; empty for the real ones. The start
/// option "services" sets it too.
void SetAddress(std::string address);
const std::string& Address();

/// Where a request for this address really goes: "https://api.example.com/v1/me" goes to
/// "http://127.0.0.1:8600/api.example.com/v1/me", a websocket likewise to "ws://…". Addresses on this very
/// machine stay as they are. HTTP and websockets ask this by themselves.
std::string Resolve(std::string_view address);

/// Whether the address leads to this very machine.
bool IsLocal(std::string_view address);

}

/// A file with certificates that are trusted besides the system's own, for servers of one's own with TLS.
/// Empty for none.
void SetTrustedCertificates(std::string file);
std::string TrustedCertificates();

}
