/*
 * Makes the render components known to the type registry and teaches the asset loaders to turn
 * picture files into textures and sprites. Loading has two steps: the bytes are decoded into an
 * Image, then a second function builds the asset from it.
 */
#include "Engine/Render/RenderTypes.h"
#include "Engine/Assets/AssetLoaders.h"
#include "Engine/Core/Types.h"
#include "Engine/Render/Camera.h"
#include "Engine/Render/Environment.h"
#include "Engine/Render/Light.h"
#include "Engine/Render/MeshRenderer.h"
#include "Engine/Render/ModelView.h"
#include "Engine/Render/SkinnedMeshRenderer.h"
#include "Engine/Render/SpriteRenderer.h"

namespace Engine {

void RegisterRenderTypes() {
    Types::Register<MeshRenderer, SkinnedMeshRenderer, SpriteRenderer, ModelView, Camera, Light,
        Environment>();

    // Shared by both loaders; bytes that cannot be decoded give null.
    const auto decode = [](const std::string&, std::string bytes) -> std::shared_ptr<Image> {
        auto image = Image::Decode({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
        return image ? std::make_shared<Image>(std::move(*image)) : nullptr;
    };
    const std::vector<std::string> pictures{".png", ".jpg"};
    AssetLoaders::Add<Texture, Image>(
        pictures, decode, [](const std::string& name, std::shared_ptr<Image> image) {
            return Texture::Create(std::move(*image), {}, name);
        });
    AssetLoaders::Add<Sprite, Image>(
        pictures, decode, [](const std::string& name, std::shared_ptr<Image> image) {
            // The sprite gets a texture of its own here, not one made by the loader above.
            return Sprite::Create(Texture::Create(std::move(*image), {}, name));
        });
}

}
