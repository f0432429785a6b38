/*
 * Reads the board's text in two passes. The first cuts it into words and gathers a Road for each
 * heading, the second turns the names of following sections into indexes, which has to wait
 * because a section may lead to one further down. Each tile is stored once in the board, and
 * sections refer to it by position, so a shared tile is the same number in several sections. Most
 * problems are noted and reading goes on, so that one run reports many of them.
 */
#include "BoardText.h"
#include "Engine/Core/Enum.h"
#include "Engine/Core/Text.h"
#include <algorithm>
#include <sstream>

using namespace VRN2;

namespace {

struct Road {
    std::string name;
    // Where the heading stands; unknown followers are reported for this line, even if they are
    // written further down.
    int line;
    std::vector<int> own; ///< positions in the board's tiles
    std::vector<std::string> next;
};

// The position in this list is the place where ReadBoard expects the section, so the values have
// to run from 0 to NUM without gaps.
std::vector<std::string> SectionNames() {
    std::vector<std::string> names;
    for (int i = 0; i < static_cast<int>(ESection::NUM); ++i)
        names.push_back(Engine::EnumName(static_cast<ESection>(i)));
    return names;
}

std::vector<std::string> TileNames() {
    std::vector<std::string> names;
    for (int i = 0; i < static_cast<int>(Tile::EType::NUM_TYPES); ++i)
        names.push_back(Engine::EnumName(static_cast<Tile::EType>(i)));
    return names;
}

/// The section's own tiles with those that it shares.
std::vector<int> TilesOf(
    const Road& road, const std::vector<Road>& roads, const std::vector<int>& connected) {
    std::vector<int> tiles = road.own;
    // Suppose A has tiles 0 1 2 and leads to B and C, B has 3 4, C has 5, both lead to D, and D
    // has 6 7. Then A stays 0 1 2, B becomes 2 3 4 6, C becomes 2 5 6 and D stays 6 7.
    if (connected.size() == 1 && !roads[static_cast<std::size_t>(connected[0])].own.empty())
        tiles.push_back(roads[static_cast<std::size_t>(connected[0])].own[0]);
    for (const Road& before : roads) {
        const bool isFork = before.next.size() > 1 &&
            std::find(before.next.begin(), before.next.end(), road.name) != before.next.end();
        if (isFork && !before.own.empty()) tiles.insert(tiles.begin(), before.own.back());
    }
    return tiles;
}

}

Board ReadBoard(const std::filesystem::path& path, std::string_view text, Problems& problems) {
    const std::vector<std::string> sectionNames = SectionNames();
    const std::vector<std::string> tileNames = TileNames();
    Board board;
    board.id = path.stem().string();
    std::vector<Road> roads;
    bool readsNext = false;
    int number = 0;
    for (const std::string& line : Engine::Text::Split(text, "\n")) {
        ++number;
        // Without a "#", find gives npos and substr keeps the whole line.
        std::istringstream words(line.substr(0, line.find('#')));
        for (std::string word; words >> word;) {
            // Words end only at white space, so the colon has to touch the name and the arrow has
            // to stand alone: "HOUSE->Teenage" would be reported as an unknown tile.
            if (word.ends_with(':')) {
                word.pop_back();
                const std::string expected =
                    roads.size() < sectionNames.size() ? sectionNames[roads.size()] : "none";
                if (word != expected)
                    problems.Add(
                        path, number, "the section " + word + " stands where " + expected + " was expected");
                // A section with the wrong name is added all the same, since the next expected
                // name follows from the number of roads.
                roads.push_back({word, number, {}, {}});
                readsNext = false;
            } else if (roads.empty()) {
                problems.Add(path, number, "\"" + word + "\" stands before the first section");
                // There is no road yet that could take the word, and the branches below use
                // roads.back().
                return board;
            } else if (word == "->") {
                readsNext = true;
            } else if (readsNext) {
                roads.back().next.push_back(word);
            } else {
                if (std::find(tileNames.begin(), tileNames.end(), word) == tileNames.end()) {
                    problems.Add(
                        path, number, "\"" + word + "\" is no type of tile" + DidYouMean(word, tileNames));
                }
                // Counts the section's own tiles only: in the example at TilesOf, tile 3 is {1,
                // 0}, though the shared fork stands before it in B.
                const Coord id{static_cast<int>(roads.size()) - 1, static_cast<int>(roads.back().own.size())};
                roads.back().own.push_back(static_cast<int>(board.tiles.size()));
                board.tiles.push_back({id, word});
            }
        }
    }

    for (const Road& road : roads) {
        Section section;
        section.id = road.name;
        for (const std::string& next : road.next) {
            const auto found = std::find_if(
                roads.begin(), roads.end(), [&](const Road& other) { return other.name == next; });
            if (found != roads.end()) {
                section.connected.push_back(static_cast<int>(found - roads.begin()));
            } else {
                problems.Add(path, road.line,
                    road.name + " leads to " + next + ", which is no section" +
                        DidYouMean(next, sectionNames));
            }
        }
        section.tiles = TilesOf(road, roads, section.connected);
        board.sections.push_back(std::move(section));
    }
    if (roads.size() < sectionNames.size())
        problems.Add(path, number, "the section " + sectionNames[roads.size()] + " is missing");
    return board;
}
