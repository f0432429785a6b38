#pragma once
#include "Engine/Render/Mesh.h"
#include <filesystem>
#include <optional>

namespace Engine {

class Material;

/// What a model file (.glb) holds: a hierarchy of named nodes with meshes and materials, skins and movements,
/// from which scene objects are built. In our axes and our winding; model files have them mirrored.
struct Model {
    struct Node {
        std::string name;
        int parent = -1; ///< always an earlier node; -1 for none
        Vector3 position{0, 0, 0};
        Quaternion rotation{1, 0, 0, 0};
        Vector3 scale{1, 1, 1};
        std::shared_ptr<Mesh> mesh;
        std::vector<std::shared_ptr<Material>> materials; ///< one for each part of the mesh
        int skin = -1;
    };
    struct Skin {
        std::vector<int> joints;      ///< nodes
        std::vector<Matrix4> toJoint; ///< from the mesh's space to each joint's own, as it was bound
    };
    struct Curve {
        enum class Target { Position, Rotation, Scale };
        int node = 0;
        Target target = Target::Position;
        bool steps = false; ///< jumps from value to value
        std::vector<float> times;
        std::vector<Vector4> values; ///< rotations are x, y, z, w
    };
    struct Clip {
        std::string name;
        float length = 0;
        std::vector<Curve> curves;
    };

    std::vector<Node> nodes;
    std::vector<Skin> skins;
    std::vector<Clip> clips;

    /// The same file gives the same model while anybody holds it. None, with a log line, where it can't be
    /// read.
    static std::shared_ptr<const Model> Load(const std::filesystem::path& file);
    static std::shared_ptr<const Model> Decode(std::span<const std::uint8_t> file, const std::string& name);
};

}
