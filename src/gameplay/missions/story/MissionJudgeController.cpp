/*
 * Turns the news of a fight into victory or defeat. The callbacks note how a death came about and
 * put off a judging method by a frame; that method compares the conditions with the mission's
 * lists of the dead and the arrived, then records a failure or tries to pass. OnFrame announces a
 * recorded failure and looks after a victory that waits for a bomb. Init has to come before the
 * first judgement, since the pass conditions are reached through the pointer it sets.
 */
#include "gameplay/missions/story/MissionJudgeController.h"

#include "core/FightNews.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/actions/attacks/Bomb.h"
#include "gameplay/missions/story/Targets.h"
#include "gameplay/shooting/weapons/WeaponController.h"

using enum MissionFailType;
using enum MissionPassType;

FIELDS(PassElement, type, Targets)
FIELDS(FailElement, type, Targets)

namespace {

bool IsAmong(const Targets& targets, const SceneObject& object) {
    return std::ranges::any_of(targets, [&](const auto& target) { return target.Get() == &object; });
}

/// By the very shot that frightened him.
bool HasFallen(const Ref<SceneObject>& target) {
    const IBehaviorAble* actor = ActorOf(target);
    return actor && !actor->IsAlive();
}

/// Whether all actors among the targets stand in a list of the mission.
bool HoldsAll(const std::vector<Ref<IBehaviorAble>>& list, const Targets& targets) {
    // An empty list is never fulfilled, though all_of alone would say so. Entries without an actor
    // are passed over and do not hold the mission up.
    return !targets.empty() && std::ranges::all_of(targets, [&](const auto& target) {
        const IBehaviorAble* actor = ActorOf(target);
        return !actor || Holds(list, actor);
    });
}

bool IsBombLit() {
    // Searches the whole world, which is why OnFrame asks only while a blast is awaited.
    const std::vector<Bomb*> bombs = World::Current().FindAll<Bomb>();
    return std::ranges::any_of(bombs, &Bomb::IsLit);
}

} // namespace

void MissionJudgeController::Init(std::vector<PassElement>& pass, std::vector<FailElement> fail) {
    passElements_ = &pass;
    failElements_ = std::move(fail);
    ableJudge_ = true;
}

void MissionJudgeController::OnFirstFrame() {
    Listen(EventsManager::Instance()->NotifEvent, &MissionJudgeController::HandleNotifEvent);
    Listen(EngineNotifications::BehaviorAbleDie, &MissionJudgeController::BehaviorAbleDieCallback);
    Listen(EngineNotifications::MissionOverTime, &MissionJudgeController::MissionOverTimeCallback);
    Listen(EngineNotifications::PlayerBulletExhaust, &MissionJudgeController::PlayerBulletExhaustCallback);
}

// --- What has happened

/// The shot that killed him is still at it: it knows whom else it has met, whether that one fell or not.
void MissionJudgeController::BehaviorAbleDieCallback(IBehaviorAble* actor, HitType type) {
    const auto* npc = dynamic_cast<const NpcController*>(actor);
    const WeaponController* weapon = MissionCtrl::Weapon();
    // Only a bullet that felled somebody who has to live is looked at. If the first one it met may
    // fall, it went through him. Each such death writes the flag anew, so it tells of the latest.
    if (npc && type == HitType::Bullet && weapon && HasToLive(*npc)) {
        const NpcController* first = weapon->FirstMet();
        hasShotThrough = first && !HasToLive(*first);
    }
    if (type == HitType::RPG || type == HitType::Bomb || type == HitType::Npc)
        RememberBlast(*actor);
    AfterFrames(1, &MissionJudgeController::JudgeDeath);
}

void MissionJudgeController::RememberBlast(const IBehaviorAble& fallen) {
    const auto* npc = dynamic_cast<const NpcController*>(&fallen);
    // An actor who is no NPC cannot be asked by HasToLive, so he is an enemy only if he is a kill
    // target.
    const bool isEnemy = npc ? !HasToLive(*npc) : CheckTarget(fallen);
    // HasBlastGoneFurther compares the two times for equality: 12.5 on both sides is one blast,
    // 12.5 and 12.6 are two. Both must therefore be taken from the same clock and stored
    // unrounded.
    const double now = GetWorld().clock.now;
    (isEnemy ? blastOnEnemies_ : blastOnOthers_) = now;
    // Whoever falls now also stamps the enemies' side, so a bystander felled by the awaited bomb
    // makes both times equal.
    if (awaitsBlast_) // it is what the last target carried
        blastOnEnemies_ = now;
}

