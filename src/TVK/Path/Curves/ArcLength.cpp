/*
 * Measures poly-Béziers and finds places by distance, by cutting segments into thirds until chords
 * can stand for them. Length adds up the chords, while Walk uses them to eat up a given distance.
 * Follow takes one Walk from segment to segment and serves both Travel and Curvature, so the two
 * cover the same way. SubCurve turns its two lengths into places with Travel and leaves the
 * cutting to the overload that takes parameters.
 */
#include "TVK/Path/Curves/ArcLength.h"
#include "TVK/Path/Curves/ClosestPoint.h"
#include "TVK/Path/Geom.h"
#include <algorithm>
#include <cmath>

namespace TVK::Path::Curves::Bezier {

namespace {

using Piece = Cubic<Vector3>;

float Chord(const Piece& piece) {
    return glm::length(piece.p3 - piece.p0);
}

// Both handles close to the chord mean a flat piece. The level limit ends the recursion for any
// tolerance, with at most 3^6 = 729 chords for a segment.
float Length(int level, const Piece& piece, float tolerance) {
    const float d1 = Geom::DistancePointSegment(piece.p1, piece.p0, piece.p3);
    const float d2 = Geom::DistancePointSegment(piece.p2, piece.p0, piece.p3);
    if (level >= MAX_LEVEL || (d1 < tolerance && d2 < tolerance)) return Chord(piece);
    float length = 0;
    for (const auto& third : piece.Thirds())
        length += Length(level + 1, third, tolerance);
    return length;
}

float LengthTolerance(float tolerance) {
    return std::max(INCREDIBLY_LOW_BUT_STILL_FUNCTIONABLE_TOLERANCE, tolerance);
}

/// Walks along pieces until a distance is used up, and notes the sharpest bend met if asked to.
struct Walk {
    // What is still to be walked. The whole recursion and all segments that follow draw on this
    // one value, so pieces must be visited in order.
    float left;
    float tolerance;
    bool noteBends;

    struct Result {
        bool finished = false;
        float end = 0; ///< where in the piece the distance ended
        float bend = 0;
        float bendPlace = 0;
    };

    Result Along(const Piece& piece, int level = 0) {
        return level < MAX_LEVEL && !IsFlat(piece) ? AlongThirds(piece, level) : AlongChord(piece);
    }

private:
    // Probes the curve itself at two places, since an S-shaped piece can cross its chord in the
    // middle, where a single probe would find it flat.
    bool IsFlat(const Piece& piece) const {
        const auto isNear = [&](float t) {
            return Geom::DistancePointSegment(piece.At(t), piece.p0, piece.p3) < tolerance;
        };
        return isNear(Piece::FirstThird) && isNear(Piece::SecondThird);
    }

    Result AlongThirds(const Piece& piece, int level) {
        Result result;
        float start = 0;
        for (const auto& third : piece.Thirds()) {
            const Result part = Along(third, level + 1);
            if (part.bend > result.bend) {
                result.bend = part.bend;
                // Turns a place within a third into one within the piece: 0.5 in the second third
                // is (1 + 0.5) / 3 = 0.5.
                result.bendPlace = (start + part.bendPlace) / 3;
            }
            // Checked after the bend, so that the part in which the walk ends still counts.
            if (part.finished) {
                result.finished = true;
                result.end = (start + part.end) / 3;
                break;
            }
            ++start;
        }
        return result;
    }

    Result AlongChord(const Piece& piece) {
        const float chord = Chord(piece);
        Result result{.bendPlace = 1};
        if (left < chord) {
            const Vector3 place = piece.p0 + (piece.p3 - piece.p0) * (left / chord);
            // The parameter doesn't run evenly with length, so left / chord is no parameter. The
            // point on the chord is matched to the nearest sample of the piece instead.
            result.end = result.bendPlace = FindClosestPointInSegment(ToCurve(piece), 0, place, tolerance).t;
            result.finished = true;
            left = 0;
        } else {
            left -= chord;
            // A distance used up exactly at the piece's end finishes here with 1, not at the start
            // of the next piece. While the walk is unfinished, nobody reads the end.
            result.finished = left <= 0;
            result.end = result.finished ? 1.0f : 0.0f;
        }
        if (noteBends && chord > 0) {
            const Vector3 before = Geom::Direction(piece.Derivative(0));
            const Vector3 after = Geom::Direction(piece.Derivative(1));
            // The change of the direction's x part per unit of length; turns that leave x as it is
            // don't count. A chord of zero was ruled out above, as it would divide by zero.
            result.bend = std::abs(after.x - before.x) / chord;
        }
        return result;
    }
};

/// Takes the walk from (i, t) to its end; the visitor sees each segment's result with the part of it that was
/// walked.
template <class Visitor>
Travelled Follow(const Curve3D& p, int i, float t, Walk walk, Visitor&& visit) {
    const int last = static_cast<int>(p.size()) - 1;
    if (i >= last) return {};
    // Only the first segment is cut at t; later ones are walked whole.
    Piece piece = CubicAt(p, i).Split(t).second;
    while (true) {
        const Walk::Result result = walk.Along(piece);
        visit(i, t, result);
        // The end is measured in the rest behind t: from 0.4, an end of 0.5 is 0.4 + 0.6 * 0.5 =
        // 0.7 of the segment.
        if (result.finished) return {DONE, i, t + (1 - t) * result.end};
        if (i + 3 >= last) return {END_OF_CURVE, i, 1};
        i += 3;
        t = 0;
        piece = CubicAt(p, i);
    }
}

}

float GetLength(const Curve3D& p, float tolerance) {
    float length = 0;
    for (int i = 0; i < static_cast<int>(p.size()) - 1; i += 3)
        length += GetSegmentLength(p, i, tolerance);
    return length;
}

float GetSegmentLength(const Curve3D& p, int i, float tolerance) {
    return Length(0, CubicAt(p, i), LengthTolerance(tolerance));
}

Travelled Travel(const Curve3D& p, int i, float t, float distance, float tolerance) {
    return Follow(p, i, t, {distance, tolerance, false}, [](int, float, const Walk::Result&) {});
}

Curve3D SubCurve(const Curve3D& p, float arcStart, float arcEnd, float tolerance) {
    const Travelled start = Travel(p, 0, 0, arcStart, tolerance), end = Travel(p, 0, 0, arcEnd, tolerance);
    // An end past the curve is allowed and stands for the curve's own end, as Travel then returns
    // the last segment with 1.
    if (start.result != DONE || end.result == NOT_DONE || arcEnd < arcStart) return {};
    return SubCurve(p, start.segment, start.endT, end.segment, end.endT);
}

Bend Curvature(const Curve3D& p, int i, float t, float distance, float tolerance) {
    Bend best;
    best.result =
        Follow(p, i, t, {distance, tolerance, true}, [&](int segment, float from, const auto& walked) {
            // Of equal bends the first stays, and a way without any bend never sets the segment.
            if (walked.bend <= best.curvature) return;
            best.curvature = walked.bend;
            best.segment = segment;
            best.endT = from + (1 - from) * walked.bendPlace;
        }).result;
    return best;
}

}
