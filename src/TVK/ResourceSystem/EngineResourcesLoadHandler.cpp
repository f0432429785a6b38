/*
 * Loads assets from single files in the content folder, and keeps collections merely as names with
 * tags. A path selects files by folder and stem; each goes through the loader registered for the
 * wanted type, which decodes the bytes and then makes the asset. m_Loaded remembers assets by type
 * and file name without keeping them alive, so requests share one that is still in use. The async
 * path decodes on a worker first and then takes the same way as the direct one.
 */
#include "TVK/ResourceSystem/EngineResourcesLoadHandler.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Worker.h"
#include "Engine/Device/Folders.h"
#include "TVK/FileSystem/FileSystem.h"

namespace TVK {

namespace fs = std::filesystem;

// Without the overwrite, the first tag stays. The calls here all ask for it, so the latest tag
// owns a collection: "hud" loaded for "menu" and then for "match" goes when "match" is unloaded.
void CollectionMockResourceLoadHandler::MarkCollectionLoaded(
    const std::string& collection, const std::string& contextTag, bool overwriteContextTag) {
    if (overwriteContextTag || !m_LoadedCollections.contains(collection))
        m_LoadedCollections[collection] = contextTag;
}

void CollectionMockResourceLoadHandler::LoadCollection(
    const std::string& collection, const std::string& contextTag) {
    MarkCollectionLoaded(collection, contextTag, true);
}

Engine::Task<> CollectionMockResourceLoadHandler::LoadCollectionAsync(
    std::string collection, std::string contextTag) {
    MarkCollectionLoaded(collection, contextTag, true);
    return Engine::Finished();
}

bool CollectionMockResourceLoadHandler::IsCollectionLoaded(const std::string& collection) const {
    return m_LoadedCollections.contains(collection);
}

std::vector<std::string> CollectionMockResourceLoadHandler::GetLoadedCollections() const {
    std::vector<std::string> names;
    for (const auto& [name, tag] : m_LoadedCollections)
        names.push_back(name);
    return names;
}

std::string CollectionMockResourceLoadHandler::GetLoadedCollectionContextTag(
    const std::string& loadedCollection) const {
    const auto found = m_LoadedCollections.find(loadedCollection);
    return found != m_LoadedCollections.end() ? found->second : std::string();
}

void CollectionMockResourceLoadHandler::UnloadAllWithTag(const std::string& contextTag) {
    // Walks over a copy of the names, since UnloadCollection erases from the map.
    for (const std::string& name : GetLoadedCollections()) {
        if (GetLoadedCollectionContextTag(name) == contextTag) UnloadCollection(name, true);
    }
}

void CollectionMockResourceLoadHandler::UnloadCollection(const std::string& collection, bool) {
    // Only the entry goes; assets that were handed out stay with their holders.
    m_LoadedCollections.erase(collection);
}

namespace {

// The path below the content folder, with forward slashes on every platform, such as
// "ui/icon.png". It serves as the key in m_Loaded and as the name that loaders see.
std::string NameOf(const fs::path& file) {
    return file.lexically_relative(Engine::Folders::Content()).generic_string();
}

/// The files at that path, whatever their endings.
std::vector<fs::path> FilesAt(const std::string& path) {
    const fs::path wanted = Engine::Folders::Content() / path;
    const std::string folder = wanted.parent_path().string();
    std::vector<fs::path> files;
    if (!FileSystem::Directory::Exists(folder)) return files;
    for (const fs::path file : FileSystem::Directory::GetFiles(folder)) {
        // "ui/icon" takes "ui/icon.png" and "ui/icon.txt" but not "ui/icons.png". Which of them
        // suits the type is settled later, by the loader.
        if (file.stem() == wanted.stem()) files.push_back(file);
    }
    return files;
}

/// The long part of loading. On any thread.
AssetType::Asset Decode(
    const Engine::AssetLoaders::Loader& loader, const fs::path& file, const std::string& name) {
    try {
        std::optional<std::string> bytes = Engine::ReadFile(file);
        // No bytes give a null asset without a log entry here, whereas an exception is logged
        // below and becomes null too, so nothing thrown leaves the worker.
        return bytes ? loader.decode(name, std::move(*bytes)) : nullptr;
    } catch (...) {
        Engine::LogFailure("The asset " + name + " can't be loaded");
        return nullptr;
    }
}

}

EngineResourcesLoadHandler::Asset EngineResourcesLoadHandler::LoadFileAs(
    std::type_index type, const fs::path& file) {
    const std::string name = NameOf(file);
    const Engine::AssetLoaders::Loader* const loader = Engine::AssetLoaders::Find(type);
    // Files that the loader doesn't take are turned away by name, before anything is read.
    if (!loader || !loader->Takes(name)) return nullptr;
    // Once the last holder has let the asset go, lock gives null and the file is read again.
    if (Asset loaded = m_Loaded[{type, name}].lock()) return loaded;
    return Keep({type, name}, *loader, Decode(*loader, file, name));
}

Engine::Task<EngineResourcesLoadHandler::Asset> EngineResourcesLoadHandler::LoadFileAsLater(
    std::type_index type, fs::path file) {
    const std::string name = NameOf(file);
    const Engine::AssetLoaders::Loader* const loader = Engine::AssetLoaders::Find(type);
    if (!loader || !loader->Takes(name)) co_return nullptr;
    // The worker gets copies of the loader, path and name and touches no member, so m_Loaded needs
    // no lock on its account.
    Asset decoded =
        co_await Engine::OnWorker([loader = *loader, file, name] { return Decode(loader, file, name); });
    // The own decoding is then dropped, so that both callers share one asset.
    if (Asset loaded = m_Loaded[{type, name}].lock()) co_return loaded; // somebody was faster
    co_return Keep({type, name}, *loader, std::move(decoded));
}

EngineResourcesLoadHandler::Asset EngineResourcesLoadHandler::Keep(
    const Key& key, const Engine::AssetLoaders::Loader& loader, Asset decoded) {
    Asset asset = decoded ? loader.make(key.second, std::move(decoded)) : nullptr;
    // A failure is stored as null, which lock reports like a missing entry, so a later request
    // tries again.
    m_Loaded[key] = asset;
    return asset;
}

EngineResourcesLoadHandler::Asset EngineResourcesLoadHandler::LoadFile(
    const AssetType& type, const fs::path& file) {
    if (Asset asset = type.cast(LoadFileAs(type.loader, file))) return asset;
    // The file may be an object template that carries a component of the type. The static cast
    // relies on the loader registered for Template yielding templates.
    return type.ofTemplate(
        std::static_pointer_cast<Engine::Template>(LoadFileAs(typeid(Engine::Template), file)));
}

EngineResourcesLoadHandler::Asset EngineResourcesLoadHandler::LoadAsset(
    const AssetType& type, const std::string& path, const std::string&, const std::string&) {
    for (const fs::path& file : FilesAt(path)) {
        if (Asset asset = LoadFile(type, file)) return asset;
    }
    return nullptr;
}

Engine::Task<EngineResourcesLoadHandler::Asset> EngineResourcesLoadHandler::LoadAssetAsync(
    const AssetType& type, std::string path, std::string collection, std::string contextTag) {
    const auto self = shared_from_this(); // lives on while this waits
    Asset asset;
    for (const fs::path& file : FilesAt(path)) {
        // Holding the result matters, because m_Loaded alone wouldn't keep it alive until LoadFile
        // asks. The attempt as a template isn't read ahead and runs in place.
        const Asset ahead = co_await LoadFileAsLater(type.loader, file); // then the next line has it at once
        asset = LoadFile(type, file);
        if (asset) break;
    }
    // Marked after the search and even when no asset was found.
    MarkCollectionLoaded(collection, contextTag, true);
    co_return asset;
}

std::vector<EngineResourcesLoadHandler::Asset> EngineResourcesLoadHandler::LoadAssetsAtPath(
    const AssetType& type, const std::string& path, const std::string& collection,
    const std::string& contextTag) {
    MarkCollectionLoaded(collection, contextTag, true);
    std::vector<Asset> assets;
    // Lists the path itself, not its parent folder as FilesAt does; files that don't yield the
    // type are left out.
    for (const fs::path& file : Engine::ListFiles(Engine::Folders::Content() / path)) {
        if (Asset asset = LoadFile(type, file)) assets.push_back(std::move(asset));
    }
    return assets;
}

}
