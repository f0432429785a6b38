#pragma once
#include "Engine/Assets/AssetLoaders.h"
#include "Engine/Core/Routine.h"
#include "Engine/Core/Task.h"
#include <cstdint>
#include <filesystem>
#include <map>
#include <optional>

namespace Engine {

/// Why a bundle was refused.
class BundleError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class BundleFile;

/// An archive of assets, each found by its exact name, such as "ui/icons/house.png". Assets that others need
/// may lie in other bundles: those are for the caller to open. Main thread only.
class Bundle : public std::enable_shared_from_this<Bundle> {
public:
    /// Opens the bundle that begins at the offset of the file. Throws BundleError where it is damaged or
    /// can't be read.
    static std::shared_ptr<Bundle> Open(const std::filesystem::path& path, std::uint64_t offset = 0);
    static std::shared_ptr<Bundle> FromMemory(std::string bytes);

    /// The same in the background.
    static Task<std::shared_ptr<Bundle>> OpenAsync(std::filesystem::path path, std::uint64_t offset = 0);

    explicit Bundle(std::shared_ptr<const BundleFile> file);
    ~Bundle();

    /// Full names, in the order in which they were packed.
    const std::vector<std::string>& AssetNames() const;
    bool Contains(std::string_view name) const;

    /// The asset as that type; none where there is no asset of that name, or it is no T. Loading it again
    /// gives the same object.
    template <class T>
    std::shared_ptr<T> Load(std::string_view name) {
        return AssetCast<T>(LoadAs(typeid(AssetRootOf<T>), name));
    }

    /// The same in the background; none under the same conditions.
    template <class T>
    Task<std::shared_ptr<T>> LoadAsync(std::string name) {
        return CastLater<T>(LoadAsAsync(typeid(AssetRootOf<T>), std::move(name)));
    }

    /// Every asset of that type, in order.
    template <class T>
    std::vector<std::shared_ptr<T>> LoadAll() {
        std::vector<std::shared_ptr<T>> all;
        for (const std::string& name : AssetNames()) {
            if (auto asset = Load<T>(name)) all.push_back(std::move(asset));
        }
        return all;
    }

    /// The bytes of an asset. Throws BundleError where they are damaged.
    std::optional<std::string> Read(std::string_view name) const;

    /// Closes it. What was loaded from it is let go too, or else stays for the rest of the run.
    void Unload(bool withLoaded);
    bool IsUnloaded() const { return !m_File; }

private:
    using Key = std::pair<std::type_index, std::string>;

    std::shared_ptr<void> LoadAs(std::type_index type, std::string_view name);
    Task<std::shared_ptr<void>> LoadAsAsync(std::type_index type, std::string name);

    std::shared_ptr<void> Keep(
        const Key& key, const AssetLoaders::Loader& loader, std::shared_ptr<void> decoded);

    template <class T>
    static Task<std::shared_ptr<T>> CastLater(Task<std::shared_ptr<void>> loading) {
        co_return AssetCast<T>(co_await loading);
    }

    std::shared_ptr<const BundleFile> m_File; ///< none once unloaded
    std::map<Key, std::shared_ptr<void>> m_Loaded;
};

/// Packs a bundle. The content builder's half.
class BundleWriter {
public:
    /// Names are unique and keep their order. What gets smaller by it is compressed.
    void Add(std::string name, std::string_view bytes);
    std::string Finish() const;

private:
    struct Entry {
        std::string name;
        std::string stored;
        std::uint64_t size;
        std::uint32_t checksum;
    };
    std::vector<Entry> m_Entries;
};

}
