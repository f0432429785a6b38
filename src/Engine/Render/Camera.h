#pragma once
#include "Engine/Render/RenderTexture.h"
#include "Engine/Render/View.h"
#include "Engine/Scene/Component.h"

namespace Engine {

/// Shows the world from where its object stands, looking along its forward direction. Screen points are
/// pixels from the lower left corner; z is the distance in front of the camera. They are right without a
/// display, too.
class Camera : public Component {
public:
    static void Describe(TypeBuilder<Camera>& type);

    /// The enabled camera that draws first on the screen; none where there is none.
    static Camera* Main();

    float fieldOfView = 60; ///< from bottom to top, in degrees
    bool flat = false;      ///< without perspective
    float flatSize = 5;     ///< half the height that a flat camera sees
    float nearest = 0.3f;
    float farthest = 1000;
    Rect viewport{0, 0, 1, 1}; ///< the part of the target that it fills
    std::uint32_t layers = 0xffffffff;
    int order = 0; ///< lower ones draw first
    Clearing clearing = Clearing::Sky;
    Color background{0, 0, 0, 0};
    bool smoothEdges = true;
    std::shared_ptr<RenderTexture> target; ///< none: the screen

    Lens GetLens() const;
    Vector3 WorldToScreen(const Vector3& world) const { return GetLens().WorldToScreen(world); }
    Vector3 ScreenToWorld(const Vector3& screen) const { return GetLens().ScreenToWorld(screen); }
    Vector3 WorldToViewport(const Vector3& world) const { return GetLens().WorldToViewport(world); }
    Vector3 ViewportToWorld(const Vector3& viewport) const { return GetLens().ViewportToWorld(viewport); }
    Ray ScreenToRay(const Vector2& screen) const { return GetLens().ScreenToRay(screen); }

    /// Draws now instead of waiting for the frame's drawing. A camera that is switched off can do that, too.
    void Render();

    void Enabled() override;
    void Disabled() override;

private:
    friend class Drawing;

    View m_View;
};

}
