/*
 * Draws many still copies of one model from a stored list of draw items. Created loads the full
 * and the far model; AddTo hands out the list and has Refresh build it anew when the object was
 * placed differently or the camera has moved far enough. A change to the places or distances alone
 * shows only with the next Refresh.
 */
#include "Varnley2/World/Scenery.h"
#include "Engine/Core/Types.h"
#include "Engine/Device/Folders.h"
#include "Engine/Render/Camera.h"
#include "Engine/Render/Model.h"
#include "Engine/Scene/Object.h"
#include <filesystem>
#include <glm/ext/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

namespace VRN2 {

using Engine::Matrix4;
using Engine::Model;
using Engine::Vector3;

namespace {

/// Models are chosen anew when the camera has moved this far: each change draws the shadows of everything
/// that stands still once more.
constexpr float Step = 20;

// Scaled first, then turned, then moved: with size 2, no turn and the place (10, 0, 5), the point
// (1, 0, 0) lands on (12, 0, 5).
Matrix4 MatrixOf(const Scenery::Place& place) {
    const Matrix4 moved = glm::translate(Matrix4(1), Vector3(place[0], place[1], place[2]));
    return glm::scale(moved * glm::mat4_cast(Engine::FromEuler({0, place[3], 0})), Vector3(place[4]));
}

/// Where each node stands in its model.
std::vector<Matrix4> NodeMatrices(const Model& model) {
    std::vector<Matrix4> matrices;
    for (const Model::Node& node : model.nodes) {
        const Matrix4 own =
            glm::scale(glm::translate(Matrix4(1), node.position) * glm::mat4_cast(node.rotation), node.scale);
        // Parents must stand before their children in the model, as the parent's matrix is read
        // from those already made.
        matrices.push_back(node.parent < 0 ? own : matrices[static_cast<std::size_t>(node.parent)] * own);
    }
    return matrices;
}

std::shared_ptr<const Model> LoadModel(const std::string& name) {
    return Model::Load(Engine::Folders::Content() / "models" / (name + ".glb"));
}

}

void Scenery::Describe(Engine::TypeBuilder<Scenery>& type) {
    type.Base<Renderer>()
        .Field("model", &Scenery::model)
        .Field("places", &Scenery::places)
        .Field("detailDistance", &Scenery::detailDistance)
        .Field("farthest", &Scenery::farthest);
}

void Scenery::Created() {
    still = true;
    m_Near = LoadModel(model);
    const bool hasFar = std::filesystem::exists(Engine::Folders::Content() / "models" / (model + "_far.glb"));
    // Without a far version both pointers share one model, so Refresh needs no special case.
    m_Far = hasFar ? LoadModel(model + "_far") : m_Near;
}

void Scenery::Refresh(const Vector3& eye) {
    m_Eye = eye;
    m_PlacementVersion = GetObject().PlacementVersion();
    m_Items.clear();
    m_Bounds = {};
    const std::vector<Matrix4> nearMatrices = NodeMatrices(*m_Near), farMatrices = NodeMatrices(*m_Far);
    for (const Place& place : places) {
        const Matrix4 matrix = GetObject().WorldMatrix() * MatrixOf(place);
        const float distance = glm::distance(Vector3(matrix[3]), eye);
        if (distance > farthest) continue;
        // At the default 90, a place 89 away gets the full model and one at 90 the far one. The
        // choice holds until the next Refresh, so the full model may still show at about 109.
        const bool isNear = distance < detailDistance;
        const Model& shown = isNear ? *m_Near : *m_Far;
        for (std::size_t i = 0; i < shown.nodes.size(); ++i) {
            const Model::Node& node = shown.nodes[i];
            if (!node.mesh) continue;
            Engine::DrawItem item;
            // A bare pointer: m_Near and m_Far keep the meshes and materials alive for as long as
            // the items are used.
            item.mesh = node.mesh.get();
            item.layer = static_cast<std::uint8_t>(GetObject().Layer());
            item.castsShadow = castsShadow;
            item.receivesShadow = receivesShadow;
            item.still = true;
            // The matrices must come from the same model as the node, since i counts that model's
            // nodes.
            item.world = matrix * (isNear ? nearMatrices : farMatrices)[i];
            m_Bounds.Add(node.mesh->GetBounds().Transformed(item.world));
            for (std::uint32_t part = 0; part < node.mesh->PartCount(); ++part) {
                item.part = part;
                // Each part needs a material of its own; at() throws where the list is too short.
                item.material = node.materials.at(part).get();
                m_Items.push_back(item);
            }
        }
    }
}

void Scenery::AddTo(std::vector<Engine::DrawItem>& items, std::vector<Engine::DrawListItem>&) {
    if (!m_Near || !m_Far) return;
    const Engine::Camera* camera = Engine::Camera::Main();
    // Without a camera the last eye is kept, so only a new placement leads to a Refresh.
    const Vector3 eye = camera ? camera->GetObject().Position() : m_Eye;
    const bool isOld = m_PlacementVersion != GetObject().PlacementVersion();
    if (isOld || glm::distance(eye, m_Eye) > Step) Refresh(eye);
    items.insert(items.end(), m_Items.begin(), m_Items.end());
}

}
