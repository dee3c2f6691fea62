#pragma once

#include "engine/world/SceneObject.h"

namespace picture {
class Trail;
}

enum class NpcBulletType { Pistol, Rifle, Sniper };
enum class NpcBulletTarget { Player, Npc };

/// A tracer. It touches nothing and takes the same time for any way; then it is inactive, to be used again.
class NpcBullet : public Component {
public:
    // Authored.
    float moveTime = 0.3f;    ///< seconds from start to end
    float offsetTime = 0.01f; ///< and on beyond it, until it has arrived
    Ref<picture::Trail> trail;
    std::string passes; ///< the sound where it arrives; empty for none

    void Init(glm::vec3 start, glm::vec3 end, std::function<void()> arriveCallback);

    void OnFrame() override;       ///< moves it, so that it does not judder
    void OnPhysicsStep() override; ///< counts its time, so that it arrives alike at any frame rate
    const FieldList& Fields() const override;

private:
    bool CheckArrived(); ///< after one more step

    glm::vec3 speed_{0};
    float timer_ = 0;
    bool isMove_ = false;
    std::function<void()> arriveCallback_;
};
