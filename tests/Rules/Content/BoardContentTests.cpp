/*
 * Checks that the packed board has the shape that the rules count on. A table states which
 * sections follow which, and the tests compare it with the board, then look at the tiles where
 * sections join and at the kinds of tile inside them. Neighbouring sections share the tile on
 * which they meet: it is the last of one and the first of the next. Sections are referred to by
 * number, so their order on the board must be that of ESection.
 */
#include "PackedContent.h"
#include <algorithm>
#include <gmock/gmock.h>
#include <set>

using namespace VRN2;
using enum ESection;
using EType = Tile::EType;

namespace {

class BoardContent : public testing::Test {
protected:
    const Board& board = *PackedContent().GetBoard();
};

// Row i belongs to the section with the value i, so the rows must stay in the order of the enum.
// Two entries mean that the section ends in a fork, one that it runs into the next section, none
// that the board ends there.
const std::vector<std::vector<ESection>> s_RoadsAfter = {
    {Teenage},                    // Career
    {Teenage},                    // College
    {StaySingle, Marriage},       // Teenage
    {YoungAdult},                 // StaySingle
    {YoungAdult},                 // Marriage
    {Investment, Family},         // YoungAdult
    {Adult},                      // Investment
    {Adult},                      // Family
    {ContinueZovu, OnlineCourse}, // Adult
    {Midlife},                    // ContinueZovu
    {Midlife},                    // OnlineCourse
    {Safe, Risky},                // Midlife
    {Old},                        // Safe
    {Old},                        // Risky
    {},                           // Old
};

// Tiles that may not stand where two roads run together.
bool IsStopping(EType type) {
    return type == EType::STOP || type == EType::FORK || type == EType::END;
}

int Count(const Board& board, ESection section, EType type) {
    return static_cast<int>(std::ranges::count_if(
        OwnTiles(board, section), [&](int tile) { return TypeOf(board, tile) == type; }));
}

}

TEST_F(BoardContent, SectionsStandInTheOrderOfLife) {
    // Has to stop the test on a mismatch, because the loop uses the table's indices on the board's
    // sections.
    ASSERT_EQ(board.sections.size(), s_RoadsAfter.size());
    for (std::size_t i = 0; i < s_RoadsAfter.size(); ++i) {
        const Section& section = board.sections[i];
        EXPECT_EQ(section.id, Engine::EnumName(static_cast<ESection>(i)));
        const std::vector<int>& next = section.connected;
        // Compares the numbers in order: Teenage must lead to 3 and 4, StaySingle and Marriage,
        // and 4 and 3 would fail.
        EXPECT_TRUE(std::ranges::equal(
            next, s_RoadsAfter[i], {}, {}, [](ESection to) { return static_cast<int>(to); }))
            << section.id << " leads elsewhere";
    }
}

TEST_F(BoardContent, RoadsMeetOnTheRightTiles) {
    std::set<int> marks;
    for (const Section& section : board.sections) {
        SCOPED_TRACE(section.id);
        // At least a first tile, a second one that marks the section, and a last one, each in its
        // own position.
        ASSERT_GE(section.tiles.size(), 3u);
        EXPECT_TRUE(std::ranges::is_sorted(section.tiles))
            << "the board's tiles run in the order of the track";
        // The first tile can't serve as the mark, since both branches of a fork begin on the same
        // one, as StaySingle and Marriage do on the last tile of Teenage.
        EXPECT_TRUE(marks.insert(section.tiles[1]).second) << "a section is told apart by its second tile";

        const int last = section.tiles.back();
        // A single way on means that the road merges: Career and College both end on the first
        // tile of Teenage. Otherwise the last tile is a fork that all branches begin on, or the
        // end of the board.
        if (section.connected.size() == 1) {
            EXPECT_EQ(last, board.sections[static_cast<std::size_t>(section.connected[0])].tiles[0]);
            EXPECT_NE(TypeOf(board, last), EType::START);
            EXPECT_FALSE(IsStopping(TypeOf(board, last))) << "where roads meet, nobody has to stop";
        } else {
            EXPECT_EQ(TypeOf(board, last), section.connected.empty() ? EType::END : EType::FORK);
            for (const int next : section.connected)
                EXPECT_EQ(board.sections[static_cast<std::size_t>(next)].tiles[0], last);
        }
    }
}

TEST_F(BoardContent, SpecialTilesStandWhereTheRulesExpectThem) {
    for (int i = 0; i < NUM_SECTIONS; ++i) {
        const auto section = static_cast<ESection>(i);
        SCOPED_TRACE(Engine::EnumName(section));
        const std::span<const int> tiles = OwnTiles(board, section);
        const bool isFirst = section == Career || section == College;
        // Only the two sections a game can begin with open on a START, and the count below makes
        // sure that there is no second one further along.
        EXPECT_EQ(TypeOf(board, tiles[0]) == EType::START, isFirst);
        EXPECT_EQ(Count(board, section, EType::START), isFirst ? 1 : 0);
        EXPECT_EQ(Count(board, section, EType::STOP), section == College || section == Marriage ? 1 : 0);
        EXPECT_EQ(Count(board, section, EType::BIRTHDAY), 0) << "no rule knows what happens there";
        EXPECT_EQ(Count(board, section, EType::NOT_ATTRIBUTED), 0);
        // Leaves out the first and the last tile, where a fork or the end may stand: of six tiles
        // it looks at indices 1 to 4. The section needs at least two tiles of its own for this.
        for (const int tile : tiles.subspan(1, tiles.size() - 2)) {
            EXPECT_TRUE(TypeOf(board, tile) != EType::FORK && TypeOf(board, tile) != EType::END)
                << "in the middle of the road";
        }
    }
    // Counts the section's whole list, including the tile it shares with the sections before it,
    // so the sixth tile is index 5 and also the last.
    EXPECT_EQ(board.sections[static_cast<std::size_t>(Old)].tiles.size(), 6u)
        << "houses are sold on the sixth tile of Old";
}

TEST_F(BoardContent, StudentsMeetNothingThatNeedsAJob) {
    for (const int tile : OwnTiles(board, College)) {
        const EType type = TypeOf(board, tile);
        // Only the stretch before the STOP matters here; the tiles behind it may be of any kind.
        // If there were no STOP, the whole section would be checked.
        if (type == EType::STOP) break;
        EXPECT_TRUE(
            type != EType::TAXES && type != EType::JOB && type != EType::FATE_SPIN && type != EType::PAYDAY)
            << "College has a tile " << Engine::EnumName(type) << " before its STOP";
    }
}
