#pragma once
#include "Engine/Core/Math.h"
#include "Engine/Core/Types.h"
#include <string>
#include <string_view>
#include <vector>

/// Reads the geometry of models in the Wavefront OBJ format. Material libraries, smoothing groups and free
/// forms are skipped, and so is every statement that is malformed.
namespace TVK::WaveFrontOBJ {

/// Which coordinates of positions change their sign.
struct ImporterSettings {
    bool invertX = false;
    bool invertY = false;
    bool invertZ = false;

    static void Describe(Engine::TypeBuilder<ImporterSettings>& type);
};

/// Places in the object's lists, -1 for none. They may lie outside: the text is not checked against itself.
struct VertexRef {
    int position = -1;
    int normal = -1;
    int uv = -1;

    bool operator==(const VertexRef&) const = default;
};

struct Primitive {
    enum class Type { POINT, LINE, FACE };
    Type type = Type::POINT;
    std::vector<VertexRef> vertices;
};

struct Material {
    std::string name;
    std::vector<int> primitives;
};

struct Group {
    std::string name;
    std::vector<int> materials;
    std::vector<int> primitives;
};

struct SubObject {
    std::string name;
    std::vector<int> groups;
    std::vector<int> materials;
    std::vector<int> primitives;
};

struct Object {
    std::vector<Engine::Vector3> position;
    std::vector<Engine::Vector3> normal;
    std::vector<Engine::Vector2> texcoord;
    std::vector<Primitive> primitives;
    std::vector<Group> groups;
    std::vector<SubObject> objects;
    std::vector<Material> materials;

    /// Those of a sub-object, group or material.
    template <class Part>
    std::vector<Primitive> GetPrimitives(const Part& part) const {
        std::vector<Primitive> result;
        for (const int index : part.primitives)
            result.push_back(primitives[index]);
        return result;
    }
};

Object Parse(std::string_view fileContents, const ImporterSettings& settings = {});

}
