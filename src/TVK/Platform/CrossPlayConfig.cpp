/*
 * Downloads the list of platforms that may play together and answers whether this device's
 * platform is on it. The first list that can be read stays in the provider, so later calls answer
 * without a request. After a failure nothing is kept: the caller gets the default and the next
 * call asks the web again.
 */
#include "TVK/Platform/CrossPlayConfig.h"
#include "Engine/Core/Json.h"
#include "TVK/Platform/PlatformTypes.h"
#include "TVK/WebRequests/Extensions.h"
#include <algorithm>

namespace TVK {

void CrossPlayConfig::Describe(Engine::TypeBuilder<CrossPlayConfig>& type) {
    type.Namespace("TVK.Platforms").WrittenField("EnabledPlatforms", &CrossPlayConfig::m_EnabledPlatforms);
}

Engine::Routine CrossPlayConfigProvider::IsCrossPlayEnabled(
    std::string configUrl, std::function<void(bool)> onComplete) {
    if (!m_CrossPlayConfig) {
        OwnedRequest owned;
        Engine::HttpRequest request;
        request.address = configUrl;
        const Engine::HttpResponse response = co_await owned.Send(std::move(request));
        CrossPlayConfig config;
        std::string failure;
        // Only FromJson is handed the failure text, so a request that didn't succeed passes both
        // branches and leaves no log entry here.
        if (response.IsSuccess() && Engine::FromJson(response.body, config, &failure)) {
            m_CrossPlayConfig = std::move(config);
        } else if (!failure.empty()) {
            Platforms::TVKPlugin::LogError(
                "CrossPlayConfigProvider", "The cross-play configuration can't be read: " + failure);
        }
    }
    if (!m_CrossPlayConfig) {
        onComplete(m_CrossPlayEnabledByDefault);
        co_return;
    }
    const auto& enabled = m_CrossPlayConfig->EnabledPlatforms();
    // An empty list answers false on every platform; the default plays no part once a list was
    // read.
    onComplete(std::find(enabled.begin(), enabled.end(), Engine::Device::Info().Platform()) != enabled.end());
}

}
