#pragma once

#include "engine/base/Event.h"
#include "engine/base/Random.h"
#include "engine/world/Clock.h"
#include "engine/world/Delays.h"
#include "engine/world/SceneObject.h"
#include "engine/world/Scenes.h"
#include "engine/world/Templates.h"

/// Everything that lives, stepped frame by frame, with or without a window. One at a time. A test builds one
/// in a line and steps it: `World world; world.Create("Guard").Add<Npc>(); world.Run(2);`
class World {
public:
    explicit World(std::uint64_t seed = 1);
    /// Ends all objects, the youngest first; what lives across scenes comes last.
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;

    static World& Current(); ///< throws when there is none
    static bool Exists();
    bool IsEnding() const { return ending_; } ///< nothing can be made any more
    bool IsInEndHook() const {
        return endHooks_ > 0;
    } ///< a disabled or destroyed hook of something that ends

    Clock clock;
    Random random;
    Templates templates;
    Scenes scenes{*this};
    Routines routines;
    Delays delays{clock};

    /// Where the parts of the engine that are not scene objects take their turn in a frame.
    Event<> simulate, readInput, animate, draw;

    /// Gets what was caught at the engine's edge; the default writes it to the log.
    std::function<void(const std::string&)> report;

    SceneObject& Create(std::string name, SceneObject* parent = nullptr);
    /// Of a template, a part of one, or an object that was cloned: always as it was authored. Created and
    /// enabled hooks have run when this returns. Becomes the last child and keeps its local place.
    SceneObject& Clone(const SceneObject& original, SceneObject* parent = nullptr);
    /// The same, standing where you say before its hooks run.
    SceneObject& Clone(const SceneObject& original, SceneObject* parent, const Transform& local);

    /// In all loaded scenes, in a fixed order: those that live across scenes first, then scene by scene.
    std::vector<SceneObject*> Roots() const;
    /// The first active one of this name, wherever it stands; or "House/Cellar", a child of such a one.
    SceneObject* Find(std::string_view path) const;
    template <class T> std::vector<T*> FindAll(bool inactive = false) const {
        std::vector<T*> found;
        for (const SceneObject* root : Roots())
            std::ranges::copy(root->GetAll<T>(inactive), std::back_inserter(found));
        return found;
    }

    void Step(double realSeconds); ///< one frame
    /// Frames of `frame` seconds until so much real time has passed.
    void Run(double realSeconds, double frame = 1.0 / 60);
    /// The same until `done` holds; false when it did not within the time.
    bool RunUntil(const std::function<bool()>& done, double longest = 60, double frame = 1.0 / 60);
    void Pause(bool paused); ///< the application was minimised or suspended, or is back

    /// Runs a hook; reports what it throws under the name of `who`.
    template <class Call> void Try(const Referable& who, Call&& call) {
        try {
            call();
        } catch (...) {
            ReportCurrentException(who.Describe());
        }
    }
    void ReportCurrentException(const std::string& who);

private:
    friend class Component;
    friend class SceneObject;
    friend class Scenes;

    SceneObject& Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent);
    void Enlist(Component& component);
    template <class Call> void Walk(FrameHook hook, Call call);
    void StartNew();
    void RunDelayed(bool frameEnd);
    void Raise(const Event<>& part, const char* name);
    void DestroyLater(const Handler<>& destroy) { doomed_.push_back(destroy); }
    void Bury(std::unique_ptr<Referable> dead);
    void FreeDestroyed();

    bool ending_ = false;
    int endHooks_ = 0;
    double physicsTime_ = 0;                       ///< game time up to which the physics has been stepped
    std::vector<std::unique_ptr<Referable>> dead_; ///< destroyed in this frame, in memory until it ends
    std::vector<Handler<>> doomed_;                ///< calls of DestroyNow for the end of the frame
    std::vector<Component*> new_;                  ///< wait for their first frame
    std::array<std::vector<Component*>, static_cast<std::size_t>(FrameHook::Count)> walked_;
};
