#pragma once
#include "Engine/Net/Http.h"
#include <memory>
#include <stdexcept>

namespace Engine {
class Texture;
}

namespace TVK {

/// A web server answered with an error status, or there was no answer.
class EngineWebRequestException : public std::runtime_error {
public:
    EngineWebRequestException(int statusCode, std::string contentsBody)
        : std::runtime_error("The web request failed with status " + std::to_string(statusCode)),
          StatusCode(statusCode), ContentsBody(std::move(contentsBody)) {}

    int StatusCode; ///< 0 where no answer came
    std::string ContentsBody;
};

/// A request that is given up when its owner, such as the routine that waits for it, ends first.
class OwnedRequest {
public:
    OwnedRequest() = default;
    OwnedRequest(const OwnedRequest&) = delete;
    ~OwnedRequest() { m_Request.Cancel(); }

    Engine::Task<Engine::HttpResponse> Send(Engine::HttpRequest request) {
        return Engine::Http::Send(std::move(request), m_Request.Token());
    }

private:
    Engine::CancellationSource m_Request;
};

/// The request took longer than it was given.
class WebRequestTimedOut : public Engine::Cancelled {
public:
    const char* what() const noexcept override { return "Request timed out. Task has been cancelled"; }
};

}

namespace TVK::WebRequests::Extensions {

/// Succeeds with a whole answer of a good status only; everything else is a failure, one of those above.
Engine::Task<Engine::HttpResponse> SendAsync(Engine::HttpRequest request, Engine::CancellationToken ct = {});

/// The body as text, without a byte-order mark.
std::string AsText(const Engine::HttpResponse& response);
std::string AsByteArray(const Engine::HttpResponse& response);
/// The body as a picture; none where it is none.
Engine::Task<std::shared_ptr<Engine::Texture>> AsTexture(
    Engine::HttpResponse response, std::string name, bool readable);

/// What went wrong, for people; empty where nothing did.
std::string ErrorText(const Engine::HttpResponse& response);

}
