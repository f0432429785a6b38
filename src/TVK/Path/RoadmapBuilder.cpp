#include "TVK/Path/RoadMap.h"
#include "TVK/Path/TVKPath.h"
#include <algorithm>
#include <cmath>
#include <tuple>

namespace TVK::Path {

namespace {

/// Places whose parameters differ by no more than this are one.
constexpr float SamePlace = 0.00001f;

}

/// How far a curve of the path has been cut.
struct RoadmapBuilder::Visit {
    int curve = 0;
    Curves::Curve3D controlPoints;
    int startPoint = 0; ///< where the next piece begins
    float startT = 0;
    std::optional<CurvePoint> startKey; ///< the junction there
    std::optional<PointId> lastEnd;     ///< of the last piece cut
};

RoadMap RoadmapBuilder::Build() {
    for (int curve = 0; curve < static_cast<int>(m_Path.curves.size()); ++curve)
        VisitCurve(curve);
    for (auto& [key, legs] : m_JunctionsMap)
        m_RoadMap.AddJunction({std::move(legs), {}, {}});
    return std::move(m_RoadMap);
}

void RoadmapBuilder::VisitCurve(int curve) {
    Visit visit;
    visit.curve = curve;
    visit.controlPoints = m_Path.GetCurve(curve);
    if (visit.controlPoints.size() < 4) return;
    const int last = m_Path.curves[curve].Last();

    for (int i = 0; i <= last; ++i) {
        if (const auto own = m_Path.GetJoints(PointId{curve, i}); !own.empty()) {
            const CurvePoint key = FindMasterJoint(own.front());
            if (i > visit.startPoint) {
                const PointId end = CutPiece(visit, i, 0);
                LegsOf(key).push_back(end);
                visit.startPoint = i;
                visit.startT = 0;
                visit.startKey = key;
            } else if (i == last && visit.lastEnd) {
                LegsOf(key).push_back(*visit.lastEnd); // no further piece begins here
            } else {
                LegsOf(key).push_back({static_cast<int>(m_RoadMap.curves.size()), 0});
            }
        }

        auto attached = m_Path.GetAttachedJoints({curve, i});
        std::ranges::sort(attached, {}, [](const BezierJoint& joint) {
            return std::tuple(joint.attachT, joint.curveIndex, joint.pointIndex);
        });
        for (BezierJoint& joint : attached) {
            m_Path.NormaliseJoint(joint);
            const CurvePoint key = FindMasterJoint(joint);
            const bool isFurtherOn =
                visit.startPoint < i || (visit.startPoint == i && joint.attachT - visit.startT > SamePlace);
            if (isFurtherOn) {
                const PointId end = CutPiece(visit, i, joint.attachT);
                LegsOf(key).push_back(end);
                const bool atNextPoint = joint.attachT >= 1 - SamePlace;
                visit.startPoint = atNextPoint ? i + 1 : i;
                visit.startT = atNextPoint ? 0 : joint.attachT;
            } else if (visit.lastEnd) {
                LegsOf(key).push_back(*visit.lastEnd);
            }
            visit.startKey = key;
        }
    }
    if (visit.startPoint < last) {
        CutPiece(visit, last, 0);
        // The point before the last cut speaks for this piece, too.
        CarryPointData(visit, visit.startPoint, visit.startPoint);
    }
}

/// Cuts the curve from where the last piece ended to a place, and answers the new piece's end.
PointId RoadmapBuilder::CutPiece(Visit& visit, int endPoint, float endT) {
    const int piece = static_cast<int>(m_RoadMap.curves.size());
    if (visit.lastEnd) m_RoadMap.continuity.push_back({*visit.lastEnd, {piece, 0}});
    if (visit.startKey) LegsOf(*visit.startKey).push_back({piece, 0});
    m_RoadMap.curves.push_back(Curves::Bezier::SubCurve(
        visit.controlPoints, 3 * visit.startPoint, visit.startT, 3 * endPoint, endT));
    visit.lastEnd = {piece, m_RoadMap.LastPoint(piece)};
    CarryPointData(visit, visit.startPoint + (visit.startT > 0 ? 1 : 0), endPoint);
    return *visit.lastEnd;
}

/// Takes what the path attaches to its points over to the piece just cut.
void RoadmapBuilder::CarryPointData(const Visit& visit, int firstPoint, int lastPoint) {
    for (int i = firstPoint; i <= lastPoint; ++i) {
        PointData data;
        m_Path.OnGatherPointData({visit.curve, i}, data);
        m_RoadMap.AddCurvePointData(
            {visit.lastEnd->curve, 3 * (i - visit.startPoint)}, {visit.curve, i}, std::move(data));
    }
}

/// Follows points that are glued to points to the place where the chain ends: the junction that all of them
/// share.
CurvePoint RoadmapBuilder::FindMasterJoint(BezierJoint joint) const {
    // A chain that runs in a circle ends after as many steps as there are joints.
    for (std::size_t step = 0; step < m_Path.joints.size() && std::abs(joint.attachT) <= SamePlace; ++step) {
        const auto next = m_Path.GetJoints(joint.Base());
        if (next.empty()) break;
        joint = next.front();
    }
    return {joint.attachCurveIndex, joint.attachPointIndex, joint.attachT};
}

std::vector<PointId>& RoadmapBuilder::LegsOf(const CurvePoint& key) {
    using Entry = std::pair<CurvePoint, std::vector<PointId>>;
    const auto found = std::ranges::find(m_JunctionsMap, key, &Entry::first);
    if (found != m_JunctionsMap.end()) return found->second;
    return m_JunctionsMap.emplace_back(key, std::vector<PointId>()).second;
}

}
