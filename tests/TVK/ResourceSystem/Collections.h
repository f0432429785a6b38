/*
 * Packs names and bytes into bundles in memory, and writes such bundles into a temporary folder
 * with one subfolder for the platform, where a loader under test can find them.
 */
#pragma once
#include "Engine/Assets/Bundle.h"
#include "Engine/Device/Folders.h"
#include <initializer_list>
#include <string>
#include <utility>

using Assets = std::initializer_list<std::pair<std::string, std::string>>;

inline std::string Packed(Assets assets) {
    Engine::BundleWriter writer;
    for (const auto& [name, bytes] : assets)
        writer.Add(name, bytes);
    return writer.Finish();
}

/// A folder with the bundles of the platform "test".
class Collections {
public:
    // No ending is added to the name: "menus" becomes the file test/menus.
    void Add(const std::string& name, Assets assets) const {
        Engine::WriteFile(m_Folder.Path() / "test" / name, Packed(assets), Engine::WriteSafety::Quick);
    }
    const std::filesystem::path& Path() const { return m_Folder.Path(); }

private:
    Engine::Folders::Temporary m_Folder;
};
