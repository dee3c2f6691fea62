#pragma once

#include "engine/world/Transform.h"

class SceneObject;

enum class Space { Own, World };

/// Where a scene object stands. Every change goes through a setter, so that physics and picture can tell by
/// `Changes` what has moved. Angles are degrees (pitch, yaw, roll), read back as 0 to 360.
class Place {
public:
    /// As seen from the parent.
    const Transform& Local() const { return local_; }
    void SetLocal(const Transform& local);
    void SetLocalPosition(glm::vec3 position);
    void SetLocalRotation(glm::quat rotation);
    void SetLocalAngles(glm::vec3 degrees);
    void SetLocalScale(glm::vec3 scale);

    /// In the world. The scale is the product of all above.
    const Transform& World() const;
    void SetWorld(glm::vec3 position, glm::quat rotation);
    glm::vec3 Position() const { return World().position; }
    void SetPosition(glm::vec3 position);
    glm::quat Rotation() const { return World().rotation; }
    void SetRotation(glm::quat rotation);
    glm::vec3 Angles() const { return World().Angles(); }
    void SetAngles(glm::vec3 degrees) { SetRotation(Transform::FromAngles(degrees)); }
    glm::vec3 Forward() const { return World().Forward(); }
    glm::vec3 Up() const { return World().Up(); }
    glm::vec3 Right() const { return World().Right(); }

    void Move(glm::vec3 way, Space space = Space::Own);
    void Turn(glm::vec3 degrees, Space space = Space::Own);
    void TurnAbout(glm::vec3 axis, float degrees, Space space = Space::Own);
    void LookAt(glm::vec3 point, glm::vec3 up = {0, 1, 0}); ///< at the own place: keeps the rotation
    void LookAlong(glm::vec3 direction, glm::vec3 up = {0, 1, 0});

    /// Grows whenever the place in the world may have changed since `World` was last asked.
    std::uint32_t Changes() const { return changes_; }
    /// Grows with the changes of every place: while it stays, nothing has moved.
    static std::uint64_t AllChanges() { return allChanges_; }

private:
    friend class SceneObject;
    friend class Scenes;
    friend class World;
    explicit Place(SceneObject& object) : object_(object) {}
    void Touch(); ///< marks this and all below as moved

    SceneObject& object_;
    Transform local_;
    mutable Transform world_;
    mutable bool moved_ = true; ///< `world_` is old; then it is old for everything below, too
    std::uint32_t changes_ = 1;
    static inline std::uint64_t allChanges_ = 0;
};
