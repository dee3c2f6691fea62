#include "gameplay/shooting/weapons/WayOfBullet.h"

#include "engine/picture/things/Active.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/picture/things/ModelRenderer.h"
#include "gameplay/actors/NpcCollider.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/props/ScenePropCollider.h"
#include "gameplay/actors/vehicles/VehicleCollider.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"
#include "gameplay/actors/vehicles/VehicleTriggers.h"
#include "gameplay/missions/MissionCtrl.h"

#include <set>

namespace {

/// A hull is made of boxes, and somebody may stand beside it inside one. Moves the hit to what is drawn;
/// false when that is nothing, as of a ram.
bool IsDrawn(physics::Hit& hit, glm::vec3 from, glm::vec3 direction) {
    constexpr float before = 0.1f; // metres
    const SceneObject& object = hit.collider->Object();
    if (object.Get<VehicleAttackTrigger>())
        return false;
    const auto* vehicle = object.Get<VehicleCollider>() ? object.GetAbove<VehicleModelController>() : nullptr;
    if (!vehicle)
        return true;
    const glm::vec3 begin = from + direction * (hit.distance - before), end = from + direction * LengthOfShot;
    float first = 1;
    for (const picture::ModelRenderer* part : vehicle->Object().GetAll<picture::ModelRenderer>())
        if (part->IsActive() && !part->FollowedBones()) // who rides is hit as himself
            first = std::min(first, picture::FirstBetween(*part, begin, end).value_or(1));
    hit.distance = std::max(hit.distance, hit.distance - before + first * glm::distance(begin, end));
    hit.point = from + direction * hit.distance;
    return first < 1;
}

/// Of a body or what it wears, also in place of it: where the ray comes near to it.
const NpcModelController* BodyNear(const picture::ModelRenderer& part, glm::vec3 from, glm::vec3 direction) {
    constexpr float middle = 1, reach = 2.5f; // metres: he may lie, or stretch himself
    if (!part.Shown() || part.Shown()->bones.empty())
        return nullptr;
    const glm::vec3 way = part.GetPlace().Position() + glm::vec3(0, middle, 0) - from;
    if (glm::distance(way, direction * glm::dot(way, direction)) > reach)
        return nullptr;
    const auto* person = part.Object().GetAbove<NpcController>();
    return person ? person->Model() : nullptr;
}

bool IsToBeShot(const NpcController* person) {
    const MissionCtrl* mission = MissionCtrl::Current();
    return person && mission && person->IsAlive() && mission->CheckShotTarget(*person);
}

/// Those whom the bullet meets before anything else.
std::set<const NpcController*> PeopleIn(const std::vector<physics::Hit>& way) {
    std::set<const NpcController*> people;
    for (const physics::Hit& hit : way) {
        const auto* bone = hit.collider->Object().Get<NpcCollider>();
        if (!bone)
            break;
        people.insert(bone->GetNpcCtrl());
    }
    return people;
}

/// Of a thing, where nothing of it is drawn.
bool IsGap(const physics::Hit& hit, glm::vec3 from, glm::vec3 direction) {
    const SceneObject& thing = hit.collider->Object();
    return thing.Get<ScenePropCollider>() &&
           std::ranges::none_of(thing.GetAll<picture::ModelRenderer>(), [&](const auto* part) {
               return picture::StandsBetween(*part, from, from + direction * LengthOfShot);
           });
}

/// The box of a railing is easily hit, also between its bars. But whoever is to be shot is seen there, and
/// hit.
void LookThroughGaps(std::vector<physics::Hit>& way, glm::vec3 from, glm::vec3 direction) {
    std::vector<physics::Hit> seen;
    for (auto hit = way.begin(); hit != way.end(); ++hit) {
        const auto* bone = hit->collider->Object().Get<NpcCollider>();
        const NpcController* person = bone ? bone->GetNpcCtrl() : nullptr;
        if (IsToBeShot(person) && !person->invincible2Player) {
            seen.insert(seen.end(), hit, way.end());
            way = std::move(seen);
            return;
        }
        if (bone)
            seen.push_back(*hit);
        else if (!IsGap(*hit, from, direction))
            return;
    }
}

} // namespace

std::vector<physics::Hit> WayOfBullet(glm::vec3 from, glm::vec3 direction, std::uint32_t mask) {
    std::vector<physics::Hit> way =
        physics::PhysicsWorld::Current().CastRay(from, direction, LengthOfShot, mask);
    std::erase_if(way, [&](physics::Hit& hit) { return !IsDrawn(hit, from, direction); });
    std::ranges::stable_sort(way, {}, &physics::Hit::distance);
    const std::set<const NpcController*> met = PeopleIn(way);
    for (const Ref<picture::ModelRenderer>& part : picture::Active<picture::ModelRenderer>::all) {
        const NpcModelController* body = part ? BodyNear(*part, from, direction) : nullptr;
        if (!body || !IsToBeShot(body->GetNpcCtrl()) || met.contains(body->GetNpcCtrl()))
            continue;
        const std::optional<picture::SkinHit> skin = picture::HitSkin(*part, from, direction);
        const NpcCollider* bone =
            skin ? body->GetBodyColliderByBone(static_cast<animation::Limb>(skin->bone)) : nullptr;
        if (bone && bone->CurCollider() && skin->distance < LengthOfShot)
            way.insert(std::ranges::upper_bound(way, skin->distance, {}, &physics::Hit::distance),
                       {bone->CurCollider(), from + direction * skin->distance, -direction, skin->distance});
    }
    LookThroughGaps(way, from, direction);
    return way;
}
