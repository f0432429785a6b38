#pragma once
#include "Rules/Data/RegisterAccomplishmentProgress.h"
#include <memory>
#include <string>

namespace VRN2 {

/// The user of this device: its names, and its progress over all games.
class User {
public:
    static constexpr const char* ALIAS_KEY = "aliasforapplearcade";

    /// Where names come from that the device doesn't hold yet.
    class INames {
    public:
        virtual ~INames() = default;
        virtual std::string GetPlatformName() = 0; ///< as the platform knows the user; may be empty
        virtual std::string GetRandomUniqueName() = 0;
        virtual void UpdateDisplayName(const std::string& name) = 0; ///< tells the online services
    };

    User()
        : m_AccomplishmentProgressHandler(std::make_unique<RegisterAccomplishmentProgressInPlayerPrefs>()) {}

    /// Before anybody asks for a name.
    static void SetNames(std::unique_ptr<INames> names);
    static void SetSaveSlot(int slot);

    static std::string GetDisplayName();
    /// Also says whether the platform's name can't be shown and nothing else was there.
    static std::string GetDisplayName(bool& invalidName);
    static std::string GetAlias();

    int GetProgressForAccomplishment(EAccomplishmentType type, std::string_view worldCode) const;
    void DeleteProgressForAccomplishment(EAccomplishmentType type, std::string_view worldCode);

private:
    std::unique_ptr<IRegisterAccomplishmentProgress> m_AccomplishmentProgressHandler;
};

}
