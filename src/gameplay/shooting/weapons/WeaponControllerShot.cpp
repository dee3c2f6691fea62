// What happens between the trigger and the hit.
#include "gameplay/shooting/weapons/WeaponController.h"

#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "app/effects/EffectManager.h"
#include "core/CoroutineHelper.h"
#include "core/FightNews.h"
#include "core/Layers.h"
#include "data/records/ArsenalRecords.h"
#include "data/rows/Arsenal.h"
#include "engine/models/Model.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcCollider.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/props/ScenePropCollider.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/cameras/CameraPlayer.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WayOfBullet.h"
#include "rules/arsenal/WeaponData.h"
#include "rules/arsenal/models/WeaponMuzzleController.h"

#include <set>
#include <utility>

namespace {
/// What a bullet does at something with this tag.
struct Meeting {
    // The two are independent: a person is hurt but lets the bullet through, a building stops it
    // unhurt, a prop does both, and a tag that is not listed does neither.
    bool hurts = false, stops = false;
};
Meeting MeetingOf(std::string_view tag) {
    const auto is = [tag](auto... tags) { return ((tag == NameOf(tags)) || ...); };
    using enum TagType;
    return {.hurts = is(Tag_NpcHead, Tag_NpcBody, Tag_Prop, Tag_Missile, Tag_VitalPart),
            .stops = is(Tag_Building, Tag_Ground, Tag_Vehicle, Tag_Prop, Tag_Missile)};
}
// A vital part can be hurt but is no person here, so a nearest hit on one gets its mark from
// MarkOn.
bool IsPerson(std::string_view tag) {
    return tag == NameOf(TagType::Tag_NpcHead) || tag == NameOf(TagType::Tag_NpcBody);
}

/// A band makes no noise, and takes no muffler.
bool IsQuiet(const WeaponData& weapon) {
    return weapon.upgradeData->HasMuffler() ||
           weapon.weaponEntity->weaponType == NameOf(WeaponClassify::Sling);
}

/// Everything that a bullet can leave a mark on, if it has a collider or not.
constexpr std::uint32_t markable =
    ~(1u << static_cast<int>(LayerType::Layer_Weapon) | 1u << static_cast<int>(LayerType::Layer_Display) |
      1u << static_cast<int>(LayerType::UI));

std::string_view MarkOf(models::Matter matter) {
    switch (matter) {
    case models::Matter::Stone: return "108";
    case models::Matter::Earth: return "113";
    case models::Matter::Wood: return "114";
    case models::Matter::Metal: return "115";
    case models::Matter::Water: return "116";
    }
    return "108";
}

/// Somebody whom no bullet hurts, or null.
const NpcController* ProofOne(const physics::Hit* hit) {
    const auto* bone = hit && hit->collider ? hit->collider->Object().Get<NpcCollider>() : nullptr;
    const NpcController* person = bone ? bone->GetNpcCtrl() : nullptr;
    return person && (person->invincible2All || person->invincible2Player) ? person : nullptr;
}

/// That of which he wears most, beside cloth.
models::Matter ArmourOf(const NpcController& person) {
    constexpr std::size_t shareOfBelt = 16; // so much is on everybody
    const auto* renderer = person.Model()->Object().Get<picture::ModelRenderer>();
    if (!renderer || !renderer->Shown())
        return models::Matter::Stone;
    // Stone is the answer for plain clothes and starts with a sixteenth of the faces, which
    // another matter has to beat: of 1600 faces, 90 of metal lose against 100, and 110 win. This
    // entry also keeps the map from being empty, so that max_element has something to point at.
    std::map<models::Matter, std::size_t> faces{
        {models::Matter::Stone, renderer->Shown()->faces.size() / shareOfBelt}};
    for (const models::Face& face : renderer->Shown()->faces)
        faces[face.matter] += face.matter != models::Matter::Stone;
    return std::ranges::max_element(faces, {}, [](const auto& one) { return one.second; })->first;
}
} // namespace

/// One shot on its way, while it is worked out.
struct WeaponController::Shot {
    std::vector<HitInfo> hits;
    std::set<std::string> names; ///< of the things that it hit
    // Shared with the splash, which runs a frame later, when the Shot is gone. People met after
    // the splash was ordered still get onto the same list.
    std::shared_ptr<HurtList> people = std::make_shared<HurtList>();
};

