#pragma once

#include "engine/base/Fields.h"
#include "engine/world/Routine.h"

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
/// hook is logged, and the next hook still runs.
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

    void Destroy();    ///< when the frame ends
    void DestroyNow(); ///< at once; the memory stays until the frame ends

    /// Runs to its first wait before this returns. Stops when the component is destroyed or its object
    /// deactivated, not when only the component is disabled. Empty when the object is not active.
    Ref<RunningRoutine> Start(Routine routine);
    void Stop(Ref<RunningRoutine> routine);
    void StopRoutines();

private:
    friend class SceneObject;
    friend class TemplateLoader;
    friend class Templates;
    friend class World;

    void Begin();
    void Refresh();
    void End();

    SceneObject* object_ = nullptr;
    const ComponentType* type_ = nullptr;
    enum class Stage : char { Built, Created, Started, Ended } stage_ = Stage::Built;
    bool enabled_ = true;
    bool active_ = false;
    bool hasRoutines_ = false;
};
