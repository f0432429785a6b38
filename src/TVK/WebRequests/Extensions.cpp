/*
 * Sends web requests whose failures arrive as exceptions, and turns answers into text, textures or
 * messages for people.
 */
#include "TVK/WebRequests/Extensions.h"
#include "Engine/Core/Worker.h"
#include "Engine/Render/Texture.h"

namespace TVK::WebRequests {

using Engine::HttpResponse;

namespace {

std::shared_ptr<Engine::Image> DecodeImage(const std::string& bytes) {
    auto image = Engine::Image::Decode({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
    return image ? std::make_shared<Engine::Image>(std::move(*image)) : nullptr;
}

}

Engine::Task<HttpResponse> Extensions::SendAsync(Engine::HttpRequest request, Engine::CancellationToken ct) {
    HttpResponse response = co_await Engine::Http::Send(std::move(request), std::move(ct));
    // This comes before the general check, which would otherwise report a timeout as
    // EngineWebRequestException and not as a cancellation.
    if (response.failure == Engine::HttpFailure::TimedOut) throw WebRequestTimedOut();
    if (!response.IsSuccess()) throw EngineWebRequestException(response.status, AsText(response));
    co_return response;
}

std::string Extensions::AsText(const HttpResponse& response) {
    return response.body.substr(response.body.starts_with("\xEF\xBB\xBF") ? 3 : 0);
}

std::string Extensions::AsByteArray(const HttpResponse& response) {
    return response.body;
}

Engine::Task<std::shared_ptr<Engine::Texture>> Extensions::AsTexture(
    HttpResponse response, std::string name, bool readable) {
    // Decoding runs on a worker. The bytes move into the job, so it shares nothing with this
    // coroutine and copies no large body.
    const auto image =
        co_await Engine::OnWorker([bytes = std::move(response.body)] { return DecodeImage(bytes); });
    // Bytes that can't be decoded end in a null texture, not in an exception, so callers have to
    // check.
    if (!image) co_return nullptr;
    Engine::TextureOptions options;
    options.readable = readable;
    co_return Engine::Texture::Create(std::move(*image), options, std::move(name));
}

std::string Extensions::ErrorText(const HttpResponse& response) {
    if (response.IsSuccess()) return {};
    // A failure without a message of its own is told by its number, such as "HTTP status 404".
    return response.error.empty() ? "HTTP status " + std::to_string(response.status) : response.error;
}

}
