#include "engine/world/Scenes.h"

#include "engine/base/Log.h"
#include "engine/world/World.h"

Ref<SceneLoad> Scenes::Load(std::string name, SceneKind kind) {
    std::erase_if(loads_, [](const auto& load) { return load->IsDone(); });
    return loads_.emplace_back(std::make_unique<SceneLoad>(std::move(name), kind)).get();
}

void Scenes::Unload(std::string_view name) {
    const auto found =
        std::ranges::find(scenes_, name, [](const auto& scene) { return std::string_view(scene->name); });
    if (found == scenes_.end())
        return Log::Warning("there is no scene " + std::string(name) + " to unload");
    if (current_ == found->get())
        current_ = &first_;
    Clear(**found);
    scenes_.erase(found);
}

bool Scenes::IsLoaded(std::string_view name) const {
    return std::ranges::any_of(scenes_, [name](const auto& scene) { return scene->name == name; });
}

bool Scenes::Exists(std::string_view name) const {
    return world_.templates.readFile && world_.templates.readFile("scenes/" + std::string(name) + ".json");
}

void Scenes::Work() {
    const auto next = std::ranges::find_if(loads_, [](const auto& load) { return !load->IsDone(); });
    if (next == loads_.end())
        return;
    SceneLoad& load = **next;
    if (load.progress_ < 0.9f)
        Prepare(load);
    else if (load.mayActivate)
        Activate(load);
}

/// One frame for reading, one for building.
void Scenes::Prepare(SceneLoad& load) {
    try {
        SceneObject& content = world_.templates.GetScene(load.name);
        if (load.progress_ > 0)
            load.content_ = Templates::Copy(content, world_);
        load.progress_ = load.content_ ? 0.9f : 0.45f;
    } catch (const std::exception& error) {
        load.failed_ = true;
        Log::Error("scene " + load.name + " cannot be loaded: " + error.what());
    }
}

/// What the ending objects still make belongs to the new scene already.
void Scenes::Activate(SceneLoad& load) {
    Scene& entered = *scenes_.emplace_back(std::make_unique<Scene>(Scene{load.name, {}}));
    if (load.kind == SceneKind::Single) {
        current_ = &entered;
        Clear(first_);
        while (scenes_.front().get() != &entered) {
            Clear(*scenes_.front());
            scenes_.erase(scenes_.begin());
        }
    }
    std::vector<Ref<SceneObject>> roots;
    for (auto& root : std::exchange(load.content_->children_, {})) {
        root->parent_ = nullptr;
        root->scene_ = &entered;
        root->place.Touch();
        roots.push_back(root.get());
        entered.roots.push_back(std::move(root));
    }
    load.content_.reset();
    load.progress_ = 1;
    for (const Ref<SceneObject>& root : roots)
        if (root)
            root->Awake();
    loaded.Raise(load.name, load.kind);
}

void Scenes::Clear(Scene& scene) {
    while (!scene.roots.empty())
        scene.roots.back()->DestroyNow();
}

void Scenes::ClearAll() {
    for (std::size_t i = scenes_.size(); i-- > 0;)
        Clear(*scenes_[i]);
    Clear(first_);
    Clear(lasting_);
    loads_.clear();
}
