#include "Engine/Net/Services.h"
#include "Engine/Device/Options.h"
#include <optional>

namespace Engine {

namespace Services {

namespace {

std::optional<std::string> s_Address;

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
    if (IsLocal(address)) return std::string(address);

    std::string base = Address();
    if (address.starts_with("ws") && base.starts_with("http"))
        base.replace(0, 4, "ws"); // "https" becomes "wss"
    return base + "/" + std::string(address.substr(scheme + 3));
}

bool IsLocal(std::string_view address) {
    const std::size_t scheme = address.find("://");
    const std::string_view rest = scheme == std::string_view::npos ? address : address.substr(scheme + 3);
    const std::string_view host = rest.substr(0, rest.find_first_of("/?#"));
    const std::string_view name = host.substr(0, host.starts_with('[') ? host.find(']') + 1 : host.find(':'));
    const bool isNumber = name.find_first_not_of("0123456789.") == std::string_view::npos;
    return name == "localhost" || (name.starts_with("127.") && isNumber) || name == "[::1]";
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
