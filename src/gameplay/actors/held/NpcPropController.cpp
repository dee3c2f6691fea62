/*
 * Turns a row of the prop table into a model under this object, fires it for show, and lets it
 * fall. Init chooses the template, and MakeModel clones it, poses it and binds its physics. Shots
 * start at the model's muzzle, and SendTracer finds its target through the holder. Whether the
 * thing is held is told by parent_: Init sets it and UnloadPorp empties it, after which no tracer
 * leaves and ClearUnloadedProp may hide the thing.
 */
#include "gameplay/actors/held/NpcPropController.h"

#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "app/effects/EffectManager.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/Layers.h"
#include "core/scene/GameObjectUtil.h"
#include "data/rows/Actors.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/picture/Camera.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/held/LooseThing.h"
#include "gameplay/actors/held/NpcPropManager.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/rockets/PoolManager.h"
#include "rules/arsenal/models/WeaponModels.h"

FIELDS(NpcPropController, destroyInterval)

namespace {

/// What is seen and heard of a firearm's shot.
struct Report {
    std::string_view propId, flash;
    float flashSeconds;
    GameSound sound;
    float volume;
    bool skipsSounds = false; ///< every third or so, which makes a burst rattle
};
constexpr Report Reports[]{{"102", "129", 0.15f, GameSound::RifleShoot, 0.3f, true},
                           {"105", "129", 0.15f, GameSound::PistolShoot, 0.4f},
                           {"109", "122", 1.2f, GameSound::SniperShoot, 1}, // smoke that is seen from afar
                           {"117", "122", 0.2f, GameSound::SniperShoot, 1}};

constexpr std::string_view Parcel = "120";
// Compared with the id as a number: 201 may play the clip of its weapon, 200 may not.
constexpr int LastOwnProp = 200; ///< the rows above may stand for weapons of the arsenal
constexpr float RocketScale = 2.5f;

} // namespace

void NpcPropController::OnFirstFrame() {
    Listen(EngineNotifications::ClearUnloadedProp, &NpcPropController::ClearUnloadedProp);
}

// --- In the hand

void NpcPropController::Init(const NpcPropEntity& row, NpcModelController& holder) {
    // Rows are compared by address. The same row again leaves both the model and the holder as
    // they are.
    if (&row == npcPropEntity_)
        return;
    npcPropEntity_ = &row;
    parent_ = &holder;
    // The old model goes before the new one is looked for, so a failed search leaves empty hands
    // and not the former thing.
    if (propModel_)
        propModel_->DestroyNow();
    const SceneObject* original = nullptr;
    // A row marked pvp borrows the model and the shot's sound from the arsenal's weapon of the
    // same name. Other rows name a prefab of their own.
    if (!row.pvp) {
        original = GetWorld().templates.Find("Prefabs/NpcModel/" + row.prefab);
    } else if (const WeaponEntity* weapon = ConfigManager::Instance()->GetWeaponEntityByName(row.name)) {
        original = WeaponModels::GetWeaponPrefab(weapon->id, WeaponDisplayPos::Prop);
        shootClip_ = WeaponModels::GetShootClip(weapon->id);
    }
    // Row and holder are already set here, so Row() answers although there is no model. Shots then
    // end at the missing muzzle.
    if (!original)
        return DebugUtil::LogError("Npc Prop Prefab not Found！");
    MakeModel(*original);
}

void NpcPropController::MakeModel(const SceneObject& original) {
    // Clone takes the scale before the angles, while the pose stores the angles before the scale.
    const auto pose = NpcPropManager::GetTransElement(parent_->GetModelType(), npcPropEntity_->id);
    propModel_ = pose ? &GameObjectUtil::Clone(original, &Object(), pose->pos, pose->scale, pose->eulerAngle)
                      : &GameObjectUtil::AddChild(&Object(), original);
    // Whatever the template says, a held thing must not collide or fall, or physics would pull it
    // from the hand.
    SetLoose(false);
    GameObjectUtil::SetLayer(*propModel_, NameOf(LayerType::Layer_Npc));
}

// Collider and body are switched together: loose means solid and falling, held means no contacts
// and moved only by its parent. A model that lacks either is served as far as it goes.
void NpcPropController::SetLoose(bool loose) {
    if (auto* collider = propModel_->Get<physics::Collider>()) {
        collider->SetTrigger(!loose);
        collider->SetEnabled(loose);
    }
    if (auto* body = propModel_->Get<physics::Body>()) {
        body->SetGravity(loose);
        body->SetKinematic(!loose);
    }
}

// --- Fire

SceneObject* NpcPropController::Muzzle() const { return propModel_ ? propModel_->Child("muzzle") : nullptr; }

// Whatever is neither 102 nor 105 counts as Sniper, so 109 and 117 do, and so does a weapon of the
// arsenal.
NpcBulletType NpcPropController::GetBulletType(std::string_view propId) {
    return propId == "102"   ? NpcBulletType::Rifle
           : propId == "105" ? NpcBulletType::Pistol
                             : NpcBulletType::Sniper;
}

