/*
 * Describes the card records and the two tables that steer dealing, and answers look-ups in those
 * tables. Both tables have a row for each section and, within it, a cell for each card type:
 * CardWeights holds numbers and ActionCardLocations holds lists of card ids. The look-ups differ
 * in what they do with gaps: the weights fall back to another row, while the ids come back empty.
 */
#include "Rules/Data/Import/Cards.h"
#include "Rules/Data/Import/Columns.h"
#include "Rules/Data/Localisation.h"
#include <algorithm>

namespace VRN2 {

void ActionCard::Describe(Engine::TypeBuilder<ActionCard>& type) {
    type.Namespace("VRN2.Data.Import").Base<VRNAsset>();
    type.WrittenField("ID", &ActionCard::ID, Columns::Name());
    type.WrittenField("ActionCardType", &ActionCard::ActionCardType, Columns::Simple());
    type.WrittenField("Weight", &ActionCard::Weight, Columns::Simple());
    type.WrittenField("Attribute", &ActionCard::Attribute, Columns::Simple());
    type.WrittenField("Description", &ActionCard::Description, Columns::Simple());
    type.WrittenField("Title", &ActionCard::Title, Columns::Simple());
    type.WrittenField("LocalisationKey", &ActionCard::LocalisationKey, Columns::Key());
    type.WrittenField("Section", &ActionCard::Section, Columns::Simple());
}

bool ActionCard::IsAttributeGainCard() const {
    // Relies on the order of EActionCardType: the invest and collect types must stay together,
    // from InvestWealth to CollectHappiness. A type inserted between them would count as a gain
    // card.
    return ActionCardType >= EActionCardType::InvestWealth &&
        ActionCardType <= EActionCardType::CollectHappiness;
}

std::string ActionCard::ToString() const {
    const std::string type = Engine::EnumName(ActionCardType);
    // The attribute follows in parentheses, and is left out when there is none.
    return Attribute == EAttribute::None ? type : type + " (" + Engine::EnumName(Attribute) + ")";
}

bool ActionCard::LocalisationKeysExist() const {
    return HasLocalization(LocalisationKey);
}

VRNAsset::Portions ActionCard::AppendAssetPortions(Portions basePortions) const {
    // The type comes first and the section second, so an InvestWealth card of the Career section
    // adds those two names in that order. A card without a section adds the type alone.
    basePortions.push_back(Engine::EnumName(ActionCardType));
    if (Section != ESection::Undefined) basePortions.push_back(Engine::EnumName(Section));
    return basePortions;
}

void SectionWeights::Describe(Engine::TypeBuilder<SectionWeights>& type) {
    type.Namespace("VRN2.Data.Import").Base<Matrixvalues<float>>();
}

void CardWeights::Describe(Engine::TypeBuilder<CardWeights>& type) {
    type.Namespace("VRN2.Data.Import")
        .Base<MatrixMetadata<ESection, EActionCardType, float, SectionWeights>>();
}

std::vector<float> CardWeights::GetWeightsForCards(
    const std::vector<const ActionCard*>& cards, ESection section) const {
    const auto& table = ValuesDict();
    // A section without a row uses the Career row. If that is absent too, row is the end of the
    // table, the loop below does not run and all weights stay 0.
    const auto row = table.contains(section) ? table.find(section) : table.find(ESection::Career);
    std::vector<float> weights(cards.size(), 0.0f);
    for (std::size_t i = 0; i < cards.size() && row != table.end(); ++i) {
        const auto weight = row->second.find(cards[i]->ActionCardType);
        // The result runs parallel to the cards: a type without a cell keeps its 0, so weights[i]
        // belongs to cards[i].
        if (weight != row->second.end()) weights[i] = weight->second;
    }
    return weights;
}

std::vector<float> CardWeights::GetWeightsForSection(ESection section) const {
    const auto& table = ValuesDict();
    // Here the fallback is the first row of the table, and an empty table gives an empty result.
    const auto row = table.contains(section) ? table.find(section) : table.begin();
    std::vector<float> weights;
    for (int type = 0; type < static_cast<int>(EActionCardType::NumTypes) && row != table.end(); ++type) {
        const auto weight = row->second.find(static_cast<EActionCardType>(type));
        // Types without a cell are left out, not set to 0. If types 0 and 2 have weights 3 and 5
        // and type 1 has none, the result is 3, 5, so a position equals the type's number only in
        // a row without gaps.
        if (weight != row->second.end()) weights.push_back(weight->second);
    }
    return weights;
}

void SectionActionCards::Describe(Engine::TypeBuilder<SectionActionCards>& type) {
    // The name is written out in full because it places the type inside ActionCardLocations, while
    // the struct itself stands outside that class.
    type.Name("VRN2.Data.Import.ActionCardLocations+SectionActionCards").Base<Matrixvalues<std::string>>();
}

void ActionCardLocations::Describe(Engine::TypeBuilder<ActionCardLocations>& type) {
    type.Namespace("VRN2.Data.Import")
        .Base<MatrixMetadata<ESection, EActionCardType, std::string, VRN2::SectionActionCards>>();
}

std::string ActionCardLocations::GetActionCardIdsForSection(
    EActionCardType cardType, ESection section) const {
    const auto row = ValuesDict().find(section);
    // No other section's row stands in here, so a section that lists nothing deals nothing of this
    // type.
    if (row == ValuesDict().end()) return {};
    const auto ids = row->second.find(cardType);
    return ids != row->second.end() ? ids->second : std::string();
}

void BucketListCard::Describe(Engine::TypeBuilder<BucketListCard>& type) {
    type.Namespace("VRN2.Data.Import").Base<VRNAsset>();
    type.WrittenField("Attribute", &BucketListCard::Attribute, Columns::Simple());
    type.WrittenField("Description", &BucketListCard::Description, Columns::Name());
    type.WrittenField("LocalisationKey", &BucketListCard::LocalisationKey, Columns::Key());
}

void BucketListCard::Init(const std::string& uniqueId, std::string description, EAttribute attribute) {
    // Sets the id through the base's Init before the card's own fields are filled.
    Init(uniqueId);
    Description = std::move(description);
    Attribute = attribute;
}

bool BucketListCard::LocalisationKeysExist() const {
    return HasLocalization(LocalisationKey);
}

}
