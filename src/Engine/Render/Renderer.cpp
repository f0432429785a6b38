/*
 * Holds what visible components share: their materials, their place in the roster of enabled
 * renderers, and the draw items for a mesh. Materials are shared until OwnMaterial copies one, and
 * m_Owned remembers which slots hold copies.
 */
#include "Engine/Render/Renderer.h"
#include "Engine/Core/Types.h"
#include "Engine/Render/Camera.h"
#include "Engine/Render/Frustum.h"
#include "Engine/Render/Roster.h"
#include "Engine/Scene/Object.h"

namespace Engine {

void Renderer::Describe(TypeBuilder<Renderer>& type) {
    type.Base<Component>()
        .Field("materials", &Renderer::m_Materials)
        .Field("castsShadow", &Renderer::castsShadow)
        .Field("receivesShadow", &Renderer::receivesShadow)
        .Field("still", &Renderer::still);
}

void Renderer::Enabled() {
    Roster<Renderer>::Join(*this);
}
void Renderer::Disabled() {
    Roster<Renderer>::Leave(*this);
}

void Renderer::SetSharedMaterials(std::vector<std::shared_ptr<Material>> materials) {
    m_Materials = std::move(materials);
    // The new materials belong to others too, so OwnMaterial must copy them again before a change.
    m_Owned = 0;
}

// Grows the list if needed, so asking for index 2 of an empty list leaves slots 0 and 1 null. The
// index must be below 64, the bits in m_Owned. The reference ends when the list is resized or
// replaced.
const std::shared_ptr<Material>& Renderer::OwnMaterial(std::size_t index) {
    if (index >= m_Materials.size()) m_Materials.resize(index + 1);
    std::shared_ptr<Material>& material = m_Materials[index];
    if (!(m_Owned >> index & 1)) {
        material = material ? material->Copy() : Material::Create("Default");
        m_Owned |= std::uint64_t(1) << index;
    }
    return material;
}

Color Renderer::GetColor() const {
    return !m_Materials.empty() && m_Materials.front() ? m_Materials.front()->Look().color : Color();
}

// Items keep bare pointers to mesh, joints and materials, so these must outlive the items. Parts
// without a material get the plain one.
void Renderer::AddParts(
    std::vector<DrawItem>& items, const Mesh& mesh, const std::vector<Matrix4>* joints) const {
    static const auto* plain =
        new std::shared_ptr<Material>(Material::Create("Default")); // outlives every renderer
    DrawItem item;
    item.mesh = &mesh;
    item.layer = static_cast<std::uint8_t>(GetObject().Layer());
    item.castsShadow = castsShadow;
    item.receivesShadow = receivesShadow;
    item.still = still;
    item.world = GetObject().WorldMatrix();
    item.joints = joints;
    for (std::uint32_t part = 0; part < mesh.PartCount(); ++part) {
        const bool hasOwn = part < m_Materials.size() && m_Materials[part];
        item.part = part;
        item.material = hasOwn ? m_Materials[part].get() : plain->get();
        items.push_back(item);
    }
}

bool Renderer::IsVisible() const {
    if (!IsActiveAndEnabled()) return false;
    const Bounds box = WorldBounds();
    return std::ranges::any_of(Roster<Camera>::All(), [&](const Camera* camera) {
        // Each layer is one bit of the camera's mask: layer 3 is tested with the value 8.
        if (!(camera->layers >> GetObject().Layer() & 1)) return false;
        const Lens lens = camera->GetLens();
        return Frustum(lens.Projection() * lens.View()).Sees(box);
    });
}

}
