#pragma once
#include "TVK/PersistentStorage/CustomPersistentStorage.h"

namespace TVK {

/// Keeps a record for each save slot of each player; one slot is in use at a time.
class SlottedPersistentStorage : public CustomPersistentStorage {
public:
    static constexpr std::size_t MAX_LEN = 50; ///< of a player's id in the key of a slot

    virtual void SetSlot(int slot, std::string_view playerId);
    void DeleteSlot(); ///< empties the slot in use

    std::vector<std::string> GetIntKeys() const;
    std::vector<std::string> GetFloatKeys() const;
    std::vector<std::string> GetStringKeys() const;

protected:
    using CustomPersistentStorage::CustomPersistentStorage;
    void Open() override { m_SaveData = {}; }

    std::string m_SaveSlot; ///< such as "abc_slot_2"
};

/// Keeps each slot as one text in the device's preferences.
class PlayerPrefsSlottedPersistentStorage : public SlottedPersistentStorage {
public:
    explicit PlayerPrefsSlottedPersistentStorage(SerializerOf<SaveData> serializer)
        : SlottedPersistentStorage(std::move(serializer)) {}

    void SetSlot(int slot, std::string_view playerId) override;

protected:
    void Flush() override;
};

}
