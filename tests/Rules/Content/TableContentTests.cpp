/*
 * Checks further tables of the packed content: rows against enumerations, worlds against their
 * jobs, vehicles and rewards, then prices, outfits, the names of computer players and texts. The
 * tests walk over rows, ids or enumeration values and look up what belongs to them in the shared
 * store. The last test differs, as it changes the current language and watches the log while it
 * does so.
 */
#include "Engine/Locale/Language.h"
#include "LogCapture.h"
#include "PackedContent.h"
#include "Rules/Data/FieldRules.h"
#include "Rules/Data/Import/Accomplishment.h"
#include "Rules/Data/Import/Audio.h"
#include "Rules/Data/Import/House.h"
#include "Rules/Data/Localisation.h"
#include "TVK/Debugging/M.h"
#include "TemporaryData.h"
#include <algorithm>
#include <gmock/gmock.h>
#include <set>

using namespace VRN2;
using Engine::EnumName;

namespace {

template <class T>
std::vector<const T*> Rows(EMetadataType type) {
    return PackedContent().GetMetadataCollectionArray<T>(type);
}

/// One row for each value of the enumeration, in their order.
template <class E, class T>
void ExpectRowsOf(EMetadataType table, std::string T::* name) {
    const std::vector<const T*> rows = Rows<T>(table);
    // Comes first because it guards the casts below: rows and values are paired by index. A failed
    // assertion leaves only this helper, so the caller goes on with its next table.
    ASSERT_EQ(rows.size(), static_cast<std::size_t>(E::Count)) << EnumName(table);
    for (std::size_t i = 0; i < rows.size(); ++i)
        EXPECT_EQ(rows[i]->*name, EnumName(static_cast<E>(i))) << rows[i]->UniqueId;
}

}

TEST(TableContent, RowsFollowTheEnumerationsOfTheCode) {
    ExpectRowsOf<EWorldCode>(EMetadataType::World, &World::WorldCode);
    ExpectRowsOf<EStatus>(EMetadataType::Status, &Status::Type);
    ExpectRowsOf<EStatusParameter>(EMetadataType::StatusParameter, &StatusParameter::Key);
    ExpectRowsOf<EAchievement>(EMetadataType::Achievement, &Achievement::Id);
    ExpectRowsOf<EAchievementStat>(EMetadataType::AchievementStat, &AchievementStat::Id);
    for (int i = 0; i < static_cast<int>(Tile::EType::NUM_TYPES); ++i) {
        EXPECT_TRUE(PackedContent().GetTileDataByTileType(static_cast<Tile::EType>(i)))
            << "TileData lacks " << EnumName(static_cast<Tile::EType>(i));
    }
    for (const Section& section : PackedContent().GetBoard()->sections) {
        if (section.connected.size() < 2) continue;
        for (const int next : section.connected)
            EXPECT_TRUE(PackedContent().GetForkChoice(static_cast<ESection>(next)))
                << "ForkChoice lacks a road after " << section.id;
    }
    // Asked for by name, so both are required even if no fork on the board leads to them.
    EXPECT_TRUE(
        PackedContent().GetForkChoice(ESection::Career) && PackedContent().GetForkChoice(ESection::College));
    for (const Achievement* achievement : Rows<Achievement>(EMetadataType::Achievement)) {
        // A stat may be left out, but one that is given has to be a name from the enumeration.
        EXPECT_TRUE(
            achievement->Stat.empty() || Engine::EnumOf<EAchievementStat>().ValueOf(achievement->Stat))
            << achievement->UniqueId;
    }
}

TEST(TableContent, EveryWorldOnOfferHasJobsVehiclesAndRewards) {
    // Without worlds the loop would check nothing and the test would pass.
    ASSERT_FALSE(PackedContent().GetWorlds().empty());
    for (const World* world : PackedContent().GetWorlds()) {
        SCOPED_TRACE(world->UniqueId);
        const auto jobs =
            PackedContent().GetMetadataCollectionArray<Job>(EMetadataType::Job, world->WorldCode);
        // Each level needs four jobs of its own in each world; three careers and five college jobs
        // fail.
        for (const EEducationLevel level :
            {EEducationLevel::Career, EEducationLevel::College, EEducationLevel::Master}) {
            EXPECT_GE(std::ranges::count(jobs, level, &Job::EducationLevel), 4)
                << "jobs for " << EnumName(level);
        }
        EXPECT_TRUE(PackedContent().GetRandomVehicle(2, world->WorldCode));
        for (const auto* accomplishment : Rows<Accomplishment>(EMetadataType::Accomplishment)) {
            const auto items =
                PackedContent().GetCompleteCustomizableAssetsArray(accomplishment->UnlockableMetaDataType);
            EXPECT_TRUE(std::ranges::any_of(items,
                [&](const CustomizationAsset* item) {
                    // Both conditions have to hold for the same item: one unlocked by this
                    // accomplishment in another world does not count.
                    return item->UnlockedBy == accomplishment->AccomplishmentType &&
                        item->WorldCode == world->WorldCode;
                }))
                << accomplishment->UniqueId << " unlocks nothing";
        }
    }
}

