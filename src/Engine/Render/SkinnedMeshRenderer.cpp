/*
 * Turns joint objects into the pose of a bent mesh. SetMesh stores the mesh, the joints and their
 * bind matrices; AddTo builds one matrix per joint and passes the pose on with the mesh's parts;
 * WorldBounds judges the reach from where the joints are.
 */
#include "Engine/Render/SkinnedMeshRenderer.h"
#include "Engine/Core/Types.h"
#include <glm/matrix.hpp>

namespace Engine {

void SkinnedMeshRenderer::Describe(TypeBuilder<SkinnedMeshRenderer>& type) {
    type.Base<Renderer>()
        .Field("mesh", &SkinnedMeshRenderer::m_Mesh)
        .Field("joints", &SkinnedMeshRenderer::m_Joints);
}

void SkinnedMeshRenderer::SetMesh(
    std::shared_ptr<Mesh> mesh, std::vector<Ref<Object>> joints, std::vector<Matrix4> toJoint) {
    m_Mesh = std::move(mesh);
    m_Joints = std::move(joints);
    m_ToJoint = std::move(toJoint);
    // AddTo reads both lists by the same index: missing matrices become the identity, surplus ones
    // are dropped.
    m_ToJoint.resize(m_Joints.size(), Matrix4(1));
}

Bounds SkinnedMeshRenderer::WorldBounds() const {
    // Wherever its joints are, and around them as far as the mesh reaches from its middle.
    Bounds box;
    for (const Ref<Object>& joint : m_Joints) {
        if (joint) box.Add(joint->Position());
    }
    const Bounds mesh =
        (m_Mesh ? m_Mesh->GetBounds() : Bounds{{0, 0, 0}, {0, 0, 0}}).Transformed(GetObject().WorldMatrix());
    if (box.IsEmpty()) return mesh;
    const Vector3 reach = mesh.Size() * 0.5f;
    return {box.min - reach, box.max + reach};
}

void SkinnedMeshRenderer::AddTo(std::vector<DrawItem>& items, std::vector<DrawListItem>&) {
    if (!m_Mesh) return;
    const Matrix4 toObject = glm::inverse(GetObject().WorldMatrix());
    m_Pose.resize(m_Joints.size());
    // Read from right to left: mesh to joint as bound, joint to world, world to this object. An
    // empty joint gets the identity.
    for (std::size_t i = 0; i < m_Joints.size(); ++i)
        m_Pose[i] = m_Joints[i] ? toObject * m_Joints[i]->WorldMatrix() * m_ToJoint[i] : Matrix4(1);
    AddParts(items, *m_Mesh, &m_Pose);
}

}
