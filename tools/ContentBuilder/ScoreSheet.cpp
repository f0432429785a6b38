/*
 * Turns a checked table into the reward data, one row at a time. Each row yields points, a set of
 * amounts and a parser for its action, which are then registered under the row's category and
 * variant. Rows that share both meet in one entry, so their actions must be of the same kind. A
 * bad row is reported with its column and the next one is read.
 */
#include "ScoreSheet.h"
#include "CellValue.h"
#include "Engine/Core/Enum.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Values.h"
#include <algorithm>
#include <array>
#include <map>

using namespace VRN2;

namespace {

// The order is that of Column below, whose values index these names as well as the cells of a row.
constexpr std::array<std::string_view, 8> Names = {
    "Category", "Variant", "Action", "Points", "All", "2", "3", "4"};
enum Column { Category, Variant, Action, Points, All };

int Number(std::string_view text) {
    return std::stoi(CellToJson(Engine::ValueTypeOf<int>(), text));
}

// "Wealth 2" puts 2 at the place of Wealth; attributes that aren't named stay at zero. The
// attribute's number serves as index, and at() throws if it lies outside the array.
AttributePoints ReadPoints(const std::string& text) {
    AttributePoints points{};
    for (const std::string& part : Engine::Text::Split(text, ",")) {
        const std::vector<std::string> words = Engine::Text::Split(Engine::Text::Trim(part), " ");
        if (words.size() != 2) throw std::invalid_argument("\"" + part + "\" doesn't read like \"Wealth 2\"");
        const int attribute = Number(CellToJson(Engine::ValueTypeOf<EAttribute>(), words[0]));
        points.at(static_cast<std::size_t>(attribute)) = Number(words[1]);
    }
    return points;
}

}

std::shared_ptr<Scores> ReadScoreSheet(const TableFile& table, Problems& problems) {
    auto scores = std::make_shared<Scores>();
    scores->ScoreData = std::make_shared<ScoreMetadata>();
    std::vector<std::string> columns;
    for (const TableFile::Cell& column : table.columns)
        columns.push_back(column.text);
    // Must come before any row is read: cells are found by position, and a row has just as many
    // cells as there are columns.
    if (!std::equal(columns.begin(), columns.end(), Names.begin(), Names.end())) {
        problems.Add(table.path, table.columns[0].line,
            "the columns must be Category, Variant, Action, Points, All, 2, 3 and 4");
        return scores;
    }

    for (std::size_t row = 0; row < table.rows.size(); ++row) {
        const auto& cells = table.rows[row].cells;
        std::size_t column = Points;
        try {
            const AttributePoints points =
                cells[Points].text.empty() ? AttributePoints{} : ReadPoints(cells[Points].text);
            ScoreSet set;
            // Counts with the outer variable, so that the catch below names the cell that failed.
            // "All" is stored as 0 players, the others under the number in their heading.
            for (column = All; column < Names.size(); ++column) {
                const int players = column == All ? 0 : Number(Names[column]);
                if (!cells[column].text.empty()) set.Scores.emplace_back(players, Number(cells[column].text));
            }

            column = Action;
            const std::string& action = cells[Action].text;
            std::shared_ptr<ScoreParser> parser = Scores::GetScoreParserForAction(action);
            if (!parser && !action.empty()) {
                throw std::invalid_argument("\"" + action +
                    "\" is none of Collect, Deduct, SpinRedBlack(), Bonus(), BonusMiss(), RankCollect(), "
                    "SpinRank() and Range()");
            }
            ScoreCategoryVariant& entry = scores->ScoreData->RegisterScoreCategory(cells[Category].text)
                                              .RegisterVariant(cells[Variant].text, parser, points);
            if (!parser) continue;
            // The entry may stem from an earlier row, so its parser needn't be the one just made.
            // Further results are added to that older parser.
            if (!entry.Parser() || entry.Parser()->ToString() != parser->ToString())
                throw std::invalid_argument("earlier rows of this entry have another kind of action");
            // An action with result values has its amounts kept for those results; without a
            // results set they belong to the parser itself.
            if (ScoreResultSet* results =
                    entry.Parser()->RegisterScoreResultsSet(Scores::GetResultValuesForAction(action))) {
                results->SetScoreSet(std::move(set));
            } else {
                entry.Parser()->SetScoreSet(std::move(set));
            }
        } catch (const std::exception& problem) {
            problems.Add(table.path, cells[column].line,
                "Scores, row " + std::to_string(row) + ", column " + std::string(Names[column]) + ": " +
                    problem.what());
        }
    }
    scores->Serialize();
    return scores;
}
