#pragma once
#include "Engine/Scene/Component.h"
#include <memory>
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

    /// One object for each of the model's nodes, below the parent. A single root without a place of its own is
    /// the parent itself.
    static void Build(const Model& model, Object& parent, bool still = false);

private:
    std::shared_ptr<const Model> m_Model; ///< kept for the next one that shows it
};

}
