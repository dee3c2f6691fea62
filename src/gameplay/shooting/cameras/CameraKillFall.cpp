// How the kill camera sees the victim fall: whole, and with nobody right before it.
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/picture/Camera.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/world/World.h"
#include "gameplay/shooting/cameras/CameraKill.h"

glm::vec3 CameraKill::WayOfFall() const {
    const glm::vec3 way = hitPoint_ - startPos;
    return way.x != 0 || way.z != 0 ? Normal({way.x, 0, way.z}) : glm::vec3(0, 0, 1);
}

Lookout::View CameraKill::View() const {
    const glm::vec2 size = GetCamera()->PixelSize();
    return {.fieldOfView = FieldOfView(), .aspect = size.x / size.y, .away = pullDis, .height = lastHeight};
}

/// Low, near, and aside of the way that he falls, which is the bullet's. When he falls into water it stays as
/// high as the bullet came, whose way was free.
glm::vec3 CameraKill::FirstEye() const {
    constexpr float fall = 1.4f, waist = 0.9f, lying = 0.1f, fromWall = 0.3f, deepest = 8;
    const glm::vec3 along = WayOfFall(), standing = feet_ + glm::vec3(0, waist, 0);
    const auto wall = picture::FirstSeen(standing, along, 2 * fall, Lookout::Walls);
    const auto groundAt = [&](float metres) {
        return picture::FirstSeen(standing + along * metres, {0, -1, 0}, deepest, Lookout::Walls);
    };
    const float room = wall ? std::max(wall->distance - fromWall, 0.f) : 2 * fall;
    const glm::vec3 asTheBulletCame = hitPoint_ + Normal(muzzleTrans->place.Position() - hitPoint_) * pullDis;
    if (const auto beyond = groundAt(room); beyond && beyond->matter == models::Matter::Water)
        return asTheBulletCame;
    glm::vec3 end = standing + along * std::min(room, fall);
    const auto ground = groundAt(std::min(room, fall));
    end.y = (ground ? ground->point.y : feet_.y) + lying;
    const glm::vec3 begin = feet_ + glm::vec3(0, lying, 0);
    return Onlooker::Foresee(View(), {begin, Between(begin, end, 0.5f), end, standing}, animator->Object())
        .Find(along, asTheBulletCame)
        .value_or(asTheBulletCame);
}

/// From the hit on, also behind the result: he slides on, or sails on with a boat.
void CameraKill::Focus() {
    constexpr float haste = 8; // shares of the way, a second
    if (!hitCollider_ || !animator)
        return;
    const float delta = GetWorld().clock.delta;
    process = ProgressNow();
    isFocus = process < LastProgress;
    if (isFocus && bulletTrans)
        bulletTrans->place.Move({0, 0, bulletMoveSpeed * delta});
    const glm::vec3 before = onlooker_.Middle();
    onlooker_.Watch(View(), GetPlace().Position(), (process - 1) / (LastProgress - 1));
    const glm::vec3 drift = onlooker_.Drift(), middle = onlooker_.Middle();
    const float way = glm::smoothstep(1.f, LastProgress, process);
    GetPlace().SetPosition(Between(killPoint, onlooker_.BestEye(), way) + drift);
    if (onlooker_.SeesHim())
        lastSeen_ = Between(lastSeen_ + way * (middle - before), // it falls as fast as he
                            Between(hitCollider_->GetPlace().Position() - drift, middle, way), haste * delta);
    GetPlace().LookAt(lastSeen_ + drift);
    GetPlace().Turn({0, 0, rotCamCurve.At(process)});
}

bool CameraKill::FollowsFall() const { return hasArrived_ && onlooker_.FollowsFall(); }
