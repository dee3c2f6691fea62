#include "engine/world/Place.h"

#include "engine/world/SceneObject.h"

void Place::SetLocal(const Transform& local) {
    local_ = local;
    Touch();
}

void Place::SetLocalPosition(glm::vec3 position) {
    local_.position = position;
    Touch();
}

void Place::SetLocalRotation(glm::quat rotation) {
    local_.rotation = rotation;
    Touch();
}

void Place::SetLocalAngles(glm::vec3 degrees) { SetLocalRotation(Transform::FromAngles(degrees)); }

void Place::SetLocalScale(glm::vec3 scale) {
    local_.scale = scale;
    Touch();
}

const Transform& Place::World() const {
    if (moved_) {
        const SceneObject* parent = object_.Parent();
        world_ = parent ? local_.Under(parent->place.World()) : local_;
        moved_ = false;
    }
    return world_;
}

void Place::SetWorld(glm::vec3 position, glm::quat rotation) {
    if (const SceneObject* parent = object_.Parent()) {
        const Transform& above = parent->place.World();
        position = above.FromWorld(position);
        rotation = glm::inverse(above.rotation) * rotation;
    }
    local_.position = position;
    local_.rotation = rotation;
    Touch();
}

void Place::SetPosition(glm::vec3 position) {
    const SceneObject* parent = object_.Parent();
    SetLocalPosition(parent ? parent->place.World().FromWorld(position) : position);
}

void Place::SetRotation(glm::quat rotation) {
    const SceneObject* parent = object_.Parent();
    SetLocalRotation(parent ? glm::inverse(parent->place.Rotation()) * rotation : rotation);
}

void Place::Move(glm::vec3 way, Space space) {
    SetPosition(Position() + (space == Space::Own ? Rotation() * way : way));
}

void Place::Turn(glm::vec3 degrees, Space space) {
    const glm::quat turn = Transform::FromAngles(degrees);
    if (space == Space::Own)
        SetLocalRotation(glm::normalize(local_.rotation * turn));
    else
        SetRotation(glm::normalize(turn * Rotation()));
}

void Place::TurnAbout(glm::vec3 axis, float degrees, Space space) {
    axis = Normal(axis);
    if (axis == glm::vec3(0))
        return;
    const glm::quat turn = glm::angleAxis(glm::radians(degrees), axis);
    if (space == Space::Own)
        SetLocalRotation(glm::normalize(local_.rotation * turn));
    else
        SetRotation(glm::normalize(turn * Rotation()));
}

void Place::LookAt(glm::vec3 point, glm::vec3 up) { LookAlong(point - Position(), up); }

void Place::LookAlong(glm::vec3 direction, glm::vec3 up) {
    if (const auto rotation = Transform::Looking(direction, up))
        SetRotation(*rotation);
}

void Place::Touch() {
    if (moved_)
        return;
    moved_ = true;
    ++changes_;
    ++allChanges_;
    for (const auto& child : object_.children_)
        child->place.Touch();
}
