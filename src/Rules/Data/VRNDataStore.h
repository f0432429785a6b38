#pragma once
#include "Engine/Core/Random.h"
#include "Rules/Data/Board/Board.h"
#include "Rules/Data/Import/BoardRecords.h"
#include "Rules/Data/Import/Customization.h"
#include "Rules/Data/Import/Job.h"
#include "Rules/Data/Import/MetadataType.h"
#include "Rules/Data/Import/Presence.h"
#include "Rules/Data/Import/Scores.h"
#include "Rules/Data/Import/World.h"
#include "TVK/DataStore/DataStore.h"
#include <functional>
#include <unordered_map>

namespace VRN2 {

class Accomplishment;
class ActionCardLocations;
class Audio;
class CardWeights;
class IRegisterAccomplishmentProgress;
class InputIndicatorMapping;
class SpinnerExtensions;

/// All content of the game: loaded once, then read by everybody. Records live as long as the store.
class VRNDataStore : public TVK::DataStore<EMetadataType> {
public:
    /// Answers the tables and the other data assets of the content, in their order there.
    using Source = std::function<std::vector<std::shared_ptr<TVK::ImportableDataAsset>>()>;

    /// As a rule all of it comes from the resource system, where it stays for the whole run.
    explicit VRNDataStore(Source source = LoadFromAssetBundles);
    ~VRNDataStore();

    const World* GetWorldByCode(std::string_view worldCode) const;
    std::vector<const World*> GetWorlds() const;             ///< those that can be played
    int GetWorldIndex(std::string_view worldCode) const;     ///< -1 for an unknown one
    const Board* GetBoard(std::string_view name = {}) const; ///< one for all names

    /// Records of a world. Where none has exactly this code, none are answered.
    template <class T>
    std::vector<const T*> GetMetadataCollectionArray(EMetadataType type, std::string_view worldCode) const;
    using DataStore::GetMetadataCollectionArray;
    template <class T>
    const T* GetRandomMetadataObject(EMetadataType type) const;
    /// Without a code, of any world.
    template <class T>
    const T* GetRandomThemedMetadataObject(EMetadataType type, std::string_view worldCode) const;
    /// The record of this id. For a job, vehicle, outfit or avatar that the content no longer has, another
    /// one takes its place, the same for the whole run.
    template <class T>
    const T* GetThemeableAssetMetadata(const std::string& uniqueId) const;

    const Vehicle* FindVehicle(std::string_view pack, int seats) const;
    const Vehicle* GetRandomVehicle(
        int seats, std::string_view worldCode) const; ///< without a code, of any world
    const Peg* GetPeg(Peg::EType type, EGender gender) const;
    const Peg* GetFamilyMember(EFamilyMember familyMember) const;
    const Peg* GetRandomPegOfType(Peg::EType type) const;
    const Outfit* GetGraduationOutfit(EEducationLevel level) const;
    const Outfit* GetWeddingOutfit(EGender gender) const;
    const Outfit* GetWeddingOutfit(const std::string& pegId) const;
    std::vector<const Colour*> GetColours() const;
    std::string GetRandomPlayerName(const std::vector<std::string>& exclude = {}) const;

    const ForkChoice* GetForkChoice(ESection section) const;
    /// One for each section; none where it has no choice.
    std::vector<const ForkChoice*> GetForkChoices(const std::vector<ESection>& sections) const;
    std::vector<const Job*> GetJobsForEducationLevel(EEducationLevel level) const;
    /// For a job that is gone, by its position in the table: one of the first twelve that is worth the same.
    const Job* GetJobAlternative(int jobIndex) const;
    const TileData* GetTileDataByTileType(Tile::EType type) const;

    const Accomplishment* GetAccomplishmentByType(EAccomplishmentType type) const;
    const Accomplishment* GetAccomplishmentByTypeString(std::string_view type) const;
    const Audio* GetAudio(std::string_view name) const;
    const Status* GetStatusByType(EStatus status) const;
    const StatusParameter* GetStatusParameterByType(EStatusParameter parameter) const;
    // In the form in which the platforms take them.
    std::vector<TVK::Achievement> GetAchievements() const;
    std::vector<TVK::AchievementStat> GetAchievementStats() const;

