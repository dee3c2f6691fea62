#pragma once

#include "core/Types.h"
#include "engine/base/Fields.h"
#include "engine/base/Ref.h"

class SceneObject;

/// What wins a mission.
enum class MissionPassType { KillTargets = 1, TargetsArrive };
constexpr auto NamesOf(MissionPassType) {
    return std::to_array<std::string_view>({"KillTargets", "TargetsArrive"});
}
constexpr int FirstOf(MissionPassType) { return 1; }

/// One condition of a level, as its author has written it. Only actors count among the targets.
struct PassElement {
    MissionPassType type = MissionPassType::KillTargets;
    std::vector<Ref<SceneObject>> Targets;
    const FieldList& Fields() const;
};
struct FailElement {
    MissionFailType type = MissionFailType::BulletsExhausted;
    std::vector<Ref<SceneObject>> Targets;
    const FieldList& Fields() const;
};

/// Whether a condition of this type names the object.
template <class Element>
bool IsListed(const std::vector<Element>& elements, auto type, const SceneObject& object) {
    return std::ranges::any_of(elements, [&](const Element& element) {
        return element.type == type && std::ranges::any_of(element.Targets, [&](const auto& target) {
                   return target.Get() == &object;
               });
    });
}
