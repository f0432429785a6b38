#pragma once
#include "Engine/Text/RichText.h"
#include "Engine/Text/TextLine.h"
#include "Engine/Text/TextStyle.h"
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class DrawList2D;
class TextSprites;

/// Where a letter or the caret stands: the line between two letters.
struct TextCaret {
    Vector2 bottom{0, 0};
    float height = 0;
    int line = 0;
};

/// A text in a box: finds fonts, joins and orders letters, breaks lines, answers where things are, and draws.
///
/// Everything is worked out when first asked for and kept: setting again what is set already costs a
/// comparison. Places count in the box's units from its lower left corner. Without a limit the box is as
/// large as the text. Indexes count UTF-16 units of Letters (); one inside a letter means that letter. Needs
/// no display.
class TextLayout {
public:
    TextLayout();
    ~TextLayout();
    TextLayout(TextLayout&&) noexcept;
    TextLayout& operator=(TextLayout&&) noexcept;

    /// Letters only: for names, messages, and whatever else people typed.
    void SetPlain(std::string_view text);
    /// With tags; see RichText.
    void SetRich(std::string_view text);
    void SetStyle(const TextStyle& style);
    void SetBox(const TextBox& box);
    /// Pictures for <sprite> tags before those of TextSprites::Common.
    void SetSprites(std::shared_ptr<const TextSprites> sprites);

    const TextStyle& Style() const;
    const TextBox& Box() const;
    /// The text without its tags.
    const std::u16string& Letters() const;

    /// The room that the text would like to have, in no more than the given width where it may wrap. In the
    /// style's own size, whatever the box.
    Vector2 PreferredSize(float width = TextBox::Unlimited) const;

    /// The room that the text takes in its box.
    Vector2 Size() const;
    /// The size of the letters that fitted.
    float LetterSize() const;
    std::span<const TextLine> Lines() const;
    /// Something was left out, or stands beyond the box.
    bool IsOverflowing() const;

    /// Where the caret stands before the letter at this index, or behind the last one.
    TextCaret CaretAt(int index) const;
    /// The index whose caret is nearest to the point.
    int IndexAt(Vector2 point) const;
    /// What letters cover, at least one rectangle for each line with some of them.
    std::vector<Rect> RectsOf(int start, int end) const;
    /// Steps by whole letters, whatever they are made of.
    int NextIndex(int index) const;
    int PreviousIndex(int index) const;
    /// The first index of the word at this place, and the one behind it.
    std::pair<int, int> WordAt(int index) const;

    std::span<const RichText::Link> Links() const;
    /// The index in Links of the one under a point, or -1.
    int LinkAt(Vector2 point) const;

    /// Colours single letters, until the text or the colour of its style changes.
    void SetColor(int start, int end, Pixel color);
    Pixel ColorAt(int index) const;

    /// Draws it with the box's lower left corner at that place of the screen, so many pixels to a unit: on
    /// whole pixels and therefore crisp.
    void Draw(DrawList2D& list, Vector2 corner, float pixelsPerUnit = 1, float alpha = 1) const;
    /// For texts that turn, grow, shrink or stand in the world: smooth rather than crisp. The matrix leads
    /// from the box to the list's space; the letters are as sharp as `pixelsPerUnit` says.
    void Draw(DrawList2D& list, const Matrix4& toList, float pixelsPerUnit, float alpha = 1) const;

private:
    struct Data;
    std::unique_ptr<Data> m_Data;
};

}