TEST(TableContent, MoneyMakesSense) {
    for (const Job* job : Rows<Job>(EMetadataType::Job)) {
        EXPECT_GT(job->Salary, 0) << job->UniqueId;
        EXPECT_GE(job->Taxes, 0) << job->UniqueId;
        EXPECT_GE(job->LuckyNumberBonus, 0) << job->UniqueId;
    }
    const auto houses = Rows<House>(EMetadataType::House);
    EXPECT_GE(houses.size(), 12u);
    for (const House* house : houses) {
        EXPECT_TRUE(house->Price >= 0 && house->Price <= Payment().highest) << house->UniqueId;
        EXPECT_GE(house->SalePrices[0], 0) << house->UniqueId;
        // With less_equal the check is strict: is_sorted fails as soon as a later value is less
        // than or equal to the one before, so 100, 200, 300 passes and 100, 200, 200 fails.
        EXPECT_TRUE(std::ranges::is_sorted(house->SalePrices, std::less_equal<>()))
            << house->UniqueId << ": the sale prices differ and rise";
    }
    for (const auto* accomplishment : Rows<Accomplishment>(EMetadataType::Accomplishment)) {
        // Only the first level is compared with 0, since the order checked next puts the others
        // above it.
        EXPECT_GT(accomplishment->Levels[0], 0) << accomplishment->UniqueId;
        EXPECT_TRUE(std::ranges::is_sorted(accomplishment->Levels, std::less_equal<>()))
            << accomplishment->UniqueId;
    }
}

TEST(TableContent, EverybodyFindsSomethingToWearAndToDrive) {
    for (const EGender gender : {EGender::Blue, EGender::Pink, EGender::Purple}) {
        EXPECT_TRUE(PackedContent().GetPeg(Peg::EType::Body, gender)) << EnumName(gender);
        EXPECT_TRUE(PackedContent().GetWeddingOutfit(gender)) << EnumName(gender);
    }
    for (const EEducationLevel level :
        {EEducationLevel::Career, EEducationLevel::College, EEducationLevel::Master}) {
        EXPECT_TRUE(PackedContent().GetGraduationOutfit(level)) << EnumName(level);
    }
    for (const EFamilyMember member : {EFamilyMember::Baby, EFamilyMember::Pet})
        EXPECT_TRUE(PackedContent().GetFamilyMember(member));

    // what players have who never chose, and what the menu steps through
    for (const char* id : {"peg_0", "peg_1", "peg_2", "peg_3", "peg_4"}) {
        const Peg* peg = PackedContent().GetMetadata<Peg>(EMetadataType::Peg, id);
        EXPECT_TRUE(peg && peg->Type == Peg::EType::Body) << id;
    }
    // Takes null as well and answers false, so a missing id fails the expectation instead of
    // crashing.
    const auto isFree = [](const CustomizationAsset* item) {
        return item && item->UnlockedBy == EAccomplishmentType::None;
    };
    for (const char* id : {"outfit_0", "outfit_1"})
        EXPECT_TRUE(isFree(PackedContent().GetMetadata<Outfit>(EMetadataType::Outfit, id))) << id;
    for (const char* id : {"avatar_0", "avatar_1"})
        EXPECT_TRUE(isFree(PackedContent().GetMetadata<Avatar>(EMetadataType::Avatar, id))) << id;
    EXPECT_TRUE(isFree(PackedContent().GetMetadata<Vehicle>(EMetadataType::Vehicle, "vehicle_0_citymicro2")));
    for (const Vehicle* vehicle : Rows<Vehicle>(EMetadataType::Vehicle)) {
        // Vehicles need a counterpart: a two-seater one with eight seats in its pack, and a
        // vehicle with any other number of seats a two-seater.
        EXPECT_TRUE(PackedContent().FindVehicle(vehicle->Pack, vehicle->Seats == 2 ? 8 : 2))
            << vehicle->UniqueId << " has no partner in its pack";
        EXPECT_TRUE(PackedContent().GetAudio(vehicle->SoundEffect))
            << vehicle->UniqueId << " sounds like " << vehicle->SoundEffect;
    }
}

TEST(TableContent, ComputerPlayersHaveNamesThatCanBeShown) {
    std::set<std::string> names;
    for (const PlayerName* name : Rows<PlayerName>(EMetadataType::PlayerName)) {
        // The size counts bytes, so a letter that takes two of them in UTF-8 uses up two of the
        // 15.
        EXPECT_TRUE(IsValidDisplayName(name->Name) && name->Name.size() <= 15) << name->UniqueId;
        EXPECT_TRUE(names.insert(name->Name).second) << name->UniqueId << " is there twice";
    }
    EXPECT_GE(names.size(), 12u);
}

TEST(TableContent, EverythingHasATextInEveryLanguageOnOffer) {
    TemporaryData data;
    TVK::M::Init();
    // Set up before the languages are read, so that complaints while reading them count as well as
    // those from the loop.
    LogCapture log;
    Engine::Language::Reload();
    for (const std::string& language : Engine::Language::Names()) {
        // The check takes no language and goes by the current one, which therefore has to be set
        // first.
        Engine::Language::SetCurrent(language);
        EXPECT_TRUE(PackedContent().AllLocalisationKeysExist()) << language;
    }
    EXPECT_THAT(log.lines, testing::IsEmpty());
    Engine::Language::Reload();
}
