#pragma once

#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "engine/world/World.h"

#include <mutex>

/// Inactive, and living across scenes.
SceneObject& MakeManagerObject(std::string_view typeName);

/// A manager: a component that exists once. `class Shop : public TSingleton<Shop>`, then
/// `Shop::Instance()->Buy()`. The first use adopts the one that stands in a scene, with its authored values,
/// or makes one on an object that lives across scenes.
template <class T> class TSingleton : public Component {
public:
    /// Null only while the game shuts down or something is being destroyed, and then only when there is none
    /// yet: clean-up code asks `if (Shop* shop = Shop::Instance())`.
    static T* Instance() {
        const std::lock_guard lock(lock_);
        if (T* present = instance_.Get())
            return present;
        return FindOrMake();
    }

    /// Whether there is one; makes none.
    static bool HasInstance() {
        return instance_ || (World::Exists() && !World::Current().FindAll<T>().empty());
    }

private:
    static T* FindOrMake() {
        if (!World::Exists() || World::Current().IsEnding() || World::Current().IsInEndHook())
            return nullptr;
        const std::vector<T*> placed = World::Current().FindAll<T>();
        if (placed.size() > 1)
            Log::Error("too mush");
        if (placed.empty())
            Make();
        else
            instance_ = placed.front();
        instance_->Object().Send("OnCreateInstance");
        return instance_.Get();
    }

    /// Kept before its created hook runs, which may ask for it.
    static void Make() {
        SceneObject& object = MakeManagerObject(TypeName<T>());
        instance_ = &object.Add<T>();
        object.SetActive(true);
    }

    inline static std::recursive_mutex lock_;
    inline static Ref<T> instance_;
};
