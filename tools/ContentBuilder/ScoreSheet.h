#pragma once
#include "Rules/Data/Import/Scores.h"
#include "TableFile.h"

/// Reads the reward table from a sheet with these columns:
///
///     Category   | Variant  | Action         | Points   | All | 2 | 3 | 4
///     ActionCard | RedBlack | SpinRedBlack(Red) |       | 50  |   |   |
///
/// "All" is the amount for any number of players, "2" to "4" that for just so many. Rows with the same
/// category and variant add results to one entry. An entry without action grants points only, such as "Wealth
/// 2".
std::shared_ptr<VRN2::Scores> ReadScoreSheet(const TableFile& table, Problems& problems);
