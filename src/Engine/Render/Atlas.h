#pragma once
#include "Engine/Render/Texture.h"

namespace Engine {

/// Where small textures are gathered so that screens need few draw calls: pages of one layered texture. A
/// place stays the same as long as its texture lives, so that draw lists can be kept.
class Atlas {
public:
    struct Place {
        int page = 0;
        int x = 0, y = 0; ///< the picture's lower left corner
    };

    /// The texture's place, made now if need be; none for those that are better drawn alone.
    static const Place* Find(Texture& texture);
    static void Remove(Texture& texture);
    static void NoteChange(Texture& texture);

    static int PageCount();

    /// Uploads what changed and gives the graphics card's name.
    static std::uint32_t Upload();

private:
    struct Share;
    struct Storage;
    static Storage& Data();
    static void Upload(Share& share, const Texture::Area& area);
};

}
