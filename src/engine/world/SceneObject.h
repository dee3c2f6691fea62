#pragma once

#include "engine/world/Component.h"
#include "engine/world/Transform.h"

/// A named place in the world with components and children. Made by World::Create and World::Clone, freed by
/// the world. A template is made of scene objects too; it takes part in nothing and answers orders with an
/// exception.
class SceneObject final : public Referable {
public:
    std::string name;
    std::string tag;
    int layer = 0;
    Transform place; ///< as seen from the parent

    Transform PlaceInWorld() const { return parent_ ? place.Under(parent_->PlaceInWorld()) : place; }
    World& GetWorld() const;
    std::string Describe() const override; ///< the way from the root: `Guard/Head`

    bool IsActive() const { return active_ && (!parent_ || parent_->IsActive()); }
    /// An object is active when it and all above it are. The hooks of everything below run before this
    /// returns.
    void SetActive(bool active);

    SceneObject* Parent() const { return parent_; }
    /// Keeps `place`, so the object moves along. Throws when `parent` stands below this object.
    void SetParent(SceneObject* parent);
    /// A copy, so that a loop may add and destroy.
    std::vector<SceneObject*> Children() const;
    SceneObject* Child(std::string_view name) const;

    template <class T> T& Add() { return static_cast<T&>(Add(std::make_unique<T>(), componentType<T>)); }
    /// The first that is a T, or null. T may be a base class.
    template <class T> T* Get() const {
        for (const auto& component : components_)
            if (T* found = dynamic_cast<T*>(component.get()))
                return found;
        return nullptr;
    }
    /// What a Ref<T> to this object means: the object, or its component.
    template <class T> T* Part() {
        if constexpr (std::is_same_v<T, SceneObject>)
            return this;
        else
            return Get<T>();
    }

    void Send(std::string_view message); ///< to the components of this object, not to those below
    void Touch(SceneObject& other);      ///< a contact begins; the physics tells both sides
    void Destroy();                      ///< when the frame ends
    void DestroyNow(); ///< leaves the hierarchy at once; the memory stays until the frame ends

private:
    friend class Component;
    friend class Templates;
    friend class World;
    using Owned = std::vector<std::unique_ptr<SceneObject>>;

    explicit SceneObject(World* world) : world_(world) {}
    Component& Add(std::unique_ptr<Component> component, const ComponentType& type);
    Component& Attach(std::unique_ptr<Component> component, const ComponentType& type);
    void Awake();
    std::vector<Component*> ComponentsBelow() const;
    void CollectComponents(std::vector<Component*>& found) const;
    template <class Call> void Tell(Call call);
    void RequireAlive() const; ///< what is added to a dying object would never end
    void RetireAll();
    Owned& Siblings();
    std::unique_ptr<SceneObject> Release();
    std::unique_ptr<Component> Release(const Component& component);

    World* world_; ///< null in a template
    SceneObject* parent_ = nullptr;
    bool active_ = true;
    bool ending_ = false;
    Owned children_;
    std::vector<std::unique_ptr<Component>> components_;
    Ref<SceneObject> original_; ///< the part of a template that this was cloned from
    std::size_t number_ = 0;    ///< place in its template, counted downwards from the root
};
