#pragma once
#include "Engine/Render/Sprite.h"
#include "Engine/UI/Graphic.h"

namespace Engine {

/// Shows a sprite, or a plain colour without one.
class Picture : public Graphic {
public:
    static void Describe(TypeBuilder<Picture>& type);

    enum class Kind : std::uint8_t {
        Simple, ///< stretched
        Sliced, ///< the sprite's border keeps its size
        Tiled,  ///< repeated
        Filled  ///< only a part of it
    };
    enum class FillMethod : std::uint8_t { Horizontal, Vertical, Radial90, Radial180, Radial360 };

    const std::shared_ptr<Sprite>& GetSprite() const { return m_Sprite; }
    void SetSprite(std::shared_ptr<Sprite> sprite);
    /// Shown in place of the sprite until it is taken away again.
    void SetOverrideSprite(std::shared_ptr<Sprite> sprite);

    Kind GetKind() const { return m_Kind; }
    void SetKind(Kind kind);
    bool KeepsAspect() const { return m_KeepsAspect; }
    void SetKeepsAspect(bool keeps);
    /// Sizes of a sliced sprite's border and of tiles; 2 makes them half as large.
    void SetPixelsPerUnitTimes(float times);

    float Filling() const { return m_Filling; }
    void SetFilling(float part); ///< from 0 to 1
    /// Where filling begins: 0 left or bottom, 1 right or top. Radial ones: the corner or edge, clockwise
    /// from the lower left corner (90), from the bottom edge (180, 360).
    void SetFillMethod(FillMethod method, int origin = 0, bool clockwise = true);

    /// Only places that are at least that opaque are hit. Needs a readable texture.
    void SetHitAlpha(float least) { m_HitAlpha = least; }

    /// Takes the sprite's own size.
    void SetNativeSize();

    bool IsHit(const Vector2& point) const override;
    void Draw(const UIPainter& painter) override;
    LayoutSize SizeOn(int axis) const override;

private:
    const std::shared_ptr<Sprite>& Shown() const { return m_Override ? m_Override : m_Sprite; }
    Rect Area() const;
    float UnitsPerPixel() const;
    void DrawSliced(const UIPainter& painter, Pixel color) const;
    void DrawTiled(const UIPainter& painter, Pixel color) const;
    void DrawFilled(const UIPainter& painter, Pixel color) const;

    std::shared_ptr<Sprite> m_Sprite;
    std::shared_ptr<Sprite> m_Override;
    Kind m_Kind = Kind::Simple;
    FillMethod m_FillMethod = FillMethod::Horizontal;
    int m_FillOrigin = 0;
    bool m_FillsClockwise = true;
    float m_Filling = 1;
    bool m_KeepsAspect = false;
    float m_PixelsPerUnitTimes = 1;
    float m_HitAlpha = 0;
};

/// Shows a texture, or a part of it: what cameras and the network deliver.
class RawPicture : public Graphic {
public:
    static void Describe(TypeBuilder<RawPicture>& type);

    const std::shared_ptr<Texture>& GetTexture() const { return m_Texture; }
    void SetTexture(std::shared_ptr<Texture> texture);
    const Rect& Uv() const { return m_Uv; }
    void SetUv(const Rect& uv);

    void Draw(const UIPainter& painter) override;

private:
    std::shared_ptr<Texture> m_Texture;
    Rect m_Uv{0, 0, 1, 1};
};

}
