#pragma once
#include "Engine/Net/Http.h"
#include <functional>
#include <memory>
#include <string>

namespace Engine {
class Texture;
}

namespace TVK {

/// Sends web requests, each once. Most operations exist twice: as a task, and as a call that hands a success
/// to a callback, while a failure is only logged.
class IWebRequestHandler {
public:
    using Text = std::function<void(std::string)>;

    virtual ~IWebRequestHandler() = default;

    virtual Engine::Task<std::string> GetAsync(std::string url, Engine::CancellationToken ct = {}) = 0;
    virtual Engine::Task<std::string> GetBytesAsync(std::string url, Engine::CancellationToken ct = {}) = 0;
    virtual Engine::Task<std::string> PostAsync(std::string url, std::string data,
        Engine::CancellationToken ct = {}, std::string dataContentType = "application/json") = 0;
    /// An answer with an error status is a response like any other. Whole seconds; 0 sets no limit.
    virtual Engine::Task<Engine::HttpResponse> SendDataAsync(Engine::HttpRequest request,
        Engine::HttpHeaders headers = {}, int timeoutInSeconds = 5,
        Engine::CancellationToken cancellationToken = {}) = 0;

    void Get(std::string url, Text result);
    void GetBytes(std::string url, Text result);
    void Post(
        std::string url, std::string data, Text result, std::string dataContentType = "application/json");
};

/// Answers with the body whatever the status; only what kept the answer from coming is a failure.
class HttpClientHandler final : public IWebRequestHandler {
public:
    Engine::Task<std::string> GetAsync(std::string url, Engine::CancellationToken ct = {}) override;
    Engine::Task<std::string> GetBytesAsync(std::string url, Engine::CancellationToken ct = {}) override;
    Engine::Task<std::string> PostAsync(std::string url, std::string data, Engine::CancellationToken ct = {},
        std::string dataContentType = "application/json") override;
    Engine::Task<Engine::HttpResponse> SendDataAsync(Engine::HttpRequest request,
        Engine::HttpHeaders headers = {}, int timeoutInSeconds = 5,
        Engine::CancellationToken cancellationToken = {}) override;
    /// Without a time-out of its own.
    Engine::Task<Engine::HttpResponse> SendDataAsync(Engine::HttpRequest request, Engine::HttpHeaders headers,
        Engine::CancellationToken cancellationToken);
};

/// Takes an error status for a failure, an EngineWebRequestException. Sending a prepared request is the
/// exception: there even a failed connection is a response, with status 0.
class EngineWebRequestHandler final : public IWebRequestHandler {
public:
    Engine::Task<std::string> GetAsync(std::string url, Engine::CancellationToken ct = {}) override;
    Engine::Task<std::string> GetBytesAsync(std::string url, Engine::CancellationToken ct = {}) override;
    Engine::Task<std::string> PostAsync(std::string url, std::string data, Engine::CancellationToken ct = {},
        std::string dataContentType = "application/json") override;
    Engine::Task<Engine::HttpResponse> SendDataAsync(Engine::HttpRequest request,
        Engine::HttpHeaders headers = {}, int timeoutInSeconds = 5,
        Engine::CancellationToken cancellationToken = {}) override;

    /// None where the answer is no picture. A texture that is not readable gives its pixels to the graphics
    /// card only.
    Engine::Task<std::shared_ptr<Engine::Texture>> GetTextureAsync(std::string url, bool nonReadable = false);
    void GetTexture(std::string url, std::function<void(std::shared_ptr<Engine::Texture>)> result,
        bool nonReadable = false);
};

}
