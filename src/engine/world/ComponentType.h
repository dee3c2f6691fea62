#pragma once

#include "engine/world/Component.h"

#include <map>

enum class FrameHook { Frame, PhysicsStep, AfterFrame, Paused, Count };

struct ComponentType {
    std::string name; ///< in content; empty when it was not registered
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

/// The component types that scenes and templates may name.
std::map<std::string, const ComponentType*, std::less<>>& ComponentTypes();

template <class T> void RegisterComponent(const std::string& name) {
    componentType<T>.name = name;
    ComponentTypes()[name] = &componentType<T>;
}
