/*
 * Small tables of records are put together in a TestContent, loaded into a VRNDataStore and looked
 * up there, so the expectations follow from rows written a few lines above them. Add hands back a
 * reference for filling in a row, and Load makes the store. One test takes the long way: it writes
 * the assets into a bundle on disk and has a store load itself through the resource system. The
 * last two tests need no store.
 */
#include "Engine/Device/Folders.h"
#include "Rules/Data/Import/Accomplishment.h"
#include "Rules/Data/Import/Cards.h"
#include "Rules/Data/Import/House.h"
#include "Rules/Data/Import/InputIndicatorMapping.h"
#include "Rules/Data/RegisterTypes.h"
#include "Rules/TestContent.h"
#include "TVK/DataStore/DataAssets.h"
#include "TVK/ResourceSystem/AssetBundleResourceLoadHandler.h"
#include "TVK/ResourceSystem/DefaultAssetBundleLoader.h"
#include "TVK/ResourceSystem/ResourceSystem.h"
#include <gmock/gmock.h>

using namespace VRN2;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Keeps the order of the range, so lists can be compared with ElementsAre. A null pointer becomes
// "none", which shows up as a mismatch instead of a crash.
std::vector<std::string> Ids(const auto& records) {
    std::vector<std::string> ids;
    for (const auto* record : records)
        ids.push_back(record ? record->UniqueId : "none");
    return ids;
}

Job& AddJob(TestContent& content, const std::string& id, int salary, const std::string& world = "CL") {
    Job& job = content.Add<Job>(id);
    job.Salary = salary;
    job.WorldCode = world;
    return job;
}

void AddVehicle(TestContent& content, const std::string& id, const std::string& pack, int seats,
    const std::string& world) {
    Vehicle& vehicle = content.Add<Vehicle>(id);
    vehicle.Pack = pack;
    vehicle.Seats = seats;
    vehicle.WorldCode = world;
}

}

TEST(VRNDataStore, FindsWorldsByCode) {
    TestContent content;
    // NumRows is read before Add puts the row in, so the ids run from world_0 to world_2. Two
    // worlds share MK, and the later one is expected from the lookup, by record as by index.
    for (const char* code : {"MK", "MK", ""}) {
        World& world = content.Add<World>("world_" + std::to_string(content.NumRows("World")));
        world.WorldCode = code;
        world.Available = true;
    }
    // Available stays unset here: this world is found by its code but is missing from GetWorlds.
    content.Add<World>("world_4").WorldCode = "HH";
    const auto dataStore = content.Load();
    EXPECT_EQ(dataStore->GetWorldByCode("MK")->UniqueId, "world_1");
    EXPECT_EQ(dataStore->GetWorldIndex("MK"), 1);
    EXPECT_EQ(dataStore->GetWorldIndex("mk"), -1);
    EXPECT_EQ(dataStore->GetWorldByCode("HH")->UniqueId, "world_4");
    EXPECT_THAT(Ids(dataStore->GetWorlds()), ElementsAre("world_0", "world_1", "world_2"));
}

TEST(VRNDataStore, RecordsThatAreGoneHaveTheSameSubstituteForTheWholeRun) {
    TestContent content;
    // Salaries run from 10 to 60 and start again, so job_1 and job_7 both have 20. job_12 in MK
    // shares that 20, while the 999 of job_13 is in no other row. The two lookups with _gone rest
    // on this.
    for (int i = 0; i < 12; ++i)
        AddJob(content, "job_" + std::to_string(i), 10 * (i % 6 + 1));
    AddJob(content, "job_12", 20, "MK");
    AddJob(content, "job_13", 999, "MK");
    // Even numbers get 2 seats and odd ones 8. The ids 23 and 24 lie beyond these eight rows;
    // their remainders by eight, 7 and 0, fit the seats expected below.
    for (int i = 0; i < 8; ++i)
        AddVehicle(content, "vehicle_" + std::to_string(i), "pack", i % 2 ? 8 : 2, "CL");
    content.Add<Peg>("peg_0");
    const auto dataStore = content.Load();

    EXPECT_EQ(dataStore->GetThemeableAssetMetadata<Job>("job_13")->UniqueId, "job_13");
    EXPECT_EQ(dataStore->GetThemeableAssetMetadata<Job>("job_12_gone")->UniqueId, "job_1");
    EXPECT_EQ(dataStore->GetThemeableAssetMetadata<Job>("job_13_gone")->UniqueId, "job_13");
    // An empty id means no record and stays null, whereas an id without a usable number still has
    // to lead to some job.
    EXPECT_EQ(dataStore->GetThemeableAssetMetadata<Job>(""), nullptr);
    EXPECT_NE(dataStore->GetThemeableAssetMetadata<Job>("rubbish"), nullptr);
    EXPECT_NE(dataStore->GetThemeableAssetMetadata<Job>("job_-3"), nullptr);
    EXPECT_EQ(dataStore->GetThemeableAssetMetadata<Vehicle>("vehicle_23_gone")->Seats, 8);
    EXPECT_EQ(dataStore->GetThemeableAssetMetadata<Vehicle>("vehicle_24_gone")->Seats, 2);
    const Vehicle* substitute = dataStore->GetThemeableAssetMetadata<Vehicle>("vehicle_40_gone");
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(dataStore->GetThemeableAssetMetadata<Vehicle>("vehicle_40_gone"), substitute);
    EXPECT_EQ(dataStore->GetThemeableAssetMetadata<Peg>("peg_9"), nullptr);
}

