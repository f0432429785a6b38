#pragma once
#include "Engine/Render/Texture.h"
#include "Engine/Text/FontFace.h"

namespace Engine {

/// Keeps the pictures of letters that are drawn, in pages that all texts share.
///
/// When the pages are full, the one that was not drawn for the longest time makes room. Whoever still draws
/// from it holds its texture and goes on doing so; new letters come to a new page.
class GlyphAtlas {
public:
    struct Page {
        std::shared_ptr<Texture> texture;
        std::uint64_t lastFrame = 0; ///< in which something of it was drawn
        bool isRetired = false;      ///< better take the letters from a newer one
    };

    struct Glyph {
        std::shared_ptr<Page> page; ///< none for a letter without a picture
        Rect place;                 ///< in pixels from the pen
        Rect uv;
        bool isColored = false;
    };

    static const Glyph& Find(const FontFace& face, std::uint32_t glyph, const GlyphLook& look);

    /// Notes that something of a page is drawn now.
    static void Use(Page& page);

    static int PageCount();

private:
    struct Storage;
    static Storage& Data();
};

}
