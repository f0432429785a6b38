/*
 * Offers web requests to code that wants a callback instead of a task. The plain functions build a
 * routine and start it on RoutineExecutor, so after that has been destroyed no request is sent and
 * no callback comes. Inside a routine, an OwnedRequest ties the transfer to the routine's life:
 * stopping the routine cancels the request. The routines share a cache of textures by URL and the
 * address for testing the connection, both of which last until the program ends.
 */
#include "TVK/WebRequests/Web.h"
#include "Engine/Core/Json.h"
#include "Engine/Device/Device.h"
#include "Engine/Device/Options.h"
#include "Engine/Net/Services.h"
#include "Engine/Render/Texture.h"
#include "TVK/Debugging/M.h"
#include "TVK/Utils/RoutineExecutor.h"
#include "TVK/WebRequests/Extensions.h"
#include "TVK/WebRequests/Ping.h"
#include <map>

namespace TVK::Web {

using Engine::HttpFailure;
using Engine::HttpRequest;
using Engine::HttpResponse;
using Engine::Routine;
using WebRequests::Extensions::AsText;
using WebRequests::Extensions::AsTexture;
using WebRequests::Extensions::ErrorText;

namespace {

// Empty until it is set or looked up; ProbeAddress fills it on demand.
std::optional<std::string> s_ProbeAddress;

// Nothing here takes entries out, so a cached texture is held for the rest of the run.
std::map<std::string, Texture>& CachedTextures() {
    static auto* const textures = new std::map<std::string, Texture>; // can't go after the display
    return *textures;
}

HttpRequest Request(std::string url, std::string method = "GET") {
    HttpRequest request;
    request.address = std::move(url);
    request.method = std::move(method);
    return request;
}

// Parameters are taken by value, here and in the other routines, because the caller's own are gone
// by the time the answer comes. The callback runs on success only; a failure is just logged.
Routine GetRoutine(std::string url, std::function<void(std::string)> callback) {
    OwnedRequest owned;
    const HttpResponse response = co_await owned.Send(Request(url));
    if (response.IsSuccess()) {
        callback(AsText(response));
    } else {
        M::LogError("WebUtils", "Request to " + url + " returned error " + ErrorText(response));
    }
}

Routine PostRoutine(std::string url, std::string json) {
    HttpRequest request = Request(std::move(url), "POST");
    request.headers.Set("Content-Type", "application/json");
    request.body = std::move(json);
    OwnedRequest owned;
    const HttpResponse response = co_await owned.Send(std::move(request));
    // Only the failure is looked at here, not the status.
    Engine::LogInfo(response.failure != HttpFailure::None ? "Error While Sending: " + response.error
                                                          : "Received: " + AsText(response));
}

Routine TextureRoutine(std::string url, std::function<void(Texture)> callback,
    std::function<void(std::string)> errCallback, bool useCache) {
    // A hit calls back without any request or wait. With useCache off the cache is neither read
    // nor filled.
    if (const auto cached = CachedTextures().find(url); useCache && cached != CachedTextures().end()) {
        callback(Texture(cached->second));
        co_return;
    }
    OwnedRequest owned;
    const HttpResponse response = co_await owned.Send(Request(url));
    if (!response.IsSuccess()) {
        M::LogErrorF("WebUtils", "The texture request failed: {0}", ErrorText(response));
        if (errCallback) errCallback(ErrorText(response));
        co_return;
    }
    // The texture is made readable, so its pixels can be fetched later, as UploadTextureEnumerator
    // needs.
    const Texture texture = co_await AsTexture(response, url, true);
    if (!texture) {
        M::LogError("WebUtils", "No valid texture was returned");
        if (errCallback) errCallback("Not a valid texture");
        co_return;
    }
    // If two requests for one URL overlap, both load it. emplace keeps the first texture in the
    // cache, while the second caller still gets its own.
    if (useCache) CachedTextures().emplace(url, texture);
    callback(texture);
}

}

void Get(std::string url, std::function<void(std::string)> callback) {
    RoutineExecutor::StartRoutine(GetRoutine(std::move(url), std::move(callback)));
}

void SendPostRequest(std::string url, const Texts& postData) {
    // The JSON is made before the routine starts, so postData need not outlive this call.
    RoutineExecutor::StartRoutine(
        PostRoutine(std::move(url), Engine::ToJson(postData, Engine::SettingsJson)));
}

void GetTexture(std::string url, std::function<void(Texture)> callback,
    std::function<void(std::string)> errCallback, bool useCache) {
    RoutineExecutor::StartRoutine(
        TextureRoutine(std::move(url), std::move(callback), std::move(errCallback), useCache));
}

void UploadTexture(std::string url, Texture tex, std::function<void()> callback) {
    RoutineExecutor::StartRoutine(
        UploadTextureEnumerator(std::move(url), std::move(tex), std::move(callback)));
}

Routine UploadTextureEnumerator(std::string url, Texture tex, std::function<void()> callback) {
    const Engine::Image* const image = tex->Readable();
    // As this is a coroutine, the exception arises inside the routine, not at the place that
    // created it.
    if (!image) throw std::invalid_argument("The texture " + tex->Name() + " is not readable");
    const std::vector<std::uint8_t> png = image->ToPng();
    HttpRequest request = Request(std::move(url), "PUT");
    request.headers.Set("Content-Type", "image/png");
    request.body.assign(png.begin(), png.end());
    OwnedRequest owned;
    const HttpResponse response = co_await owned.Send(std::move(request));
    Engine::LogInfo("WebUtils " +
        (response.failure != HttpFailure::None ? response.error : std::string("Upload complete!")));
    // This runs after a failed upload as well, so it tells that the attempt has ended, not that it
    // worked.
    if (callback) callback();
}

void CheckConnection(std::function<void(bool)> callback, const std::string&, float) {
    RoutineExecutor::StartRoutine(GoogleWebRequest(std::move(callback)));
}

// Without a network it answers false and sends nothing. Otherwise only status 200 counts as
// connected; even another good status such as 204 gives false. The callback must not be empty,
// since it is called unchecked.
Routine GoogleWebRequest(std::function<void(bool)> callback) {
    if (Engine::Device::Network().Reach() == Engine::Reachability::None) {
        callback(false);
        co_return;
    }
    OwnedRequest owned;
    const HttpResponse response = co_await owned.Send(Request(ProbeAddress()));
    callback(response.failure == HttpFailure::None && response.status == 200);
}

void SetProbeAddress(std::string address) {
    s_ProbeAddress = std::move(address);
}

std::string ProbeAddress() {
    // An address given to SetProbeAddress wins, as the option is looked up only while there is
    // none. Without either, the root of the services' address is used.
    if (!s_ProbeAddress) s_ProbeAddress = Engine::Options::Find("probe");
    return s_ProbeAddress.value_or(Engine::Services::Address() + "/");
}

Routine PingGoogleEnumerator(std::function<void(bool)> callback, std::string pingTarget, float timeout) {
    constexpr float interval = 0.1f;
    Ping ping(pingTarget);
    // Time is counted in intervals, not measured: a timeout of 1 means about ten waits. Each lasts
    // at least one frame, so at 5 frames a second they take about two seconds. A timeout of 0
    // checks without waiting.
    for (float waited = 0; !ping.IsDone() && waited < timeout; waited += interval)
        co_await Engine::Seconds(interval);
    // Asking once more catches an answer that came during the last wait.
    callback(ping.IsDone());
}

std::string DictionaryToPostData(const Texts& dictionary) {
    std::vector<std::string> pairs;
    // Keys and values are escaped before they are joined, since a "&" or "=" inside them would
    // read as a separator. The pairs a, 1 and b, 2 become "a=1&b=2".
    for (const auto& [key, value] : dictionary)
        pairs.push_back(Engine::Http::Escape(key) + "=" + Engine::Http::Escape(value));
    return Engine::Text::Join(pairs, "&");
}

}
