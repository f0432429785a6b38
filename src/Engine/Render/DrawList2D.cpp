/*
 * Collects textured triangles in common vertex and index arrays and divides the indices into draw
 * calls. AddQuad and AddTriangles first go through Use, which holds the texture, finds its place
 * and begins a new call if the state differs; then the shape is cut on the processor to the top
 * rectangle of the clip stack. Round or turned clips travel with the call instead. Use has to come
 * before the geometry, because a call records only where its indices begin.
 */
#include "Engine/Render/DrawList2D.h"
#include "Engine/Render/Atlas.h"
#include "Engine/Render/Fingerprint.h"
#include "Engine/Render/Material.h"
#include "Engine/Render/Overlay.h"
#include "Engine/Render/Sprite.h"
#include <algorithm>
#include <array>

namespace Engine {

namespace {

// Raised by each new list and each Clear, so that two fillings don't share a number until 32 bits
// run over.
std::uint32_t s_Fillings = 0;

// Multiplies values for which 255 means one, rounded to the nearest: 128 times 128 is 16384, and
// (16384 + 127) / 255 gives 64. With 255 the other value stays as it is.
std::uint8_t Times(int a, int b) {
    return static_cast<std::uint8_t>((a * b + 127) / 255);
}

// Rectangles that don't meet give a width or height of 0, not a negative one.
Rect Overlap(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::max(0.0f, std::min(a.Right(), b.Right()) - x),
        std::max(0.0f, std::min(a.Top(), b.Top()) - y)};
}

// Looking at the corners is enough, since a triangle never reaches beyond them. The border counts
// as inside, and so does an empty range.
template <class Vertices>
bool IsInside(const Rect& clip, const Vertices& vertices, const Vector3& offset = {0, 0, 0}) {
    return std::all_of(vertices.begin(), vertices.end(), [&](const auto& vertex) {
        const float x = vertex.position.x + offset.x, y = vertex.position.y + offset.y;
        return x >= clip.x && x <= clip.Right() && y >= clip.y && y <= clip.Top();
    });
}

}

/// Where a texture's pixels are found: in a texture of its own, or on a page of the atlas.
struct DrawList2D::Picture {
    Texture* alone = nullptr;
    float page = 0;
    Vector2 start{0, 0};
    Vector2 scale{1, 1};

    // If a page were 1024 wide, a picture of 64 pixels at x 256 would have start 0.25 and scale
    // 0.0625, so u = 1 would become 0.3125. A texture of its own keeps its coordinates.
    Vector2 ToUv(const Vector2& uv) const { return start + uv * scale; }
};

DrawList2D::DrawList2D() : m_Number(++s_Fillings) {}

// Clips, blend and material go back to their defaults too, while the vectors keep their memory.
// The new number makes Use hold textures again, as the list has just let go of them.
void DrawList2D::Clear() {
    m_Vertices.clear();
    m_Indices.clear();
    m_Calls.clear();
    m_Clips.clear();
    m_Textures.clear();
    m_Materials.clear();
    m_Material = nullptr;
    m_Blend = BlendMode::Normal;
    m_Number = ++s_Fillings;
}

// Within one filling indices are only added, so their count tells its states apart. The textures'
// own versions enter as well, because they can change while the list doesn't.
std::uint64_t DrawList2D::Version() const {
    Fingerprint print;
    print.Add(m_Number);
    print.Add(m_Indices.size());
    for (const auto& texture : m_Textures)
        print.Add(texture->Version());
    return print.Value();
}

