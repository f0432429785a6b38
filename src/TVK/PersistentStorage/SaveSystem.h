#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace TVK {

/// Keeps saved games in the place that the installed handler chooses. A game is saved under a name, and found
/// again by the path that a file of that name would have: data path, "/SaveGames/", name, ".vrn".
class SaveSystem {
public:
    virtual ~SaveSystem() = default;

    /// Replaces the handler before.
    static void Init(std::unique_ptr<SaveSystem> handler);

    /// Without a name it gets the date and time. Every failure reaches the caller.
    static void SaveGame(std::string_view serialized, const std::string& filenameWithoutExtension);
    static std::optional<std::string> LoadGame(const std::string& filePath);
    static void DeleteGame(const std::string& filePath);
    static bool HasValidAutoSave(const std::string& filePath);

protected:
    virtual void Open() {}
    virtual void Write(std::string_view serialized, const std::string& name) = 0;
    virtual std::optional<std::string> Read(const std::string& filePath) const = 0;
    virtual void Remove(const std::string& filePath) = 0;
    virtual bool Contains(const std::string& filePath) const = 0;

private:
    static SaveSystem& Current();
};

/// One file a game.
class FileSaveSystem final : public SaveSystem {
protected:
    void Write(std::string_view serialized, const std::string& name) override;
    std::optional<std::string> Read(
        const std::string& filePath) const override; ///< throws where there is no such file
    void Remove(const std::string& filePath) override;
    bool Contains(const std::string& filePath) const override;
};

/// Texts in the device's preferences, by the name of the file.
class PlayerPrefsSaveSystem final : public SaveSystem {
protected:
    void Write(std::string_view serialized, const std::string& name) override;
    std::optional<std::string> Read(const std::string& filePath) const override;
    void Remove(const std::string& filePath) override;
    bool Contains(const std::string& filePath) const override;
};

/// Texts in the storage of settings, by the name of the file.
class PersistentStorageSaveSystem final : public SaveSystem {
protected:
    void Write(std::string_view serialized, const std::string& name) override;
    std::optional<std::string> Read(const std::string& filePath) const override;
    void Remove(const std::string& filePath) override;
    bool Contains(const std::string& filePath) const override;
};

}
