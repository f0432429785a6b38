/*
 * Describes the accomplishment record to the type system and turns a player's progress into a
 * level by way of the thresholds in Levels.
 */
#include "Rules/Data/Import/Accomplishment.h"
#include "Rules/Data/Import/Columns.h"
#include <algorithm>

namespace VRN2 {

void Accomplishment::Describe(Engine::TypeBuilder<Accomplishment>& type) {
    type.Namespace("VRN2.Data.Import").Base<Metadata>();
    type.WrittenField("AccomplishmentType", &Accomplishment::AccomplishmentType, Columns::Name());
    type.WrittenField("Levels", &Accomplishment::Levels, Columns::Ranged());
    type.WrittenField("DebugLevels", &Accomplishment::DebugLevels, Columns::Ranged());
    type.WrittenField("UnlockableMetaDataType", &Accomplishment::UnlockableMetaDataType, Columns::Simple());
    type.WrittenField("LocalisationKey", &Accomplishment::LocalisationKey, Columns::Key());
    type.WrittenField("Label", &Accomplishment::Label, Columns::Simple());
}

int Accomplishment::GetLevelForValue(int value) const {
    // Stops at the first threshold above the value, so Levels must rise. With 10, 20, 30, 40, 50,
    // 60 a value of 20 stops at 30, position 2, and gives level 2; 60 finds none and gives 6,
    // which IsComplete looks for.
    const auto next =
        std::find_if(Levels.begin(), Levels.end(), [&](int threshold) { return threshold > value; });
    return static_cast<int>(next - Levels.begin());
}

int Accomplishment::GetLevel(int level) const {
    // Takes positions 0 to 5 and throws std::out_of_range otherwise, so the 6 that
    // GetLevelForValue gives for full progress is no valid argument.
    return Levels.at(static_cast<std::size_t>(level));
}

}
