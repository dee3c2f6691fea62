#pragma once

#include "engine/world/ComponentType.h"
#include "engine/world/Place.h"

struct Scene;

/// What to keep of a place when the parent changes.
enum class Keep { World, Local };

/// A named place in the world with components and children. Made by World::Create and World::Clone, freed by
/// the world. Belongs to the scene that was current when it was made and dies with it, unless it lives across
/// scenes. A template is made of scene objects too; it takes part in nothing and answers orders with an
/// exception.
class SceneObject final : public Referable {
public:
    std::string name;
    std::string tag;
    Place place{*this};

    World& GetWorld() const;
    std::string Describe() const override; ///< the way from the root: `Guard/Head`

    int Layer() const { return layer_; }
    void SetLayer(int layer);
    void SetLayerBelow(int layer); ///< of this and everything below, inactive ones included

    bool IsActive() const { return active_ && (!parent_ || parent_->IsActive()); }
    bool IsActiveItself() const { return active_; } ///< whatever stands above
    /// An object is active when it and all above it are. The hooks of everything below run before this
    /// returns.
    void SetActive(bool active);

    SceneObject* Parent() const { return parent_; }
    /// Becomes the last child; without a parent, a root in the same scene. Throws when `parent` stands below
    /// this object.
    void SetParent(SceneObject* parent, Keep keep = Keep::World);
    /// A copy, so that a loop may add and destroy.
    std::vector<SceneObject*> Children() const;
    std::size_t ChildCount() const { return children_.size(); }
    SceneObject* Child(std::size_t index) const {
        return index < children_.size() ? children_[index].get() : nullptr;
    }
    SceneObject* Child(std::string_view path) const; ///< "Head", or "Body/Head"; inactive ones too
    SceneObject* Find(std::string_view name);        ///< the first below, or this one itself
    void LiveAcrossScenes();                         ///< this one's root, with everything below

    template <class T> T& Add() { return static_cast<T&>(Add(std::make_unique<T>(), componentType<T>)); }
    Component& Add(const ComponentType& type) { return Add(type.create(), type); }
    /// The first that is a T, or null. T may be a base class or an interface.
    template <class T> T* Get() const {
        for (const auto& component : components_)
            if (T* found = As<T>(component.get()))
                return found;
        return nullptr;
    }
    /// The same in the nearest object above, this one included.
    template <class T> T* GetAbove() const {
        T* found = Get<T>();
        return found || !parent_ ? found : parent_->GetAbove<T>();
    }
    /// All on this object and below it, parents first. Without `inactive` only on active objects.
    template <class T> std::vector<T*> GetAll(bool inactive = false) const {
        std::vector<T*> found;
        if (!inactive && !IsActive())
            return found;
        Walk(
            [&found](Component& component) {
                if (T* fits = As<T>(&component))
                    found.push_back(fits);
            },
            inactive);
        return found;
    }
    template <class T> T* GetBelow(bool inactive = false) const {
        const std::vector<T*> all = GetAll<T>(inactive);
        return all.empty() ? nullptr : all.front();
    }
    /// What a Ref<T> to this object means: the object, or its component.
    template <class T> T* Part() {
        if constexpr (std::is_same_v<T, SceneObject>)
            return this;
        else
            return Get<T>();
    }

    /// To the components of this object, not to those below. Answers whether one of them knew it.
    bool Send(std::string_view message, std::string_view value = "");
    void Touch(const Contact& contact); ///< the physics tells both sides
    void Destroy();                     ///< when the frame ends
    void DestroyNow(); ///< leaves the hierarchy at once; the memory stays until the frame ends

private:
    friend class Component;
    friend class Place;
    friend class Scenes;
    friend class TemplateLoader;
    friend class Templates;
    friend class World;
    using Owned = std::vector<std::unique_ptr<SceneObject>>;

    explicit SceneObject(World* world) : world_(world) {}
    template <class T> static T* As(Component* component) {
        if constexpr (std::is_same_v<T, Component>)
            return component;
        else
            return dynamic_cast<T*>(component);
    }
    void Walk(const std::function<void(Component&)>& visit, bool inactive) const;
    Component& Add(std::unique_ptr<Component> component, const ComponentType& type);
    Component& Attach(std::unique_ptr<Component> component, const ComponentType& type);
    void Awake();
    std::vector<Component*> ComponentsBelow() const;
    template <class Call> void Tell(Call call);
    void RequireAlive() const; ///< what is added to a dying object would never end
    void RetireAll();
    Scene& HomeScene() const;
    Owned& Siblings();
    std::unique_ptr<SceneObject> Release();
    std::unique_ptr<Component> Release(const Component& component);

    World* world_; ///< null in a template
    SceneObject* parent_ = nullptr;
    Scene* scene_ = nullptr; ///< of a root
    int layer_ = 0;
    bool active_ = true;
    bool ending_ = false;
    Owned children_;
    std::vector<std::unique_ptr<Component>> components_;
    Ref<SceneObject> original_; ///< the part of a template that this was cloned from
    std::size_t number_ = 0;    ///< place in its template, counted downwards from the root
};
