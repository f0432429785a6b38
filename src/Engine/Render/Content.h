#pragma once
#include "Engine/Render/Material.h"
#include "Engine/Render/Mesh.h"
#include "Engine/Render/Sprite.h"

namespace Engine {

/// Pictures, materials and shapes from the content folder, by the names that templates and tables use for
/// them. Each is loaded once and shared while anybody holds it. None, with an error in the log, where there
/// is none.
namespace Content {

/// "ui/house.png".
std::shared_ptr<Texture> LoadTexture(const std::string& name);

/// The same picture as a sprite. Border, pivot and scale stand in "ui/house.json" beside it, where they
/// matter: { "border": [left, bottom, right, top], "pivot": [0.5, 0], "pixelsPerUnit": 100 }
std::shared_ptr<Sprite> LoadSprite(const std::string& name);

/// "vehicle" is materials/vehicle.json:
/// { "shader": "Lit", "surface": "Transparent", "twoSided": true, "order": 3000, "_Color": "#FF8800",
///   "_Shininess": 0.5, "_MainTex": "board/road.png" }
std::shared_ptr<Material> LoadMaterial(const std::string& name);

/// "models/car.glb#Body" is the mesh of that node; "box", "sphere", "cylinder", "plane" and "quad" are always
/// there.
std::shared_ptr<Mesh> LoadMesh(const std::string& name);

}

}
