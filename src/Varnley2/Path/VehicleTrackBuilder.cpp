/*
 * Converts a built board track into numbered curve pieces between tile middles. For each section
 * the builder finds its road, walks along the tiles on it and joins what leaves one tile to what
 * enters the next. Pieces share points by index, so sections that meet on a tile use the same
 * middle. The road mesh has to exist before, since the tiles and their curves are read from it.
 */
#include "Engine/Core/Text.h"
#include "TVK/Path/Curves/ArcLength.h"
#include "Varnley2/Path/Course.h"
#include <algorithm>
#include <limits>
#include <stdexcept>

namespace VRN2 {

using namespace TVK::Path;
using Curves::Curve3D;
namespace Bezier = Curves::Bezier;

namespace {

constexpr float Everything = std::numeric_limits<float>::max();

/// A path tile with its place in a section.
struct Stop {
    int tile;
    int sectionIndex;
    int sectionTileIndex;
};

/// Follows the road of each section from tile to tile, and notes the ways between their middles.
class Builder {
public:
    explicit Builder(const BoardTrack& track) : m_Track(track), m_Board(*track.board) {
        // Path tiles keep the board's numbers and the start comes after them: with 40 board tiles
        // they are 0 to 39 and the start is 40. A middle of -1 has no point yet.
        m_Start = static_cast<int>(m_Board.tiles.size());
        m_Result.tiles.resize(m_Start + 1);
        m_Middles.assign(m_Start + 1, -1);
    }

    VehicleTrack Build() {
        for (int s = 0; s < static_cast<int>(m_Board.sections.size()); ++s) {
            const Section& section = m_Board.sections[s];
            m_Result.sections.push_back({section.id, section.tiles});
            const auto match =
                std::ranges::find(m_Track.segmentMatch, s, &BoardTrack::CurveSegmentPair::segment);
            if (match == m_Track.segmentMatch.end()) {
                throw std::invalid_argument(Engine::Format("No road runs along section {0}", section.id));
            }
            FollowRoad(match->curve, s);
        }
        return std::move(m_Result);
    }

private:
    void FollowRoad(int road, int s) {
        const Section& section = m_Board.sections[s];
        const auto& curve = m_Track.GetRoadMap()->curves[road];
        const auto& tiles = m_Track.Mesh().roads[road].tiles;
        // A joint tile takes no place among the road's own tiles. A section of 6 tiles with joints
        // at both ends needs a road of 4, whose tile 0 is the section's tile 1.
        const int first = m_Board.SectionStartsWithJoint(s) ? 1 : 0;
        const int joints = m_Board.GetJunctionsForSection(s), count = static_cast<int>(section.tiles.size());
        if (!m_Track.RoadFit(road).fitted) {
            throw std::invalid_argument(Engine::Format(
                "The road of section {0} is too long or too short for its tiles of locked length",
                section.id));
        }
        if (static_cast<int>(tiles.size()) != count - joints) {
            throw std::invalid_argument(Engine::Format("The road of section {0} has {1} tiles instead of {2}",
                section.id, tiles.size(), count - joints));
        }
        const float length = Bezier::GetLength(curve, m_Track.m_ToleranceLength);
        // The stretches of road before the first tile and after the last connect them to the
        // places at its ends. Where such a stretch has no length, its curve stays empty and AddWay
        // splits the other one.
        const float before = m_Track.RoadOffset({road, 0});
        const float after = m_Track.RoadOffset({road, m_Track.GetRoadMap()->LastPoint(road)});

        // The start belongs to no section, hence the tile index -1.
        Stop from = first == 1 ? Stop{section.tiles[0], s, 0} : Stop{m_Start, s, -1};
        Curve3D out = before > 0 ? Bezier::SubCurve(curve, 0, before, m_Track.m_Tolerance) : Curve3D();
        for (int i = 0; i < static_cast<int>(tiles.size()); ++i) {
            const Stop to{section.tiles[first + i], s, first + i};
            AddWay(from, to, out, tiles[i].inCurve.at(0));
            from = to;
            // The leaving curve of this tile waits for the next tile, or for the joint at the end.
            out = tiles[i].outCurve.at(0);
        }
        if (first + static_cast<int>(tiles.size()) < count) {
            const Curve3D in = after > 0
                ? Bezier::SubCurve(curve, length - after, Everything, m_Track.m_Tolerance)
                : Curve3D();
            AddWay(from, {section.tiles.back(), s, count - 1}, out, in);
        }
    }

    /// Adds the leaving piece of one tile and the arriving piece of the next. Where a tile takes up no road
    /// of its own, the two share the other's.
    void AddWay(const Stop& from, const Stop& to, Curve3D out, Curve3D in) {
        // At least one of the curves must have points. Halve returns new curves before either
        // variable is overwritten, so the same one can be source and target.
        if (out.empty()) std::tie(out, in) = Halve(in);
        if (in.empty()) std::tie(out, in) = Halve(out);
        const int start = MiddleOf(from.tile, out.front()), end = MiddleOf(to.tile, in.back());
        const int border = AddPoint(out.back());

        auto &exits = m_Result.tiles[from.tile].exit, &enters = m_Result.tiles[to.tile].enter;
        // Both positions are read before anything is added, so that each piece can name its
        // partner's coming place. The list of tiles doesn't grow after the constructor, which
        // keeps the references valid.
        const int exit = static_cast<int>(exits.size()), enter = static_cast<int>(enters.size());
        exits.push_back(
            {to.tile, enter, from.sectionIndex, from.sectionTileIndex, AddPiece(start, out, border)});
        enters.push_back({from.tile, exit, to.sectionIndex, to.sectionTileIndex, AddPiece(border, in, end)});
    }

    static std::pair<Curve3D, Curve3D> Halve(const Curve3D& curve) {
        // The cut lies at half the length, not at half the parameter. Segments are named by the
        // position of their first anchor, so the last one starts at size - 4, which is 3 in a
        // curve of 7 points.
        const auto middle = Bezier::Travel(curve, 0, 0, Bezier::GetLength(curve) / 2);
        return {Bezier::SubCurve(curve, 0, 0, middle.segment, middle.endT),
            Bezier::SubCurve(curve, middle.segment, middle.endT, static_cast<int>(curve.size()) - 4, 1)};
    }

    std::vector<int> AddPiece(int start, const Curve3D& curve, int end) {
        // The curve's own ends are replaced by the shared points. On an empty track with two
        // four-point curves, AddWay makes start 0, end 1 and border 2, and the pieces become {0,
        // 3, 4, 2} and {2, 5, 6, 1}.
        std::vector<int> indices{start};
        for (std::size_t i = 1; i + 1 < curve.size(); ++i)
            indices.push_back(AddPoint(curve[i]));
        indices.push_back(end);
        return indices;
    }

    int MiddleOf(int tile, const Engine::Vector3& position) {
        // The first position given for a tile stays; later pieces meet there, whatever the ends of
        // their own curves say.
        if (m_Middles[tile] < 0) m_Middles[tile] = AddPoint(position);
        return m_Middles[tile];
    }

    int AddPoint(const Engine::Vector3& point) {
        m_Result.points.push_back(point);
        return static_cast<int>(m_Result.points.size()) - 1;
    }

    const BoardTrack& m_Track;
    const Board& m_Board;
    VehicleTrack m_Result;
    int m_Start;
    std::vector<int> m_Middles; ///< of each path tile, in the track's points
};

}

VehicleTrack MakeVehicleTrack(const BoardTrack& track) {
    return Builder(track).Build();
}

}
