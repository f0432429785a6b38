/*
 * Offers web requests as free functions, so that callers need no handler of their own. All but
 * SendDataAsync come in two forms: a task, which passes a failure on to whoever awaits it, and a
 * callback, which is called on success only.
 */
#pragma once
#include "TVK/WebRequests/WebRequestHandler.h"

/// The one door to the web. See IWebRequestHandler for what the operations do.
namespace TVK::WebRequest {

Engine::Task<std::string> GetAsync(std::string url, Engine::CancellationToken ct = {});
Engine::Task<std::string> GetBytesAsync(std::string url, Engine::CancellationToken ct = {});
Engine::Task<std::string> PostAsync(std::string url, std::string data, Engine::CancellationToken ct = {},
    std::string dataContentType = "application/json");
// Has no callback form. The time-out is in whole seconds, and 0 or less sets none.
Engine::Task<Engine::HttpResponse> SendDataAsync(Engine::HttpRequest request,
    Engine::HttpHeaders headers = {}, int timeoutInSeconds = 5,
    Engine::CancellationToken cancellationToken = {});
Engine::Task<std::shared_ptr<Engine::Texture>> GetTextureAsync(std::string url, bool nonReadable = false);

void Get(std::string url, std::function<void(std::string)> result);
void GetBytes(std::string url, std::function<void(std::string)> result);
void Post(std::string url, std::string data, std::function<void(std::string)> result,
    std::string dataContentType = "application/json");
void GetTexture(
    std::string url, std::function<void(std::shared_ptr<Engine::Texture>)> result, bool nonReadable = false);

}
