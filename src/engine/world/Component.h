#pragma once

#include "engine/base/Event.h"
#include "engine/base/Fields.h"
#include "engine/world/Routine.h"

#include <functional>

class Place;
class SceneObject;
class World;
struct ComponentType;

/// The beginning of a touch, as the one side is told of it.
struct Contact {
    Component& collider; ///< the other one; its object, name, tag and layer tell what was met
    bool solid;          ///< both sides are solid; otherwise at least one of them is a trigger
    glm::vec3 point;     ///< in the world
};

/// What a scene object can do. Override the hooks you need and leave them public: the engine looks at
/// compile time which ones there are, and the others cost nothing. An override that does not call its base
/// replaces it. A constructor knows neither object nor world; begin in OnCreated. An exception that leaves a
/// hook is logged, and the next hook still runs; one that leaves OnCreated also disables the component.
class Component : public Referable {
public:
    /// Inside the call that adds or clones, when all of the clone stands and is to be found; on an inactive
    /// object at its first activation.
    virtual void OnCreated() {}
    virtual void OnEnabled() {}     ///< whenever object and component have become active
    virtual void OnFirstFrame() {}  ///< once, before the first physics step or frame, when active
    virtual void OnFrame() {}       ///< once a frame
    virtual void OnPhysicsStep() {} ///< every 0.02 s of game time, before the simulation
    virtual void OnAfterFrame() {}  ///< when everything has moved
    virtual void OnDisabled() {}    ///< also before the end, when it was active
    virtual void OnDestroyed() {}   ///< references to it still work here, and no longer afterwards
    virtual void OnContact(const Contact&) {}
    /// Answers whether it knows this message.
    virtual bool OnMessage(std::string_view /*name*/, std::string_view /*value*/) { return false; }
    virtual void OnPaused(bool /*paused*/) {} ///< the application was minimised or suspended, or is back

    /// The authored values. Declare it and list them with FIELDS.
    virtual const FieldList& Fields() const;

    SceneObject& Object() const { return *object_; }
    Place& GetPlace() const; ///< that of its object
    World& GetWorld() const;
    std::string Describe() const override;

    bool IsActive() const { return active_; } ///< enabled, on an active object, and not ended
    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    bool HasEnded() const { return stage_ == Stage::Ended; } ///< true in its own destroyed hook already

    void Destroy();    ///< when the frame ends
    void DestroyNow(); ///< at once; the memory stays until the frame ends

    /// Runs to its first wait before this returns. Stops when the component is destroyed or its object
    /// deactivated, not when only the component is disabled. Empty when the object is not active.
    Ref<RunningRoutine> Start(Routine routine);
    void Stop(Ref<RunningRoutine> routine);
    void StopRoutines();

    /// `Listen(EngineNotifications::GpsUsed, &Guard::GpsUsedCallback)`: hears the event until this component
    /// ends, also while it is inactive. Nothing needs to be taken back. Twice: hears it twice.
    template <class Self, class... Args>
    void Listen(Event<Args...>& event, void (Self::*operation)(Args...)) {
        event.Add(Handler<Args...>::UntilEnded(&dynamic_cast<Self&>(*this), operation));
    }
    template <class Self, class... Args>
    void StopListening(Event<Args...>& event, void (Self::*operation)(Args...)) {
        event.Remove(Handler<Args...>::UntilEnded(&dynamic_cast<Self&>(*this), operation));
    }

    /// An operation of this component, `&Guard::Wake`, or a lambda, which may capture `this`.
    struct OwnCall : std::function<void(Component&)> {
        template <class Self>
        OwnCall(void (Self::*operation)())
            : function([operation](Component& self) { (dynamic_cast<Self&>(self).*operation)(); }) {}
        template <std::invocable Call> OwnCall(Call call) : function([call](Component&) { call(); }) {}
    };
    /// Calls that come later, timed as `Delays` says: at once with zero or less. They run also while the
    /// component is inactive, and are skipped when it has ended.
    void After(double gameSeconds, OwnCall call);
    void AfterFrames(float frames, OwnCall call);
    void AfterRealSeconds(double seconds, OwnCall call);
    /// For callbacks that others keep: one that does nothing once this component has ended, so `call` may
    /// capture `this`.
    template <class Call> auto WhileAlive(Call call) {
        return [self = Ref(this), call = std::move(call)](auto&&... args) {
            if (self && !self->HasEnded())
                call(std::forward<decltype(args)>(args)...);
        };
    }

private:
    friend class SceneObject;
    friend class TemplateLoader;
    friend class Templates;
    friend class World;

    void Begin();
    void Refresh();
    void End();
    std::function<void()> Guarded(OwnCall call);

    SceneObject* object_ = nullptr;
    const ComponentType* type_ = nullptr;
    enum class Stage : char { Built, Created, Started, Ended } stage_ = Stage::Built;
    bool enabled_ = true;
    bool active_ = false;
    bool hasRoutines_ = false;
};
