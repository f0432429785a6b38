#pragma once
#include "Engine/Scene/Object.h"
#include "Varnley2/Path/BoardTrack.h"
#include <map>
#include <string>
#include <vector>

namespace VRN2 {

/// Shows a world's track while the world is made: every build gives the component a child for each tile and
/// junction, coloured by the tile's type.
class BoardPath : public Engine::Component, public BoardTrack {
public:
    struct TileBoardLocationMapping {
        Engine::Ref<Engine::Object> tileTransform;
        std::vector<Location> location;
    };

    static void Describe(Engine::TypeBuilder<BoardPath>& type);

    std::string m_TileTemplate; ///< what each child is a copy of; an empty object where none is named

    /// The child that stands for a place of the board.
    const std::map<Location, Engine::Ref<Engine::Object>>& BoardLocationMap() const {
        return m_BoardLocationMap;
    }
    const std::vector<TileBoardLocationMapping>& TileBoardLocations() const {
        return m_TileBoardLocationMapping;
    }

    void OnPostBuildMesh() override;

private:
    Engine::Object* CreateChild(const Part& part);

    std::vector<TileBoardLocationMapping> m_TileBoardLocationMapping;
    std::map<Location, Engine::Ref<Engine::Object>> m_BoardLocationMap;
};

}
