/*
 * Registers the source as a component type, and a loader that names an .ogg asset by its file's
 * stem, as Load does.
 */
#include "Engine/Audio/AudioTypes.h"
#include "Engine/Assets/AssetLoaders.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/Core/Types.h"
#include <filesystem>

namespace Engine {

void RegisterAudioTypes() {
    Types::Register<AudioSource>();
    AssetLoaders::Add<AudioClip>({".ogg"}, [](const std::string& name, std::string bytes) {
        return AudioClip::FromBytes(std::filesystem::path(name).stem().string(), std::move(bytes));
    });
}

}
