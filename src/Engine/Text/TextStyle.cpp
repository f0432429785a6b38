/*
 * Names the style's fields for the type builder; a field that is added to the struct has to be
 * named here too if the builder is to know it.
 */
#include "Engine/Text/TextStyle.h"
#include "Engine/Core/Types.h"

namespace Engine {

void TextStyle::Describe(TypeBuilder<TextStyle>& type) {
    type.WrittenField("size", &TextStyle::size)
        .WrittenField("weight", &TextStyle::weight)
        .WrittenField("italic", &TextStyle::italic)
        .WrittenField("color", &TextStyle::color)
        .WrittenField("outlineColor", &TextStyle::outlineColor)
        .WrittenField("outlineWidth", &TextStyle::outlineWidth)
        .WrittenField("letterSpacing", &TextStyle::letterSpacing)
        .WrittenField("lineSpacing", &TextStyle::lineSpacing);
}

}
