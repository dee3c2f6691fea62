/*
 * Brings the actor to his target and hurts it in timed bursts. Attack picks the target and calls
 * Fight each frame: in Near he walks up until he is in reach and has room, in Kill he runs Burst.
 * Burst keeps two clocks in the order, one for the length of the burst and one for the gap between
 * hits. PrepareHit turns each hit into a callback that is aimed at once and lands later, by a
 * timer or through the model of a sniper.
 */
#include "gameplay/missions/actions/attacks/Kill.h"

#include "core/scene/GameObjectUtil.h"
#include "engine/world/World.h"
#include "gameplay/actors/BoneToHit.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"

#include <numeric>

FIELDS_AFTER(Attack::Order, Kill::KillAction, nearAnimId, killAnimId, attackTime, attackWaitTime,
             attackDamageDuration, attackRadius)
FIELDS(Kill, killActions)

namespace {

/// A hit that is aimed now and lands later, if its target is still there.
using LateHit = std::function<void()>;

// Empty when the target has no chest to hit. Damage, force and direction are fixed when aiming,
// but the point of impact is read on landing, so the hit follows a target that has moved.
LateHit HitOn(NpcController& npc, const Kill::KillAction& order, glm::vec3 from) {
    constexpr float usualForce = 20;
    NpcCollider* chest = BoneToHit(&npc, animation::Limb::Spine);
    if (!chest)
        return {};
    return [chest = Ref(chest), damage = order.attackToNpc,
            force = order.attackForce > 0 ? order.attackForce : usualForce,
            direction = Normal(GameObjectUtil::IgnoreY(chest->GetPlace().Position() - from))] {
        if (chest)
            chest->OnHit(damage, chest->GetPlace().Position(), chest->CurCollider(), force, direction,
                         HitPos::Body, HitType::Npc);
    };
}

/// Its direction points at the attacker, for the arrow on the screen.
LateHit HitOn(PlayerController& player, const Kill::KillAction& order, glm::vec3 from) {
    return [player = Ref(&player), damage = order.attackToPlayer,
            direction = Normal(from - player.GetPlace().Position())] {
        if (player)
            player->OnHit(damage, player->GetPlace().Position(), nullptr, 0, direction, HitPos::Body,
                          HitType::Npc);
    };
}

LateHit HitOn(ScenePropController& thing) {
    return [prop = Ref(&thing)] {
        if (prop)
            prop->Break(HitType::Npc);
    };
}

} // namespace

Kill::KillAction* Kill::Entry(std::size_t index) {
    return index < killActions.size() ? &killActions[index] : nullptr;
}

// The base goes first. Each change to Kill restarts the animation and spreads panic once, so panic
// comes per burst and not per hit.
void Kill::ChangeState(State state) {
    Attack::ChangeState(state);
    const KillAction& order = CurKillAction();
    if (state == State::Near) {
        Actor()->ChangeAnim(order.nearAnimId);
    } else if (state == State::Wait) {
        Actor()->ChangeAnim(order.waitAnimId);
    } else if (state == State::Kill) {
        Actor()->ChangeAnim(order.killAnimId);
        SpreadPanic(order, &Object());
    }
}

// The player is in reach at any distance. For other targets curTarget is dereferenced, so it must
// be set before this is called.
bool Kill::ReachTarget() {
    const KillAction& order = CurKillAction();
    return order.type == TargetType::Player ||
           GameObjectUtil::ReachTargetIgnoreY(GetPlace().Position(), order.curTarget->place.Position(),
                                              order.attackRadius);
}

// Reach and room are tested only before a burst. Once in Kill he keeps hitting until attackTime is
// over, even if the target moves out of the radius.
void Kill::Fight(float seconds) {
    if (CurKillAction().state == State::Kill)
        Burst(CurKillAction(), seconds);
    else if (ReachTarget() && WaysFromOthers(Apart).empty())
        ChangeState(State::Kill);
    else
        WalkUp(seconds);
}

// Each vector points from a neighbour to this actor. Only living people with the same killTarget
// count, and that is read from their NpcController, not from the order.
std::vector<glm::vec3> Kill::WaysFromOthers(float metres) const {
    std::vector<glm::vec3> ways;
    const auto* self = Object().Get<NpcController>();
    const MissionCtrl* mission = MissionCtrl::Current();
    if (!self || !self->killTarget || !mission)
        return ways;
    for (const Ref<NpcController>& npc : mission->AllNpcList) {
        if (!npc || npc.Get() == self || !npc->IsAlive() || npc->killTarget != self->killTarget)
            continue;
        const glm::vec3 way = GetPlace().Position() - npc->GetPlace().Position();
        if (glm::length(way) < metres)
            ways.push_back(way);
    }
    return ways;
}

/// Around all who stand there already, and not to and fro between two of them.
void Kill::WalkUp(float seconds) {
    // Must come first: the way ahead is taken from the direction he then faces.
    FaceTarget();
    glm::vec3 way = GetPlace().Forward();
    if (ReachTarget() && !WaysFromOthers(Apart).empty()) {
        // With one neighbour 0.3 m to his left and another 1 m to his right, the sum along `right`
        // is 0.3 - 1 = -0.7, so he goes left, past the nearer one, and keeps on until he is clear.
        const std::vector<glm::vec3> ways = WaysFromOthers(2 * Apart);
        const glm::vec3 right = GetPlace().Right();
        way = glm::dot(std::accumulate(ways.begin(), ways.end(), glm::vec3(0)), right) < 0 ? -right : right;
    }
    GetPlace().SetPosition(GetPlace().Position() + way * Actor()->CurMoveSpeed() * seconds);
}

void Kill::Burst(KillAction& order, float seconds) {
    order.timerKill += seconds;
    if (order.timerKill >= order.attackTime) {
        order.timerKill = 0;
        return ChangeState(order.attackWaitTime > 0 && !order.waitAnimId.empty() ? State::Wait : State::Seek);
    }
    // The frame of a hit does not count towards the gap: with a duration of 1 and frames of 0.25
    // s, four frames count down and the fifth hits, 1.25 s after the last. What is left of the gap
    // carries over into the next burst.
    if (order.timerDamage <= 0) {
        order.timerDamage = order.attackDamageDuration;
        PrepareHit(order);
    } else {
        order.timerDamage -= seconds;
    }
    FaceTarget();
}

void Kill::PrepareHit(const KillAction& order) {
    if (auto* prop = order.curTarget->Get<ScenePropController>())
        return After(SecondsToShot, HitOn(*prop));
    const auto* attacker = Object().Get<NpcController>();
    if (!attacker)
        return;
    // Sight is tested when aiming, not on landing. Without a mission the player is hit unseen.
    const MissionCtrl* mission = MissionCtrl::Current();
    LateHit hit;
    if (auto* npc = order.curTarget->Get<NpcController>())
        hit = HitOn(*npc, order, GetPlace().Position());
    else if (auto* player = order.curTarget->Get<PlayerController>();
             player && (!mission || mission->SeesPlayer(*attacker)))
        hit = HitOn(*player, order, GetPlace().Position());
    // An empty hit is stored as well, so that a shot at a hidden player does not carry the
    // callback of an earlier one.
    if (attacker->CheckEquipSniperGun())
        attacker->Model()->hitCallback = hit;
    else if (hit)
        After(SecondsToShot, hit);
}
