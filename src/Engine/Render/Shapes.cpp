/*
 * Builds the meshes of simple bodies: positions, normals, texture coordinates and triangles. Most
 * surfaces are laid out as a grid of corners, row by row, and JoinGrid adds the triangles
 * afterwards. Its winding rule decides which way a surface faces, so the order of rows and columns
 * matters. Corners are repeated where normals or texture coordinates differ, as at the edges of a
 * box or the seam of a sphere.
 */
#include "Engine/Render/Shapes.h"
#include <cmath>

namespace Engine::Shapes {

namespace {

/// Joins a grid of corners, `width` + 1 in a row, into triangles whose front is where right x up points away
/// from.
void JoinGrid(MeshData& mesh, std::uint32_t first, int width, int height) {
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const std::uint32_t corner = first + static_cast<std::uint32_t>(y * (width + 1) + x);
            const std::uint32_t above = corner + static_cast<std::uint32_t>(width) + 1;
            // With width 1, corners 0 and 1 lie below 2 and 3, giving the triangles 0, 2, 3 and 0,
            // 3, 1.
            for (const std::uint32_t index : {corner, above, above + 1, corner, above + 1, corner + 1})
                mesh.triangles.push_back(index);
        }
    }
}

/// One side of a box: `right` and `up` span it, seen from outside.
void AddSide(
    MeshData& mesh, const Vector3& right, const Vector3& up, const Vector3& half, float radius, int steps) {
    // Up x right, the reverse of right x up, matches the front that JoinGrid gives.
    const Vector3 out = glm::cross(up, right);
    const auto first = static_cast<std::uint32_t>(mesh.positions.size());
    // A rounded side has `steps` cells at either end and a flat one between them, so `steps` must
    // be at least 1 there.
    const int cells = radius > 0 ? 2 * steps + 1 : 1;
    // The corners of the grid: angles over the rounded edges, with the flat part as the cell in the middle.
    const auto place = [&](int i) {
        if (radius <= 0) return i == 0 ? -1.0f : 1.0f;
        const bool low = i <= steps;
        const float part = static_cast<float>(low ? steps - i : i - steps - 1) / static_cast<float>(steps);
        // The amount beyond 1 is the tilt of the normal. For 2 steps the places are -2, -1.41, -1,
        // 1, 1.41 and 2. At 2 the normal leans by 45 degrees, half of the rounding; the
        // neighbouring side brings the other half.
        return (low ? -1.0f : 1.0f) * (1 + std::tan(part * 45 * ToRadians));
    };
    // The box of the rounding's centres. The radius must not exceed half the smallest size, or
    // this turns negative.
    const Vector3 inner = half - Vector3(radius, radius, radius);
    for (int y = 0; y <= cells; ++y) {
        for (int x = 0; x <= cells; ++x) {
            const float u = place(x), v = place(y);
            const auto sign = [](float value) { return value < 0 ? -1.0f : 1.0f; };
            // Picks the corner of that inner box; the rounded surface lies one radius from it
            // along the normal.
            const Vector3 corner = (right * sign(u) + up * sign(v) + out) * inner;
            Vector3 normal = out;
            if (radius > 0) {
                normal =
                    Normalized(out + right * sign(u) * (std::abs(u) - 1) + up * sign(v) * (std::abs(v) - 1));
                mesh.positions.push_back(corner + normal * radius);
            } else {
                mesh.positions.push_back(corner);
            }
            mesh.normals.push_back(normal);
            const Vector3 offset = mesh.positions.back();
            const auto along = [&](const Vector3& axis) {
                // Taken from the position, not from the grid, so a picture is not squeezed at the
                // rounded edges. With a half size of 2, an offset of -2 gives 0 and an offset of 0
                // gives 0.5. The axis may point backwards, hence the absolute value.
                return 0.5f + 0.5f * glm::dot(offset, axis) / std::abs(glm::dot(half, axis));
            };
            mesh.uvs.emplace_back(along(right), along(up));
        }
    }
    JoinGrid(mesh, first, cells, cells);
}

}

MeshData Box(const Vector3& size, float radius, int steps) {
    MeshData mesh;
    const Vector3 half = size * 0.5f;
    const Vector3 x(1, 0, 0), y(0, 1, 0), z(0, 0, 1);
    // Pairs of right and up, one for each side: front, back, the two along x, top and bottom.
    for (const auto& [right, up] : {std::pair(x, y), {-x, y}, {z, y}, {-z, y}, {x, z}, {x, -z}}) {
        AddSide(mesh, right, up, half, radius, steps);
    }
    return mesh;
}

