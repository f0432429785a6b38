/*
 * Makes the interface's components known and hooks layout and drawing into the frame. Each canvas
 * is drawn in one of two ways, decided by the camera of its root: with a camera it becomes an item
 * among what that camera draws, without one it is drawn straight onto the screen. Both ways walk
 * the canvases in the same order.
 */
#include "Engine/UI/UI.h"
#include "Engine/Core/Types.h"
#include "Engine/Render/Camera.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Scene/Frame.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/DropDown.h"
#include "Engine/UI/InputField.h"
#include "Engine/UI/Layout.h"
#include "Engine/UI/LayoutGroups.h"
#include "Engine/UI/PointerModule.h"
#include "Engine/UI/SafeArea.h"
#include "Engine/UI/ScrollView.h"
#include "Engine/UI/UIGroup.h"

namespace Engine::UI {

namespace {

constexpr int OverWorld = 0;           ///< among what is drawn over the cameras' pictures
constexpr int AfterTransparent = 3500; ///< among what cameras draw

void FitCanvases() {
    const std::vector<Canvas*> canvases = Canvas::InOrder(); // resizing may change it
    for (Canvas* canvas : canvases) {
        if (canvas->IsRoot()) canvas->FitScreen();
    }
}

void AddToWorld(const Camera& camera, std::vector<DrawListItem>& lists) {
    int order = AfterTransparent;
    for (Canvas* canvas : Canvas::InOrder()) {
        // The root decides, so nested canvases go to the same camera as the one around them.
        if (canvas->Root().GetCamera() != &camera) continue;
        DrawListItem item;
        item.list = &canvas->Fill();
        item.world = canvas->ListToWorld();
        // Counts only this camera's canvases: they get 3500, 3501 and so on, which keeps their
        // order among each other.
        item.order = order++;
        item.layer = static_cast<std::uint8_t>(canvas->GetObject().Layer());
        lists.push_back(item);
    }
}

void DrawOver(RenderTexture& screen) {
    for (Canvas* canvas : Canvas::InOrder()) {
        if (canvas->Root().GetCamera()) continue;
        const DrawList2D& list = canvas->Fill();
        if (!list.IsEmpty()) list.DrawTo(screen);
    }
}

}

void RegisterTypes() {
    Types::Register<UIRect, Canvas, ScreenScaler, UIGroup, Mask, Outline, Picture, RawPicture, Label>();
    Types::Register<RowLayout, ColumnLayout, GridLayout, LayoutItem, FitContent, SafeArea>();
    Types::Register<Selectable, Button, ToggleGroup, Toggle, Slider, Scrollbar, ScrollView, DropDown,
        InputField>();
    Types::Register<EventSystem, StandardInput, UIRaycaster>();
}

void Start() {
    Frame::Add(FrameStage::Layout, "UI", [](float) {
        // Root canvases get their size first, so that the layouts rebuilt next work with this
        // frame's screen.
        FitCanvases();
        Layout::RebuildDirty();
    });
    Drawing::AddToWorld("UI", AddToWorld);
    Drawing::AddOverlay("UI", OverWorld, DrawOver);
}

}
