/*
 * Brings down a prop together with the people on it. Links arrive through `HandleOrder`, and
 * letting go moves a person from `trapRelateList` to `letGo_` for a while. When the prop gives
 * way, `DoLogic` frees the bodies, and `DropPeople` gathers both lists and whoever stands on it.
 * Ladders and boards then tell their links.
 */
#include "gameplay/actors/props/kinds/SceneTrapPropController.h"

#include "engine/physics/Body.h"
#include "engine/physics/Colliders.h"
#include "gameplay/actors/BoneToHit.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/falls/Faller.h"
#include "gameplay/actors/props/ScenePropCollider.h"
#include "gameplay/missions/MissionCtrl.h"

FIELDS_AFTER(LinkedPropController, SceneTrapPropController, trapRelateList, rigidbody, forceProp, forceNpc)

namespace {
// The body is freed from its kinematic state first, since a kinematic body is not moved by forces.
void LetFall(physics::Body& body, glm::vec3 newtons) {
    body.SetKinematic(false);
    body.SetGravity(true);
    body.Push(newtons);
}

/// In one piece it would go on lying where something bears both of its ends, and look whole. The pieces leap
/// apart, so that one sees it on level ground too, and what stands tips over.
void BreakUp(const SceneObject& model, glm::vec3 newtons) {
    constexpr glm::vec3 leap{0, 75, 0}, turn{0, 24, 0};
    constexpr float apart = 60, tip = 0.2f, highest = 1.1f;
    const std::vector<physics::Body*> pieces = model.GetAll<physics::Body>();
    glm::vec3 middle(0);
    // Adds up to the mean position of the pieces. Without pieces the loop does not run, so nothing
    // is divided by zero.
    for (const physics::Body* piece : pieces)
        middle += piece->GetPlace().Position() / static_cast<float>(pieces.size());
    for (physics::Body* piece : pieces) {
        const Transform& place = piece->GetPlace().World();
        const glm::vec3 overFoot(0, std::min(place.position.y - model.place.Position().y, highest), 0);
        // Each piece is also pushed away from the middle: one that lies 0.5 m to the side gets 60
        // * 0.5 = 30 newtons that way.
        LetFall(*piece, newtons + leap + apart * (place.position - middle));
        // The push is taken as acting above the foot, at 1.1 m at most. At that height 100 newtons
        // along x give a turn of (0, 0, -110), scaled by 0.2 to -22, which tips the top along the
        // push. The conjugate brings it into the piece's own axes.
        piece->PushTurn(turn + tip * (glm::conjugate(place.rotation) * glm::cross(overFoot, newtons)));
    }
}
} // namespace

void SceneTrapPropController::Init() {
    ScenePropController::Init();
    // The ids `300` to `303` stand for Ladder, ManholeCover, Railing and WoodenBoard in that
    // order.
    type = TypeOfId(300, Type::Ladder, Type::WoodenBoard);
    CreateRigidbody();
}

void SceneTrapPropController::CreateRigidbody() {
    // An authored body is left as it is; a new one hangs still, kinematic and without gravity,
    // until `LetFall`.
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
    else if (event == EventsManager::EventType::TrapPropLink && word == "0")
        LetGo(target);
    else if (event == EventsManager::EventType::TrapPropLink && word == "1")
        HandleRelationTrap(true, target);
}

void SceneTrapPropController::HandleRelationTrap(bool relate, SceneObject& person) {
    Relate(trapRelateList, relate, person);
    // Someone on a ladder carries the direction of his fall with him while he is linked; unlinking
    // clears it.
    if (auto* npc = person.Get<NpcController>(); npc && type == Type::Ladder)
        npc->wayOffLadder = relate ? forceNpc : glm::vec3(0);
}

void SceneTrapPropController::DoLogic() {
    ScenePropController::DoLogic();
    if (Falls() && rigidbody)
        LetFall(*rigidbody, forceProp);
    if (model)
        BreakUp(*model, forceProp);
    DropPeople();
    if (Falls())
        TellLinked();
}

void SceneTrapPropController::LetGo(SceneObject& person) {
    constexpr float moment = 0.2f;
    if (std::ranges::count(trapRelateList, Ref(&person)) == 0) // who flees lets go of all that he may hold
        return;
    HandleRelationTrap(false, person);
    Relate(letGo_, true, person);
    ForgetAfter(moment, &person, person.place.Position());
}

void SceneTrapPropController::ForgetAfter(float seconds, Ref<SceneObject> person, glm::vec3 from) {
    constexpr float again = 0.05f, aStep = 0.6f; // seconds, metres
    After(seconds, [this, person, from] {
        // At a railing the check repeats every 0.05 seconds while he is within 0.6 m of where he
        // let go: at 0.4 m he stays listed, at 0.7 m he is forgotten. For other types, or if he is
        // gone, the first 0.2 seconds are enough.
        if (type == Type::Railing && person && glm::distance(person->place.Position(), from) < aStep)
            return ForgetAfter(again, person, from);
        std::erase(letGo_, person);
    });
}

bool SceneTrapPropController::IsUnderfoot(const NpcController& npc) const {
    constexpr float rim = 0.1f, height = 0.4f; // metres
    const auto* box =
        propCollider ? dynamic_cast<const physics::BoxCollider*>(propCollider->CurCollider()) : nullptr;
    if (!box || !IsWalkedOn() || npc.CurVehicle())
        return false;
    const glm::vec3 feet =
        glm::abs(box->GetPlace().World().FromWorld(npc.GetPlace().Position()) - box->Centre());
    // Measured in the box's own axes from its centre. A board of 2 by 0.4 counts within 0.9 along
    // and 0.1 across, so a rim of 0.1 does not bear.
    return feet.x < box->Size().x / 2 - rim && feet.z < box->Size().z / 2 - rim && feet.y < height;
}

bool SceneTrapPropController::Bears(const NpcController& npc) const {
    return std::ranges::count(trapRelateList, Ref(&npc.Object())) > 0 || IsUnderfoot(npc);
}

void SceneTrapPropController::DropPeople() {
    constexpr float force = 30;
    // A copy, because `HandleRelationTrap` takes people out of `trapRelateList` during the loop
    // below.
    std::vector people = trapRelateList;
    people.insert(people.end(), letGo_.begin(), letGo_.end());
    if (const MissionCtrl* mission = MissionCtrl::Current())
        for (const Ref<NpcController>& npc : mission->AllNpcList)
            if (npc && IsUnderfoot(*npc))
                Relate(people, true, npc->Object());
    for (const Ref<SceneObject>& person : people) {
        auto* npc = person ? person->Get<NpcController>() : nullptr;
        // Someone linked anew while still in `letGo_` appears twice; once the first hit has killed
        // him, he is passed over here.
        if (!npc || !npc->IsAlive())
            continue;
        HandleRelationTrap(false, *person);
        // Who leans on a railing falls over it.
        using enum animation::Limb;
        if (const NpcCollider* limb = BoneToHit(npc, type == Type::Railing ? Spine : LowerLegRight))
            npc->OnHit(npc->curHp, limb->GetPlace().Position(), limb->CurCollider(), force, Normal(forceNpc),
                       HitPos::Body, HitType::Drop);
        if (auto* faller = npc->Object().GetBelow<Faller>(); faller && type == Type::ManholeCover)
            faller->FallInto(GetPlace().Position());
    }
}

void SceneTrapPropController::ShowTips(PropTipsType kind) {
    if (showTips && Falls() && !PiecesToMark(kind).empty())
        ShowOutline();
}