void WeaponController::DoShoot(const std::function<void()>&) {
    if (!playerCtrl_->IsAlive())
        return;
    if (curBulletNum_ <= 0 && isReload_)
        AudioManager::Instance()->PlaySound2D(emptyClip);
    // Stands before the count of presses, so one that is kept here is counted when Obey calls
    // again.
    if (!IsAtRest())
        return Keep(State::Fire);
    if (--BulletAmount <= 0)
        return EngineNotifications::RaisePlayerBulletExhaust();
    if (!IsReady())
        return Keep(State::Fire);
    BeginShot();
    const picture::Camera& view = *playerCtrl_->playerCamera;
    LogicShoot(view.RayAt(view.PixelSize() / 2), playerCtrl_->shootMask);
    // Asked after LogicShoot, because a kill in there may have started the kill camera. The kick
    // then waits for KillShow, and the gate stays closed until it is over.
    if (EngineNotifications::IsKillShowNull())
        OnShoot();
    else
        Listen(EngineNotifications::KillShow, &WeaponController::OnShoot);
}

void WeaponController::BeginShot() {
    if (!CheckBulletInfinity())
        SetCurBulletNum(curBulletNum_ - 1);
    EngineNotifications::RaiseShootEnter();
    if (lsGun)
        EngineNotifications::RaiseGunBtnEnable(false);
    // With isTimer still false this makes IsShooting true, which holds back the scope and a reload
    // until MakeReady.
    gate_.isAtkable = false;
}

void WeaponController::OnShoot() {
    // The end of this state's animation raises ShootCompleted, which leads to MakeReady; without
    // it no further shot would follow.
    ChangeState(State::Fire);
    EngineNotifications::RaiseWeaponShootAnimation();
    playerCtrl_->playerCameraCtrl()->StartRecoil();
    // Emptied before the call, so that it runs once and may itself set the next one.
    if (const auto callback = std::exchange(shootCallback, {}))
        callback();
}

// Walks along what the bullet meets, nearest first, and gathers the hits before anybody is hurt.
// The damage comes before the mark, since PlayShootEffect asks if a kill show is on, and a kill
// may have begun one.
void WeaponController::LogicShoot(const Ray& ray, std::uint32_t mask) {
    const std::vector<physics::Hit> way = WayOfBullet(ray.origin, ray.direction, mask);
    Shot shot;
    for (const physics::Hit& hit : way) {
        const SceneObject& object = hit.collider->Object();
        const Meeting meeting = MeetingOf(object.tag);
        auto* thing = meeting.hurts ? object.Get<IHitAble>() : nullptr;
        // Several colliders may belong to a thing of one name; the nearest counts, and the others
        // do no second damage. The first hit of the way can't be skipped here, as no name is known
        // yet.
        if (thing && !shot.names.insert(thing->GetName()).second)
            continue;
        // What merely stops the bullet is gathered with a null thing: it takes no damage, but its
        // point is needed for the panic.
        if (thing || (meeting.stops && !meeting.hurts))
            Collect(shot, hit, thing);
        // Rolled at the nearest hit alone, so a shot splashes once at most, and not at all when it
        // meets nothing.
        if (&hit == &way.front() && CheckBulletBomb())
            OnBulletRadiusDmg(hit.point, shot.people);
        if (meeting.stops || !bulletPenetrate)
            break;
    }
    CreatePanic(shot);
    CreateMuzzleFire();
    CalculateDamage(shot);
    PlayShootEffect(ray, way.empty() ? nullptr : &way.front());
    AudioManager::Instance()->PlaySound2D(weaponData_->upgradeData->HasMuffler() ? mufflerClip : shootClip);
}

void WeaponController::Collect(Shot& shot, const physics::Hit& hit, IHitAble* thing) {
    const auto* bone = dynamic_cast<NpcCollider*>(thing);
    // From the weapon to the middle of the collider's place, not along the ray, and level: (3,
    // -1.6, 4) becomes (3, 0, 4), so that a shot from a roof doesn't push downwards.
    glm::vec3 push = hit.collider->GetPlace().Position() - GetPlace().Position();
    push.y = 0;
    shot.hits.push_back({.hitAble = thing,
                         .damage = weaponData_->weaponProperty.GetRealDamage(),
                         .point = hit.point,
                         .collider = hit.collider,
                         .hitPos = bone    ? bone->GetHitPos()
                                   : thing ? HitPos::Body
                                           : HitPos::None,
                         .hitType = HitType::Bullet,
                         .force = static_cast<float>(bulletForce),
                         .direction = Normal(push)});
    // Whoever is on this list is spared by the splash of the same shot.
    if (NpcController* npc = bone ? bone->GetNpcCtrl() : nullptr)
        shot.people->Add(npc->Object());
}

