/*
 * Picks single assets and record tables out of the loaded content, links themed records to their
 * worlds and answers queries over them. LoadMetadataCollections takes the assets from the source
 * and keeps the first of certain classes; Init then receives the collections, unpacks the scores
 * and card data and fills the list of worlds, so queries need both to have run. Typical lookups
 * fetch the records of one metadata type from the base store, filter them with the small helpers
 * below and answer null when nothing fits. Ids of vanished records lead to a substitute that is
 * remembered.
 */
#include "Rules/Data/VRNDataStore.h"
#include "Engine/Core/Text.h"
#include "Rules/Data/Import/Accomplishment.h"
#include "Rules/Data/Import/Audio.h"
#include "Rules/Data/Import/Cards.h"
#include "Rules/Data/Import/House.h"
#include "Rules/Data/Import/InputIndicatorMapping.h"
#include "Rules/Data/Import/SpinnerExtensions.h"
#include "Rules/Data/RegisterAccomplishmentProgress.h"
#include "TVK/DataStore/DataAssets.h"
#include "TVK/Debugging/M.h"
#include "TVK/PersistentStorage/PersistentStorage.h"
#include "TVK/ResourceSystem/ResourceSystem.h"
#include <algorithm>
#include <charconv>

namespace VRN2 {

using TVK::M;
using Assets = std::vector<std::shared_ptr<TVK::ImportableDataAsset>>;

namespace {

// The first asset that is a T or derives from it. Later ones of the same class are ignored, so the
// order of the source decides.
template <class T>
std::shared_ptr<T> FirstOf(const Assets& assets) {
    for (const auto& asset : assets) {
        if (auto found = std::dynamic_pointer_cast<T>(asset)) return found;
    }
    return nullptr;
}

// Answers a copy of the record pointer, so the list itself may be a temporary, as it is in most
// calls here. The list must hold no null pointers, since each record is dereferenced for the test.
template <class List, class Test>
auto FirstThat(const List& records, const Test& test) -> typename List::value_type {
    const auto found =
        std::find_if(records.begin(), records.end(), [&](const auto* record) { return test(*record); });
    return found != records.end() ? *found : nullptr;
}

// Takes the list by value and thins out that copy, so the caller's list stays whole. The order of
// the remaining records is kept.
template <class List, class Test>
List Those(List records, const Test& test) {
    std::erase_if(records, [&](const auto* record) { return !test(*record); });
    return records;
}

/// The number after the first "_" of an id such as "job_7_baker".
std::optional<int> NumberIn(std::string_view uniqueId) {
    // Without a "_", find answers npos, and adding 1 wraps it round to 0. A start of 0 therefore
    // means that there is no number to read.
    const std::size_t start = uniqueId.find('_') + 1;
    int number = 0;
    const auto [end, error] =
        std::from_chars(uniqueId.data() + start, uniqueId.data() + uniqueId.size(), number);
    // The digits must run up to the end of the id or to another "_": "job_7" and "job_7_baker"
    // give 7, while "job_7b" gives nothing.
    const bool ends = end == uniqueId.data() + uniqueId.size() || *end == '_';
    return start > 0 && error == std::errc() && ends ? std::optional(number) : std::nullopt;
}

}

// Only keeps the source. It is first called in LoadMetadataCollections.
VRNDataStore::VRNDataStore(Source source) : m_Source(std::move(source)) {}
VRNDataStore::~VRNDataStore() = default;

Assets VRNDataStore::LoadFromAssetBundles() {
    return TVK::ResourceSystem::LoadAllAtPath<TVK::ImportableDataAsset>("DataStore", "datastore", "global");
}

// Splits the assets in two ways: the special ones go into fields, where they stay null if the
// content has none, and the record collections are answered in the order of the source. The shared
// pointers keep the chosen assets alive after the local list is gone.
std::vector<std::shared_ptr<TVK::MetadataCollection>> VRNDataStore::LoadMetadataCollections() {
    const Assets assets = m_Source();
    m_Scores = FirstOf<Scores>(assets);
    m_CardWeights = FirstOf<CardWeights>(assets);
    m_ActionCardLocations = FirstOf<ActionCardLocations>(assets);
    m_SpinnerExtensions = FirstOf<SpinnerExtensions>(assets);
    m_BoardAsset = FirstOf<BoardAsset>(assets);
    m_InputIndicatorMapping = FirstOf<InputIndicatorMapping>(assets);

    std::vector<std::shared_ptr<TVK::MetadataCollection>> collections;
    for (const auto& asset : assets) {
        if (auto collection = std::dynamic_pointer_cast<TVK::MetadataCollection>(asset))
            collections.push_back(std::move(collection));
    }
    return collections;
}

// The order matters: the base store must know the collections before the worlds can be read from
// it, and the worlds must be there before themed records can be linked to them.
void VRNDataStore::Init(const std::vector<std::shared_ptr<TVK::MetadataCollection>>& collections) {
    DataStore::Init(collections);
    if (m_Scores) {
        m_Scores->Deserialize();
        m_Scores->Init();
    }
    if (m_CardWeights) m_CardWeights->Deserialize();
    if (m_ActionCardLocations) m_ActionCardLocations->Deserialize();
    m_Worlds = GetMetadataCollectionArray<World>(EMetadataType::World);
    // GetWorldByCode searches m_Worlds, which was filled just above. A record whose code matches
    // no world is given null.
    for (const auto& collection : collections) {
        for (const auto& record : collection->Collection) {
            if (auto* themeable = dynamic_cast<VRNThemeableAsset*>(record.get()))
                themeable->SetWorld(GetWorldByCode(themeable->WorldCode));
        }
    }
    if (m_InputIndicatorMapping) m_InputIndicatorMapping->Init();
}

const World* VRNDataStore::GetWorldByCode(std::string_view worldCode) const {
    return FirstThat(m_Worlds, [&](const World& world) { return world.WorldCode == worldCode; });
}

// Leaves out worlds that are unavailable or have no code, whereas GetWorldByCode and GetWorldIndex
// search all of them.
std::vector<const World*> VRNDataStore::GetWorlds() const {
    return Those(m_Worlds, [](const World& world) { return world.Available && !world.WorldCode.empty(); });
}

// The index counts all worlds, including those that GetWorlds leaves out, so it must not be used
// on that method's result. An unknown code makes GetWorldByCode answer null, which isn't in the
// list and so gives -1.
int VRNDataStore::GetWorldIndex(std::string_view worldCode) const {
    const auto found = std::find(m_Worlds.begin(), m_Worlds.end(), GetWorldByCode(worldCode));
    return found != m_Worlds.end() ? static_cast<int>(found - m_Worlds.begin()) : -1;
}

const Board* VRNDataStore::GetBoard(std::string_view) const {
    return m_BoardAsset ? &m_BoardAsset->board : nullptr;
}

const Vehicle* VRNDataStore::FindVehicle(std::string_view pack, int seats) const {
    return FirstThat(GetMetadataCollectionArray<Vehicle>(EMetadataType::Vehicle),
        [&](const Vehicle& vehicle) { return vehicle.Pack == pack && vehicle.Seats == seats; });
}

const Vehicle* VRNDataStore::GetRandomVehicle(int seats, std::string_view worldCode) const {
    return AnyOf(
        Those(GetMetadataCollectionArray<Vehicle>(EMetadataType::Vehicle), [&](const Vehicle& vehicle) {
            return vehicle.Seats == seats && (worldCode.empty() || vehicle.WorldCode == worldCode);
        }));
}

const Peg* VRNDataStore::GetPeg(Peg::EType type, EGender gender) const {
    return FirstThat(GetMetadataCollectionArray<Peg>(EMetadataType::Peg),
        [&](const Peg& peg) { return peg.Type == type && peg.Gender == gender; });
}

// Goes by the peg type alone. Where several pegs share it, the first in the table is taken,
// whatever its gender.
const Peg* VRNDataStore::GetFamilyMember(EFamilyMember familyMember) const {
    const Peg::EType type = FamilyMemberToPegType(familyMember);
    return FirstThat(GetMetadataCollectionArray<Peg>(EMetadataType::Peg),
        [&](const Peg& peg) { return peg.Type == type; });
}

const Peg* VRNDataStore::GetRandomPegOfType(Peg::EType type) const {
    return AnyOf(Those(GetMetadataCollectionArray<Peg>(EMetadataType::Peg),
        [&](const Peg& peg) { return peg.Type == type; }));
}

// Outfits are tied to education levels by name: the asset name has to equal the name of the enum
// value, apart from case. Renaming either one breaks the link.
const Outfit* VRNDataStore::GetGraduationOutfit(EEducationLevel level) const {
    const std::string name = Engine::EnumName(level);
    return FirstThat(GetMetadataCollectionArray<Outfit>(EMetadataType::Outfit),
        [&](const Outfit& outfit) { return Engine::Text::EqualsIgnoringCase(outfit.AssetName, name); });
}

// Only outfits without a world code count; the first one of the gender wins.
const Outfit* VRNDataStore::GetWeddingOutfit(EGender gender) const {
    return FirstThat(GetMetadataCollectionArray<Outfit>(EMetadataType::Outfit),
        [&](const Outfit& outfit) { return outfit.WorldCode.empty() && outfit.Gender == gender; });
}

// An unknown peg id gives null, because FindSubstitute offers nothing for pegs.
const Outfit* VRNDataStore::GetWeddingOutfit(const std::string& pegId) const {
    const Peg* peg = GetThemeableAssetMetadata<Peg>(pegId);
    return peg ? GetWeddingOutfit(peg->Gender) : nullptr;
}

std::vector<const Colour*> VRNDataStore::GetColours() const {
    return GetMetadataCollectionArray<Colour>(EMetadataType::Colour);
}

// Prefers names outside the exclude list. With three names of which two are excluded, the third is
// certain to be drawn.
std::string VRNDataStore::GetRandomPlayerName(const std::vector<std::string>& exclude) const {
    const auto names = GetMetadataCollectionArray<PlayerName>(EMetadataType::PlayerName);
    const auto free = Those(names, [&](const PlayerName& name) {
        return std::find(exclude.begin(), exclude.end(), name.Name) == exclude.end();
    });
    // Once all names are excluded, the draw falls back to the whole table, so a name can then
    // occur twice. Only an empty table gives an empty string.
    const PlayerName* drawn = AnyOf(free.empty() ? names : free);
    return drawn ? drawn->Name : std::string();
}

const ForkChoice* VRNDataStore::GetForkChoice(ESection section) const {
    if (GetNumMetadatasForType(EMetadataType::ForkChoice) == 0) return nullptr;
    return FirstThat(GetMetadataCollectionArray<ForkChoice>(EMetadataType::ForkChoice),
        [&](const ForkChoice& choice) { return choice.Section == section; });
}

// The answer is as long as the list of sections and in the same order, with null where a section
// has no choice. Callers can match the two by index but must check for null.
std::vector<const ForkChoice*> VRNDataStore::GetForkChoices(const std::vector<ESection>& sections) const {
    std::vector<const ForkChoice*> choices;
    for (const ESection section : sections)
        choices.push_back(GetForkChoice(section));
    return choices;
}

std::vector<const Job*> VRNDataStore::GetJobsForEducationLevel(EEducationLevel level) const {
    return Those(GetMetadataCollectionArray<Job>(EMetadataType::Job),
        [&](const Job& job) { return job.EducationLevel == level; });
}

const Job* VRNDataStore::GetJobAlternative(int jobIndex) const {
    constexpr std::size_t rowsToCompare = 12;
    const auto jobs = GetMetadataCollectionArray<Job>(EMetadataType::Job);
    if (jobs.empty()) return nullptr;
    // Wraps the index into the table: with 20 jobs, index 45 means row 5, and a negative index
    // means row 0.
    const Job* missing = jobs[static_cast<std::size_t>(std::max(jobIndex, 0)) % jobs.size()];
    // Compares education level, salary and taxes with the first rows only. A wrapped index below
    // 12 finds at the latest its own row.
    for (std::size_t i = 0; i < std::min(rowsToCompare, jobs.size()); ++i) {
        const Job* job = jobs[i];
        if (job->EducationLevel == missing->EducationLevel && job->Salary == missing->Salary &&
            job->Taxes == missing->Taxes)
            return job;
    }
    // None of the first rows is worth the same, so the job at the wrapped index itself is taken.
    return missing;
}

const TileData* VRNDataStore::GetTileDataByTileType(Tile::EType type) const {
    return FirstThat(GetMetadataCollectionArray<TileData>(EMetadataType::TileData),
        [&](const TileData& data) { return data.Type == type; });
}

const Accomplishment* VRNDataStore::GetAccomplishmentByType(EAccomplishmentType type) const {
    if (GetNumMetadatasForType(EMetadataType::Accomplishment) == 0) return nullptr;
    return FirstThat(GetMetadataCollectionArray<Accomplishment>(EMetadataType::Accomplishment),
        [&](const Accomplishment& accomplishment) { return accomplishment.AccomplishmentType == type; });
}

const Accomplishment* VRNDataStore::GetAccomplishmentByTypeString(std::string_view type) const {
    const auto known = Engine::EnumFromName<EAccomplishmentType>(type);
    return known ? GetAccomplishmentByType(*known) : nullptr;
}

const Audio* VRNDataStore::GetAudio(std::string_view name) const {
    return FirstThat(GetMetadataCollectionArray<Audio>(EMetadataType::Audio),
        [&](const Audio& audio) { return audio.Name == name; });
}

// The rows hold the status as text, so it is compared with the name of the enum value.
const Status* VRNDataStore::GetStatusByType(EStatus status) const {
    const std::string name = Engine::EnumName(status);
    return FirstThat(GetMetadataCollectionArray<Status>(EMetadataType::Status),
        [&](const Status& row) { return row.Type == name; });
}

const StatusParameter* VRNDataStore::GetStatusParameterByType(EStatusParameter parameter) const {
    const std::string name = Engine::EnumName(parameter);
    return FirstThat(GetMetadataCollectionArray<StatusParameter>(EMetadataType::StatusParameter),
        [&](const StatusParameter& row) { return row.Key == name; });
}

std::vector<TVK::Achievement> VRNDataStore::GetAchievements() const {
    std::vector<TVK::Achievement> achievements;
    for (const auto* row : GetMetadataCollectionArray<Achievement>(EMetadataType::Achievement))
        achievements.push_back(row->ToAchievement());
    return achievements;
}

std::vector<TVK::AchievementStat> VRNDataStore::GetAchievementStats() const {
    std::vector<TVK::AchievementStat> stats;
    for (const auto* row : GetMetadataCollectionArray<AchievementStat>(EMetadataType::AchievementStat))
        stats.push_back(row->ToAchievementStat());
    return stats;
}

const ScoreMetadata* VRNDataStore::GetScoreData() const {
    const ScoreMetadata* data = m_Scores ? m_Scores->ScoreData.get() : nullptr;
    if (!data) M::Log("DataStore", "Couldn't get score data!");
    return data;
}

Reward VRNDataStore::GetReward(
    std::string_view category, std::string_view variant, int numPlayers, int spinResult) const {
    const ScoreMetadata* data = GetScoreData();
    return data ? data->GetReward(category, variant, numPlayers, spinResult) : Reward();
}

// An asset without any entries counts as missing too, so callers that get a pointer can rely on at
// least one entry.
const SpinnerExtensions* VRNDataStore::GetSpinnerExtensions() const {
    if (m_SpinnerExtensions && !m_SpinnerExtensions->SpinnerExtensionsData.empty())
        return m_SpinnerExtensions.get();
    M::Log("DataStore", "Couldn't get spinner extensions data!");
    return nullptr;
}

// Reads the records as plain metadata and checks the class of each, so a type that isn't
// customizable leads to error messages and an empty list instead of a bad cast.
std::vector<const CustomizationAsset*> VRNDataStore::GetCompleteCustomizableAssetsArray(
    EMetadataType type) const {
    std::vector<const CustomizationAsset*> items;
    for (const auto* record : GetMetadataCollectionArray<TVK::Metadata>(type)) {
        const auto* item = dynamic_cast<const CustomizationAsset*>(record);
        if (!item) {
            M::LogErrorF("DataStore",
                "GetCustomizableAssetsArray: asset of metadata type {0} was not a CustomizationAsset!",
                Engine::EnumName(type));
        } else if (item->IsCustomizationSelectable()) {
            items.push_back(item);
        }
    }
    return items;
}

std::vector<const CustomizationAsset*> VRNDataStore::GetCustomizableAssetsArray(
    EMetadataType type, std::string_view platform, bool isHubLoggedIn) const {
    return Those(GetCompleteCustomizableAssetsArray(type), [&](const CustomizationAsset& item) {
        const auto& platforms = item.ExclusiveOnPlatforms;
        // Items without any restriction are offered everywhere. The others must name the platform
        // in their list.
        if (!item.ExclusiveOnAppleArcade && platforms.empty()) return true;
        const bool isOffered = std::find(platforms.begin(), platforms.end(), platform) != platforms.end();
        // This one item also needs a login to the hub. The check is reached only by items with a
        // restriction.
        return isOffered && (item.AssetName != "candydandy" || isHubLoggedIn);
    });
}

// Progress is looked up for the world of the item. An item whose accomplishment isn't in the
// content counts as locked.
bool VRNDataStore::IsComplete(
    const CustomizationAsset& item, const IRegisterAccomplishmentProgress& progress) const {
    const Accomplishment* accomplishment = GetAccomplishmentByType(item.UnlockedBy);
    return accomplishment &&
        accomplishment->IsComplete(progress.GetProgress(nullptr, item.UnlockedBy, item.WorldCode));
}

// Called by GetThemeableAssetMetadata once the normal lookup has failed. The map is mutable
// because this const method fills it on the first request for an id.
const TVK::Metadata* VRNDataStore::FindSubstitute(EMetadataType type, const std::string& uniqueId) const {
    using enum EMetadataType;
    if (type != Job && type != Vehicle && type != Outfit && type != Avatar) return nullptr;
    // An empty job id stays without a job, whereas an empty vehicle, outfit or avatar id does get
    // a substitute.
    if (type == Job && uniqueId.empty()) return nullptr;
    // Inserts null as a placeholder and chooses only if the id is new. Later requests get the
    // first answer again, which keeps random picks stable; a null that came from an empty table is
    // kept as well.
    const auto [substitute, isNew] = m_MissingMetadataAlternativeMap.try_emplace(uniqueId, nullptr);
    if (!isNew) return substitute->second;

    // An id without a readable number counts as 0, which leads to the first row for jobs and to
    // two seats for vehicles.
    const int number = NumberIn(uniqueId).value_or(0);
    switch (type) {
    case Job:
        substitute->second = GetJobAlternative(number);
        break;
    case Vehicle:
        // An odd number asks for eight seats, an even one for two: "vehicle_3" gets a random
        // eight-seater of any world.
        substitute->second = GetRandomVehicle(number % 2 != 0 ? 8 : 2, {});
        break;
    default:
        substitute->second = AnyOf(GetMetadataCollectionArray<TVK::Metadata>(type));
    }
    return substitute->second;
}

// Goes on after the first gap, so that one run logs all records without localisation. Records that
// aren't localisable are passed over.
bool VRNDataStore::AllLocalisationKeysExist() const {
    bool exist = true;
    for (const auto& entry : Engine::EnumOf<EMetadataType>().Entries()) {
        const auto type = static_cast<EMetadataType>(entry.value);
        if (GetNumMetadatasForType(type) == 0) continue;
        for (const auto* record : GetMetadataCollectionArray<TVK::Metadata>(type)) {
            const auto* localisable = dynamic_cast<const ILocalisableAsset*>(record);
            if (!localisable || localisable->LocalisationKeysExist()) continue;
            M::LogError("DataStore", "Couldn't find localisation for data: " + record->UniqueId);
            exist = false;
        }
    }
    return exist;
}

// Works through the worlds that GetWorlds answers and only ever adds progress; what is already at
// or above the synced level stays as it is.
void VRNDataStore::SyncWithPlayfab() const {
    RegisterAccomplishmentProgressInPlayerPrefs stored;
    for (const World* world : GetWorlds()) {
        const auto levels = TVK::PersistentStorage::GetFromJson<std::vector<int>>(
            world->WorldCode + "_accomplishment_levels", {});
        // The position in the stored list is the value of the accomplishment type. The limit keeps
        // a longer list from producing values beyond the enum.
        const std::size_t count =
            std::min(levels.size(), static_cast<std::size_t>(EAccomplishmentType::Count));
        for (std::size_t i = 0; i < count; ++i) {
            const auto type = static_cast<EAccomplishmentType>(i);
            const Accomplishment* accomplishment = GetAccomplishmentByType(type);
            // Caps a stored level at the highest one that exists.
            const int level = std::min(levels[i], Accomplishment::NUM_LEVELS);
            const int progress = stored.GetProgress(nullptr, type, world->WorldCode);
            if (!accomplishment || accomplishment->GetLevelForValue(progress) >= level) continue;
            // Passes on only the gap. If GetLevel(level - 1) answers 10 and 4 is stored, 6 is
            // registered. Levels count from 1 here but GetLevel from 0, hence the subtraction.
            stored.RegisterProgress(
                nullptr, type, accomplishment->GetLevel(level - 1) - progress, world->WorldCode);
        }
    }
}

}