TEST(VRNDataStore, DrawsAmongWhatFits) {
    TestContent content;
    AddVehicle(content, "vehicle_0", "city", 2, "CL");
    AddVehicle(content, "vehicle_1", "city", 8, "CL");
    AddVehicle(content, "vehicle_2", "boat", 2, "MK");
    for (const char* name : {"Ann", "Bob", "Cleo"})
        content.Add<PlayerName>(name).Name = name;
    const auto dataStore = content.Load();
    Engine::Random::Seed(4);
    EXPECT_EQ(dataStore->FindVehicle("city", 8)->UniqueId, "vehicle_1");
    EXPECT_EQ(dataStore->GetRandomVehicle(2, "SW"), nullptr);
    bool seen[3] = {};
    for (int i = 0; i < 50; ++i) {
        EXPECT_EQ(dataStore->GetRandomVehicle(2, "MK")->UniqueId, "vehicle_2");
        // An empty world code lets vehicles of every world in, so vehicle_0 and vehicle_2 both
        // have to turn up within fifty draws, but not vehicle_1 with its 8 seats. The last
        // character of the id becomes the index into seen, which works as long as the ids end in 0
        // to 2.
        seen[dataStore->GetRandomVehicle(2, "")->UniqueId.back() - '0'] = true;
        EXPECT_EQ(dataStore->GetRandomPlayerName({"Ann", "Cleo"}), "Bob");
    }
    EXPECT_TRUE(seen[0] && !seen[1] && seen[2]);
    EXPECT_NE(dataStore->GetRandomPlayerName({"Ann", "Bob", "Cleo"}), "")
        << "with all names taken, one is used again";
}

TEST(VRNDataStore, MenusOfferWhatCanBeChosenHere) {
    TestContent content;
    for (const char* world : {"CL", "", "CL", "CL"})
        content.Add<Outfit>("outfit_" + std::to_string(content.NumRows("Outfit"))).WorldCode = world;
    Outfit& exclusive = content.Add<Outfit>("outfit_4");
    exclusive.WorldCode = "CL";
    exclusive.ExclusiveOnPlatforms = {"Phone"};
    // Apart from its id, this differs from outfit_4 in the asset name alone. With that name it is
    // offered when the hub flag is set and not otherwise.
    Outfit& hubOnly = content.Add<Outfit>("outfit_5");
    hubOnly.WorldCode = "CL";
    hubOnly.AssetName = "candydandy";
    hubOnly.ExclusiveOnPlatforms = {"Phone"};
    const auto dataStore = content.Load();
    const auto offered = [&](const char* platform, bool hub) {
        return Ids(dataStore->GetCustomizableAssetsArray(EMetadataType::Outfit, platform, hub));
    };
    EXPECT_THAT(offered("Desktop", true), ElementsAre("outfit_0", "outfit_2", "outfit_3"));
    EXPECT_THAT(offered("Phone", false), ElementsAre("outfit_0", "outfit_2", "outfit_3", "outfit_4"));
    EXPECT_EQ(offered("Phone", true).size(), 5u);
    EXPECT_THAT(Ids(dataStore->GetCompleteCustomizableAssetsArray(EMetadataType::World)), IsEmpty());
}

