#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

namespace Engine {

class Sprite;

/// Pictures that <sprite> tags of a text can name, whatever the case of the letters.
class TextSprites {
public:
    void Add(std::string_view name, std::shared_ptr<const Sprite> sprite);
    std::shared_ptr<const Sprite> Find(std::string_view name) const;

    /// For texts that have none of their own, and for names that theirs don't know.
    static TextSprites& Common();

private:
    std::unordered_map<std::string, std::shared_ptr<const Sprite>> m_Sprites;
};

}
