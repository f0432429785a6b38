/*
 * Shows a sprite as one rectangle in a draw list of its own. Area places it around the pivot,
 * WorldBounds carries that into the world, and AddTo refills the list only when its fingerprint
 * changes, then queues it with the object's present matrix.
 */
#include "Engine/Render/SpriteRenderer.h"
#include "Engine/Core/Types.h"
#include "Engine/Render/Fingerprint.h"
#include "Engine/Scene/Object.h"
#include <utility>

namespace Engine {

void SpriteRenderer::Describe(TypeBuilder<SpriteRenderer>& type) {
    type.Base<Renderer>()
        .Field("sprite", &SpriteRenderer::m_Sprite)
        .Field("color", &SpriteRenderer::color)
        .Field("flipX", &SpriteRenderer::flipX)
        .Field("flipY", &SpriteRenderer::flipY)
        .Field("order", &SpriteRenderer::order);
}

Rect SpriteRenderer::Area() const {
    if (!m_Sprite) return {};
    const Vector2 size = m_Sprite->WorldSize();
    // A size of 2 x 1 with the pivot at 0.5, 0.5 gives {-1, -0.5, 2, 1}.
    return {-m_Sprite->pivot.x * size.x, -m_Sprite->pivot.y * size.y, size.x, size.y};
}

Bounds SpriteRenderer::WorldBounds() const {
    const Rect area = Area();
    return Bounds{{area.x, area.y, 0}, {area.Right(), area.Top(), 0}}.Transformed(GetObject().WorldMatrix());
}

void SpriteRenderer::AddTo(std::vector<DrawItem>&, std::vector<DrawListItem>& lists) {
    if (!m_Sprite || color.a <= 0) return;
    Rect uv = m_Sprite->Uv();
    // A negative width lets u run backwards: {0.25, 0, 0.5, 1} becomes {0.75, 0, -0.5, 1}.
    if (flipX) uv = {uv.Right(), uv.y, -uv.width, uv.height};
    if (flipY) uv = {uv.x, uv.Top(), uv.width, -uv.height};
    const std::shared_ptr<Material> material = m_Materials.empty() ? nullptr : m_Materials.front();
    Fingerprint print;
    print.Add(Area());
    print.Add(uv);
    print.Add(color);
    print.Add(m_Sprite->texture.get());
    print.Add(material.get());
    if (print.Value() != m_Drawn) {
        m_Drawn = print.Value();
        m_List.Clear();
        m_List.SetMaterial(material);
        m_List.AddRect(Area(), color, m_Sprite->texture, uv);
    }
    DrawListItem item;
    // Points into this renderer, which therefore has to live until the item is drawn.
    item.list = &m_List;
    item.world = GetObject().WorldMatrix();
    item.order = 3000 + order;
    item.layer = static_cast<std::uint8_t>(GetObject().Layer());
    lists.push_back(item);
}

}
