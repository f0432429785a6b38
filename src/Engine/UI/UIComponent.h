#pragma once
#include "Engine/UI/UIRect.h"

namespace Engine {

/// The room that something asks for along one axis. What it does not care about is below 0.
struct LayoutSize {
    float min = -1;
    float preferred = -1;
    float flexible = -1; ///< its share of the room that is left over
};

/// The base of everything that belongs to a rectangle of the user interface. Who overrides Enabled or
/// Disabled calls them here, too.
class UIComponent : public Component {
public:
    static void Describe(TypeBuilder<UIComponent>& type);

    UIRect& GetRect() const;

    /// The rectangle's size has changed.
    virtual void Resized() {}
    /// A group around it lets it be used now, or no longer.
    virtual void InteractableChanged() {}

    // Layout. Axis 0 is the width, 1 the height; all widths are settled before the heights are asked for.
    virtual LayoutSize SizeOn(int) const { return {}; }
    virtual int LayoutPriority() const { return 0; } ///< the higher one decides
    virtual void Measure(int) {}                     ///< children first
    virtual void Arrange(int) {}                     ///< parents first
    /// It places the rectangles of its children, or its own.
    virtual bool ArrangesChildren() const { return false; }
    virtual bool ArrangesItself() const { return false; }
    /// Layout groups leave this rectangle alone.
    virtual bool IgnoresLayout() const { return false; }

    void Enabled() override;
    void Disabled() override;

protected:
    /// To be called after a change that needs another layout.
    void NeedsLayout();

private:
    friend class UIRect;

    mutable UIRect* m_Rect =
        nullptr; ///< stays usable as long as the component, also when both were destroyed
};

}
