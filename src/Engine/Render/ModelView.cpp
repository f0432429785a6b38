/*
 * Builds scene objects from a model file when the component is created; an empty path or a failed
 * load builds nothing. Build runs twice over the nodes: first it makes the objects, relying on
 * parents coming before their children, then it adds the renderers, because a skin's joints may be
 * nodes that come later. `objects` runs parallel to the model's nodes, so a node's number finds
 * its object.
 */
#include "Engine/Render/ModelView.h"
#include "Engine/Core/Types.h"
#include "Engine/Device/Folders.h"
#include "Engine/Render/MeshRenderer.h"
#include "Engine/Render/Model.h"
#include "Engine/Render/SkinnedMeshRenderer.h"
#include <algorithm>

namespace Engine {

namespace {

bool IsUnplaced(const Model::Node& node) {
    return node.position == Vector3(0) && node.rotation == Quaternion(1, 0, 0, 0) && node.scale == Vector3(1);
}

}

void ModelView::Describe(TypeBuilder<ModelView>& type) {
    type.Base<Component>().Field("model", &ModelView::model).Field("still", &ModelView::still);
}

void ModelView::Created() {
    if (model.empty()) return;
    m_Model = Model::Load(Folders::Content() / model);
    if (m_Model) Build(*m_Model, GetObject(), still);
}

void ModelView::Build(const Model& model, Object& parent, bool still) {
    std::vector<Object*> objects;
    const auto isRoot = [](const Model::Node& node) { return node.parent < 0; };
    // With no nodes the count is 0, so front() isn't reached; with a single root, front() is that
    // root, as parents come first. Its mesh then goes onto the parent itself.
    const bool isOneThing = std::ranges::count_if(model.nodes, isRoot) == 1 && IsUnplaced(model.nodes.front());
    for (const Model::Node& node : model.nodes) {
        if (isOneThing && isRoot(node)) {
            objects.push_back(&parent);
            continue;
        }
        Object* object = Object::Create(
            node.name, node.parent < 0 ? &parent : objects[static_cast<std::size_t>(node.parent)]);
        object->SetLayer(parent.Layer());
        object->SetLocalPosition(node.position);
        object->SetLocalRotation(node.rotation);
        object->SetLocalScale(node.scale);
        objects.push_back(object);
    }
    for (std::size_t i = 0; i < objects.size(); ++i) {
        const Model::Node& node = model.nodes[i];
        if (!node.mesh) continue;
        Renderer* renderer;
        if (node.skin >= 0) {
            const Model::Skin& skin = model.skins[static_cast<std::size_t>(node.skin)];
            std::vector<Ref<Object>> joints;
            // A joint without a node keeps its place as a null reference, so the others still
            // match their matrices.
            for (const int joint : skin.joints)
                joints.emplace_back(joint < 0 ? nullptr : objects[static_cast<std::size_t>(joint)]);
            auto* skinned = objects[i]->Add<SkinnedMeshRenderer>();
            skinned->SetMesh(node.mesh, std::move(joints), skin.toJoint);
            renderer = skinned;
        } else {
            auto* plain = objects[i]->Add<MeshRenderer>();
            plain->SetMesh(node.mesh);
            renderer = plain;
        }
        renderer->SetSharedMaterials(node.materials);
        renderer->still = still;
    }
}

}
