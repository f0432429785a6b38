/*
 * Passes each free function on to one of two handlers that live as long as the program. Text,
 * bytes, posts and prepared requests go through HttpClientHandler, textures through
 * EngineWebRequestHandler. That choice decides how errors look to the caller: the page that comes
 * with a 404 is returned by GetAsync as ordinary text, while GetTextureAsync takes the same status
 * for a failure.
 */
#include "TVK/WebRequests/WebRequest.h"

namespace TVK::WebRequest {

using Engine::Task;

namespace {

// They keep nothing between calls.
HttpClientHandler s_WebRequestHandler;
// Used by the two texture functions alone, as IWebRequestHandler has no texture operation.
EngineWebRequestHandler s_EngineWebRequestHandler;

}

Task<std::string> GetAsync(std::string url, Engine::CancellationToken ct) {
    return s_WebRequestHandler.GetAsync(std::move(url), std::move(ct));
}
Task<std::string> GetBytesAsync(std::string url, Engine::CancellationToken ct) {
    return s_WebRequestHandler.GetBytesAsync(std::move(url), std::move(ct));
}
Task<std::string> PostAsync(
    std::string url, std::string data, Engine::CancellationToken ct, std::string dataContentType) {
    return s_WebRequestHandler.PostAsync(
        std::move(url), std::move(data), std::move(ct), std::move(dataContentType));
}
// Callers have to look at the status in the response, since HttpClientHandler gives back a 404 or
// 500 without throwing.
Task<Engine::HttpResponse> SendDataAsync(Engine::HttpRequest request, Engine::HttpHeaders headers,
    int timeoutInSeconds, Engine::CancellationToken cancellationToken) {
    return s_WebRequestHandler.SendDataAsync(
        std::move(request), std::move(headers), timeoutInSeconds, std::move(cancellationToken));
}
Task<std::shared_ptr<Engine::Texture>> GetTextureAsync(std::string url, bool nonReadable) {
    return s_EngineWebRequestHandler.GetTextureAsync(std::move(url), nonReadable);
}

void Get(std::string url, std::function<void(std::string)> result) {
    s_WebRequestHandler.Get(std::move(url), std::move(result));
}
void GetBytes(std::string url, std::function<void(std::string)> result) {
    s_WebRequestHandler.GetBytes(std::move(url), std::move(result));
}
void Post(
    std::string url, std::string data, std::function<void(std::string)> result, std::string dataContentType) {
    s_WebRequestHandler.Post(std::move(url), std::move(data), std::move(result), std::move(dataContentType));
}
void GetTexture(
    std::string url, std::function<void(std::shared_ptr<Engine::Texture>)> result, bool nonReadable) {
    s_EngineWebRequestHandler.GetTexture(std::move(url), std::move(result), nonReadable);
}

}
