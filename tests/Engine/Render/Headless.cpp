/*
 * Runs the render classes with no display open: they must still accept work, keep sizes and answer
 * questions about positions, while nothing reaches a screen. Both tests skip themselves if the
 * display is open, since that state is shared by the whole process.
 */
#include "Engine/Device/Folders.h"
#include "Engine/Render/Camera.h"
#include "Engine/Render/Display.h"
#include "Engine/Render/DrawList2D.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Render/MeshRenderer.h"
#include "Engine/Render/Shapes.h"
#include "Engine/Render/WarmUp.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Object.h"
#include <gtest/gtest.h>

using namespace Engine;

TEST(Headless, EverythingWorksAndNothingIsDrawn) {
    if (Display::IsOpen()) GTEST_SKIP() << "another test opened the display";
    Drawing::Start();
    Display::SetSize({640, 360});
    auto* camera = Object::Create("camera")->Add<Camera>();
    auto* box = Object::Create("box")->Add<MeshRenderer>();
    box->SetMesh(Mesh::Create(Shapes::Box()));
    box->GetObject().SetPosition({0, 0, 5});
    EXPECT_TRUE(box->IsVisible());
    // The box is straight ahead, so it falls in the middle of 640 by 360; z is its distance from
    // the camera.
    EXPECT_EQ(camera->WorldToScreen({0, 0, 5}), Vector3(320, 180, 5));

    const auto texture = Texture::Create(Image(8, 8), {.readable = true});
    // The patch goes in at (0, 0) and is looked for in row 7, the last of the image's 8 rows.
    texture->Update(0, 0, Image(2, 2, Pixel()));
    EXPECT_EQ(texture->Readable()->At(1, 7), Pixel());
    const auto target = RenderTexture::Create(20, 10);
    camera->target = target;
    DrawList2D list;
    list.AddRect({0, 0, 20, 10}, {}, texture);
    list.DrawTo(*target);
    for (int i = 0; i < 3; ++i)
        Frame::Run();
    EXPECT_EQ(target->Read().Width(), 20);
    // With nothing to wait for, the later read is done at once.
    EXPECT_TRUE(target->ReadLater().IsDone());
    EXPECT_EQ(Display::Capture().Width(), 640);
    EXPECT_FALSE(WarmUpDrawing());
    // Drawing must leave the frame, or later tests would go on running it.
    Frame::Remove("Drawing");
    Frame::Reset();
}

TEST(Headless, PicturesAreReadWhenNeeded) {
    if (Display::IsOpen()) GTEST_SKIP() << "another test opened the display";
    const Folders::Temporary folder;
    const auto file = folder.Path() / "picture.png";
    ASSERT_TRUE(Image(30, 20, {1, 2, 3}).Save(file));
    const auto texture = Texture::Load(file, {.readable = true});
    ASSERT_TRUE(texture);
    EXPECT_EQ(texture->Size(), Vector2(30, 20));
    // The held texture is returned even though the options differ this time.
    EXPECT_EQ(Texture::Load(file), texture);
    EXPECT_EQ(texture->Readable()->At(5, 5), Pixel(1, 2, 3));
    EXPECT_FALSE(Texture::Load(folder.Path() / "nothing.png"));
}
