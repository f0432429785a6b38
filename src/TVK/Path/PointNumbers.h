/*
 * Renumbers the entries of a list after a point or curve was put into or taken out of a path.
 * Adding shifts the numbers up from the new place on; removing first drops the entries that
 * belonged there, then closes the gap.
 */
#pragma once
#include "TVK/Path/PointId.h"
#include <vector>

/// Keeps lists of things that belong to points, each with a `pointId`, in step with a path that changes.
namespace TVK::Path::PointNumbers {

template <class T>
void AddPoint(std::vector<T>& list, const PointId& id) {
    // With a new point 2, an entry at 2 moves to 3 and one at 1 stays.
    for (T& each : list) {
        if (each.pointId.curve == id.curve && each.pointId.point >= id.point) ++each.pointId.point;
    }
}

template <class T>
void AddCurve(std::vector<T>& list, int curve) {
    for (T& each : list) {
        if (each.pointId.curve >= curve) ++each.pointId.curve;
    }
}

template <class T>
void RemovePoint(std::vector<T>& list, const PointId& id) {
    // Must come before the shift: afterwards the next point's entry would bear the removed number
    // and be erased, too.
    std::erase_if(list, [&](const T& each) { return each.pointId == id; });
    for (T& each : list) {
        if (each.pointId.curve == id.curve && each.pointId.point > id.point) --each.pointId.point;
    }
}

template <class T>
void RemoveCurve(std::vector<T>& list, int curve) {
    std::erase_if(list, [&](const T& each) { return each.pointId.curve == curve; });
    for (T& each : list) {
        if (each.pointId.curve > curve) --each.pointId.curve;
    }
}

}
