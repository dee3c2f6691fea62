#include "engine/world/World.h"

#include "engine/base/Log.h"
#include "engine/world/SmoothMotion.h"

namespace {

World* current = nullptr;

/// The first active one of this path, below `top` or `top` itself.
SceneObject* FindActive(SceneObject& top, std::string_view path) {
    if (!top.IsActiveItself())
        return nullptr;
    const std::size_t end = std::min(path.find('/'), path.size());
    if (top.name == path.substr(0, end)) {
        SceneObject* found = end == path.size() ? &top : top.Child(path.substr(end + 1));
        if (found && found->IsActive())
            return found;
    }
    for (std::size_t i = 0; i < top.ChildCount(); ++i)
        if (SceneObject* found = FindActive(*top.Child(i), path))
            return found;
    return nullptr;
}

} // namespace

World::World(std::uint64_t seed) : random(seed), report([](const std::string& text) { Log::Error(text); }) {
    if (current)
        throw std::logic_error("there is a world already");
    current = this;
}

World::~World() {
    ending_ = true;
    scenes.ClearAll();
    FreeDestroyed();
    current = nullptr;
}

World& World::Current() {
    if (!current)
        throw std::logic_error("there is no world");
    return *current;
}

bool World::Exists() { return current; }

SceneObject& World::Create(std::string name, SceneObject* parent) {
    std::unique_ptr<SceneObject> object(new SceneObject(this));
    object->name = std::move(name);
    return Adopt(std::move(object), parent);
}

SceneObject& World::Clone(const SceneObject& original, SceneObject* parent) {
    SceneObject& clone = Adopt(Templates::Copy(original, *this), parent);
    clone.Awake();
    return clone;
}

SceneObject& World::Clone(const SceneObject& original, SceneObject* parent, const Transform& local) {
    SceneObject& clone = Adopt(Templates::Copy(original, *this), parent);
    clone.place.SetLocal(local);
    clone.Awake();
    return clone;
}

SceneObject& World::Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent) {
    if (ending_)
        throw std::logic_error("the world is ending: no place for " + object->name);
    if (parent)
        parent->RequireAlive();
    object->parent_ = parent;
    if (!parent && !object->scene_)
        object->scene_ = scenes.current_;
    object->place.Touch();
    return *object->Siblings().emplace_back(std::move(object));
}

std::vector<SceneObject*> World::Roots() const {
    std::vector<SceneObject*> roots;
    const auto take = [&roots](const Scene& scene) {
        for (const auto& root : scene.roots)
            roots.push_back(root.get());
    };
    take(scenes.lasting_);
    take(scenes.first_);
    for (const auto& scene : scenes.scenes_)
        take(*scene);
    return roots;
}

SceneObject* World::Find(std::string_view path) const {
    for (SceneObject* root : Roots())
        if (SceneObject* found = FindActive(*root, path))
            return found;
    return nullptr;
}

void World::Step(double realSeconds) {
    clock.Advance(realSeconds);
    while (physicsTime_ + Clock::PhysicsStep <= clock.now + 1e-9) {
        physicsTime_ += Clock::PhysicsStep;
        StartNew();
        SmoothMotion::BeginStep();
        Walk(FrameHook::PhysicsStep, [](Component& component) { component.OnPhysicsStep(); });
        Raise(simulate, "physics");
        SmoothMotion::EndStep();
    }
    SmoothMotion::SetShare((clock.now - physicsTime_) / Clock::PhysicsStep);
    Raise(readInput, "input");
    StartNew();
    Walk(FrameHook::Frame, [](Component& component) { component.OnFrame(); });
    routines.Run(clock, false);
    RunDelayed(false);
    scenes.Work();
    Raise(animate, "animation");
    Walk(FrameHook::AfterFrame, [](Component& component) { component.OnAfterFrame(); });
    FreeDestroyed();
    Raise(draw, "picture");
    routines.Run(clock, true);
    RunDelayed(true);
}

void World::Run(double realSeconds, double frame) {
    for (double passed = 0; passed < realSeconds - 1e-9; passed += frame)
        Step(frame);
}

bool World::RunUntil(const std::function<bool()>& done, double longest, double frame) {
    for (double passed = 0; !done(); passed += frame) {
        if (passed >= longest)
            return false;
        Step(frame);
    }
    return true;
}

void World::Pause(bool paused) {
    Walk(FrameHook::Paused, [paused](Component& component) { component.OnPaused(paused); });
}

void World::ReportCurrentException(const std::string& who) {
    try {
        throw;
    } catch (const std::exception& error) {
        report(who + ": " + error.what());
    } catch (...) {
        report(who + ": threw something that is no exception");
    }
}

void World::Raise(const Event<>& part, const char* name) {
    try {
        part.Raise();
    } catch (...) {
        ReportCurrentException(name);
    }
}

void World::Enlist(Component& component) {
    new_.push_back(&component);
    for (std::size_t hook = 0; hook < walked_.size(); ++hook)
        if (component.type_->hooks[hook])
            walked_[hook].push_back(&component);
}

/// What a hook adds to the list waits for the next walk.
template <class Call> void World::Walk(FrameHook hook, Call call) {
    const std::vector<Component*>& list = walked_[static_cast<std::size_t>(hook)];
    for (std::size_t i = 0, count = list.size(); i < count; ++i) {
        Component& component = *list[i];
        if (component.active_ && component.stage_ == Component::Stage::Started)
            Try(component, [&] { call(component); });
    }
}

void World::StartNew() {
    if (new_.empty())
        return;
    for (Component* component : std::exchange(new_, {})) {
        if (component->active_ && component->stage_ == Component::Stage::Created) {
            component->stage_ = Component::Stage::Started;
            Try(*component, [component] { component->OnFirstFrame(); });
        } else if (component->stage_ == Component::Stage::Created) {
            new_.push_back(component);
        }
    }
}

void World::RunDelayed(bool frameEnd) {
    delays.Run(frameEnd, [this](const Delays::Call& call) {
        try {
            call();
        } catch (...) {
            ReportCurrentException("a delayed call");
        }
    });
}

void World::Bury(std::unique_ptr<Referable> dead) {
    if (dead)
        dead_.push_back(std::move(dead));
}

void World::FreeDestroyed() {
    for (std::size_t i = 0; i < doomed_.size(); ++i)
        Handler<>{doomed_[i]}(); // a copy: the list may grow meanwhile
    doomed_.clear();
    if (dead_.empty())
        return;
    const auto hasEnded = [](const Component* each) { return each->stage_ == Component::Stage::Ended; };
    std::erase_if(new_, hasEnded);
    for (auto& list : walked_)
        std::erase_if(list, hasEnded);
    const auto freed = std::exchange(dead_, {});
}
