/*
 * Keeps accomplishment progress in one of two places: in persistent storage under a key of world
 * and type, or in the player's own statistics. In both, callers report an increment and read back
 * a total.
 */
#include "Rules/Data/RegisterAccomplishmentProgress.h"
#include "Engine/Core/Enum.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/GamePlayer.h"
#include "TVK/PersistentStorage/PersistentStorage.h"

namespace VRN2 {

using TVK::PersistentStorage;

namespace {
std::string Key(EAccomplishmentType type, std::string_view worldCode) {
    // World "CL" and WinGames give "accomplishment_CL_WinGames". Changing the format or an
    // enumerator's name leaves progress already stored under the old key unread.
    return Engine::Format("accomplishment_{0}_{1}", worldCode, Engine::EnumName(type));
}
}

void RegisterAccomplishmentProgressInPlayerPrefs::RegisterProgress(
    GamePlayer* player, EAccomplishmentType type, int progress, std::string_view worldCode) {
    // Adds to the stored total: 2 on top of 3 writes 5, and a missing key counts as 0.
    PersistentStorage::SetInt(Key(type, worldCode), progress + GetProgress(player, type, worldCode));
}

int RegisterAccomplishmentProgressInPlayerPrefs::GetProgress(
    GamePlayer*, EAccomplishmentType type, std::string_view worldCode) const {
    return PersistentStorage::GetInt(Key(type, worldCode), 0);
}

void RegisterAccomplishmentProgressInPlayerPrefs::DeleteProgress(
    GamePlayer*, EAccomplishmentType type, std::string_view worldCode) {
    PersistentStorage::DeleteKey(Key(type, worldCode));
}

void RegisterAccomplishmentProgressInSimulationStats::RegisterProgress(
    GamePlayer* player, EAccomplishmentType type, int progress, std::string_view) {
    // The player is dereferenced here, so it must not be null, unlike in the storage variant,
    // which never uses it.
    player->ReportAccomplishmentProgressed(type, progress);
}

int RegisterAccomplishmentProgressInSimulationStats::GetProgress(
    GamePlayer* player, EAccomplishmentType type, std::string_view) const {
    return player->GetAccomplishmentProgress(type);
}

}
