/*
 * Turns the hand-written points of a course into a board track with one curve per section.
 * LayTrack checks that board and course fit, lays every road in section order, and only then joins
 * the ends, because the roads that meet at a place can have higher and lower numbers. Laying
 * settles the positions where roads meet; joining turns the handles there and records the joints.
 * Each step relies on curve s belonging to section s.
 */
#include "Varnley2/Path/Course.h"
#include "Engine/Core/Text.h"
#include "TVK/Path/Geom.h"
#include "TVK/Path/TVKPathEdit.h"
#include <algorithm>
#include <stdexcept>

namespace VRN2 {

using namespace TVK::Path;

namespace {

/// Lets all roads that meet at a place pass it level and in one direction, so that vehicles don't turn on the
/// spot.
void AlignHandles(std::vector<PathPoint*>& arriving, std::vector<PathPoint*>& leaving) {
    // An arriving road's in-handle points backwards, so it is subtracted to add up directions of
    // travel. Each road counts as one unit, however long its handle is.
    Vector3 sum{0};
    for (const PathPoint* point : arriving)
        sum -= Geom::Direction(point->inHandle);
    for (const PathPoint* point : leaving)
        sum += Geom::Direction(point->outHandle);
    sum.y = 0;
    const Vector3 direction = Geom::Direction(sum);
    // Directions that cancel out, or a purely vertical sum, leave no common heading, and the
    // handles stay as they are.
    if (direction == Vector3(0)) return;
    for (PathPoint* point : arriving)
        point->inHandle = direction * -glm::length(point->inHandle);
    for (PathPoint* point : leaving)
        point->outHandle = direction * glm::length(point->outHandle);
}

std::vector<int> SectionsInto(const Board& board, int section) {
    std::vector<int> result;
    // The ascending order matters: the first entry decides where roads meet, and LayTrack compares
    // whole lists.
    for (int s = 0; s < static_cast<int>(board.sections.size()); ++s) {
        const auto& connected = board.sections[s].connected;
        if (std::ranges::find(connected, section) != connected.end()) result.push_back(s);
    }
    return result;
}

void CheckFit(const Board& board, const Course& course) {
    if (course.sections.size() != board.sections.size()) {
        throw std::invalid_argument(Engine::Format(
            "The course has {0} sections, the board {1}", course.sections.size(), board.sections.size()));
    }
    // These checks let LayRoad take the last point of any section and the second tile without
    // asking again.
    for (std::size_t s = 0; s < board.sections.size(); ++s) {
        const Section& section = board.sections[s];
        if (course.sections[s].empty()) {
            throw std::invalid_argument(
                Engine::Format("The course has no points for section {0}", section.id));
        }
        if (section.tiles.size() < 2) {
            throw std::invalid_argument(Engine::Format("Section {0} has fewer than two tiles", section.id));
        }
    }
}

/// Makes curve s the road of section s.
void LayRoad(BoardTrack& track, TVKPathEdit& edit, const Course& course, int s) {
    const Board& board = *track.board;
    // A road out of a place starts at the last course point of the lowest-numbered section that
    // leads there.
    const std::vector<int> before = SectionsInto(board, s);
    edit.AddPoint(track, -1, before.empty() ? course.start : course.sections[before.front()].back());
    for (const Vector3& point : course.sections[s])
        edit.AddPoint(track, s, point);

    const Section& section = board.sections[s];
    if (!section.connected.empty()) {
        // If sections 1 and 2 both lead into 3, they end at the last point of section 1, so road 2
        // has its end moved there. The list can't be empty, since it contains s itself. The
        // handles are computed again because the position has changed.
        const int first = SectionsInto(board, section.connected.front()).front();
        track.curves[s].points.back().position = course.sections[first].back();
        edit.UpdateHandles(track, s);
    }
    // The second tile belongs to no other section.
    track.AddMapping({{s, 0}, board.GetTile(section, 1)->id});
}

/// Joins the roads that end at a place and those that begin there.
void JoinRoads(BoardTrack& track, const std::vector<int>& before, const std::vector<int>& after) {
    std::vector<PointId> ends;
    // These point into the curves, so no point may be added to the track while they are in use.
    std::vector<PathPoint*> arriving, leaving;
    for (const int s : before) {
        ends.push_back({s, track.curves[s].Last()});
        arriving.push_back(&track.curves[s].points.back());
    }
    for (const int s : after) {
        ends.push_back({s, 0});
        leaving.push_back(&track.curves[s].points.front());
    }
    AlignHandles(arriving, leaving);
    // Every other end is tied to the first one: a road that forks into two gives three ends and
    // two joints, and a lone end gives none.
    const PointId base = ends.front();
    for (const PointId& end : ends) {
        if (end != base) track.joints.push_back({end.curve, end.point, base.curve, base.point, 0});
    }
}

}

void Course::Describe(Engine::TypeBuilder<Course>& type) {
    type.WrittenField("start", &Course::start).WrittenField("sections", &Course::sections);
}

BoardTrack LayTrack(const Board& board, const Course& course) {
    CheckFit(board, course);
    BoardTrack track;
    track.board = &board;
    TVKPathEdit edit;
    const int count = static_cast<int>(board.sections.size());
    for (int s = 0; s < count; ++s)
        LayRoad(track, edit, course, s);

    std::vector<bool> joined(count);
    for (int s = 0; s < count; ++s) {
        if (joined[s]) continue;
        const std::vector<int> before = SectionsInto(board, s);
        std::vector<int> after;
        for (int other = s; other < count; ++other) {
            // Sections with the same predecessors begin at the same place and form one group.
            // Those without predecessors gather at the start in the same way.
            if (SectionsInto(board, other) != before) continue;
            after.push_back(other);
            joined[other] = true;
        }
        JoinRoads(track, before, after);
    }
    return track;
}

}