    const Scores* GetScores() const { return m_Scores.get(); }
    const ScoreMetadata* GetScoreData() const;
    Reward GetReward(
        std::string_view category, std::string_view variant, int numPlayers, int spinResult) const;
    const CardWeights* GetCardWeights() const { return m_CardWeights.get(); }
    const ActionCardLocations* GetActionCardLocations() const { return m_ActionCardLocations.get(); }
    const SpinnerExtensions* GetSpinnerExtensions() const;
    const InputIndicatorMapping* GetInputIndicatorMapping() const { return m_InputIndicatorMapping.get(); }

    /// What a platform offers in the menus, unlocked or not.
    std::vector<const CustomizationAsset*> GetCustomizableAssetsArray(
        EMetadataType type, std::string_view platform, bool isHubLoggedIn) const;
    /// The same for all platforms.
    std::vector<const CustomizationAsset*> GetCompleteCustomizableAssetsArray(EMetadataType type) const;
    /// Whether the player has unlocked an item.
    bool IsComplete(const CustomizationAsset& item, const IRegisterAccomplishmentProgress& progress) const;

    bool AllLocalisationKeysExist() const;
    /// Raises the progress on this device to the levels that the player's synced data hold.
    void SyncWithPlayfab() const;

protected:
    std::vector<std::shared_ptr<TVK::MetadataCollection>> LoadMetadataCollections() override;
    void Init(const std::vector<std::shared_ptr<TVK::MetadataCollection>>& collections) override;

private:
    static std::vector<std::shared_ptr<TVK::ImportableDataAsset>> LoadFromAssetBundles();
    const TVK::Metadata* FindSubstitute(EMetadataType type, const std::string& uniqueId) const;

    template <class T>
    static const T* AnyOf(const std::vector<const T*>& records) {
        return records.empty()
            ? nullptr
            : records[static_cast<std::size_t>(Engine::Random::Range(0, static_cast<int>(records.size())))];
    }

    Source m_Source;
    std::vector<const World*> m_Worlds;
    std::shared_ptr<Scores> m_Scores;
    std::shared_ptr<CardWeights> m_CardWeights;
    std::shared_ptr<ActionCardLocations> m_ActionCardLocations;
    std::shared_ptr<SpinnerExtensions> m_SpinnerExtensions;
    std::shared_ptr<BoardAsset> m_BoardAsset;
    std::shared_ptr<InputIndicatorMapping> m_InputIndicatorMapping;
    mutable std::unordered_map<std::string, const TVK::Metadata*> m_MissingMetadataAlternativeMap;
};

template <class T>
std::vector<const T*> VRNDataStore::GetMetadataCollectionArray(
    EMetadataType type, std::string_view worldCode) const {
    std::vector<const T*> records = GetMetadataCollectionArray<T>(type);
    std::erase_if(records, [&](const T* record) { return record->WorldCode != worldCode; });
    return records;
}

template <class T>
const T* VRNDataStore::GetRandomMetadataObject(EMetadataType type) const {
    return AnyOf(GetMetadataCollectionArray<T>(type));
}

template <class T>
const T* VRNDataStore::GetRandomThemedMetadataObject(EMetadataType type, std::string_view worldCode) const {
    return AnyOf(worldCode.empty() ? GetMetadataCollectionArray<T>(type)
                                   : GetMetadataCollectionArray<T>(type, worldCode));
}

template <class T>
const T* VRNDataStore::GetThemeableAssetMetadata(const std::string& uniqueId) const {
    const EMetadataType type = GetMetadataTypeFromType<T>();
    const T* record = GetMetadata<T>(type, uniqueId);
    return record ? record : dynamic_cast<const T*>(FindSubstitute(type, uniqueId));
}

}