void MissionJudgeController::MissionOverTimeCallback() { AfterFrames(1, &MissionJudgeController::JudgeTime); }
void MissionJudgeController::PlayerBulletExhaustCallback() {
    AfterFrames(1, &MissionJudgeController::JudgeBullets);
}

void MissionJudgeController::HandleNotifEvent(const EventsManager::Thrown& event) {
    // The event is captured by value, because the thrower's handle may be gone when the next frame
    // comes.
    AfterFrames(1, [this, event] { JudgeEvent(*event); });
}

void MissionJudgeController::JudgeEvent(const EventsManager::Event& event) {
    if (event.eventType == EventsManager::EventType::ReachEndPoint) {
        JudgeArrival();
    } else if (event.eventType == EventsManager::EventType::AddKillTarget) {
        AddKillTarget(event.sender);
    } else if (event.eventType == EventsManager::EventType::Panicked) {
        // Runs over a copy of the targets: a listener that adds a target meanwhile would otherwise
        // invalidate the loop. A target already dead raises no panic.
        if (const PassElement* kill = Find(KillTargets))
            for (const auto& target : Targets(kill->Targets))
                if (target && target == event.sender && !HasFallen(target))
                    EngineNotifications::RaiseBehaviorAblePanic();
    }
}

void MissionJudgeController::AddKillTarget(const Ref<SceneObject>& target) {
    // Without a kill condition one is created in the controller's own list. That may move its
    // elements, so a pointer from Find must not be kept across this call.
    if (PassElement* kill = Find(KillTargets))
        kill->Targets.push_back(target);
    else
        passElements_->push_back({KillTargets, {target}});
}

// --- What it means

void MissionJudgeController::JudgeDeath() {
    // The order decides what the player is told. Somebody shot who is named by both TargetDied and
    // PlayerKilledTarget is recorded as TargetDied. Victory is tried only when no condition of
    // loss fits, so a shot that fells the last target and a bystander loses.
    if (HasDied(TargetKilledNotByAccident, WasShot)) {
        Record(TargetKilledNotByAccident);
    } else if (HasDied(TargetDied, [](const IBehaviorAble&) { return true; })) {
        Record(TargetDied);
    } else if (HasBystanderDied()) {
        Record(NonTargetDied);
    } else if (HasDied(PlayerKilledTarget, WasShot)) {
        Record(PlayerKilledTarget);
    } else {
        TryPass();
    }
}

/// One of the condition's targets, and in this way.
bool MissionJudgeController::HasDied(MissionFailType condition, bool (*how)(const IBehaviorAble&)) const {
    const FailElement* element = Find(condition);
    // Goes by the present state of all listed actors, not by the death that led here, so several
    // deaths in one frame are judged together.
    return element && AnyActor(element->Targets,
                               [how](const IBehaviorAble& actor) { return !actor.IsAlive() && how(actor); });
}

/// Whom the condition names; without names, everybody but the targets.
bool MissionJudgeController::IsBystander(const NpcController& npc) const {
    const FailElement* element = Find(NonTargetDied);
    const PassElement* kill = Find(KillTargets);
    if (element && !element->Targets.empty())
        return IsAmong(element->Targets, npc.Object());
    // Without names there must be a kill condition to tell targets from the rest; if there is
    // none, nobody is a bystander.
    return element && kill && !IsAmong(kill->Targets, npc.Object());
}

bool MissionJudgeController::HasBystanderDied() const {
    const MissionCtrl* mission = MissionCtrl::Current();
    return mission && std::ranges::any_of(mission->DieBehaviorAbleList, [&](const auto& dead) {
               const auto* npc = dynamic_cast<const NpcController*>(dead.Get());
               return npc && IsBystander(*npc);
           });
}

bool MissionJudgeController::HasToLive(const NpcController& npc) const {
    const auto names = [&](MissionFailType condition) {
        const FailElement* element = Find(condition);
        return element && IsAmong(element->Targets, npc.Object());
    };
    // TargetKilledNotByAccident is not asked: its targets do have to fall, only not by a shot.
    return names(TargetDied) || names(PlayerKilledTarget) || IsBystander(npc);
}

