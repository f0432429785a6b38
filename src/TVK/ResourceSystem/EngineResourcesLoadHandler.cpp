#include "TVK/ResourceSystem/EngineResourcesLoadHandler.h"
#include "Engine/Device/Folders.h"
#include "TVK/FileSystem/FileSystem.h"

namespace TVK {

namespace fs = std::filesystem;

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
    for (const std::string& name : GetLoadedCollections()) {
        if (GetLoadedCollectionContextTag(name) == contextTag) UnloadCollection(name, true);
    }
}

void CollectionMockResourceLoadHandler::UnloadCollection(const std::string& collection, bool) {
    m_LoadedCollections.erase(collection);
}

EngineResourcesLoadHandler::Asset EngineResourcesLoadHandler::LoadFileAs(
    std::type_index type, const fs::path& file) {
    const std::string name = file.lexically_relative(Engine::Folders::Content()).generic_string();
    const Engine::AssetLoaders::Loader* const loader = Engine::AssetLoaders::Find(type);
    if (!loader || !loader->Takes(name)) return nullptr;
    std::weak_ptr<void>& loaded = m_Loaded[{type, name}];
    if (Asset asset = loaded.lock()) return asset;
    std::optional<std::string> bytes = Engine::ReadFile(file);
    Asset decoded = bytes ? loader->decode(name, std::move(*bytes)) : nullptr;
    Asset asset = decoded ? loader->make(name, std::move(decoded)) : nullptr;
    loaded = asset;
    return asset;
}

EngineResourcesLoadHandler::Asset EngineResourcesLoadHandler::LoadFile(
    const AssetType& type, const fs::path& file) {
    if (Asset asset = type.cast(LoadFileAs(type.loader, file))) return asset;
    return type.ofTemplate(
        std::static_pointer_cast<Engine::Template>(LoadFileAs(typeid(Engine::Template), file)));
}

EngineResourcesLoadHandler::Asset EngineResourcesLoadHandler::LoadAsset(
    const AssetType& type, const std::string& path, const std::string&, const std::string&) {
    const fs::path wanted = Engine::Folders::Content() / path;
    const std::string folder = wanted.parent_path().string();
    if (!FileSystem::Directory::Exists(folder)) return nullptr;
    for (const fs::path file : FileSystem::Directory::GetFiles(folder)) {
        if (file.stem() != wanted.stem()) continue;
        if (Asset asset = LoadFile(type, file)) return asset;
    }
    return nullptr;
}

Engine::Task<EngineResourcesLoadHandler::Asset> EngineResourcesLoadHandler::LoadAssetAsync(
    const AssetType& type, std::string path, std::string collection, std::string contextTag) {
    const auto self = shared_from_this(); // lives on while this waits
    co_await Engine::NextFrameTask();
    Asset asset = LoadAsset(type, path, collection, contextTag);
    MarkCollectionLoaded(collection, contextTag, true);
    co_return asset;
}

std::vector<EngineResourcesLoadHandler::Asset> EngineResourcesLoadHandler::LoadAssetsAtPath(
    const AssetType& type, const std::string& path, const std::string& collection,
    const std::string& contextTag) {
    MarkCollectionLoaded(collection, contextTag, true);
    std::vector<Asset> assets;
    for (const fs::path& file : Engine::ListFiles(Engine::Folders::Content() / path)) {
        if (Asset asset = LoadFile(type, file)) assets.push_back(std::move(asset));
    }
    return assets;
}

}
