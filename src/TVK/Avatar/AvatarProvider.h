#pragma once
#include "Engine/Core/Types.h"
#include <string>
#include <vector>

namespace TVK {

/// Where a player's picture comes from: a set of avatar ids, one of them the current one. A provider travels with
/// its player, in saved games and to other devices.
class AvatarProvider {
public:
    AvatarProvider() = default;
    explicit AvatarProvider(std::string id) : m_Id(std::move(id)) {}
    virtual ~AvatarProvider() = default;

    static void Describe(Engine::TypeBuilder<AvatarProvider>& type) {
        type.Namespace("TVK.Avatar").WrittenField("m_Id", &AvatarProvider::m_Id).WrittenField("m_ExtraData", &AvatarProvider::m_ExtraData);
    }

    const std::string& AvatarId() const { return m_Id; }
    void Select(std::string id) { m_Id = std::move(id); }

    virtual std::vector<std::string> GetOptions() const = 0;

protected:
    std::string m_Id;
    std::string m_ExtraData; ///< for a provider's own use, such as the address of a picture
};

}
