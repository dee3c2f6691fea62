#pragma once

#include "engine/world/SceneObject.h"

/// Orders to scene objects that many give. Angles are degrees (pitch, yaw, roll).
namespace GameObjectUtil {

/// Places are those seen from the parent. Without one the clone stands in the world.
SceneObject& Clone(const SceneObject& original, SceneObject* parent, glm::vec3 position = glm::vec3(0),
                   glm::vec3 scale = glm::vec3(1), glm::vec3 angles = glm::vec3(0));
/// The clone keeps its authored place and takes the parent's layer; what is below it keeps its own.
SceneObject& AddChild(SceneObject* parent, const SceneObject& original);
void ClearChilds(SceneObject& parent); ///< when the frame ends

void SetParent(SceneObject& object, SceneObject* parent, glm::vec3 position = glm::vec3(0),
               glm::vec3 scale = glm::vec3(1), glm::vec3 angles = glm::vec3(0));

/// Of everything below too, inactive ones included. An unknown name is logged and changes nothing.
void SetLayer(SceneObject& object, std::string_view layerName);
/// Shows or hides what is drawn of the object and of what is active below it.
void SetMeshsVisable(SceneObject& object, bool visible);

template <class T> T& GetOrCreatComponent(SceneObject& object) {
    T* present = object.Get<T>();
    return present ? *present : object.Add<T>();
}

template <class T> void SetNull(std::vector<Ref<T>>& list) { std::ranges::fill(list, nullptr); }

inline glm::vec3 IgnoreY(glm::vec3 vector) { return {vector.x, 0, vector.z}; }
inline glm::vec3 IgnoreXZ(glm::vec3 vector) { return {0, vector.y, 0}; }

/// Whether the two places are at most that far apart: as the crow flies, on the map, or in height.
bool ReachTarget(glm::vec3 position, glm::vec3 target, float distance);
bool ReachTargetIgnoreY(glm::vec3 position, glm::vec3 target, float distance);
bool ReachTargetIgnoreXZ(glm::vec3 position, glm::vec3 target, float distance);

} // namespace GameObjectUtil
