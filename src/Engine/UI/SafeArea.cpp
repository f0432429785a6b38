/*
 * Anchors a panel to the device's safe area and scales chosen objects down on screens narrower
 * than 16:9. Refresh does both and remembers area and size, so repeated calls cost little; Update
 * calls it when the size changes.
 */
#include "Engine/UI/SafeArea.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Types.h"
#include <algorithm>

namespace Engine {

namespace {

constexpr float DefaultAspect = 3840.0f / 2160.0f;
constexpr float LeastScale = 0.8f;

Vector2 ScreenSize() {
    // At least 1, as both sides are used as divisors.
    return {std::max(Device::Screen().Width(), 1), std::max(Device::Screen().Height(), 1)};
}

}

void SafeArea::Describe(TypeBuilder<SafeArea>& type) {
    type.Base<UIComponent>()
        .Field("panel", &SafeArea::m_Panel)
        .Field("use", &SafeArea::m_Use)
        .Field("objectsToScaleDown", &SafeArea::m_ObjectsToScaleDown);
}

void SafeArea::Created() {
    Refresh();
}

/// A window can change its size, and a device its sides.
void SafeArea::Update(float) {
    if (ScreenSize() != m_LastScreen) Refresh();
}

void SafeArea::Refresh() {
    UIRect* const panel = m_Panel.Get();
    if (!panel) return;
    const ScreenArea area = Device::Screen().SafeArea();
    const Vector2 screen = ScreenSize();
    // The first call gets past this, because m_LastScreen starts at 0 and ScreenSize gives at
    // least 1.
    if (area == m_LastSafeArea && screen == m_LastScreen) return;
    m_LastSafeArea = area;
    m_LastScreen = screen;
    // Anchors are parts of the screen: an area from 100 to 2300 on a width of 2400 gives 0.042 to
    // 0.958.
    panel->SetAnchors(
        {Vector2(area.x, area.y) / screen, Vector2(area.x + area.width, area.y + area.height) / screen});
    LogInfo(Format("New safe area applied to {0}: x={1}, y={2}, w={3}, h={4} on full extents w={5}, h={6}",
        Name(), area.x, area.y, area.width, area.height, screen.x, screen.y));
    ScaleAdjustment();
}

void SafeArea::ScaleAdjustment(bool reset) {
    if (!m_Use) return;
    const Vector2 screen = ScreenSize();
    // 1920 x 1200 gives 1.6 / 1.778 = 0.9; 4:3 would give 0.75 and is held at 0.8, and wider
    // screens stay at 1.
    const float scale = reset ? 1 : std::clamp(screen.x / screen.y / DefaultAspect, LeastScale, 1.0f);
    for (const Ref<Object>& object : m_ObjectsToScaleDown) {
        if (object) object->SetLocalScale(Vector3(scale));
    }
}

}
