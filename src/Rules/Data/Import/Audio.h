#pragma once
#include "TVK/DataStore/Metadata.h"

namespace VRN2 {

/// A sound, by the name with which the program asks for it.
class Audio : public TVK::Metadata {
public:
    enum class EType : std::int32_t { SFX, Music };
    /// Flags.
    enum class EChannel : std::int32_t { General = 1, Ambient = 2, Vehicle = 4, Music = 8, Cinematic = 16 };

    std::string Name;
    std::string File;
    EType Type = EType::SFX;
    float VolumeScale = 1;
    EChannel Channels{};
    EChannel Mutes{}; ///< silent while this one plays
    std::vector<std::string> ExcludeOnPlatforms;

    static void Describe(Engine::TypeBuilder<Audio>& type);
};

}
