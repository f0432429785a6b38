#pragma once
#include "Engine/Core/Math.h"
#include "Engine/Scene/Object.h"
#include <array>
#include <optional>
#include <span>
#include <vector>

namespace Engine {

class Canvas;
class UIComponent;

/// The part of the parent that a rectangle follows, from 0 to 1 on both axes. Files name it: "Center",
/// "Left", "TopRight" and so on; "Fill"; "FillLeft", "FillCenter" and "FillRight" for the whole height there;
/// "FillTop", "FillMiddle" and "FillBottom" for the whole width. Or they give [minX, minY, maxX, maxY].
struct Anchors {
    Vector2 min{0.5f, 0.5f};
    Vector2 max{0.5f, 0.5f};
    bool operator==(const Anchors&) const = default;
};

/// Where an object of the user interface stands, and how large it is: a rectangle that follows its parent's.
///
/// The object's own position is that of the pivot, so whoever moves the object moves the rectangle, and the
/// other way round. Changes hold at once, for everything below, too.
class UIRect final : public Component {
public:
    static void Describe(TypeBuilder<UIRect>& type);

    /// The rectangle of an object, which gets one where it has none.
    static UIRect& Of(Object& object);

    const Anchors& GetAnchors() const { return m_Anchors; }
    /// Keeps position and size as numbers; the rectangle follows its new anchors.
    void SetAnchors(const Anchors& anchors);
    const Vector2& Pivot() const { return m_Pivot; } ///< from 0 to 1, from the lower left corner
    void SetPivot(const Vector2& pivot);

    /// The pivot's distance from the place between the anchors.
    Vector2 Position() const;
    void SetPosition(const Vector2& position);
    /// By how much it is larger than the part between its anchors: its size where these are one point.
    const Vector2& SizeDelta() const;
    void SetSizeDelta(const Vector2& delta);

    /// The lower left corner's distance from the lower left anchor; the upper right corner's from the upper
    /// right one.
    Vector2 OffsetMin() const;
    Vector2 OffsetMax() const;
    void SetOffsetMin(const Vector2& offset);
    void SetOffsetMax(const Vector2& offset);

    /// Width and height as they are.
    const Vector2& Size() const;
    void SetSize(const Vector2& size);
    void SetWidth(float width) { SetSize({width, Size().y}); }
    void SetHeight(float height) { SetSize({Size().x, height}); }
    /// Covers its parent.
    void Fill();

    /// Shows it, and everything below, larger or smaller around its middle; nothing else changes by that.
    void SetShownScale(float scale);
    float ShownScale() const { return m_ShownScale; }
    /// Shows it, and everything below, on whole pixels only: letters and what is around them then scroll as
    /// one.
    void SetShownOnPixels(bool onPixels) { m_IsShownOnPixels = onPixels; }

    /// Around the pivot, in the object's own units.
    Rect LocalRect() const;
    /// Lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> WorldCorners() const;
    /// A point of the screen in the object's own units. None where the canvas stands in front of a camera and
    /// the point doesn't meet its plane.
    std::optional<Vector2> ScreenToLocal(const Vector2& screen) const;
    bool Contains(const Vector2& screen) const;

    UIRect* ParentRect() const; ///< none for the outermost one
    Canvas* GetCanvas() const;  ///< the nearest one upwards

    /// The enabled components that draw and arrange this rectangle, in the order in which they were enabled.
    std::span<UIComponent* const> Parts() const { return m_Parts; }
    /// The rectangles of the active children, in their order.
    std::vector<UIRect*> ActiveChildren() const;

    /// Raised whenever any rectangle or one of its parts appears or goes.
    static std::uint32_t TreeVersion() { return s_TreeVersion; }

    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Destroyed() override;

private:
    friend class Canvas;
    friend class UIComponent;

    void Follow() const; ///< takes over what others did to the object or its parent
    void CatchUp();
    void ReadMargins();
    Vector2 AnchorPoint() const; ///< in the parent's own units
    bool UpdateSize();
    void Place();
    void Changed();
    void TellResized();

    static constexpr float Unset = -1e6f; ///< becomes 100, or 0 between two anchors

    Anchors m_Anchors;
    Vector2 m_Pivot{0.5f, 0.5f};
    Vector2 m_Position{0, 0};
    Vector2 m_SizeDelta{Unset, Unset};
    std::optional<Vector4> m_Margins; ///< from a file: left, bottom, right, top, towards the inside

    Vector2 m_Size{0, 0};
    Vector2 m_Placed{0, 0}; ///< the object's position, as it was set last
    Ref<UIRect> m_Parent;
    const Object* m_ParentObject = nullptr;
    float m_ShownScale = 1;
    bool m_IsShownOnPixels = false;
    bool m_IsPlaced = false;
    bool m_HidesAll = false; ///< its canvas is switched off
    std::vector<UIComponent*> m_Parts;

    inline static std::uint32_t s_TreeVersion = 0;
};

template <>
struct CustomValue<Anchors> {
    struct Type final : ValueType {
        Type() : ValueType(Kind::Special) {}
        std::string Name() const override { return "anchors"; }
        void Write(JsonWriter& json, const void* value) const override;
        void Read(JsonReader& json, void* value) const override;
        void Copy(const void* from, void* to, const ReferenceMap*) const override {
            *static_cast<Anchors*>(to) = *static_cast<const Anchors*>(from);
        }
    };
};

}
