/*
 * Runs the rules without network or screen, and plays whole games by itself. An action decided
 * here enters through Do, one from elsewhere through Receive; both end in Apply, which hands it to
 * the game, runs it and then collects its progress and analytics events. While it runs, the rules
 * call back through the game context into GameActionReceived and ExecuteConsequence. PlayOn
 * chooses the next action from the state of the player who has something to do, and Snapshot turns
 * the outcome into text that can be compared.
 */
#include "TestGame.h"
#include "Engine/Core/Json.h"
#include "Engine/Core/Random.h"
#include "Rules/Data/Action/AttributeActions.h"
#include "Rules/Data/Action/ForkActions.h"
#include "Rules/Data/Action/HouseActions.h"
#include "Rules/Data/Action/LifeActions.h"
#include "Rules/Data/Action/MapActions.h"
#include "Rules/Data/Action/SpecialSpinActions.h"
#include "Rules/Data/Action/SpinOffActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/FieldRules.h"
#include "Rules/Data/Import/Cards.h"
#include "Rules/Data/Import/House.h"
#include "Rules/Data/RegisterTypes.h"
#include "Rules/TestWorld.h"
#include "TVK/Analytics/AnalyticsEvent.h"

namespace VRN2 {

// The data store is made in the initializer list because the game context, a later member, already
// refers to it. Player 0 is the human and the others are AI, with ids "p0", "p1" and so on by
// seat.
TestGame::TestGame(int numPlayers) : dataStore(TestWorld::Make()) {
    RegisterRulesTypes();
    for (int i = 0; i < numPlayers; ++i) {
        game.Players().emplace_back("p" + std::to_string(i), "Name",
            i ? GamePlayer::EType::AI : GamePlayer::EType::HUMAN, "", "", nullptr, "", "", "", "");
    }
    game.SetWorldCode("CL");
    std::vector<std::int32_t> order;
    for (int i = 0; i < numPlayers; ++i)
        order.push_back(i);
    // The order of play starts out equal to the seats, so order index 1 means p1 until an action
    // determines another order.
    game.SetPlayOrder(order);
    game.SetCurrentPlayerOrderIndex(0);
}

// The game gets the action before it runs, and Register comes last because it walks the
// consequences, which for a decided action exist only once Do has run. Pass true for
// triggerConsequences where the action is decided here, and false where it already carries its
// consequences, as received and saved ones do.
void TestGame::Apply(const std::shared_ptr<GameAction>& action, bool triggerConsequences) {
    game.RegisterAction(action);
    action->Do(gc, triggerConsequences);
    Register(*action);
}

// Visits the action and then its consequences, depth first. Progress goes through m_Logic into the
// progress list, which keeps order and repeats, while events keeps each name once.
void TestGame::Register(GameAction& action) {
    action.RegisterAccomplishmentProgress(gc, m_Logic);
    if (const auto event = action.CreateAnalyticsEvent(gc)) events.insert(event->Name());
    for (const auto& consequence : action.Consequences())
        Register(*consequence);
}

// Answers the parser's fault or the rules' fault, or an empty string once the action has been
// applied.
std::string TestGame::Receive(const std::string& json) {
    std::shared_ptr<GameAction> action;
    std::string fault;
    if (!Engine::FromJson(json, action, &fault)) return fault;
    // Must come before Apply: it judges the action against the game as it stands, and a refused
    // action may not change anything.
    fault = FindFault(*action, game, *dataStore);
    // Not triggered again, since whoever decided the action sent its consequences along.
    if (fault.empty()) Apply(action, false);
    return fault;
}

EActionErrorCode TestGame::GameActionReceived(
    GameContext&, std::shared_ptr<GameAction> action, bool replicate) {
    // The replicate flag is passed on as triggerConsequences. This is a whole action of its own,
    // so it takes the full way through Apply.
    Apply(action, replicate);
    return EActionErrorCode::None;
}

EActionErrorCode TestGame::ExecuteConsequence(
    GameContext& gc, GameAction& consequence, bool triggerConsequences) {
    // Only runs the consequence. Apply registers it afterwards by walking down from the outer
    // action; registering it here as well would count its progress twice.
    consequence.Do(gc, triggerConsequences);
    return EActionErrorCode::None;
}

// Starts with the saved-game text and appends values read through the game's and the players'
// getters. Two snapshots are comparable only if both games use the same records, since jobs and
// houses are walked in the order of the data store.
std::string TestGame::Snapshot() const {
    std::string text = Engine::ToJson(game, Engine::SavedGameJson);
    // The line break keeps neighbouring values apart: 1 then 12 must not read like 11 then 2.
    const auto add = [&](const auto& value) { text += "\n" + Engine::ToJson(value, Engine::SettingsJson); };
    add(game.Rounds());
    add(game.CurrentPlayerOrderIndex());
    for (int i = 0; i < NUM_ATTRIBUTES; ++i)
        add(game.GetPlayerIndexHoldingToken(static_cast<EAttribute>(i)));
    for (const GamePlayer& player : game.Players()) {
        add(player.LogicState());
        add(player.SimStats());
    }
    // Lucky numbers and shuffled sale prices are asked for every job and house in the store, owned
    // or not, so that games which drew them differently are told apart before anyone uses them.
    for (const Job* job : dataStore->GetMetadataCollectionArray<Job>(EMetadataType::Job))
        add(game.GetLuckyNumber(*job));
    for (const House* house : dataStore->GetMetadataCollectionArray<House>(EMetadataType::House))
        add(game.GetShuffledSalePrices(*house));
    return text;
}

std::vector<std::string> TestGame::Problems() const {
    std::vector<std::string> problems = log.lines;
    // Leaves out the logger's notice about itself, which says nothing about the rules. The filter
    // works on a copy, so the captured log stays whole.
    std::erase_if(
        problems, [](const std::string& line) { return line.find("Logger not initialized") != line.npos; });
    return problems;
}

// Lists only the direct consequences, not those nested deeper nor the delayed ones. A start that
// pays three players and begins a turn gives "CB CB CB ST", and an action without consequences
// gives an empty string.
std::string Codes(const GameAction& action) {
    std::string codes;
    for (const auto& consequence : action.Consequences())
        codes += (codes.empty() ? "" : " ") + consequence->Type();
    return codes;
}

// Takes one step: finds a player who is not idle and runs one action that fits that player's
// state. Random numbers come from the shared engine generator, so the same seed repeats the same
// game.
bool PlayOn(TestGame& test) {
    Game& game = test.game;
    const GameHistory& history = game.GetGameHistory();
    if (game.HasGameFinished()) return false;
    GamePlayer* player = nullptr;
    // The loop doesn't stop at a match, so if several players were waiting, the one in the highest
    // seat would act.
    for (GamePlayer& candidate : game.Players()) {
        if (candidate.LogicState() != "IdleState") player = &candidate;
    }
    if (!player) throw std::runtime_error("Nobody has anything to do");

    const std::string pid = player->PlayerId();
    // The upper bound is excluded: spin is 1 to 10, as 11 would be refused on receipt, and side is
    // 0 or 1. Both are drawn on each step, needed or not.
    const int spin = Engine::Random::Range(1, 11), side = Engine::Random::Range(0, 2);
    const auto at = static_cast<std::size_t>(side);
    const EState state = *Engine::EnumFromName<EState>(player->LogicState());
    // Makes a detour to the map in about one of ten steps where the state allows it. From the map
    // itself it is left out, as the cases below zoom or return.
    if (ActionSetPlayerState::ShouldShowMapButton(state) && state != EState::MapState &&
        Engine::Random::Range(0, 10) == 0) {
        test.Do<ActionViewMap>(pid);
        return true;
    }
    switch (state) {
    case EState::SpinToMoveState:
        test.Do<ActionSpinToMove>(pid, spin);
        break;
    case EState::SpinToWinState:
        test.Do<ActionSpinRedBlack>(pid, spin);
        break;
    case EState::FateSpinState:
        test.Do<ActionFateSpin>(pid, spin);
        break;
    case EState::SpinRetirementState:
        test.Do<ActionSpinRetirement>(pid, spin);
        break;
    case EState::MultiplePlayersSpinState:
        // The result has to name the start that it answers, so the id is taken from the history.
        test.Do<ActionMultiplePlayersSpinResult>(pid, history.FindAction("MPSS")->ActionId(), spin);
        break;
    case EState::PickForkChoiceState: {
        const auto& choices = history.FindLast<ActionDetermineForkChoices>()->Choices();
        test.Do<ActionPickForkChoice>(pid, choices.at(at)->UniqueId);
        break;
    }
    case EState::PickJobState:
        // Id and index must describe the same choice, so both come from the one draw.
        test.Do<ActionPickJob>(
            pid, history.FindLast<ActionDetermineJobChoices>()->Jobs()[at]->UniqueId, side);
        break;
    case EState::PickActionCardState: {
        const ActionCard* card = history.FindLast<ActionDetermineActionCardChoices>()->Cards()[at];
        test.Do<ActionPickActionCard>(pid, card->UniqueId, side);
        break;
    }
    case EState::PickBucketListCardState: {
        const auto& card = history.FindLast<ActionDetermineBucketListCardChoices>()->Cards()[at];
        test.Do<ActionPickBucketListCard>(pid, card->UniqueId);
        break;
    }
    case EState::PickOpponentState: {
        const int opponent = (game.GetGamePlayerIndexForId(pid) + 1 + side) % game.NumPlayers();
        test.Do<ActionPickOpponent>(pid, game.GetGamePlayerFromIdx(opponent)->PlayerId());
        break;
    }
    case EState::PickFamilyMemberState:
        test.Do<ActionPickFamilyMember>(pid, static_cast<EFamilyMember>(side));
        break;
    case EState::PickSpouseState:
        test.Do<ActionPickSpouse>(pid, static_cast<EGender>(side));
        break;
    case EState::PickJobOrRaiseState:
        test.Do<ActionPickJobOrRaise>(pid, side, static_cast<EJobUpgrade>(side));
        break;
    case EState::PickRetirementOptionState:
        test.Do<ActionPickRetirementOption>(pid, static_cast<ERetirementState>(side));
        break;
    case EState::PickHouseActionState: {
        // Without a house only choice 0 is taken, because the other one could lead to a sale with
        // nothing to sell.
        const int action = player->HouseIds().empty() ? 0 : side;
        test.Do<ActionPickHouseAction>(pid, action, static_cast<EHouseAction>(action));
        break;
    }
    case EState::PickHouseState: {
        const House* house = history.FindLast<ActionDetermineHouseChoices>()->Houses()[at];
        // Reuses the spin as a one in ten chance to answer with an empty choice instead of a
        // house.
        test.Do<ActionPickHouse>(pid, spin == 1 ? std::string() : house->UniqueId);
        break;
    }
    case EState::PickHouseSellState:
        // Relies on this state being reached only by a player who owns a house, since front()
        // needs one.
        test.Do<ActionPickHouseSell>(
            pid, player->HouseIds().front(), ActionSellHouse::EReason::PlayerInitiated);
        break;
    case EState::ConfirmEndGameHouseSaleState:
        test.Do<ActionPickHouseSell>(pid, player->HouseIds().front(), ActionSellHouse::EReason::GameEnd);
        break;
    case EState::PickHouseSaleEnvelopeState: {
        // If an earlier envelope action is found, this pick continues its house and its list.
        // Otherwise it is the first pick, and the house comes from the sale that was chosen last.
        const auto* last = history.FindLast<ActionPickHouseSaleEnvelope>("PHS");
        const std::string house = last ? last->HouseId() : history.FindLast<ActionPickHouseSell>()->Choice();
        auto picked = last ? last->PickedEnvelopeValues() : std::vector<std::int32_t>();
        const auto& prices =
            game.GetShuffledSalePrices(*test.dataStore->GetMetadata<House>(EMetadataType::House, house));
        // Each action carries all values picked so far plus one more. After three picks a, b, c
        // the fourth action sends a, b, c, c: repeating the last value confirms it instead of
        // opening another envelope.
        const bool mustConfirm = picked.size() == 3;
        picked.push_back(
            mustConfirm ? picked.back() : prices.at(static_cast<std::size_t>(Engine::Random::Range(0, 6))));
        test.Do<ActionPickHouseSaleEnvelope>(pid, house, picked);
        break;
    }
    case EState::PickNumberOfLoansToRepayState:
        // One or two loans if there are several, otherwise one, so a debtor never repays more than
        // it owes.
        test.Do<ActionRepayLoans>(
            pid, player->NumLoans() > 1 ? 1 + side : 1, ActionRepayLoans::EReason::ActionCard);
        break;
    case EState::CollectRetirementBonusState:
        // The amount is read back from the action that determined it, as a figure made up here
        // would not match the bonus.
        test.Do<ActionCollectBank>(pid, history.FindLast<ActionDetermineRetirementBonus>()->RetirementBonus(),
            ActionCollectBank::EReason::RetirementBonus, true);
        break;
    case EState::CollectTileBonusState:
        test.Do<ActionCollectBank>(pid, 40, ActionCollectBank::EReason::BonusMoneySpace, true);
        break;
    case EState::CollectBonusTokenState:
        test.Do<ActionCollectBonusToken>(pid, history.FindLast<ActionGainAttribute>()->Attribute());
        break;
    case EState::CollectTaxesState:
        test.Do<ActionPayTaxes>(pid);
        break;
    case EState::CollectLoanState:
        test.Do<ActionTakeLoan>(pid);
        break;
    case EState::MapState:
        if (side) {
            test.Do<ActionMapZoom>(pid);
        } else {
            test.Do<ActionReturnFromMap>(pid);
        }
        break;
    case EState::MapZoomState:
        test.Do<ActionMapUnzoom>(pid);
        break;
    default:
        // A state without a case stops the test at once; returning true would let the caller go
        // round without the game moving on.
        throw std::runtime_error("There is nothing to do in " + player->LogicState());
    }
    return true;
}

}
