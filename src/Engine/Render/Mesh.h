#pragma once
#include "Engine/Render/ContentValue.h"
#include "Engine/Render/Image.h"
#include <array>
#include <memory>
#include <string>

namespace Engine {

/// A box around something, by its two extreme corners. Empty until something was added.
struct Bounds {
    Vector3 min{1e30f, 1e30f, 1e30f};
    Vector3 max{-1e30f, -1e30f, -1e30f};

    bool IsEmpty() const { return min.x > max.x; }
    Vector3 Center() const { return (min + max) * 0.5f; }
    Vector3 Size() const { return max - min; }
    void Add(const Vector3& point);
    void Add(const Bounds& other);
    /// The box around this one after it was moved, turned and scaled.
    Bounds Transformed(const Matrix4& matrix) const;
};

/// Corners of triangles and how they are joined. A triangle's front is the side from which its corners run
/// clockwise. All lists but positions and triangles may be empty.
struct MeshData {
    std::vector<Vector3> positions;
    std::vector<Vector3> normals;
    std::vector<Vector2> uvs;
    std::vector<Pixel> colors;
    std::vector<std::array<std::uint8_t, 4>> joints;
    std::vector<Vector4> weights;
    std::vector<std::uint32_t> triangles;
    /// Where the triangles of each further material begin in `triangles`; empty for a single material.
    std::vector<std::uint32_t> partStarts;

    /// Smooth normals from the triangles: corners that are shared get the mean.
    void ComputeNormals();
    /// Appends another mesh, moved by the matrix, into the last part.
    void Append(const MeshData& other, const Matrix4& matrix = Matrix4(1), Pixel tint = {});
};

/// A shape to draw, shared by everything that has that shape. It reaches the graphics card when it is first
/// drawn. Main thread only.
class Mesh {
public:
    static std::shared_ptr<Mesh> Create(MeshData data, std::string name = {});
    ~Mesh();
    Mesh(const Mesh&) = delete;
    Mesh& operator=(const Mesh&) = delete;

    const std::string& Name() const { return m_Name; }
    const MeshData& Data() const { return m_Data; }
    void SetData(MeshData data);
    const Bounds& GetBounds() const { return m_Bounds; }
    std::size_t PartCount() const { return m_Data.partStarts.size() + 1; }
    /// Another number after every change, and for every mesh.
    std::uint32_t Version() const { return m_Version; }
    bool IsSkinned() const { return !m_Data.joints.empty(); }

private:
    friend class Gpu;

    explicit Mesh(std::string name) : m_Name(std::move(name)) {}

    std::string m_Name;
    MeshData m_Data;
    Bounds m_Bounds;
    std::uint32_t m_Version = 0;
    mutable std::uint32_t m_Handle = 0; ///< the graphics card's name for it; 0 until it is drawn
    mutable std::array<std::uint32_t, 3> m_Buffers{};
};

template <>
struct CustomValue<std::shared_ptr<Mesh>> {
    using Type = Detail::ContentValue<Mesh>;
};

}
