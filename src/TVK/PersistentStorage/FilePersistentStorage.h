#pragma once
#include "TVK/PersistentStorage/CustomPersistentStorage.h"

namespace TVK {

/// Keeps the record in one file, read at the start and written by each save. A file that can't be read is
/// renamed.
class FilePersistentStorage : public CustomPersistentStorage {
public:
    FilePersistentStorage(std::string targetLocation, SerializerOf<SaveData> serializer)
        : CustomPersistentStorage(std::move(serializer)), m_TargetLocation(std::move(targetLocation)) {}

protected:
    void Open() override;
    void Flush() override;

private:
    std::string m_TargetLocation;
};

}
