#pragma once
#include "Engine/Render/ContentValue.h"
#include "Engine/Render/Texture.h"

namespace Engine {

/// Pixels at a sprite's edges that keep their size when it is stretched.
struct SpriteBorder {
    float left = 0, bottom = 0, right = 0, top = 0;
    bool operator==(const SpriteBorder&) const = default;
};

/// A part of a texture with what is needed to place it: the unit of pictures on screens and in scenes.
class Sprite {
public:
    std::string name;
    std::shared_ptr<Texture> texture;
    Rect rect;                 ///< in the texture's pixels
    Vector2 pivot{0.5f, 0.5f}; ///< from 0 to 1, from the lower left corner
    SpriteBorder border;
    float pixelsPerUnit = 100;

    /// The whole texture.
    static std::shared_ptr<Sprite> Create(std::shared_ptr<Texture> texture, Vector2 pivot = {0.5f, 0.5f});
    static std::shared_ptr<Sprite> Create(std::shared_ptr<Texture> texture, const Rect& rect,
        Vector2 pivot = {0.5f, 0.5f}, const SpriteBorder& border = {});

    /// The rectangle as u and v, from 0 to 1.
    Rect Uv() const;
    /// Width and height in the world.
    Vector2 WorldSize() const { return Vector2(rect.width, rect.height) / pixelsPerUnit; }
};

template <>
struct CustomValue<std::shared_ptr<Sprite>> {
    using Type = Detail::ContentValue<Sprite>;
};

}