void DrawList2D::PushClip(const Rect& rect, float radius, const Vector2& across) {
    // The rectangle for cutting is upright, so a turned one is replaced by the box around it: 100
    // by 20 with across {0, 1} covers 20 by 100 about the same middle. This takes across to have
    // length 1.
    const Vector2 turn = glm::abs(across);
    const Vector2 covered(rect.width * turn.x + rect.height * turn.y, rect.width * turn.y + rect.height * turn.x);
    const Vector2 low = rect.Center() - covered * 0.5f;
    Clip clip{{low.x, low.y, covered.x, covered.y}, {}};
    if (!m_Clips.empty()) {
        clip.rect = Overlap(clip.rect, m_Clips.back().rect);
        clip.round = m_Clips.back().round;
    }
    // The radius is at most half the shorter side. A plain upright rectangle is no round clip, so
    // the one inherited from around it stays in force.
    const RoundClip round{rect, std::min({radius, rect.width / 2, rect.height / 2}), across};
    if (round.IsUsed()) clip.round = round;
    m_Clips.push_back(clip);
}

// Each entry already includes those below it, so the one that comes to the top needs no new
// calculation. Without an entry nothing happens.
void DrawList2D::PopClip() {
    if (!m_Clips.empty()) m_Clips.pop_back();
}

DrawList2D::Picture DrawList2D::Use(const std::shared_ptr<Texture>& wanted) {
    const std::shared_ptr<Texture>& texture = wanted ? wanted : Texture::White();
    // The texture remembers which filling held it last, which saves a search through m_Textures.
    // Two lists that use it in turn may each hold it more than once, which does no harm.
    if (texture->m_HeldBy != m_Number) {
        texture->m_HeldBy = m_Number;
        m_Textures.push_back(texture);
    }
    Picture picture;
    // Pictures in the atlas leave alone empty and carry their page in each vertex, so pictures
    // from different pages can share a call.
    if (const Atlas::Place* place = Atlas::Find(*texture)) {
        constexpr float side = Texture::AtlasPage;
        picture.page = static_cast<float>(place->page);
        picture.start = Vector2(place->x, place->y) / side;
        picture.scale = texture->Size() / side;
    } else {
        picture.alone = texture.get();
    }
    // Calls have only a plain pointer to the material, so the list must hold it.
    if (m_Material && (m_Materials.empty() || m_Materials.back() != m_Material))
        m_Materials.push_back(m_Material);
    BeginCall(picture.alone, m_Material.get(), m_Clips.empty() ? RoundClip() : m_Clips.back().round);
    return picture;
}

// Goes on with the last call if texture, material and clip are equal. Otherwise a new one begins
// at the end of the indices; as each call ends where the next begins, they must stay in this
// order.
void DrawList2D::BeginCall(Texture* texture, const Material* material, const RoundClip& clip) {
    const auto first = static_cast<std::uint32_t>(m_Indices.size());
    if (!m_Calls.empty()) {
        Call& last = m_Calls.back();
        if (last.texture == texture && last.material == material && last.clip == clip) return;
        if (last.firstIndex == first) m_Calls.pop_back(); // nothing of it was left after clipping
    }
    m_Calls.push_back({first, texture, material, clip});
}

// With colours already multiplied, opacity 0 takes nothing away from what lies beneath, so the
// colour is simply added. Blending is thus part of the vertex, and changing it needs no new call.
Pixel DrawList2D::Tint(Pixel color) const {
    const Pixel tint(Times(color.r, color.a), Times(color.g, color.a), Times(color.b, color.a), color.a);
    return m_Blend == BlendMode::Additive ? Pixel(tint.r, tint.g, tint.b, 0) : tint;
}

void DrawList2D::AddRect(
    const Rect& rect, Pixel color, const std::shared_ptr<Texture>& texture, const Rect& uv) {
    AddQuad({{rect.x, rect.y, 0}, {rect.x, rect.Top(), 0}, {rect.Right(), rect.Top(), 0},
                {rect.Right(), rect.y, 0}},
        color, texture, uv);
}

