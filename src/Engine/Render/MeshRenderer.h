/*
 * Holds the one mesh that a renderer draws, shared through a shared pointer and possibly null,
 * which both the box and the draw items allow for.
 */
#pragma once
#include "Engine/Render/Renderer.h"

namespace Engine {

/// Shows a mesh where its object stands.
class MeshRenderer : public Renderer {
public:
    static void Describe(TypeBuilder<MeshRenderer>& type);

    const std::shared_ptr<Mesh>& GetMesh() const { return m_Mesh; }
    void SetMesh(std::shared_ptr<Mesh> mesh) { m_Mesh = std::move(mesh); }

    Bounds WorldBounds() const override;

protected:
    void AddTo(std::vector<DrawItem>& items, std::vector<DrawListItem>& lists) override;

    std::shared_ptr<Mesh> m_Mesh;
};

}
