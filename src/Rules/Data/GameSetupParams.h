#pragma once
#include "Rules/Data/PlayerTypes.h"
#include "TVK/Avatar/AvatarProvider.h"
#include <memory>
#include <string>
#include <vector>

namespace VRN2 {

/// The set-up of a game that is about to start, filled in by the menus or by an online lobby.
class GameSetupParams {
public:
    enum class ELOBBYTYPE {
        SP,        ///< one player
        PNP,       ///< several players on one device
        MP,        ///< online
        MP_FRIENDS ///< online with friends
    };

    struct PlayerParams {
        EPlayerType Type = EPlayerType::NONE; ///< NONE: the entry is not in use
        std::string PlayerId;
        std::string PlayerName;
        std::string Colour;
        std::string VehicleId;
        std::string AvatarId;
        std::shared_ptr<TVK::AvatarProvider> PlayerAvatarProvider;
        std::string OutfitId;
        std::string PegBody;
        std::string PlayerPlatform;
        std::string Alias;

        bool IsUsed() const { return Type != EPlayerType::NONE; }
        /// Outfit, peg, platform and avatar id stay.
        void Clear();
        void Print() const;
    };

    std::string GameType;    ///< the name of a Game::EType
    std::string GameFlavour; ///< the name of a Game::EFlavour
    ELOBBYTYPE LobbyType = ELOBBYTYPE::SP;
    bool PROTOTYPE_AllowNegativeScores = false;
    bool PROTOTYPE_FullyRandomAI = false;
    bool PROTOTYPE_ShowFeedback = true;
    bool PROTOTYPE_AlwaysDisplayFinalScore = false;
    bool PROTOTYPE_IsSimulation = false;
    bool IsAutomatedGame = false;
    std::string WorldCode;
    std::vector<PlayerParams> Players = std::vector<PlayerParams>(4); ///< in seat order

    void SwapPlayer(int a, int b);
    /// Those behind it move up; the last entry becomes free.
    void RemovePlayer(int index);
    std::vector<PlayerParams> RetrieveUsedPlayers() const;
    void RemoveUnusedPlayerSlots();
    int GetNumPlayers() const;
    int GetNumPlayersOfType(EPlayerType type) const;
    PlayerParams* GetFirstHuman();
    /// No two players share an id or a colour.
    bool CheckIntegrity() const;
    std::string ToString() const;
};

}
