/*
 * Compares a vehicle track with its board and collects messages about broken rules rather than
 * stopping at the first. The checks run in layers: sections and pieces are first shown to hold
 * valid numbers, and the geometric checks after them use those numbers as indices without testing
 * them again. Checker keeps references to both arguments and serves one run, since Run moves the
 * collected messages out.
 */
#include "Varnley2/Path/TrackRules.h"
#include "Engine/Core/Text.h"
#include "Engine/Scene/Object.h"
#include <algorithm>
#include <cmath>

namespace VRN2 {

using Engine::Vector3;

namespace {

class Checker {
public:
    Checker(const VehicleTrack& path, const Board& board) : m_Path(path), m_Board(board) {}

    std::vector<std::string> Run() {
        // What follows reads the pieces, so nothing more can be said of a track whose numbers lead nowhere.
        if (!CheckSections() || !CheckPieces()) return std::move(m_Faults);
        CheckMiddles();
        CheckStarts();
        for (int s = 0; s < Count(m_Board.sections); ++s) {
            for (int i = 1; i < Count(m_Board.sections[s].tiles); ++i)
                CheckWay({s, i - 1}, {s, i});
            if (m_Board.sections[s].connected.size() > 1) CheckFork(s);
        }
        return std::move(m_Faults);
    }

private:
    template <class... Arguments>
    void Report(const char* format, const Arguments&... arguments) {
        m_Faults.push_back(Engine::Format(format, arguments...));
    }

    template <class List>
    static int Count(const List& list) {
        return static_cast<int>(list.size());
    }

    // A negative index counts from the end: in a piece of four, -1 is the last anchor (3) and -2
    // the handle before it (2).
    const Vector3& Point(const VehicleTrack::Segment& piece, int index) const {
        return m_Path.points[piece[index < 0 ? piece.Length() + index : index]];
    }

    Vector3 Middle(int tile) const { return m_Path.points[m_Path.tiles[tile].Middle()]; }

    /// The path's sections are the board's, tile by tile.
    bool CheckSections() {
        // Comparing the count at the end lets the check report all its faults and still tell
        // whether it added one.
        const std::size_t before = m_Faults.size();
        if (m_Path.sections.size() != m_Board.sections.size()) {
            Report(
                "The path has {0} sections, the board {1}", m_Path.sections.size(), m_Board.sections.size());
            // The loop below uses one number for both lists, so a different count ends the check
            // here.
            return false;
        }
        for (int s = 0; s < Count(m_Board.sections); ++s) {
            const auto &tiles = m_Path.sections[s].tiles, &wanted = m_Board.sections[s].tiles;
            if (tiles.size() != wanted.size()) {
                Report("{0} has {1} tiles, on the board {2}", Engine::EnumName(ESection(s)), tiles.size(),
                    wanted.size());
            }
            if (tiles.size() < 2) Report("{0} has fewer than two tiles", Engine::EnumName(ESection(s)));
            for (const int tile : tiles) {
                if (tile < 0 || tile >= Count(m_Path.tiles)) {
                    Report(
                        "{0} names path tile {1}, which doesn't exist", Engine::EnumName(ESection(s)), tile);
                }
            }
        }
        return m_Faults.size() == before;
    }

    /// Every piece is a curve of whole segments between existing points and tiles.
    bool CheckPieces() {
        const std::size_t before = m_Faults.size();
        for (int t = 0; t < Count(m_Path.tiles); ++t) {
            for (const auto* pieces : {&m_Path.tiles[t].enter, &m_Path.tiles[t].exit}) {
                for (const VehicleTrack::Segment& piece : *pieces) {
                    // A curve of n segments shares its inner anchors and takes 3n + 1 points, so
                    // 4, 7 and 10 are whole, while 5 or 6 leave handles over.
                    const bool isCurve = piece.Length() >= 4 && piece.Length() % 3 == 1;
                    const bool hasPoints = std::ranges::all_of(
                        piece.indices, [&](int index) { return index >= 0 && index < Count(m_Path.points); });
                    // A piece whose tile was never set still has -1 here and is reported.
                    const bool hasTile =
                        piece.connectedTileId >= 0 && piece.connectedTileId < Count(m_Path.tiles);
                    if (!isCurve || !hasPoints || !hasTile) {
                        Report(
                            "Path tile {0} has a broken piece to or from tile {1}", t, piece.connectedTileId);
                    }
                }
            }
        }
        return m_Faults.size() == before;
    }

    /// All pieces of a tile meet in its middle, and none arrives there looking along the z axis: a vehicle
    /// that has to turn to no rotation at all would never be done with it.
    void CheckMiddles() {
        // A heading has length 1, so its z is the cosine of its angle to the z axis; anything
        // within one degree counts as along it. The opposite direction passes.
        const float straightOn = std::cos(1 * Engine::ToRadians);
        for (int t = 0; t < Count(m_Path.tiles); ++t) {
            const VehicleTrack::Tile& tile = m_Path.tiles[t];
            // Positions are compared exactly, but indices are not, so two separate points at the
            // same place pass.
            const bool meet = std::ranges::all_of(tile.exit,
                                  [&](const auto& piece) { return Point(piece, 0) == Middle(t); }) &&
                std::ranges::all_of(
                    tile.enter, [&](const auto& piece) { return Point(piece, -1) == Middle(t); });
            if (!meet) Report("The pieces of path tile {0} don't meet in its middle", t);
            for (const VehicleTrack::Segment& piece : tile.enter) {
                // The last handle and the anchor give the direction of arrival. If both lie at the
                // same place, there is none.
                const Vector3 heading = Engine::Normalized(Point(piece, -1) - Point(piece, -2));
                if (heading == Vector3(0)) Report("Path tile {0} is entered without a direction", t);
                if (heading.z >= straightOn) Report("Path tile {0} is entered along the z axis", t);
            }
        }
    }