// Rows run from the lowest point to the highest, so `steps` must be at least 2. The last column
// repeats the first with u = 1 instead of 0, which closes the picture at the seam. With 8 steps
// there are 4 rows of cells and 5 * 9 = 45 corners.
MeshData Sphere(float radius, int steps) {
    MeshData mesh;
    const int rows = steps / 2;
    for (int row = 0; row <= rows; ++row) {
        const float height = Pi * static_cast<float>(row) / static_cast<float>(rows);
        for (int column = 0; column <= steps; ++column) {
            const float angle = 2 * Pi * static_cast<float>(column) / static_cast<float>(steps);
            const Vector3 normal(
                std::sin(height) * std::sin(angle), -std::cos(height), -std::sin(height) * std::cos(angle));
            mesh.positions.push_back(normal * radius);
            mesh.normals.push_back(normal);
            mesh.uvs.emplace_back(static_cast<float>(column) / static_cast<float>(steps),
                static_cast<float>(row) / static_cast<float>(rows));
        }
    }
    JoinGrid(mesh, 0, steps, rows);
    return mesh;
}

// Stands on y = 0 and may narrow to a cone. The height must not be 0, as the slope divides by it.
MeshData Cylinder(float radius, float upperRadius, float height, int sides) {
    MeshData mesh;
    const float slope = (radius - upperRadius) / height;
    const auto around = [&](int side) {
        const float angle = 2 * Pi * static_cast<float>(side) / static_cast<float>(sides);
        return Vector3(std::sin(angle), 0, -std::cos(angle));
    };
    for (const bool top : {false, true}) {
        for (int side = 0; side <= sides; ++side) {
            const Vector3 out = around(side);
            mesh.positions.push_back(out * (top ? upperRadius : radius) + Vector3(0, top ? height : 0, 0));
            // Tilts the normal to stay square to the wall: radius 1 narrowing to 0 over height 2
            // has slope 0.5, and (1, 0.5) is at right angles to (-1, 2).
            mesh.normals.push_back(Normalized(out + Vector3(0, slope, 0)));
            mesh.uvs.emplace_back(static_cast<float>(side) / static_cast<float>(sides), top ? 1.0f : 0.0f);
        }
    }
    JoinGrid(mesh, 0, sides, 1);
    for (const bool top : {false, true}) {
        const float reach = top ? upperRadius : radius;
        // A pointed end has no lid.
        if (reach <= 0) continue;
        const auto center = static_cast<std::uint32_t>(mesh.positions.size());
        // Side -1 is the centre and the rim follows it. The lids need corners of their own because
        // their normals point straight up or down.
        for (int side = -1; side <= sides; ++side) {
            const Vector3 out = side < 0 ? Vector3(0, 0, 0) : around(side);
            mesh.positions.push_back(out * reach + Vector3(0, top ? height : 0, 0));
            mesh.normals.emplace_back(0, top ? 1 : -1, 0);
            mesh.uvs.emplace_back(0.5f + out.x * 0.5f, 0.5f + out.z * 0.5f);
        }
        for (std::uint32_t side = 0; side < static_cast<std::uint32_t>(sides); ++side) {
            const std::uint32_t one = center + 1 + side, next = one + 1;
            // The two lids are wound in opposite directions, so that both face outwards.
            for (const std::uint32_t index : {center, top ? next : one, top ? one : next})
                mesh.triangles.push_back(index);
        }
    }
    return mesh;
}

// Lies around the origin facing up; `steps` cells each way, at least 1.
MeshData Plane(const Vector2& size, int steps) {
    MeshData mesh;
    for (int z = 0; z <= steps; ++z) {
        for (int x = 0; x <= steps; ++x) {
            const Vector2 uv(static_cast<float>(x) / static_cast<float>(steps),
                static_cast<float>(z) / static_cast<float>(steps));
            mesh.positions.emplace_back((uv.x - 0.5f) * size.x, 0, (uv.y - 0.5f) * size.y);
            mesh.normals.emplace_back(0, 1, 0);
            mesh.uvs.push_back(uv);
        }
    }
    JoinGrid(mesh, 0, steps, steps);
    return mesh;
}

// Stands the plane up by turning its z into y, which leaves the winding facing -z. Four normals
// fit a single cell, so Plane's default for `steps` has to be 1.
MeshData Quad(const Vector2& size) {
    MeshData mesh = Plane(size);
    for (Vector3& position : mesh.positions)
        position = {position.x, position.z, 0};
    mesh.normals.assign(4, Vector3(0, 0, -1));
    return mesh;
}

}
