#pragma once
#include "Problems.h"
#include <optional>

/// A content table as it is written by hand:
///
///     # Each row is a record, each column one of its fields. An empty cell keeps the field's default.
///     JobName | Salary | EducationLevel | Tools
///     Baker   | 40     | Career         | oven, rolling pin
///
/// "\|" is a bar within a cell. Lines that begin with "@" say more of the table:
///
///     @group Summer    the rows that follow form a group of that name
///     @singleton       the table has exactly one row
///     @sideways        each line is a field, each column a record: for tables with more fields than records;
///     a field
///                      with one value has it in all records
struct TableFile {
    struct Cell {
        std::string text;
        int line;
    };
    struct Row {
        std::vector<Cell> cells; ///< as many as there are columns
        std::string group;
        int line;
    };

    std::filesystem::path path;
    std::vector<Cell> columns;
    std::vector<Row> rows;
    std::vector<std::string> groups; ///< in order; none in a plain table
    bool singleton = false;

    std::string Name() const { return path.stem().string(); }

    /// None where the text is no table at all.
    static std::optional<TableFile> Read(
        const std::filesystem::path& path, std::string_view text, Problems& problems);
};
