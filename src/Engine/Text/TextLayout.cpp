/*
 * Holds one text with its style, box and sprites, and works out the rest when it is asked for.
 * Shaping comes first, then setting the lines into the box, then the picture that is drawn;
 * measuring also needs the shapes, but not the box. Setters throw away only what depends on the
 * change, and the getters make it again. Carets, hits and marked areas are read from the placed
 * letters, while colours are kept apart, one for each letter index, so that changing them moves
 * nothing.
 */
#include "Engine/Text/TextLayout.h"
#include "Engine/Text/TextPicture.h"
#include "Engine/Text/TextRules.h"
#include "Engine/Text/TextSprites.h"
#include <algorithm>
#include <cmath>

namespace Engine {

// Methods that are const for the outside still fill this in, so one layout must not be used by two
// threads at once.
struct TextLayout::Data {
    std::string source;
    bool isRich = false;
    TextStyle style;
    TextBox box;
    std::shared_ptr<const TextSprites> sprites;

    // What follows from the above, each made when it is first needed.
    RichText text;
    ShapedText shaped;
    PlacedText placed;
    LetterColors colors;
    TextPicture picture;
    // The one width whose result is kept; asking for another replaces it.
    float measuredFor = 0;
    Vector2 measured{0, 0};
    bool isShaped = false, isMeasured = false, isPlaced = false, isColored = false;

    void SetText(std::string_view letters, bool rich);
    void ForgetShapes();
    void ForgetPlaces();

