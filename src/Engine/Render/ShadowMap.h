#pragma once
#include "Engine/Render/Batches.h"

namespace Engine {

/// What the sun sees. What stands still is drawn once and kept; moving things are drawn over a copy of that.
class ShadowMap {
public:
    ~ShadowMap();

    static constexpr int Side = 2048; ///< width and height in pixels

    /// Brings the map up to date. `seen` are the corners of what the camera sees, as far as shadows are
    /// shown.
    void Update(std::span<const DrawItem> items, std::span<const Bounds> bounds, const Vector3& towardsSun,
        std::span<const Vector3> seen);

    std::uint32_t Texture() const { return m_Current; }
    /// The same without moving things.
    std::uint32_t StillTexture() const { return m_Still.texture; }
    /// The spaces that moving things darken, down to the last still thing below them: eight corners each.
    void FindMovingShadows(std::vector<std::array<Vector3, 8>>& shadows) const;
    /// From the world to the map's coordinates and depth.
    const Matrix4& ToMap() const { return m_ToMap; }
    /// Change whenever the shadows of still and of moving things do.
    std::uint64_t StillPrint() const { return m_StillPrint; }
    std::uint64_t MovingPrint() const { return m_MovingPrint; }
    /// The length of one of the map's pixels in the world.
    float Grain() const { return m_Region.Size().x / Side; }
    int CallCount() const { return m_Calls; }

private:
    struct Layer {
        std::uint32_t texture = 0, framebuffer = 0;
        void Bind();
    };
    void ChooseRegion(const Bounds& casters, const Bounds& seen);
    void CopyStill(const Bounds& box) const;

    Layer m_Still, m_All;
    Batches m_StillBatches{Batches::Purpose::Shadow};
    Batches m_MovingBatches{Batches::Purpose::Shadow};
    Bounds m_Region; ///< in the sun's space
    Quaternion m_Turn{1, 0, 0, 0};
    std::vector<Bounds> m_StillBoxes, m_MovingBoxes; ///< in the sun's space
    std::vector<Bounds> m_DrawnOver;                 ///< where the second map differs from the first
    Matrix4 m_ToMap{1};
    std::uint32_t m_Current = 0;
    bool m_HasAll = false;
    std::uint64_t m_StillPrint = 0;
    std::uint64_t m_MovingPrint = 0;
    int m_Calls = 0;
};

}
