#pragma once

#include "engine/models/Model.h"
#include "engine/world/Component.h"

#include <glm/glm.hpp>

#include <vector>

namespace picture {

/// Who moves the bones of models. All `ModelRenderer`s on its object and below it follow it, so a body and
/// what it wears are one skin. Asked once a frame, and only when somebody sees the body or its shadow.
class Bones : public Component {
public:
    /// From the model at rest to its pose: every bone, then the joint of every bone, which turns half as far.
    virtual const std::vector<glm::mat4>& Matrices() = 0;
    /// The same when they reach for this model; null leaves it at rest.
    const std::vector<glm::mat4>* MatricesFor(const models::Model& model) {
        const std::vector<glm::mat4>& matrices = Matrices();
        return matrices.size() < model.bones.size() * 2 ? nullptr : &matrices;
    }
    /// Stands still for a picture, as at the beginning of a clip: `people/waiting`. Throws when there is
    /// none.
    virtual void Strike(std::string_view /*pose*/) {}
    /// How far the body lies from its object, in the world: who fell from a roof is no longer where it stood.
    virtual glm::vec3 Drift() const { return glm::vec3(0); }
};

} // namespace picture
