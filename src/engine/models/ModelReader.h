#pragma once

#include "engine/models/Bodies.h"
#include "engine/models/LineOptions.h"
#include "engine/models/ModelLibrary.h"

#include <span>

namespace models {

/// Builds one model out of the lines of its file.
class ModelReader {
public:
    /// `far` goes to the parameter of that name of every model that has one. At 2 round bodies lose the rings
    /// that hardly change their shape.
    explicit ModelReader(ModelLibrary& library, int far = 0) : library_(library), far_(far) {}

    /// Adds the model `name`, with the parameters `given`, at the place `where`.
    void Add(const std::string& name, const Names& given, const glm::mat4& where);
    Model Finish();
    bool HasFarVariant() const { return hasFarVariant_; }

private:
    using Lines = std::span<const TextLine>;

    std::vector<Lines> Family(const std::string& name);
    void Run(Lines lines, Names& names, const glm::mat4& where);
    void RunLine(const TextLine& line, Names& names, const glm::mat4& where);
    void UseModel(const TextLine& line, const Names& names, const glm::mat4& where);
    void RunBlock(const TextLine& head, Lines inside, Names& names, const glm::mat4& where);
    void AddSpot(const std::string& clip, const glm::mat4& where);
    void AddBone(const TextLine& line, const Names& names);
    void AddCollider(const LineOptions& options, const glm::mat4& where);
    void AddBody(const std::string& kind, const LineOptions& options, const glm::mat4& where);
    void AddFaces(const Body& body, const LineOptions& options, const glm::mat4& where, int bone);
    ModelLibrary::Colour ColourOf(const std::string& name, float brightness) const;
    int BoneIndex(const std::string& name) const;
    std::uint8_t SoftBone(int bone, glm::vec3 corner, bool hem) const;

    ModelLibrary& library_;
    int far_;
    Model model_;
    int depth_ = 0; ///< Models within models.
    int bone_ = -1;
    int mirrorBone_ = -1;
    bool hasFarVariant_ = false;
};

} // namespace models
