// Who rides: boarding, leaving, and the outline that a car wears for them.
#include "app/outlines/HighlightingMgr.h"
#include "core/GameUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/actors/vehicles/VehicleModelController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"

std::vector<Ref<NpcController>> VehicleController::People() const {
    std::vector<Ref<NpcController>> people;
    for (const Ref<SceneObject>& rider : behaviorAblePool)
        if (auto* npc = rider ? rider->Get<NpcController>() : nullptr)
            people.emplace_back(npc);
    return people;
}

bool VehicleController::Carries(const SceneObject& rider) const {
    return std::ranges::any_of(behaviorAblePool,
                               [&](const Ref<SceneObject>& each) { return each.Get() == &rider; });
}

bool VehicleController::CheckDriver(const SceneObject& rider) const {
    return category != VehicleCategory::Paraglider && curDriver.Get() == &rider;
}

bool VehicleController::CheckPlayer() const {
    return std::ranges::any_of(
        behaviorAblePool, [](const Ref<SceneObject>& each) { return each && each->Get<PlayerController>(); });
}

SceneObject* VehicleController::Seat() const {
    return vehicleModelCtrl_ ? vehicleModelCtrl_->onPoint.Get() : nullptr;
}

void VehicleController::FindRiders() {
    if (container) {
        behaviorAblePool.clear();
        for (const PlayerController* player : container->GetAll<PlayerController>())
            behaviorAblePool.emplace_back(&player->Object());
        for (const NpcController* npc : container->GetAll<NpcController>())
            behaviorAblePool.emplace_back(&npc->Object());
    }
    for (const Ref<NpcController>& rider : People())
        TakeSeat(rider->Object());
}

void VehicleController::TakeSeat(SceneObject& rider) const {
    if (!Seat())
        return;
    rider.SetParent(Seat());
    if (curDriver == &rider)
        rider.place.SetLocal({});
}

void VehicleController::AddBehaviorAble(SceneObject& rider, bool isDriver, glm::vec3 position,
                                        glm::vec3 scale, glm::vec3 angles) {
    if (isDriver)
        curDriver = &rider;
    if (Carries(rider))
        return;
    behaviorAblePool.emplace_back(&rider);
    GameObjectUtil::SetParent(rider, &Container(), position, scale, angles);
    if (auto* npc = rider.Get<NpcController>()) {
        TakeSeat(rider);
        if (IsCar())
            npc->HandleVehicleRelation(false);
    }
    HandleGpsEffect();
}

void VehicleController::RemoveBehaviorAble(SceneObject& rider) {
    if (std::erase(behaviorAblePool, Ref(&rider)) == 0)
        return;
    auto* npc = rider.Get<NpcController>();
    const MissionCtrl* mission = MissionCtrl::Current();
    rider.SetParent(mission ? (npc ? mission->NpcContainer : mission->PlayerContainer).Get() : nullptr);
    if (npc && npc->IsAlive() && IsCar())
        npc->HandleVehicleRelation(true);
    if (curDriver == &rider)
        curDriver = nullptr;
    HandleGpsEffect();
    if (category == VehicleCategory::Paraglider && IsAlive() && behaviorAblePool.empty())
        ComeDown();
}

void VehicleController::HandleNotifEvent(const EventsManager::Thrown& event) {
    if (event->eventType != EventsManager::EventType::LeaveVehicle || event->target != &Object() ||
        !vehicleModelCtrl_)
        return;
    if (category == VehicleCategory::Paraglider) {
        if (event->sender)
            RemoveBehaviorAble(*event->sender);
        return;
    }
    const SceneObject* exit = vehicleModelCtrl_->GetOffPoint(
        event->parameters.empty() ? -1 : GameUtil::ToInt(event->parameters.front()));
    if (!exit)
        return;
    for (const Ref<SceneObject>& rider : std::vector(behaviorAblePool)) {
        if (!rider || (event->sender && event->sender != rider))
            continue;
        rider->place.SetPosition(exit->place.Position());
        RemoveBehaviorAble(*rider);
    }
}

/// Once the player has taken the hint, it is marked as a target if it has to fall itself. A car also wears
/// the mark of who sits in it: of a target before anybody whom the mission protects.
void VehicleController::HandleGpsEffect() {
    const MissionCtrl* mission = MissionCtrl::Current();
    if (!hlCtrl_ || !mission)
        return;
    const auto carries = [&](bool (MissionCtrl::*isSuch)(const NpcController&) const) {
        return IsCar() && std::ranges::any_of(People(), [&](const Ref<NpcController>& npc) {
                   return npc->IsAlive() && (npc->HasGpsEffect() || npc->autoGps) && (mission->*isSuch)(*npc);
               });
    };
    hlCtrl_->Hide(); // or it would keep the colour of who has left
    if ((mission->GpsEquiped && IsAlive() && mission->CheckTargetVehicle(*this)) ||
        carries(&MissionCtrl::CheckKillTarget))
        hlCtrl_->Show(HighlightingMgr::Instance()->enemyColor);
    else if (carries(&MissionCtrl::CheckProtectTarget))
        hlCtrl_->Show(HighlightingMgr::Instance()->alliedColor);
}
