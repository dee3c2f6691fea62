#include "engine/world/Templates.h"

#include "engine/base/Log.h"
#include "engine/world/Layers.h"
#include "engine/world/TemplateLoader.h"
#include "engine/world/World.h"

/// Copies a part of a template and keeps the copies by their number, which is all that re-pointing needs.
class Templates::Repointer : public FieldVisitor {
public:
    /// `live` is what was asked to be cloned, when that is no template but itself a part of a clone.
    Repointer(const SceneObject& original, World* world, const SceneObject* live = nullptr)
        : first_(original.number_), world_(world), live_(live) {}

    std::unique_ptr<SceneObject> Copy(const SceneObject& original, SceneObject* parent) {
        std::unique_ptr<SceneObject> copy(new SceneObject(world_));
        copies_.push_back({copy.get(), &original});
        copy->name = original.name;
        copy->tag = original.tag;
        copy->layer_ = original.layer_;
        copy->place.SetLocal(original.place.Local());
        copy->active_ = original.active_;
        copy->parent_ = parent;
        if (world_)
            copy->original_ = const_cast<SceneObject*>(&original);
        else
            copy->number_ = original.number_;
        copy->components_.reserve(original.components_.size());
        for (const auto& component : original.components_) {
            Component& twin = copy->Attach(component->type_->create(), *component->type_);
            twin.enabled_ = component->enabled_;
            twin.Fields().Copy(RecordView(twin).address, RecordView(*component).address);
        }
        copy->children_.reserve(original.children_.size());
        for (const auto& child : original.children_)
            copy->children_.push_back(Copy(*child, copy.get()));
        return copy;
    }

    void RepointAll() {
        for (const auto& [copy, original] : copies_)
            for (const auto& component : copy->components_)
                Record(RecordView(*component).address, component->Fields());
    }

    void Reference(Ref<Referable>& target, Pick pick) override {
        const Referable* any = target.Get();
        const auto* component = dynamic_cast<const Component*>(any);
        const auto* object = component ? &component->Object() : dynamic_cast<const SceneObject*>(any);
        if (object && object->number_ - first_ < copies_.size())
            if (const auto& [twin, original] = copies_[object->number_ - first_]; original == object)
                return void(target = pick(*twin));
        if (SceneObject* neighbour = object && live_ ? LiveNeighbour(*object) : nullptr)
            target = pick(*neighbour);
    }

private:
    static const SceneObject& RootOf(const SceneObject& object) {
        return object.parent_ ? RootOf(*object.parent_) : object;
    }

    static SceneObject* FindCloneOf(const SceneObject& authored, SceneObject& below) {
        if (below.original_.Get() == &authored)
            return &below;
        for (const auto& child : below.children_)
            if (SceneObject* found = FindCloneOf(authored, *child))
                return found;
        return nullptr;
    }

    /// What another part of the same template has become beside `live_`: a copied guard must look for the
    /// people of the running level, not for those of its template.
    SceneObject* LiveNeighbour(const SceneObject& authored) const {
        if (&RootOf(authored) != &RootOf(*live_->original_))
            return nullptr;
        for (SceneObject* above = live_->parent_; above; above = above->parent_)
            if (SceneObject* found = FindCloneOf(authored, *above))
                return found;
        return nullptr;
    }

    std::size_t first_;
    World* world_; ///< null while one template is built from another
    const SceneObject* live_;
    std::vector<std::pair<SceneObject*, const SceneObject*>> copies_;
};

std::unique_ptr<SceneObject> Templates::CopyAuthored(const SceneObject& original, World* world) {
    Repointer repointer(original, world);
    std::unique_ptr<SceneObject> copy = repointer.Copy(original, nullptr);
    repointer.RepointAll();
    return copy;
}

std::unique_ptr<SceneObject> Templates::Copy(const SceneObject& given, World& world) {
    const SceneObject* original = given.world_ ? given.original_.Get() : &given;
    if (!original)
        throw std::logic_error(given.Describe() + " was not made from a template");
    Repointer repointer(*original, &world, given.world_ ? &given : nullptr);
    std::unique_ptr<SceneObject> copy = repointer.Copy(*original, nullptr);
    repointer.RepointAll();
    return copy;
}

SceneObject& Templates::Load(const std::string& path, std::string_view text) {
    return LoadFile("templates/" + path, text);
}

SceneObject& Templates::LoadFile(const std::string& file, std::string_view text) {
    Entry& entry = templates_[file];
    if (entry.isBeingRead)
        throw ContentError({file, ""}, "use", "a template cannot use itself");
    entry.isBeingRead = true;
    try {
        TemplateLoader loader(*this, file);
        std::unique_ptr<SceneObject> root = loader.Read(text);
        entry = {std::move(root), false, loader.NamedFiles()};
    } catch (...) {
        templates_.erase(file);
        throw;
    }
    return *entry.root;
}

SceneObject* Templates::FindFile(const std::string& file) {
    const auto known = templates_.find(file);
    if (known != templates_.end() && known->second.root)
        return known->second.root.get();
    if (known != templates_.end())
        throw std::invalid_argument("\"" + file + "\" uses itself");
    const auto text = readFile ? readFile(file + ".json") : std::nullopt;
    return text ? &LoadFile(file, *text) : nullptr;
}

SceneObject* Templates::Find(std::string_view path) {
    try {
        return FindFile("templates/" + std::string(path));
    } catch (const ContentError& problem) {
        Log::Error(problem.what());
        return nullptr;
    }
}

SceneObject& Templates::Get(std::string_view path) {
    if (SceneObject* found = FindFile("templates/" + std::string(path)))
        return *found;
    throw std::invalid_argument("there is no template \"" + std::string(path) + "\"");
}

SceneObject& Templates::GetScene(std::string_view name) {
    if (SceneObject* found = FindFile("scenes/" + std::string(name)))
        return *found;
    throw std::invalid_argument("there is no scene \"" + std::string(name) + "\"");
}

void Templates::CollectOriginals(const SceneObject& object, std::set<const SceneObject*>& roots) {
    const SceneObject* original = object.original_.Get();
    while (original && original->parent_)
        original = original->parent_;
    if (original)
        roots.insert(original);
    for (const auto& child : object.children_)
        CollectOriginals(*child, roots);
}

void Templates::FreeUnused(const std::set<std::string>& files, const World& world) {
    constexpr std::string_view sceneFolder = "scenes/";
    std::set<const SceneObject*> cloned;
    for (const SceneObject* root : world.Roots())
        CollectOriginals(*root, cloned);
    std::set<std::string> unused;
    std::vector<const Entry*> staying;
    for (const auto& [file, entry] : templates_) {
        const bool isComing =
            file.starts_with(sceneFolder) && world.scenes.IsComing(file.substr(sceneFolder.size()));
        if (!files.contains(file) || isComing || cloned.contains(entry.root.get()))
            staying.push_back(&entry);
        else
            unused.insert(file);
    }
    for (std::size_t i = 0; i < staying.size(); ++i)
        for (const std::string& file : staying[i]->names)
            if (unused.erase(file))
                staying.push_back(&templates_.at(file));
    for (const std::string& file : unused)
        templates_.erase(file);
}
