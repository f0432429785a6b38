#pragma once
#include "Engine/Core/Types.h"
#include <compare>
#include <cstdint>
#include <string>

namespace VRN2 {

/// The sections of the board, each a stretch of track between two forks or joints; then the places beside it.
enum class ESection : std::int32_t {
    Career,
    College,
    Teenage,
    StaySingle,
    Marriage,
    YoungAdult,
    Investment,
    Family,
    Adult,
    ContinueZovu,
    OnlineCourse,
    Midlife,
    Safe,
    Risky,
    Old,
    Retirement,
    NUM = Retirement,
    BucketList = Retirement,
    PensionHome,
    NUM_PATH,
    Start,
    Undefined
};

/// A place on the board: a section, and the position of a tile in it.
struct Location {
    static const Location UNDEFINED;

    ESection section = ESection::Career;
    std::int32_t tile = 0;

    Location() = default;
    constexpr Location(ESection section, int tile) : section(section), tile(tile) {}
    constexpr Location(int sectionIndex, int tile)
        : section(static_cast<ESection>(sectionIndex)), tile(tile) {}

    int sectionIndex() const { return static_cast<int>(section); }
    std::int32_t GetHashCode() const { return tile | ((sectionIndex() & 0x7FFF) << 16); }
    bool operator==(const Location& other) const { return GetHashCode() == other.GetHashCode(); }
    std::strong_ordering operator<=>(const Location& other) const {
        return section != other.section ? section <=> other.section : tile <=> other.tile;
    }
    std::string ToString() const; ///< "Career[3]"
};

inline constexpr Location Location::UNDEFINED{ESection::Undefined, -1};

}

/// Written with its section as a number beside the section, which readers ignore.
template <>
struct Engine::CustomValue<VRN2::Location> {
    struct Type final : ValueType {
        Type() : ValueType(Kind::Special) {}
        std::string Name() const override { return "location"; }
        void Write(JsonWriter& json, const void* value) const override;
        void Read(JsonReader& json, void* value) const override;
        void Copy(const void* from, void* to, const ReferenceMap* references) const override;
    };
};
