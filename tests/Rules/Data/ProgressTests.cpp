/*
 * Checks accomplishment progress, the user's names, the filtering of characters and the export of
 * status texts. Progress comes in two kinds behind the same calls: one kept in the persistent
 * storage under world and type, the other kept with a player. The storage is shared by the whole
 * program, so the fixture puts an in-memory one in place for each test and removes it afterwards.
 */
#include "Engine/Locale/WordFilter.h"
#include "Rules/Data/GamePlayer.h"
#include "Rules/Data/Import/Accomplishment.h"
#include "Rules/Data/Localisation.h"
#include "Rules/Data/User.h"
#include "Rules/TestContent.h"
#include "TVK/PersistentStorage/CustomPersistentStorage.h"
#include <gtest/gtest.h>

using namespace VRN2;
using enum EAccomplishmentType;
using TVK::PersistentStorage;

namespace {

/// Forgets everything with the test.
class MemoryStorage : public TVK::CustomPersistentStorage {
public:
    MemoryStorage() : CustomPersistentStorage(nullptr) {}

private:
    // Neither opening nor flushing does anything, so values last no longer than the storage
    // object.
    void Open() override {}
    void Flush() override {}
};

class ProgressTest : public testing::Test {
protected:
    ProgressTest() {
        // Clears whatever storage earlier code in the same process may have left before the new
        // one is set.
        PersistentStorage::Reset();
        PersistentStorage::Init(std::make_unique<MemoryStorage>());
    }
    ~ProgressTest() { PersistentStorage::Reset(); }

    // Built before the constructor's body runs, and so before the storage is in place.
    RegisterAccomplishmentProgressInPlayerPrefs stored;
};

}

TEST_F(ProgressTest, TheDeviceKeepsItByWorldAndType) {
    stored.RegisterProgress(nullptr, BuyHouses, 3, "CL");
    stored.RegisterProgress(nullptr, BuyHouses, 4, "CL");
    // Amounts add up under one key, 3 + 4 = 7. The same type in another world has its own key and
    // stays at 0.
    EXPECT_EQ(PersistentStorage::GetInt("accomplishment_CL_BuyHouses"), 7);
    EXPECT_EQ(stored.GetProgress(nullptr, BuyHouses, "MK"), 0);
    User().DeleteProgressForAccomplishment(BuyHouses, "CL");
    EXPECT_EQ(stored.GetProgress(nullptr, BuyHouses, "CL"), 0);
}

TEST_F(ProgressTest, SimulatedPlayersCountForThemselves) {
    GamePlayer one, two;
    RegisterAccomplishmentProgressInSimulationStats simulated;
    simulated.RegisterProgress(&one, WinGames, 2, "CL");
    simulated.RegisterProgress(&one, None, 2, "CL");
    // Registered for one world and read for another: here the world makes no difference, while the
    // player does.
    EXPECT_EQ(simulated.GetProgress(&one, WinGames, "MK"), 2);
    EXPECT_EQ(simulated.GetProgress(&two, WinGames, "CL"), 0);
}

TEST_F(ProgressTest, SyncedLevelsRaiseItToTheirThresholdOnly) {
    TestContent content;
    for (const EAccomplishmentType type : {TravelSpaces, CollectScore, WinGames, BuyHouses}) {
        Accomplishment& accomplishment =
            content.Add<Accomplishment>("accomplishment_" + Engine::EnumName(type));
        accomplishment.AccomplishmentType = type;
        accomplishment.Levels = {10, 20, 30, 40, 50, 60};
    }
    const auto dataStore = content.Load();
    stored.RegisterProgress(nullptr, TravelSpaces, 15, "CL");
    stored.RegisterProgress(nullptr, CollectScore, 25, "CL");
    // The entries are levels by type. Level 2 means a threshold of 20, so 15 rises to 20 and 25
    // stays. Level 0 gives nothing, and 99 is cut to the last of the six levels, 60.
    PersistentStorage::StoreInJson("CL_accomplishment_levels", std::vector<int>{2, 2, 0, 99, 5});
    dataStore->SyncWithPlayfab();
    // The second call must change nothing, which holds because progress is lifted up to the
    // threshold and not increased by it.
    dataStore->SyncWithPlayfab();
    EXPECT_EQ(stored.GetProgress(nullptr, TravelSpaces, "CL"), 20);
    EXPECT_EQ(stored.GetProgress(nullptr, CollectScore, "CL"), 25);
    EXPECT_EQ(stored.GetProgress(nullptr, WinGames, "CL"), 0);
    EXPECT_EQ(stored.GetProgress(nullptr, BuyHouses, "CL"), 60);
}

TEST_F(ProgressTest, TheUserAlwaysHasAName) {
    struct Names : User::INames {
        std::string platform, published;
        std::string GetPlatformName() override { return platform; }
        std::string GetRandomUniqueName() override { return "HappyOtter7"; }
        void UpdateDisplayName(const std::string& name) override { published = name; }
    };
    auto owned = std::make_unique<Names>();
    // Ownership moves to User on the next line; this reference keeps the object within reach so
    // the test can change the platform name.
    Names& names = *owned;
    User::SetNames(std::move(owned));

    names.platform = "Ida";
    bool invalid = true;
    EXPECT_EQ(User::GetDisplayName(invalid), "Ida");
    EXPECT_FALSE(invalid);
    names.platform = "🎲🎲";
    // A platform name without usable characters is replaced by the random one, which is also
    // published.
    EXPECT_EQ(User::GetDisplayName(invalid), "HappyOtter7");
    EXPECT_TRUE(invalid);
    EXPECT_EQ(names.published, "HappyOtter7");
    // A stored name comes before the platform's, which is still the unusable one.
    PersistentStorage::StoreInJson("displayname", "Otter");
    EXPECT_EQ(User::GetDisplayName(invalid), "Otter");
    EXPECT_FALSE(invalid);

    // The alias does not follow the display name stored above; it changes once something is stored
    // under its own key.
    EXPECT_EQ(User::GetAlias(), "HappyOtter7");
    PersistentStorage::StoreInJson(User::ALIAS_KEY, "Badger");
    EXPECT_EQ(User::GetAlias(), "Badger");
}

TEST(DisplayName, OnlyItsFirstFifteenCharactersCount) {
    EXPECT_TRUE(IsValidDisplayName("José 2"));
    EXPECT_FALSE(IsValidDisplayName(""));
    // Each die takes two UTF-16 units, so eight of them fill 16 and push the letters beyond the
    // fifteenth. Counted as code points, the letters would still be within reach.
    EXPECT_FALSE(IsValidDisplayName("🎲🎲🎲🎲🎲🎲🎲🎲Ida"));
    std::string filtered;
    // True means that something had to be removed, not that the text was valid.
    EXPECT_TRUE(FilterCharacters("Ida🎲^", filtered));
    EXPECT_EQ(filtered, "Ida");
    EXPECT_FALSE(FilterCharacters("Ida", filtered));
}

TEST(StatusCollection, ExportsEveryLanguage) {
    StatusCollection statuses;
    auto status = std::make_shared<Status>();
    status->SteamKey = "#InGame";
    // A term that is not found leaves an empty text, but the token still gets its line.
    status->SteamContentLocKey = "No/Such/Term";
    statuses.Collection.push_back(status);
    EXPECT_TRUE(statuses.ExportText().starts_with(
        "\"lang\"\n{\n\t\"english\"\n\t{\n\t\t\"tokens\"\n\t\t{\n\t\t\t\"#InGame\"\t\"\"\n\t\t}\n\t}\n"))
        << statuses.ExportText();
}
