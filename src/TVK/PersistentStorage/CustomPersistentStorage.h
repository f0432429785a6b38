/*
 * Declares a storage that works on a record in memory and leaves it to subclasses how that record
 * is loaded and stored. A subclass passes in the serializer, fills m_SaveData in Open and turns it
 * into bytes in Flush.
 */
#pragma once
#include "TVK/PersistentStorage/PersistentStorage.h"
#include "TVK/PersistentStorage/Serializer.h"

namespace TVK {

/// Keeps everything in one record in memory, which goes through a serializer to wherever it is kept.
class CustomPersistentStorage : public PersistentStorage {
public:
    /// One key can hold a value of each kind.
    struct SaveData {
        Engine::OrderedMap<std::string, std::int32_t> Ints;
        Engine::OrderedMap<std::string, float> Floats;
        Engine::OrderedMap<std::string, std::string> Strings;

        static void Describe(Engine::TypeBuilder<SaveData>& type);
        bool operator==(const SaveData&) const = default;
    };

protected:
    explicit CustomPersistentStorage(SerializerOf<SaveData> serializer)
        : m_Serializer(std::move(serializer)) {}

    float ReadFloat(std::string_view key, float defaultValue) const override;
    void WriteFloat(std::string_view key, float value) override;
    std::int32_t ReadInt(std::string_view key, std::int32_t defaultValue) const override;
    void WriteInt(std::string_view key, std::int32_t value) override;
    std::string ReadString(std::string_view key, std::string_view defaultValue) const override;
    void WriteString(std::string_view key, std::string_view value) override;
    bool Contains(std::string_view key) const override;
    void RemoveAll() override;
    void Remove(std::string_view key) override;

    // Holds the current values, including those set since the last flush.
    SaveData m_SaveData;
    // The methods of this class don't use it; it is here for the Open and Flush of subclasses.
    SerializerOf<SaveData> m_Serializer;
};

}