// Without a muzzle nothing is shown and hitCallback is not passed on, so the caller can't count on
// its arrival.
void NpcPropController::DoShoot(const std::function<void()>& hitCallback) {
    const SceneObject* muzzle = Muzzle();
    if (!muzzle)
        return;
    ShowShot(muzzle->place);
    SendTracer(muzzle->place.Position(), hitCallback);
}

// Rows in Reports get flash and sound: 117 shows "122" for 0.2 seconds. A weapon of the arsenal,
// say 210, gets only its clip and no flash, and a row like 150 stays silent.
void NpcPropController::ShowShot(const Place& muzzle) const {
    const auto report = std::ranges::find(Reports, std::string_view(npcPropEntity_->id), &Report::propId);
    if (report != std::end(Reports)) {
        EffectManager::Instance()->PlayEffect(report->flash, nullptr, muzzle.Position(), muzzle.Angles(), 1,
                                              report->flashSeconds);
        // The draw gives 0, 1 or 2, and 0 mutes the shot; its flash is shown all the same.
        if (!report->skipsSounds || GameUtil::GetRandom(0, 3) > 0)
            AudioManager::Instance()->PlaySound3D(report->sound, muzzle.Position(), false, report->volume);
    } else if (GameUtil::ToInt(npcPropEntity_->id) > LastOwnProp && !shootClip_.empty()) {
        AudioManager::Instance()->PlaySound3D(shootClip_, muzzle.Position());
    }
}

// The components of the target decide what the tracer is meant for. It flies to a player's camera,
// but to the place of an Npc. A target that is neither gets no bullet, and the callback is
// dropped.
void NpcPropController::SendTracer(glm::vec3 from, const std::function<void()>& hitCallback) const {
    const NpcController* npc = parent_ ? parent_->GetNpcCtrl() : nullptr;
    const SceneObject* target = npc ? npc->killTarget.Get() : nullptr;
    if (!target)
        return;
    const NpcBulletType type = GetBulletType(npcPropEntity_->id);
    if (const auto* player = target->Get<PlayerController>())
        PoolManager::Instance()->CreateBullet(NpcBulletTarget::Player, type, from,
                                              player->playerCamera->GetPlace().Position(), hitCallback);
    else if (target->Get<NpcController>())
        PoolManager::Instance()->CreateBullet(NpcBulletTarget::Npc, type, from, target->place.Position(),
                                              hitCallback);
}

void NpcPropController::RPGShoot(float damage, SceneObject* target, const MissileParam& param) {
    SceneObject* muzzle = Muzzle();
    if (!muzzle)
        return;
    // The rocket needs a target, the sound below does not: without one the shot is heard but
    // nothing flies.
    if (target) {
        const bool isHeavy = npcPropEntity_->id == "222" || npcPropEntity_->id == "224";
        SceneObject* rocket = GetWorld().templates.Find(isHeavy ? "Prefabs/Bullet/NpcMissile_02"
                                                                : "Prefabs/Bullet/NpcMissile_01");
        PoolManager::Instance()->CreateMissileNpc(damage, {rocket, RocketScale, muzzle, {}}, param, *target);
    }
    if (!shootClip_.empty())
        AudioManager::Instance()->PlaySound3D(shootClip_, muzzle->place.Position());
}

// --- On the ground

/// It turns level as it falls, or it would stick in the ground with its muzzle.
void NpcPropController::UnloadPorp(bool alive) {
    constexpr float lift = 12; // newton metres for a kilogram and a radian: level in a third of a second
    // An empty parent_ also stops a second drop. Nothing has been changed yet, so a refused drop
    // leaves the thing in the hand.
    if (!parent_ || !propModel_ || !propModel_->Get<physics::Collider>() ||
        !propModel_->Get<physics::Body>() || (alive && !npcPropEntity_->abandon))
        return;
    // Must be read before parent_ is emptied below, since ClearUnloadedProp knows the thing by it.
    lastNpcCtrl_ = parent_->GetNpcCtrl();
    Object().SetParent(nullptr);
    SetLoose(true);
    auto& body = *propModel_->Get<physics::Body>();
    // The turn grows with the pitch and the mass: at 2 kilograms and a Forward().y of 0.5 it is 12
    // * 2 * 0.524, about 12.6. Rounding can push y slightly past 1, where asin would give NaN,
    // hence the clamp.
    body.PushTurn(
        {lift * body.Mass() * std::asin(glm::clamp(propModel_->place.Forward().y, -1.f, 1.f)), 0, 0});
    propModel_->Add<LooseThing>();
    parent_->curPropCtrl = nullptr;
    parent_ = nullptr;
    // A parcel is gone as soon as it is let go. Other things vanish after destroyInterval where
    // the mode clears the ground, and elsewhere lie until ClearUnloadedProp hides them.
    if (npcPropEntity_->id == Parcel)
        Object().Destroy();
    else if (ModeRules::Current().clearsGround)
        After(destroyInterval, [this] { Object().DestroyNow(); });
}

void NpcPropController::ClearUnloadedProp(NpcController* npc) {
    if (!parent_ && lastNpcCtrl_ == npc)
        Object().SetActive(false);
}
