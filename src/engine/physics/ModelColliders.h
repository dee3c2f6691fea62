#pragma once

#include "engine/world/Component.h"

namespace models {
struct Model;
}

namespace physics {

/// Makes the colliders that a model file asks for, as children of `object` with their tags.
void AddColliders(SceneObject& object, const models::Model& model, int layer);

/// Does so for the picture::ModelRenderer beside it, as it was authored.
class ModelColliders : public Component {
public:
    std::string layer; ///< of the colliders; empty means that of the object

    void OnCreated() override;
    const FieldList& Fields() const override;
};

} // namespace physics
