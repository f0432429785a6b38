/*
 * Keeps a canvas fitted to its screen or camera, flattens the tree of rectangles below it into
 * m_Nodes, paints them into a draw list and finds what lies under a point. Fill() first brings the
 * nodes up to date, then compares places, and repaints only if something changed. Nodes stand
 * parents first, each with the end of its subtree, and Draw, NotePlaces and FindHits rely on that
 * to skip or close a branch. The root holds the matrices between world and list, which nested
 * canvases copy from it.
 */
#include "Engine/UI/Canvas.h"
#include "Engine/Core/Types.h"
#include "Engine/Render/Camera.h"
#include "Engine/Render/Display.h"
#include "Engine/Render/Roster.h"
#include "Engine/Scene/Object.h"
#include "Engine/UI/Graphic.h"
#include "Engine/UI/UIGroup.h"
#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>
#include <utility>

namespace Engine {

namespace {

std::uint64_t TreeVersion() {
    // Both counters go into one number, the tree's above the order's, so that one comparison
    // notices a change of either.
    return (std::uint64_t(UIRect::TreeVersion()) << 32) + Object::OrderVersion();
}

}

void Canvas::Describe(TypeBuilder<Canvas>& type) {
    type.Base<UIComponent>()
        .Field("order", &Canvas::m_Order)
        .Field("hasOwnOrder", &Canvas::m_HasOwnOrder)
        .Field("camera", &Canvas::m_Camera)
        .Field("distance", &Canvas::m_Distance);
}

void Canvas::Created() {
    // A canvas that is created switched off hides its rectangle until Enabled() runs.
    GetRect().m_HidesAll = !IsEnabled();
}

void Canvas::Enabled() {
    GetRect().m_HidesAll = false;
    UIComponent::Enabled();
    Roster<Canvas>::Join(*this);
    m_NeedsFilling = true;
    if (IsRoot()) FitScreen();
}

void Canvas::Disabled() {
    Roster<Canvas>::Leave(*this);
    // Hides only if the canvas itself is switched off, not if merely its object is inactive. The
    // rectangle may already be gone.
    if (UIRect* rect = GetObject().Get<UIRect>()) rect->m_HidesAll = !IsEnabled();
    UIComponent::Disabled();
}

void Canvas::SetOrder(int order) {
    m_Order = order;
    // A nested canvas needs an order of its own for the number to have an effect, so setting one
    // turns that on.
    SetOwnOrder(m_HasOwnOrder || !IsRoot());
}
void Canvas::SetOwnOrder(bool has) {
    m_HasOwnOrder = has;
    ++UIRect::s_TreeVersion;
}

Camera* Canvas::GetCamera() const {
    return m_Camera.Get();
}
void Canvas::SetCamera(Camera* camera, float distance) {
    m_Camera = camera;
    m_Distance = distance;
    // InOrder() sorts by whether the root has a camera, so its list must be made anew.
    ++UIRect::s_TreeVersion;
    if (IsRoot() && IsActiveAndEnabled()) FitScreen();
}

bool Canvas::IsRoot() const {
    const Object* parent = GetObject().Parent();
    return !parent || !parent->GetInParents<Canvas>();
}

Canvas& Canvas::Root() {
    Canvas* root = this;
    while (const Object* parent = root->GetObject().Parent()) {
        Canvas* outer = parent->GetInParents<Canvas>();
        if (!outer) break;
        root = outer;
    }
    return *root;
}

Canvas& Canvas::DrawnBy() {
    Canvas* canvas = this;
    // Goes to the parent without a check for null, so IsDrawnAlone must hold for every root.
    while (!canvas->IsDrawnAlone())
        canvas = canvas->GetObject().Parent()->GetInParents<Canvas>();
    return *canvas;
}

float Canvas::Scale() const {
    // Root() isn't const, but the canvas is only read here.
    const Canvas& root = const_cast<Canvas*>(this)->Root();
    const ScreenScaler* scaler = root.Get<ScreenScaler>();
    const Camera* camera = root.GetCamera();
    const Rect screen = camera ? camera->GetLens().PixelRect()
                               : Rect{0, 0, float(Display::Size().x), float(Display::Size().y)};
    return scaler && scaler->IsEnabled() ? scaler->ScaleFor({screen.width, screen.height}) : 1;
}

void Canvas::FitScreen() {
    Object& object = GetObject();
    UIRect& rect = GetRect();
    const float scale = Scale();
    const auto moveTo = [&](const Vector3& position) {
        // Writes only a value that differs, so that fitting a canvas that already fits changes
        // nothing.
        if (object.Position() != position) object.SetPosition(position);
    };
    const auto scaleTo = [&](float times) {
        if (object.LocalScale() != Vector3(times)) object.SetLocalScale(Vector3(times));
    };
    const Camera* camera = GetCamera();
    if (!camera) {
        const Vector2 screen(Display::Size());
        // Without a camera, a world unit is a pixel. A screen of 1920 by 1080 at scale 2 makes a
        // rectangle of 960 by 540, enlarged twice, and a pivot in the middle stands at (960, 540).
        // List and world are then the same.
        scaleTo(scale);
        rect.SetSize(screen / scale);
        moveTo({screen.x * rect.Pivot().x, screen.y * rect.Pivot().y, 0});
        if (m_ListToWorld != Matrix4(1)) m_ListToWorld = m_WorldToList = Matrix4(1);
        return;
    }
    const Lens lens = camera->GetLens();
    const Rect screen = lens.PixelRect();
    const auto at = [&](float x, float y) {
        return lens.ScreenToWorld({screen.x + screen.width * x, screen.y + screen.height * y, m_Distance});
    };
    // The height of the view at this distance, divided by its pixels: 10 units over 1000 pixels
    // give 0.01, and a canvas of scale 2 is then scaled by 0.02.
    const float unitsPerPixel = glm::length(at(0.5f, 1) - at(0.5f, 0)) / screen.height;
    scaleTo(scale * unitsPerPixel);
    rect.SetSize(Vector2(screen.width, screen.height) / scale);
    if (object.Rotation() != lens.rotation) object.SetRotation(lens.rotation);
    moveTo(at(rect.Pivot().x, rect.Pivot().y));
    // Needs the size, rotation and position set above. Dividing the scale out again leaves a list
    // unit as large as a pixel, counted from the pivot.
    m_ListToWorld = glm::scale(object.WorldMatrix(), Vector3(1 / scale));
    m_WorldToList = glm::inverse(m_ListToWorld);
}

const std::vector<Canvas*>& Canvas::InOrder() {
    static std::vector<Canvas*> ordered;
    // The highest value stands for no version yet, so that the first call sorts.
    static std::uint64_t version = std::numeric_limits<std::uint64_t>::max();
    const std::uint64_t now = TreeVersion();
    if (version == now) return ordered;
    version = now;
    ordered.clear();
    // Those of cameras lie behind the screens. Parents were enabled before their children, and so come first.
    const auto place = [](Canvas* canvas) {
        return std::pair(canvas->Root().GetCamera() == nullptr, canvas->m_Order);
    };
    for (Canvas* canvas : Roster<Canvas>::All()) {
        if (canvas->IsDestroyed() || !canvas->IsDrawnAlone()) continue;
        // Goes in behind its equals, so that canvases of the same order keep the roster's order.
        ordered.insert(std::ranges::upper_bound(ordered, place(canvas), {}, place), canvas);
    }
    return ordered;
}

void Canvas::RedrawAt(const Component& part) {
    // A nested canvas without its own order is painted into an outer one's list, so that outer one
    // has to redraw.
    if (Canvas* canvas = part.GetInParents<Canvas>()) canvas->DrawnBy().Redraw();
}

void Canvas::FindNodes() {
    const std::uint64_t now = TreeVersion();
    if (m_NodesVersion == now) return;
    m_NodesVersion = now;
    // Hold the previous lists for the comparison below, and their memory is used again. All
    // canvases share them, so this must not run twice at once. After the swap the members hold
    // what an earlier call left, hence the clearing.
    static std::vector<Node> oldNodes;
    static std::vector<Graphic*> oldGraphics;
    oldNodes.swap(m_Nodes);
    oldGraphics.swap(m_Graphics);
    m_Nodes.clear();
    m_Graphics.clear();
    AddNode(GetRect(), *this);
    for (Graphic* graphic : m_Graphics) {
        // A graphic that came from another canvas needs painting here even if the lists look the
        // same.
        m_NeedsFilling |= graphic->m_DrawnBy != this;
        graphic->m_DrawnBy = this;
    }
    // The version also rises for changes elsewhere; equal lists then save the repainting.
    m_NeedsFilling |= m_Nodes != oldNodes || m_Graphics != oldGraphics;
}

void Canvas::AddNode(UIRect& rect, Canvas& canvas) {
    // An index and not a reference, because adding the children can move the vector's memory. For
    // a root with children A and C, and B below A, the order is root, A, B, C with the ends 4, 3,
    // 3, 4.
    const std::size_t index = m_Nodes.size();
    Node node;
    node.rect = &rect;
    node.canvas = &canvas;
    node.firstGraphic = m_Graphics.size();
    for (UIComponent* part : rect.Parts()) {
        if (part->IsDestroyed()) continue;
        if (auto* graphic = dynamic_cast<Graphic*>(part)) {
            m_Graphics.push_back(graphic);
        } else if (auto* group = dynamic_cast<UIGroup*>(part)) {
            node.group = group;
        } else if (auto* mask = dynamic_cast<Mask*>(part)) {
            node.mask = mask;
        } else if (auto* outline = dynamic_cast<Outline*>(part)) {
            node.outline = outline;
        }
    }
    node.graphicsEnd = m_Graphics.size();
    m_Nodes.push_back(node);
    // Only after the node's own graphics, which must lie side by side in m_Graphics.
    AddNodes(rect.GetObject(), canvas);
    m_Nodes[index].end = m_Nodes.size();
}

void Canvas::AddNodes(const Object& object, Canvas& canvas) {
    for (std::size_t i = 0; i < object.ChildCount(); ++i) {
        const Object& child = *object.Child(i);
        if (!child.IsActive()) continue;
        UIRect* rect = child.Get<UIRect>();
        if (!rect) {
            AddNodes(child, canvas); // an object that only holds others
            continue;
        }
        if (rect->m_HidesAll) continue;
        Canvas* nested = child.Get<Canvas>();
        // It paints itself, with everything below it.
        if (nested && nested->m_HasOwnOrder) continue;
        // Each node remembers its innermost canvas, by which FindHits() chooses.
        AddNode(*rect, nested ? *nested : canvas);
    }
}

/// Whether anything stands elsewhere on the canvas than the list shows.
bool Canvas::HasMoved() {
    if (m_Places.size() != m_Nodes.size()) return true;
    for (std::size_t i = 0; i < m_Nodes.size(); ++i) {
        const Object& object = m_Nodes[i].rect->GetObject();
        NodePlace& place = m_Places[i];
        const std::uint32_t version = object.PlacementVersion();
        if (version == place.version) continue;
        // A canvas moves with its camera; what counts is the place on it.
        const Matrix4 placed = m_WorldToList * object.WorldMatrix();
        for (int column = 0; column < 4; ++column) {
            // The last column is the position, in list units; the others are the axes, where small
            // differences show more.
            const float tolerance = column == 3 ? 0.01f : 1e-5f;
            for (int row = 0; row < 4; ++row) {
                if (std::abs(placed[column][row] - place.placed[column][row]) > tolerance) return true;
            }
        }
        // Only the version is renewed, while the matrix stays that of the last filling. So slow
        // movement adds up: of steps of 0.004, the third exceeds 0.01.
        place.version = version;
    }
    return false;
}

void Canvas::NotePlaces() {
    m_Places.resize(m_Nodes.size());
    struct Around {
        std::size_t end;
        Matrix4 shown;
    };
    std::vector<Around> around; // those that are shown in another size or a little beside their place
    for (std::size_t i = 0; i < m_Nodes.size(); ++i) {
        const UIRect& rect = *m_Nodes[i].rect;
        rect.Follow();
        NodePlace& place = m_Places[i];
        place.version = rect.GetObject().PlacementVersion();
        // placed stays free of the shown scale and the rounding, so that HasMoved() compares true
        // places.
        place.placed = place.toList = m_WorldToList * rect.GetObject().WorldMatrix();
        // A stack of the branches that node i lies in; those that end before it are dropped.
        while (!around.empty() && around.back().end <= i)
            around.pop_back();
        if (rect.m_ShownScale != 1 || rect.m_IsShownOnPixels) {
            Matrix4 shown = around.empty() ? Matrix4(1) : around.back().shown;
            const Vector3 middle(place.placed * Vector4(rect.LocalRect().Center(), 0, 1));
            // Scales around the rectangle's middle, on top of what its ancestors do: with 1.1 and
            // a middle at 100, an edge at 90 comes to 89.
            shown = glm::translate(
                glm::scale(glm::translate(shown, middle), Vector3(rect.m_ShownScale)), -middle);
            if (rect.m_IsShownOnPixels) {
                const Vector2 at(shown * place.placed[3]);
                // Shifts the whole branch by the same fraction: an origin at 10.4 moves by -0.4,
                // and its children move with it.
                shown = glm::translate(Matrix4(1), Vector3(glm::round(at) - at, 0)) * shown;
            }
            around.push_back({m_Nodes[i].end, shown});
        }
        if (!around.empty()) place.toList = around.back().shown * place.placed;
    }
}

const DrawList2D& Canvas::Fill() {
    FindNodes();
    if (!IsRoot()) {
        const Canvas& root = Root();
        m_ListToWorld = root.m_ListToWorld;
        m_WorldToList = root.m_WorldToList;
        // Groups above a nested canvas aren't among its nodes, so their alpha is fetched here, and
        // a change of it calls for repainting.
        const float alpha = UIGroup::AlphaAt(*GetObject().Parent());
        m_NeedsFilling |= alpha != m_OuterAlpha;
        m_OuterAlpha = alpha;
    }
    if (!m_NeedsFilling && !HasMoved()) return m_List;
    m_NeedsFilling = false;
    ++m_FillCount;
    // Draw() reads the places, so they must be noted before.
    NotePlaces();
    m_Scale = Scale();
    m_List.Clear();
    Draw(0, m_Nodes.size(), m_OuterAlpha);
    return m_List;
}

void Canvas::Draw(std::size_t begin, std::size_t end, float alpha) {
    // Steps from sibling to sibling, as each end lies behind the whole branch; the call below
    // paints the children.
    for (std::size_t i = begin; i < end; i = m_Nodes[i].end) {
        const Node& node = m_Nodes[i];
        if (node.rect->IsDestroyed()) continue;
        float inside = alpha;
        // A group of 0.5 inside one of 0.5 gives 0.25, or 0.5 if it ignores its parents.
        if (node.group) inside = node.group->Alpha() * (node.group->IgnoresParents() ? 1 : alpha);
        if (node.mask) PushMask(i);
        if (inside > 0) DrawNode(i, inside);
        // Goes on even at alpha 0, since a group further down may ignore its parents.
        Draw(i + 1, node.end, inside);
        // Only after the children, which the mask cuts too.
        if (node.mask) m_List.PopClip();
    }
}

void Canvas::DrawNode(std::size_t index, float alpha) {
    const Node& node = m_Nodes[index];
    const Matrix4& toList = m_Places[index].toList;
    UIPainter painter{m_List, toList};
    painter.pixelsPerUnit = glm::length(Vector3(toList[0]));
    painter.restingScale = m_Scale;
    painter.alpha = alpha;
    constexpr float straight = 1e-4f;
    // Upright means neither mirrored nor turned, with the axes off by less than a ten-thousandth
    // of their length.
    painter.isUpright = toList[0].x > 0 && toList[1].y > 0 &&
        std::abs(toList[0].y) < straight * toList[0].x && std::abs(toList[1].x) < straight * toList[1].y &&
        std::abs(toList[0].z) < straight * toList[0].x && std::abs(toList[1].z) < straight * toList[1].y;
    for (std::size_t i = node.firstGraphic; i < node.graphicsEnd; ++i) {
        Graphic& graphic = *m_Graphics[i];
        if (graphic.IsDestroyed()) continue;
        // Comes first, so that it lies beneath the graphic.
        if (node.outline && !node.outline->IsDestroyed()) node.outline->Draw(graphic, painter);
        if (graphic.ShownColor().a > 0) graphic.Draw(painter);
    }
}

/// Follows its rectangle as far as that lies flat on the canvas.
void Canvas::PushMask(std::size_t index) {
    const Rect rect = m_Nodes[index].rect->LocalRect();
    const Matrix4& toList = m_Places[index].toList;
    const Vector2 center(toList * Vector4(rect.Center(), 0, 1)), right(toList[0]), up(toList[1]);
    const float scale = glm::length(right);
    const Vector2 size = Vector2(rect.width * scale, rect.height * glm::length(up));
    // A tiny slant counts as straight and gets the exact axis. Otherwise the clip gets the
    // unturned rectangle around its center, and its direction as a unit vector.
    const bool isTurned = std::abs(right.y) > 1e-3f * scale;
    m_List.PushClip({center.x - size.x / 2, center.y - size.y / 2, size.x, size.y},
        m_Nodes[index].mask->Radius() * scale, isTurned ? right / scale : Vector2(1, 0));
}

Ray Canvas::ScreenRay(const Vector2& screen) {
    // Without a camera, pixels are world units, so the ray starts far in front of the point and
    // runs straight along z.
    return {{screen, -1e4f}, {0, 0, 1}};
}

Ray Canvas::RayAt(const Vector2& screen) {
    const Camera* camera = Root().GetCamera();
    return camera ? camera->ScreenToRay(screen) : ScreenRay(screen);
}

// Gives the point in the plane's own units, or nothing if the ray misses it. The axes must stand
// at right angles.
std::optional<Vector2> Canvas::Meet(const Ray& ray, const Matrix4& plane) {
    const Vector3 right(plane[0]), up(plane[1]);
    const Vector3 normal = glm::cross(right, up);
    const float slope = glm::dot(normal, ray.direction);
    // Catches rays along the plane, and also planes whose scale is 0, where both sides are 0.
    if (std::abs(slope) <= 1e-6f * glm::length(normal)) return {};
    const float distance = glm::dot(normal, Vector3(plane[3]) - ray.origin) / slope;
    if (distance < 0) return {};
    const Vector3 at = ray.origin + ray.direction * distance - Vector3(plane[3]);
    // Divides by the squared length: with an axis 2 long, a point 6 away gives 12 / 4 = 3.
    return Vector2(glm::dot(at, right) / glm::dot(right, right), glm::dot(at, up) / glm::dot(up, up));
}

// Appends indexes into m_Nodes in the order of painting, so the last hit lies on top. They hold
// until the nodes are found anew.
void Canvas::FindHits(const Canvas& canvas, const Vector2& screen, std::vector<std::size_t>& hits) {
    FindNodes();
    const Ray ray = RayAt(screen);
    struct Around {
        std::size_t end;
        bool catches;
    };
    // The first entry spans all nodes and is never dropped, so the stack is never empty below.
    std::vector<Around> around{{m_Nodes.size(), IsRoot() || UIGroup::CatchesHitsAt(*GetObject().Parent())}};
    for (std::size_t i = 0; i < m_Nodes.size(); ++i) {
        const Node& node = m_Nodes[i];
        while (around.back().end <= i)
            around.pop_back();
        bool catches = around.back().catches;
        // Ignoring the parents lifts only their refusal; the group's own still counts.
        if (node.group) catches = node.group->CatchesHits() && (catches || node.group->IgnoresParents());
        if (node.group) around.push_back({node.end, catches});
        if (node.rect->IsDestroyed()) {
            // The loop's step then lands on the first node behind the branch.
            i = node.end - 1;
            continue;
        }
        const bool hasGraphics = node.firstGraphic < node.graphicsEnd;
        if (!node.mask && !hasGraphics) continue;
        const std::optional<Vector2> local = Meet(ray, node.rect->GetObject().WorldMatrix());
        const bool isInside = local && node.rect->LocalRect().Contains(*local);
        // Checked before the canvas and the groups, because a mask cuts everything below it
        // whoever asks.
        if (node.mask && !(isInside && node.mask->Shows(*local))) {
            i = node.end - 1; // cut off, with everything below
            continue;
        }
        if (!isInside || !catches || node.canvas != &canvas) continue;
        for (std::size_t g = node.firstGraphic; g < node.graphicsEnd; ++g) {
            const Graphic& graphic = *m_Graphics[g];
            if (graphic.IsDestroyed() || !graphic.CatchesHits() || !graphic.IsHit(*local)) continue;
            hits.push_back(i);
            // A node counts once, however many of its graphics are hit.
            break;
        }
    }
}

void ScreenScaler::Describe(TypeBuilder<ScreenScaler>& type) {
    type.Base<UIComponent>()
        .Field("reference", &ScreenScaler::m_Reference)
        .Field("match", &ScreenScaler::m_Match);
}

float ScreenScaler::ScaleFor(const Vector2& screen) const {
    const Vector2 times = screen / m_Reference;
    // Written this way round, it also catches the not-a-number that 0 / 0 gives.
    if (!(times.x > 0 && times.y > 0)) return 1;
    // Mixes the factors by their logarithms, so that twice as wide and half as high cancel out at
    // a match of 0.5. Factors of 2 and 1 give about 1.41 there; a match of 0 follows the width
    // alone, 1 the height.
    return std::exp2(std::log2(times.x) * (1 - m_Match) + std::log2(times.y) * m_Match);
}

}
