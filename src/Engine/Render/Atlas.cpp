/*
 * Packs textures into the pages of one OpenGL array texture. Find gives a texture a share of a
 * page and a number, NoteChange queues that number, and Upload makes the array large enough and
 * copies the changed areas with their smaller versions. Remove gives the place back. Pages and
 * shelves are mere bookkeeping until Upload, which needs a current OpenGL context. The state lives
 * in one Storage, where texture.m_Share is an index into shares and 0 stands for no share.
 */
#include "Engine/Render/Atlas.h"
#include "Engine/Render/Gpu.h"
#include <algorithm>
#include <epoxy/gl.h>

namespace Engine {

namespace {

constexpr int Side = Texture::AtlasPage;
constexpr int MaxPages = 32;
constexpr int LargestShare = 512;
// Pictures keep clear of each other in the smaller versions, too: places begin at multiples of the smallest
// version's pixels, and the picture's edge goes on for half of that.
constexpr int Levels = 4;
// One pixel of the smallest version covers 8 x 8 of the largest, so places start at multiples of 8
// and the margin is 4.
constexpr int Grain = 1 << (Levels - 1);
constexpr int Margin = Grain / 2;

// For values from 0 up: 13 becomes 16, and 16 stays.
int RoundUp(int value) {
    return (value + Grain - 1) / Grain * Grain;
}

struct Span {
    int left, right;
};

/// A strip across a page that holds pictures of similar height.
struct Shelf {
    // The free spans are sorted from left to right and no two of them touch. IsEmpty and GiveBack
    // rely on that.
    int bottom, height;
    std::vector<Span> free;

    bool IsEmpty() const { return free.size() == 1 && free[0].left == 0 && free[0].right == Side; }

    // Takes the first span that is wide enough, from its left end: 24 out of 16..64 returns 16 and
    // leaves 40..64. Returns -1 if there is none. Widths are multiples of the grain, which keeps
    // the left ends on it, too.
    int Take(int width) {
        for (Span& span : free) {
            if (span.right - span.left < width) continue;
            const int left = span.left;
            span.left += width;
            // This may move the spans, so the reference must not be used afterwards.
            std::erase_if(free, [](const Span& one) { return one.left >= one.right; });
            return left;
        }
        return -1;
    }

    // Puts the span back in order and joins it with its neighbours. With 0..16 and 40..64 free,
    // giving back 16..40 leaves the single span 0..64.
    void GiveBack(int left, int width) {
        const auto next =
            std::find_if(free.begin(), free.end(), [left](const Span& span) { return span.left > left; });
        auto span = free.insert(next, {left, left + width});
        // The right neighbour goes first, so that the left one then takes over the full length.
        // Erasing behind span also leaves that iterator valid.
        if (const auto after = span + 1; after != free.end() && after->left == span->right) {
            span->right = after->right;
            free.erase(after);
        }
        if (span != free.begin() && (span - 1)->right == span->left) {
            (span - 1)->right = span->right;
            free.erase(span);
        }
    }
};

struct Page {
    std::vector<Shelf> shelves;
    int top = 0;
};

}

// An entry without a texture is unused. The x and y of Place are the corner of the picture itself,
// inside the margin.
struct Atlas::Share : Place {
    Texture* texture = nullptr;
    int left = 0, bottom = 0, width = 0, height = 0; ///< the whole share, with its margin
};

struct Atlas::Storage {
    std::vector<Page> pages;
    std::vector<Share> shares{Share()}; ///< by number; the first one means none
    std::vector<std::uint32_t> unused;
    std::vector<std::uint32_t> changed;
    GLuint handle = 0;
    int capacity = 0;