TEST(VRNDataStore, AssetNamesFollowFromTheRecord) {
    TestContent content;
    AddVehicle(content, "vehicle_0", "P", 2, "CL");
    Vehicle& vehicle = content.Add<Vehicle>("vehicle_1");
    vehicle.Pack = "P";
    vehicle.WorldCode = "CL";
    vehicle.AssetName = "N";
    vehicle.AssetType = "Vehicle";
    content.Load();
    EXPECT_EQ(vehicle.GetAssetFileName(), "CL_Vehicle_P_N");
    EXPECT_EQ(vehicle.GetAssetFileName({"Big"}), "CL_Vehicle_P_Big_N");
    // The bundle name is the file name in lower case behind a prefix. The path in the next line
    // spells the world out as Classic but keeps CL in the file name.
    EXPECT_EQ(vehicle.GetAssetBundleName(EAssetKind::Model), "prefab_cl_vehicle_p_n");
    EXPECT_EQ(vehicle.GetFullAssetPath(EAssetKind::Model), "3D/Classic/Vehicle/P/CL_Vehicle_P_N");

    // This card is in no table and has no world code, so its file name starts with the asset type.
    // The section, once set, adds a last folder to the directory.
    ActionCard card;
    card.AssetType = "ActionCard";
    card.AssetName = "dice";
    card.ActionCardType = EActionCardType::RedBlack;
    EXPECT_EQ(card.GetAssetFileName(), "ActionCard_RedBlack_dice");
    card.Section = ESection::Old;
    EXPECT_EQ(card.GetAssetDirectory(EAssetKind::Picture), "UI/ActionCard/RedBlack/Old");
}

TEST(VRNDataStore, ComesWholeOutOfABundle) {
    RegisterRulesTypes();
    TestContent content;
    content.Reward("House", "CollectWealth", 5, {0, 0, 2});
    AddJob(content, "job_0", 30);
    House& house = content.Add<House>("house_0");
    house.SalePrices = {1, 2, 3, 4, 5, 6};
    auto weights = std::make_shared<CardWeights>();
    weights->SetValuesDict({{ESection::Career, {{EActionCardType::RedBlack, 2.5f}}}});
    weights->Serialize();
    content.Add(weights);

    Engine::BundleWriter bundle;
    int number = 0;
    for (const auto& asset : content.Assets())
        bundle.Add("datastore/" + std::to_string(number++) + ".asset", TVK::DataAssets::ToBytes(asset));
    // Has to live until the store has loaded, because the loader reads from this folder. The
    // bundle lies in test/datastore beneath it, matching the name given to the handler.
    const Engine::Folders::Temporary folder;
    Engine::WriteFile(folder.Path() / "test" / "datastore", bundle.Finish());
    TVK::ResourceSystem::Init(std::make_shared<TVK::AssetBundleResourceLoadHandler>(
        "test", std::make_unique<TVK::DefaultAssetBundleLoader>(folder.Path()), false, true));
    VRNDataStore dataStore;
    dataStore.Load();
    // The resource system is shared by the whole program, so it is cleared again. What is checked
    // from here on must already be in the store.
    TVK::ResourceSystem::Init(nullptr);

    EXPECT_EQ(dataStore.GetThemeableAssetMetadata<Job>("job_0")->Salary, 30);
    EXPECT_EQ(dataStore.GetThemeableAssetMetadata<Job>("job_0")->GetWorld(), dataStore.GetWorldByCode("CL"));
    EXPECT_EQ(dataStore.GetMetadata<House>("house_0")->SalePrices, house.SalePrices);
    EXPECT_EQ(dataStore.GetReward("House", "CollectWealth", 4, 0).attributes, (AttributePoints{0, 0, 2}));
    EXPECT_THAT(dataStore.GetCardWeights()->GetWeightsForSection(ESection::Career), ElementsAre(2.5f));
}

TEST(VRNDataStore, AchievementsGoToThePlatformInItsForm) {
    TestContent content;
    // UniqueId names the row, while Id is what the platform gets. The reference is read again
    // after Load, so the record has to stay where it is in content.
    Achievement& spins = content.Add<Achievement>("achievement_0");
    spins.Id = "ACH_SPIN_TO_WIN";
    spins.DisplayName = "Spin to win";
    spins.Stat = "STAT_NUM_SPINS";
    spins.MaxValue = 50;
    spins.MilestoneStep = 10;
    spins.XboxId = 3;
    content.Add<AchievementStat>("achievementstat_0").Id = "STAT_NUM_SPINS";
    const auto dataStore = content.Load();
    const auto achievements = dataStore->GetAchievements();
    ASSERT_EQ(achievements.size(), 1u);
    EXPECT_EQ(achievements[0].Id, spins.Id);
    EXPECT_EQ(achievements[0].DisplayName, spins.DisplayName);
    EXPECT_EQ(achievements[0].StatId, dataStore->GetAchievementStats().at(0).Id);
    EXPECT_EQ(achievements[0].MaxValue, 50);
    EXPECT_EQ(achievements[0].MilestoneStep, 10);
    EXPECT_EQ(achievements[0].XboxID, 3);
    EXPECT_EQ(achievements[0].PS5ID, -1);
}