void MissionJudgeController::JudgeArrival() {
    const FailElement* element = Find(TargetArrived);
    const MissionCtrl* mission = MissionCtrl::Current();
    // An arrival that loses nothing may win, since pass conditions other than KillTargets are
    // fulfilled by arriving.
    if (element && mission && AnyActor(element->Targets, [&](const IBehaviorAble& actor) {
            return Holds(mission->ArrivedBehaviorAbleList, &actor);
        }))
        Record(TargetArrived);
    else
        TryPass();
}

void MissionJudgeController::JudgeBullets() {
    // The last bullet may have fulfilled the mission, so running out loses only while something is
    // still open.
    if (Find(BulletsExhausted) && !PassElementsCompleted())
        Record(BulletsExhausted);
}

void MissionJudgeController::TryPass() {
    if (!PassElementsCompleted())
        return;
    awaitsBlast_ = IsBombLit();
    if (!awaitsBlast_)
        return EngineNotifications::RaiseMissionPass();
    // Current() needs no check here: PassElementsCompleted is true only with a mission.
    MissionCtrl::Current()->showKillCam = false; // the bullet has long arrived
    EngineNotifications::RaiseKill();
}

void MissionJudgeController::OnFrame() {
    if (awaitsBlast_ && !IsBombLit()) {
        // Cleared first, so the death is judged once per wait. JudgeDeath then runs the whole
        // decision again: it may find a loss, pass, or wait for another lit bomb.
        awaitsBlast_ = false;
        AfterFrames(1, &MissionJudgeController::JudgeDeath);
    }
    TryJudgeFail();
}

bool MissionJudgeController::PassElementsCompleted() const {
    const MissionCtrl* mission = MissionCtrl::Current();
    const auto holds = [&](const PassElement& element) {
        // KillTargets is held against the dead, every other type against the arrived.
        return HoldsAll(element.type == KillTargets ? mission->DieBehaviorAbleList
                                                    : mission->ArrivedBehaviorAbleList,
                        element.Targets);
    };
    if (mission && !passElements_->empty() && std::ranges::all_of(*passElements_, holds))
        return true;
    // Asking is not without effect: each "not yet" raises the kill news. A caller that only wants
    // to know raises it as well.
    EngineNotifications::RaiseKill();
    return false;
}

void MissionJudgeController::JudgeTime() {
    if (Find(MissionTimeout) && !PassElementsCompleted())
        Record(MissionTimeout);
}

void MissionJudgeController::Record(MissionFailType type) {
    // The first failure stays: a timeout after a recorded TargetDied changes nothing. Only Pardon
    // clears it.
    if (!recorded_)
        recorded_ = type;
}

void MissionJudgeController::TryJudgeFail() {
    if (!ableJudge_ || !recorded_)
        return;
    // Switched off before the news goes out, so a failure is announced once, even though recorded_
    // keeps its value and OnFrame comes back here.
    ableJudge_ = false;
    EngineNotifications::RaiseKill();
    EngineNotifications::RaiseMissionFail(*recorded_);
}

void MissionJudgeController::Pardon() {
    if (!recorded_)
        return;
    recorded_.reset();
    ableJudge_ = true;
    AfterFrames(1, &MissionJudgeController::JudgeDeath); // the last enemy may have fallen with it
}

PassElement* MissionJudgeController::Find(MissionPassType type) const {
    const auto found = std::ranges::find(*passElements_, type, &PassElement::type);
    return found == passElements_->end() ? nullptr : &*found;
}

const FailElement* MissionJudgeController::Find(MissionFailType type) const {
    const auto found = std::ranges::find(failElements_, type, &FailElement::type);
    return found == failElements_.end() ? nullptr : &*found;
}

bool MissionJudgeController::CheckTarget(const IBehaviorAble& actor) const {
    const PassElement* kill = Find(KillTargets);
    // The cast to a reference throws std::bad_cast for an actor that is no Component, so each one
    // passed in has to be both.
    return kill && IsAmong(kill->Targets, dynamic_cast<const Component&>(actor).Object());
}
