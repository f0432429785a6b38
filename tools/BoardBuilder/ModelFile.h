#pragma once
#include "Engine/Render/Mesh.h"
#include <string>
#include <vector>

/// A part of a model file.
struct ModelPart {
    std::string name;
    Engine::MeshData mesh; ///< with normals and colours
};

/// The text of a .glb file with one matt, opaque node for each part.
std::string MakeModelFile(const std::vector<ModelPart>& parts);
