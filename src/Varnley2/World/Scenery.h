#pragma once
#include "Engine/Render/Renderer.h"
#include <array>
#include <memory>
#include <string>
#include <vector>

namespace Engine {
struct Model;
}

namespace VRN2 {

/// Many copies of one model that stand still: a world's trees, lamps and houses. Those far from the camera
/// are drawn with the model's simpler version, where it has one.
class Scenery : public Engine::Renderer {
public:
    static void Describe(Engine::TypeBuilder<Scenery>& type);

    /// East, up and north of the object's own place, the turn about the upright in degrees, and the size.
    using Place = std::array<float, 5>;

    std::string model; ///< "tree_round" is models/tree_round.glb, and models/tree_round_far.glb far away
    std::vector<Place> places;
    float detailDistance = 90; ///< from the camera, up to which the full model is drawn
    float farthest = 1e9f;     ///< from there on nothing is drawn, for small things

    void Created() override;

    Engine::Bounds WorldBounds() const override { return m_Bounds; }

protected:
    void AddTo(std::vector<Engine::DrawItem>& items, std::vector<Engine::DrawListItem>& lists) override;

private:
    void Refresh(const Engine::Vector3& eye);

    std::shared_ptr<const Engine::Model> m_Near, m_Far;
    Engine::Bounds m_Bounds;
    std::vector<Engine::DrawItem> m_Items;
    Engine::Vector3 m_Eye{0}; ///< for which the items were chosen
    std::uint32_t m_PlacementVersion = 0;
};

}
