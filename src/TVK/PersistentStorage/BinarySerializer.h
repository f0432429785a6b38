#pragma once
#include "TVK/PersistentStorage/CustomPersistentStorage.h"

namespace TVK {

/// Writes and reads the storage's record as a stream of the binary remoting format [MS-NRBF]. It knows this
/// one record: a stream that holds anything else is refused, and no class is ever chosen by what a stream
/// says.
class BinarySerializer final : public Serializer<CustomPersistentStorage::SaveData> {
public:
    std::string Serialize(const CustomPersistentStorage::SaveData& data) const override;
    CustomPersistentStorage::SaveData Deserialize(std::string_view data) const override;
};

}
