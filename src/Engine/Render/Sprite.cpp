/*
 * Cuts sprites from textures and turns their pixel rectangles into u and v; both ways to create
 * one need a texture, as they read from it at once.
 */
#include "Engine/Render/Sprite.h"

namespace Engine {

std::shared_ptr<Sprite> Sprite::Create(std::shared_ptr<Texture> texture, Vector2 pivot) {
    const Rect whole{0, 0, texture->Size().x, texture->Size().y};
    return Create(std::move(texture), whole, pivot);
}

std::shared_ptr<Sprite> Sprite::Create(
    std::shared_ptr<Texture> texture, const Rect& rect, Vector2 pivot, const SpriteBorder& border) {
    auto sprite = std::make_shared<Sprite>();
    // Has to be read before the next line moves the pointer away.
    sprite->name = texture->Name();
    sprite->texture = std::move(texture);
    sprite->rect = rect;
    sprite->pivot = pivot;
    sprite->border = border;
    return sprite;
}

Rect Sprite::Uv() const {
    if (!texture) return {0, 0, 1, 1};
    const Vector2 size = texture->Size();
    // In a texture of 200 x 100, {50, 0, 50, 100} becomes {0.25, 0, 0.25, 1}.
    return {rect.x / size.x, rect.y / size.y, rect.width / size.x, rect.height / size.y};
}

}
