#pragma once
#include "Problems.h"
#include "Rules/Data/Board/Board.h"

/// Reads the board as it is written by hand: the sections in the order of ESection, each with its own tiles
/// in the order of the track and, after "->", the sections that follow.
///
///     # The first roads
///     Career: START PAYDAY ACTION
///             HOUSE ACTION -> Teenage
///
/// Sections share the tile where they meet: a fork is the last tile of the section before it, the place where
/// roads join is the first tile of the section after it.
VRN2::Board ReadBoard(const std::filesystem::path& path, std::string_view text, Problems& problems);
