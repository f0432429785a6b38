#pragma once
#include "Engine/Animation/Tinted.h"
#include "Engine/Render/Material.h"
#include "Engine/Render/View.h"
#include "Engine/Scene/Component.h"
#include <vector>

namespace Engine {

/// The base of the components that show something in the world: what it is made of, and what light does with
/// it.
class Renderer : public Component, public ITinted {
public:
    static void Describe(TypeBuilder<Renderer>& type);

    /// One for each part of the mesh, shared with everything else that has them.
    const std::vector<std::shared_ptr<Material>>& SharedMaterials() const { return m_Materials; }
    void SetSharedMaterials(std::vector<std::shared_ptr<Material>> materials);
    std::size_t MaterialCount() const { return m_Materials.size(); }
    /// This renderer's own copy, made at the first call: changing it changes nobody else.
    const std::shared_ptr<Material>& OwnMaterial(std::size_t index = 0);

    /// That of its first material. Setting it makes the material its own.
    Color GetColor() const override;
    void SetColor(const Color& color) override { OwnMaterial()->Look().color = color; }

    /// The box around it in the world.
    virtual Bounds WorldBounds() const = 0;
    /// Some camera has it in view, whether or not there is a display.
    bool IsVisible() const;

    bool castsShadow = true;
    bool receivesShadow = true;
    /// Stands still for long, which makes it cheap; it may move all the same.
    bool still = false;

protected:
    friend class Drawing;
    virtual void AddTo(std::vector<DrawItem>& items, std::vector<DrawListItem>& lists) = 0;

    /// An item for each part of a mesh.
    void AddParts(std::vector<DrawItem>& items, const Mesh& mesh, const std::vector<Matrix4>* joints) const;

    void Enabled() override;
    void Disabled() override;

    std::vector<std::shared_ptr<Material>> m_Materials;

private:
    std::uint64_t m_Owned = 0; ///< one bit for each material that is a copy of its own
};

}
