/*
 * Finds or draws the picture of a letter and packs it into shared texture pages. Find looks it up
 * by a key made of font, letter number and look; on a miss the font draws it, Storage places it on
 * a page, and the result is remembered. A page is a stack of shelves that fill from left to right.
 * Room inside a page is not given back; it comes back when a whole page is retired, chosen by the
 * oldest lastFrame. Whoever draws must therefore call Use, since finding a known letter does not
 * renew its page.
 */
#include "Engine/Text/GlyphAtlas.h"
#include "Engine/Core/Time.h"
#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace Engine {

namespace {

constexpr int Side = Texture::AtlasPage;
constexpr int UsualPages = 8;
constexpr int MostPages = 16; ///< where a single frame needs more than the usual ones

/// Room around a letter, so that its neighbours don't shine in; more where it may be drawn smaller.
constexpr int CrispGap = 1;
constexpr int SmoothGap = 4;

struct Key {
    std::uint64_t low = 0, high = 0;
    bool operator==(const Key&) const = default;
};
struct KeyHash {
    std::size_t operator()(const Key& key) const {
        std::uint64_t hash = (key.low ^ key.high * 0x9E3779B97F4A7C15u) * 0xBF58476D1CE4E5B9u;
        return hash ^ hash >> 31;
    }
};

// Looks that round to the same steps share one picture. Size counts in 1/64 from bit 32 on,
// outline in 1/16 from bit 8, shift in quarters from bit 2: size 16 gives 1024, and so does
// 16.005.
Key MakeKey(const FontFace& face, std::uint32_t glyph, const GlyphLook& look) {
    const auto steps = [](float value, float perPixel) {
        return static_cast<std::uint64_t>(std::lround(value * perPixel));
    };
    return {static_cast<std::uint64_t>(face.Number()) << 32 | glyph,
        steps(look.size, 64) << 32 | steps(look.outline, 16) << 8 | steps(look.shift, 4) << 2 |
            (look.italic ? 2u : 0u) | (look.crisp ? 1u : 0u)};
}

/// A strip across a page for letters of similar height.
struct Shelf {
    int bottom, height, used;
};

struct FillingPage {
    std::shared_ptr<GlyphAtlas::Page> page;
    std::vector<Shelf> shelves;
    int top = 0;

    /// Finds the place of a picture; false where none is left.
    bool Take(int width, int height, int& x, int& y) {
        Shelf* best = nullptr;
        for (Shelf& shelf : shelves) {
            if (shelf.height < height || shelf.used + width > Side) continue;
            if (!best || shelf.height < best->height) best = &shelf;
        }
        // Rounds up to a multiple of 4, so that letters of nearly the same height share a shelf:
        // 13 becomes 16.
        const int newHeight = (height + 3) / 4 * 4;
        const bool hasRoom = top + newHeight <= Side;
        // A shelf more than a quarter too tall wastes room, so a new one is begun while the page
        // has space: for 16, a shelf of 20 is taken but one of 24 is not. On a full page the
        // taller shelf will do.
        if (hasRoom && (!best || best->height > newHeight + newHeight / 4)) {
            best = &shelves.emplace_back(top, newHeight, 0);
            top += newHeight;
        }
        if (!best) return false;
        x = best->used;
        y = best->bottom;
        best->used += width;
        return true;
    }
};

}

struct GlyphAtlas::Storage {
    std::vector<FillingPage> pages;
    std::unordered_map<Key, Glyph, KeyHash> glyphs;

    void AddPage() {
        if (static_cast<int>(pages.size()) >= UsualPages) {
            const auto oldest =
                std::min_element(pages.begin(), pages.end(), [](const FillingPage& a, const FillingPage& b) {
                    return a.page->lastFrame < b.page->lastFrame;
                });
            // A page drawn in this very frame is kept and the number of pages grows instead, until
            // MostPages forces one out.
            if (oldest->page->lastFrame < Time::Frame() || static_cast<int>(pages.size()) >= MostPages)
                Retire(oldest - pages.begin());
        }
        auto page = std::make_shared<Page>();
        page->texture = Texture::Create(Side, Side);
        page->lastFrame = Time::Frame();
        pages.push_back({std::move(page), {}, 0});
    }

    void Retire(std::ptrdiff_t index) {
        const std::shared_ptr<Page> page = pages[index].page;
        page->isRetired = true;
        // Letters of the page must leave the map too, or Find would go on handing out places on
        // it. References that Find returned for them end here.
        std::erase_if(glyphs, [&](const auto& entry) { return entry.second.page == page; });
        pages.erase(pages.begin() + index);
    }

    void Place(Glyph& glyph, const GlyphPicture& picture, int gap) {
        const int width = picture.image.Width(), height = picture.image.Height();
        const int roomX = std::min(Side, width + 2 * gap), roomY = std::min(Side, height + 2 * gap);
        int x = 0, y = 0;
        const auto take = [&](FillingPage& page) {
            if (!page.Take(roomX, roomY, x, y)) return false;
            glyph.page = page.page;
            return true;
        };
        // Tries the newest page first and stops at the first that has room; take then has already
        // set the page and the position.
        if (std::none_of(pages.rbegin(), pages.rend(), take)) {
            AddPage();
            take(pages.back());
        }
        x += gap;
        y += gap;
        glyph.page->texture->Update(x, y, picture.image);
        glyph.page->lastFrame = Time::Frame();
        glyph.uv = {static_cast<float>(x) / Side, static_cast<float>(y) / Side,
            static_cast<float>(width) / Side, static_cast<float>(height) / Side};
    }
};

GlyphAtlas::Storage& GlyphAtlas::Data() {
    static auto* const storage = new Storage; // texts may outlive statics
    return *storage;
}

const GlyphAtlas::Glyph& GlyphAtlas::Find(const FontFace& face, std::uint32_t id, const GlyphLook& look) {
    Storage& data = Data();
    const Key key = MakeKey(face, id, look);
    if (const auto found = data.glyphs.find(key); found != data.glyphs.end()) return found->second;

    GlyphPicture picture = face.Draw(id, look);
    for (GlyphLook smaller = look;
        std::max(picture.image.Width(), picture.image.Height()) > Side - 2 * SmoothGap;) {
        smaller.size /= 2; // some letters are whole sentences
        smaller.outline /= 2;
        picture = face.Draw(id, smaller);
        // Makes up for the halving: after two rounds the scale is 4, and place is multiplied by
        // it, so the letter still covers the size that was asked for.
        picture.scale = look.size / smaller.size;
    }
    Glyph glyph;
    glyph.isColored = picture.isColored;
    if (!picture.image.IsEmpty()) {
        const float scale = picture.scale;
        glyph.place = {static_cast<float>(picture.left) * scale, static_cast<float>(picture.bottom) * scale,
            static_cast<float>(picture.image.Width()) * scale,
            static_cast<float>(picture.image.Height()) * scale};
        data.Place(glyph, picture, look.crisp ? CrispGap : SmoothGap);
    }
    // Stored under the look that was asked for, even if drawn smaller. A letter without a picture
    // is stored as well, so that it isn't drawn again each time.
    return data.glyphs.emplace(key, std::move(glyph)).first->second;
}

void GlyphAtlas::Use(Page& page) {
    page.lastFrame = Time::Frame();
}

int GlyphAtlas::PageCount() {
    return static_cast<int>(Data().pages.size());
}

}
