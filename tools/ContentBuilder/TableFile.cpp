/*
 * Reads the text of a table into columns and rows of equal width. Lines are first split into
 * cells, while those with "@" set flags or open a group; a sideways table is then turned, and only
 * after that is the first line taken as the heading. Cells remember their line in the file through
 * all of this, so that later problems can point to it.
 */
#include "TableFile.h"
#include "Engine/Core/Text.h"
#include <algorithm>

namespace Text = Engine::Text;

namespace {

using Line = std::vector<TableFile::Cell>;

Line SplitLine(std::string_view text, int number) {
    Line cells;
    std::string cell;
    // Runs one step past the end, so that the last cell is stored too. Thus "a | b |" has three
    // cells, the last one empty.
    for (std::size_t i = 0; i <= text.size(); ++i) {
        if (i == text.size() || text[i] == '|') {
            cells.push_back({Text::Trim(cell), number});
            cell.clear();
        } else {
            // Skips the backslash and takes the bar as text: "a\|b|c" gives "a|b" and "c". A
            // backslash before anything else stays.
            if (text.substr(i).starts_with("\\|")) ++i;
            cell += text[i];
        }
    }
    return cells;
}

/// Turns a table in which every line is a field.
std::vector<Line> Turned(const std::vector<Line>& lines) {
    std::size_t width = 0;
    for (const Line& line : lines)
        width = std::max(width, line.size());
    std::vector<Line> turned(width);
    for (const Line& line : lines) {
        for (std::size_t i = 0; i < width; ++i) {
            // A name with a single value: in a table four cells wide, "Salary | 40" gives 40 to
            // all three records. The name itself, at 0, isn't repeated.
            const bool isForAll = line.size() == 2 && i > 0;
            turned[i].push_back(isForAll ? line[1]
                    : i < line.size()    ? line[i]
                                         : TableFile::Cell{"", line[0].line});
        }
    }
    return turned;
}

}

std::optional<TableFile> TableFile::Read(
    const std::filesystem::path& path, std::string_view text, Problems& problems) {
    TableFile table;
    table.path = path;
    bool sideways = false;
    std::vector<Line> lines;
    std::vector<std::string> groupOfLine;
    int number = 0;
    for (const std::string& raw : Text::Split(text, "\n")) {
        // Blank lines and comments count too, or the reported numbers wouldn't match the file.
        ++number;
        const std::string line = Text::Trim(raw);
        if (line.empty() || line[0] == '#') continue;
        if (line[0] != '@') {
            lines.push_back(SplitLine(line, number));
            groupOfLine.push_back(table.groups.empty() ? std::string() : table.groups.back());
        } else if (line == "@singleton") {
            table.singleton = true;
        } else if (line == "@sideways") {
            sideways = true;
        } else if (line.starts_with("@group ")) {
            const std::string group = Text::Trim(std::string_view(line).substr(7));
            if (std::find(table.groups.begin(), table.groups.end(), group) != table.groups.end())
                problems.Add(path, number, "there are two groups " + group);
            table.groups.push_back(group);
        } else {
            problems.Add(path, number, "\"" + line + "\" is none of @group, @singleton and @sideways");
        }
    }
    if (sideways) {
        if (!table.groups.empty()) problems.Add(path, 0, "a table that lies sideways has no groups");
        lines = Turned(lines);
        // Turning changes the number of lines, and groupOfLine must stay parallel to them.
        groupOfLine.assign(lines.size(), {});
    }
    if (lines.size() < 2) {
        problems.Add(path, 0, "the table has no rows");
        return std::nullopt;
    }

    table.columns = std::move(lines[0]);
    for (std::size_t i = 1; i < lines.size(); ++i) {
        Line& cells = lines[i];
        const int line = cells[0].line;
        if (cells.size() > table.columns.size()) {
            problems.Add(path, line,
                table.Name() + ", row " + std::to_string(i - 1) + ": there are " +
                    std::to_string(cells.size()) + " cells for " + std::to_string(table.columns.size()) +
                    " columns");
        }
        // Short rows are filled up with empty cells and long ones cut, so that any column's index
        // is valid in every row.
        cells.resize(table.columns.size(), {"", line});
        table.rows.push_back({std::move(cells), groupOfLine[i], line});
    }
    if (table.singleton && table.rows.size() != 1) problems.Add(path, 0, "a singleton has exactly one row");
    return table;
}
