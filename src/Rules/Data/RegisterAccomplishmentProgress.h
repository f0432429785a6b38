#pragma once
#include "Rules/Data/PlayerTypes.h"
#include <string>
#include <string_view>

namespace VRN2 {

class GamePlayer;

/// Where the progress goes that a player's actions earn. Every player logic has one.
class IRegisterAccomplishmentProgress {
public:
    virtual ~IRegisterAccomplishmentProgress() = default;

    virtual void RegisterProgress(
        GamePlayer* player, EAccomplishmentType type, int progress, std::string_view worldCode) = 0;
    virtual int GetProgress(
        GamePlayer* player, EAccomplishmentType type, std::string_view worldCode) const = 0;
    /// Whether levels gained are shown.
    virtual bool PlayFeedback() const = 0;
    virtual void DeleteProgress(GamePlayer* player, EAccomplishmentType type, std::string_view worldCode) = 0;
};

/// For everybody whose progress nobody keeps.
class DontRegisterAccomplishmentProgress : public IRegisterAccomplishmentProgress {
public:
    void RegisterProgress(GamePlayer*, EAccomplishmentType, int, std::string_view) override {}
    int GetProgress(GamePlayer*, EAccomplishmentType, std::string_view) const override { return 0; }
    bool PlayFeedback() const override { return false; }
    void DeleteProgress(GamePlayer*, EAccomplishmentType, std::string_view) override {}
};

/// For the device's own player: kept on the device, by world and type.
class RegisterAccomplishmentProgressInPlayerPrefs : public IRegisterAccomplishmentProgress {
public:
    void RegisterProgress(
        GamePlayer*, EAccomplishmentType type, int progress, std::string_view worldCode) override;
    int GetProgress(GamePlayer*, EAccomplishmentType type, std::string_view worldCode) const override;
    bool PlayFeedback() const override { return true; }
    void DeleteProgress(GamePlayer*, EAccomplishmentType type, std::string_view worldCode) override;
};

/// For computer players in simulated games: counted in the player's statistics, whatever the world.
class RegisterAccomplishmentProgressInSimulationStats : public IRegisterAccomplishmentProgress {
public:
    void RegisterProgress(
        GamePlayer* player, EAccomplishmentType type, int progress, std::string_view worldCode) override;
    int GetProgress(GamePlayer* player, EAccomplishmentType type, std::string_view worldCode) const override;
    bool PlayFeedback() const override { return false; }
    void DeleteProgress(GamePlayer*, EAccomplishmentType, std::string_view) override {}
};

}
