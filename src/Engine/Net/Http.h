#pragma once
#include "Engine/Core/Task.h"
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Engine {

/// Headers in their order. Names are found in any letter case.
class HttpHeaders : public std::vector<std::pair<std::string, std::string>> {
public:
    using vector::vector;
    /// The first of that name; none where there is none.
    const std::string* Find(std::string_view name) const;
    void Set(std::string_view name, std::string value);
    /// None holds a line break or the like, by which a value could smuggle in more than itself.
    bool AreSound() const;
};

struct HttpRequest {
    std::string address;
    std::string method = "GET";
    HttpHeaders headers;
    std::string body;
    float timeout = 0; ///< seconds for all of it; 0 for none, unless nothing at all comes for two minutes
    std::size_t maxBody = 1ull << 30; ///< bytes; a longer answer is given up
    /// Bytes received, and how many there will be (0 while that isn't known). Once a frame at most.
    std::function<void(std::uint64_t received, std::uint64_t total)> progress;
};

enum class HttpFailure {
    None,
    BadRequest,  ///< an address or a header that can't be sent
    Unreachable, ///< no connection came about
    Insecure,    ///< the server could not show who it is
    TimedOut,
    Broken,  ///< the connection ended before the answer did
    TooLong, ///< the answer was longer than allowed
};

/// What came back. An error status is an answer like any other, with its body.
struct HttpResponse {
    int status = 0; ///< 0 where no answer came
    HttpHeaders headers;
    std::string body;
    HttpFailure failure = HttpFailure::None;
    std::string error; ///< for people; empty where a whole answer came

    /// A whole answer with a status from 200 to 299.
    bool IsSuccess() const { return failure == HttpFailure::None && status >= 200 && status < 300; }
};

/// Requests to web servers, many at a time. Callbacks and outcomes reach the main thread. Only cancelling
/// makes a task fail; every other end is a response. Passwords and tokens in addresses and headers are never
/// logged.
namespace Http {

Task<HttpResponse> Send(HttpRequest request, CancellationToken token = {});
Task<HttpResponse> Get(std::string address, CancellationToken token = {});
Task<HttpResponse> Post(std::string address, std::string body, std::string contentType = "application/json",
    CancellationToken token = {});

/// "a b&c" as "a%20b%26c".
std::string Escape(std::string_view text);
/// The way back; "+" is a space, as in forms and queries.
std::string Unescape(std::string_view text);

}

}
