/*
 * Moves ropes by placing points rather than by keeping speeds: Step lowers the free points, and
 * UpdateChain then draws neighbours back to one link apart, over and over. UpdateChains does the
 * same without the fall, but sets the tied first points before and averages them after. Check has
 * to run first, since it lays out the points and works out the link length that the relaxing uses.
 * Solve and Simulate are a separate model with masses of their own, which never writes back to a
 * chain.
 */
#include "TVK/Path/Rope.h"
#include "TVK/Path/Geom.h"
#include <algorithm>
#include <cmath>

namespace TVK::Path {

namespace {

float Length(const std::vector<Vector3>& points) {
    float length = 0;
    for (std::size_t i = 1; i < points.size(); ++i)
        length += glm::distance(points[i - 1], points[i]);
    return length;
}

/// The place one link away from a neighbour, on the line towards where the point was.
Vector3 Follow(const Vector3& neighbour, const Vector3& point, float linkLength) {
    return neighbour - Geom::Direction(neighbour - point) * linkLength;
}

/// Pulls bends straight until the points make up the chain's length.
void Straighten(std::vector<Vector3>& points, float linkLength, float chainLength, float tolerance) {
    constexpr int mostPasses = 1000;
    // The length is divided by this below.
    if (chainLength <= 0) return;
    // The tolerance is a share of the length: 0.01 accepts 99 to 101 for a chain of 100.
    const auto fits = [&](float length) { return std::abs(length / chainLength - 1) <= tolerance; };
    const std::size_t last = points.size() - 1;
    bool done = fits(Length(points));
    for (int pass = 0; pass < mostPasses && !done; ++pass) {
        const Vector3 secondLast = points[last - 1];
        float length = 0;
        for (std::size_t k = 2; k <= last; ++k) {
            const Vector3 &a = points[k - 2], &c = points[k];
            Vector3& b = points[k - 1];
            const float before = glm::distance(a, b), after = glm::distance(b, c);
            // One link is too long here, so the sum that is divided by below is above zero.
            if (before > linkLength || after > linkLength) {
                // With 3 before and 1 after, the goal lies three quarters of the way from a to c,
                // which keeps the ratio of the two distances.
                const float part = before / (before + after);
                // Equal distances give 0 and leave the point alone. 2.2 and 1.8 give 0.4 of the
                // way to the goal; 3 and 1 reach the limit and go all the way.
                const float strength = std::min(4 * std::abs(before - after) / (before + after), 1.0f);
                b += (a * (1 - part) + c * part - b) * strength;
            }
            length += glm::distance(a, b);
        }
        done = fits(length + glm::distance(points[last], secondLast));
    }
}

/// Points near the start follow the one before, points near the end the one after.
void Smooth(std::vector<Vector3>& points, float linkLength) {
    const std::size_t last = points.size() - 1;
    for (std::size_t i = 1; i < last; ++i) {
        const Vector3 fromStart = Follow(points[i - 1], points[i], linkLength);
        const Vector3 fromEnd = Follow(points[i + 1], points[i], linkLength);
        // With five points, point 1 lies a quarter of the way from the first place to the second,
        // and point 3 three quarters. The ends never move.
        points[i] = fromStart + (fromEnd - fromStart) * (static_cast<float>(i) / static_cast<float>(last));
    }
}

}

void Rope::Step(float dt) {
    if (!gravity) return;
    // The same in each step, as no speed is kept: with dt 0.1 and mass 0.05 it is 1.974. The mass
    // must not be zero.
    const float fall = 9.87f * dt * dt / mass;
    for (Chain& each : chain) {
        const std::size_t fixedAtEnd = each.lastPointIsFixed ? 1 : 0;
        // The addition stands on the left because subtracting from the size of an empty list would
        // wrap around.
        for (std::size_t i = 1; i + fixedAtEnd < each.points.size(); ++i)
            each.points[i].y -= fall;
        UpdateChain(each);
    }
}

// Uses the chain's own link length, not the rope's, which belongs to the springs. A chain with
// fewer than two points is left as it is, its measured length included.
void Rope::UpdateChain(Chain& chain) const {
    auto& points = chain.points;
    if (points.size() < 2) return;
    const int last = static_cast<int>(points.size()) - 1;
    const float link = chain.linkLength;
    // Ends further apart than the chain can reach would never settle. With a distance of 12 and a
    // length of 10, the first point moves to 10 from the last.
    if (chain.lastPointIsFixed && glm::distance(points[0], points[last]) > chain.chainLength) {
        points[0] = Follow(points[last], points[0], chain.chainLength);
    }
    for (int i = 0; i < iterations; ++i) {
        // Works outwards from the first point, so each point is placed from a neighbour that has
        // already been placed.
        for (int j = 1; j < last; ++j)
            points[j] = Follow(points[j - 1], points[j], link);
        if (!chain.lastPointIsFixed) {
            points[last] = Follow(points[last - 1], points[last], link);
            continue;
        }
        // Going back from the fixed end upsets the links near the start again, so the two
        // directions are repeated until they roughly agree or the iterations run out.
        for (int k = last - 1; k >= (loosen ? 0 : 1); --k)
            points[k] = Follow(points[k + 1], points[k], link);
        if (straighten) Straighten(points, link, chain.chainLength, straightenTolerance);
        if (smooth) Smooth(points, link);
    }
    chain.actualChainLength = Length(points);
}

void Rope::UpdateChains() {
    PreUpdateJoints();
    for (Chain& each : chain)
        UpdateChain(each);
    PostUpdateJoints();
}

// A chain that two joints name takes the position of the later one. Each named chain must have a
// point, and an index outside the list throws.
void Rope::PreUpdateJoints() {
    for (const Joint& tie : joint) {
        for (const int index : tie.chains)
            chain.at(index).points.front() = tie.position;
    }
}

// Relaxing may have moved the first points apart. First points at x 0 and 2 put the joint at 1,
// and both are then set there.
void Rope::PostUpdateJoints() {
    for (Joint& tie : joint) {
        // Without chains the joint keeps its position, and nothing is divided by zero.
        if (tie.chains.empty()) continue;
        Vector3 sum{0};
        for (const int index : tie.chains)
            sum += chain.at(index).points.front();
        tie.position = sum / static_cast<float>(tie.chains.size());
    }
    PreUpdateJoints();
}

void Rope::Check() {
    for (Chain& each : chain) {
        each.numPoints = std::clamp(each.numPoints, POINTS_LOWER_LIMIT, POINTS_UPPER_LIMIT);
        auto& points = each.points;
        // A new count lays the points anew on a straight line between the old ends, so the sag is
        // lost. A chain without two ends gets a default line.
        if (each.numPoints != static_cast<int>(points.size())) {
            const bool hasEnds = points.size() >= 2;
            const Vector3 first = hasEnds ? points.front() : Vector3(0, 1, 0);
            const Vector3 last = hasEnds ? points.back() : Vector3(0);
            points.resize(each.numPoints);
            for (int j = 0; j < each.numPoints; ++j) {
                points[j] =
                    first + (last - first) * (static_cast<float>(j) / static_cast<float>(each.numPoints));
            }
            points.back() = last;
        }
        // Four points have three links, so a length of 9 gives 3. The lower limit of two points
        // keeps the divisor above zero.
        each.linkLength = each.chainLength / static_cast<float>(each.numPoints - 1);
    }
}

// The point must be one of the chain's. Of points 0 to 4, splitting at 2 gives 0, 1, 2 and 4, 3,
// 2: both parts hold the point, and the second hangs from the old end. Splitting at an end leaves
// a part with a single point.
std::pair<Rope::Chain, Rope::Chain> Rope::SplitChain(const Chain& chain, int point) {
    const auto& points = chain.points;
    const auto part = [&](std::vector<Vector3> own) {
        Chain result;
        // Matches the points, so Check keeps them where there are two or more and just fills in
        // the link length.
        result.numPoints = static_cast<int>(own.size());
        result.chainLength = chain.linkLength * static_cast<float>(own.size() - 1);
        result.lastPointIsFixed = chain.lastPointIsFixed;
        result.points = std::move(own);
        return result;
    };
    return {
        part({points.begin(), points.begin() + point + 1}), part({points.rbegin(), points.rend() - point})};
}

void Rope::Solve(const Chain& chain) {
    const int count = static_cast<int>(chain.points.size());
    // Masses are made from the chain only when there are too few. Otherwise they keep their places
    // and speeds, and later changes to the chain's points do not reach them.
    if (static_cast<int>(m_Springs.size()) < count - 1 || static_cast<int>(m_Masses.size()) < count) {
        m_Masses.clear();
        m_Springs.clear();
        for (const Vector3& point : chain.points)
            m_Masses.push_back({.m = mass, .p = point});
        for (int i = 1; i < count; ++i)
            m_Springs.push_back({i - 1, i, constant, linkLength, friction});
        if (count > 0) m_Masses[0].fixed_ = true;
    }
    for (Mass& each : m_Masses) {
        // SolveSpring adds to the forces, so those of the last call have to go first.
        each.f = Vector3(0);
        each.m = mass;
    }
    for (Spring& spring : m_Springs) {
        spring = {spring.p0, spring.p1, constant, linkLength, friction};
        SolveSpring(spring);
    }
}

void Rope::SolveSpring(const Spring& spring) {
    const Vector3 force = (m_Masses[spring.p0].p - m_Masses[spring.p1].p) * (mass * 0.5f);
    m_Masses[spring.p0].f += force;
    m_Masses[spring.p1].f -= force;
}

// Applies the forces left by the last Solve; without another Solve they go on acting unchanged.
void Rope::Simulate(float dt) {
    for (Mass& each : m_Masses)
        each.Simulate(dt);
}

void Rope::Mass::Simulate(float dt) {
    if (fixed_) return;
    // The speed changes first and the new one moves the mass: from rest, with f / m of 2 and dt
    // 0.5, the speed becomes 1 and the way 0.5.
    v += f / m * dt;
    p += v * dt;
}

}