    bool FindRoom(Share& share);
};

Atlas::Storage& Atlas::Data() {
    static auto* storage = new Storage; // outlives every texture
    return *storage;
}

int Atlas::PageCount() {
    return static_cast<int>(Data().pages.size());
}

// Tries the shelves that exist first, and then opens a new one on the first page with enough
// height left. False when the last allowed page is full as well.
bool Atlas::Storage::FindRoom(Share& share) {
    const auto take = [&](int page, Shelf& shelf) {
        const int left = shelf.Take(share.width);
        if (left < 0) return false;
        share.page = page;
        share.left = left;
        share.bottom = shelf.bottom;
        return true;
    };
    for (int page = 0; page < static_cast<int>(pages.size()); ++page) {
        for (Shelf& shelf : pages[page].shelves) {
            // A shelf may be somewhat too high, but not so much that low pictures waste it: a
            // share 64 high goes on shelves from 64 to 88.
            const bool fits = shelf.height >= share.height && shelf.height <= share.height * 5 / 4 + Grain;
            if (fits && take(page, shelf)) return true;
        }
    }
    for (int page = 0; page < MaxPages; ++page) {
        // Adds a page once those before it had no room. Upload notices the higher count and
        // enlarges the array.
        if (page == static_cast<int>(pages.size())) pages.emplace_back();
        Page& candidate = pages[page];
        if (candidate.top + share.height > Side) continue;
        candidate.shelves.push_back({candidate.top, share.height, {{0, Side}}});
        candidate.top += share.height;
        return take(page, candidate.shelves.back());
    }
    return false;
}

// Returns the place the texture has or finds it one; null means that it has to be drawn by itself.
// The pointer leads into the shares vector, which a later Find may move, so it should not be kept.
const Atlas::Place* Atlas::Find(Texture& texture) {
    Storage& data = Data();
    if (texture.m_Share) return &data.shares[texture.m_Share];
    // The array has one set of sampling settings for all its pictures, clamped and linear, so
    // textures with others can't go in.
    if (!texture.HasPixels() || texture.m_Options.wrap != TextureWrap::Clamp ||
        texture.m_Options.filter != TextureFilter::Linear)
        return nullptr;
    // A picture as large as a page gets one to itself and has no neighbours to keep clear of, so
    // it does without a margin.
    const bool wholePage = texture.m_Width == Side && texture.m_Height == Side;
    if (!wholePage && std::max(texture.m_Width, texture.m_Height) > LargestShare) return nullptr;

    const int margin = wholePage ? 0 : Margin;
    Share share;
    share.texture = &texture;
    // A picture 100 wide takes 108 with its margins, rounded up to 112.
    share.width = RoundUp(texture.m_Width + 2 * margin);
    share.height = RoundUp(texture.m_Height + 2 * margin);
    if (!data.FindRoom(share)) return nullptr;
    share.x = share.left + margin;
    share.y = share.bottom + margin;

    if (data.unused.empty()) {
        texture.m_Share = static_cast<std::uint32_t>(data.shares.size());
        data.shares.push_back(share);
    } else {
        texture.m_Share = data.unused.back();
        data.unused.pop_back();
        data.shares[texture.m_Share] = share;
    }
    texture.m_ChangedInAtlas = {0, 0, texture.m_Width, texture.m_Height};
    NoteChange(texture);
    return &data.shares[texture.m_Share];
}

void Atlas::Remove(Texture& texture) {
    if (!texture.m_Share) return;
    Storage& data = Data();
    Share& share = data.shares[texture.m_Share];
    Page& page = data.pages[share.page];
    // Shelves on a page don't overlap, so the bottom is enough to tell them apart.
    const auto shelf = std::find_if(page.shelves.begin(), page.shelves.end(),
        [&](const Shelf& one) { return one.bottom == share.bottom; });
    shelf->GiveBack(share.left, share.width);
    // Shelves are stacked, so space returns to the page from the top down. An empty shelf below
    // one in use stays, with its height, for later pictures.
    while (!page.shelves.empty() && page.shelves.back().IsEmpty()) {
        page.top = page.shelves.back().bottom;
        page.shelves.pop_back();
    }
    // Clears the texture as well, so that a number still queued in changed is passed over by
    // Upload.
    share = Share();
    data.unused.push_back(texture.m_Share);
    texture.m_Share = 0;
}

void Atlas::NoteChange(Texture& texture) {
    auto& changed = Data().changed;
    // Catches just repeats in a row. Others do no harm, as Upload empties the area the first time
    // and skips the number after that.
    if (changed.empty() || changed.back() != texture.m_Share) changed.push_back(texture.m_Share);
}

std::uint32_t Atlas::Upload() {
    Storage& data = Data();
    if (data.capacity < PageCount() || !data.handle) {
        // Doubles from 2, so that growth is rare: 5 pages get room for 8.
        while (data.capacity < std::max(PageCount(), 2))
            data.capacity = std::max(2, data.capacity * 2);
        if (!data.handle) glGenTextures(1, &data.handle);
        glBindTexture(GL_TEXTURE_2D_ARRAY, data.handle);
        for (int level = 0; level < Levels; ++level) {
            // New storage has none of the old contents, which is why each share in use is marked
            // as changed in full below.
            glTexImage3D(GL_TEXTURE_2D_ARRAY, level, GL_RGBA8, Side >> level, Side >> level, data.capacity, 0,
                GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
        }
        // Without this OpenGL expects versions down to a single pixel and treats the texture as
        // incomplete.
        glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAX_LEVEL, Levels - 1);
        glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
        glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        data.changed.clear();
        for (std::uint32_t i = 1; i < data.shares.size(); ++i) {
            if (Texture* texture = data.shares[i].texture) {
                texture->m_ChangedInAtlas = {0, 0, texture->m_Width, texture->m_Height};
                data.changed.push_back(i);
            }
        }
    }
    glBindTexture(GL_TEXTURE_2D_ARRAY, data.handle);
    for (const std::uint32_t number : data.changed) {
        Share& share = data.shares[number];
        if (!share.texture || share.texture->m_ChangedInAtlas.IsEmpty()) continue;
        Upload(share, share.texture->m_ChangedInAtlas);
        share.texture->m_ChangedInAtlas = {};
    }
    data.changed.clear();
    return data.handle;
}

// Copies one changed area of a picture. Bounds are counted from the corner of the share and
// widened to the grain, so that the area has whole pixels in each version. With a margin of 4, a
// change from 10 to 20 becomes 8 to 24: 16 pixels, then 8, 4 and 2.
void Atlas::Upload(Share& share, const Texture::Area& area) {
    share.texture->ReadFile();
    const int marginX = share.x - share.left, marginY = share.y - share.bottom;
    const auto first = [](int start, int margin) {
        // A change at the picture's edge takes the margin along, since that repeats the edge.
        return start == 0 ? 0 : (start + margin) / Grain * Grain;
    };
    const auto last = [](int end, int size, int margin, int whole) {
        return end == size ? whole : RoundUp(end + margin);
    };
    const int left = first(area.left, marginX),
              right = last(area.right, share.texture->m_Width, marginX, share.width);
    const int bottom = first(area.bottom, marginY),
              top = last(area.top, share.texture->m_Height, marginY, share.height);

    int width = right - left, height = top - bottom;
    // Counted from the picture's corner again, so the margin lies outside it: the share's first
    // column is -4.
    std::vector<Pixel> pixels =
        Gpu::ForUpload(share.texture->m_Pixels, left - marginX, bottom - marginY, width, height);
    for (int level = 0; level < Levels; ++level) {
        glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, (share.left + left) >> level,
            (share.bottom + bottom) >> level, share.page, width, height, 1, GL_RGBA, GL_UNSIGNED_BYTE,
            pixels.data());
        const auto mean = [&](int x, int y, std::uint8_t Pixel::* part) {
            // The upper left of four pixels in the rows of the current version; width is captured
            // by reference and shrinks with each level. Adding 2 rounds to the nearest: 10, 10, 11
            // and 11 give 11.
            const Pixel* pixel = &pixels[static_cast<std::size_t>(2 * y) * width + 2 * x];
            return static_cast<std::uint8_t>(
                (pixel[0].*part + pixel[1].*part + pixel[width].*part + pixel[width + 1].*part + 2) / 4);
        };
        if (level + 1 == Levels) break;
        for (int y = 0; y < height / 2; ++y) { // in place: what is written has been read
            for (int x = 0; x < width / 2; ++x) {
                const Pixel smaller(mean(x, y, &Pixel::r), mean(x, y, &Pixel::g), mean(x, y, &Pixel::b),
                    mean(x, y, &Pixel::a));
                pixels[static_cast<std::size_t>(y) * (width / 2) + x] = smaller;
            }
        }
        // Halved after both loops, because mean still needs the old width to find its rows.
        width /= 2;
        height /= 2;
    }
}

}
