#pragma once
#include "Rules/Data/Import/VRNAsset.h"
#include "Rules/Data/PlayerTypes.h"

namespace VRN2 {

/// A job. The lucky number that is drawn with an offered job stands in the game.
class Job : public VRNThemeableAsset, public ILocalisableAsset {
public:
    using EEducationLevel = VRN2::EEducationLevel;

    std::int32_t Salary = 0; ///< before raises
    std::int32_t Taxes = 0;
    std::int32_t LuckyNumberBonus = 0;
    std::string JobName;
    EEducationLevel EducationLevel = EEducationLevel::Career;
    std::string LocalisationKey;

    static void Describe(Engine::TypeBuilder<Job>& type);
    bool LocalisationKeysExist() const override;
};

}
