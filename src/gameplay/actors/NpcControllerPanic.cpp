// What frightens people.
#include "core/DebugUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/actions/curves/Jump.h"

namespace {
// Decides who is frightened, by what and how often. Fright comes from a CausePanic event, from a
// corpse that SearchCorpses finds or from a wound, and it all passes through TryEffectedByPanic.
// What passes is noted in effectedPanics and thrown as Panicked by PanicLogic, for others to
// answer.
constexpr float SecondsOfSearch = 0.1f;
}

void NpcController::TryEffectedByPanic(PanicLevel level, glm::vec3 source) {
    if (CurVehicle() && !panicInVehicle)
        return;
    // Somebody in the middle of a jump is not frightened, and the fright is not kept for later.
    if (dynamic_cast<const Jump*>(curAction_.Get()))
        return;
    const bool isAffected = affectedPanicLevel != PanicLevel::None && level >= affectedPanicLevel;
    if (isAffected && (effectedPanics.empty() || (ablePanicOverride && CheckPanicOverride(level))))
        PanicLogic(level, source);
}

bool NpcController::CheckPanicOverride(PanicLevel level) const {
    // Strictly weaker: after Level_3 another Level_3 is refused, so no level is entered twice.
    return std::ranges::all_of(effectedPanics, [level](PanicLevel each) { return each < level; });
}

void NpcController::PanicLogic(PanicLevel level, glm::vec3 source) {
    curEffectPanicSource = source;
    effectedPanics.push_back(level); // a level comes once: see TryEffectedByPanic
    if (npcModelCtrl_)
        npcModelCtrl_->UnloadProp(true);
    const std::string name(NameOf(level));
    EventsManager::Instance()->ThrowEvent(EventsManager::EventType::Panicked, nullptr, &Object(), {name});
    DebugUtil::Log("PanicLevel:" + name + "=>" + Name());
}

void NpcController::HandleNotifEvent(const EventsManager::Thrown& event) {
    // An event without a sender is meant for everybody, one with a sender for that object alone.
    // The target is the source of the fright and does not frighten itself.
    if (event->eventType != EventsManager::EventType::CausePanic || event->target == &Object() ||
        (event->sender && event->sender != &Object()))
        return;
    const auto level =
        event->parameters.empty() ? std::nullopt : MemberOf<PanicLevel>(event->parameters.front());
    if (!event->target || !level)
        return DebugUtil::LogWarning("CausePanic without a target or with an unknown level");
    TryEffectedByPanic(*level, event->target->place.Position());
}

void NpcController::SearchCorpses(float seconds) {
    searchTimer_ += seconds;
    if (!ifSearchCorpse || searchTimer_ < SecondsOfSearch)
        return;
    searchTimer_ = 0;
    const MissionCtrl* mission = MissionCtrl::Current();
    // The vehicle is tested here as well as in TryEffectedByPanic, so that a corpse passed on a
    // ride does not become preCorpse_.
    if (!mission || mission->DieNpcList.empty() || !IsAlive() || (CurVehicle() && !panicInVehicle))
        return;
    for (const Ref<NpcController>& corpse : mission->DieNpcList) {
        if (!corpse || corpse == preCorpse_ ||
            !(CheckTargetInView(corpse->Object()) || TargetInWarnRadius(corpse->Object())))
            continue;
        // Remembered so that the same corpse does not frighten it anew every 0.1 s. One search
        // handles one corpse at most.
        preCorpse_ = corpse;
        return TryEffectedByPanic(PanicLevel::Level_3, corpse->GetPlace().Position());
    }
}

bool NpcController::CheckTargetInView(const SceneObject& target) const {
    const glm::vec3 way = GameObjectUtil::IgnoreY(target.place.Position() - GetPlace().Position());
    if (&target == &Object() || glm::length(way) >= viewDistance)
        return false;
    // Height plays no part. A viewAngle of 60 means 30 degrees to each side, so the cosine must be
    // above 0.866.
    const float cosine = glm::dot(Normal(way), Normal(GameObjectUtil::IgnoreY(GetPlace().Forward())));
    if (cosine <= std::cos(glm::radians(viewAngle / 2)))
        return false;
    DebugUtil::Log("target:" + target.name + "在" + Name() + "视野中");
    return true;
}

bool NpcController::TargetInWarnRadius(const SceneObject& target) const {
    // Works behind its back too, but only with ableWarn.
    return ableWarn &&
           GameObjectUtil::ReachTarget(GetPlace().Position(), target.place.Position(), warnRadius);
}
