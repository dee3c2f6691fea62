#include "core/scene/GameObjectUtil.h"

#include "engine/base/Log.h"
#include "engine/picture/things/Drawable.h"
#include "engine/world/Layers.h"
#include "engine/world/World.h"

namespace {
Transform At(glm::vec3 position, glm::vec3 scale, glm::vec3 angles) {
    return {position, Transform::FromAngles(angles), scale};
}
} // namespace

SceneObject& GameObjectUtil::Clone(const SceneObject& original, SceneObject* parent, glm::vec3 position,
                                   glm::vec3 scale, glm::vec3 angles) {
    return World::Current().Clone(original, parent, At(position, scale, angles));
}

SceneObject& GameObjectUtil::AddChild(SceneObject* parent, const SceneObject& original) {
    SceneObject& clone = World::Current().Clone(original, parent);
    if (parent)
        clone.SetLayer(parent->Layer());
    return clone;
}

void GameObjectUtil::ClearChilds(SceneObject& parent) {
    for (SceneObject* child : parent.Children())
        child->Destroy();
}

void GameObjectUtil::SetParent(SceneObject& object, SceneObject* parent, glm::vec3 position, glm::vec3 scale,
                               glm::vec3 angles) {
    object.SetParent(parent, Keep::Local);
    object.place.SetLocal(At(position, scale, angles));
}

void GameObjectUtil::SetLayer(SceneObject& object, std::string_view layerName) {
    if (const int layer = layers::Find(layerName); layer >= 0)
        object.SetLayerBelow(layer);
    else
        Log::Error(object.Describe() + ": there is no layer " + std::string(layerName));
}

void GameObjectUtil::SetMeshsVisable(SceneObject& object, bool visible) {
    for (picture::Drawable* drawable : object.GetAll<picture::Drawable>())
        drawable->SetEnabled(visible);
}

bool GameObjectUtil::ReachTarget(glm::vec3 position, glm::vec3 target, float distance) {
    return glm::distance(position, target) <= distance;
}

bool GameObjectUtil::ReachTargetIgnoreY(glm::vec3 position, glm::vec3 target, float distance) {
    return ReachTarget(IgnoreY(position), IgnoreY(target), distance);
}

bool GameObjectUtil::ReachTargetIgnoreXZ(glm::vec3 position, glm::vec3 target, float distance) {
    return ReachTarget(IgnoreXZ(position), IgnoreXZ(target), distance);
}
