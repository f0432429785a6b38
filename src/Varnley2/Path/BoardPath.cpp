/*
 * Replaces the component's children with one object for each part of the track after a mesh build.
 * OnPostBuildMesh takes the parts from BoardTrack, has CreateChild make the objects, and records
 * which child stands for which places of the board. Children and both records are renewed
 * together, so they describe the same build.
 */
#include "Varnley2/Path/BoardPath.h"
#include "Engine/Assets/Template.h"
#include "Engine/Render/Content.h"
#include "Engine/Render/MeshRenderer.h"

namespace VRN2 {

void BoardPath::Describe(Engine::TypeBuilder<BoardPath>& type) {
    type.Base<Engine::Component>().Base<BoardTrack>();
    type.WrittenField("m_TileTemplate", &BoardPath::m_TileTemplate);
}

void BoardPath::OnPostBuildMesh() {
    BoardTrack::OnPostBuildMesh();
    if (!board) return;
    for (Engine::Object* child : GetObject().Children())
        child->DestroyImmediately();
    m_TileBoardLocationMapping.clear();
    m_BoardLocationMap.clear();
    for (const Part& part : Parts()) {
        Engine::Object* child = CreateChild(part);
        // A junction without a tile is shown, but stands for no place.
        if (!part.tile) continue;
        m_TileBoardLocationMapping.push_back({child, part.locations});
        // The first child keeps a place that turns up twice. Parts lists junctions before road
        // tiles, so a junction wins.
        for (const Location& location : part.locations)
            m_BoardLocationMap.try_emplace(location, child);
    }
}

Engine::Object* BoardPath::CreateChild(const Part& part) {
    const Engine::Template* original =
        m_TileTemplate.empty() ? nullptr : Engine::Template::Find(m_TileTemplate);
    Engine::Object* child =
        original ? original->Copy(&GetObject()) : Engine::Object::Create(part.name, &GetObject());
    child->SetName(part.name);
    child->SetLocalPosition(part.mesh->center);
    child->SetLocalRotation({1, 0, 0, 0});
    child->SetLocalScale(Engine::Vector3(1));

    // Works on a copy, so the track's built mesh stays as it is. The points are moved to lie
    // around the child's own position: with a centre at x = 10, a point at 12 becomes 2, and the
    // child at 10 puts it back at 12.
    Engine::MeshData mesh = part.mesh->mesh;
    for (Engine::Vector3& position : mesh.positions)
        position -= part.mesh->center;
    mesh.ComputeNormals();
    auto* renderer = child->Get<Engine::MeshRenderer>();
    if (!renderer) renderer = child->Add<Engine::MeshRenderer>();
    renderer->SetMesh(Engine::Mesh::Create(std::move(mesh), part.name));
    renderer->SetSharedMaterials({Engine::Content::LoadMaterial("Prototyping/Board/" + part.colourId)});
    return child;
}

}
