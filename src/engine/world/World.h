#pragma once

#include "engine/world/Clock.h"
#include "engine/base/Event.h"
#include "engine/base/Random.h"
#include "engine/world/SceneObject.h"
#include "engine/world/Templates.h"

/// Everything that lives, stepped frame by frame, with or without a window. One at a time.
class World {
public:
    explicit World(std::uint64_t seed = 1);
    /// Ends the objects first and the managers after them, the youngest first.
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    static World& Current(); ///< throws when there is none
    bool IsEnding() const { return ending_; }

    Clock clock;
    Random random;
    Templates templates;
    Routines routines;

    /// Where the parts of the engine that are not scene objects take their turn in a frame.
    Event<> simulate, readInput, animate, draw;

    /// Gets what was caught at the engine's edge. Writes to stderr unless somebody else listens.
    std::function<void(const std::string&)> report;

    SceneObject& Create(std::string name, SceneObject* parent = nullptr);
    /// Of a template, a part of one, or an object that was cloned: always as it was authored. Created and
    /// enabled hooks have run when this returns.
    SceneObject& Clone(const SceneObject& original, SceneObject* parent = nullptr);

    /// One frame. The main loop limits the seconds after a pause: every 0.02 s of them is a physics step.
    void Step(double realSeconds);
    void Pause(bool paused);

    /// Calls after so many game seconds, never in this frame; with zero or less, before this returns. Not
    /// when the receiver is gone by then.
    void Delay(double seconds, const Handler<>& handler);
    void Cancel(const Handler<>& handler); ///< the equal one that was due last

    /// Keeps a manager until the world ends.
    void Keep(std::unique_ptr<Referable> manager) { managers_.push_back(std::move(manager)); }

    /// Runs a hook; logs what it throws under the name of `who`.
    template <class Call> void Try(const Referable& who, Call&& call) {
        try {
            call();
        } catch (...) {
            ReportCurrentException(who);
        }
    }
    void ReportCurrentException(const Referable& who);

private:
    friend class Component;
    friend class SceneObject;

    SceneObject& Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent);
    void Enlist(Component& component);
    template <class Call> void Walk(FrameHook hook, Call call);
    void StartNew();
    void RunDelayed();
    void Try(const Handler<>& handler);
    void DestroyLater(const Handler<>& destroy) { doomed_.push_back(destroy); }
    void Bury(std::unique_ptr<Referable> dead);
    void FreeDestroyed();

    bool ending_ = false;
    long long physicsSteps_ = 0;
    std::vector<std::unique_ptr<Referable>> managers_;
    SceneObject::Owned roots_;
    std::vector<std::unique_ptr<Referable>> dead_; ///< destroyed in this frame, in memory until it ends
    std::vector<Handler<>> doomed_;                ///< calls of DestroyNow for the end of the frame
    std::vector<Component*> new_;                  ///< wait for their first frame
    std::array<std::vector<Component*>, static_cast<std::size_t>(FrameHook::Count)> walked_;
    std::multimap<double, Handler<>> delayed_; ///< by the game second at which they are due
};
