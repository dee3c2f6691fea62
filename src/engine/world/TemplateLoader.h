#pragma once

#include "engine/world/Templates.h"

#include <nlohmann/json_fwd.hpp>

/// Reads one file. Builds all objects first and reads the values of their components then, so that a
/// reference may point ahead.
class TemplateLoader : private ObjectSource {
public:
    TemplateLoader(Templates& templates, std::string file);
    ~TemplateLoader() override;

    std::unique_ptr<SceneObject> Read(std::string_view text);
    const std::set<std::string>& NamedFiles() const { return named_; } ///< by "use" and "res:"

private:
    struct Unread;

    std::unique_ptr<SceneObject> Build(nlohmann::json authored, SceneObject* parent);
    void Apply(SceneObject& object, nlohmann::json authored);
    void ReadHeading(SceneObject& object, nlohmann::json& authored);
    void ReadLayer(SceneObject& object, const nlohmann::json& layer);
    void AddComponent(SceneObject& object, nlohmann::json authored, bool isCopy);
    void AddChild(SceneObject& object, nlohmann::json authored);
    const nlohmann::json& ListOf(const nlohmann::json& list, const SceneObject& object,
                                 const char* key) const;
    SceneObject& Named(std::string_view path);
    static std::size_t Number(SceneObject& object, std::size_t next);

    SceneObject& Find(std::string_view reference) override;
    SceneObject& MakePoint(glm::vec3 position) override;
    ContentPlace PlaceOf(const SceneObject& object) const;

    Templates& templates_;
    std::string file_;
    SceneObject* root_ = nullptr;
    std::map<std::string, SceneObject*, std::less<>> ids_;
    std::vector<Unread> unread_;
    std::set<std::string> named_;
};
