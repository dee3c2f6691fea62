#pragma once

#include "engine/models/Bodies.h"
#include "engine/models/Model.h"

namespace models {

/// Which vertices of a body follow two bones, by the option `soft`: base, top, both or hem. Until all bones
/// are known, the vertices only carry a mark.
class SoftVertices {
public:
    /// Throws ExpressionError for an unknown kind; an empty one marks nothing.
    SoftVertices(const Body& body, const std::string& kind);

    /// `bone` with the mark of a vertex at this height in the body.
    std::uint8_t Mark(int bone, float height) const;

    /// Then replaces each marked bone by the joint that the vertex follows.
    static void Bind(Model& model);

private:
    bool isHem_, base_, top_;
    float low_ = 1e9f, high_ = -1e9f;
};

} // namespace models
