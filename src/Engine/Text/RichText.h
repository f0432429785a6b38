#pragma once
#include "Engine/Render/Image.h"
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// A text whose tags have been read: the letters alone, and what the tags say about them. Indexes count
/// UTF-16 units.
///
/// Tags: <color=#RRGGBB> or a name such as "green"; <size=150%>, <size=40>, <size=+4>; <b>, <i>, <u>;
/// <link="id">; each up to its end tag, such as </color>. <sprite name="star"> stands for a picture, <br> for
/// a new line and <lt> for "<". Whatever else stands in angle brackets shows as it is.
///
/// What other people wrote never goes through Parse: show it by Plain, or put it into a text with tags by
/// Escape.
class RichText {
public:
    static RichText Parse(std::string_view text);
    /// The text as it stands, with tags as letters.
    static RichText Plain(std::string_view text);
    /// The text in a form that Parse shows as it stands.
    static std::string Escape(std::string_view text);

    /// What holds for the letters from an index on, up to the next part.
    struct Part {
        int start = 0;
        float sizeTimes = 1, sizePlus = 0; ///< what becomes of the style's own size
        bool isBold = false;
        bool isItalic = false;
        bool isUnderlined = false;
        bool hasColor = false;
        Pixel color;
        int link = -1;   ///< index in `links`
        int sprite = -1; ///< index in `sprites`; the part is then one letter that stands for the picture

        bool operator==(const Part&) const = default;
    };
    struct Link {
        std::string id;
        int start = 0, end = 0;
    };

    std::u16string letters;
    std::vector<Part> parts; ///< the first one starts at 0; none where there are no tags
    std::vector<Link> links;
    std::vector<std::string> sprites; ///< their names

    /// Stands for a picture among the letters.
    static constexpr char16_t SpriteLetter = 0xFFFC;
};

}
