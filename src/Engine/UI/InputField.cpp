/*
 * Edits a string through caret and anchor, two places between which the selection lies. Keys,
 * clipboard and the device's keyboard all lead to Insert and Delete, which build the new text and
 * hand it to SetText; that one stores it, shows it and raises the events. Selection by the event
 * system sets a flag, LateUpdate turns it into BeginEditing, and from then on UpdatedWhileSelected
 * reads keys while LateUpdate follows the device's keyboard and blinks the caret. EndEditing
 * closes the session and can bring back the text saved at the start.
 */
#include "Engine/UI/InputField.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Time.h"
#include "Engine/Core/Types.h"
#include "Engine/Input/Input.h"
#include "Engine/Text/TextRules.h"
#include "Engine/UI/EventSystem.h"
#include <algorithm>
#include <cmath>
#include <unicode/uchar.h>
#include <unicode/utf16.h>

namespace Engine {

namespace {

constexpr double BlinkTime = 0.53;
constexpr double RepeatDelay = 0.45, RepeatInterval = 0.035;
constexpr char16_t Bullet = u'•';

int LengthOf(const std::string& text) {
    return static_cast<int>(Text::Length(text));
}

// Such content shows as bullets, asks for a secure keyboard and is kept from the clipboard by
// HandleShortcuts.
bool IsSecret(FieldContent content) {
    return content == FieldContent::Password || content == FieldContent::Pin;
}

KeyboardType KeyboardFor(FieldContent content) {
    switch (content) {
    case FieldContent::Whole:
    case FieldContent::Pin:
        return KeyboardType::NumberPad;
    case FieldContent::Decimal:
        return KeyboardType::Numbers;
    case FieldContent::Email:
        return KeyboardType::Email;
    default:
        return KeyboardType::Default;
    }
}

}

/// Draws caret and selection over the letters.
class InputField::Marks final : public Graphic {
public:
    void Draw(const UIPainter& painter) override {
        if (field) field->DrawMarks(painter, GetRect().LocalRect());
    }
    void Refresh() { Redraw(); }
    Ref<InputField> field;
};

void InputField::Describe(TypeBuilder<InputField>& type) {
    type.Base<Selectable>()
        .Field("text", &InputField::m_Text)
        .Field("label", &InputField::m_TextLabel)
        .Field("placeholder", &InputField::m_Placeholder)
        .Field("content", &InputField::m_Content)
        .Field("limit", &InputField::m_Limit)
        .Field("multiline", &InputField::m_Multiline)
        .Field("readOnly", &InputField::m_ReadOnly)
        .Field("caretColor", &InputField::m_CaretColor)
        .Field("selectionColor", &InputField::m_SelectionColor)
        .Field("caretWidth", &InputField::m_CaretWidth)
        .Field("onChange", &InputField::m_OnChange)
        .Field("onSubmit", &InputField::m_OnSubmit)
        .Field("onEnd", &InputField::m_OnEnd)
        .Operation("SetText", static_cast<void (InputField::*)(const std::string&)>(&InputField::SetText));
}

void InputField::Enabled() {
    Selectable::Enabled();
    // The marks are made once and live below the label, filling it. So they share its coordinates
    // and move along when ShowCaret shifts a long text.
    if (m_TextLabel && !m_Marks) {
        Object* const object = Object::Create("Caret", &m_TextLabel->GetObject());
        UIRect::Of(*object).Fill();
        auto* marks = object->Add<Marks>();
        marks->field = this;
        // Otherwise the marks, which lie over the label, would catch the taps meant for the field.
        marks->SetCatchesHits(false);
        m_Marks = marks;
    }
    ShowText();
}

void InputField::Disabled() {
    // Comes before the base class is disabled; the typed text stays, and listeners still hear that
    // editing ended.
    EndEditing();
    Selectable::Disabled();
}

void InputField::SetContent(FieldContent content) {
    m_Content = content;
    ShowText();
}

void InputField::SetText(const std::string& text, bool raise) {
    // An equal text raises nothing. Callers that moved the caret therefore call ShowCaret
    // themselves.
    if (text == m_Text) return;
    m_Text = text;
    // Both places must fit the new text before ShowText, which asks the layout for the caret.
    m_Caret = std::min(m_Caret, LengthOf(text));
    m_Anchor = std::min(m_Anchor, LengthOf(text));
    // Without this, FollowKeyboard would find the session's old text different and take it for
    // something newly typed.
    if (m_Keyboard && m_Keyboard->Text() != text) m_Keyboard->SetText(text);
    ShowText();
    if (!raise) return;
    // Listeners come last, when text, caret and label already agree.
    m_OnChange.Raise(m_Text);
    changed.Raise(m_Text);
}

void InputField::ShowText() {
    if (m_Placeholder) m_Placeholder->SetEnabled(m_Text.empty());
    if (!m_TextLabel) return;
    m_TextLabel->SetWraps(m_Multiline);
    // One bullet for each unit, so that places mean the same in both.
    m_TextLabel->SetPlainText(
        IsSecret(m_Content) ? Text::FromUtf16(std::u16string(Text::Length(m_Text), Bullet)) : m_Text);
    ShowCaret();
}

/// Keeps the caret visible after it moved: in view, and not just blinking away.
void InputField::ShowCaret() {
    // Blinking starts anew, so the caret stays visible while it is being moved.
    m_CaretSince = Time::RealNow();
    m_IsCaretSeen = true;
    if (Graphic* marks = m_Marks.Get()) static_cast<Marks*>(marks)->Refresh();
    if (!m_TextLabel || m_Multiline) return;
    const TextLayout& layout = m_TextLabel->Layout();
    UIRect& rect = m_TextLabel->GetRect();
    const float room = rect.Size().x;
    float shift = 0;
    // A line that fits with its caret needs no shift. A longer one moves just far enough: with
    // room 100, caret width 4 and the caret at 150, a shift of 0 is raised to 54, which puts the
    // caret at the right edge.
    if (!layout.Lines().empty() && layout.Lines()[0].width + m_CaretWidth > room) {
        const TextLine& line = layout.Lines()[0];
        const float caret = layout.CaretAt(m_Caret).bottom.x;
        // Outside of editing a long text goes back to its beginning.
        shift = m_IsEditing ? std::clamp(m_Shift, caret + m_CaretWidth - room, caret) : line.left;
        // Keeps the text from leaving a gap at either end, for instance after letters were
        // deleted. A line of width 200 that starts at 0 shifts by 104 at most here.
        shift = std::clamp(shift, line.left, line.left + line.width + m_CaretWidth - room);
    }
    if (shift == m_Shift) return;
    // Moves by the difference alone, so that the position the label had before is kept.
    rect.SetPosition(rect.Position() - Vector2(shift - m_Shift, 0));
    m_Shift = shift;
}

void InputField::DrawMarks(const UIPainter& painter, const Rect& area) {
    if (!m_IsEditing || !m_TextLabel) return;
    const TextLayout& layout = m_TextLabel->Layout();
    // The layout counts from the lower left corner of the rectangle, the painter from the
    // rectangle's own origin; area's corner leads from one to the other.
    const auto add = [&](Rect rect, const Color& color) {
        rect.x += area.x;
        rect.y += area.y;
        painter.AddRect(rect, painter.Tint(color));
    };
    if (SelectionStart() < SelectionEnd()) {
        // One selection may need several rectangles, such as one for each line it touches. They
        // come first, so the caret is drawn over them.
        for (const Rect& rect : layout.RectsOf(SelectionStart(), SelectionEnd()))
            add(rect, m_SelectionColor);
    }
    if (!m_IsCaretSeen) return;
    const TextCaret caret = layout.CaretAt(m_Caret);
    add({caret.bottom.x, caret.bottom.y, m_CaretWidth, caret.height}, m_CaretColor);
}

void InputField::BeginEditing() {
    // Cleared before the checks: a field that can't begin now doesn't try again in each later
    // frame.
    m_BeginsLater = false;
    if (m_IsEditing || !IsActiveAndEnabled() || !IsInteractable()) return;
    m_IsEditing = true;
    m_Before = m_Text;
    // Tabbing into a field selects all of it, while a pointer's place is kept. The exchange uses
    // the flag up, so that it counts for one beginning.
    if (!std::exchange(m_HasPlace, false)) SelectAll();
    if (Device::Keyboard().IsSupported() && !m_ReadOnly) {
        KeyboardRequest request;
        request.text = m_Text;
        request.type = KeyboardFor(m_Content);
        request.multiline = m_Multiline;
        request.secure = IsSecret(m_Content);
        request.placeholder = m_Placeholder ? m_Placeholder->GetText() : std::string();
        request.characterLimit = m_Limit;
        m_Keyboard = Device::Keyboard().Open(request);
    }
    ShowCaret();
}

void InputField::EndEditing(bool keepsText) {
    // Also takes back a beginning that is still waiting, which is why it stands before the check.
    m_BeginsLater = m_HasPlace = false;
    if (!m_IsEditing) return;
    // Reset before any event is raised, so a listener that calls EndEditing again returns at once
    // and the end is told once.
    m_IsEditing = false;
    // The member is emptied before the session closes, so SetText below no longer writes to it.
    if (m_Keyboard) std::exchange(m_Keyboard, nullptr)->Close();
    // Goes through SetText with events, so that listeners of the change also hear of the old
    // text's return.
    if (!keepsText) SetText(m_Before, true);
    m_Anchor = m_Caret;
    ShowCaret();
    m_OnEnd.Raise(m_Text);
    ended.Raise(m_Text);
}

void InputField::Submit() {
    // Listeners run while the field is still editing; the end is told after the submission.
    m_OnSubmit.Raise(m_Text);
    submitted.Raise(m_Text);
    EndEditing();
}

// The anchor is the end that stays and the caret the one that moves, so the anchor may be the
// greater. Places outside the text are clamped: with 5 units, (-2, 9) becomes (0, 5).
void InputField::SetSelection(int anchor, int caret) {
    const int length = LengthOf(m_Text);
    m_Anchor = std::clamp(anchor, 0, length);
    m_Caret = std::clamp(caret, 0, length);
    ShowCaret();
}
void InputField::SelectAll() {
    SetSelection(0, LengthOf(m_Text));
}

// Judges one letter against the text around it, from which Insert has already taken the selection.
// Replacing a whole "1.5" may thus bring a new point, while typing a second one into it is
// refused.
bool InputField::Accepts(std::u16string_view text, int place, char32_t letter) const {
    const auto code = static_cast<UChar32>(letter);
    // Must come before the next check, since a line break is a control character too.
    if (letter == U'\n') return m_Multiline;
    if (u_charType(code) == U_CONTROL_CHAR) return false;
    const bool isDigit = letter >= U'0' && letter <= U'9';
    // A minus is taken at the very beginning, and just once.
    const bool isSign = letter == U'-' && place == 0 && !text.starts_with(u'-');
    switch (m_Content) {
    case FieldContent::Pin:
        return isDigit;
    case FieldContent::Whole:
        return isDigit || isSign;
    case FieldContent::Decimal:
        return isDigit || isSign || (letter == U'.' && text.find(u'.') == std::u16string_view::npos);
    case FieldContent::Letters:
        return u_isalpha(code);
    case FieldContent::LettersAndDigits:
        return u_isalnum(code);
    case FieldContent::Name:
        // Combining accents count as part of a name. Space, hyphen and apostrophe may not begin
        // it.
        return u_isalpha(code) || u_charType(code) == U_NON_SPACING_MARK ||
            ((letter == U' ' || letter == U'-' || letter == U'\'') && place > 0);
    case FieldContent::Email:
        return letter > U' ' && letter < 127 &&
            (letter != U'@' || text.find(u'@') == std::u16string_view::npos);
    default:
        return true;
    }
}

// Takes the letters one by one, each judged against the text as it has grown so far: pasting
// "1.2.3" into an empty Decimal field gives "1.23". What is refused is left out and the rest goes
// on.
void InputField::Insert(const std::string& typed) {
    if (m_ReadOnly) return;
    const std::u16string old = Text::ToUtf16(m_Text);
    std::u16string text = old;
    const int start = SelectionStart();
    text.erase(static_cast<std::size_t>(start), static_cast<std::size_t>(SelectionEnd() - start));
    int place = start;
    const std::u16string letters = Text::ToUtf16(typed);
    for (int next = 0; next < static_cast<int>(letters.size());) {
        UChar32 letter;
        // Reads a whole code point and moves next past it, so a surrogate pair reaches the rules
        // as one letter.
        U16_NEXT(letters.data(), next, static_cast<int>(letters.size()), letter);
        if (letter == '\r') continue;
        if (!Accepts(text, place, static_cast<char32_t>(letter))) continue;
        // Runs after Accepts, and its answer isn't put to Accepts again: it may bring in letters
        // that the content would refuse.
        if (m_Validator)
            letter = static_cast<UChar32>(
                m_Validator(Text::FromUtf16(text), place, static_cast<char32_t>(letter)));
        if (letter <= 0 || letter > 0x10FFFF) continue;
        const int units = U16_LENGTH(letter);
        // The limit counts UTF-16 units and splits no pair: at 9 of 10 units, a letter of two ends
        // the loop. It breaks rather than skips, so that no later, shorter letter fills the gap.
        if (m_Limit > 0 && static_cast<int>(text.size()) + units > m_Limit) break;
        char16_t added[2];
        int count = 0;
        U16_APPEND_UNSAFE(added, count, letter);
        text.insert(static_cast<std::size_t>(place), added, static_cast<std::size_t>(units));
        place += units;
    }
    // Set before SetText, so that its listeners find the caret behind the new letters.
    m_Caret = m_Anchor = place;
    SetText(Text::FromUtf16(text), true);
    ShowCaret();
}

void InputField::Delete(bool forward, bool wholeWord) {
    if (m_ReadOnly) return;
    // With nothing selected, the step to the neighbouring place becomes the selection: in "ab"
    // with the caret at 2, going back puts the anchor at 1, and "b" is erased. An existing
    // selection is erased whatever the direction.
    if (m_Caret == m_Anchor) m_Anchor = Step(m_Caret, forward, wholeWord);
    std::u16string text = Text::ToUtf16(m_Text);
    const int start = SelectionStart();
    text.erase(static_cast<std::size_t>(start), static_cast<std::size_t>(SelectionEnd() - start));
    m_Caret = m_Anchor = start;
    SetText(Text::FromUtf16(text), true);
    ShowCaret();
}

/// The place one letter, or word, further on.
int InputField::Step(int from, bool forward, bool wholeWord) const {
    // Without a label there is no layout to ask, so this goes by single units and stops at the
    // ends.
    if (!m_TextLabel) return forward ? std::min(from + 1, LengthOf(m_Text)) : std::max(from - 1, 0);
    const TextLayout& layout = m_TextLabel->Layout();
    int place = forward ? layout.NextIndex(from) : layout.PreviousIndex(from);
    if (!wholeWord) return place;
    // Over the gap to the next word, then to that word's end.
    const std::u16string& letters = layout.Letters();
    // Places lie between letters: forward looks at the letter at the place, backward at the one
    // before it. In "go  home", forward from 2 crosses the spaces to 4 and ends at 8; backward
    // from 8 ends at 4.
    const auto isGap = [&](int at) { return u_isspace(letters[static_cast<std::size_t>(at)]); };
    const int length = static_cast<int>(letters.size());
    place = from;
    while (forward ? place < length && isGap(place) : place > 0 && isGap(place - 1))
        place += forward ? 1 : -1;
    if (forward && place < length) return layout.WordAt(place).second;
    return !forward && place > 0 ? layout.WordAt(place - 1).first : place;
}

/// As the paragraph with the caret does.
bool InputField::RunsToTheLeft() const {
    if (!m_TextLabel) return false;
    std::u16string_view letters = m_TextLabel->Layout().Letters();
    // Narrows the text to the caret's paragraph: in "ab\ncd" with the caret at 4, the break at 2
    // is found and "cd" remains.
    const auto caret = std::min(static_cast<std::size_t>(m_Caret), letters.size());
    const std::size_t before = letters.substr(0, caret).rfind(u'\n');
    if (before != std::u16string_view::npos) letters.remove_prefix(before + 1);
    letters = letters.substr(0, letters.find(u'\n'));
    std::vector<std::uint8_t> levels(letters.size());
    // An odd embedding level means right to left.
    return TextRules::FindLevels(letters, levels.data()) & 1;
}

int InputField::PlaceAt(const PointerEvent& event) {
    const std::optional<Vector2> local =
        m_TextLabel ? m_TextLabel->GetRect().ScreenToLocal(event.position) : std::nullopt;
    // With no label, or a point that can't be brought into its rectangle, the caret stays where it
    // is.
    if (!local) return m_Caret;
    const Rect rect = m_TextLabel->GetRect().LocalRect();
    return m_TextLabel->Layout().IndexAt(*local - Vector2(rect.x, rect.y));
}

void InputField::PointerPressed(PointerEvent& event) {
    Selectable::PointerPressed(event);
    if (event.button != PointerButton::Left || !IsInteractable()) return;
    if (event.system) event.system->Select(&GetObject(), event); // whatever its navigation says
    // Tells the coming BeginEditing to keep this place instead of selecting everything.
    m_HasPlace = !m_IsEditing;
    const int place = PlaceAt(event);
    // Shift extends from the anchor while editing; in a field just entered there is nothing yet to
    // extend.
    SetSelection(m_IsEditing && Input::IsDown(Key::Shift) ? m_Anchor : place, place);
}

void InputField::Clicked(PointerEvent& event) {
    if (event.button != PointerButton::Left) return;
    // Needed before BeginEditing, which would otherwise replace the place set by the press with a
    // full selection.
    m_HasPlace = true;
    BeginEditing();
    if (event.clickCount == 2 && m_TextLabel) {
        const auto [start, end] = m_TextLabel->Layout().WordAt(PlaceAt(event));
        SetSelection(start, end);
    } else if (event.clickCount > 2) {
        SelectAll();
    }
}

void InputField::DragPrepared(PointerEvent& event) {
    // The selection follows the pointer from its first movement.
    event.usesDragThreshold = false;
}
void InputField::Dragged(PointerEvent& event) {
    // The anchor is still where the press left it, so dragging stretches the selection from there.
    if (m_IsEditing) SetSelection(m_Anchor, PlaceAt(event));
}

void InputField::Selected(UIEvent& event) {
    Selectable::Selected(event);
    // Waiting for LateUpdate lets PointerPressed, which selects first and sets m_HasPlace after
    // that, say where the caret belongs.
    m_BeginsLater = true;
}
void InputField::Deselected(UIEvent& event) {
    EndEditing();
    Selectable::Deselected(event);
}
void InputField::Submitted(UIEvent& event) {
    event.used = true;
    // Return on a field that is selected but no longer edited, as after Submit, begins again.
    BeginEditing();
}

void InputField::UpdatedWhileSelected(UIEvent& event) {
    if (!m_IsEditing) return;
    if (!IsInteractable()) return EndEditing(); // something was put before it
    event.used = true;
    HandleKeys();
}

/// Pressed now, or held for so long that it counts again.
bool InputField::IsDue(Key key) {
    const double now = Time::RealNow();
    // Pressed at 10, a key counts at once, then from 10.45 on, then after each further 0.035 at
    // the earliest. The key pressed last takes over the repeating. Asking changes this state, so a
    // second call for one key in the same frame may answer differently.
    if (Input::WasPressed(key)) {
        m_Repeating = key;
        m_NextRepeat = now + RepeatDelay;
        return true;
    }
    if (m_Repeating != key || !Input::IsDown(key) || now < m_NextRepeat) return false;
    m_NextRepeat = now + RepeatInterval;
    return true;
}

void InputField::HandleKeys() {
    // With Control held, typed text is passed over, so that a shortcut leaves no letter behind.
    if (Input::IsDown(Key::Control)) {
        HandleShortcuts();
    } else if (!Input::TypedText().empty()) {
        Insert(Input::TypedText());
    }
    const bool wholeWord = Input::IsDown(Key::Control), selects = Input::IsDown(Key::Shift);
    const auto moveTo = [&](int place) { SetSelection(selects ? m_Anchor : place, place); };
    if (IsDue(Key::Backspace)) Delete(false, wholeWord);
    if (IsDue(Key::Delete)) Delete(true, wholeWord);
    // Without Shift, a selection ends at the side to which the key leads.
    const bool leavesSelection = m_Caret != m_Anchor && !selects;
    const auto turn = [&](bool forward) {
        const int end = forward ? SelectionEnd() : SelectionStart();
        moveTo(leavesSelection ? end : Step(m_Caret, forward, wholeWord));
    };
    // Forward means further on in the text, which is to the left in a right-to-left paragraph; the
    // arrows follow the screen.
    if (IsDue(Key::Left)) turn(RunsToTheLeft());
    if (IsDue(Key::Right)) turn(!RunsToTheLeft());
    if (IsDue(Key::Home)) moveTo(0);
    if (IsDue(Key::End)) moveTo(LengthOf(m_Text));
    if (m_Multiline && m_TextLabel) {
        const TextLayout& layout = m_TextLabel->Layout();
        const TextCaret caret = layout.CaretAt(m_Caret);
        // Aims at the middle of the next line, with y growing upwards: for a caret with its bottom
        // at 40 and height 20, Up asks at 70 and Down at 30.
        if (IsDue(Key::Up)) moveTo(layout.IndexAt(caret.bottom + Vector2(0, caret.height * 1.5f)));
        if (IsDue(Key::Down)) moveTo(layout.IndexAt(caret.bottom - Vector2(0, caret.height * 0.5f)));
    }
    if (Input::WasPressed(Key::Escape)) return EndEditing(false);
    if (!IsDue(Key::Return) && !Input::WasPressed(Key::KeypadEnter)) return;
    // In a multiline field Return breaks the line, and Control with Return submits.
    if (m_Multiline && !wholeWord) {
        Insert("\n");
    } else {
        Submit();
    }
}

void InputField::HandleShortcuts() {
    const bool copies = Input::WasPressed(Key::C), cuts = Input::WasPressed(Key::X);
    if (Input::WasPressed(Key::A)) SelectAll();
    if ((copies || cuts) && m_Caret != m_Anchor && !IsSecret(m_Content)) {
        Device::Clipboard().SetText(Text::Part(m_Text, static_cast<std::size_t>(SelectionStart()),
            static_cast<std::size_t>(SelectionEnd() - SelectionStart())));
        // The selection exists, so the direction has no effect. A read-only field copies but keeps
        // its text.
        if (cuts) Delete(true);
    }
    // Pasting obeys the content, the validator and the limit just as typing does.
    if (IsDue(Key::V)) Insert(Device::Clipboard().Text());
}

void InputField::LateUpdate(float dt) {
    Selectable::LateUpdate(dt);
    if (m_BeginsLater) BeginEditing();
    if (!m_IsEditing) return;
    FollowKeyboard();
    // Seen in the first half of each cycle of 1.06: at 0.6 it is hidden, at 1.2, which leaves
    // 0.14, it shows again. A redraw is asked for just when this changes.
    const bool isSeen = std::fmod(Time::RealNow() - m_CaretSince, 2 * BlinkTime) < BlinkTime;
    if (isSeen == m_IsCaretSeen) return;
    m_IsCaretSeen = isSeen;
    if (Graphic* marks = m_Marks.Get()) static_cast<Marks*>(marks)->Refresh();
}

/// Takes over what is typed on the device's own keyboard, by the same rules.
void InputField::FollowKeyboard() {
    if (!m_Keyboard) return;
    // A listener may end editing during Insert, which empties m_Keyboard; this copy keeps the
    // session alive to the end.
    const std::shared_ptr<IKeyboardSession> keyboard = m_Keyboard;
    if (keyboard->Text() != m_Text) {
        const std::string typed = keyboard->Text();
        // The session reports its whole text, so that replaces everything and passes through the
        // rules again.
        SelectAll();
        if (typed.empty()) {
            Delete(true);
        } else {
            Insert(typed);
        }
        // Needed when nothing new was accepted: "12a" in a Whole field holding "12" gives "12"
        // again, SetText returns early, and the session would keep its "a".
        if (keyboard->Text() != m_Text) keyboard->SetText(m_Text);
    }
    // Read after the text, so that the last letters are in before Done submits them.
    switch (keyboard->Status()) {
    case KeyboardStatus::Visible:
        return;
    case KeyboardStatus::Done:
        return Submit();
    case KeyboardStatus::Cancelled:
        return EndEditing(false);
    case KeyboardStatus::LostFocus:
        return EndEditing();
    }
}

}
