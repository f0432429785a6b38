#pragma once
#include "Engine/Scene/Component.h"
#include <string>

namespace Engine {

class Object;
struct Model;

/// Fills its object with the parts of a model file, as objects under the names that they have there.
class ModelView : public Component {
public:
    static void Describe(TypeBuilder<ModelView>& type);

    std::string model;  ///< "models/car.glb"
    bool still = false; ///< see Renderer

    void Created() override;

    /// One object for each of the model's nodes, below the parent.
    static void Build(const Model& model, Object& parent, bool still = false);
};

}
