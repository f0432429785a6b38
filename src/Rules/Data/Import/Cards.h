#pragma once
#include "Rules/Data/Board/Location.h"
#include "Rules/Data/Import/VRNAsset.h"
#include "Rules/Data/PlayerTypes.h"
#include "TVK/DataStore/MatrixMetadata.h"

namespace VRN2 {

class ActionCard : public VRNAsset, public ILocalisableAsset {
public:
    using EActionCardType = VRN2::EActionCardType;

    std::string ID; ///< as the table of card locations lists it
    EActionCardType ActionCardType = EActionCardType::AllPlayersSpin;
    float Weight = 0;
    EAttribute Attribute = EAttribute::None;
    std::string Description;
    std::string Title;
    std::string LocalisationKey;
    ESection Section = ESection::Undefined;

    static void Describe(Engine::TypeBuilder<ActionCard>& type);

    /// One of the three invest and the three collect types.
    bool IsAttributeGainCard() const;
    std::string ToString() const override;
    bool LocalisationKeysExist() const override;

protected:
    Portions AppendAssetPortions(Portions basePortions) const override;
};

struct SectionWeights : TVK::Matrixvalues<float> {
    static void Describe(Engine::TypeBuilder<SectionWeights>& type);
};

/// How likely each type of action card is, by section.
class CardWeights : public TVK::MatrixMetadata<ESection, EActionCardType, float, SectionWeights> {
public:
    static void Describe(Engine::TypeBuilder<CardWeights>& type);

    /// One weight a card. A section without a row has the weights of the first.
    std::vector<float> GetWeightsForCards(
        const std::vector<const ActionCard*>& cards, ESection section) const;
    std::vector<float> GetWeightsForSection(ESection section) const;
};

struct SectionActionCards : TVK::Matrixvalues<std::string> {
    static void Describe(Engine::TypeBuilder<SectionActionCards>& type);
};

/// Which action cards are dealt in which section: ids with commas between them, by section and type.
class ActionCardLocations
    : public TVK::MatrixMetadata<ESection, EActionCardType, std::string, SectionActionCards> {
public:
    using SectionActionCards = VRN2::SectionActionCards;

    static void Describe(Engine::TypeBuilder<ActionCardLocations>& type);

    /// Empty where none are listed.
    std::string GetActionCardIdsForSection(EActionCardType cardType, ESection section) const;
};

class BucketListCard : public VRNAsset, public ILocalisableAsset {
public:
    EAttribute Attribute = EAttribute::None;
    std::string Description;
    std::string LocalisationKey;

    static void Describe(Engine::TypeBuilder<BucketListCard>& type);
    using Metadata::Init;
    void Init(const std::string& uniqueId, std::string description, EAttribute attribute);
    bool LocalisationKeysExist() const override;
};

}
