#pragma once
#include "Engine/Text/TextStyle.h"
#include <string_view>

namespace Engine {

class FontFace;

/// Finds a font for every letter: friendly ones for Latin, and others for whatever else people write. A font
/// is opened when a letter needs it.
namespace FontFaces {

/// The letters of Chinese, Japanese and Korean look different in each.
enum class Forms : std::uint8_t { Japanese, Korean, Simplified, Traditional, HongKong };

/// What a text shows by its own letters, else by the program's language, else by the device's.
Forms FormsOf(std::u16string_view text);

/// The font for one letter, with its accents and whatever else belongs to it. Where no font has it, one that
/// shows an empty box; none without any font on the device.
const FontFace* Find(std::u16string_view letter, FontWeight weight, Forms forms = Forms::Simplified);

/// The font that decides on the height of lines.
const FontFace* Main(FontWeight weight);

/// Whether some font shows this letter, be it as a coloured picture.
bool HasLetter(char32_t letter);
/// Whether it is one of the coloured pictures.
bool HasEmoji(char32_t letter);

}

}