    /// Vehicles on a tile that none leads to stand at the track's first point.
    void CheckStarts() {
        for (int t = 0; t < Count(m_Path.tiles); ++t) {
            const VehicleTrack::Tile& tile = m_Path.tiles[t];
            // This compares the index, not the position: the first leaving piece has to name point
            // 0 itself. A tile without any pieces is left out.
            if (tile.enter.empty() && !tile.exit.empty() && tile.exit.front()[0] != 0) {
                Report("Path tile {0} is a start, but doesn't begin at the track's first point", t);
            }
        }
        for (int s = 0; s < Count(m_Board.sections); ++s) {
            if (m_Path.tiles[m_Path.sections[s].tiles.at(0)].enter.empty()) {
                Report("No piece enters the first tile of {0}", Engine::EnumName(ESection(s)));
            }
        }
    }

    /// Two pieces lead from one tile's middle to the next one's, and know each other.
    void CheckWay(const Location& from, const Location& to) {
        const int a = m_Path.GetTileIndexForLocation(from), b = m_Path.GetTileIndexForLocation(to);
        const int exit = VehiclePathUtils::FindExitSegment(m_Path, a, b);
        const int enter = VehiclePathUtils::FindEnterSegment(m_Path, b, a);
        // Both searches answer -1 for no piece, which must not be used as an index below.
        if (exit < 0 || enter < 0) {
            Report("No way leads from {0} to {1}", from.ToString(), to.ToString());
            return;
        }
        const VehicleTrack::Segment &out = m_Path.tiles[a].exit[exit], &in = m_Path.tiles[b].enter[enter];
        if (Point(out, -1) != Point(in, 0))
            Report("The way from {0} to {1} has a gap", from.ToString(), to.ToString());
        // Each piece stores its partner's position in the other tile's list, so both numbers have
        // to agree with what the searches found.
        if (in.connectedTileSegmentId != exit || out.connectedTileSegmentId != enter) {
            Report("The pieces from {0} to {1} name others", from.ToString(), to.ToString());
        }
    }

    /// The choices at a fork are shown left and right by where their branches lead.
    void CheckFork(int section) {
        const int fork = m_Path.sections[section].tiles.back();
        // Without an arriving piece there is no heading to compare with; CheckWay has already
        // reported the missing way to this tile.
        if (m_Path.tiles[fork].enter.empty()) return;
        const VehicleTrack::Segment& arriving = m_Path.tiles[fork].enter.front();
        const Vector3 heading = Engine::Normalized(Point(arriving, -1) - Point(arriving, -2));
        bool left = false, right = false;
        for (const int branch : m_Board.sections[section].connected) {
            const auto& tiles = m_Path.sections[branch].tiles;
            if (tiles.front() != fork) {
                Report("{0} doesn't begin with the fork of {1}", Engine::EnumName(ESection(branch)),
                    Engine::EnumName(ESection(section)));
            }
            const Vector3 way = Engine::Normalized(Middle(tiles.at(1)) - Middle(tiles.front()));
            // This is the vertical part of the cross product. With heading (0, 0, 1), a way
            // towards (1, 0, 0) gives 1, right, and one towards (-1, 0, 0) gives -1, left. For
            // level directions it is the sine of the angle between them, so 0.1 asks for about 6
            // degrees.
            const float side = heading.z * way.x - heading.x * way.z;
            constexpr float clearly = 0.1f;
            left = left || side < -clearly;
            right = right || side > clearly;
        }
        // One branch on each side is enough, so a third may run straight on. Two branches at 30
        // and 5 degrees to the right give 0.5 and 0.09 and are reported, as nothing leads left.
        if (!left || !right) {
            Report("The branches after {0} don't leave clearly to the left and right",
                Engine::EnumName(ESection(section)));
        }
    }

    const VehicleTrack& m_Path;
    const Board& m_Board;
    std::vector<std::string> m_Faults;
};

}

std::vector<std::string> CheckTrack(const VehicleTrack& path, const Board& board) {
    return Checker(path, board).Run();
}

std::vector<std::string> CheckTrack(const VehiclePath& path, const Board& board) {
    // The cast picks the overload for plain tracks; without it this function would call itself.
    auto faults = CheckTrack(static_cast<const VehicleTrack&>(path), board);
    const Engine::Object& object = path.GetObject();
    if (object.Position() != Vector3(0) || object.Euler() != Vector3(0) ||
        object.WorldScale() != Vector3(1)) {
        faults.push_back("The path's object doesn't stand at the origin, unturned and unscaled");
    }
    return faults;
}

}
