/*
 * Checks that material copies don't affect their source, which properties a material reports, and
 * how its render order is chosen. The last test covers the sharing of textures by name, where the
 * loader must run only if nobody holds the texture.
 */
#include "Engine/Render/Material.h"
#include "Engine/Render/Texture.h"
#include <gtest/gtest.h>

using namespace Engine;

TEST(Materials, CopiesChangeAlone) {
    const auto shared = Material::Create("vehicle_mat");
    shared->SetColor("_Color", {1, 0, 0});
    shared->SetNumber("_Glitter", 3);
    const auto copy = shared->Copy();
    copy->SetColor("_Color", {0, 0, 1});
    copy->SetNumber("_Glitter", 4);
    EXPECT_EQ(shared->GetColor("_Color"), Color(1, 0, 0));
    EXPECT_EQ(shared->GetNumber("_Glitter"), 3);
    EXPECT_EQ(copy->GetColor("_Color"), Color(0, 0, 1));
    EXPECT_EQ(copy->Name(), "vehicle_mat");
}

TEST(Materials, TellWhatTheyHave) {
    const auto material = Material::Create("any");
    EXPECT_TRUE(material->HasColor("_Color"));
    EXPECT_TRUE(material->HasNumber("_Shininess"));
    // Any name can be set, but one that was never set isn't reported, and colors and numbers are
    // kept apart.
    EXPECT_FALSE(material->HasColor("_Glow"));
    EXPECT_FALSE(material->HasNumber("_Color"));
    material->SetColor("_Glow", {});
    EXPECT_TRUE(material->HasColor("_Glow"));
    EXPECT_EQ(material->GetNumber("_Missing"), 0);
    EXPECT_EQ(material->GetTexture("_MainTex"), nullptr);
}

TEST(Materials, OrderFollowsTheSurfaceUnlessSet) {
    const auto material = Material::Create("any");
    EXPECT_EQ(material->RenderOrder(), 2000);
    material->SetSurface(Surface::Transparent);
    EXPECT_EQ(material->RenderOrder(), 3000);
    material->SetRenderOrder(3010);
    material->SetSurface(Surface::Opaque);
    // An order that was set outranks the surface, which alone would give 2000 here.
    EXPECT_EQ(material->RenderOrder(), 3010);
    // Zero hands the choice back to the material.
    material->SetRenderOrder(0);
    material->SetShader("Unlit On Top");
    EXPECT_EQ(material->Kind(), ShaderKind::Unlit);
    // The surface is Opaque by now, so the 3000 comes from the shader name.
    EXPECT_EQ(material->RenderOrder(), 3000);
}

TEST(Textures, AreSharedByNameWhileHeld) {
    int loads = 0;
    const auto load = [&]() -> std::optional<Image> {
        ++loads;
        return Image(2, 2);
    };
    auto first = Texture::Shared("a picture", load);
    auto second = Texture::Shared("a picture", load);
    EXPECT_EQ(first, second);
    EXPECT_EQ(loads, 1);
    // Sharing doesn't keep a texture alive: once both references are gone, the same name loads
    // again.
    first = second = nullptr;
    Texture::Shared("a picture", load);
    EXPECT_EQ(loads, 2);
    EXPECT_EQ(Texture::Shared("no picture", [] { return std::optional<Image>(); }), nullptr);
}
