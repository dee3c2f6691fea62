/*
 * Turns the body of an NPC into something that can be hit, strike, fall and hold things. Init
 * walks the bones, shapes their colliders from the config tables, sets up the attack triggers and
 * builds the list of props. After that it reacts: a changed animation equips, shows or hides the
 * prop, messages arm a trigger or fire, and SetRagdollState and AddForce make the body fall. Init
 * has to store the row before it builds the prop list, since the build of body is read from the
 * row's id.
 */
#include "gameplay/actors/NpcModelController.h"

#include "app/ModeRules.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/Layers.h"
#include "core/scene/GameObjectUtil.h"
#include "data/rows/Actors.h"
#include "data/tables/ConfigManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Body.h"
#include "engine/people/People.h"
#include "engine/physics/Colliders.h"
#include "engine/physics/Ragdoll.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/falls/Faller.h"
#include "gameplay/actors/fights/NpcAttackTrigger.h"
#include "gameplay/actors/fights/NpcInvincible.h"
#include "gameplay/actors/held/NpcPropController.h"
#include "gameplay/actors/held/NpcPropManager.h"
#include "gameplay/missions/MissionCtrl.h"

FIELDS(NpcModelController, invincibleCtrl)

using animation::Body;

namespace {

/// Newton seconds for a force of 1. The same blow for light and heavy bones: otherwise a shot in the chest
/// would throw people through half a street.
constexpr float BlowOfForce = 2.5f;
/// With a tube on the shoulder, and firing it.
constexpr std::array<std::string_view, 2> AimsLauncher{"120", "312"};
/// Metres a second for each metre above the feet.
constexpr float ToppleSpeed = 1.3f;

/// A cell is centre|size, centre|radius or centre|radius|height.
void SetShape(SceneObject& body, std::size_t bone, const std::string& cell) {
    // The second part is read both as a vector and as a number, because the cell doesn't say which
    // kind of shape it describes. A missing height becomes 0, and a cell with fewer than two parts
    // changes nothing.
    const std::vector<std::string> parts = GameUtil::ToListString(cell, '|');
    if (parts.size() < 2)
        return;
    people::SetShape(body, bone,
                     {.centre = GameUtil::ToVector3(parts[0]),
                      .size = GameUtil::ToVector3(parts[1]),
                      .radius = GameUtil::ToFloat(parts[1]),
                      .height = parts.size() > 2 ? GameUtil::ToFloat(parts[2]) : 0});
}

} // namespace

void NpcModelController::OnCreated() {
    Listen(EngineNotifications::NpcAnimChanged, &NpcModelController::NpcAnimChangedCallback);
}

void NpcModelController::Init(NpcController& npc, const NpcEntity& row) {
    npcCtrl_ = &npc;
    npcEntity_ = &row;
    for (std::size_t i = 0; i < Body::colliderCount; ++i) {
        SceneObject* bone = Object().Child(Body::BoneNames[i]);
        // Bones without a collider are skipped, so an index in bodyColliders need not equal the
        // limb; lookups compare Bone() instead.
        if (!bone || !bone->Get<physics::Collider>())
            continue;
        auto& collider = GameObjectUtil::GetOrCreatComponent<NpcCollider>(*bone);
        collider.Init(*this, static_cast<animation::Limb>(i));
        bodyColliders.push_back(&collider);
    }
    if (Object().Get<physics::Ragdoll>())
        GameObjectUtil::GetOrCreatComponent<Faller>(Object());
    SetShapes(row.id);
    InitAttackTriggers(npc);
    InitPropEquips();
    GameObjectUtil::SetLayer(Object(), NameOf(LayerType::Layer_Npc));
}

void NpcModelController::SetShapes(const std::string& id) {
    const NpcColliderEntity* row = ConfigManager::Instance()->GetNpcColliderEntity(id);
    if (!row)
        return DebugUtil::LogError("NpcCollider: no row " + id);
    // The place in this list is the index of the bone. Left and right limbs share one cell, so
    // those of legs and arms appear twice in a row.
    const std::array cells{&row->hips,         &row->leftUpperLeg, &row->leftUpperLeg, &row->leftLowerLeg,
                           &row->leftLowerLeg, &row->spine,        &row->leftUpperArm, &row->leftUpperArm,
                           &row->leftLowerArm, &row->leftLowerArm, &row->head};
    for (std::size_t i = 0; i < cells.size(); ++i)
        SetShape(Object(), i, *cells[i]);
    // Cells for the striking bones come after the body's own: the third one shapes bone
    // colliderCount + 2, the same bone that carries attackTriggers[2]. Cells beyond the last known
    // bone are ignored.
    const std::vector<std::string> strikes = GameUtil::ToListString(row->atkCollider, '$');
    for (std::size_t i = 0; i < strikes.size(); ++i)
        if (Body::colliderCount + i < Body::BoneNames.size())
            SetShape(Object(), Body::colliderCount + i, strikes[i]);
}

NpcController* NpcModelController::GetNpcCtrl() const { return npcCtrl_.Get(); }

NpcModel NpcModelController::GetModelType() const {
    // An id of 203 gives 2, which is Man_Normal. Before Init has stored a row the answer is None.
    return npcEntity_ ? static_cast<NpcModel>(GameUtil::ToInt(npcEntity_->id) / 100) : NpcModel::None;
}

NpcCollider* NpcModelController::GetBodyColliderByBone(animation::Limb bone) const {
    const auto found = std::ranges::find_if(
        bodyColliders, [bone](const auto& each) { return each && each->Bone() == bone; });
    if (found != bodyColliders.end())
        return found->Get();
    return bodyColliders.empty() ? nullptr : bodyColliders.front().Get();
}

