#include "engine/world/TemplateLoader.h"

#include "engine/world/Layers.h"
#include "engine/world/SceneObject.h"

#include <nlohmann/json.hpp>

using nlohmann::json;

namespace {

/// What an authored object says of itself, beside layer, components and children.
struct Heading {
    std::string id;
    std::string name;
    std::string tag;
    bool active = true;
    glm::vec3 position{0};
    glm::vec3 angles{0};
    glm::vec3 scale{1};

    const FieldList& Fields() const;
};
FIELDS(Heading, id, name, tag, active, position, angles, scale)

json TakeOut(json& object, const char* key) {
    const auto found = object.is_object() ? object.find(key) : object.end();
    if (found == object.end())
        return nullptr;
    json value = std::move(*found);
    object.erase(found);
    return value;
}

} // namespace

struct TemplateLoader::Unread {
    Component* component;
    json values;
};

TemplateLoader::TemplateLoader(Templates& templates, std::string file)
    : templates_(templates), file_(std::move(file)) {}
TemplateLoader::~TemplateLoader() = default;

std::unique_ptr<SceneObject> TemplateLoader::Read(std::string_view text) {
    std::unique_ptr<SceneObject> root = Build(ParseJson(text, {file_, ""}), nullptr);
    root_ = root.get();
    for (const auto& [component, values] : unread_)
        ReadJson(*component, values, {file_, component->Describe()}, this);
    Number(*root, 0);
    return root;
}

std::size_t TemplateLoader::Number(SceneObject& object, std::size_t next) {
    object.number_ = next++;
    for (const auto& child : object.children_)
        next = Number(*child, next);
    return next;
}

std::unique_ptr<SceneObject> TemplateLoader::Build(json authored, SceneObject* parent) {
    std::unique_ptr<SceneObject> object(new SceneObject(nullptr));
    if (const json use = TakeOut(authored, "use"); !use.is_null())
        try {
            object = Templates::CopyAuthored(Named(use.is_string() ? use.get<std::string>() : use.dump()),
                                             nullptr);
        } catch (const std::invalid_argument& error) {
            throw ContentError({file_, parent ? parent->Describe() : ""}, "use", error.what());
        }
    object->parent_ = parent;
    Apply(*object, std::move(authored));
    return object;
}

void TemplateLoader::Apply(SceneObject& object, json authored) {
    const json components = TakeOut(authored, "components");
    const json children = TakeOut(authored, "children");
    ReadHeading(object, authored);
    const std::size_t copied = object.components_.size();
    for (const json& component : ListOf(components, object, "components"))
        AddComponent(object, component, copied > 0);
    for (const json& child : ListOf(children, object, "children"))
        AddChild(object, child);
}

void TemplateLoader::ReadHeading(SceneObject& object, json& authored) {
    if (authored.is_object() && authored.contains("name") && authored["name"].is_string())
        object.name = authored["name"]; // first, so that errors can tell it
    ReadLayer(object, TakeOut(authored, "layer"));
    const Transform& place = object.place.Local();
    Heading heading{"", object.name, object.tag, object.active_, place.position, place.Angles(), place.scale};
    ReadJson(heading, authored, PlaceOf(object), nullptr);
    object.tag = heading.tag;
    object.active_ = heading.active;
    object.place.SetLocal({heading.position, Transform::FromAngles(heading.angles), heading.scale});
    if (!heading.id.empty() && !ids_.emplace(heading.id, &object).second)
        throw ContentError(PlaceOf(object), "id", "\"" + heading.id + "\" stands there twice");
}

void TemplateLoader::ReadLayer(SceneObject& object, const json& layer) {
    if (layer.is_null())
        return;
    const int number = layer.is_string()           ? layers::Find(layer.get<std::string>())
                       : layer.is_number_integer() ? layer.get<int>()
                                                   : -1;
    if (number < 0 || number > 31)
        throw ContentError(PlaceOf(object), "layer", "there is no layer " + layer.dump());
    object.layer_ = number;
}

void TemplateLoader::AddComponent(SceneObject& object, json authored, bool isCopy) {
    const json type = TakeOut(authored, "type");
    const auto known = ComponentTypes().find(type.is_string() ? type.get<std::string>() : "");
    if (known == ComponentTypes().end())
        throw ContentError(PlaceOf(object), "components", "unknown type " + type.dump());
    Component* component = nullptr;
    for (const auto& each : object.components_)
        if (isCopy && !component && each->type_ == known->second)
            component = each.get();
    if (!component)
        component = &object.Attach(known->second->create(), *known->second);
    if (const json enabled = TakeOut(authored, "enabled"); enabled.is_boolean())
        component->enabled_ = enabled.get<bool>();
    // "type" tells the class, so a field of that name is written ".type".
    if (json field = TakeOut(authored, ".type"); !field.is_null())
        authored["type"] = std::move(field);
    unread_.push_back({component, std::move(authored)});
}

void TemplateLoader::AddChild(SceneObject& object, json authored) {
    const bool isNew = !authored.is_object() || authored.contains("use") || !authored.contains("name");
    SceneObject* copied =
        isNew || !authored["name"].is_string() ? nullptr : object.Child(authored["name"].get<std::string>());
    if (copied && copied->number_ != 0) // from the used template, not from this file
        Apply(*copied, std::move(authored));
    else
        object.children_.push_back(Build(std::move(authored), &object));
}

const json& TemplateLoader::ListOf(const json& list, const SceneObject& object, const char* key) const {
    if (!list.is_array() && !list.is_null())
        throw ContentError(PlaceOf(object), key, "expected a list, found " + list.dump());
    return list;
}

SceneObject& TemplateLoader::Named(std::string_view path) {
    named_.insert("templates/" + std::string(path));
    return templates_.Get(path);
}

SceneObject& TemplateLoader::Find(std::string_view reference) {
    if (reference.starts_with("res:"))
        return Named(reference.substr(4));
    const std::size_t end = std::min(reference.find('/'), reference.size());
    const auto found = reference.starts_with('@') ? ids_.find(reference.substr(1, end - 1)) : ids_.end();
    if (found == ids_.end())
        throw std::invalid_argument("no object has the id " + std::string(reference));
    SceneObject* object =
        end == reference.size() ? found->second : found->second->Child(reference.substr(end + 1));
    if (!object)
        throw std::invalid_argument("there is no " + std::string(reference));
    return *object;
}

SceneObject& TemplateLoader::MakePoint(glm::vec3 position) {
    std::unique_ptr<SceneObject> point(new SceneObject(nullptr));
    point->name = "Point";
    point->parent_ = root_;
    point->place.SetLocalPosition(position);
    return *root_->children_.emplace_back(std::move(point));
}

ContentPlace TemplateLoader::PlaceOf(const SceneObject& object) const { return {file_, object.Describe()}; }
