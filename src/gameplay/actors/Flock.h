#pragma once

#include "engine/world/SceneObject.h"

/// Pigeons that look for crumbs, within 2 m, until something frightens them: then they fly up and away from
/// it.
class Flock : public Component {
public:
    static void Startle(glm::vec3 place, float radius); ///< all flocks within it

    int count = 7;

    void OnCreated() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    struct Bird {
        Ref<SceneObject> body{}, left{}, right{};
        glm::vec3 stood{0}, away{0};
    };
    void Rise(glm::vec3 from);
    void Fly(Bird& bird, float seconds) const;

    std::vector<Bird> birds_;
    double rose_ = -1; ///< game seconds; below 0 while they sit
};
