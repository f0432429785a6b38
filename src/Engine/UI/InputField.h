#pragma once
#include "Engine/Device/Device.h"
#include "Engine/Input/Keys.h"
#include "Engine/UI/Controls.h"
#include "Engine/UI/Label.h"
#include <functional>

namespace Engine {

/// What may be typed into a field.
enum class FieldContent : std::uint8_t {
    Standard,
    Whole,
    Decimal,
    Letters,
    LettersAndDigits,
    Name,
    Email,
    Password,
    Pin
};

/// A text that people write: with a caret, a selection, the clipboard, and the device's own keyboard where
/// there is one. Tags that somebody types show as letters. Places count UTF-16 units.
///
/// Selecting it begins editing; Return submits and ends it; Escape brings the old text back.
class InputField : public Selectable,
                   public IClicked,
                   public IDragged,
                   public ISubmitted,
                   public IUpdatedWhileSelected {
public:
    static void Describe(TypeBuilder<InputField>& type);

    Signal<const std::string&> changed;
    Signal<const std::string&> submitted;
    Signal<const std::string&> ended; ///< editing ended, in any way

    /// Asked for every letter that is typed: the text so far, its place there, and the letter. Answers the
    /// one to take, or 0 for none.
    using Validator = std::function<char32_t(const std::string& text, int place, char32_t letter)>;
    void SetValidator(Validator validator) { m_Validator = std::move(validator); }

    const std::string& GetText() const { return m_Text; }
    void SetText(const std::string& text) { SetText(text, true); }
    void SetTextSilently(const std::string& text) { SetText(text, false); }
    int Limit() const { return m_Limit; }
    void SetLimit(int units) { m_Limit = units; } ///< 0 for none
    void SetContent(FieldContent content);
    void SetMultiline(bool multiline) { m_Multiline = multiline; }
    void SetReadOnly(bool readOnly) { m_ReadOnly = readOnly; }
    Label* TextLabel() const { return m_TextLabel.Get(); }
    Label* Placeholder() const { return m_Placeholder.Get(); }

    bool IsEditing() const { return m_IsEditing; }
    void BeginEditing();
    void EndEditing(bool keepsText = true);
    void Submit();

    int Caret() const { return m_Caret; }
    int SelectionStart() const { return std::min(m_Caret, m_Anchor); }
    int SelectionEnd() const { return std::max(m_Caret, m_Anchor); }
    void SetSelection(int anchor, int caret);
    void SelectAll();
    /// Types at the caret, in place of what is selected.
    void Insert(const std::string& text);
    void Delete(bool forward, bool wholeWord = false);

    void PointerPressed(PointerEvent& event) override;
    void Clicked(PointerEvent& event) override;
    void DragPrepared(PointerEvent& event) override;
    void Dragged(PointerEvent& event) override;
    void Selected(UIEvent& event) override;
    void Deselected(UIEvent& event) override;
    void Submitted(UIEvent& event) override;
    void UpdatedWhileSelected(UIEvent& event) override;

    void Enabled() override;
    void Disabled() override;
    void LateUpdate(float dt) override;

protected:
    /// Editing begins with this frame's late update.
    bool m_BeginsLater = false;

private:
    class Marks;

    void SetText(const std::string& text, bool raise);
    bool Accepts(std::u16string_view text, int place, char32_t letter) const;
    void ShowText();
    void ShowCaret();
    void DrawMarks(const UIPainter& painter, const Rect& area);
    int Step(int from, bool forward, bool wholeWord) const;
    bool RunsToTheLeft() const;
    int PlaceAt(const PointerEvent& event);
    void HandleKeys();
    void HandleShortcuts();
    bool IsDue(Key key);
    void FollowKeyboard();

    std::string m_Text;
    Ref<Label> m_TextLabel;
    Ref<Label> m_Placeholder;
    FieldContent m_Content = FieldContent::Standard;
    int m_Limit = 0;
    bool m_Multiline = false;
    bool m_ReadOnly = false;
    Color m_CaretColor{0.2f, 0.2f, 0.2f, 1};
    Color m_SelectionColor{0.45f, 0.7f, 1, 0.45f};
    float m_CaretWidth = 4;
    Calls<std::string> m_OnChange, m_OnSubmit, m_OnEnd;

    Validator m_Validator;
    std::string m_Before; ///< what stood there when editing began
    int m_Caret = 0, m_Anchor = 0;
    bool m_IsEditing = false;
    bool m_HasPlace = false; ///< a pointer chose where the caret stands
    double m_CaretSince = 0;
    bool m_IsCaretSeen = false;
    Key m_Repeating = Key::None;
    double m_NextRepeat = 0;
    float m_Shift = 0; ///< how far a long text is moved to the left
    Ref<Graphic> m_Marks;
    std::shared_ptr<IKeyboardSession> m_Keyboard;
};

}
