/*
 * Sorts actions into named groups and entries, so that the statistics can count them and the story
 * can put them into words. GetPick tries the action classes one by one and returns at the first
 * that fits.
 */
#include "Picks.h"
#include "Rules/Data/Action/ForkActions.h"
#include "Rules/Data/Action/HouseActions.h"
#include "Rules/Data/Action/LifeActions.h"
#include "Rules/Data/Action/MoveActions.h"
#include "Rules/Data/Import/Cards.h"
#include "Rules/Data/Import/House.h"
#include "Rules/Data/VRNDataStore.h"

using namespace VRN2;
using Engine::EnumName;

std::optional<Pick> GetPick(const GameAction& action, const GameContext& gc) {
    // GameReport::Tell compares with the name "Tiles" to leave these out of its "picks" sentences,
    // so the two must change together.
    if (const auto* move = dynamic_cast<const ActionMove*>(&action))
        return Pick{"Tiles", EnumName(move->TileLanded())};
    // The fork, the job and the card are read directly, so these actions must have them set by
    // now.
    if (const auto* road = dynamic_cast<const ActionPickForkChoice*>(&action))
        return Pick{"Roads", EnumName(road->Fork()->Section)};
    if (const auto* job = dynamic_cast<const ActionPickJob*>(&action))
        return Pick{"Jobs", job->PickedJob()->JobName};
    if (const auto* raise = dynamic_cast<const ActionPickJobOrRaise*>(&action))
        return Pick{"Job spaces", EnumName(raise->Choice())};
    if (const auto* card = dynamic_cast<const ActionPickActionCard*>(&action))
        return Pick{"Action cards", EnumName(card->Card()->ActionCardType)};
    if (const auto* trade = dynamic_cast<const ActionPickHouseAction*>(&action))
        return Pick{"House spaces", EnumName(trade->Action())};
    if (const auto* house = dynamic_cast<const ActionPickHouse*>(&action)) {
        // A house action can come without a house; it still counts, under "none".
        return Pick{"Houses bought", house->HouseChoice() ? house->HouseChoice()->GetHouseName(gc) : "none"};
    }
    if (const auto* family = dynamic_cast<const ActionPickFamilyMember*>(&action))
        return Pick{"Family", EnumName(family->Choice())};
    if (const auto* retirement = dynamic_cast<const ActionPickRetirementOption*>(&action))
        return Pick{"Retirement", EnumName(retirement->Choice())};
    // Statistics skips such actions, while the story falls back to their own text.
    return std::nullopt;
}
