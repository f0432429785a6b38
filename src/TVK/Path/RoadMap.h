#pragma once
#include "TVK/Path/Curves/Bezier.h"
#include "TVK/Path/Joints.h"
#include <any>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace TVK::Path {

class TVKPath;

/// What a path's classes attach to a point, by key.
using PointData = std::map<std::string, std::any, std::less<>>;

/// The network that a path's curves and joints make: stretches of track, and the junctions where their ends
/// meet.
///
/// Here a PointId names a road curve and a place in its control points: 0 for its start, the last for its
/// end, and multiples of 3 for the path's points on it.
class RoadMap {
public:
    struct CurvePointData {
        PointId pointId;
        PointId originalPointId; ///< in the path
        PointData data;
    };

    /// An end and the start that follows it on the same curve of the path.
    struct Continuity {
        PointId a, b;
    };

    struct Junction {
        std::vector<PointId> points; ///< its legs: the ends that meet here
        Engine::Vector3 position{0};
        std::vector<int> pointData; ///< places in the road map's list

        void AddPoint(const PointId& point, int dataIndex);
        bool HasPoint(int curve, int point) const;
        bool HasCurve(int curve) const;
    };

    std::vector<Curves::Curve3D> curves;
    std::vector<CurvePointData> curvePointData;
    std::vector<Continuity> continuity;
    std::vector<Junction> junctions;

    int LastPoint(int curve) const { return static_cast<int>(curves[curve].size()) - 1; }
    bool IsLastPoint(const PointId& id) const;

    std::optional<Junction> FindJunctions(int curve, int point) const;
    std::vector<Junction> FindJunctions(int curve) const;
    /// A junction that shares a leg with an earlier one becomes part of it.
    void AddJunction(Junction junction);

    /// Keeps only the first data of a point, and no empty data.
    void AddCurvePointData(const PointId& id, const PointId& originalId, PointData data);
    std::vector<CurvePointData> GetAttachedData(int curve) const;
    std::vector<CurvePointData> GetAttachedData(const Junction& junction) const;

private:
    int GetCurvePointDataIndex(const PointId& id) const;
};

/// A place on a curve of a path. Places are the same when their hash codes are.
class CurvePoint {
public:
    CurvePoint(int curveIndex, int pointIndex, float t)
        : m_CurveIndex(curveIndex), m_PointIndex(pointIndex), m_T(t) {}

    int HashCode() const;
    bool operator==(const CurvePoint& other) const { return HashCode() == other.HashCode(); }

private:
    int m_CurveIndex;
    int m_PointIndex;
    float m_T;
};

/// Makes the road map of a path, once.
class RoadmapBuilder {
public:
    explicit RoadmapBuilder(const TVKPath& path) : m_Path(path) {}
    RoadMap Build();

private:
    struct Visit;

    void VisitCurve(int curve);
    PointId CutPiece(Visit& visit, int endPoint, float endT);
    void CarryPointData(const Visit& visit, int firstPoint, int lastPoint);
    CurvePoint FindMasterJoint(BezierJoint joint) const;
    std::vector<PointId>& LegsOf(const CurvePoint& key);

    const TVKPath& m_Path;
    RoadMap m_RoadMap;
    std::vector<std::pair<CurvePoint, std::vector<PointId>>> m_JunctionsMap; ///< in the order of finding them
};

}
