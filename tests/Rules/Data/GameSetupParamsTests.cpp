/*
 * Checks how the entries of a game setup are removed, swapped and compared, using four players
 * with ids A to D of whom C is the human.
 */
#include "Rules/Data/GameSetupParams.h"
#include <gtest/gtest.h>

using namespace VRN2;

namespace {

GameSetupParams FourPlayers() {
    GameSetupParams setup;
    for (std::size_t i = 0; i < 4; ++i) {
        GameSetupParams::PlayerParams& player = setup.Players[i];
        player.Type = i == 2 ? EPlayerType::HUMAN : EPlayerType::AI;
        player.PlayerId = std::string(1, static_cast<char>('A' + i));
        player.Colour = "colour_" + std::to_string(i);
        player.OutfitId = "outfit_" + std::to_string(i);
    }
    return setup;
}

std::string Ids(const std::vector<GameSetupParams::PlayerParams>& players) {
    std::string ids;
    for (const auto& player : players)
        ids += player.PlayerId.empty() ? "-" : player.PlayerId;
    return ids;
}

}

TEST(GameSetupParams, ARemovedPlayerLeavesAFreeEntryAtTheEnd) {
    GameSetupParams setup = FourPlayers();
    // The later players move up and the freed entry goes last, still with the looks it had: ABCD
    // becomes ACD and a free entry.
    setup.RemovePlayer(1);
    EXPECT_EQ(Ids(setup.Players), "ACD-");
    EXPECT_EQ(setup.Players[3].OutfitId, "outfit_1") << "looks stay with the entry";
    EXPECT_EQ(setup.GetNumPlayers(), 3);
    // Puts the free entry first, which shows that used players are picked by their entry's state
    // and not by position.
    setup.SwapPlayer(0, 3);
    EXPECT_EQ(Ids(setup.RetrieveUsedPlayers()), "CDA");
    EXPECT_EQ(setup.GetFirstHuman()->PlayerId, "C");
    setup.RemoveUnusedPlayerSlots();
    EXPECT_EQ(setup.Players.size(), 3u);
}

TEST(GameSetupParams, PlayersDifferInIdAndColour) {
    GameSetupParams setup = FourPlayers();
    EXPECT_TRUE(setup.CheckIntegrity());
    setup.Players[3].Colour = setup.Players[0].Colour;
    EXPECT_FALSE(setup.CheckIntegrity());
    // An entry of type NONE takes no part in the comparison, so its clashing colour no longer
    // matters.
    setup.Players[3].Type = EPlayerType::NONE;
    EXPECT_TRUE(setup.CheckIntegrity());
    setup.Players[1].PlayerId = "A";
    EXPECT_FALSE(setup.CheckIntegrity());
}
