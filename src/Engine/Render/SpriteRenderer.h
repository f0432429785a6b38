#pragma once
#include "Engine/Render/DrawList2D.h"
#include "Engine/Render/Renderer.h"
#include "Engine/Render/Sprite.h"

namespace Engine {

/// Shows a sprite in the world, on its object's x and y plane.
class SpriteRenderer : public Renderer {
public:
    static void Describe(TypeBuilder<SpriteRenderer>& type);

    const std::shared_ptr<Sprite>& GetSprite() const { return m_Sprite; }
    void SetSprite(std::shared_ptr<Sprite> sprite) { m_Sprite = std::move(sprite); }

    Color color;
    bool flipX = false;
    bool flipY = false;
    int order = 0; ///< higher ones cover lower ones

    Color GetColor() const override { return color; }
    void SetColor(const Color& value) override { color = value; }

    Bounds WorldBounds() const override;

protected:
    void AddTo(std::vector<DrawItem>& items, std::vector<DrawListItem>& lists) override;

private:
    /// Where it reaches from the object, in the world's units.
    Rect Area() const;

    std::shared_ptr<Sprite> m_Sprite;
    DrawList2D m_List;
    std::uint64_t m_Drawn = 0; ///< a print of what the list shows
};

}
