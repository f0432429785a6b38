#pragma once
#include "Engine/Render/Renderer.h"
#include "Engine/Scene/Object.h"

namespace Engine {

/// Shows a mesh that is bent by the objects which stand for its joints.
class SkinnedMeshRenderer : public Renderer {
public:
    static void Describe(TypeBuilder<SkinnedMeshRenderer>& type);

    const std::shared_ptr<Mesh>& GetMesh() const { return m_Mesh; }
    /// `toJoint` leads from the mesh's space to that of each joint, as they were bound.
    void SetMesh(std::shared_ptr<Mesh> mesh, std::vector<Ref<Object>> joints, std::vector<Matrix4> toJoint);

    Bounds WorldBounds() const override;

protected:
    void AddTo(std::vector<DrawItem>& items, std::vector<DrawListItem>& lists) override;

private:
    std::shared_ptr<Mesh> m_Mesh;
    std::vector<Ref<Object>> m_Joints;
    std::vector<Matrix4> m_ToJoint;
    std::vector<Matrix4> m_Pose;
};

}
