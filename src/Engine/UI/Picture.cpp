/*
 * Draws sprites and plain textures into rectangles of the screen: stretched, sliced by borders,
 * tiled or partly filled. Setters store a value and ask for a redraw; Draw then chooses the way by
 * kind, and the drawing methods turn the sprite's pixels into units through UnitsPerPixel. Area
 * gives the part of the rectangle that simple and filled pictures cover, and IsHit goes the other
 * way, from a point back to a pixel of the sprite. The same pixel scale feeds SizeOn, so layout
 * and drawing agree.
 */
#include "Engine/UI/Picture.h"
#include "Engine/Core/Types.h"
#include <algorithm>
#include <array>
#include <cmath>

namespace Engine {

void Picture::Describe(TypeBuilder<Picture>& type) {
    type.Base<Graphic>()
        .Field("sprite", &Picture::m_Sprite)
        .Field("kind", &Picture::m_Kind)
        .Field("keepsAspect", &Picture::m_KeepsAspect)
        .Field("filling", &Picture::m_Filling)
        .Field("fillMethod", &Picture::m_FillMethod)
        .Field("fillOrigin", &Picture::m_FillOrigin)
        .Field("fillsClockwise", &Picture::m_FillsClockwise)
        .Field("pixelsPerUnitTimes", &Picture::m_PixelsPerUnitTimes)
        .Field("hitAlpha", &Picture::m_HitAlpha);
}

void Picture::SetSprite(std::shared_ptr<Sprite> sprite) {
    if (m_Sprite == sprite) return;
    const auto sizeOf = [](const Sprite* of) {
        return of ? Vector2(of->rect.width, of->rect.height) : Vector2(0, 0);
    };
    // Only another width or height asks for layout, and no sprite counts as 0 by 0: changing
    // between two sprites of 32 by 32 just redraws.
    const bool isOtherSize = sizeOf(m_Sprite.get()) != sizeOf(sprite.get());
    m_Sprite = std::move(sprite);
    Redraw();
    if (isOtherSize) NeedsLayout();
}
void Picture::SetOverrideSprite(std::shared_ptr<Sprite> sprite) {
    if (m_Override == sprite) return;
    m_Override = std::move(sprite);
    Redraw();
}
void Picture::SetKind(Kind kind) {
    m_Kind = kind;
    Redraw();
}
void Picture::SetKeepsAspect(bool keeps) {
    m_KeepsAspect = keeps;
    Redraw();
}
void Picture::SetPixelsPerUnitTimes(float times) {
    m_PixelsPerUnitTimes = times;
    Redraw();
}
void Picture::SetFilling(float part) {
    // Clamped before the comparison, so setting 1.5 on a full picture changes nothing and costs no
    // redraw.
    part = std::clamp(part, 0.0f, 1.0f);
    if (m_Filling == part) return;
    m_Filling = part;
    Redraw();
}
// What the origin means depends on the method: for straight fills 1 starts at the right or top and
// other values at the left or bottom, while radial ones use its lowest two bits to choose a side
// or corner.
void Picture::SetFillMethod(FillMethod method, int origin, bool clockwise) {
    m_FillMethod = method;
    m_FillOrigin = origin;
    m_FillsClockwise = clockwise;
    Redraw();
}

/// Sprites count one unit for each pixel at the usual scale of 100.
float Picture::UnitsPerPixel() const {
    // Needs a shown sprite, which callers check first. At 200 pixels per unit and a factor of 1 a
    // pixel is 0.5 units, so 64 pixels cover 32.
    return 100 / (Shown()->pixelsPerUnit * m_PixelsPerUnitTimes);
}

void Picture::SetNativeSize() {
    if (Shown()) GetRect().SetSize(Vector2(Shown()->rect.width, Shown()->rect.height) * UnitsPerPixel());
}

LayoutSize Picture::SizeOn(int axis) const {
    if (!Shown()) return {};
    const SpriteBorder& border = Shown()->border;
    // The middle can shrink to nothing, so these kinds prefer just the room of their borders: 8
    // pixels on each side at scale 1 ask for 16. The -1 leaves flexibility to other parts.
    if (m_Kind == Kind::Sliced || m_Kind == Kind::Tiled)
        return {
            0, (axis == 0 ? border.left + border.right : border.bottom + border.top) * UnitsPerPixel(), -1};
    return {0, (axis == 0 ? Shown()->rect.width : Shown()->rect.height) * UnitsPerPixel(), -1};
}

/// What the picture covers of its rectangle.
Rect Picture::Area() const {
    const Rect rect = GetRect().LocalRect();
    // Sliced and tiled pictures use the whole rectangle whatever the flag says; the height is
    // checked because the aspect divides by it.
    if (!m_KeepsAspect || !Shown() || rect.height <= 0 || (m_Kind != Kind::Simple && m_Kind != Kind::Filled))
        return rect;
    const float aspect = Shown()->rect.width / Shown()->rect.height;
    // The side that is too long is cut to the sprite's aspect, and the pivot shares out the rest.
    // A square sprite in 200 by 100 becomes 100 by 100, moved 50 to the right with pivot 0.5.
    const Vector2 size = rect.width / rect.height > aspect ? Vector2(rect.height * aspect, rect.height)
                                                           : Vector2(rect.width, rect.width / aspect);
    const Vector2& pivot = GetRect().Pivot();
    return {
        rect.x + (rect.width - size.x) * pivot.x, rect.y + (rect.height - size.y) * pivot.y, size.x, size.y};
}

bool Picture::IsHit(const Vector2& point) const {
    // Without a threshold or readable pixels there is nothing to test, so the point counts as a
    // hit.
    if (m_HitAlpha <= 0 || !Shown() || !Shown()->texture) return true;
    const Image* pixels = Shown()->texture->Readable();
    if (!pixels) return true;
    const Rect area = Area();
    const Rect& source = Shown()->rect;
    Vector2 at = (point - Vector2(area.x, area.y));
    if (m_Kind == Kind::Sliced) {
        // Undoes the slicing on one axis: border pixels keep their scale and the middle is
        // stretched. For length 100, 30 pixels, borders of 10 and scale 1, place 5 is pixel 5, 95
        // is pixel 25, and 50 is 10 + 40 / 80 * 10 = 15.
        const auto along = [scale = UnitsPerPixel()](
                               float place, float length, float pixelCount, float before, float after) {
            if (place < before * scale) return place / scale;
            if (place > length - after * scale) return pixelCount - (length - place) / scale;
            const float middle = length - (before + after) * scale;
            return middle > 0 ? before + (place - before * scale) / middle * (pixelCount - before - after)
                              : before;
        };
        const SpriteBorder& border = Shown()->border;
        at = {along(at.x, area.width, source.width, border.left, border.right),
            along(at.y, area.height, source.height, border.bottom, border.top)};
    } else {
        at *= Vector2(source.width / area.width, source.height / area.height);
    }
    const int x = static_cast<int>(std::floor(source.x + at.x)),
              y = static_cast<int>(std::floor(source.y + at.y));
    if (x < 0 || y < 0 || x >= pixels->Width() || y >= pixels->Height()) return false;
    // Sprite coordinates count from the bottom and image rows from the top, hence the flipped row.
    // A threshold of 0.5 is 127.5, so alpha 128 is the first to be hit.
    return static_cast<float>(pixels->At(x, pixels->Height() - 1 - y).a) >= m_HitAlpha * 255;
}

void Picture::Draw(const UIPainter& painter) {
    const Pixel color = painter.Tint(ShownColor());
    const Sprite* sprite = Shown().get();
    // Comes before the test for a missing sprite, because DrawFilled can also fill with plain
    // colour.
    if (m_Kind == Kind::Filled) {
        DrawFilled(painter, color);
    } else if (!sprite) {
        painter.AddRect(GetRect().LocalRect(), color);
    } else if (m_Kind == Kind::Sliced && sprite->border != SpriteBorder()) {
        DrawSliced(painter, color);
    } else if (m_Kind == Kind::Tiled) {
        DrawTiled(painter, color);
    } else {
        painter.AddRect(Area(), color, sprite->texture, sprite->Uv());
    }
}

void Picture::DrawSliced(const UIPainter& painter, Pixel color) const {
    const Sprite& sprite = *Shown();
    const Rect rect = GetRect().LocalRect(), uv = sprite.Uv();
    const float scale = UnitsPerPixel();
    // Borders that don't fit share the room.
    const auto cuts = [scale](float start, float length, float before, float after) {
        const float both = (before + after) * scale;
        // Borders shrink in proportion: two of 20 in a length of 30 are scaled by 0.75 to 15 each.
        // The middle is then 0 long and is left out by the size check in the loop.
        const float times = both > length && both > 0 ? scale * length / both : scale;
        return std::array{start, start + before * times, start + length - after * times, start + length};
    };
    const SpriteBorder& border = sprite.border;
    const auto x = cuts(rect.x, rect.width, border.left, border.right);
    const auto y = cuts(rect.y, rect.height, border.bottom, border.top);
    // Texture coordinates per sprite pixel. These cuts don't shrink with the borders, so a narrow
    // rectangle squeezes whole borders instead of cropping them.
    const float pixelU = uv.width / sprite.rect.width, pixelV = uv.height / sprite.rect.height;
    const std::array u{uv.x, uv.x + border.left * pixelU, uv.Right() - border.right * pixelU, uv.Right()};
    const std::array v{uv.y, uv.y + border.bottom * pixelV, uv.Top() - border.top * pixelV, uv.Top()};
    for (std::size_t row = 0; row < 3; ++row) {
        for (std::size_t column = 0; column < 3; ++column) {
            const Rect part{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
            if (part.width <= 0 || part.height <= 0) continue;
            painter.AddRect(part, color, sprite.texture,
                {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]});
        }
    }
}

void Picture::DrawTiled(const UIPainter& painter, Pixel color) const {
    const Sprite& sprite = *Shown();
    const Rect rect = GetRect().LocalRect(), uv = sprite.Uv();
    const Vector2 tile = Vector2(sprite.rect.width, sprite.rect.height) * UnitsPerPixel();
    constexpr float most = 10000; // a tile of nearly no size must not hang the program
    // Too many tiles become one stretched picture: 1000 by 1000 units with tiles of 5 would need
    // 40000.
    if (tile.x <= 0 || tile.y <= 0 || rect.width / tile.x * (rect.height / tile.y) > most)
        return painter.AddRect(rect, color, sprite.texture, uv);
    for (float y = 0; y < rect.height; y += tile.y) {
        for (float x = 0; x < rect.width; x += tile.x) {
            // The last tile of a row or column is cropped, and its texture by the same part: a
            // width of 250 with tiles of 100 ends in half a tile.
            const Vector2 part(
                std::min(1.0f, (rect.width - x) / tile.x), std::min(1.0f, (rect.height - y) / tile.y));
            painter.AddRect({rect.x + x, rect.y + y, tile.x * part.x, tile.y * part.y}, color, sprite.texture,
                {uv.x, uv.y, uv.width * part.x, uv.height * part.y});
        }
    }
}

void Picture::DrawFilled(const UIPainter& painter, Pixel color) const {
    if (m_Filling <= 0) return;
    const std::shared_ptr<Texture> texture = Shown() ? Shown()->texture : nullptr;
    const Rect uv = Shown() ? Shown()->Uv() : Rect{0, 0, 1, 1};
    const Rect area = Area();
    if (m_Filling >= 1) return painter.AddRect(area, color, texture, uv);
    if (m_FillMethod == FillMethod::Horizontal || m_FillMethod == FillMethod::Vertical) {
        const int axis = m_FillMethod == FillMethod::Horizontal ? 0 : 1;
        // Used on the area and the texture alike, so the fill uncovers the picture instead of
        // squeezing it. At 0.25 from origin 1, a width of 200 starts 150 further on and is 50
        // long; start has to move before length changes.
        const auto cut = [&](Rect rect) {
            float& start = axis == 0 ? rect.x : rect.y;
            float& length = axis == 0 ? rect.width : rect.height;
            if (m_FillOrigin == 1) start += length * (1 - m_Filling);
            length *= m_Filling;
            return rect;
        };
        return painter.AddRect(cut(area), color, texture, cut(uv));
    }

    // A fan around the centre, an edge's middle or a corner, whose outer points follow the rectangle's
    // border.
    Vector2 center(0.5f, 0.5f);
    float start = 0, turn = 360; // degrees, clockwise from the top
    if (m_FillMethod == FillMethod::Radial360) {
        constexpr float starts[] = {180, 90, 0, 270}; // bottom, right, top, left
        // The mask keeps the index within the four entries for any stored origin, so 5 acts as 1.
        start = starts[m_FillOrigin & 3];
    } else if (m_FillMethod == FillMethod::Radial180) {
        constexpr Vector2 centers[] = {
            {0.5f, 0}, {0, 0.5f}, {0.5f, 1}, {1, 0.5f}}; // bottom, left, top, right
        constexpr float starts[] = {270, 0, 90, 180};
        center = centers[m_FillOrigin & 3];
        start = starts[m_FillOrigin & 3];
        turn = 180;
    } else {
        constexpr Vector2 centers[] = {
            {0, 0}, {0, 1}, {1, 1}, {1, 0}}; // corners, clockwise from the lower left one
        constexpr float starts[] = {0, 90, 180, 270};
        center = centers[m_FillOrigin & 3];
        start = starts[m_FillOrigin & 3];
        turn = 90;
    }
    // Counterclockwise the end of the turn stays fixed and the start moves back: a quarter of 360
    // from 0 covers 270 to 360.
    if (!m_FillsClockwise) start += turn * (1 - m_Filling);
    // Follows a direction from the centre to the nearest side of the unit square. From the middle
    // at 45 degrees both parts are about 0.707, so the reach is 0.5 / 0.707 and the point is the
    // corner (1, 1).
    const auto borderAt = [&center](float degrees) {
        const Vector2 direction(std::sin(degrees * ToRadians), std::cos(degrees * ToRadians));
        // Longer than any line within the unit square, whose diagonal is about 1.41, so a side
        // always sets the reach.
        float reach = 2;
        for (const int axis : {0, 1}) {
            // A part this small is rounding noise. With the centre on an edge it could give a
            // reach of 0 and pull the point back to the centre.
            if (std::abs(direction[axis]) > 1e-5f)
                reach = std::min(reach, ((direction[axis] > 0 ? 1 : 0) - center[axis]) / direction[axis]);
        }
        return center + direction * std::max(reach, 0.0f);
    };
    std::vector<Vector2> points{center};
    const float end = start + turn * m_Filling;
    points.push_back(borderAt(start));
    for (float corner = std::floor(start / 45) * 45 + 45; corner < end; corner += 45)
        points.push_back(borderAt(corner));
    points.push_back(borderAt(end));

    std::vector<Vertex2D> vertices;
    std::vector<std::uint32_t> indices;
    for (const Vector2& point : points) {
        // The same fractions place the point in the area and in the texture, so the picture stays
        // still while the fan opens.
        vertices.push_back({painter.Map({area.x + area.width * point.x, area.y + area.height * point.y}),
            {uv.x + uv.width * point.x, uv.y + uv.height * point.y}, color});
    }
    // All triangles share the centre at index 0, so five points make three triangles.
    for (std::uint32_t i = 2; i < vertices.size(); ++i)
        indices.insert(indices.end(), {0, i - 1, i});
    painter.list.AddTriangles(vertices, indices, texture);
}

void RawPicture::Describe(TypeBuilder<RawPicture>& type) {
    type.Base<Graphic>().Field("texture", &RawPicture::m_Texture).Field("uv", &RawPicture::m_Uv);
}

void RawPicture::SetTexture(std::shared_ptr<Texture> texture) {
    if (m_Texture == texture) return;
    m_Texture = std::move(texture);
    Redraw();
}
void RawPicture::SetUv(const Rect& uv) {
    m_Uv = uv;
    Redraw();
}

// Covers the whole rectangle whatever the texture's aspect; m_Uv chooses the part that is shown.
void RawPicture::Draw(const UIPainter& painter) {
    painter.AddRect(GetRect().LocalRect(), painter.Tint(ShownColor()), m_Texture, m_Uv);
}

}
