#pragma once
#include "Engine/Core/Math.h"
#include <cstdint>
#include <limits>

namespace Engine {

template <class T>
class TypeBuilder;

enum class FontWeight : std::uint8_t { Regular, Medium, Bold };

/// How letters look. Widths and spacings count in parts of the letters' size, so that they grow with it.
struct TextStyle {
    float size = 36; ///< of a letter with room above and below, in the box's units
    FontWeight weight = FontWeight::Medium;
    bool italic = false;
    Color color{};
    Color outlineColor{0, 0, 0, 1};
    float outlineWidth = 0;  ///< beyond the letter's edge; 0.05 is thin, 0.15 is heavy
    float letterSpacing = 0; ///< added between letters; may be negative
    float lineSpacing = 1;   ///< 1 is the usual distance of lines

    bool operator==(const TextStyle&) const = default;
    static void Describe(TypeBuilder<TextStyle>& type);
};

enum class TextAlignX : std::uint8_t { Left, Center, Right };
enum class TextAlignY : std::uint8_t { Top, Middle, Bottom };

/// What happens to text that is larger than its box.
enum class TextOverflow : std::uint8_t {
    Visible,  ///< goes on beyond the edges
    Ellipsis, ///< ends in "…"
    Cut       ///< loses the letters that don't fit
};

/// The room that a text has and how it stands there.
struct TextBox {
    static constexpr float Unlimited = std::numeric_limits<float>::infinity();

    Vector2 size{Unlimited, Unlimited};
    TextAlignX alignX = TextAlignX::Left;
    TextAlignY alignY = TextAlignY::Top;
    bool wraps = true;
    TextOverflow overflow = TextOverflow::Visible;
    /// Above 0, the letters get the largest size down from the style's own with which everything fits, but no
    /// smaller one than this.
    float leastSize = 0;

    bool operator==(const TextBox&) const = default;
};

}
