/*
 * Keeps pictures under lower-case names, which Add and Find both form the same way; adding a name
 * again replaces its picture, and an unknown name gives null.
 */
#include "Engine/Text/TextSprites.h"
#include "Engine/Core/Text.h"

namespace Engine {

void TextSprites::Add(std::string_view name, std::shared_ptr<const Sprite> sprite) {
    m_Sprites.insert_or_assign(Text::ToLower(name), std::move(sprite));
}

std::shared_ptr<const Sprite> TextSprites::Find(std::string_view name) const {
    const auto found = m_Sprites.find(Text::ToLower(name));
    return found == m_Sprites.end() ? nullptr : found->second;
}

TextSprites& TextSprites::Common() {
    static auto* const common = new TextSprites; // texts may outlive statics
    return *common;
}

}
