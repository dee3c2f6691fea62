/*
 * Turns a burst prop into lasting or single harm to the people around it. `Init` stores the prop
 * and plays the effects at once, and `OnFrame` then waits a tick before each strike. A bomb
 * strikes once, goes idle and passes the blast on to drums in reach, while current and gas look
 * for people anew at every strike. The radius is read from the prop each time, so the prop has to
 * be set before anything else runs.
 */
#include "gameplay/actors/props/kinds/RangePropStorageController.h"

#include "app/audio/AudioManager.h"
#include "app/effects/EffectManager.h"
#include "core/DebugUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/physics/Collider.h"
#include "gameplay/actors/BoneToHit.h"
#include "gameplay/actors/props/kinds/SceneRangePropController.h"
#include "gameplay/missions/MissionCtrl.h"

namespace {
// The tick also delays the first strike, so a drum set off by another bursts at least 0.1 + 0.25 =
// 0.35 seconds after it.
constexpr float SecondsOfTick = 0.1f, SecondsToNextDrum = 0.25f;
constexpr float ForceOfBlast = 60;
} // namespace

void RangePropStorageController::Init(SceneRangePropController& prop, Type type) {
    // Has to come before `Show`, which plays the sound through the prop and hides its model.
    propCtrl_ = &prop;
    type_ = type;
    state_ = State::Active;
    Show();
}

void RangePropStorageController::Show() {
    EffectManager& effects = *EffectManager::Instance();
    const glm::vec3 position = GetPlace().Position(), level(0), overGround(0, 0.1f, 0);
    switch (type_) {
    case Type::Bomb:
        effects.PlayEffect("101", nullptr, position, level, 1, 3);
        propCtrl_->PlayLoudly(GameSound::YoutongBomb);
        // Only the model is switched off; the prop object stays active, and this storage object
        // hangs below it.
        if (propCtrl_->model)
            propCtrl_->model->SetActive(false);
        return;
    case Type::Electric:
        effects.PlayEffect("111", nullptr, position + overGround, level, 1, 5);
        effects.PlayEffect("120", nullptr, position + overGround, level, 1, 0);
        return After(
            1, [this] { AudioManager::Instance()->PlaySound3D(GameSound::Electric, GetPlace().Position()); });
    case Type::Gas:
        // Gas is attached to this object and placed relative to it, whereas the blast and the
        // current are played without a parent at a world position.
        effects.PlayEffect("141", &Object(), {0, 0.5f, 0}, {0, 180, 90}, 1, 0);
        effects.PlayEffect("142", &Object(), glm::vec3(0), level, 0.6f, 0);
        return;
    case Type::None: return;
    }
}

void RangePropStorageController::OnFrame() {
    // The helpers below use `propCtrl_` and the current mission without testing them again, so
    // they rely on this check.
    if (state_ != State::Active || !propCtrl_ || !MissionCtrl::Current())
        return;
    // A frame either adds time or strikes. With frames of 0.04 seconds the timer goes 0.04, 0.08,
    // 0.12, and the fourth frame strikes and starts again from 0.
    if (timer_ < SecondsOfTick) {
        timer_ += GetWorld().clock.delta;
        return;
    }
    timer_ = 0;
    if (type_ == Type::Bomb) {
        // Leaving Active is what limits a bomb to one strike.
        state_ = State::Idle;
        BlowPeopleAway();
        SetOffDrums();
    } else if (type_ != Type::None) {
        HurtPeople();
    }
}

bool RangePropStorageController::Reaches(const Component& other) const {
    return GameObjectUtil::ReachTarget(GetPlace().Position(), other.GetPlace().Position(),
                                       propCtrl_->damageRadius);
}

/// A list of its own, since a death changes that of the mission.
std::vector<Ref<NpcController>> RangePropStorageController::PeopleInside() const {
    std::vector<Ref<NpcController>> inside;
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
        if (npc && npc->IsAlive() && Reaches(*npc))
            inside.push_back(npc);
    return inside;
}

void RangePropStorageController::HurtPeople() const {
    // The list is made afresh for each strike, so whoever walks into the gas or current later is
    // hit too. Someone for whom no bone is found is passed over.
    for (const Ref<NpcController>& npc : PeopleInside())
        if (const NpcCollider* bone = BoneToHit(npc.Get()))
            npc->OnHit(SceneRangePropController::damage, bone->GetPlace().Position(), bone->CurCollider(), 0,
                       glm::vec3(0), HitPos::Body, type_ == Type::Gas ? HitType::Gas : HitType::Electric);
}

void RangePropStorageController::BlowPeopleAway() const {
    // Example: a bone 2 m to the side, level with the blast, is seen from 1.5 m below as (2, 1.5,
    // 0). That has length 2.5, so the push goes along (0.8, 0.6, 0).
    const glm::vec3 below = GetPlace().Position() - glm::vec3(0, 1.5f, 0); // so that it lifts them
    for (const Ref<NpcController>& npc : PeopleInside()) {
        const NpcCollider* bone = BoneToHit(npc.Get());
        if (!bone)
            continue;
        const glm::vec3 direction = Normal(bone->GetPlace().Position() - below);
        DebugUtil::Log("dir:(" + std::to_string(direction.x) + ", " + std::to_string(direction.y) + ", " +
                       std::to_string(direction.z) + ")");
        npc->OnHit(SceneRangePropController::damage, npc->GetPlace().Position(), bone->CurCollider(),
                   ForceOfBlast, direction, HitPos::Body, HitType::Bomb);
    }
}

void RangePropStorageController::SetOffDrums() {
    for (const Ref<ScenePropController>& prop : MissionCtrl::Current()->AllPropList) {
        const auto* drum = dynamic_cast<const SceneRangePropController*>(prop.Get());
        // The drum that caused this blast is in the list as well, but its `isActive` is already
        // set, so it does not set itself off.
        if (!drum || drum->type != SceneRangePropController::Type::OilDrum || drum->isActive ||
            !Reaches(*drum))
            continue;
        // The drum may be gone when the delay is over, hence the test inside. If it has given way
        // in the meantime, `OnHit` ignores the hit, so two blasts cannot burst it twice.
        After(SecondsToNextDrum, [prop] {
            if (prop)
                prop->OnHit(SceneRangePropController::damage, prop->GetPlace().Position(),
                            prop->model ? prop->model->Get<physics::Collider>() : nullptr, 0, glm::vec3(0),
                            HitPos::Body, HitType::Bomb);
        });
    }
}