TEST(VRNDataStore, CardTablesAnswerBySectionAndType) {
    using enum EActionCardType;
    // Family gets no weights and is expected to take those of Career. The zero in Old must not be
    // mistaken for a missing weight: it stays 0 and doesn't turn into the 1.5 of Career.
    auto weights = std::make_shared<CardWeights>();
    weights->SetValuesDict({{ESection::Career, {{AllPlayersSpin, 1.5f}, {RedBlack, 2.0f}}},
        {ESection::Old, {{AllPlayersSpin, 0.0f}, {RedBlack, 4.0f}}}});
    weights->Serialize();
    auto locations = std::make_shared<ActionCardLocations>();
    locations->SetValuesDict({{ESection::Career, {{RedBlack, "A1 , B2"}}}});
    locations->Serialize();
    const auto dataStore = TestContent().Add(weights).Add(locations).Load();

    // spin keeps its default type, which the 1.5 expected below shows to be AllPlayersSpin. The
    // type of loan is missing from the table, so its weight is 0.
    ActionCard spin, redBlack, loan;
    redBlack.ActionCardType = RedBlack;
    loan.ActionCardType = RepayLoan;
    const std::vector<const ActionCard*> cards = {&redBlack, &spin, &loan};
    EXPECT_THAT(dataStore->GetCardWeights()->GetWeightsForCards(cards, ESection::Old), ElementsAre(4, 0, 0));
    EXPECT_THAT(
        dataStore->GetCardWeights()->GetWeightsForCards(cards, ESection::Family), ElementsAre(2, 1.5f, 0));
    EXPECT_THAT(dataStore->GetCardWeights()->GetWeightsForSection(ESection::Family), ElementsAre(1.5f, 2));
    EXPECT_EQ(dataStore->GetActionCardLocations()->GetActionCardIdsForSection(RedBlack, ESection::Career),
        "A1 , B2");
    // Unlike the weights, locations don't fall back to Career: a section without an entry gives an
    // empty string.
    EXPECT_EQ(dataStore->GetActionCardLocations()->GetActionCardIdsForSection(RedBlack, ESection::Old), "");
}

TEST(Accomplishment, LevelsAreReachedAtTheirThresholds) {
    Accomplishment accomplishment;
    accomplishment.Levels = {10, 20, 30, 40, 50, 60};
    // A threshold belongs to the level it opens, so 9 is still level 0 and 10 is level 1. Complete
    // means that the last threshold, 60, is reached.
    EXPECT_EQ(accomplishment.GetLevelForValue(9), 0);
    EXPECT_EQ(accomplishment.GetLevelForValue(10), 1);
    EXPECT_FALSE(accomplishment.IsComplete(59));
    EXPECT_TRUE(accomplishment.IsComplete(60));
}

TEST(InputIndicatorMapping, KnowsControllersByNameAndPattern) {
    InputIndicatorMapping mapping;
    InputIndicatorMap pad, other;
    pad.Name = "Gamepad";
    // The first pattern is anchored at both ends and so rejects "wireless pad 2" for its ending.
    // The second has no anchors and finds its text in the middle of "My XPad 2". Case doesn't
    // count.
    pad.Matches = {"^wireless .*pad$", "x-?pad"};
    pad.Entries = {{"ButtonSouth", {"A", "Cross"}}};
    other.Name = "Other";
    // Copies both maps, so later results are compared with the pointer from the first lookup and
    // not with the address of pad.
    mapping.InputIndicatorMaps = {pad, other};

    const InputIndicatorMap* found = mapping.Lookup("GAMEPAD");
    ASSERT_NE(found, nullptr);
    EXPECT_EQ(mapping.Lookup("Wireless Living Room PAD"), found);
    EXPECT_EQ(mapping.Lookup("My XPad 2"), found);
    EXPECT_EQ(mapping.Lookup("wireless pad 2"), nullptr);
    EXPECT_EQ(mapping.Lookup("other")->GetFallbackIdentifier(), "Other");
    EXPECT_EQ(found->GetFallbackIdentifier(), "^wireless .*pad$");
    ASSERT_NE(found->Lookup("cross"), nullptr);
    EXPECT_EQ(*found->Lookup("cross"), "ButtonSouth");
    EXPECT_EQ(found->Lookup("triangle"), nullptr);
}
