/*
 * Edits and queries the seat list in Players, where an entry's Type decides whether it counts as
 * used. RemovePlayer keeps the length of the list and leaves a free entry at its end, whereas
 * RemoveUnusedPlayerSlots shortens the list to the entries that RetrieveUsedPlayers copies out.
 * CheckIntegrity works on the same filtered copy, so free entries, which may all have empty ids
 * and colours, cause no clash.
 */
#include "Rules/Data/GameSetupParams.h"
#include "Engine/Core/Text.h"
#include "TVK/Debugging/M.h"
#include <algorithm>

namespace VRN2 {

void GameSetupParams::PlayerParams::Clear() {
    Type = EPlayerType::NONE;
    PlayerId.clear();
    PlayerName.clear();
    Colour.clear();
    VehicleId.clear();
    Alias.clear();
    PlayerAvatarProvider.reset();
}

void GameSetupParams::PlayerParams::Print() const {
    TVK::M::LogF("GameSetupParams", "[Id = {0}] [Name = {1}] [Type = {2}] [Colour = {3}] [Vehicle = {4}]",
        PlayerId, PlayerName, Engine::EnumName(Type), Colour, VehicleId);
}

void GameSetupParams::SwapPlayer(int a, int b) {
    // A bad seat makes at() throw std::out_of_range; a negative index turns into a huge
    // std::size_t and throws as well.
    std::swap(Players.at(static_cast<std::size_t>(a)), Players.at(static_cast<std::size_t>(b)));
}

void GameSetupParams::RemovePlayer(int index) {
    const auto removed = Players.begin() + index;
    // With seats A, B, C, D and index 1 this gives A, C, D, B, so the entry to clear is now the
    // last. The index must name an existing entry.
    std::rotate(removed, removed + 1, Players.end());
    Players.back().Clear();
}

std::vector<GameSetupParams::PlayerParams> GameSetupParams::RetrieveUsedPlayers() const {
    std::vector<PlayerParams> used;
    std::copy_if(Players.begin(), Players.end(), std::back_inserter(used),
        [](const PlayerParams& player) { return player.IsUsed(); });
    return used;
}

void GameSetupParams::RemoveUnusedPlayerSlots() {
    // Seat indices and pointers from GetFirstHuman that were taken before this no longer hold.
    Players = RetrieveUsedPlayers();
}

int GameSetupParams::GetNumPlayers() const {
    return static_cast<int>(std::count_if(
        Players.begin(), Players.end(), [](const PlayerParams& player) { return player.IsUsed(); }));
}

int GameSetupParams::GetNumPlayersOfType(EPlayerType type) const {
    return static_cast<int>(std::count_if(
        Players.begin(), Players.end(), [&](const PlayerParams& player) { return player.Type == type; }));
}

GameSetupParams::PlayerParams* GameSetupParams::GetFirstHuman() {
    const auto human = std::find_if(Players.begin(), Players.end(),
        [](const PlayerParams& player) { return player.Type == EPlayerType::HUMAN; });
    // Points into Players itself, so changes reach the set-up. After a swap or a removal it still
    // points at the same seat, which may then hold somebody else.
    return human != Players.end() ? &*human : nullptr;
}

bool GameSetupParams::CheckIntegrity() const {
    const std::vector<PlayerParams> used = RetrieveUsedPlayers();
    for (auto player = used.begin(); player != used.end(); ++player) {
        const auto clashes = [&](const PlayerParams& other) {
            return other.PlayerId == player->PlayerId || other.Colour == player->Colour;
        };
        // Starting behind the current player keeps it from clashing with itself and compares each
        // pair once. Two used players with empty colours do clash.
        if (std::any_of(std::next(player), used.end(), clashes)) return false;
    }
    return true;
}

std::string GameSetupParams::ToString() const {
    std::string text = Engine::Format("GameType: {0}\nLobbyType: {1}\nIsAutomatedGame: {2}\nWorld: {3}\n",
        GameType, Engine::EnumName(LobbyType), IsAutomatedGame, WorldCode);
    for (std::size_t i = 0; i < Players.size(); ++i) {
        const PlayerParams& player = Players[i];
        // Goes by the id, not by Type. The printed number stays the seat index, so skipped entries
        // leave gaps.
        if (player.PlayerId.empty()) continue;
        text += Engine::Format("Player {0}: [Id = {1}] [Name = {2}] [Type = {3}] [Colour = {4}] [Vehicle = "
                               "{5}] [AvatarProvider = {6}] "
                               "[Outfit = {7}] [Peg = {8}]\n",
            i, player.PlayerId, player.PlayerName, Engine::EnumName(player.Type), player.Colour,
            player.VehicleId,
            player.PlayerAvatarProvider ? player.PlayerAvatarProvider->AvatarId() : "(null)", player.OutfitId,
            player.PegBody);
    }
    return text;
}

}
