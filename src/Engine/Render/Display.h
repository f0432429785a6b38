#pragma once
#include "Engine/Render/Image.h"
#include <memory>
#include <string>

struct SDL_Window;

namespace Engine {

class RenderTexture;

/// The window, or what stands in for it. Without one everything above works the same and shows nothing.
namespace Display {

struct Options {
    std::string title = "Varnley 2";
    Vector2Int size{1280, 720};
    bool fullscreen = false;
    bool hidden = false;
    bool waitForScreen = true; ///< no more frames than the screen shows
};

/// Opens the window. False, with a log line, where there is none to be had; then nothing is drawn and the
/// size stays as given.
bool Open(const Options& options);
/// At the program's end, for good: the pictures and meshes that the graphics card held are gone with it.
void Close();
bool IsOpen();

/// Width and height in pixels.
Vector2Int Size();
/// Sets the size where there is no display, and asks the window for it where there is one.
void SetSize(Vector2Int size);

/// What screens and cameras without a target are drawn into.
const std::shared_ptr<RenderTexture>& Target();
/// Shows what was drawn.
void Present();
/// Waits until everything was really drawn, to measure how long it takes.
void Finish();
/// The picture that was drawn last.
Image Capture();

SDL_Window* Window();

}

}
