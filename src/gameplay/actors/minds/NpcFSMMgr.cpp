/*
 * Keeps one object for each state of a person, and passes updates to the current one. The states
 * share one template that only forwards to a pair of methods of NpcController, so behaviour is
 * changed there and not here. ChangeState ends the old state before it enters the new one; until
 * its first call updates do nothing.
 */
#include "gameplay/actors/minds/NpcFSMMgr.h"

#include "gameplay/actors/NpcController.h"

namespace {

/// A state that passes its beginning and its updates on to the person.
template <void (NpcController::*Enter)(), void (NpcController::*Update)(float)>
class NpcState : public NpcStateAbstract {
public:
    using NpcStateAbstract::NpcStateAbstract;
    // The methods are called through pointers to members, which respect overrides: for a
    // BossTeleport this runs his own OnIdle.
    void OnEnter() override { (CurNpcFSMMgr().CurNpcCtrl().*Enter)(); }
    void OnUpdate(float seconds) override { (CurNpcFSMMgr().CurNpcCtrl().*Update)(seconds); }
};

using NpcStateIdle = NpcState<&NpcController::OnIdle, &NpcController::DoIdle>;
using NpcStateRun = NpcState<&NpcController::OnRun, &NpcController::DoRun>;
using NpcStateSeek = NpcState<&NpcController::OnSeek, &NpcController::DoSeek>;
using NpcStateJump = NpcState<&NpcController::OnJump, &NpcController::DoJump>;
using NpcStateAim = NpcState<&NpcController::OnAim, &NpcController::DoAim>;
using NpcStateStrikeBack = NpcState<&NpcController::OnStrikeBack, &NpcController::DoStrikeBack>;
using NpcStateAttack = NpcState<&NpcController::OnAttack, &NpcController::DoAttack>;
using NpcStateWait = NpcState<&NpcController::OnWait, &NpcController::DoWait>;
using NpcStateHurt = NpcState<&NpcController::OnHurt, &NpcController::DoHurt>;
using NpcStateDie = NpcState<&NpcController::OnDie, &NpcController::DoDie>;
using NpcStateSkill = NpcState<&NpcController::OnSkill, &NpcController::DoSkill>;

} // namespace

// The states keep a reference to this machine, so it must stay where it was built; that is why it
// can't be copied.
NpcFSMMgr::NpcFSMMgr(NpcController& npc) : npc_(npc) {
    npcStateDic_[StateID::Idle] = std::make_unique<NpcStateIdle>(*this);
    npcStateDic_[StateID::Run] = std::make_unique<NpcStateRun>(*this);
    npcStateDic_[StateID::Seek] = std::make_unique<NpcStateSeek>(*this);
    npcStateDic_[StateID::Jump] = std::make_unique<NpcStateJump>(*this);
    npcStateDic_[StateID::Aim] = std::make_unique<NpcStateAim>(*this);
    npcStateDic_[StateID::StrikeBack] = std::make_unique<NpcStateStrikeBack>(*this);
    npcStateDic_[StateID::Attack] = std::make_unique<NpcStateAttack>(*this);
    npcStateDic_[StateID::Wait] = std::make_unique<NpcStateWait>(*this);
    npcStateDic_[StateID::Hurt] = std::make_unique<NpcStateHurt>(*this);
    npcStateDic_[StateID::Die] = std::make_unique<NpcStateDie>(*this);
    npcStateDic_[StateID::Skill] = std::make_unique<NpcStateSkill>(*this);
}

void NpcFSMMgr::ChangeState(StateID id) {
    // Asking for the current state does not restart it, so whatever its beginning sets back, such
    // as a timer, runs on.
    if (id == curStateID_)
        return;
    // Looked up before anything changes: if at() throws, the old state is still current and has
    // not been left.
    NpcStateAbstract& next = *npcStateDic_.at(id);
    if (curNpcState_)
        curNpcState_->OnLeave();
    // Id and pointer are set before OnEnter, so a state may change to another while it is being
    // entered. The inner change then stands, because nothing follows OnEnter here.
    curStateID_ = id;
    curNpcState_ = &next;
    next.OnEnter();
}

void NpcFSMMgr::OnUpdate(float seconds) {
    if (curNpcState_)
        curNpcState_->OnUpdate(seconds);
}
