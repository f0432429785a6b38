#pragma once
#include "Engine/Core/OrderedMap.h"
#include "Engine/Core/Routine.h"
#include <functional>
#include <memory>
#include <string>

namespace Engine {
class Texture;
}

/// Small requests for whoever only needs a text, a picture, or to know whether there is a connection. Each
/// runs on the shared routine runner and is tried once.
namespace TVK::Web {

using Texture = std::shared_ptr<Engine::Texture>;
using Texts = Engine::OrderedMap<std::string, std::string>;

/// Calls back with the body of a good answer; anything else is only logged.
void Get(std::string url, std::function<void(std::string text)> callback);
/// Sends the data as a JSON object. What comes back is only logged.
void SendPostRequest(std::string url, const Texts& postData);

/// With `useCache` a picture is downloaded once a run.
void GetTexture(std::string url, std::function<void(Texture)> callback,
    std::function<void(std::string error)> errCallback, bool useCache);

/// Puts a readable texture on a server, as PNG. Calls back when it is over, also where it has failed.
void UploadTexture(std::string url, Texture tex, std::function<void()> callback);
Engine::Routine UploadTextureEnumerator(std::string url, Texture tex, std::function<void()> callback);

/// Whether the internet can be reached: the device has a network, and the probe address answers. The ping
/// target and the time-out make no difference to that.
void CheckConnection(
    std::function<void(bool isConnected)> callback, const std::string& pingTarget = {}, float timeout = 0);
Engine::Routine GoogleWebRequest(std::function<void(bool isConnected)> callback);

/// By default that of the program's own servers. The start option "probe" sets it, too.
void SetProbeAddress(std::string address);
std::string ProbeAddress();

/// Whether the machine of that numeric address echoes within so many seconds.
Engine::Routine PingGoogleEnumerator(
    std::function<void(bool isDone)> callback, std::string pingTarget, float timeout);

/// "a=1&b=2", with what would break that form escaped.
std::string DictionaryToPostData(const Texts& dictionary);

}
