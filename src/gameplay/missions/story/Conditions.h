#pragma once

#include "core/Types.h"
#include "gameplay/shooting/player/PhotoElement.h"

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

constexpr auto NamesOf(PhotoFailType) {
    return std::to_array<std::string_view>(
        {"BulletsExhausted", "MissionTimeout", "TargetKilledNotByAccident", "TargetDied", "TargetArrived"});
}
constexpr int FirstOf(PhotoFailType) { return 1; }

/// The same where the weapon is a camera: so many pictures out of these.
struct PhotoPassElement {
    int targetPhotoNum = 1;
    std::vector<PhotoElement> photoElementList;
    const FieldList& Fields() const;
};
struct PhotoFailElement {
    PhotoFailType type = PhotoFailType::BulletsExhausted;
    std::vector<Ref<SceneObject>> Targets;
    const FieldList& Fields() const;
};
