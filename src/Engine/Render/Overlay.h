#pragma once
#include "Engine/Render/DrawList2D.h"

namespace Engine {

/// Brings draw lists to the graphics card.
class Overlay {
public:
    /// Over everything, in the target's pixels.
    static void Draw(const DrawList2D& list, RenderTexture& target);
    /// Into the framebuffer that is bound, behind what is nearer there. It may be marked as sharp already by
    /// taking the opacity away from the picture.
    static void DrawInWorld(const DrawList2D& list, const Matrix4& toScreen, bool isMarked);

    static void AddEffect(const std::string& shader, const std::string& code, const std::string& uniforms);

private:
    static void Draw(const DrawList2D& list, const Matrix4& toScreen);
};

}
