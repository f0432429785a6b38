/*
 * Tests the readers that turn a board's text and a score table into game data. Right input must
 * give the expected tiles and rewards without any problem; wrong input must give exactly the
 * listed messages, in their order. Both readers collect what is wrong in a Problems object, which
 * the tests compare line by line.
 */
#include "BoardText.h"
#include "Rules/Data/RegisterTypes.h"
#include "ScoreSheet.h"
#include <gmock/gmock.h>

using namespace VRN2;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Tiles are numbered as they are written: START 0, PAYDAY 1, START 2, STOP 3, ACTION 4. An
// indented line carries on the section above it. The sections with a lone ACTION are there because
// a missing section is a problem.
constexpr std::string_view Track = R"(
# A fork, a joint, and sections that have nothing of interest
Career:       START PAYDAY -> Teenage
College:      START STOP -> Teenage
Teenage:      ACTION   # here both roads meet
              HOUSE FORK -> StaySingle Marriage
StaySingle:   JOB TAXES -> YoungAdult
Marriage:     STOP -> YoungAdult
YoungAdult:   PAYDAY END
Investment:   ACTION
Family:       ACTION
Adult:        ACTION
ContinueZovu: ACTION
OnlineCourse: ACTION
Midlife:      ACTION
Safe:         ACTION
Risky:        ACTION
Old:          ACTION
)";

// Sections hold indices into the board's tiles; the types behind them make the expectations
// readable.
std::vector<std::string> Types(const Board& board, ESection section) {
    std::vector<std::string> types;
    for (const int tile : board.sections[static_cast<std::size_t>(section)].tiles)
        types.push_back(board.tiles[static_cast<std::size_t>(tile)].type);
    return types;
}

}

TEST(BoardText, SectionsShareTheTilesWhereTheyMeet) {
    Problems problems;
    const Board board = ReadBoard("board/Track.board", Track, problems);
    EXPECT_THAT(problems.Lines(), testing::IsEmpty());
    EXPECT_THAT(Types(board, ESection::Career), ElementsAre("START", "PAYDAY", "ACTION"));
    EXPECT_THAT(Types(board, ESection::Teenage), ElementsAre("ACTION", "HOUSE", "FORK"));
    // StaySingle has only JOB and TAXES of its own: it begins with the FORK that leads to it and
    // ends with the first tile of YoungAdult.
    EXPECT_THAT(Types(board, ESection::StaySingle), ElementsAre("FORK", "JOB", "TAXES", "PAYDAY"));
    EXPECT_THAT(Types(board, ESection::Marriage), ElementsAre("FORK", "STOP", "PAYDAY"));
    EXPECT_THAT(board.sections[2].connected, ElementsAre(3, 4));
    // Tile 4 is the ACTION that opens Teenage, and both Career and College end on it.
    EXPECT_THAT(board.GetTileSections(board.tiles[4].id), ElementsAre(0, 1, 2));
    EXPECT_EQ(board.GetTileSections(board.tiles[0].id).size(), 1u); // each start is its own
}

TEST(BoardText, ReportsWhatIsWrong) {
    Problems problems;
    ReadBoard("board/Track.board", "Career: STRAT -> Teenager\nColege: PAYDAY", problems);
    // One pass reports all four, so reading goes on after a mistake. Of the sections that are
    // absent, only the first is named.
    EXPECT_THAT(problems.Lines(),
        ElementsAre(HasSubstr("Track.board:1: \"STRAT\" is no type of tile; did you mean START?"),
            HasSubstr("Track.board:2: the section Colege stands where College was expected"),
            HasSubstr("Career leads to Teenager, which is no section; did you mean Teenage?"),
            HasSubstr("the section Teenage is missing")));
}

TEST(ScoreSheet, RowsBecomeEntries) {
    RegisterRulesTypes();
    Problems problems;
    const auto table = TableFile::Read("tables/Scores.table", R"(
        Category   | Variant  | Action              | Points               | All | 2  | 3 | 4
        Loan       | TakeLoan | Collect             |                      | 50  |    |   | 60
        STOP       | Marriage | SpinRedBlack(Red)   | Happiness 2          | 10  |    |   |
        STOP       | Marriage | SpinRedBlack(Black) |                      | 20  |    |   |
        STOP       | Graduate |                     | Knowledge 1, Wealth 3 |    |    |   |
    )",
        problems);
    const auto scores = ReadScoreSheet(*table, problems);
    EXPECT_THAT(problems.Lines(), testing::IsEmpty());
    scores->Deserialize();
    scores->Init();
    const ScoreMetadata& data = *scores->ScoreData;
    // No column for 3 is filled, so the amount under All counts; for 4 the column's own 60
    // replaces it.
    EXPECT_EQ(data.GetReward("Loan", "TakeLoan", 3, 0).money, 50);
    EXPECT_EQ(data.GetReward("Loan", "TakeLoan", 4, 0).money, 60);
    // The last argument picks the row by its action: 7 falls to Red, 8 to Black.
    EXPECT_EQ(data.GetReward("STOP", "Marriage", 2, 7).money, 10);
    EXPECT_EQ(data.GetReward("STOP", "Marriage", 2, 8).money, 20);
    // The points stand in the Red row only, yet 8 gets them too: they hold for the whole variant.
    EXPECT_EQ(data.GetReward("STOP", "Marriage", 2, 8).attributes, (AttributePoints{2, 0, 0}));
    EXPECT_EQ(data.GetReward("STOP", "Graduate", 2, 0).attributes, (AttributePoints{0, 1, 3}));
}

// Rows count from 0 below the header. Row 3 is right by itself, but row 4 has the same category
// and variant with another kind of action, which is reported there. The other rows have variants
// of their own, so each gives a single message.
TEST(ScoreSheet, ReportsWrongCells) {
    RegisterRulesTypes();
    Problems problems;
    const auto table = TableFile::Read("tables/Scores.table",
        "Category | Variant | Action | Points | All | 2 | 3 | 4\n"
        "A | B | Colect | | 5 | | |\n"
        "A | C | Collect | Welth 2 | 5 | | |\n"
        "A | D | Collect | | 5 | x | |\n"
        "A | E | Collect | | 5 | | |\n"
        "A | E | Bonus(1) | | 5 | | |\n",
        problems);
    ReadScoreSheet(*table, problems);
    EXPECT_THAT(problems.Lines(),
        ElementsAre(HasSubstr("row 0, column Action: \"Colect\" is none of"),
            HasSubstr("row 1, column Points: \"Welth\" is no"),
            HasSubstr("row 2, column 2: \"x\" is no whole number"),
            HasSubstr("row 4, column Action: earlier rows")));
}
