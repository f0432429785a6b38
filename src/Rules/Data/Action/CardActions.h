/*
 * Declares the actions for drawing two cards and for playing the picked one, in a pair for action
 * cards and a pair for bucket-list cards. A drawing action exposes its offer through Cards, and
 * the picking action is then created with the id of one of them. Ids and copied cards are the
 * described data, while raw card pointers are looked up by Do and are null before it.
 * ActionPickChoice holds the id and the text form that the picking actions share.
 */
#pragma once
#include "Rules/Data/Action/ActionId.h"
#include "Rules/Data/Action/DescribeAction.h"
#include <array>

// Choices between two cards: one action draws them, another one plays the card that the player picked.

namespace VRN2 {

// Forward declarations are enough here, even for the shared_ptr members: the deleter is fixed
// where make_shared is called, and there the card type is complete.
class ActionCard;
class BucketListCard;

/// The base of the actions that pick a drawn record by its id.
class ActionPickChoice : public GameAction {
public:
    static void Describe(Engine::TypeBuilder<ActionPickChoice>& type);

    // The id as it was picked, also when the content has no record for it.
    const std::string& Choice() const { return m_ChoiceId; }

    std::string ToString() const override;

protected:
    // Protected, so that only a derived kind with a type id of its own can be created.
    ActionPickChoice() = default;
    ActionPickChoice(std::string tid, std::string pid, std::string choiceId)
        : GameAction(std::move(tid), std::move(pid)), m_ChoiceId(std::move(choiceId)) {}

    std::string m_ChoiceId; ///< each kind describes it, with the table that it stands in
};

class ActionDetermineActionCardChoices : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_DETERMINE_ACTION_CARD_CHOICES;

    // Leaves tid and pid empty. It serves creation through the type description, as in
    // AddCopiesOf, where the fields are filled in afterwards.
    ActionDetermineActionCardChoices() = default;
    explicit ActionDetermineActionCardChoices(std::string pid) : GameAction(TYPE_ID, std::move(pid)) {}
    static void Describe(Engine::TypeBuilder<ActionDetermineActionCardChoices>& type);

    const std::array<const ActionCard*, 2>& Cards() const { return m_Cards; }
    // Gives a useful answer only after Do, which fills m_Cards.
    bool HasAttributeGainCards() const;

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    // What was drawn, and the source from which m_Cards is rebuilt. The two arrays share their
    // indices.
    std::array<std::string, 2> m_CardIds;
    std::array<const ActionCard*, 2> m_Cards{};
};

class ActionPickActionCard : public ActionPickChoice {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_PICK_ACTION_CARD;

    ActionPickActionCard() = default;
    ActionPickActionCard(std::string pid, std::string choiceId, int choiceIdx)
        : ActionPickChoice(TYPE_ID, std::move(pid), std::move(choiceId)), m_ChoiceIdx(choiceIdx) {}
    static void Describe(Engine::TypeBuilder<ActionPickActionCard>& type);

    int ChoiceIdx() const { return m_ChoiceIdx; } ///< which of the offered cards it was
    // Null before Do, and afterwards if the content has no card with the chosen id.
    const ActionCard* Card() const { return m_Choice; }

    void Do(GameContext& gc, bool triggerConsequences) override;
    std::unique_ptr<TVK::AnalyticsEvent> CreateAnalyticsEvent(GameContext& gc) override;

private:
    // Adds the consequence of the card; called by Do only for a new move with a known card.
    void Play(GameContext& gc);

    // Does not affect which card is played, as m_ChoiceId decides that. Play passes it on for
    // SellHouse alone.
    std::int32_t m_ChoiceIdx = 0;
    const ActionCard* m_Choice = nullptr;
};

/// Draws two bucket-list cards for different attributes. They travel whole.
class ActionDetermineBucketListCardChoices : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_DETERMINE_BUCKET_LIST_CARD_CHOICES;

    ActionDetermineBucketListCardChoices() = default;
    explicit ActionDetermineBucketListCardChoices(std::string pid) : GameAction(TYPE_ID, std::move(pid)) {}
    static void Describe(Engine::TypeBuilder<ActionDetermineBucketListCardChoices>& type);

    const std::array<std::shared_ptr<BucketListCard>, 2>& Cards() const { return m_Cards; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    // Owned copies, described as whole records, unlike the pointers of the action cards. Both are
    // null if there was nothing to draw.
    std::array<std::shared_ptr<BucketListCard>, 2> m_Cards;
};

class ActionPickBucketListCard : public ActionPickChoice {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_PICK_BUCKET_LIST_CARD;

    ActionPickBucketListCard() = default;
    ActionPickBucketListCard(std::string pid, std::string choiceId)
        : ActionPickChoice(TYPE_ID, std::move(pid), std::move(choiceId)) {}
    static void Describe(Engine::TypeBuilder<ActionPickBucketListCard>& type);

    const BucketListCard* Card() const { return m_Choice; }

    void Do(GameContext& gc, bool triggerConsequences) override;
    void RegisterAccomplishmentProgress(GameContext& gc, IRegisterAccomplishmentProgress& handler) override;

private:
    // Looked up by Do in both modes, because RegisterAccomplishmentProgress reads it later.
    const BucketListCard* m_Choice = nullptr;
};

}
