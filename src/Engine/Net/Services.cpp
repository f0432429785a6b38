#include "Engine/Net/Services.h"
#include "Engine/Device/Options.h"
#include <optional>

namespace Engine {

namespace Services {

namespace {

std::optional<std::string> s_Address;

bool IsThisMachine(std::string_view host) {
    const std::string_view name =
        host.starts_with('[') ? host.substr(0, host.find(']') + 1) : host.substr(0, host.find(':'));
    const bool isNumber = name.find_first_not_of("0123456789.") == std::string_view::npos;
    return name == "localhost" || (name.starts_with("127.") && isNumber) || name == "[::1]";
}

}

void SetAddress(std::string address) {
    while (address.ends_with('/'))
        address.pop_back();
    s_Address = std::move(address);
}

const std::string& Address() {
    if (!s_Address) SetAddress(Options::Find("services").value_or(""));
    return *s_Address;
}

std::string Resolve(std::string_view address) {
    const std::size_t scheme = address.find("://");
    if (Address().empty() || scheme == std::string_view::npos) return std::string(address);
    const std::string_view rest = address.substr(scheme + 3);
    if (IsThisMachine(rest.substr(0, rest.find_first_of("/?#")))) return std::string(address);

    std::string base = Address();
    if (address.starts_with("ws") && base.starts_with("http"))
        base.replace(0, 4, "ws"); // "https" becomes "wss"
    return base + "/" + std::string(rest);
}

}

namespace {
std::string s_TrustedCertificates;
}

void SetTrustedCertificates(std::string file) {
    s_TrustedCertificates = std::move(file);
}
std::string TrustedCertificates() {
    return s_TrustedCertificates;
}

}
