#pragma once
#include "Engine/Render/DrawList2D.h"
#include "Engine/Render/Lens.h"
#include "Engine/UI/UIComponent.h"
#include <limits>

namespace Engine {

class Camera;
class Graphic;
class Mask;
class Outline;
class UIGroup;
class UIRaycaster;

/// A surface that shows rectangles: over the screen, where the world's units are its pixels with the origin
/// at the lower left; or in front of a camera, at a distance, where things of the world may cover it.
///
/// A canvas below another one is drawn in its place there, unless it has an order of its own: then it stands
/// behind or before everything else by that, and masks around it don't cut it.
class Canvas : public UIComponent {
public:
    static void Describe(TypeBuilder<Canvas>& type);

    int Order() const { return m_Order; }
    void SetOrder(int order); ///< a nested canvas gets an order of its own by that
    bool HasOwnOrder() const { return m_HasOwnOrder; }
    void SetOwnOrder(bool has);

    /// None: over the screen.
    Camera* GetCamera() const;
    void SetCamera(Camera* camera, float distance = 10);

    bool IsRoot() const; ///< no other canvas around it
    Canvas& Root();
    /// Pixels of the screen to a unit of this canvas.
    float Scale() const;

    /// Fits it to the screen now rather than in the frame's layout.
    void FitScreen();

    /// What it shows, filled anew if something changed. Lists of canvases in front of a camera need the
    /// matrix.
    const DrawList2D& Fill();
    const Matrix4& ListToWorld() const { return m_ListToWorld; }
    /// How often it had to be filled, to measure.
    std::size_t FillCount() const { return m_FillCount; }

    /// All enabled canvases that are drawn by themselves, from the back to the front.
    static const std::vector<Canvas*>& InOrder();

    /// Something looks different; graphics say it themselves.
    void Redraw() { m_NeedsFilling = true; }
    static void RedrawAt(const Component& part);

    /// What lies under a point of the screen, as a ray through the world.
    Ray RayAt(const Vector2& screen);
    static Ray ScreenRay(const Vector2& screen);
    /// Where a ray meets the plane of an object, in the object's own units.
    static std::optional<Vector2> Meet(const Ray& ray, const Matrix4& plane);

    void Created() override;
    void Enabled() override;
    void Disabled() override;

private:
    friend class UIRaycaster;

    /// A rectangle in the order of drawing; everything below it stands before the node at `end`.
    struct Node {
        UIRect* rect = nullptr;
        std::size_t end = 0;
        Canvas* canvas = nullptr; ///< the nearest one
        UIGroup* group = nullptr;
        Mask* mask = nullptr;
        Outline* outline = nullptr;
        std::size_t firstGraphic = 0, graphicsEnd = 0;

        bool operator==(const Node&) const = default;
    };
    /// Where a node stood when the list was filled.
    struct NodePlace {
        std::uint32_t version = 0;
        Matrix4 placed{1}; ///< from its own units to the list's
        Matrix4 toList{1}; ///< the same as it is shown
    };

    bool IsDrawnAlone() const { return IsRoot() || m_HasOwnOrder; }
    Canvas& DrawnBy(); ///< the one whose list shows it
    void FindNodes();
    void AddNodes(const Object& object, Canvas& canvas);
    void AddNode(UIRect& rect, Canvas& canvas);
    bool HasMoved();
    void NotePlaces();
    void Draw(std::size_t begin, std::size_t end, float alpha);
    void DrawNode(std::size_t index, float alpha);
    void PushMask(std::size_t index);
    void FindHits(const Canvas& canvas, const Vector2& screen, std::vector<std::size_t>& hits);

    int m_Order = 0;
    bool m_HasOwnOrder = false;
    Ref<Camera> m_Camera;
    float m_Distance = 10;

    std::vector<Node> m_Nodes;
    std::vector<Graphic*> m_Graphics;
    std::vector<NodePlace> m_Places;
    std::uint64_t m_NodesVersion = std::numeric_limits<std::uint64_t>::max();
    DrawList2D m_List;
    Matrix4 m_ListToWorld{1};
    Matrix4 m_WorldToList{1};
    float m_Scale = 1;      ///< when the list was filled
    float m_OuterAlpha = 1; ///< of the groups around a nested canvas
    bool m_NeedsFilling = true;
    std::size_t m_FillCount = 0;
};

/// Gives a canvas units of its own: those of a screen of the reference size, so that a layout fits every
/// screen. Only the outermost canvas takes notice.
class ScreenScaler : public UIComponent {
public:
    static void Describe(TypeBuilder<ScreenScaler>& type);

    const Vector2& Reference() const { return m_Reference; }
    void SetReference(const Vector2& size) { m_Reference = size; }
    /// 0 keeps the reference's width, 1 its height; what lies between mixes both.
    float Match() const { return m_Match; }
    void SetMatch(float match) { m_Match = match; }

    /// Pixels to a unit on a screen of this size.
    float ScaleFor(const Vector2& screen) const;

private:
    Vector2 m_Reference{3840, 2160};
    float m_Match = 0;
};

}
