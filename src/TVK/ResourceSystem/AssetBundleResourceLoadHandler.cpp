/*
 * Opens asset bundles through a loader and records the open ones by collection name, each with a
 * context tag. A load of a single asset first has its collection recorded, then looks the record
 * up, matches the path against the names in the bundle and asks for the asset, first as its own
 * type and then as a component of an object template. Unloading removes the record along with its
 * search names. The async loads call shared_from_this, so the handler must be owned by a shared
 * pointer.
 */
#include "TVK/ResourceSystem/AssetBundleResourceLoadHandler.h"
#include "Engine/Core/Text.h"
#include "TVK/ResourceSystem/ResourceSystem.h"

namespace TVK {

using Engine::Task;
using ResourceSystem::TVKPlugin;

namespace {

constexpr std::string_view Channel = "ResourceSystem.AssetBundleResourceLoadHandler";

std::string ForSearch(const std::string& path) {
    return Engine::Text::ToLower(ResourceSystem::StringUtils::GetPathWithoutExtension(path));
}

}

AssetBundleResourceLoadHandler::AssetBundleResourceLoadHandler(std::string platform,
    std::unique_ptr<AssetBundleLoader> assetBundleLoader, bool parseManifest, bool overwriteContextTags)
    : m_Platform(std::move(platform)), m_AssetBundleLoader(std::move(assetBundleLoader)),
      m_OverwriteContextTags(overwriteContextTags) {
    // Must come before ReadManifest: a loader may build its paths from the platform's name, as
    // DefaultAssetBundleLoader does.
    m_AssetBundleLoader->Init(m_Platform);
    if (parseManifest) ReadManifest();
}

void AssetBundleResourceLoadHandler::ReadManifest() {
    // The manifest's bundle is named like the platform itself: for "Android",
    // DefaultAssetBundleLoader opens "Android/Android" below its base path.
    const auto bundle = m_AssetBundleLoader->Load(m_Platform);
    const auto manifest = bundle ? bundle->Load<std::string>("AssetBundleManifest") : nullptr;
    if (manifest) {
        m_Manifest = *manifest;
        // The text was copied out first, so the bundle can be closed here without entering
        // m_LoadedBundles.
        bundle->Unload(true);
    } else {
        TVKPlugin::LogError(Channel, "There is no manifest for " + m_Platform);
    }
}

AssetBundleResourceLoadHandler::AssetBundleData* AssetBundleResourceLoadHandler::Find(
    const std::string& collection) {
    const auto found = m_LoadedBundles.find(collection);
    return found != m_LoadedBundles.end() ? &found->second : nullptr;
}

// A recorded collection keeps its bundle; at most its tag changes. If "hud" is loaded with the tag
// "menu" and then with "match", it ends up under "match" when m_OverwriteContextTags is set, else
// under "menu". A null bundle for a new collection records nothing, so callers notice the failure
// when Find returns null, and a later load tries again.
void AssetBundleResourceLoadHandler::Record(
    const std::string& collection, const std::string& contextTag, std::shared_ptr<Engine::Bundle> bundle) {
    if (AssetBundleData* const open = Find(collection)) {
        if (m_OverwriteContextTags) open->ContextTag = contextTag;
    } else if (bundle) {
        m_LoadedBundles[collection] = {std::move(bundle), contextTag, {}};
    }
}

void AssetBundleResourceLoadHandler::LoadCollection(
    const std::string& collection, const std::string& contextTag) {
    Record(collection, contextTag, Find(collection) ? nullptr : m_AssetBundleLoader->Load(collection));
}

Task<> AssetBundleResourceLoadHandler::LoadCollectionAsync(std::string collection, std::string contextTag) {
    const auto self = shared_from_this(); // lives on while this waits
    std::shared_ptr<Engine::Bundle> bundle;
    if (!Find(collection)) bundle = co_await m_AssetBundleLoader->LoadAsync(collection);
    // Another load may have recorded the collection during the wait. Record looks again and then
    // keeps the bundle that is already there.
    Record(collection, contextTag, std::move(bundle));
}

AssetBundleResourceLoadHandler::Asset AssetBundleResourceLoadHandler::LoadAsset(const AssetType& type,
    const std::string& path, const std::string& collection, const std::string& contextTag) {
    LoadCollection(collection, contextTag);
    AssetBundleData* const data = Find(collection);
    if (!data) {
        TVKPlugin::LogError(
            Channel, "Asset bundle " + collection + " could not be loaded at path '" + path + "'");
        return nullptr;
    }
    const std::string name = FindAssetInBundle(*data, collection, path);
    if (name.empty()) return nullptr;
    if (Asset asset = type.load(*data->Bundle, name)) return asset;
    // A component has no name of its own in the bundle, so when the name yields nothing of the
    // type, the object template of that name is loaded and asked for the component.
    return type.ofTemplate(data->Bundle->Load<Engine::Template>(name));
}

// The type is held by reference across the waits and must outlive the task; those from
// AssetType::Of are static and do.
Task<AssetBundleResourceLoadHandler::Asset> AssetBundleResourceLoadHandler::LoadAssetAsync(
    const AssetType& type, std::string path, std::string collection, std::string contextTag) {
    const auto self = shared_from_this();
    co_await LoadCollectionAsync(collection, contextTag);
    // Looked up only after the wait, since the map may have changed while the collection was
    // loading.
    AssetBundleData* const data = Find(collection);
    if (!data) {
        TVKPlugin::LogError(Channel, "Asset bundle " + collection + " could not be loaded");
        co_return nullptr;
    }
    const std::string name = FindAssetInBundle(*data, collection, path);
    if (name.empty()) co_return nullptr;
    const std::shared_ptr<Engine::Bundle> bundle = data->Bundle; // the record may go meanwhile
    if (Asset asset = co_await type.loadLater(bundle, name)) co_return asset;
    co_return type.ofTemplate(co_await bundle->LoadAsync<Engine::Template>(name));
}

std::vector<AssetBundleResourceLoadHandler::Asset> AssetBundleResourceLoadHandler::LoadAssetsAtPath(
    const AssetType& type, const std::string&, const std::string& collection, const std::string& contextTag) {
    LoadCollection(collection, contextTag);
    std::vector<Asset> assets;
    AssetBundleData* const data = Find(collection);
    if (!data) return assets;
    for (const std::string& name : data->Bundle->AssetNames()) {
        if (Asset asset = type.load(*data->Bundle, name)) assets.push_back(std::move(asset));
    }
    // Templates are tried only when no asset of the type itself was found, so one result never
    // mixes the two kinds.
    if (!assets.empty()) return assets;
    for (const auto& objects : data->Bundle->LoadAll<Engine::Template>()) {
        if (Asset component = type.ofTemplate(objects)) assets.push_back(std::move(component));
    }
    return assets;
}

std::string AssetBundleResourceLoadHandler::FindAssetInBundle(
    AssetBundleData& data, const std::string& collection, const std::string& search) {
    const std::vector<std::string>& names = data.Bundle->AssetNames();
    // Built at the first search and kept with the record, in the order of the bundle's names, so
    // that searchNames[i] belongs to names[i].
    if (data.searchNames.empty()) {
        for (const std::string& name : names)
            data.searchNames.push_back(ForSearch(name));
    }
    const std::string ending = ForSearch(Engine::Text::Replace(search, "\\", "/"));
    for (std::size_t i = 0; i < names.size(); ++i) {
        // Comparing the endings lets a caller leave out the leading folders. The first match wins:
        // of "a/icon" and "b/icon", a search for "icon" takes the one that the bundle lists first.
        if (data.searchNames[i].ends_with(ending)) return names[i];
    }
    TVKPlugin::LogWarning("ResourceSystem", "Bundle " + collection + " did not contain asset " + search);
    return {};
}

bool AssetBundleResourceLoadHandler::IsCollectionLoaded(const std::string& collection) const {
    return m_LoadedBundles.contains(collection);
}

std::vector<std::string> AssetBundleResourceLoadHandler::GetLoadedCollections() const {
    std::vector<std::string> names;
    for (const auto& [name, data] : m_LoadedBundles)
        names.push_back(name);
    return names;
}

// An empty text means either that the collection isn't loaded or that it was loaded with an empty
// tag.
std::string AssetBundleResourceLoadHandler::GetLoadedCollectionContextTag(
    const std::string& loadedCollection) const {
    const auto found = m_LoadedBundles.find(loadedCollection);
    return found != m_LoadedBundles.end() ? found->second.ContextTag : std::string();
}

bool AssetBundleResourceLoadHandler::CollectionIsAvailable(const std::string& collection) const {
    return m_AssetBundleLoader->IsAssetBundleAvailable(collection);
}

void AssetBundleResourceLoadHandler::UnloadAllWithTag(const std::string& contextTag) {
    // The names are a copy, so UnloadCollection can erase from the map during this walk.
    for (const std::string& name : GetLoadedCollections()) {
        if (GetLoadedCollectionContextTag(name) == contextTag) UnloadCollection(name, true);
    }
}

void AssetBundleResourceLoadHandler::UnloadCollection(
    const std::string& collection, bool unloadAllLoadedObjects) {
    const AssetBundleData* const data = Find(collection);
    if (!data) return;
    // This copy keeps the bundle alive past the erase, after which the data pointer is no longer
    // valid. Erasing first means that the map doesn't list a bundle while it is being closed.
    const std::shared_ptr<Engine::Bundle> bundle = data->Bundle;
    m_LoadedBundles.erase(collection);
    bundle->Unload(unloadAllLoadedObjects);
}

}
