#pragma once
#include "Engine/Render/View.h"
#include <vector>

namespace Engine {

/// Meshes and lists to draw in one go: sorted, and with everything that looks alike joined into single calls.
class Batches {
public:
    enum class Purpose {
        Color, ///< near ones first, since they hide the others
        Blend, ///< far ones first, in the order that materials ask for
        Shadow
    };

    explicit Batches(Purpose purpose) : m_Purpose(purpose) {}
    ~Batches();

    void Clear();
    /// `lamps` has one bit for each of the view's lamps that reach the item.
    void Add(const DrawItem& item, float distance, bool inSun = true, std::uint32_t lamps = 0);
    void Add(const DrawListItem& list, float distance);
    bool IsEmpty() const { return m_Entries.empty(); }

    /// Draws it all with the scene block and the framebuffer that are bound. Lists may be marked: see
    /// Overlay.
    void Draw(const Matrix4& toScreen, bool marksLists = false);

    int CallCount() const { return m_Calls; }
    int TriangleCount() const { return m_Triangles; }

private:
    struct Entry {
        std::uint64_t key;
        const DrawItem* item;
        const DrawListItem* list;
        std::uint32_t features;
        std::uint8_t sun;
        std::uint8_t lamps;
    };
    /// What differs between copies of a mesh that are drawn by one call.
    struct Instance {
        Vector4 worldX, worldY, worldZ;
        Pixel tint, specular, glow, lamps;
    };

    bool LooksAlike(const Entry& a, const Entry& b) const;
    void FillInstances();
    void BindInstances(std::size_t first) const;
    void DrawMeshes(std::size_t first, std::size_t count);

    Purpose m_Purpose;
    std::vector<Entry> m_Entries;
    std::vector<Instance> m_Instances;
    std::uint32_t m_Buffer = 0;
    int m_Calls = 0;
    int m_Triangles = 0;
};

}
