#pragma once

#include "engine/models/ModelBuilder.h"

#include <set>
#include <span>

namespace models {

/// Runs the lines of a model file and of the models it uses.
class ModelReader {
public:
    /// `far` goes to the parameter of that name of every model that has one. At 2 round bodies lose the rings
    /// that hardly change their shape.
    explicit ModelReader(ModelLibrary& library, int far = 0)
        : library_(library), far_(far), builder_(library, far > 1) {}

    /// Adds the model `name`, with the parameters `given`, at the place `where`.
    void Add(const std::string& name, const Names& given, const glm::mat4& where);
    /// What each parameter of that model stands for.
    Names ParametersOf(const std::string& name, const Names& given);
    Model Finish() { return builder_.Finish(); }
    bool HasFarVariant() const { return hasFarVariant_; }

private:
    using Lines = std::span<const TextLine>;

    std::vector<Lines> Family(const std::string& name);
    std::set<std::string> SetParameters(const std::vector<Lines>& family, Names& names) const;
    const std::string& SetParameter(const TextLine& line, Names& names) const;
    void FollowNames(const std::set<std::string>& parameters, Names& names) const;
    void Run(Lines lines, Names& names, const glm::mat4& where);
    static Lines InsideOf(Lines block);
    void RunBlock(const TextLine& head, Lines inside, Names& names, const glm::mat4& where);
    void RunLine(const TextLine& line, Names& names, const glm::mat4& where);
    void UseModel(const TextLine& line, const Names& names, const glm::mat4& where);

    ModelLibrary& library_;
    int far_;
    ModelBuilder builder_;
    int depth_ = 0; ///< Models within models.
    bool hasFarVariant_ = false;
};

} // namespace models
