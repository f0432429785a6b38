/*
 * Builds requests, sends them and turns the answers into text, bytes or textures, for two handlers
 * that differ in what counts as a failure. HttpClientHandler sends through Answer, which throws
 * where no answer came but lets an error status pass; EngineWebRequestHandler sends through
 * SendAsync, whose EngineWebRequestException carries the status and body of a failed request. The
 * callback forms in the base class call the virtual task forms, so they follow the rules of the
 * handler they are called on.
 */
#include "TVK/WebRequests/WebRequestHandler.h"
#include "TVK/WebRequests/Extensions.h"

namespace TVK {

using Engine::CancellationToken;
using Engine::HttpHeaders;
using Engine::HttpRequest;
using Engine::HttpResponse;
using Engine::Task;
using namespace WebRequests::Extensions;

namespace {

// Awaits the task and hands its value on. A task that throws leaves at the co_await, so the
// callback isn't called for a failure. Both parameters are taken by value because they must
// outlive the caller, which may have returned long before the answer comes. An empty callback is
// allowed: the request still runs and its answer is dropped.
template <class T>
Task<> Deliver(Task<T> task, std::function<void(T)> result) {
    T value = co_await task;
    if (result) result(std::move(value));
}

HttpRequest Posting(std::string url, std::string data, std::string dataContentType) {
    HttpRequest request;
    request.address = std::move(url);
    request.method = "POST";
    request.headers.Set("Content-Type", std::move(dataContentType));
    request.body = std::move(data);
    return request;
}

HttpRequest Getting(std::string url) {
    HttpRequest request;
    request.address = std::move(url);
    return request;
}

void Add(HttpRequest& request, const HttpHeaders& headers) {
    for (const auto& [name, value] : headers)
        request.headers.Set(name, value);
}

/// Any answer, as long as one came.
Task<HttpResponse> Answer(HttpRequest request, CancellationToken ct) {
    HttpResponse response = co_await Engine::Http::Send(std::move(request), std::move(ct));
    if (response.failure != Engine::HttpFailure::None) throw std::runtime_error(response.error);
    co_return response;
}

}

void IWebRequestHandler::Get(std::string url, Text result) {
    Deliver(GetAsync(std::move(url)), std::move(result)).Forget();
}
void IWebRequestHandler::GetBytes(std::string url, Text result) {
    Deliver(GetBytesAsync(std::move(url)), std::move(result)).Forget();
}
void IWebRequestHandler::Post(std::string url, std::string data, Text result, std::string dataContentType) {
    // The empty braces are the cancellation token: a post started this way can't be called off by
    // the caller.
    Deliver(PostAsync(std::move(url), std::move(data), {}, std::move(dataContentType)), std::move(result))
        .Forget();
}

Task<std::string> HttpClientHandler::GetAsync(std::string url, CancellationToken ct) {
    co_return AsText(co_await Answer(Getting(std::move(url)), std::move(ct)));
}
Task<std::string> HttpClientHandler::GetBytesAsync(std::string url, CancellationToken ct) {
    co_return AsByteArray(co_await Answer(Getting(std::move(url)), std::move(ct)));
}
Task<std::string> HttpClientHandler::PostAsync(
    std::string url, std::string data, CancellationToken ct, std::string dataContentType) {
    HttpRequest request = Posting(std::move(url), std::move(data), std::move(dataContentType));
    co_return AsText(co_await Answer(std::move(request), std::move(ct)));
}

Task<HttpResponse> HttpClientHandler::SendDataAsync(
    HttpRequest request, HttpHeaders headers, int timeoutInSeconds, CancellationToken cancellationToken) {
    // Joins the caller's token with the time limit, so either can end the request. The source is a
    // local, which is why the inner task is awaited here: returned unawaited, it would outlive the
    // source that its token comes from.
    Engine::CancellationSource limited({cancellationToken});
    if (timeoutInSeconds > 0) limited.CancelAfter(static_cast<float>(timeoutInSeconds));
    co_return co_await SendDataAsync(std::move(request), std::move(headers), limited.Token());
}

Task<HttpResponse> HttpClientHandler::SendDataAsync(
    HttpRequest request, HttpHeaders headers, CancellationToken cancellationToken) {
    Add(request, headers);
    return Answer(std::move(request), std::move(cancellationToken));
}

Task<std::string> EngineWebRequestHandler::GetAsync(std::string url, CancellationToken ct) {
    co_return AsText(co_await SendAsync(Getting(std::move(url)), std::move(ct)));
}
Task<std::string> EngineWebRequestHandler::GetBytesAsync(std::string url, CancellationToken ct) {
    co_return AsByteArray(co_await SendAsync(Getting(std::move(url)), std::move(ct)));
}
Task<std::string> EngineWebRequestHandler::PostAsync(
    std::string url, std::string data, CancellationToken ct, std::string dataContentType) {
    HttpRequest request = Posting(std::move(url), std::move(data), std::move(dataContentType));
    co_return AsText(co_await SendAsync(std::move(request), std::move(ct)));
}

Task<HttpResponse> EngineWebRequestHandler::SendDataAsync(
    HttpRequest request, HttpHeaders headers, int timeoutInSeconds, CancellationToken cancellationToken) {
    Add(request, headers);
    // A negative time-out becomes 0, which sets no limit: -3 gives 0, while 5 stays 5.
    request.timeout = static_cast<float>(std::max(timeoutInSeconds, 0));
    HttpResponse response;
    // Turns the exception back into a response, so that a 404 comes out as status 404 with its
    // body. Exceptions of other types still reach the caller. Status and body are what gets filled
    // in on either path.
    try {
        const HttpResponse answer = co_await SendAsync(std::move(request), std::move(cancellationToken));
        response.status = answer.status;
        response.body = AsText(answer);
    } catch (const EngineWebRequestException& failure) {
        response.status = failure.StatusCode;
        response.body = failure.ContentsBody;
    }
    co_return response;
}

Task<std::shared_ptr<Engine::Texture>> EngineWebRequestHandler::GetTextureAsync(
    std::string url, bool nonReadable) {
    // The address is copied here, since AsTexture needs it again below.
    HttpResponse response = co_await SendAsync(Getting(url));
    co_return co_await AsTexture(std::move(response), std::move(url), !nonReadable);
}

void EngineWebRequestHandler::GetTexture(
    std::string url, std::function<void(std::shared_ptr<Engine::Texture>)> result, bool nonReadable) {
    Deliver(GetTextureAsync(std::move(url), nonReadable), std::move(result)).Forget();
}

}
