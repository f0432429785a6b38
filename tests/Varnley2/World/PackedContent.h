/*
 * Loads the content on the first call and hands the same store to all later callers.
 */
#pragma once
#include "Rules/Data/RegisterTypes.h"
#include "Rules/Data/VRNDataStore.h"
#include "TVK/ResourceSystem/ResourceSystem.h"
#include "TVK/ResourceSystem/ResourceSystemSettings.h"

/// The content as the game gets it, loaded once.
inline const VRN2::VRNDataStore& PackedContent() {
    // Types are registered and the resource system started before Load runs. The store is never
    // deleted, so references to it stay valid.
    static const auto* content = [] {
        VRN2::RegisterRulesTypes();
        TVK::ResourceSystem::Init(
            TVK::ResourceSystemSettings().GetDefaultAssetBundleResourceLoadHandler(nullptr, true));
        auto* loaded = new VRN2::VRNDataStore;
        loaded->Load();
        return loaded;
    }();
    return *content;
}
