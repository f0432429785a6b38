#pragma once
#include "Engine/Render/Texture.h"

namespace Engine {

class Material;
class RenderTexture;
class Sprite;

enum class BlendMode : std::uint8_t { Normal, Additive };

struct Vertex2D {
    Vector3 position; ///< z is 0 on screens
    Vector2 uv;
    Pixel color;
};

/// Triangles with pictures, in the order in which they cover each other: what screens, texts, sprites and
/// particles are drawn with. Positions are the target's pixels from its lower left corner, or any other space
/// that comes with a matrix.
///
/// A list can be kept and drawn again as long as nothing in it changes, and be put together from others. What
/// follows each other is drawn by a single call unless it needs another large texture, material or round
/// clip. Filling one needs no display.
class DrawList2D {
public:
    DrawList2D();
    DrawList2D(const DrawList2D&) = delete;
    DrawList2D& operator=(const DrawList2D&) = delete;

    void Clear();
    bool IsEmpty() const { return m_Indices.empty(); }

    /// Everything until PopClip is cut to this rectangle and to those around it. With a radius its corners
    /// are round; half the size makes a circle. `across` is the direction of its width, where it is turned about
    /// its middle. Of several round or turned ones the innermost counts; of those around it, what they cover.
    void PushClip(const Rect& rect, float radius = 0, const Vector2& across = {1, 0});
    void PopClip();

    /// For what follows, until the next Clear.
    void SetBlend(BlendMode blend) { m_Blend = blend; }
    /// Replaces the plain look by one of the effects; none goes back.
    void SetMaterial(std::shared_ptr<const Material> material) { m_Material = std::move(material); }

    /// Without a texture the shape is plain.
    void AddRect(const Rect& rect, Pixel color, const std::shared_ptr<Texture>& texture = {},
        const Rect& uv = {0, 0, 1, 1});
    /// Lower left, upper left, upper right, lower right.
    void AddQuad(const Vector3 (&corners)[4], Pixel color, const std::shared_ptr<Texture>& texture = {},
        const Rect& uv = {0, 0, 1, 1});
    void AddSprite(const Rect& rect, const Sprite& sprite, Pixel color = {});
    void AddTriangles(std::span<const Vertex2D> vertices, std::span<const std::uint32_t> indices,
        const std::shared_ptr<Texture>& texture = {});

    /// Everything from another list, moved, and with its opacity multiplied. Clipped as this list is now.
    void Append(const DrawList2D& other, const Vector3& offset = {0, 0, 0}, float alpha = 1);

    /// Draws it over what the target shows.
    void DrawTo(RenderTexture& target) const;

    /// Another number whenever it would look different.
    std::uint64_t Version() const;

    std::size_t CallCount() const { return m_Calls.size(); }
    std::size_t TriangleCount() const { return m_Indices.size() / 3; }

    /// Makes an effect for materials whose shader has this name. The code is the body of a function that gets
    /// `vec4 texel`, `vec4 tint` and `vec2 uv` and returns a colour; all colours are multiplied by their own
    /// opacity. The material's own numbers and colours have to be declared in `uniforms`.
    static void AddEffect(
        const std::string& shader, const std::string& code, const std::string& uniforms = {});

private:
    friend class Overlay;

    struct Vertex {
        Vector3 position;
        Vector2 uv;
        Pixel color; ///< times its opacity; what is added has opacity 0
        float page;  ///< of the atlas
    };
    struct RoundClip {
        Rect rect;
        float radius = 0;
        Vector2 across{1, 0};
        bool IsUsed() const { return radius > 0 || across != Vector2(1, 0); }
        bool operator==(const RoundClip&) const = default;
    };
    struct Clip {
        Rect rect;
        RoundClip round;
    };
    struct Call {
        std::uint32_t firstIndex;
        Texture* texture; ///< none: the atlas
        const Material* material;
        RoundClip clip;
    };
    struct Picture;

    Picture Use(const std::shared_ptr<Texture>& texture);
    void BeginCall(Texture* texture, const Material* material, const RoundClip& clip);
    Pixel Tint(Pixel color) const;
    void AddPolygon(std::span<const Vertex> corners);
    void AddWhole(std::span<const Vertex> corners);
    void AddCut(std::span<const Vertex> corners);
    static Vertex Between(const Vertex& a, const Vertex& b, float part);

    std::vector<Vertex> m_Vertices;
    std::vector<std::uint32_t> m_Indices;
    std::vector<Call> m_Calls;
    std::vector<Clip> m_Clips;
    std::vector<std::shared_ptr<Texture>> m_Textures;         ///< held while the list needs them
    std::vector<std::shared_ptr<const Material>> m_Materials; ///< likewise
    std::shared_ptr<const Material> m_Material;
    BlendMode m_Blend = BlendMode::Normal;
    std::uint32_t m_Number; ///< tells lists and their fillings apart
};

}
