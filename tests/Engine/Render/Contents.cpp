/*
 * Loads sprites, materials and meshes by name from a content folder made for each test, and checks
 * the values read and the errors logged. The fixture points the content folder at a temporary one,
 * collects error messages through a log listener, and undoes both at the end.
 */
#include "Engine/Core/Log.h"
#include "Engine/Device/Folders.h"
#include "Engine/Render/Content.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

class Contents : public testing::Test {
protected:
    Contents() : m_Before(Folders::Content()) {
        Folders::SetContent(m_Folder.Path());
        std::filesystem::create_directories(m_Folder.Path() / "ui");
        Image(30, 20, {10, 20, 30}).Save(m_Folder.Path() / "ui/panel.png");
    }
    ~Contents() override {
        Folders::SetContent(m_Before);
        RemoveLogListener(m_Listener);
    }

    void Write(const std::string& name, std::string_view text) { WriteFile(m_Folder.Path() / name, text); }

    std::vector<std::string> errors;

private:
    Folders::Temporary m_Folder;
    std::filesystem::path m_Before;
    // Declared last, so the vector it fills exists before the listener is added; the destructor
    // removes it before the vector goes away.
    int m_Listener = AddLogListener([this](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) errors.emplace_back(text);
    });
};

}

TEST_F(Contents, SpritesHaveTheirSettingsBeside) {
    const auto plain = Content::LoadSprite("ui/panel.png");
    ASSERT_TRUE(plain);
    EXPECT_EQ(plain->rect, Rect(0, 0, 30, 20));
    // Loading again while the first is held gives the same sprite, not an equal one.
    EXPECT_EQ(plain, Content::LoadSprite("ui/panel.png"));
    Image(8, 8).Save(Folders::Content() / "ui/frame.png");
    // Settings are found by the picture's name with .json in place of .png; the panel above has
    // none and takes its whole picture as rect.
    Write("ui/frame.json", R"({ "border": [1, 2, 3, 4], "pivot": [0, 1], "pixelsPerUnit": 50 })");
    const auto frame = Content::LoadSprite("ui/frame.png");
    ASSERT_TRUE(frame);
    EXPECT_EQ(frame->border, (SpriteBorder{1, 2, 3, 4}));
    EXPECT_EQ(frame->pivot, Vector2(0, 1));
    EXPECT_EQ(frame->pixelsPerUnit, 50);
    EXPECT_FALSE(Content::LoadSprite("ui/missing.png"));
}

TEST_F(Contents, MaterialsAreWrittenAsTheyAreSet) {
    Write("materials/glass.json",
        R"({ "shader": "Unlit", "surface": "Transparent", "twoSided": true, "order": 3010,
        "_Color": "#FF000080", "_SpecColor": [0, 1, 0, 1], "_Shininess": 0.5, "_MainTex": "ui/panel.png", "_Glitter": 2 })");
    const auto glass = Content::LoadMaterial("glass");
    ASSERT_TRUE(glass);
    EXPECT_EQ(glass->Name(), "glass");
    EXPECT_EQ(glass->Kind(), ShaderKind::Unlit);
    EXPECT_TRUE(glass->IsTransparent() && glass->IsTwoSided());
    EXPECT_EQ(glass->RenderOrder(), 3010);
    // The last two digits are alpha: 0x80 is 128, and 128 / 255 is about 0.502.
    EXPECT_NEAR(glass->GetColor("_Color").a, 0.5f, 0.01f);
    EXPECT_EQ(glass->GetColor("_SpecColor"), Color(0, 1, 0));
    EXPECT_EQ(glass->GetNumber("_Glitter"), 2);
    EXPECT_EQ(glass->GetTexture("_MainTex"), Content::LoadTexture("ui/panel.png"));
    EXPECT_TRUE(errors.empty()) << errors.front();
}

TEST_F(Contents, MistakesAreNamed) {
    // Three mistakes: a key that isn't known, an order that is text and a color with too few
    // digits. Each is logged once.
    Write("materials/odd.json", R"({ "shadow": 1, "order": "first", "_Color": "#12", "_Shininess": 0.25 })");
    const auto odd = Content::LoadMaterial("odd");
    ASSERT_TRUE(odd);
    EXPECT_EQ(odd->GetNumber("_Shininess"), 0.25f); // the rest is read
    EXPECT_EQ(errors.size(), 3u);
    for (const std::string& error : errors)
        EXPECT_TRUE(error.starts_with("materials/odd.json:1:")) << error;
    EXPECT_FALSE(Content::LoadMaterial("missing"));
    // No such file was written: "box" is a built-in shape.
    EXPECT_TRUE(Content::LoadMesh("box"));
    EXPECT_FALSE(Content::LoadMesh("models/missing.glb#Body"));
}
