/*
 * Opens archives and turns their entries into assets, each kept so that a second load gives the
 * same object. A load finds the loader by type, reads and decodes the bytes, then lets Keep make
 * the asset and store it. The async forms move only the reading and decoding to a worker; the
 * table of loaded assets is touched outside it. Unload empties that table and drops the file.
 */
#include "Engine/Assets/Bundle.h"
#include "Engine/Assets/BundleFile.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Worker.h"

namespace Engine {

namespace {

/// Says which bundle it was.
template <class Open>
std::shared_ptr<const BundleFile> Named(const std::string& name, Open open) {
    try {
        return open();
    } catch (const std::exception& failure) { // an impossible size may also be too much for the memory
        throw BundleError("The bundle " + name + " can't be opened: " + failure.what());
    }
}

std::shared_ptr<const BundleFile> OpenFile(const std::filesystem::path& path, std::uint64_t offset) {
    return Named(path.string(), [&] { return BundleFile::Open(path, offset); });
}

/// The long part of loading. None, with a log line, where the asset is damaged.
std::shared_ptr<void> Decode(
    const BundleFile& file, const AssetLoaders::Loader& loader, const std::string& name) {
    try {
        return loader.decode(name, file.Read(name));
    } catch (...) {
        LogFailure("The asset " + name + " can't be loaded");
        return nullptr;
    }
}

}

std::shared_ptr<Bundle> Bundle::Open(const std::filesystem::path& path, std::uint64_t offset) {
    return std::make_shared<Bundle>(OpenFile(path, offset));
}

std::shared_ptr<Bundle> Bundle::FromMemory(std::string bytes) {
    return std::make_shared<Bundle>(
        Named("in memory", [&] { return BundleFile::FromMemory(std::move(bytes)); }));
}

Task<std::shared_ptr<Bundle>> Bundle::OpenAsync(std::filesystem::path path, std::uint64_t offset) {
    auto file = co_await OnWorker([path, offset] { return OpenFile(path, offset); });
    co_return std::make_shared<Bundle>(std::move(file));
}

Bundle::Bundle(std::shared_ptr<const BundleFile> file) : m_File(std::move(file)) {}
Bundle::~Bundle() = default;

const std::vector<std::string>& Bundle::AssetNames() const {
    static const std::vector<std::string> none;
    return m_File ? m_File->Names() : none;
}

bool Bundle::Contains(std::string_view name) const {
    return m_File && m_File->Contains(name);
}

std::optional<std::string> Bundle::Read(std::string_view name) const {
    // BundleFile::Read throws for an unknown name, so that case is sorted out first.
    return Contains(name) ? std::optional(m_File->Read(name)) : std::nullopt;
}

std::shared_ptr<void> Bundle::LoadAs(std::type_index type, std::string_view name) {
    const AssetLoaders::Loader* const loader = AssetLoaders::Find(type);
    if (!loader || !loader->Takes(name) || !Contains(name)) return nullptr;
    // The type is part of the key: one name loaded as text and as a template gives two separate
    // assets.
    const Key key(type, name);
    if (const auto found = m_Loaded.find(key); found != m_Loaded.end()) return found->second;
    return Keep(key, *loader, Decode(*m_File, *loader, key.second));
}

Task<std::shared_ptr<void>> Bundle::LoadAsAsync(std::type_index type, std::string name) {
    const AssetLoaders::Loader* const loader = AssetLoaders::Find(type);
    if (!loader || !loader->Takes(name) || !Contains(name)) co_return nullptr;
    const Key key(type, name);
    if (const auto found = m_Loaded.find(key); found != m_Loaded.end()) co_return found->second;

    const std::shared_ptr<Bundle> self = shared_from_this(); // lives on while this waits
    // The worker gets its own hold on the file, so an Unload meanwhile can't close it under the
    // read, and its own copy of the loader, because Add may replace the entry in the table.
    auto decoded =
        co_await OnWorker([file = m_File, loader = *loader, name] { return Decode(*file, loader, name); });
    // Two loads of one asset may wait at the same time. Without this second look, the later one
    // would return a different object from the one that is kept.
    if (const auto found = m_Loaded.find(key); found != m_Loaded.end())
        co_return found->second; // somebody was faster
    // Otherwise the asset would land in the table of a bundle that is already closed.
    if (IsUnloaded()) co_return nullptr;
    co_return Keep(key, *loader, std::move(decoded));
}

std::shared_ptr<void> Bundle::Keep(
    const Key& key, const AssetLoaders::Loader& loader, std::shared_ptr<void> decoded) {
    auto asset = decoded ? loader.make(key.second, std::move(decoded)) : nullptr;
    // Failures aren't remembered, so the next load tries again.
    if (asset) m_Loaded.emplace(key, asset);
    return asset;
}

void Bundle::Unload(bool withLoaded) {
    static auto* const s_Staying = new std::vector<std::shared_ptr<void>>; // never freed, as promised
    // The assets leave the table in one go and are released only when this function returns, after
    // the bundle already counts as unloaded.
    const auto loaded = std::exchange(m_Loaded, {});
    m_File = nullptr;
    if (withLoaded) return;
    for (const auto& [key, asset] : loaded)
        s_Staying->push_back(asset);
}

}
