#pragma once

#include "core/Types.h"
#include "gameplay/actors/minds/NpcStateAbstract.h"

#include <map>
#include <memory>

class NpcController;

/// The will of somebody whom no script drives. Entering Idle calls his `OnIdle`, each update in it his
/// `DoIdle`, and so on for Run, Seek, Jump, Aim, StrikeBack, Attack, Wait, Hurt, Die and Skill. It begins in
/// no state, and is a part of its person: `npcFSMMgr = std::make_unique<NpcFSMMgr>(*this)`.
class NpcFSMMgr {
public:
    explicit NpcFSMMgr(NpcController& npc);
    NpcFSMMgr(const NpcFSMMgr&) = delete;
    NpcFSMMgr& operator=(const NpcFSMMgr&) = delete;

    NpcController& CurNpcCtrl() const { return npc_; }
    StateID CurStateID() const { return curStateID_; }

    /// A state is never entered from itself. Throws std::out_of_range for one that is not among the eleven.
    void ChangeState(StateID id);
    void OnUpdate(float seconds);

private:
    NpcController& npc_;
    std::map<StateID, std::unique_ptr<NpcStateAbstract>> npcStateDic_;
    StateID curStateID_ = StateID::None;
    NpcStateAbstract* curNpcState_ = nullptr;
};
