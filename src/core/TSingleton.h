#pragma once

#include "engine/world/World.h"

/// A manager that the game gets by its type: `class Shop : public TSingleton<Shop>`, then `Shop::Instance()`.
/// Made on first use and freed with the world, the youngest first; the next world gets a new one.
template <class T> class TSingleton : public Referable {
public:
    /// Throws when the game shuts down and there is none, instead of making it anew.
    static T& Instance() {
        if (!instance_)
            Make();
        return *instance_;
    }
    /// For clean-up code: null when there is none.
    static T* Existing() { return instance_; }

    /// Other managers can be asked for here, also in a circle. A constructor that does so may never end.
    virtual void OnCreated() {}

protected:
    ~TSingleton() override { instance_ = nullptr; }

private:
    static void Make() {
        World& world = World::Current();
        auto manager = std::make_unique<T>();
        if (world.IsEnding())
            throw std::logic_error(manager->Describe() + " was asked for while the game shuts down");
        instance_ = manager.get();
        world.Keep(std::move(manager));
        instance_->OnCreated();
    }

    inline static T* instance_ = nullptr;
};