void DrawList2D::AddQuad(
    const Vector3 (&corners)[4], Pixel color, const std::shared_ptr<Texture>& texture, const Rect& uv) {
    const Picture picture = Use(texture);
    const Pixel tint = Tint(color);
    // Start and scale act on each axis by itself, so the other two corners can be put together
    // from these.
    const Vector2 low = picture.ToUv({uv.x, uv.y}), high = picture.ToUv({uv.Right(), uv.Top()});
    const Vertex vertices[4] = {
        {corners[0], low, tint, picture.page},
        {corners[1], {low.x, high.y}, tint, picture.page},
        {corners[2], high, tint, picture.page},
        {corners[3], {high.x, low.y}, tint, picture.page},
    };
    AddPolygon(vertices);
}

void DrawList2D::AddSprite(const Rect& rect, const Sprite& sprite, Pixel color) {
    AddRect(rect, color, sprite.texture, sprite.Uv());
}

void DrawList2D::AddTriangles(std::span<const Vertex2D> vertices, std::span<const std::uint32_t> indices,
    const std::shared_ptr<Texture>& texture) {
    const Picture picture = Use(texture);
    const auto make = [&](const Vertex2D& vertex) {
        return Vertex{vertex.position, picture.ToUv(vertex.uv), Tint(vertex.color), picture.page};
    };
    // If nothing needs cutting, triangles go on sharing vertices and their indices are only
    // shifted.
    if (m_Clips.empty() || IsInside(m_Clips.back().rect, vertices)) {
        const auto first = static_cast<std::uint32_t>(m_Vertices.size());
        for (const Vertex2D& vertex : vertices)
            m_Vertices.push_back(make(vertex));
        for (const std::uint32_t index : indices)
            m_Indices.push_back(first + index);
        return;
    }
    // Cutting makes new vertices, so each triangle gets its own here. One or two indices left over
    // at the end are ignored.
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        const Vertex corners[3] = {
            make(vertices[indices[i]]), make(vertices[indices[i + 1]]), make(vertices[indices[i + 2]])};
        AddPolygon(corners);
    }
}

/// Adds a convex shape, cut to the current rectangle.
void DrawList2D::AddPolygon(std::span<const Vertex> corners) {
    if (m_Clips.empty() || IsInside(m_Clips.back().rect, corners))
        AddWhole(corners);
    else
        AddCut(corners);
}

// Divides the shape into a fan around its first corner, which is right for convex shapes only:
// five corners give 0 1 2, 0 2 3 and 0 3 4. Fewer than three give no triangle.
void DrawList2D::AddWhole(std::span<const Vertex> corners) {
    const auto first = static_cast<std::uint32_t>(m_Vertices.size());
    m_Vertices.insert(m_Vertices.end(), corners.begin(), corners.end());
    for (std::uint32_t i = 2; i < corners.size(); ++i)
        m_Indices.insert(m_Indices.end(), {first, first + i - 1, first + i});
}

void DrawList2D::AddCut(std::span<const Vertex> corners) {
    const Rect& clip = m_Clips.back().rect;
    std::array<Vertex, 8> cut, next; // four corners and one more for each side
    std::copy(corners.begin(), corners.end(), cut.begin());
    int count = static_cast<int>(corners.size());
    const struct {
        int axis;
        float side, border;
    } edges[] = {{0, 1, clip.x}, {0, -1, clip.Right()}, {1, 1, clip.y}, {1, -1, clip.Top()}};
    // Cuts at one side after another, each working on what the last one left. If nothing is left,
    // the remaining rounds do nothing.
    for (const auto& edge : edges) {
        int kept = 0;
        for (int i = 0; i < count; ++i) {
            const Vertex& a = cut[i];
            const Vertex& b = cut[(i + 1) % count];
            // How far a corner lies inside this side, negative if outside: with the right border
            // at 100, x = 130 gives (130 - 100) * -1 = -30.
            const float depthA = (a.position[edge.axis] - edge.border) * edge.side;
            const float depthB = (b.position[edge.axis] - edge.border) * edge.side;
            if (depthA >= 0) next[kept++] = a;
            // The edge crosses the border, so the crossing becomes a corner. Depths 10 and -30
            // give the part 10 / 40 = 0.25. Only one of the two is negative here, so the divisor
            // can't be 0.
            if ((depthA >= 0) != (depthB >= 0)) next[kept++] = Between(a, b, depthA / (depthA - depthB));
        }
        std::swap(cut, next);
        count = kept;
    }
    AddWhole(std::span(cut).first(count));
}

