/*
 * Points the program's static storage settings at an empty temporary folder for as long as the
 * object lives, then puts the former ones back. One function does both switches, so each kind of
 * storage is changed together with the others.
 */
#pragma once
#include "Engine/Device/Folders.h"
#include "Engine/Device/Preferences.h"
#include "TVK/FileSystem/FileSystem.h"
#include "TVK/PersistentStorage/PersistentStorage.h"

/// An empty place for all that the program stores, while it lives: files, preferences, and no storage
/// handler.
class TemporaryData {
public:
    // Members are set in the order of their declaration, so the old places are noted before Use
    // replaces them.
    TemporaryData()
        : m_Data(Engine::Folders::Data()), m_DataPath(TVK::FileSystem::Application::PersistentDataPath()) {
        Use(m_Folder.Path(), m_Folder.Path().string());
    }
    // Runs before m_Folder is destroyed, so nothing points into the folder when it goes.
    ~TemporaryData() { Use(m_Data, m_DataPath); }
    TemporaryData(const TemporaryData&) = delete;

    std::string Path(const std::string& file) const { return (m_Folder.Path() / file).string(); }

private:
    static void Use(const std::filesystem::path& data, const std::string& dataPath) {
        // Has to come before Reload, so that the preferences are read from the new folder.
        Engine::Folders::SetData(data);
        Engine::Preferences::Reload();
        TVK::FileSystem::Application::SetPersistentDataPath(dataPath);
        TVK::PersistentStorage::Reset();
    }

    Engine::Folders::Temporary m_Folder;
    std::filesystem::path m_Data;
    std::string m_DataPath;
};