void NpcModelController::SetRagdollState(RagdollState state) {
    state_ = state;
    auto* faller = Object().Get<Faller>();
    if (!faller)
        return;
    if (state == RagdollState::Ragdolled)
        faller->Fall();
    else
        faller->StaySeated();
}

// Topples the whole body and strikes one bone. With a direction of length 1, a collider 1.5 m
// above the feet gains 1.95 metres a second, and a force of 35 strikes the bone with 87.5 newton
// seconds. If bone is null or has no collider in the list, the body topples without the blow.
void NpcModelController::AddForce(const SceneObject* bone, glm::vec3 direction, float force) const {
    for (const Ref<NpcCollider>& each : bodyColliders) {
        auto* body = each ? each->Object().Get<physics::Body>() : nullptr;
        if (!body)
            continue;
        // The higher, the faster: people fall over their feet, and do not sink to their knees.
        const float height = each->GetPlace().Position().y - GetPlace().Position().y;
        // Clamped at 0, or a bone below the feet would be pushed against the blow.
        body->AddSpeed(direction * std::max(0.f, height) * ToppleSpeed);
        if (&each->Object() == bone)
            body->Strike(direction * force * BlowOfForce);
    }
}

bool NpcModelController::OnMessage(std::string_view name, std::string_view value) {
    if (name == "EnableAttackCollider" || name == "DisableAttackCollider") {
        SwitchAttackCollider(GameUtil::ToInt(value), name.starts_with('E'));
        return true;
    }
    if (name != "DoShoot")
        return false;
    DoShoot();
    return true;
}

// --- Blows

void NpcModelController::InitAttackTriggers(NpcController& npc) {
    for (std::size_t i = 0; i < attackTriggers.size(); ++i) {
        // A bone that the skeleton lacks leaves its slot empty, and SwitchAttackCollider passes
        // over it.
        if (SceneObject* bone = Object().Child(Body::BoneNames[Body::colliderCount + i])) {
            attackTriggers[i] = &GameObjectUtil::GetOrCreatComponent<NpcAttackTrigger>(*bone);
            attackTriggers[i]->Init(npc);
        }
    }
}

void NpcModelController::SwitchAttackCollider(int index, bool on) const {
    DebugUtil::Log((on ? "Enable AttackCollider index:" : "Disable AttackCollider index:") +
                   std::to_string(index));
    // A negative index turns into a huge unsigned one, so the one comparison with size() rejects
    // it too.
    const auto i = static_cast<std::size_t>(index);
    if (i < attackTriggers.size() && attackTriggers[i])
        attackTriggers[i]->Arm(on);
}

// --- What it holds

void NpcModelController::InitPropEquips() {
    PropEquipList.clear();
    // The entries keep views of the ids and animation lists, so the data behind them must outlive
    // PropEquipList. A container that isn't found is stored as null and checked before equipping.
    for (const NpcEquipElement& each : NpcPropManager::Instance()->GetEquipElements(GetModelType()))
        PropEquipList.push_back({each.propId, GetBone(each.propContainer), each.propAnims});
}

const NpcModelController::PropEquip* NpcModelController::GetPropEquip(std::string_view animId,
                                                                      std::string_view propId) const {
    const auto found = std::ranges::find_if(PropEquipList, [&](const PropEquip& each) {
        return each.propId == propId && std::ranges::count(each.contactAnims, animId) > 0;
    });
    return found != PropEquipList.end() ? &*found : nullptr;
}

void NpcModelController::NpcAnimChangedCallback(NpcController* npc, const std::string& animId) {
    if (!npc || npcCtrl_ != npc || npc->propId.empty())
        return;
    const PropEquip* equip = GetPropEquip(animId, npc->propId);
    if (equip && equip->propContainer) {
        SceneObject* hand = npc->DressedHand();
        Equip(*ConfigManager::Instance()->GetNpcPropEntity(equip->propId),
              hand ? *hand : *equip->propContainer);
    }
    SceneObject* model = curPropCtrl ? curPropCtrl->PropModel() : nullptr;
    if (!model)
        return;
    // When no entry fits, the prop is hidden but kept, so a later animation that needs it can show
    // it again without a new clone.
    model->SetActive(equip != nullptr);
    if (SceneObject* rocket = model->Child("rocket")) // a tube is loaded by who aims it
        rocket->SetActive(std::ranges::count(AimsLauncher, animId) > 0);
}

void NpcModelController::Equip(const NpcPropEntity& row, SceneObject& container) {
    // The holder is cloned once and then reused: another row moves it to the new container, while
    // the same row leaves it where it hangs. Rows are compared by address, not by content.
    if (!curPropCtrl) {
        const SceneObject& holder = *GetWorld().templates.Find("Prefabs/NpcProp");
        curPropCtrl = GameObjectUtil::Clone(holder, &container).Get<NpcPropController>();
    } else if (curPropCtrl->Row() != &row) {
        GameObjectUtil::SetParent(curPropCtrl->Object(), &container);
    }
    curPropCtrl->Init(row, *this);
}

void NpcModelController::UnloadProp(bool alive) {
    if (curPropCtrl)
        curPropCtrl->UnloadPorp(alive);
}

void NpcModelController::DoShoot() {
    if (curPropCtrl && (!ModeRules::Current().holdsFire || MissionCtrl::IsSniping()))
        curPropCtrl->DoShoot(hitCallback);
}