    void Shape();
    const PlacedText& Place();
    const LetterColors& Colors();
    const PlacedLetter& LetterAt(int index);
    Pixel OutlineColor() const { return style.outlineColor; }
};

void TextLayout::Data::SetText(std::string_view letters, bool rich) {
    // An empty text is the same with and without tags, so a change between the two alone counts
    // for nothing.
    if (letters == source && (rich == isRich || source.empty())) return;
    source = letters;
    isRich = rich;
    text = rich ? RichText::Parse(letters) : RichText::Plain(letters);
    ForgetShapes();
    isColored = false;
}

void TextLayout::Data::ForgetShapes() {
    isShaped = isMeasured = false;
    // Places are made from shapes and can't outlive them.
    ForgetPlaces();
}
void TextLayout::Data::ForgetPlaces() {
    isPlaced = false;
    picture.Clear();
}

void TextLayout::Data::Shape() {
    if (isShaped) return;
    isShaped = true;
    shaped = TextShaper(text, style, sprites.get()).Shape();
}

const PlacedText& TextLayout::Data::Place() {
    if (!isPlaced) {
        Shape();
        placed = TextSetter(text, style, shaped).Set(box);
        isPlaced = true;
    }
    return placed;
}

const LetterColors& TextLayout::Data::Colors() {
    if (isColored) return colors;
    isColored = true;
    // One more than there are letters, so that the index behind the last one has a colour too,
    // even in an empty text.
    colors.assign(text.letters.size() + 1, Pixel(style.color));
    for (std::size_t i = 0; i < text.parts.size(); ++i) {
        const RichText::Part& part = text.parts[i];
        if (!part.hasColor) continue;
        const auto end = i + 1 < text.parts.size() ? colors.begin() + text.parts[i + 1].start : colors.end();
        Pixel color = part.color;
        // The style's opacity works on coloured parts as well: a style at half opacity halves that
        // of a tag's colour.
        color.a = Pixel(Color(color).WithAlpha(Color(color).a * style.color.a)).a;
        std::fill(colors.begin() + part.start, end, color);
    }
    return colors;
}

/// The one that an index belongs to; behind the last one, the end of the text.
const PlacedLetter& TextLayout::Data::LetterAt(int index) {
    const auto& letters = Place().letters;
    // Needs the letters ordered by start, and at least one of them. Gives the last one that starts
    // at or before the index: for a letter from 4 to 6, index 5 finds the one at 4.
    const auto next = std::upper_bound(letters.begin(), letters.end(), index,
        [](int at, const PlacedLetter& letter) { return at < letter.start; });
    return next == letters.begin() ? letters.front() : *(next - 1);
}

TextLayout::TextLayout() : m_Data(std::make_unique<Data>()) {}
// Stands here because Data must be complete to be deleted. A layout that was moved from has no
// Data left, and can only be assigned to or destroyed.
TextLayout::~TextLayout() = default;
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

void TextLayout::SetPlain(std::string_view text) {
    m_Data->SetText(text, false);
}
void TextLayout::SetRich(std::string_view text) {
    m_Data->SetText(text, true);
}

void TextLayout::SetStyle(const TextStyle& style) {
    TextStyle& old = m_Data->style;
    if (style == old) return;
    if (style.color != old.color) m_Data->isColored = false;
    // The old style with the new colours: if that equals the new style, nothing but colours has
    // changed and the shapes can stay. Any other difference, even a small one, means shaping
    // again.
    TextStyle recolored = old;
    recolored.color = style.color;
    recolored.outlineColor = style.outlineColor;
    const bool isRecolored = style == recolored;
    old = style;
    if (!isRecolored) m_Data->ForgetShapes();
}

void TextLayout::SetBox(const TextBox& box) {
    if (box == m_Data->box) return;
    m_Data->box = box;
    // Shapes and the measured size don't depend on the box, so they stay.
    m_Data->ForgetPlaces();
}

void TextLayout::SetSprites(std::shared_ptr<const TextSprites> sprites) {
    if (sprites == m_Data->sprites) return;
    m_Data->sprites = std::move(sprites);
    m_Data->ForgetShapes();
}

const TextStyle& TextLayout::Style() const {
    return m_Data->style;
}
const TextBox& TextLayout::Box() const {
    return m_Data->box;
}
const std::u16string& TextLayout::Letters() const {
    return m_Data->text.letters;
}

Vector2 TextLayout::PreferredSize(float width) const {
    Data& data = *m_Data;
    if (!data.isMeasured || data.measuredFor != width) {
        data.Shape();
        data.measured = TextSetter(data.text, data.style, data.shaped).Measure(width);
        data.measuredFor = width;
        data.isMeasured = true;
    }
    return data.measured;
}

Vector2 TextLayout::Size() const {
    return m_Data->Place().extent;
}
float TextLayout::LetterSize() const {
    return m_Data->Place().size;
}
std::span<const TextLine> TextLayout::Lines() const {
    return m_Data->Place().lines;
}
bool TextLayout::IsOverflowing() const {
    return m_Data->Place().isOverflowing;
}

TextCaret TextLayout::CaretAt(int index) const {
    const PlacedLetter& letter = m_Data->LetterAt(index);
    // `placed` can be read directly, because LetterAt has just brought it up to date.
    const TextLine& line = m_Data->placed.lines[letter.line];
    return {{letter.Edge(), line.Bottom()}, line.ascent + line.descent, letter.line};
}

int TextLayout::IndexAt(Vector2 point) const {
    const PlacedText& text = m_Data->Place();
    int line = 0;
    // Y grows upwards, so a point below a line's bottom belongs further down. Points above the
    // text count for the first line, those below it for the last.
    while (line + 1 < static_cast<int>(text.lines.size()) && point.y < text.lines[line].Bottom())
        ++line;
    const PlacedLetter* nearest = nullptr;
    for (const PlacedLetter& letter : text.letters) {
        if (letter.line != line) continue;
        // On a tie the earlier letter stays.
        if (!nearest || std::abs(letter.Edge() - point.x) < std::abs(nearest->Edge() - point.x))
            nearest = &letter;
    }
    return nearest ? nearest->start : 0;
}

std::vector<Rect> TextLayout::RectsOf(int start, int end) const {
    const PlacedText& text = m_Data->Place();
    std::vector<Rect> rects;
    int line = -1;
    for (const PlacedLetter& letter : text.letters) {
        if (letter.end <= start || letter.start >= end || letter.width <= 0) continue;
        // Letters that touch become one rectangle, with a hundredth of the letter size allowed for
        // rounding: 0.2 at size 20. A letter that touches neither side of the last rectangle, or
        // stands in another line, begins a new one.
        const float tolerance = text.size * 0.01f;
        if (letter.line == line && !rects.empty()) {
            Rect& last = rects.back();
            if (std::abs(last.Right() - letter.left) < tolerance) {
                last.width = letter.left + letter.width - last.x;
                continue;
            }
            // Letters that run from right to left join on the left side: a rectangle from 10 to 15
            // and a letter from 6 to 10 give one from 6 to 15.
            if (std::abs(letter.left + letter.width - last.x) < tolerance) {
                // The width has to come first, as Right() still needs the old x.
                last.width = last.Right() - letter.left;
                last.x = letter.left;
                continue;
            }
        }
        line = letter.line;
        const TextLine& at = text.lines[line];
        rects.push_back({letter.left, at.Bottom(), letter.width, at.ascent + at.descent});
    }
    return rects;
}

int TextLayout::NextIndex(int index) const {
    m_Data->Shape();
    const auto& marks = m_Data->shaped.marks;
    const int length = static_cast<int>(marks.size());
    // Moves by at least one and then over the rest of a letter, so that a caret never stops inside
    // a surrogate pair or before an accent that belongs to it.
    do
        ++index;
    while (index < length && !(marks[index] & TextRules::LetterStart));
    return std::min(index, length);
}

int TextLayout::PreviousIndex(int index) const {
    m_Data->Shape();
    const auto& marks = m_Data->shaped.marks;
    // An index behind the end counts as the end, which keeps the marks below within their range.
    index = std::min(index, static_cast<int>(marks.size()));
    do
        --index;
    while (index > 0 && !(marks[index] & TextRules::LetterStart));
    return std::max(index, 0);
}

std::pair<int, int> TextLayout::WordAt(int index) const {
    return TextRules::WordAt(m_Data->text.letters, index);
}

std::span<const RichText::Link> TextLayout::Links() const {
    return m_Data->text.links;
}

int TextLayout::LinkAt(Vector2 point) const {
    const auto& links = m_Data->text.links;
    for (int i = static_cast<int>(links.size()) - 1; i >= 0; --i) { // the innermost comes last
        // A link over several lines has a rectangle in each, so it is hit in any of them but not
        // in the empty room beside them.
        const auto rects = RectsOf(links[i].start, links[i].end);
        if (std::any_of(
                rects.begin(), rects.end(), [point](const Rect& rect) { return rect.Contains(point); }))
            return i;
    }
    return -1;
}

void TextLayout::SetColor(int start, int end, Pixel color) {
    // Has to come first: colours made later would overwrite these. What is set here lasts until
    // the text or the style's colour changes.
    m_Data->Colors();
    auto& colors = m_Data->colors;
    const int length = static_cast<int>(colors.size());
    for (int i = std::max(start, 0); i < std::min(end, length); ++i)
        colors[i] = color;
}

Pixel TextLayout::ColorAt(int index) const {
    const LetterColors& colors = m_Data->Colors();
    return colors[std::clamp(index, 0, static_cast<int>(colors.size()) - 1)];
}

void TextLayout::Draw(DrawList2D& list, Vector2 corner, float pixelsPerUnit, float alpha) const {
    Data& data = *m_Data;
    // Written this way round, the test also turns away a NaN.
    if (data.text.letters.empty() || alpha <= 0 || !(pixelsPerUnit > 0)) return;
    data.picture.Update(data.Place(), data.text, data.style, pixelsPerUnit, true);
    // The corner is rounded so that the picture isn't shifted by a fraction of a pixel.
    data.picture.Draw(
        list, data.Colors(), data.OutlineColor(), Vector2(std::round(corner.x), std::round(corner.y)), alpha);
}

void TextLayout::Draw(DrawList2D& list, const Matrix4& toList, float pixelsPerUnit, float alpha) const {
    Data& data = *m_Data;
    if (data.text.letters.empty() || alpha <= 0 || !(pixelsPerUnit > 0)) return;
    // Nearly the same sharpness is the same picture.
    const float steps = std::exp2(std::round(std::log2(pixelsPerUnit) * 8) / 8);
    data.picture.Update(data.Place(), data.text, data.style, steps, false);
    Matrix4 fromPixels = toList;
    // Divides by the rounded value, the one the picture was made with, so that the text keeps its
    // exact size and only its sharpness is approximate.
    fromPixels[0] /= steps;
    fromPixels[1] /= steps;
    data.picture.Draw(list, data.Colors(), data.OutlineColor(), fromPixels, alpha);
}

}
