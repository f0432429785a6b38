#pragma once
#include "Rules/Data/Action/CardActions.h"
#include "Rules/Data/HouseAction.h"

// Houses are bought at a price and sold at one of several, hidden in envelopes.

namespace VRN2 {

class House;

class ActionPickHouseAction : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_PICK_HOUSE_ACTION;

    ActionPickHouseAction() = default;
    ActionPickHouseAction(std::string pid, int choiceIdx, EHouseAction action)
        : GameAction(TYPE_ID, std::move(pid)), m_Action(action), m_ChoiceIdx(choiceIdx) {}
    static void Describe(Engine::TypeBuilder<ActionPickHouseAction>& type);

    EHouseAction Action() const { return m_Action; }
    int ChoiceIdx() const { return m_ChoiceIdx; }

    void Do(GameContext& gc, bool triggerConsequences) override;
    std::unique_ptr<TVK::AnalyticsEvent> CreateAnalyticsEvent(GameContext& gc) override;

private:
    EHouseAction m_Action = EHouseAction::Buy;
    std::int32_t m_ChoiceIdx = 0;
};

/// Draws two houses that nobody owns.
class ActionDetermineHouseChoices : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_DETERMINE_HOUSE_CHOICES;

    ActionDetermineHouseChoices() = default;
    explicit ActionDetermineHouseChoices(std::string pid) : GameAction(TYPE_ID, std::move(pid)) {}
    static void Describe(Engine::TypeBuilder<ActionDetermineHouseChoices>& type);

    const std::array<const House*, 2>& Houses() const { return m_Houses; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    std::array<std::string, 2> m_HouseIds;
    std::array<const House*, 2> m_Houses{};
};

/// Buys a house, or none where the choice is empty. The order of its envelopes is drawn now.
class ActionPickHouse : public ActionPickChoice {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_PICK_HOUSE;

    ActionPickHouse() = default;
    ActionPickHouse(std::string pid, std::string choiceId)
        : ActionPickChoice(TYPE_ID, std::move(pid), std::move(choiceId)) {}
    static void Describe(Engine::TypeBuilder<ActionPickHouse>& type);

    const House* HouseChoice() const { return m_Choice; }
    const std::vector<std::int32_t>& ShuffledHousePrices() const { return m_ShuffledPrices; }

    void Do(GameContext& gc, bool triggerConsequences) override;
    void RegisterAccomplishmentProgress(GameContext& gc, IRegisterAccomplishmentProgress& handler) override;
    std::unique_ptr<TVK::AnalyticsEvent> CreateAnalyticsEvent(GameContext& gc) override;

private:
    std::vector<std::int32_t> m_ShuffledPrices;
    const House* m_Choice = nullptr;
};

class ActionSellHouse : public GameAction {
public:
    enum class EReason : std::int32_t { PlayerInitiated, GameEnd };
    static constexpr const char* TYPE_ID = ActionId::ACTION_SELL_HOUSE;

    ActionSellHouse() = default;
    ActionSellHouse(std::string pid, std::string houseId, int salePrice, EReason reason)
        : GameAction(TYPE_ID, std::move(pid)), m_HouseId(std::move(houseId)), m_SalePrice(salePrice),
          m_Reason(reason) {}
    static void Describe(Engine::TypeBuilder<ActionSellHouse>& type);

    const std::string& HouseId() const { return m_HouseId; }
    int SalePrice() const { return m_SalePrice; }
    EReason Reason() const { return m_Reason; }

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;
    std::unique_ptr<TVK::AnalyticsEvent> CreateAnalyticsEvent(GameContext& gc) override;

private:
    std::string m_HouseId;
    std::int32_t m_SalePrice = 0;
    EReason m_Reason = EReason::PlayerInitiated;
};

/// Picks the house to sell, or none.
class ActionPickHouseSell : public ActionPickChoice {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_PICK_HOUSE_SELL;

    ActionPickHouseSell() = default;
    ActionPickHouseSell(std::string pid, std::string choiceId, ActionSellHouse::EReason reason)
        : ActionPickChoice(TYPE_ID, std::move(pid), std::move(choiceId)), m_Reason(reason) {}
    static void Describe(Engine::TypeBuilder<ActionPickHouseSell>& type);

    ActionSellHouse::EReason Reason() const { return m_Reason; }
    const House* HouseChoice() const { return m_Choice; }

    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    ActionSellHouse::EReason m_Reason = ActionSellHouse::EReason::PlayerInitiated;
    const House* m_Choice = nullptr;
};

/// Opens an envelope. The house is sold when the same offer is picked again, when it is the top price, after
/// three envelopes, and at the end of the game with the first one.
class ActionPickHouseSaleEnvelope : public GameAction {
public:
    static constexpr const char* TYPE_ID = ActionId::ACTION_PICK_SALE_ENVELOPE;

    ActionPickHouseSaleEnvelope() = default;
    ActionPickHouseSaleEnvelope(
        std::string pid, std::string houseId, std::vector<std::int32_t> pickedEnvelopeValues)
        : GameAction(TYPE_ID, std::move(pid)), m_HouseId(std::move(houseId)),
          m_PickedEnvelopeValues(std::move(pickedEnvelopeValues)) {}
    static void Describe(Engine::TypeBuilder<ActionPickHouseSaleEnvelope>& type);

    const std::string& HouseId() const { return m_HouseId; }
    const std::vector<std::int32_t>& PickedEnvelopeValues() const { return m_PickedEnvelopeValues; }
    /// Whether the house is sold with this envelope.
    bool IsSale(GameContext& gc) const;
    /// Where the last section ends, all houses are sold before retirement.
    static bool IsAtEndOfGame(const GamePlayer& player);
    /// A house's envelopes after some were picked, in the order in which they lie there.
    static std::vector<HouseEnvelope> GetEnvelopes(
        const std::vector<std::int32_t>& shuffledPrices, const std::vector<std::int32_t>& pickedValues);

    std::string ToString() const override;
    void Do(GameContext& gc, bool triggerConsequences) override;

private:
    bool PickedMaxPrice(GameContext& gc) const;
    bool IsConfirm() const;

    std::string m_HouseId;
    std::vector<std::int32_t> m_PickedEnvelopeValues;
};

}
