#pragma once
#include "Engine/Render/View.h"
#include <functional>
#include <string>

namespace Engine {

class Camera;

/// Brings the scenes and what lies over them to the screen, once a frame. Without a display it does nothing.
class Drawing {
public:
    /// Becomes a part of the frame.
    static void Start();

    /// Adds lists that stand in the world, such as particles, whenever a camera draws it.
    using AddLists = std::function<void(const Camera& camera, std::vector<DrawListItem>& lists)>;
    static void AddToWorld(std::string name, AddLists add);

    /// Draws over what the cameras show: the screens of the user interface. Lower orders are drawn first.
    using DrawOver = std::function<void(RenderTexture& screen)>;
    static void AddOverlay(std::string name, int order, DrawOver draw);
    static void Remove(const std::string& name);

    /// All cameras, then the overlays, into the display's target.
    static void DrawFrame();

private:
    friend class Camera;
    static void Draw(Camera& camera);
    static DrawWorld Gather(const Camera& camera);
};

}
