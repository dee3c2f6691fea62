/*
 * Watches whether somebody strikes this person, and if so swaps his action for an authored
 * animation until the blows have stopped. OnFrame drives it: Drop exits the current action and
 * remembers it with its animation, and TakeUp restores both. While dropped_ is set, he counts as
 * shielding himself.
 */
#include "gameplay/actors/Shielding.h"

#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/actions/attacks/Kill.h"

FIELDS(Shielding, anim)

namespace {

/// And doesn't shoot at him from afar.
bool Strikes(const NpcController& attacker, const NpcController& victim) {
    constexpr float armsLength = 2; // metres
    const auto* script = attacker.Object().Get<Kill>();
    return script && attacker.IsAlive() && script->CurStatus() == ActionBase::Status::Activate &&
           glm::distance(attacker.GetPlace().Position(), victim.GetPlace().Position()) < armsLength &&
           std::ranges::any_of(script->killActions, [&](const Kill::KillAction& order) {
               return order.state == Attack::State::Kill && order.curTarget == &victim.Object() &&
                      order.attackToNpc > 0;
           });
}

} // namespace

void Shielding::OnFrame() {
    auto* self = Object().Get<NpcController>();
    if (!self || !self->IsAlive())
        return;
    if (dropped_ && self->CurAction() != dropped_) // something has called him
        dropped_ = nullptr;
    const double now = GetWorld().clock.now;
    if (IsBeset(*self)) {
        // Renewed in each frame of danger, so the calm counts from the last one: beset until
        // second 10, he goes on after 11.5.
        beset_ = now;
        if (!dropped_)
            Drop(*self);
    } else if (dropped_ && now > beset_ + SecondsToCalm) {
        TakeUp(*self);
    }
}

bool Shielding::IsBeset(const NpcController& self) {
    const MissionCtrl* mission = MissionCtrl::Current();
    return mission && !self.EffectedPanic() && !self.CurVehicle() &&
           std::ranges::any_of(mission->AllNpcList,
                               [&](const Ref<NpcController>& npc) { return npc && Strikes(*npc, self); });
}

void Shielding::Drop(NpcController& self) {
    dropped_ = self.CurAction();
    // Who has no action to drop doesn't shield himself.
    if (!dropped_)
        return;
    dropped_->Exit();
    // Has to be read before ChangeAnim replaces it, or TakeUp would bring back the shielding
    // animation.
    did_ = self.CurAnimId();
    self.ChangeAnim(anim);
}

void Shielding::TakeUp(NpcController& self) {
    self.ChangeAnim(did_);
    dropped_->Resume();
    dropped_ = nullptr;
}
