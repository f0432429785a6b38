#pragma once
#include "TVK/Path/Curves/Bezier.h"

/// Where the coordinates of a segment turn or take a value.
namespace TVK::Path::Curves::Bezier {

/// The parameters from 0 to 1 where one coordinate, given by its four control values, turns or bends the
/// other way. A coordinate whose derivative is linear has none.
std::vector<float> Extremes(float p0, float p1, float p2, float p3);

/// Those of all coordinates of a segment, one after the other or sorted; equal ones stay.
template <class V>
std::vector<float> Extremes(const Curve<V>& p, int i = 0, bool sorted = true);

/// The roots from 0 to 1 of the cubic with these four Bézier coefficients.
std::vector<float> FindCubicRoots(float pa, float pb, float pc, float pd);

}
