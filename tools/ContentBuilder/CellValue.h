#pragma once
#include "Engine/Core/ValueType.h"
#include <string>
#include <string_view>

/// What a cell holds, as JSON of the type. Throws std::invalid_argument, saying what is wrong and what would
/// be right.
///
/// Flags are "yes" and "no" or "true" and "false"; colours "#RRGGBB" or numbers; lists have commas between
/// their elements ("\," is a comma within one), and so have several flags of an enumeration.
std::string CellToJson(const Engine::ValueType& type, std::string_view cell);
