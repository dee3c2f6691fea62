#pragma once

#include "engine/base/Fields.h"
#include "engine/world/Routine.h"

#include <map>

class SceneObject;
class World;

/// What a scene object can do. Override the hooks you need and leave them public: the engine looks at
/// compile time which ones there are, and the others cost nothing. A constructor knows neither object nor
/// world; begin in OnCreated. An exception that leaves a hook is logged, and the next hook still runs.
class Component : public Referable {
public:
    virtual void OnCreated() {}     ///< inside the call that adds or clones; the others can be found already
    virtual void OnEnabled() {}     ///< whenever object and component have become active
    virtual void OnFirstFrame() {}  ///< before any other frame hook
    virtual void OnFrame() {}       ///< once a frame
    virtual void OnPhysicsStep() {} ///< every 0.02 s of game time, before the simulation
    virtual void OnAfterFrame() {}  ///< when everything has moved
    virtual void OnDisabled() {}    ///< also before the end, when it was active
    virtual void OnDestroyed() {}   ///< references to it still work here, and no longer afterwards
    virtual void OnContact(SceneObject& /*other*/) {} ///< a contact begins
    virtual void OnMessage(std::string_view /*name*/) {}
    virtual void OnPaused(bool /*paused*/) {} ///< the application loses or regains its window

    /// The authored values. Declare it and list them with FIELDS.
    virtual const FieldList& Fields() const;

    SceneObject& Object() const { return *object_; }
    World& GetWorld() const;
    std::string Describe() const override;

    bool IsActive() const { return active_; }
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
    friend class Templates;
    friend class World;

    void Begin();
    void Refresh();
    void End();

    SceneObject* object_ = nullptr;
    const struct ComponentType* type_ = nullptr;
    enum class Stage : char { Built, Created, Started, Ended } stage_ = Stage::Built;
    bool enabled_ = true;
    bool active_ = false;
    bool hasRoutines_ = false;
};

enum class FrameHook { Frame, PhysicsStep, AfterFrame, Paused, Count };

struct ComponentType {
    std::string name; ///< in templates; empty when it was not registered
    std::unique_ptr<Component> (*create)();
    std::array<bool, static_cast<std::size_t>(FrameHook::Count)> hooks;
};

template <class T>
inline ComponentType componentType{
    "",
    []() -> std::unique_ptr<Component> { return std::make_unique<T>(); },
    {!std::is_same_v<decltype(&T::OnFrame), decltype(&Component::OnFrame)>,
     !std::is_same_v<decltype(&T::OnPhysicsStep), decltype(&Component::OnPhysicsStep)>,
     !std::is_same_v<decltype(&T::OnAfterFrame), decltype(&Component::OnAfterFrame)>,
     !std::is_same_v<decltype(&T::OnPaused), decltype(&Component::OnPaused)>}};

/// The component types that templates may name.
std::map<std::string, const ComponentType*, std::less<>>& ComponentTypes();

template <class T> void RegisterComponent(const std::string& name) {
    componentType<T>.name = name;
    ComponentTypes()[name] = &componentType<T>;
}
