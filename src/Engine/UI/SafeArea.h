#pragma once
#include "Engine/Device/Device.h"
#include "Engine/UI/UIComponent.h"

namespace Engine {

/// Fits a panel to the part of the screen that nothing covers, and makes chosen elements smaller on narrow
/// screens.
class SafeArea : public UIComponent {
public:
    static void Describe(TypeBuilder<SafeArea>& type);

    /// Sets the scale of the elements for the screen as it is now; `reset` brings their full size back.
    void ScaleAdjustment(bool reset = false);
    void Refresh();

    void Created() override;
    void Update(float dt) override;

private:
    Ref<UIRect> m_Panel;
    bool m_Use = false;
    std::vector<Ref<Object>> m_ObjectsToScaleDown;
    ScreenArea m_LastSafeArea;
    Vector2 m_LastScreen{0, 0};
};

}
