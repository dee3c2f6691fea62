#include "gameplay/actors/props/kinds/SceneTrapPropController.h"

#include "engine/physics/Body.h"
#include "gameplay/actors/BoneToHit.h"

FIELDS_AFTER(LinkedPropController, SceneTrapPropController, trapRelateList, rigidbody, forceProp, forceNpc)

void SceneTrapPropController::Init() {
    ScenePropController::Init();
    type = TypeOfId(300, Type::Ladder, Type::WoodenBoard);
    CreateRigidbody();
}

void SceneTrapPropController::CreateRigidbody() {
    if (rigidbody)
        return;
    rigidbody = &Object().Add<physics::Body>();
    rigidbody->SetGravity(false);
    rigidbody->SetKinematic(true);
}

void SceneTrapPropController::HandleOrder(EventsManager::EventType event, SceneObject& target,
                                          std::string_view word) {
    if (event == EventsManager::EventType::TriggerPropLink)
        HandleTriggerLink(target, word);
    else if (event == EventsManager::EventType::TrapPropLink && (word == "1" || word == "0"))
        HandleRelationTrap(word == "1", target);
}

void SceneTrapPropController::DoLogic() {
    ScenePropController::DoLogic();
    if (Falls() && rigidbody) {
        rigidbody->SetKinematic(false);
        rigidbody->SetGravity(true);
        rigidbody->Push(forceProp);
    }
    DropPeople();
    if (Falls())
        TellLinked();
}

void SceneTrapPropController::DropPeople() {
    constexpr float force = 30;
    for (const Ref<SceneObject>& person : std::vector(trapRelateList)) {
        auto* npc = person ? person->Get<NpcController>() : nullptr;
        if (!npc || !npc->IsAlive())
            continue;
        HandleRelationTrap(false, *person);
        if (const NpcCollider* shin = BoneToHit(npc, animation::Limb::LowerLegRight))
            npc->OnHit(npc->curHp, shin->GetPlace().Position(), shin->CurCollider(), force, Normal(forceNpc),
                       HitPos::Body, HitType::Drop);
    }
}

void SceneTrapPropController::ShowTips(PropTipsType kind) {
    if (showTips && Falls() && !PiecesToMark(kind).empty())
        ShowOutline();
}
