#pragma once
#include "TVK/PersistentStorage/PersistentStorage.h"

namespace TVK {

/// Keeps everything in the device's preferences, one entry a key. Deleting all of it empties them, whoever
/// wrote there.
class PlayerPrefsPersistentStorage : public PersistentStorage {
protected:
    void Open() override {}
    float ReadFloat(std::string_view key, float defaultValue) const override;
    void WriteFloat(std::string_view key, float value) override;
    std::int32_t ReadInt(std::string_view key, std::int32_t defaultValue) const override;
    void WriteInt(std::string_view key, std::int32_t value) override;
    std::string ReadString(std::string_view key, std::string_view defaultValue) const override;
    void WriteString(std::string_view key, std::string_view value) override;
    bool Contains(std::string_view key) const override;
    void RemoveAll() override;
    void Remove(std::string_view key) override;
    void Flush() override;
};

// The consoles have nothing of their own to open.
class PS4PersistentStorage final : public PlayerPrefsPersistentStorage {};
class PS5PersistentStorage final : public PlayerPrefsPersistentStorage {};

}