void WeaponController::CreatePanic(const Shot& shot) const {
    MissionCtrl* mission = MissionCtrl::Current();
    if (!mission || !ModeRules::Current().isShotFelt)
        return;
    const PlayerController& player = *playerCtrl_;
    // A quiet weapon alarms nobody around the shooter, but the place that the bullet hits can
    // still do so below.
    if (!IsQuiet(*weaponData_))
        mission->CreatePanic(GetPlace().Position(), player.shotPanicRadius, player.shotPanicLevel);
    if (!shot.hits.empty() && player.bulletPanicAble) {
        // The hits are in the order of the way, so the last is the farthest: through a person into
        // a wall, it is the wall.
        const HitInfo& loudest = bulletPenetrate ? shot.hits.back() : shot.hits.front();
        mission->CreatePanic(loudest.point, player.bulletPanicRaius, player.bulletPanicLevel);
    }
}

/// A kill may start the kill camera inside its OnHit, which asks for the hits so far.
void WeaponController::CalculateDamage(const Shot& shot) {
    // A shot that gathers nothing leaves the former list as it is. One that hits just a wall
    // clears it and adds nothing, and the getters below then return null.
    if (!shot.hits.empty())
        lstHitInfo_.clear();
    for (const HitInfo& hit : shot.hits) {
        if (!hit.hitAble)
            continue;
        lstHitInfo_.push_back(hit);
        hit.hitAble->OnHit(hit.damage, hit.point, hit.collider.Get(), hit.force, hit.direction, hit.hitPos,
                           hit.hitType);
    }
}

/// Of those whom the shot met, the last one who has to fall; or the last one.
const HitInfo* WeaponController::GetLastNpcHitInfo() const {
    const MissionCtrl* mission = MissionCtrl::Current();
    const HitInfo* last = nullptr;
    for (auto hit = lstHitInfo_.rbegin(); hit != lstHitInfo_.rend(); ++hit) {
        const auto* bone = dynamic_cast<const NpcCollider*>(hit->hitAble.Get());
        const NpcController* npc = bone ? bone->GetNpcCtrl() : nullptr;
        // The walk goes from the farthest hit to the nearest. If the shot passed through a target
        // and then a bystander, the bystander is noted as the last, but the target is returned.
        if (mission && npc && mission->CheckKillTarget(*npc))
            return &*hit;
        if (bone && !last)
            last = &*hit;
    }
    return last;
}

const HitInfo* WeaponController::GetLastPropHitInfo() const {
    for (auto hit = lstHitInfo_.rbegin(); hit != lstHitInfo_.rend(); ++hit)
        if (dynamic_cast<const ScenePropCollider*>(hit->hitAble.Get()))
            return &*hit;
    return nullptr;
}

// The list keeps the order of the way, so the first collider of a person belongs to the nearest
// one.
const NpcController* WeaponController::FirstMet() const {
    for (const HitInfo& hit : lstHitInfo_)
        if (const auto* bone = dynamic_cast<const NpcCollider*>(hit.hitAble.Get()))
            return bone->GetNpcCtrl();
    return nullptr;
}

// --- What is seen and heard

void WeaponController::CreateMuzzleFire() {
    // Looked up at the first shot that finds no point authored, and kept for later ones. If the
    // muzzle's model has none either, there is no flash.
    if (!firePoint && muzzlePoint)
        if (const SceneObject* muzzle = muzzlePoint->Child(0))
            if (const auto* part = muzzle->Get<WeaponMuzzleController>())
                firePoint = part->firePoint;
    if (firePoint)
        EffectManager::Instance()->PlayEffect("110", firePoint.Get(), glm::vec3(0), glm::vec3(0), 0.4f, 1.5f);
}

void WeaponController::PlayShootEffect(const Ray& ray, const physics::Hit* nearest) {
    // Somebody proof against bullets is left to MarkOn, which marks him by what he wears.
    if (nearest && nearest->collider && IsPerson(nearest->collider->Object().tag) && !ProofOne(nearest))
        impact_ = {"107", nearest->point, glm::vec3(0), 2};
    else
        impact_ = MarkOn(ray, nearest);
    // An empty effect is MarkOn's answer when nothing was met and nothing seen.
    if (impact_.effect.empty())
        return;
    // The mark is held in impact_ because PlayImpact may run later, on KillShow, and takes no
    // arguments.
    if (EngineNotifications::IsKillShowNull())
        PlayImpact();
    else
        Listen(EngineNotifications::KillShow, &WeaponController::PlayImpact);
}

