/*
 * Works out bounds and normals, joins geometry, and ties a mesh's data to its copy on the card.
 * SetData is the point where these meet: it drops the old copy, gives the data a new version and
 * measures them again, and the next Gpu::Upload sends them.
 */
#include "Engine/Render/Mesh.h"
#include "Engine/Render/Gpu.h"
#include <algorithm>
#include <glm/common.hpp>
#include <glm/matrix.hpp>

namespace Engine {

void Bounds::Add(const Vector3& point) {
    min = glm::min(min, point);
    max = glm::max(max, point);
}

void Bounds::Add(const Bounds& other) {
    min = glm::min(min, other.min);
    max = glm::max(max, other.max);
}

Bounds Bounds::Transformed(const Matrix4& matrix) const {
    if (IsEmpty()) return {};
    const Vector3 center(matrix * Vector4(Center(), 1));
    const Vector3 half = Size() * 0.5f;
    // Adds up how far each turned half side reaches along each axis. Half sides of (1, 2, 3),
    // turned a quarter around z, reach (2, 1, 3). The result encloses the turned box but may be
    // larger than its contents need.
    const Vector3 reach = glm::abs(Vector3(matrix[0])) * half.x + glm::abs(Vector3(matrix[1])) * half.y +
        glm::abs(Vector3(matrix[2])) * half.z;
    return {center - reach, center + reach};
}

void MeshData::ComputeNormals() {
    normals.assign(positions.size(), Vector3(0, 0, 0));
    // Leaves out an unfinished triangle at the end. Indices must lie within positions.
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const std::uint32_t a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
        const Vector3 normal =
            glm::cross(positions[b] - positions[a], positions[c] - positions[a]); // larger ones count more
        normals[a] += normal;
        normals[b] += normal;
        normals[c] += normal;
    }
    for (Vector3& normal : normals)
        normal = Normalized(normal);
}

void MeshData::Append(const MeshData& other, const Matrix4& matrix, Pixel tint) {
    const std::size_t first = positions.size();
    // Pads a list for the corners already here, so that the new entries start at the same index as
    // their positions. A list that neither side uses stays empty.
    const auto fill = [first](auto& list, std::size_t wanted, auto value) {
        if (wanted > 0 || !list.empty()) list.resize(first, value);
    };
    const bool tinted = !(tint == Pixel()) || !other.colors.empty();
    fill(normals, other.normals.size(), Vector3(0, 1, 0));
    fill(uvs, other.uvs.size(), Vector2(0, 0));
    fill(colors, tinted, Pixel());

    // The inverse transpose keeps normals upright on surfaces under uneven scale: doubling x
    // halves the x of a normal. The matrix must be invertible.
    const glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(matrix)));
    for (const Vector3& position : other.positions)
        positions.emplace_back(matrix * Vector4(position, 1));
    for (const Vector3& normal : other.normals)
        normals.push_back(Normalized(turn * normal));
    uvs.insert(uvs.end(), other.uvs.begin(), other.uvs.end());
    for (const Pixel& color : other.colors) {
        const auto times = [](int a, int b) { return static_cast<std::uint8_t>(a * b / 255); };
        colors.push_back(
            {times(color.r, tint.r), times(color.g, tint.g), times(color.b, tint.b), times(color.a, tint.a)});
    }
    if (!normals.empty()) normals.resize(positions.size(), Vector3(0, 1, 0));
    if (!uvs.empty()) uvs.resize(positions.size());
    // Corners that came without colours get the tint itself, as if they had been white.
    if (tinted || !colors.empty()) colors.resize(positions.size(), tint);

    // Mirroring reverses the order of corners, so two are swapped to keep the front sides in
    // front.
    const bool mirrored = glm::determinant(glm::mat3(matrix)) < 0;
    for (std::size_t i = 0; i + 2 < other.triangles.size(); i += 3) {
        std::uint32_t b = other.triangles[i + 1], c = other.triangles[i + 2];
        if (mirrored) std::swap(b, c);
        for (const std::uint32_t corner : {other.triangles[i], b, c})
            triangles.push_back(corner + static_cast<std::uint32_t>(first));
    }
}

std::shared_ptr<Mesh> Mesh::Create(MeshData data, std::string name) {
    std::shared_ptr<Mesh> mesh(new Mesh(std::move(name)));
    mesh->SetData(std::move(data));
    return mesh;
}

Mesh::~Mesh() {
    Gpu::Release(*this);
}

void Mesh::SetData(MeshData data) {
    // Shared by all meshes, so that two of them do not get the same number for different data.
    static std::uint32_t versions = 0;
    // Without this, Upload would see the old handle and return the old buffers.
    Gpu::Release(*this);
    m_Version = ++versions;
    m_Data = std::move(data);
    m_Bounds = {};
    for (const Vector3& position : m_Data.positions)
        m_Bounds.Add(position);
}

}
