#pragma once

#include "engine/models/Bodies.h"
#include "engine/models/ModelLibrary.h"
#include "engine/models/text/LineOptions.h"

namespace models {

/// Puts a model together out of what its lines describe. Throws ExpressionError for what cannot be.
class ModelBuilder {
public:
    /// `isPlain`: round bodies lose the rings that hardly change their shape.
    ModelBuilder(const ModelLibrary& library, bool isPlain) : library_(library), isPlain_(isPlain) {}

    /// What follows hangs on it.
    void AddBone(const std::string& name, const std::string& parent, const LineOptions& options);
    void StayOn(const std::string& bone);
    /// A lamp, a collider, a spot or a body.
    void Add(const std::string& word, const LineOptions& options, const glm::mat4& where);
    Model Finish();

private:
    void AddSpot(const LineOptions& options, const glm::mat4& where);
    void AddBody(const Body& body, const LineOptions& options, const glm::mat4& where);
    void AddFaces(const Body& body, const LineOptions& options, const glm::mat4& where, int bone);
    ModelLibrary::Colour ColourOf(const std::string& name, float brightness) const;
    int BoneIndex(const std::string& name) const;

    const ModelLibrary& library_;
    bool isPlain_;
    Model model_;
    int bone_ = -1, mirrorBone_ = -1;
};

} // namespace models