DrawList2D::Vertex DrawList2D::Between(const Vertex& a, const Vertex& b, float part) {
    const auto mix = [part](int from, int to) {
        return static_cast<std::uint8_t>(static_cast<float>(from) + static_cast<float>(to - from) * part);
    };
    const Pixel color(mix(a.color.r, b.color.r), mix(a.color.g, b.color.g), mix(a.color.b, b.color.b),
        mix(a.color.a, b.color.a));
    // All corners of a shape come from one picture, so either page would do.
    return {a.position + (b.position - a.position) * part, a.uv + (b.uv - a.uv) * part, color, a.page};
}

void DrawList2D::Append(const DrawList2D& other, const Vector3& offset, float alpha) {
    // The copied calls point to these without owning them, so this list has to hold them even if
    // the other is cleared.
    m_Textures.insert(m_Textures.end(), other.m_Textures.begin(), other.m_Textures.end());
    m_Materials.insert(m_Materials.end(), other.m_Materials.begin(), other.m_Materials.end());
    // An alpha of 0.5 gives 128.
    const int opacity = static_cast<int>(std::clamp(alpha, 0.0f, 1.0f) * 255 + 0.5f);
    const auto moved = [&](Vertex vertex) {
        vertex.position += offset;
        // Colours already contain their opacity, so all four parts are scaled, not just the last.
        if (opacity < 255)
            vertex.color = {Times(vertex.color.r, opacity), Times(vertex.color.g, opacity),
                Times(vertex.color.b, opacity), Times(vertex.color.a, opacity)};
        return vertex;
    };
    const auto first = static_cast<std::uint32_t>(m_Vertices.size());
    // Decided once for the whole list: either vertices are copied as they are and indices shifted
    // by first, or each triangle is cut alone.
    const bool isWhole = m_Clips.empty() || IsInside(m_Clips.back().rect, other.m_Vertices, offset);
    if (isWhole) {
        for (const Vertex& vertex : other.m_Vertices)
            m_Vertices.push_back(moved(vertex));
    }
    for (std::size_t i = 0; i < other.m_Calls.size(); ++i) {
        const Call& call = other.m_Calls[i];
        const std::size_t end =
            i + 1 < other.m_Calls.size() ? other.m_Calls[i + 1].firstIndex : other.m_Indices.size();
        RoundClip clip = call.clip;
        clip.rect.x += offset.x;
        clip.rect.y += offset.y;
        // A call has room for one round clip. Its own, moved along, goes before this list's, just
        // as the inner one does in PushClip.
        if (!clip.IsUsed()) clip = m_Clips.empty() ? RoundClip() : m_Clips.back().round;
        BeginCall(call.texture, call.material, clip);
        if (isWhole) {
            for (std::size_t index = call.firstIndex; index < end; ++index)
                m_Indices.push_back(first + other.m_Indices[index]);
            continue;
        }
        for (std::size_t index = call.firstIndex; index + 2 < end; index += 3) {
            const auto corner = [&](std::size_t which) {
                return moved(other.m_Vertices[other.m_Indices[index + which]]);
            };
            const Vertex corners[3] = {corner(0), corner(1), corner(2)};
            AddPolygon(corners);
        }
    }
}

void DrawList2D::DrawTo(RenderTexture& target) const {
    Overlay::Draw(*this, target);
}

void DrawList2D::AddEffect(const std::string& shader, const std::string& code, const std::string& uniforms) {
    Overlay::AddEffect(shader, code, uniforms);
}

}
