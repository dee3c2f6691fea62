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
    const std::unique_ptr<Scene> scene = std::move(*found); // first, as its end may unload others
    scenes_.erase(found);
    if (current_ == scene.get())
        current_ = &first_;
    Clear(*scene);
}

bool Scenes::IsLoaded(std::string_view name) const {
    return std::ranges::any_of(scenes_, [name](const auto& scene) { return scene->name == name; });
}

bool Scenes::IsComing(std::string_view name) const {
    return std::ranges::any_of(loads_,
                               [name](const auto& load) { return load->name == name && !load->IsDone(); });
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
    auto entered = std::make_unique<Scene>(Scene{load.name, {}});
    if (load.kind == SceneKind::Single) {
        current_ = entered.get();
        Clear(first_);
        while (!scenes_.empty()) {
            const std::unique_ptr<Scene> old = std::move(scenes_.front());
            scenes_.erase(scenes_.begin());
            Clear(*old);
        }
    }
    const std::vector<Ref<SceneObject>> roots = MoveIn(*load.content_, *entered);
    scenes_.push_back(std::move(entered));
    const std::string name = load.name; // a hook that asks for the next load ends this one
    const SceneKind kind = load.kind;
    load.content_.reset();
    load.progress_ = 1;
    for (const Ref<SceneObject>& root : roots)
        if (root)
            root->Awake();
    try {
        loaded.Raise(name, kind);
    } catch (...) {
        world_.ReportCurrentException("scene " + name);
    }
}

std::vector<Ref<SceneObject>> Scenes::MoveIn(SceneObject& content, Scene& scene) {
    std::vector<Ref<SceneObject>> roots;
    for (auto& root : std::exchange(content.children_, {})) {
        root->parent_ = nullptr;
        root->scene_ = &scene;
        root->place.Touch();
        roots.push_back(root.get());
        scene.roots.push_back(std::move(root));
    }
    return roots;
}

void Scenes::Clear(Scene& scene) {
    while (!scene.roots.empty())
        scene.roots.back()->DestroyNow();
}

void Scenes::ClearAll() {
    while (!scenes_.empty()) {
        const std::unique_ptr<Scene> youngest = std::move(scenes_.back());
        scenes_.pop_back();
        Clear(*youngest);
    }
    Clear(first_);
    Clear(lasting_);
    loads_.clear();
}
