/*
 * Lists, type by type, the members that are stored, each under a name. Types build on one another:
 * a path describes its own lists, while curves, points and joints describe themselves. A name is a
 * string apart from the member, so renaming a member in C++ leaves the stored name alone, and
 * changing the string changes what is stored. Members that the code works out again are left out.
 */
#include "Engine/Core/Types.h"
#include "TVK/Path/TVKRope.h"
#include "TVK/Path/TVKTiledPath.h"

// How paths and ropes stand in scenes.

namespace TVK::Path {

void PointId::Describe(Engine::TypeBuilder<PointId>& type) {
    type.WrittenField("curve", &PointId::curve).WrittenField("point", &PointId::point);
}

void PathPoint::Describe(Engine::TypeBuilder<PathPoint>& type) {
    type.WrittenField("position", &PathPoint::position).WrittenField("rotation", &PathPoint::rotation);
    type.WrittenField("inHandle", &PathPoint::inHandle).WrittenField("outHandle", &PathPoint::outHandle);
}

void BezierCurve::Describe(Engine::TypeBuilder<BezierCurve>& type) {
    type.WrittenField("points", &BezierCurve::points);
}

// The first two numbers say which point is joined, the other three where it is attached. The
// parameter matters to the road map: close to 0 the joint sits on a point, and the chain of joints
// is followed further.
void BezierJoint::Describe(Engine::TypeBuilder<BezierJoint>& type) {
    type.WrittenField("curveIndex", &BezierJoint::curveIndex);
    type.WrittenField("pointIndex", &BezierJoint::pointIndex);
    type.WrittenField("attachCurveIndex", &BezierJoint::attachCurveIndex);
    type.WrittenField("attachPointIndex", &BezierJoint::attachPointIndex);
    type.WrittenField("attachT", &BezierJoint::attachT);
}

// Joints name curves by their place in the list, so both lists have to be kept in step: another
// order of curves would tie the joints to the wrong ones.
void TVKPath::Describe(Engine::TypeBuilder<TVKPath>& type) {
    type.WrittenField("curves", &TVKPath::curves).WrittenField("joints", &TVKPath::joints);
}

void TVKTiledPath::Road::Describe(Engine::TypeBuilder<Road>& type) {
    type.WrittenField("id", &Road::id).WrittenField("tiles", &Road::tiles);
}

void TVKTiledPath::JunctionSettings::Describe(Engine::TypeBuilder<JunctionSettings>& type) {
    type.WrittenField("pointId", &JunctionSettings::pointId);
    type.WrittenField("size", &JunctionSettings::size).WrittenField("weight", &JunctionSettings::weight);
}

void TVKTiledPath::Describe(Engine::TypeBuilder<TVKTiledPath>& type) {
    // Brings in the curves and joints, which are therefore not listed again below.
    type.Base<TVKPath>();
    type.WrittenField("roads", &TVKTiledPath::roads);
    type.WrittenField("m_JunctionSettings", &TVKTiledPath::m_JunctionSettings);
    type.WrittenField("m_Tolerance", &TVKTiledPath::m_Tolerance);
    type.WrittenField("m_ToleranceLength", &TVKTiledPath::m_ToleranceLength);
    type.WrittenField("m_ToleranceFlatten", &TVKTiledPath::m_ToleranceFlatten);
    type.WrittenField("m_TileSpacing", &TVKTiledPath::m_TileSpacing);
    type.WrittenField("m_PathWidth", &TVKTiledPath::m_PathWidth);
    type.WrittenField("m_LockTileLength", &TVKTiledPath::m_LockTileLength);
    type.WrittenField("m_TileLength", &TVKTiledPath::m_TileLength);
    type.WrittenField("m_TileLengthTolerance", &TVKTiledPath::m_TileLengthTolerance);
    type.WrittenField("m_TileJunctionLength", &TVKTiledPath::m_TileJunctionLength);
}

// The measured length is not listed, since UpdateChain sets it. The number of points is stored
// beside the points themselves; where the two differ, the next Check lays the points out anew.
void Rope::Chain::Describe(Engine::TypeBuilder<Chain>& type) {
    type.WrittenField("points", &Chain::points).WrittenField("chainLength", &Chain::chainLength);
    type.WrittenField("numPoints", &Chain::numPoints).WrittenField("linkLength", &Chain::linkLength);
    type.WrittenField("lastPointIsFixed", &Chain::lastPointIsFixed);
}

// The chains are places in the rope's own list, so reordering that list ties other chains
// together.
void Rope::Joint::Describe(Engine::TypeBuilder<Joint>& type) {
    type.WrittenField("position", &Joint::position).WrittenField("chains", &Joint::chains);
}

// Settings, chains and joints are stored, but not the masses and springs: Solve makes those from a
// chain when they are missing. Speeds of the masses are therefore not kept.
void Rope::Describe(Engine::TypeBuilder<Rope>& type) {
    type.WrittenField("chain", &Rope::chain).WrittenField("joint", &Rope::joint);
    type.WrittenField("linkLength", &Rope::linkLength).WrittenField("friction", &Rope::friction);
    type.WrittenField("constant", &Rope::constant).WrittenField("mass", &Rope::mass);
    type.WrittenField("gravity", &Rope::gravity).WrittenField("iterations", &Rope::iterations);
    type.WrittenField("loosen", &Rope::loosen).WrittenField("straighten", &Rope::straighten);
    type.WrittenField("straightenTolerance", &Rope::straightenTolerance)
        .WrittenField("smooth", &Rope::smooth);
}

void TVKRope::Describe(Engine::TypeBuilder<TVKRope>& type) {
    // Adds no fields of its own; the rope's settings come through the second base.
    type.Base<Engine::Component>().Base<Rope>();
}

}
