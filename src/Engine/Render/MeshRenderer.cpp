/*
 * Gives the box and the draw items of the mesh; without one nothing is drawn, and the box shrinks
 * to a single point at the object's place.
 */
#include "Engine/Render/MeshRenderer.h"
#include "Engine/Core/Types.h"
#include "Engine/Scene/Object.h"

namespace Engine {

void MeshRenderer::Describe(TypeBuilder<MeshRenderer>& type) {
    type.Base<Renderer>().Field("mesh", &MeshRenderer::m_Mesh);
}

Bounds MeshRenderer::WorldBounds() const {
    const Matrix4& world = GetObject().WorldMatrix();
    if (m_Mesh) return m_Mesh->GetBounds().Transformed(world);
    const Vector3 place(world[3]);
    return {place, place};
}

void MeshRenderer::AddTo(std::vector<DrawItem>& items, std::vector<DrawListItem>&) {
    if (m_Mesh) AddParts(items, *m_Mesh, nullptr);
}

}
