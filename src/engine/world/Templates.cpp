#include "engine/world/Templates.h"

#include "engine/world/SceneObject.h"

#include <nlohmann/json.hpp>

using nlohmann::json;

namespace {

/// What an authored object says of itself, beside components and children.
struct Heading {
    std::string id;
    std::string name;
    std::string tag;
    int layer = 0;
    bool active = true;
    glm::vec3 position{0};
    glm::vec3 angles{0};
    glm::vec3 scale{1};

    const FieldList& Fields() const;
};
FIELDS(Heading, id, name, tag, layer, active, position, angles, scale)

json TakeOut(json& object, const char* key) {
    const auto found = object.find(key);
    if (found == object.end())
        return nullptr;
    json value = std::move(*found);
    object.erase(found);
    return value;
}

} // namespace

/// Builds all objects first and reads the values of their components then, so that a reference may point
/// ahead.
class Templates::Loader {
public:
    Loader(const Templates& templates, std::string file) : templates_(templates), file_(std::move(file)) {}

    std::unique_ptr<SceneObject> Read(std::string_view text) {
        std::unique_ptr<SceneObject> root = Build(ParseJson(text, {file_, ""}), nullptr);
        const FindObject find = [this](std::string_view id) -> SceneObject& { return Find(id); };
        for (const auto& [component, values] : unread_)
            ReadJson(*component, values, {file_, component->Describe()}, find);
        return root;
    }

private:
    std::unique_ptr<SceneObject> Build(json authored, SceneObject* parent) {
        std::unique_ptr<SceneObject> object(new SceneObject(nullptr));
        object->parent_ = parent;
        object->number_ = count_++;
        if (authored.is_object() && authored.contains("name") && authored["name"].is_string())
            object->name = authored["name"];
        const json components = TakeOut(authored, "components");
        const json children = TakeOut(authored, "children");
        ReadHeading(*object, authored);
        for (const json& component : ListOf(components, *object, "components"))
            AddComponent(*object, component);
        for (const json& child : ListOf(children, *object, "children"))
            object->children_.push_back(Build(child, object.get()));
        return object;
    }

    void ReadHeading(SceneObject& object, const json& authored) {
        Heading heading;
        ReadJson(heading, authored, PlaceOf(object), nullptr);
        object.tag = heading.tag;
        object.layer = heading.layer;
        object.active_ = heading.active;
        object.place = {.position = heading.position, .scale = heading.scale};
        object.place.SetAngles(heading.angles);
        if (!heading.id.empty() && !ids_.emplace(heading.id, &object).second)
            throw ContentError(PlaceOf(object), "id", "\"" + heading.id + "\" stands there twice");
    }

    void AddComponent(SceneObject& object, json authored) {
        const json type = authored.is_object() ? TakeOut(authored, "type") : nullptr;
        const auto known = ComponentTypes().find(type.is_string() ? type.get<std::string>() : "");
        if (known == ComponentTypes().end())
            throw ContentError(PlaceOf(object), "components", "unknown type " + type.dump());
        Component& component = object.Attach(known->second->create(), *known->second);
        unread_.emplace_back(&component, std::move(authored));
    }

    const json& ListOf(const json& list, const SceneObject& object, const char* key) const {
        if (!list.is_array() && !list.is_null())
            throw ContentError(PlaceOf(object), key, "expected a list, found " + list.dump());
        return list;
    }

    SceneObject& Find(std::string_view id) const {
        if (!id.starts_with('@'))
            return templates_.Get(id);
        if (const auto found = ids_.find(id.substr(1)); found != ids_.end())
            return *found->second;
        throw std::invalid_argument("no object has the id " + std::string(id));
    }

    Place PlaceOf(const SceneObject& object) const { return {file_, object.Describe()}; }

    const Templates& templates_;
    std::string file_;
    std::size_t count_ = 0;
    std::map<std::string, SceneObject*, std::less<>> ids_;
    std::vector<std::pair<Component*, json>> unread_;
};

/// Copies a part of a template and keeps the copies by their number, which is all that re-pointing needs.
class Templates::Repointer : public FieldVisitor {
public:
    Repointer(const SceneObject& original, World& world) : first_(original.number_), world_(world) {}

    std::unique_ptr<SceneObject> Copy(const SceneObject& original, SceneObject* parent) {
        std::unique_ptr<SceneObject> copy(new SceneObject(&world_));
        copies_.push_back(copy.get());
        copy->name = original.name;
        copy->tag = original.tag;
        copy->layer = original.layer;
        copy->place = original.place;
        copy->active_ = original.active_;
        copy->parent_ = parent;
        copy->original_ = const_cast<SceneObject*>(&original);
        for (const auto& component : original.components_) {
            Component& twin = copy->Attach(component->type_->create(), *component->type_);
            twin.Fields().Copy(RecordView(twin).address, RecordView(*component).address);
        }
        for (const auto& child : original.children_)
            copy->children_.push_back(Copy(*child, copy.get()));
        return copy;
    }

    void RepointAll() {
        for (const SceneObject* copy : copies_)
            for (const auto& component : copy->components_)
                Record(RecordView(*component).address, component->Fields());
    }

    void Reference(Ref<Referable>& target, Pick pick) override {
        const Referable* any = target.Get();
        const auto* component = dynamic_cast<const Component*>(any);
        const auto* object = component ? &component->Object() : dynamic_cast<const SceneObject*>(any);
        if (!object || object->number_ - first_ >= copies_.size())
            return;
        SceneObject& twin = *copies_[object->number_ - first_];
        if (twin.original_.Get() == object)
            target = pick(twin);
    }

private:
    std::size_t first_;
    World& world_;
    std::vector<SceneObject*> copies_;
};

SceneObject& Templates::Load(const std::string& file, std::string_view text) {
    std::unique_ptr<SceneObject> loaded = Loader(*this, file).Read(text);
    return *(templates_[file] = std::move(loaded));
}

SceneObject& Templates::Get(std::string_view file) const {
    if (const auto found = templates_.find(file); found != templates_.end())
        return *found->second;
    throw std::invalid_argument("no template \"" + std::string(file) + "\" is loaded");
}

std::unique_ptr<SceneObject> Templates::Copy(const SceneObject& given, World& world) {
    const SceneObject* original = given.world_ ? given.original_.Get() : &given;
    if (!original)
        throw std::logic_error(given.Describe() + " was not made from a template");
    Repointer repointer(*original, world);
    std::unique_ptr<SceneObject> copy = repointer.Copy(*original, nullptr);
    repointer.RepointAll();
    return copy;
}
