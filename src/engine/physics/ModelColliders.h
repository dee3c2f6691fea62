#pragma once

#include "engine/world/Component.h"

class SceneObject;
namespace models {
struct Model;
}

namespace physics {

/// Makes the colliders that a model file asks for, as children of `object` with their tags. What has none is
/// glass, and may stand on another layer.
void AddColliders(SceneObject& object, const models::Model& model, int layer,
                  std::optional<int> glassLayer = {});
/// One more for all that it draws but water, cords and wires. Null when that is nothing.
SceneObject* AddDrawn(SceneObject& object, const models::Model& model, std::string_view tag, int layer);

/// Does so for the picture::ModelRenderer beside it, as it was authored.
class ModelColliders : public Component {
public:
    static constexpr std::string_view Water = "Water"; ///< the name of what bears those who float

    std::string layer;      ///< of what the file asks for; empty means that of the object
    std::string drawn;      ///< the tag of all that it draws; empty: only what the file asks for is solid
    std::string drawnLayer; ///< of that, and of glass; empty: the same one
    std::string water;      ///< the layer of its water, on which the fallen float; empty: they sink

    void OnCreated() override;
    const FieldList& Fields() const override;
};

} // namespace physics
