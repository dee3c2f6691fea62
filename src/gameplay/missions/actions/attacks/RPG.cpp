/*
 * Repeats an attack at a fixed interval and lets each one fire a little after its animation
 * begins. Fight runs the interval clock and schedules Rest for the next frame and Shoot for
 * SecondsToShot later. Both read the current order when they run, not when they were scheduled.
 */
#include "gameplay/missions/actions/attacks/RPG.h"

#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/held/NpcPropController.h"
#include "gameplay/shooting/player/PlayerController.h"

FIELDS_AFTER(Attack::Order, RPG::RPGAction, attackAnimId, attackInterval, missileParam)
FIELDS(RPG, RPGActions)

RPG::RPGAction* RPG::Entry(std::size_t index) {
    return index < RPGActions.size() ? &RPGActions[index] : nullptr;
}

void RPG::Fight(float seconds) {
    RPGAction& order = CurRPGAction();
    if (order.timerAtkInterval <= 0) {
        order.timerAtkInterval = order.attackInterval;
        Actor()->ChangeAnim(order.attackAnimId);
        AfterFrames(1, &RPG::Rest); // the body plays an attack to its end
        After(SecondsToShot, &RPG::Shoot);
    } else {
        order.timerAtkInterval -= seconds;
    }
    FaceTarget();
}

// The actor may have died in the frame between.
void RPG::Rest() {
    if (Actor() && Actor()->IsAlive())
        Actor()->ChangeAnim(CurRPGAction().waitAnimId);
}

void RPG::Shoot() {
    const RPGAction& order = CurRPGAction();
    SpreadPanic(order, nullptr);
    const auto* npc = Object().Get<NpcController>();
    const NpcModelController* body = npc ? npc->Model() : nullptr;
    // The target may have vanished since the animation began. The panic above is spread in any
    // case.
    if (body && body->curPropCtrl && order.curTarget && order.curTarget->Get<PlayerController>())
        body->curPropCtrl->RPGShoot(order.attackToPlayer, order.curTarget.Get(), order.missileParam);
}
