/*
 * Opens one SDL window with an OpenGL context and shows on it the picture held by a shared render
 * texture. Open chooses a video driver and a context kind, starts Gpu and reads the real size;
 * Present copies the texture from Target to the window and swaps. The state is shared by the whole
 * file, and the context pointer doubles as the sign of being open. After Close, Open refuses for
 * the rest of the run.
 */
#include "Engine/Render/Display.h"
#include "Engine/Core/Log.h"
#include "Engine/Render/Gpu.h"
#include "Engine/Render/RenderTexture.h"
#include <SDL.h>
#include <algorithm>
#include <cstdlib>
#include <epoxy/gl.h>
#include <string_view>
#include <thread>

namespace Engine::Display {

namespace {

SDL_Window* s_Window = nullptr;
SDL_GLContext s_Context = nullptr;
bool s_Offscreen = false;
bool s_WasClosed = false;
Vector2Int s_Size{1280, 720};

/// Desktop OpenGL first; a device without it has OpenGL ES.
bool MakeContext(const Options& options) {
    const struct {
        int profile, major, minor;
    } kinds[] = {{SDL_GL_CONTEXT_PROFILE_CORE, 3, 3}, {SDL_GL_CONTEXT_PROFILE_ES, 3, 0}};
    Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    if (options.fullscreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
    if (options.hidden) flags |= SDL_WINDOW_HIDDEN;
    for (const auto& kind : kinds) {
        // SDL reads these attributes when it makes the window and the context, so they are set
        // before both, and a failed kind takes its window with it.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, kind.profile);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, kind.major);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, kind.minor);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0); // everything is drawn elsewhere and copied here
        s_Window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
            options.size.x, options.size.y, flags);
        if (!s_Window) continue;
        s_Context = SDL_GL_CreateContext(s_Window);
        if (s_Context) return true;
        SDL_DestroyWindow(s_Window);
        s_Window = nullptr;
    }
    return false;
}

/// A hidden window needs no display at all where that can be had; drawing is the same.
bool OpenWindow(const Options& options) {
    // Offscreen is tried for hidden windows only, then SDL's own choice. The driver is picked when
    // the video subsystem starts, so a failed context shuts that down before the next try.
    for (const bool offscreen : {true, false}) {
        if (offscreen && !options.hidden) continue;
        if (offscreen)
            SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_DEFAULT);
        else
            SDL_ResetHint(SDL_HINT_VIDEODRIVER);
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) continue;
        if (MakeContext(options)) return true;
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    return false;
}

void ReadSize() {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(s_Window, &width, &height);
    // A size of zero leaves the last one in place.
    if (width > 0 && height > 0) s_Size = {width, height};
}

}

bool Open(const Options& options) {
    if (IsOpen()) return true;
    // Set before anything can fail, so that Size and Target follow the wanted size without a
    // window too.
    s_Size = options.size;
    if (s_WasClosed) {
        LogWarning("The display was closed for good, so nothing is drawn");
        return false;
    }
    // Where the processor draws, this thread needs a core of its own to prepare what the others fill.
    const std::string drawers =
        std::to_string(std::max(1, static_cast<int>(std::thread::hardware_concurrency()) - 1));
    // A value already in the environment stays. Eight hardware threads give 7; an unknown count of
    // 0 gives -1, which the maximum lifts to 1.
    setenv("LP_NUM_THREADS", drawers.c_str(), 0);
    if (!OpenWindow(options)) {
        LogWarning(std::string("No display, so nothing is drawn: ") + SDL_GetError());
        return false;
    }
    const char* driver = SDL_GetCurrentVideoDriver();
    s_Offscreen = driver && std::string_view(driver) == "offscreen";
    SDL_GL_SetSwapInterval(options.waitForScreen && !s_Offscreen ? 1 : 0);
    Gpu::Start();
    ReadSize();
    return true;
}

void Close() {
    if (!IsOpen()) return;
    // Comes first, while the context still exists.
    Gpu::Stop();
    SDL_GL_DeleteContext(s_Context);
    SDL_DestroyWindow(s_Window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    s_Context = nullptr;
    s_Window = nullptr;
    s_WasClosed = true;
}

bool IsOpen() {
    return s_Context != nullptr;
}
Vector2Int Size() {
    return s_Size;
}
SDL_Window* Window() {
    return s_Window;
}

void SetSize(Vector2Int size) {
    s_Size = {std::max(size.x, 1), std::max(size.y, 1)};
    if (!IsOpen()) return;
    SDL_SetWindowSize(s_Window, s_Size.x, s_Size.y);
    // The system may grant another size, and dense screens have more pixels than window units, so
    // the real one is read back.
    if (!s_Offscreen) ReadSize();
}

const std::shared_ptr<RenderTexture>& Target() {
    // Made on first use and fitted to the current size on each call. It is never deleted, so no
    // destructor frees it at exit.
    static const auto* target = new std::shared_ptr<RenderTexture>(
        RenderTexture::Create(s_Size.x, s_Size.y, "Screen")); // outlives all who draw
    (*target)->Resize(s_Size.x, s_Size.y);
    return *target;
}

void Present() {
    if (!IsOpen()) return;
    RenderTexture& target = *Target();
    if (s_Offscreen) {
        glFlush(); // there is nobody to show it to
        return;
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Gpu::Framebuffer(target));
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    // Both sides have the same size, so pixels are copied one to one.
    glBlitFramebuffer(0, 0, target.Width(), target.Height(), 0, 0, target.Width(), target.Height(),
        GL_COLOR_BUFFER_BIT, GL_NEAREST);
    SDL_GL_SwapWindow(s_Window);
    ReadSize(); // the window may have another one now
}

void Finish() {
    if (IsOpen()) glFinish();
}

Image Capture() {
    // Whatever opacity drawing left in the target, the returned picture is opaque.
    Image image = Target()->Read();
    for (Pixel& pixel : image.Pixels())
        pixel.a = 255;
    return image;
}

}
