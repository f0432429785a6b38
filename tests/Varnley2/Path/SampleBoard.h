/*
 * Builds a small board and a course that fits it, for tests of the track. Both list 15 sections in
 * the same order, and this order is what ties them together. Sections that meet share one tile, so
 * the board has fewer tiles than its sections have places.
 */
#pragma once
#include "Varnley2/Path/Course.h"
#include <algorithm>

namespace VRN2 {

/// A board with the sections of the real one, each of a few tiles, and a course for it that leads along x.
inline Board SampleBoard(int tilesPerSection = 6) {
    using enum ESection;
    // The place of a section in this list has to equal its enum value, because links and
    // firstTiles are indexed by that value.
    const std::vector<std::pair<ESection, std::vector<ESection>>> layout = {{Career, {Teenage}},
        {College, {Teenage}}, {Teenage, {StaySingle, Marriage}}, {StaySingle, {YoungAdult}},
        {Marriage, {YoungAdult}}, {YoungAdult, {Investment, Family}}, {Investment, {Adult}},
        {Family, {Adult}}, {Adult, {ContinueZovu, OnlineCourse}}, {ContinueZovu, {Midlife}},
        {OnlineCourse, {Midlife}}, {Midlife, {Safe, Risky}}, {Safe, {Old}}, {Risky, {Old}}, {Old, {}}};
    Board board;
    board.id = "sample";
    const auto addTile = [&](const char* type) {
        const int index = static_cast<int>(board.tiles.size());
        board.tiles.push_back({{index, 0}, type});
        return index;
    };
    // Holds the tile on which a section has to begin, or -1 while no earlier section leads to it.
    std::vector<int> firstTiles(layout.size(), -1);
    for (std::size_t s = 0; s < layout.size(); ++s) {
        Section section{Engine::EnumName(layout[s].first), {}, {}};
        section.tiles.push_back(firstTiles[s] >= 0 ? firstTiles[s] : addTile("start"));
        // Leaves room for the last tile, which is chosen below.
        while (static_cast<int>(section.tiles.size()) < tilesPerSection - 1)
            section.tiles.push_back(addTile("Payday"));
        const auto& next = layout[s].second;
        // Branches that join again end on one tile: Career makes tile 5 and notes it for Teenage,
        // then College finds it there and ends on it too.
        const int shared = next.empty() ? -1 : firstTiles[static_cast<int>(next.front())];
        section.tiles.push_back(shared >= 0 ? shared
                                            : addTile(next.size() == 1 ? "job"
                                                      : next.empty()   ? "end"
                                                                       : "fork"));
        for (const ESection each : next) {
            section.connected.push_back(static_cast<int>(each));
            firstTiles[static_cast<int>(each)] = section.tiles.back();
        }
        board.sections.push_back(std::move(section));
    }
    return board;
}

inline Course SampleCourse() {
    Course course;
    float x = 0;
    // Each 2 is a pair of branches at z = 35 and z = -35, each 1 a single section at z = 0. Every
    // section ends at z = 0, 105 further along x, so the next can go on from there.
    for (const int lanes : {2, 1, 2, 1, 2, 1, 2, 1, 2, 1}) {
        const float side = lanes == 2 ? 35.0f : 0.0f;
        for (int lane = 0; lane < lanes; ++lane) {
            const float z = lane == 0 ? side : -side;
            course.sections.push_back({{x + 35, 0, z}, {x + 70, 2, z}, {x + 105, 0, 0}});
        }
        x += 105;
    }
    return course;
}

}
