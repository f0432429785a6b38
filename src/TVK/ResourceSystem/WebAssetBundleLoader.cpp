/*
 * Loads bundles by address and keeps those from the web as files in the device's data folder.
 * LoadAsync joins base, name and suffix into the address and hands the download to m_Loads under
 * the bundle's name. A web address is first looked for among the kept files; failing that, the
 * bundle is requested, made from the response and written to disk on a worker. Without a base
 * address, Init must run before the first load, as it fills in the content folder.
 */
#include "TVK/ResourceSystem/WebAssetBundleLoader.h"
#include "Engine/Core/Bytes.h"
#include "Engine/Core/Worker.h"
#include "Engine/Device/Folders.h"
#include "TVK/WebRequests/Extensions.h"

namespace TVK {

using Engine::Bundle;
namespace fs = std::filesystem;

namespace {

/// The file of this device that keeps a version of a bundle.
fs::path PlaceOf(const std::string& address, std::uint32_t version) {
    constexpr std::string_view digits = "0123456789abcdef";
    std::string folder;
    // Hashing gives a folder name of hex digits only, whatever characters the address holds.
    for (const char byte : Engine::Sha256(address)) {
        // The high half comes first: byte 0xa7 becomes "a7". The cast matters where char is
        // signed, as a negative value would index outside the digits.
        folder += digits[static_cast<unsigned char>(byte) >> 4];
        folder += digits[static_cast<unsigned char>(byte) & 15];
    }
    return Engine::Folders::Data() / "Bundles" / folder / std::to_string(version);
}

void Keep(const fs::path& place, const std::string& bytes) {
    // A failed removal is passed over, so the new file is still written.
    std::error_code ignored;
    fs::remove_all(place.parent_path(), ignored); // other versions
    Engine::WriteFile(place, bytes, Engine::WriteSafety::Quick);
}

LoadsInTurn::Loading Download(std::string address, std::uint32_t version, std::size_t maxSize) {
    const bool isOnWeb = address.find("://") != std::string::npos;
    // An address without "://" is a local path: it is opened in place, and neither version nor
    // size limit plays a part.
    if (!isOnWeb) co_return co_await Bundle::OpenAsync(address);
    const fs::path place = PlaceOf(address, version);
    if (fs::exists(place)) {
        try {
            co_return co_await Bundle::OpenAsync(place);
        } catch (const Engine::BundleError&) { // it is downloaded anew
        }
    }
    Engine::HttpRequest request;
    request.address = address;
    request.maxBody = maxSize;
    const Engine::HttpResponse response = co_await Engine::Http::Send(std::move(request));
    if (!response.IsSuccess()) throw std::runtime_error(WebRequests::Extensions::ErrorText(response));
    auto bundle = Bundle::FromMemory(response.body);
    // The task owns copies of the path and the bytes. The bundle is handed out only after this
    // step has ended.
    co_await Engine::OnWorker([place, bytes = response.body] { Keep(place, bytes); });
    co_return bundle;
}

}

WebAssetBundleLoader::WebAssetBundleLoader(std::string assetBundleSuffix, std::uint32_t assetBundleVersion)
    : WebAssetBundleLoader({}, std::move(assetBundleSuffix), assetBundleVersion) {}

WebAssetBundleLoader::WebAssetBundleLoader(std::string assetBundleBaseUrl, std::string assetBundleSuffix,
    std::uint32_t assetBundleVersion, std::size_t maxBundleSize)
    : m_AssetBundleBaseUrl(std::move(assetBundleBaseUrl)), m_AssetBundleSuffix(std::move(assetBundleSuffix)),
      m_AssetBundleVersion(assetBundleVersion), m_MaxBundleSize(maxBundleSize) {}

void WebAssetBundleLoader::Init(const std::string& platform) {
    AssetBundleLoader::Init(platform);
    if (m_AssetBundleBaseUrl.empty()) m_AssetBundleBaseUrl = (Engine::Folders::Content() / platform).string();
}

Engine::Task<std::shared_ptr<Bundle>> WebAssetBundleLoader::LoadAsync(std::string assetBundleName) {
    // The address, version and limit are copied, so the download does not read this loader's
    // fields later.
    return m_Loads.Run(assetBundleName,
        [address = m_AssetBundleBaseUrl + "/" + assetBundleName + m_AssetBundleSuffix,
            version = m_AssetBundleVersion,
            maxSize = m_MaxBundleSize] { return Download(address, version, maxSize); });
}

}
