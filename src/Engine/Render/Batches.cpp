/*
 * Collects the meshes and draw lists of one pass, sorts them by a 64-bit key and draws neighbours
 * that look alike with a single instanced call. Add picks features and key according to the
 * purpose; Draw then sorts, writes one instance for each entry in the sorted order and walks
 * through the runs. Entries hold bare pointers, so items and lists must stay where they are from
 * Add until the last Draw that uses them. Drawing doesn't empty the batch: entries stay and the
 * counts keep growing until Clear.
 */
#include "Engine/Render/Batches.h"
#include "Engine/Render/Gpu.h"
#include "Engine/Render/Material.h"
#include "Engine/Render/Overlay.h"
#include "Engine/Render/Texture.h"
#include "Engine/Render/WorldShaders.h"
#include <algorithm>
#include <bit>
#include <epoxy/gl.h>
#include <tuple>

namespace Engine {

namespace {

/// Different things get different high bits.
std::uint64_t Scramble(const void* pointer, std::uint32_t part = 0) {
    // The product pushes differences in the low bits upwards, since callers keep just the top
    // bits. Two things may still end up with equal bits; that only spoils the grouping, because
    // LooksAlike compares the real pointers.
    return ((reinterpret_cast<std::uintptr_t>(pointer) >> 4) + part) * 0x9E3779B97F4A7C15ull;
}

// Picks the shader variant. Lamps matter to lit materials only, and one without glow and specular
// still needs the Shiny variant once a lamp reaches it.
std::uint32_t FeaturesOf(const DrawItem& item, bool hasLamps) {
    using Shaders = WorldShaders;
    const Material& material = *item.material;
    const MaterialLook& look = material.Look();
    std::uint32_t features = 0;
    if (material.Kind() == ShaderKind::Lit) {
        const bool glows = look.emission.r + look.emission.g + look.emission.b > 0;
        const bool shines = look.specular.r + look.specular.g + look.specular.b > 0;
        if (glows || shines || hasLamps) features |= Shaders::Shiny;
    } else {
        features |= Shaders::Unlit;
    }
    if (look.texture) features |= Shaders::Textured;
    // Cutout needs a texture: DrawMeshes sets the cutoff only for textured variants.
    if (look.texture && material.GetSurface() == Surface::Cutout) features |= Shaders::Cutout;
    if (material.IsTransparent()) features |= Shaders::Transparent;
    if (item.joints && item.mesh->IsSkinned()) features |= Shaders::Skinned;
    return features;
}

/// How far away in few steps, so that copies of a mesh which are about as far stay together.
std::uint64_t CoarseDistance(float distance) {
    // A step is a factor of about 1.6 in distance. Distances 8 and 10 both give 4, 16 gives 6, and
    // everything from 1024 on shares 15, the most that fits the four bits it has in the key.
    return static_cast<std::uint64_t>(std::clamp(std::log2(std::max(distance, 1.0f)) * 1.5f, 0.0f, 15.0f));
}

/// Sorts by order, then the farthest first.
std::uint64_t FarFirst(int order, float distance) {
    // Floats that aren't negative sort like their bit patterns, so the complement turns the order
    // round: 2.0 is 0x40000000 and becomes 0xBFFFFFFF, below the 0xC07FFFFF of 1.0, and so comes
    // first.
    const std::uint32_t bits =
        std::bit_cast<std::uint32_t>(std::max(distance, 0.0f)); // grow with the distance
    // The order fills the top 16 bits and outweighs any distance. Without the clamp, a negative or
    // large order would wrap round.
    return static_cast<std::uint64_t>(std::clamp(order, 0, 0xffff)) << 48 | std::uint64_t(~bits) << 16;
}

}

Batches::~Batches() {
    // Without a ready Gpu there may be no context left to call into.
    if (Gpu::IsReady() && m_Buffer) glDeleteBuffers(1, &m_Buffer);
}

void Batches::Clear() {
    m_Entries.clear();
    m_Calls = 0;
    m_Triangles = 0;
}

// Makes the key by purpose: shadows group by mesh alone, blending keeps the strict far-first
// order, and color trades exact distance for longer runs.
void Batches::Add(const DrawItem& item, float distance, bool inSun, std::uint32_t lamps) {
    Entry entry{0, &item, nullptr, 0, 0, static_cast<std::uint8_t>(lamps)};
    const std::uint64_t mesh = Scramble(item.mesh, item.part);
    if (m_Purpose == Purpose::Shadow) {
        entry.features =
            WorldShaders::ShadowOnly | (item.joints && item.mesh->IsSkinned() ? WorldShaders::Skinned : 0);
        entry.key = mesh;
    } else {
        entry.features = FeaturesOf(item, lamps != 0);
        // Three levels in one byte: 255 for sun with shadows, 128 for sun without them, 0 for no
        // sun. FillInstances hands it on in the alpha of the glow.
        entry.sun = static_cast<std::uint8_t>(inSun ? (item.receivesShadow ? 255 : 128) : 0);
        entry.key = FarFirst(item.material->RenderOrder(), distance);
        if (m_Purpose == Purpose::Color) {
            const std::uint64_t texture = Scramble(item.material->Look().texture.get()) >> 56;
            // From the top: 16 bits of order, 4 of coarse distance, 8 of features, 8 of texture
            // and 28 of mesh. The first shift pair strips the fine distance that FarFirst put
            // below the order.
            entry.key = entry.key >> 48 << 48 | CoarseDistance(distance) << 44 |
                std::uint64_t(entry.features & 0xff) << 36 | texture << 28 | mesh >> 36;
        }
    }
    m_Entries.push_back(entry);
}

void Batches::Add(const DrawListItem& list, float distance) {
    m_Entries.push_back({FarFirst(list.order, distance), nullptr, &list, 0, 0, 0});
}

// Tells whether one call can draw both. Whatever is compared here is set once for a call in
// DrawMeshes; colors, sun and lamps may differ because each instance carries its own.
bool Batches::LooksAlike(const Entry& a, const Entry& b) const {
    if (a.list || b.list || a.features != b.features || a.item->mesh != b.item->mesh ||
        a.item->part != b.item->part)
        return false;
    // The joints lie in a uniform block that holds one pose for a call, so skinned meshes are
    // drawn singly.
    if (a.features & WorldShaders::Skinned) return false;
    if (m_Purpose == Purpose::Shadow) return true;
    const Material& left = *a.item->material;
    const Material& right = *b.item->material;
    if (&left == &right) return true;
    return left.Look().texture == right.Look().texture && left.GetSurface() == right.GetSurface() &&
        left.IsTwoSided() == right.IsTwoSided() && left.IsOnTop() == right.IsOnTop() &&
        left.Look().cutoff == right.Look().cutoff;
}

// Must run after sorting, since DrawMeshes uses an entry's index as its instance's index.
void Batches::FillInstances() {
    m_Instances.clear();
    for (const Entry& entry : m_Entries) {
        Instance& instance = m_Instances.emplace_back();
        // A list keeps its unused instance, so that the indices of both vectors match.
        if (entry.list) continue;
        const Matrix4& world = entry.item->world;
        // Matrices are stored by columns; this gathers the upper three rows. The fourth is left
        // out, so the world matrix has to be affine.
        instance.worldX = {world[0].x, world[1].x, world[2].x, world[3].x};
        instance.worldY = {world[0].y, world[1].y, world[2].y, world[3].y};
        instance.worldZ = {world[0].z, world[1].z, world[2].z, world[3].z};
        if (m_Purpose == Purpose::Shadow) continue;
        const MaterialLook& look = entry.item->material->Look();
        instance.tint = look.color;
        instance.specular = look.specular.WithAlpha(look.shininess);
        instance.glow = look.emission;
        instance.glow.a = entry.sun;
        const auto lamp = [&](int number) {
            return static_cast<std::uint8_t>(entry.lamps >> number & 1 ? 255 : 0);
        };
        // Lamp bits 0101 become 255, 0, 255, 0.
        instance.lamps = {lamp(0), lamp(1), lamp(2), lamp(3)};
    }
    if (!m_Buffer) glGenBuffers(1, &m_Buffer);
    glBindBuffer(GL_ARRAY_BUFFER, m_Buffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(m_Instances.size() * sizeof(Instance)),
        m_Instances.data(), GL_STREAM_DRAW);
}

// Points the instance attributes at the run that starts at `first`. The mesh's vertex array and
// m_Buffer must be bound already, because the pointers are recorded in the one and refer to the
// other.
void Batches::BindInstances(std::size_t first) const {
    const struct {
        GLuint place;
        GLenum type;
        std::size_t offset;
    } attributes[] = {
        {6, GL_FLOAT, offsetof(Instance, worldX)},
        {7, GL_FLOAT, offsetof(Instance, worldY)},
        {8, GL_FLOAT, offsetof(Instance, worldZ)},
        {9, GL_UNSIGNED_BYTE, offsetof(Instance, tint)},
        {10, GL_UNSIGNED_BYTE, offsetof(Instance, specular)},
        {11, GL_UNSIGNED_BYTE, offsetof(Instance, glow)},
        {12, GL_UNSIGNED_BYTE, offsetof(Instance, lamps)},
    };
    for (const auto& attribute : attributes) {
        // Shadow instances have only their matrix filled in. Stopping here relies on the table
        // being sorted by place.
        if (m_Purpose == Purpose::Shadow && attribute.place > 8) break;
        const std::size_t offset = first * sizeof(Instance) + attribute.offset;
        glEnableVertexAttribArray(attribute.place);
        // Bytes are normalized, so that 255 arrives in the shader as 1.
        glVertexAttribPointer(attribute.place, 4, attribute.type, attribute.type == GL_UNSIGNED_BYTE,
            sizeof(Instance), reinterpret_cast<const void*>(offset));
        glVertexAttribDivisor(attribute.place, 1);
    }
}

void Batches::Draw(const Matrix4& toScreen, bool marksLists) {
    if (m_Entries.empty()) return;
    std::sort(m_Entries.begin(), m_Entries.end(), [](const Entry& a, const Entry& b) {
        return std::tie(a.key, a.item, a.list) <
            std::tie(b.key, b.item, b.list); // equals stay in their order
    });
    FillInstances();
    // Drawing by processor overlaps preparing and filling only between flushes.
    const std::size_t share =
        Gpu::IsSoftware() && m_Purpose == Purpose::Color ? m_Entries.size() / 4 + 1 : m_Entries.size() + 1;
    // With 100 entries that are all drawn singly, a software renderer flushes after 26, 52 and 78.
    // Otherwise the share exceeds the number of entries and is never reached.
    std::size_t nextFlush = share;
    for (std::size_t first = 0; first < m_Entries.size();) {
        std::size_t end = first + 1;
        // Only neighbours are joined, so blended things keep their order even inside a call.
        while (end < m_Entries.size() && LooksAlike(m_Entries[first], m_Entries[end]))
            ++end;
        if (m_Entries[first].list)
            Overlay::DrawInWorld(
                *m_Entries[first].list->list, toScreen * m_Entries[first].list->world, marksLists);
        else
            DrawMeshes(first, end - first);
        ++m_Calls;
        first = end;
        if (first >= nextFlush) {
            glFlush();
            nextFlush = first + share;
        }
    }
}

void Batches::DrawMeshes(std::size_t first, std::size_t count) {
    const Entry& entry = m_Entries[first];
    const DrawItem& item = *entry.item;
    const MeshData& data = item.mesh->Data();
    // partStarts leaves out part 0, which starts at 0. With starts {300, 900} and 1200 indices,
    // part 1 is 300 to 900 and part 2, the last, runs to 1200. The part may be at most
    // partStarts.size().
    const std::size_t start = item.part == 0 ? 0 : data.partStarts[item.part - 1];
    const std::size_t end =
        item.part < data.partStarts.size() ? data.partStarts[item.part] : data.triangles.size();

    Program& program = WorldShaders::Mesh(entry.features);
    program.Use();
    if (m_Purpose != Purpose::Shadow) {
        const Material& material = *item.material;
        if (entry.features & WorldShaders::Textured) {
            glBindTexture(GL_TEXTURE_2D, Gpu::Upload(*material.Look().texture));
            if (entry.features & WorldShaders::Cutout) program.Set("uCutoff", material.Look().cutoff);
        }
        // Each state is set both ways, as the previous draw may have left the opposite.
        const auto turn = [](GLenum what, bool on) { on ? glEnable(what) : glDisable(what); };
        turn(GL_CULL_FACE, !material.IsTwoSided());
        turn(GL_DEPTH_TEST, !material.IsOnTop());
        turn(GL_BLEND, material.IsTransparent());
        // Transparent things test depth but don't write it, or they would hide what is drawn
        // behind them later.
        glDepthMask(!material.IsTransparent());
        if (material.IsTransparent())
            glBlendFunc(GL_ONE, material.GetSurface() == Surface::Additive ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
    }
    if (entry.features & WorldShaders::Skinned) {
        static GLuint block = 0;
        if (!block) glGenBuffers(1, &block);
        Vector4 rows[3 * MaxJoints];
        // Joints beyond MaxJoints are dropped to stay inside `rows`.
        const std::size_t joints = std::min<std::size_t>(item.joints->size(), MaxJoints);
        for (std::size_t joint = 0; joint < joints; ++joint) {
            const Matrix4& matrix = (*item.joints)[joint];
            for (int row = 0; row < 3; ++row)
                rows[3 * joint + row] = {matrix[0][row], matrix[1][row], matrix[2][row], matrix[3][row]};
        }
        // This also binds the block to the general target, which the next call fills.
        glBindBufferBase(GL_UNIFORM_BUFFER, 1, block);
        glBufferData(GL_UNIFORM_BUFFER, sizeof(rows), rows, GL_STREAM_DRAW);
    }
    glBindVertexArray(Gpu::Upload(*item.mesh));
    glBindBuffer(GL_ARRAY_BUFFER, m_Buffer);
    BindInstances(first);
    glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(end - start), GL_UNSIGNED_INT,
        reinterpret_cast<const void*>(start * 4), static_cast<GLsizei>(count));
    // 600 indices drawn as 5 copies count as 1000 triangles.
    m_Triangles += static_cast<int>((end - start) / 3 * count);
}

}
