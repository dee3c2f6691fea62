#include "engine/world/World.h"

#include <iostream>

namespace {
World* current = nullptr;
}

World::World(std::uint64_t seed)
    : random(seed), report([](const std::string& text) { std::cerr << text << '\n'; }) {
    if (current)
        throw std::logic_error("there is a world already");
    current = this;
}

World::~World() {
    ending_ = true;
    while (!roots_.empty())
        roots_.back()->DestroyNow();
    FreeDestroyed();
    while (!managers_.empty())
        managers_.pop_back();
    current = nullptr;
}

World& World::Current() {
    if (!current)
        throw std::logic_error("there is no world");
    return *current;
}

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

SceneObject& World::Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent) {
    if (ending_)
        throw std::logic_error("the world is ending: no place for " + object->name);
    if (parent)
        parent->RequireAlive();
    object->parent_ = parent;
    return *object->Siblings().emplace_back(std::move(object));
}

void World::Step(double realSeconds) {
    clock.Advance(realSeconds);
    for (; static_cast<double>(physicsSteps_ + 1) * Clock::PhysicsStep <= clock.now + 1e-9; ++physicsSteps_) {
        Walk(FrameHook::PhysicsStep, [](Component& component) { component.OnPhysicsStep(); });
        simulate.Raise();
    }
    readInput.Raise();
    StartNew();
    Walk(FrameHook::Frame, [](Component& component) { component.OnFrame(); });
    routines.Run(clock, false);
    RunDelayed();
    animate.Raise();
    Walk(FrameHook::AfterFrame, [](Component& component) { component.OnAfterFrame(); });
    FreeDestroyed();
    draw.Raise();
    routines.Run(clock, true);
}

void World::Pause(bool paused) {
    Walk(FrameHook::Paused, [paused](Component& component) { component.OnPaused(paused); });
}

void World::Delay(double seconds, const Handler<>& handler) {
    if (seconds <= 0)
        Try(handler);
    else
        delayed_.emplace(clock.now + seconds, handler);
}

void World::Cancel(const Handler<>& handler) {
    const auto found = std::find_if(delayed_.rbegin(), delayed_.rend(),
                                    [&](const auto& waiting) { return waiting.second == handler; });
    if (found != delayed_.rend())
        delayed_.erase(std::next(found).base());
}

void World::ReportCurrentException(const Referable& who) {
    try {
        throw;
    } catch (const std::exception& error) {
        report(who.Describe() + ": " + error.what());
    } catch (...) {
        report(who.Describe() + ": threw something that is no exception");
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
    for (Component* component : std::exchange(new_, {})) {
        if (component->active_) {
            component->stage_ = Component::Stage::Started;
            Try(*component, [component] { component->OnFirstFrame(); });
        } else if (component->stage_ == Component::Stage::Created) {
            new_.push_back(component);
        }
    }
}

void World::Try(const Handler<>& handler) {
    if (const Referable* receiver = handler.Receiver())
        Try(*receiver, handler);
}

/// What a callback delays anew is due later than now, so this ends.
void World::RunDelayed() {
    while (!delayed_.empty() && delayed_.begin()->first <= clock.now)
        Try(delayed_.extract(delayed_.begin()).mapped());
}

void World::Bury(std::unique_ptr<Referable> dead) {
    if (dead)
        dead_.push_back(std::move(dead));
}

void World::FreeDestroyed() {
    for (std::size_t i = 0; i < doomed_.size(); ++i)
        Try(Handler<>(doomed_[i]));
    doomed_.clear();
    if (dead_.empty())
        return;
    const auto hasEnded = [](const Component* each) { return each->stage_ == Component::Stage::Ended; };
    std::erase_if(new_, hasEnded);
    for (auto& list : walked_)
        std::erase_if(list, hasEnded);
    const auto freed = std::exchange(dead_, {});
}
