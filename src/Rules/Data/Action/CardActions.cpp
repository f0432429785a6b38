/*
 * Draws two cards for a player and later plays the picked one, for action cards and for
 * bucket-list cards. The drawing actions store what was drawn and ask for a picking state; the
 * picking actions look the card up by its id, set the player idle and turn the card into follow-up
 * actions. Random draws and new consequences happen only when triggerConsequences is true;
 * otherwise Do works from the fields that the action already holds. GameAction::Do comes last in
 * each Do, because it numbers the action and runs the consequences, and AddConsequence refuses
 * more after that.
 */
#include "Rules/Data/Action/CardActions.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Action/AttributeActions.h"
#include "Rules/Data/Action/DrawTwo.h"
#include "Rules/Data/Action/HouseActions.h"
#include "Rules/Data/Action/KnownRecord.h"
#include "Rules/Data/Action/LifeActions.h"
#include "Rules/Data/Action/MoneyActions.h"
#include "Rules/Data/Action/SpecialSpinActions.h"
#include "Rules/Data/Action/SpinOffActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/DeckBuilder.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/Cards.h"
#include "Rules/GameLogic/GameContext.h"
#include "TVK/Analytics/AnalyticsEvent.h"
#include <cstdlib>

namespace VRN2 {

using Engine::EnumName;
using Engine::Format;

void ActionPickChoice::Describe(Engine::TypeBuilder<ActionPickChoice>& type) {
    // No type code is set here: this base has no TYPE_ID, so each kind derived from it adds its
    // own through DescribeAction.
    type.Namespace("VRN2.Data.Action").Base<GameAction>();
}

std::string ActionPickChoice::ToString() const {
    return Format("Player {0} chose: {1}", pid, m_ChoiceId);
}

void ActionDetermineActionCardChoices::Describe(Engine::TypeBuilder<ActionDetermineActionCardChoices>& type) {
    // Only the ids are described, because Do finds the pointers in m_Cards again from them. An
    // empty id is allowed: both stay empty when the deck had no card.
    DescribeAction(type).WrittenField("m_CardIds", &ActionDetermineActionCardChoices::m_CardIds,
        RecordId(EMetadataType::ActionCard, ENone::Allowed));
}

bool ActionDetermineActionCardChoices::HasAttributeGainCards() const {
    // An entry is null before Do has run, or when the lookup of its id found nothing.
    return std::any_of(m_Cards.begin(), m_Cards.end(),
        [](const ActionCard* card) { return card && card->IsAttributeGainCard(); });
}

std::string ActionDetermineActionCardChoices::ToString() const {
    return Format("Player {0} has drawn action cards: {1} and {2}", pid, m_CardIds[0], m_CardIds[1]);
}

void ActionDetermineActionCardChoices::Do(GameContext& gc, bool triggerConsequences) {
    GamePlayer& player = GetPlayer(gc);
    const VRNDataStore& dataStore = gc.GetDataStore();
    if (triggerConsequences) {
        // The deck depends on the player and the state of the game, so it is built only for a new
        // draw. A repeated run must not build it again, or it could arrive at other cards than
        // those stored.
        const auto deck = DeckBuilder::BuildActionCardDeck(gc, player);
        if (deck.empty()) {
            EndTurnBecause("there is no action card for this place");
        } else {
            std::vector<float> weights;
            // Without a table the weights stay empty, which DrawTwo accepts. Otherwise they must
            // run parallel to the deck, since DrawTwo removes the first card and its weight at the
            // same index.
            if (const CardWeights* table = dataStore.GetCardWeights()) {
                weights = table->GetWeightsForCards(deck, player.CurrentBoardLocation().section);
            }
            // This is a preference and not a guarantee: if each remaining card excludes the first
            // one, DrawTwo offers one of them all the same. A deck of a single card gives that
            // card twice.
            const auto goTogether = [](const ActionCard* a, const ActionCard* b) {
                return !DeckBuilder::ContainsMutuallyExclusiveCards({a, b});
            };
            const auto [first, second] = DrawTwo(deck, weights, goTogether);
            m_CardIds = {first->UniqueId, second->UniqueId};
            Then<ActionSetPlayerState>(pid, EState::PickActionCardState);
        }
    }
    // Runs in both modes, so that the pointers and the player's record of drawn cards are also
    // restored from stored ids. If both ids name the same card, it is reported twice.
    for (std::size_t i = 0; i < m_Cards.size(); ++i) {
        m_Cards[i] = dataStore.GetMetadata<ActionCard>(EMetadataType::ActionCard, m_CardIds[i]);
        if (m_Cards[i]) player.ReportActionCardDrawn(m_Cards[i]->ActionCardType);
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionPickActionCard::Describe(Engine::TypeBuilder<ActionPickActionCard>& type) {
    DescribeAction<ActionPickChoice>(type);
    type.WrittenField("m_ChoiceId", &ActionPickActionCard::m_ChoiceId, RecordId(EMetadataType::ActionCard));
    type.WrittenField("m_ChoiceIdx", &ActionPickActionCard::m_ChoiceIdx, ChoiceOfTwo());
}

void ActionPickActionCard::Do(GameContext& gc, bool triggerConsequences) {
    // The player leaves the picking state before the consequences run. Done after GameAction::Do,
    // this could undo a state that a consequence has just set, such as PickOpponentState.
    GetPlayer(gc).SetIdle();
    m_Choice = gc.GetDataStore().GetMetadata<ActionCard>(EMetadataType::ActionCard, m_ChoiceId);
    if (triggerConsequences) {
        if (m_Choice) {
            Play(gc);
        } else {
            EndTurnBecause("the content has no card " + m_ChoiceId);
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

// Turns the type of the card into exactly one consequence, added before GameAction::Do runs it. Do
// must have set m_Choice to a card first, as it is dereferenced without a check.
void ActionPickActionCard::Play(GameContext& gc) {
    const EActionCardType type = m_Choice->ActionCardType;
    std::vector<std::string> all, others;
    for (const GamePlayer& player : gc.GetGameData().Players()) {
        all.push_back(player.PlayerId());
        if (player.PlayerId() != pid) others.push_back(player.PlayerId());
    }

    switch (type) {
    case EActionCardType::AllPlayersSpin:
        return Then<ActionMultiplePlayersSpinStart>(pid, all);
    case EActionCardType::PickOpponent:
        // The number of opponents decides: with none the turn ends, with one there is nothing to
        // ask and that player is picked at once, and from two on the player has to choose.
        if (others.empty()) return EndTurnBecause("there is no opponent");
        if (others.size() == 1) return Then<ActionPickOpponent>(pid, others.front());
        return Then<ActionSetPlayerState>(pid, EState::PickOpponentState);
    case EActionCardType::RedBlack:
        return Then<ActionSpinToWin>(pid, ActionSpinToWin::EReason::ActionCard);
    case EActionCardType::InvestWealth:
    case EActionCardType::InvestKnowledge:
    case EActionCardType::InvestHappiness:
        return Then<ActionInvestAttribute>(
            pid, m_Choice->Attribute, ActionInvestAttribute::EReason::ActionCard);
    case EActionCardType::CollectWealth:
    case EActionCardType::CollectKnowledge:
    case EActionCardType::CollectHappiness:
        return Then<ActionCollectAttribute>(pid, m_Choice->Attribute);
    case EActionCardType::RepayLoan:
        // Exactly one loan is repaid without a question. Any other number, zero included, leads to
        // the state in which the player picks how many.
        if (GetPlayer(gc).NumLoans() != 1) {
            return Then<ActionSetPlayerState>(pid, EState::PickNumberOfLoansToRepayState);
        }
        return Then<ActionRepayLoans>(pid, 1, ActionRepayLoans::EReason::ActionCard);
    case EActionCardType::SellHouse:
        return Then<ActionPickHouseAction>(pid, m_ChoiceIdx, EHouseAction::Sell);
    case EActionCardType::MarriageSecondChance:
        return Then<ActionSetPlayerState>(pid, EState::PickSpouseState);
    case EActionCardType::CollegeSecondChance:
    case EActionCardType::MasterSecondChance: {
        // The reward is looked up under the name of the card type, so renaming the enumerator
        // changes the key. The sign is dropped because ActionPayBank is given an amount to pay:
        // both -50 and 50 become a tuition of 50.
        const int tuition = std::abs(GetReward(gc, "ActionCard", EnumName(type)).money);
        const auto reason = type == EActionCardType::MasterSecondChance
            ? ActionGraduate::EReason::MasterSecondChance
            : ActionGraduate::EReason::CollegeSecondChance;
        // Graduation is handed over as a waiting action of the payment instead of a second
        // consequence, which ties it to the payment.
        return Then<ActionPayBank>(
            pid, tuition, ActionPayBank::EReason::CollegeTuition, Later<ActionGraduate>(pid, reason));
    }
    // A card type without a case above still ends the turn, so that the game does not wait for a
    // player who has been set idle.
    default:
        Then<ActionEndTurn>(pid);
    }
}

// Needs Do to have run, since that sets m_Choice. There is no event for a card that the content
// lacks.
std::unique_ptr<TVK::AnalyticsEvent> ActionPickActionCard::CreateAnalyticsEvent(GameContext&) {
    return m_Choice ? Event("ActionCardSelected", "Card", EnumName(m_Choice->ActionCardType)) : nullptr;
}

void ActionDetermineBucketListCardChoices::Describe(
    Engine::TypeBuilder<ActionDetermineBucketListCardChoices>& type) {
    DescribeAction(type).WrittenField("m_Cards", &ActionDetermineBucketListCardChoices::m_Cards,
        KnownRecord<BucketListCard>(EMetadataType::BucketListCard, ENone::Allowed));
}

std::string ActionDetermineBucketListCardChoices::ToString() const {
    // Both cards are null before the draw and when there was no card to draw, hence the empty
    // text.
    const auto id = [](const auto& card) { return card ? card->UniqueId : std::string(); };
    return Format("Player {0} picked bucket list cards: {1} and {2}", pid, id(m_Cards[0]), id(m_Cards[1]));
}

void ActionDetermineBucketListCardChoices::Do(GameContext& gc, bool triggerConsequences) {
    if (triggerConsequences) {
        const auto cards =
            gc.GetDataStore().GetMetadataCollectionArray<BucketListCard>(EMetadataType::BucketListCard);
        if (cards.empty()) {
            EndTurnBecause("there is no bucket-list card");
        } else {
            // Cards for different attributes are preferred. If all the others share the attribute
            // of the first, DrawTwo falls back to any of them.
            const auto differ = [](const BucketListCard* a, const BucketListCard* b) {
                return a->Attribute != b->Attribute;
            };
            const auto [first, second] = DrawTwo(cards, {}, differ);
            // The action keeps its own copies, so a later run needs no lookup in the content. With
            // a single card in the content, both entries are separate copies of it.
            m_Cards = {std::make_shared<BucketListCard>(*first), std::make_shared<BucketListCard>(*second)};
            Then<ActionSetPlayerState>(pid, EState::PickBucketListCardState);
        }
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionPickBucketListCard::Describe(Engine::TypeBuilder<ActionPickBucketListCard>& type) {
    DescribeAction<ActionPickChoice>(type).WrittenField(
        "m_ChoiceId", &ActionPickBucketListCard::m_ChoiceId, RecordId(EMetadataType::BucketListCard));
}

void ActionPickBucketListCard::Do(GameContext& gc, bool triggerConsequences) {
    m_Choice = gc.GetDataStore().GetMetadata<BucketListCard>(EMetadataType::BucketListCard, m_ChoiceId);
    GetPlayer(gc).SetIdle();
    if (triggerConsequences) {
        // Stays all zero for an unknown card or one without an attribute. The gain is still added
        // then, because the end of the turn hangs on it.
        AttributePoints points{};
        if (m_Choice && m_Choice->Attribute != EAttribute::None) {
            // The amount is in the first entry of the reward, whichever attribute the card has.
            // With 2 there and a card whose attribute has the value 1, points becomes 0, 2, 0.
            points[static_cast<std::size_t>(m_Choice->Attribute)] =
                GetReward(gc, "BucketListCard", "CollectChosenAttribute").attributes[0];
        }
        Then<ActionGainAttribute>(
            pid, points, ActionGainAttribute::EReason::BucketListCard, Later<ActionEndTurn>(pid));
    }
    GameAction::Do(gc, triggerConsequences);
}

void ActionPickBucketListCard::RegisterAccomplishmentProgress(
    GameContext& gc, IRegisterAccomplishmentProgress& handler) {
    // Relies on m_Choice, so Do has to run before progress is registered.
    if (!m_Choice || m_Choice->Attribute == EAttribute::None) return;
    // Counts one step for the chosen attribute, regardless of how many points the card brought.
    AttributePoints one{};
    one[static_cast<std::size_t>(m_Choice->Attribute)] = 1;
    IncrementAccomplishmentProgressForAttributePoints(gc, handler, one);
}

}
