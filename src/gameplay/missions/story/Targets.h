#pragma once

#include "app/IBehaviorAble.h"
#include "engine/world/SceneObject.h"

// What judges ask of the objects that a condition lists. Only actors count among them.

using Targets = std::vector<Ref<SceneObject>>;

inline IBehaviorAble* ActorOf(const Ref<SceneObject>& target) {
    return target ? target->Get<IBehaviorAble>() : nullptr;
}

inline bool WasShot(const IBehaviorAble& actor) {
    return actor.CurHitType() == HitType::Bullet || actor.CurHitType() == HitType::RPG;
}

/// Whether a list of the mission has him.
inline bool Holds(const std::vector<Ref<IBehaviorAble>>& list, const IBehaviorAble* actor) {
    return std::ranges::any_of(list, [&](const Ref<IBehaviorAble>& each) { return each.Get() == actor; });
}

template <class Test> bool AnyActor(const Targets& targets, Test&& test) {
    return std::ranges::any_of(targets, [&](const Ref<SceneObject>& target) {
        const IBehaviorAble* actor = ActorOf(target);
        return actor && test(*actor);
    });
}
