#include "engine/world/SmoothMotion.h"

#include <unordered_map>

namespace {

constexpr float longestWay = 5; ///< metres in one step: what goes further has jumped

std::unordered_map<const SceneObject*, SmoothMotion*> gliding;
float share = 0;

bool IsSame(const Transform& a, const Transform& b) {
    return a.position == b.position && a.rotation == b.rotation && a.scale == b.scale;
}

} // namespace

void SmoothMotion::OnEnabled() {
    gliding[&Object()] = this;
    before_ = after_ = GetPlace().Local();
}

void SmoothMotion::OnDisabled() { gliding.erase(&Object()); }

void SmoothMotion::BeginStep() {
    for (const auto& [object, motion] : gliding) {
        motion->before_ = object->place.Local();
        motion->parent_ = object->Parent();
    }
}

void SmoothMotion::EndStep() {
    for (const auto& [object, motion] : gliding) {
        motion->after_ = object->place.Local();
        if (motion->parent_.Get() != object->Parent() ||
            glm::distance(motion->before_.position, motion->after_.position) > longestWay)
            motion->before_ = motion->after_;
    }
}

void SmoothMotion::SetShare(double ofStep) { share = static_cast<float>(std::clamp(ofStep, 0., 1.)); }

Transform SmoothMotion::OnItsWay() const {
    const Transform& now = GetPlace().Local();
    if (!IsSame(now, after_) || parent_.Get() != Object().Parent())
        return now;
    return {Between(before_.position, after_.position, share),
            Between(before_.rotation, after_.rotation, share), now.scale};
}

/// Nothing when neither the object nor anything above it glides.
std::optional<Transform> SmoothMotion::ShownAbove(const SceneObject* object) {
    if (!object)
        return std::nullopt;
    const auto own = gliding.find(object);
    const SceneObject* parent = object->Parent();
    const std::optional<Transform> above = ShownAbove(parent);
    if (own == gliding.end() && !above)
        return std::nullopt;
    const Transform local = own == gliding.end() ? object->place.Local() : own->second->OnItsWay();
    return !parent ? local : local.Under(above ? *above : parent->place.World());
}

Transform SmoothMotion::Shown(const SceneObject& object) {
    const std::optional<Transform> shown = gliding.empty() ? std::nullopt : ShownAbove(&object);
    return shown ? *shown : object.place.World();
}
