/*
 * Loads the record from its file in Open and writes it back whole in Flush.
 */
#include "TVK/PersistentStorage/FilePersistentStorage.h"
#include "Engine/Core/Log.h"
#include "TVK/FileSystem/FileSystem.h"

namespace TVK {

namespace File = FileSystem::File;

namespace {

/// The next free name, so that earlier backups stay.
std::string BackupOf(const std::string& path) {
    // For "save.dat" this tries "save.datbackup", then "save.datbackup2", and so on.
    std::string backup = path + "backup";
    for (int number = 2; File::Exists(backup); ++number)
        backup = path + "backup" + std::to_string(number);
    return backup;
}

}

void FilePersistentStorage::Open() {
    // Cleared first, so a missing or unreadable file leaves an empty record.
    m_SaveData = {};
    if (!File::Exists(m_TargetLocation)) return;
    try {
        m_SaveData = m_Serializer->Deserialize(File::ReadAllBytes(m_TargetLocation));
    } catch (const std::exception& failure) {
        const std::string backup = BackupOf(m_TargetLocation);
        Engine::LogError("FilePersistentStorage: couldn't deserialize Save at " + m_TargetLocation +
            ". Backing up corrupt file to " + backup + ". Exception was " + failure.what());
        // Moving the file away keeps the next Flush from writing over what couldn't be read.
        File::Move(m_TargetLocation, backup);
    }
}

void FilePersistentStorage::Flush() {
    File::WriteAllBytes(m_TargetLocation, m_Serializer->Serialize(m_SaveData));
}

}
