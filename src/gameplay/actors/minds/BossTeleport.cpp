/*
 * Drives a boss round a loop: Idle for idleDuration, Skill for skillDuration, then a jump to
 * another point and Idle again. With the defaults he moves about every six seconds. The state
 * machine calls the On and Do methods; both states share timer_, which each On method sets back.
 * Death leaves the loop for Die.
 */
#include "gameplay/actors/minds/BossTeleport.h"

#include "core/GameUtil.h"
#include "engine/physics/Collider.h"
#include "engine/world/World.h"

FIELDS_AFTER(NpcController, BossTeleport, startPoint, allPointList, idleDuration, skillDuration)

void BossTeleport::OnCreated() {
    NpcController::OnCreated();
    npcFSMMgr = std::make_unique<NpcFSMMgr>(*this);
}

void BossTeleport::Init() {
    InitHp();
    LoadModel();
    if (auto* collider = Object().Get<physics::Collider>())
        collider->DestroyNow();
    InitAction();
    UpdatePos(startPoint.Get());
}

void BossTeleport::InitAction() {
    // He may die within this frame, and Idle would then bring him back out of Die.
    AfterFrames(1, [this] {
        curAnimId_.clear();
        if (IsAlive())
            npcFSMMgr->ChangeState(StateID::Idle);
    });
}

void BossTeleport::OnFrame() { DoLogic(GetWorld().clock.delta); }

void BossTeleport::OnIdle() {
    timer_ = 0;
    ChangeAnim("103");
}

void BossTeleport::DoIdle(float seconds) {
    timer_ += seconds;
    if (timer_ >= idleDuration)
        npcFSMMgr->ChangeState(StateID::Skill);
}

void BossTeleport::OnSkill() {
    timer_ = 0;
    ChangeAnim("116");
}

void BossTeleport::DoSkill(float seconds) {
    timer_ += seconds;
    if (timer_ < skillDuration || !IsAlive()) // he must not leave while the kill camera flies to him
        return;
    UpdatePos(GetNextPoint());
    npcFSMMgr->ChangeState(StateID::Idle);
}

void BossTeleport::OnDead(const HitInfo& hit) {
    NpcController::OnDead(hit);
    npcFSMMgr->ChangeState(StateID::Die);
}

void BossTeleport::UpdatePos(const SceneObject* point) {
    if (point)
        GetPlace().SetPosition(point->place.Position());
}

SceneObject* BossTeleport::GetNextPoint() {
    // Works on a copy, so the authored list stays whole. Standing at B of A, B and C, he draws A
    // or C. A single point is drawn once and then kept, as nothing else is left.
    std::vector<Ref<SceneObject>> others = allPointList;
    std::erase(others, curPoint_);
    if (!others.empty())
        curPoint_ = others[static_cast<std::size_t>(GameUtil::GetRandom(0, static_cast<int>(others.size())))];
    return curPoint_.Get();
}
