/*
 * Works out the names under which the user appears and passes questions about accomplishment
 * progress on to a handler. The static name methods share one name source, which SetNames must
 * install before the first name is asked for.
 */
#include "Rules/Data/User.h"
#include "Rules/Data/Localisation.h"
#include "TVK/Debugging/M.h"
#include "TVK/PersistentStorage/PersistentStorage.h"

namespace VRN2 {

using TVK::PersistentStorage;

namespace {
std::unique_ptr<User::INames> s_Names;
}

void User::SetNames(std::unique_ptr<INames> names) {
    s_Names = std::move(names);
}
void User::SetSaveSlot(int) {
    TVK::M::Log("User", "SetSaveSlot - NOT RARADIZI_1_0_3_OR_NEWER");
}

std::string User::GetDisplayName() {
    bool invalidName = false;
    return GetDisplayName(invalidName);
}

// Tries the platform's name, then the stored one, then a random one. The flag stays true only when
// the platform's name was rejected and no stored name could replace it.
std::string User::GetDisplayName(bool& invalidName) {
    std::string name = s_Names->GetPlatformName();
    invalidName = !name.empty() && !IsValidDisplayName(name);
    if (name.empty() || invalidName) name = PersistentStorage::GetFromJson<std::string>("displayname", {});
    if (name.empty()) {
        name = s_Names->GetRandomUniqueName();
        s_Names->UpdateDisplayName(name);
        return name;
    }
    invalidName = false;
    return name;
}

std::string User::GetAlias() {
    std::string alias = PersistentStorage::GetFromJson<std::string>(ALIAS_KEY, {});
    if (!alias.empty()) return alias;
    // Stored at once, so that later calls answer the same alias.
    alias = s_Names->GetRandomUniqueName();
    PersistentStorage::StoreInJson(ALIAS_KEY, alias);
    return alias;
}

int User::GetProgressForAccomplishment(EAccomplishmentType type, std::string_view worldCode) const {
    return m_AccomplishmentProgressHandler->GetProgress(nullptr, type, worldCode);
}

void User::DeleteProgressForAccomplishment(EAccomplishmentType type, std::string_view worldCode) {
    m_AccomplishmentProgressHandler->DeleteProgress(nullptr, type, worldCode);
}

}