/// One learns to aim from where a miss ends: from far away the mark is larger, so that it is seen. The kill
/// camera sees it from near.
WeaponController::Impact WeaponController::MarkOn(const Ray& ray, const physics::Hit* nearest) const {
    constexpr float seconds = 3, shareOfView = 0.075f, most = 3, near = 0.3f, behindCollider = 2;
    const NpcController* proof = ProofOne(nearest);
    // The drawn surface is searched, not the collider, and up to 2 metres behind it, as the
    // picture may lie deeper than the simpler shape. For a proof person the collider's point
    // serves, with the mark facing back along the ray.
    const std::optional<picture::Sighting> seen =
        proof ? picture::Sighting{nearest->point, -ray.direction, ArmourOf(*proof), nearest->distance}
              : picture::FirstSeen(ray.origin, ray.direction,
                                   nearest ? nearest->distance + behindCollider : LengthOfShot, markable);
    if (!seen && !nearest)
        return {};
    const float height =
        playerCtrl_->playerCamera->GetLens().HeightAt(seen ? seen->distance : nearest->distance);
    // A view 20 metres high at that distance gives 20 * 0.075 = 1.5; one of 60 would give 4.5 and
    // is held at 3, and one of 5 is raised to 1.
    const float scale =
        EngineNotifications::IsKillShowNull() ? glm::clamp(height * shareOfView, 1.f, most) : near;
    if (!seen)
        return {"108", nearest->point + glm::vec3(0, 0.1f, 0), {-90, 0, 0}, seconds, scale};
    // A vehicle's collider decides for metal, whatever matter the drawn face has.
    const bool isVehicle =
        nearest && nearest->collider && nearest->collider->Object().tag == NameOf(TagType::Tag_Vehicle);
    const glm::quat turn = Transform::Looking(seen->normal).value_or(Transform::FromAngles({-90, 0, 0}));
    // Set 5 centimetres off the surface, so that the mark doesn't sink into it.
    return {MarkOf(isVehicle ? models::Matter::Metal : seen->matter), seen->point + seen->normal * 0.05f,
            Transform::ToAngles(turn), seconds, scale};
}

void WeaponController::PlayImpact() {
    EffectManager::Instance()->PlayEffect(impact_.effect, nullptr, impact_.place, impact_.angles,
                                          impact_.scale, impact_.seconds);
}

/// One frame later, so that whoever the bullet itself has hit by then is spared.
void WeaponController::OnBulletRadiusDmg(glm::vec3 position, const std::shared_ptr<HurtList>& spared) {
    const Blast blast{position, bulletDmgRadius, 30, HitType::BulletSpread, weaponData_};
    // Copies are captured, since this call has returned by then. The weapon may be gone, too: that
    // costs the effect and its sound, but the blast still does its harm.
    CoroutineHelper::StartYieldWaitFramesCallback(1, [self = Ref(this), blast, spared] {
        if (self)
            self->CreateBulletBombEffect(blast.place);
        blast.HurtPeople(*spared);
        blast.BreakThings(*spared);
    });
}

void WeaponController::CreateBulletBombEffect(glm::vec3 position) {
    EffectManager::Instance()->PlayEffect("101", nullptr, position, glm::vec3(0), 0.5f, 3);
    AudioManager::Instance()->PlaySound3D(GameSound::YoutongBomb, position);
}

// --- When the next one may follow

void WeaponController::ShootCompleted() {
    // While the mission isn't sniping the gate stays closed, and MissionStateChangedCallback comes
    // back here once sniping begins.
    gate_.waitsForSniping = !MissionCtrl::IsSniping();
    if (!gate_.waitsForSniping)
        MakeReady();
}

void WeaponController::MakeReady() {
    if (curBulletNum_ > 0) {
        if (!lsGun) {
            // Ends IsShooting, so the scope and a reload are free again while StepGate counts the
            // interval; the next shot still waits.
            gate_.isTimer = true;
            return;
        }
        DoLS();
    } else if (state_ == State::Open || state_ == State::Idle) {
        ChangeState(State::Reload);
    }
    // The gate may open at once after a bolt or an empty clip, because IsReady also wants the
    // weapon at rest, and the work of the hands holds that back.
    gate_.isAtkable = true;
}

void WeaponController::MissionStateChangedCallback(MissionState, MissionState current) {
    // An order given in one state of the mission must not be carried out in the next.
    kept_ = {};
    if (current == MissionState::Sniping && gate_.waitsForSniping)
        ShootCompleted();
}

void WeaponController::StepGate() {
    if (gate_.isAtkable || !gate_.isTimer)
        return;
    gate_.atkTimer += GetWorld().clock.delta;
    // Resets the timer together with the flags, so the next interval counts from 0. With an
    // interval of 0.5 and frames of 0.25 seconds the gate opens in the second frame; with 0, in
    // the first.
    if (gate_.atkTimer >= atkInterval)
        gate_ = {};
}
