#include "gameplay/actors/NpcController.h"

#include "app/GameController.h"
#include "app/ModeRules.h"
#include "app/bundles/BundlesManager.h"
#include "app/outlines/HighlightingMgr.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/scene/GameObjectUtil.h"
#include "data/rows/Actors.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/picture/things/ModelRenderer.h"
#include "gameplay/actors/NpcModelController.h"
#include "gameplay/actors/held/NpcPropController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/gear/EquipmentManager.h"

FIELDS(NpcController::ViewElement, show, pos, eulerAngle, scale)
FIELDS(NpcController, npcType, npcEntityId, look, propId, defaultAnimId, walkSpeed, runSpeed, climbSpeed,
       jumpSpeed, rotateSpeed, keepDistance, maxHp, meleeAtk, invincible2All, invincible2Player, diePosture,
       dieHide, viewDistance, viewAngle, ableWarn, warnRadius, ifSearchCorpse, affectedPanicLevel,
       ablePanicOverride, panicInVehicle, hitByVehicle, modelContainer, autoGps, toolMan, lookPlayer,
       viewElement, dropAnim, dropVelocityMax, dropAceleratedVeocity, dropTimeMax)

namespace {

constexpr float LeastKeepDistance = 0.5f;
constexpr float SecondsUntilHidden = 2;

NpcType TypeOf(std::string_view prop) {
    static const std::map<std::string_view, NpcType> types{
        {"101", NpcType::Melee},  {"102", NpcType::Rifle}, {"105", NpcType::Pistol}, {"109", NpcType::Sniper},
        {"117", NpcType::Sniper}, {"120", NpcType::Bomb},  {"221", NpcType::RPG},    {"222", NpcType::RPG},
        {"223", NpcType::RPG},    {"224", NpcType::RPG}};
    const auto found = types.find(prop);
    return found != types.end() ? found->second : NpcType::Normal;
}

void Wear(picture::ModelRenderer& renderer, const std::string& look) {
    const std::string first = look.substr(0, look.find(' '));
    if (first.find('=') == std::string::npos)
        renderer.SetModel(first, look.substr(first.size()));
    else
        renderer.SetModel(renderer.model, renderer.settings + " " + look);
}

} // namespace

void NpcController::OnCreated() {
    if (npcType == NpcType::None)
        npcType = TypeOf(propId);
    if (EventsManager* events = EventsManager::Instance())
        Listen(events->NotifEvent, &NpcController::HandleNotifEvent);
    Listen(EngineNotifications::MissionStateChanged, &NpcController::MissionStateChangedCallback);
    Listen(EngineNotifications::GpsUsed, &NpcController::GpsUsedCallback);
    Listen(EngineNotifications::RPGLockTarget, &NpcController::RPGLockTarget);
    Listen(EngineNotifications::BehaviorAbleDie, &NpcController::BehaviorAbleDieCallback);
    Listen(EngineNotifications::CardUsed, &NpcController::CardUsedCallback);
}

void NpcController::Init() {
    InitHp();
    InitATK();
    LoadModel();
    if (auto* collider = Object().Get<physics::Collider>())
        collider->DestroyNow();
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->RegisterNpc(*this);
    keepDistance = std::max(keepDistance, LeastKeepDistance);
    InitAction();
    if (viewElement.show)
        AddViewEffect();
    if (HasHpBar())
        Listen(EngineNotifications::ShowAction, &NpcController::ShowAction);
}

void NpcController::InitHp() {
    const GameController& game = *GameController::Instance();
    const MissionCtrl* mission = MissionCtrl::Current();
    const ModeRules& mode = ModeRules::Current();
    if (mode.isCampaign && game.CurMissionEntity() && npcType != NpcType::Boss && mission &&
        mission->CheckKillTarget(*this))
        maxHp = game.CurMissionEntity()->damage;
    if (mode.isRun && !toolMan)
        maxHp = AgentMgr::Instance()->GetNpcHp(npcType);
    if (npcType == NpcType::Teammate)
        maxHp = static_cast<float>(EquipmentManager::Instance()->GetHPShow());
    curHp = maxHp;
}

SceneObject* NpcController::FindBody() const {
    const bool isPlayersFigure = GameUtil::ToInt(npcEntity_->id) / 100 == 5; // always in the package
    return isPlayersFigure ? GetWorld().templates.Find("people/" + npcEntity_->prefab)
                           : BundlesManager::FindAsset("people", npcEntity_->prefab);
}

void NpcController::LoadModel() {
    npcEntity_ = ConfigManager::Instance()->GetNpcEntity(npcEntityId);
    if (!npcEntity_)
        return;
    if (npcModel_) {
        npcModel_->DestroyNow();
        DebugUtil::Log("Old Npc Model Destroy. Npc:" + Name());
    }
    const SceneObject* body = FindBody();
    if (!body)
        return;
    SceneObject* parent = modelContainer ? modelContainer.Get() : &Object();
    npcModel_ = &GameObjectUtil::Clone(*body, parent, glm::vec3(0), body->place.Local().scale);
    if (auto* renderer = npcModel_->Get<picture::ModelRenderer>(); renderer && !look.empty())
        Wear(*renderer, look);
    animator_ = npcModel_->Get<animation::Animator>();
    npcModelCtrl_ = &GameObjectUtil::GetOrCreatComponent<NpcModelController>(*npcModel_);
    npcModelCtrl_->Init(*this, *npcEntity_);
    npcModelCtrl_->SetRagdollState(RagdollState::Seated);
    hlCtrl_ = &HighlightingMgr::InitHighlightingCtrl(*npcModel_);
}

void NpcController::InitAction() {
    AfterFrames(1, [this] {
        curAnimId_.clear();
        ChangeAnim(defaultAnimId);
    });
}

NpcModelController* NpcController::Model() const { return npcModelCtrl_.Get(); }

animation::Animator* NpcController::GetAnimator() const { return animator_.Get(); }

std::string NpcController::GetPropIdByWeapon(std::string_view weaponId) {
    const ConfigManager& tables = *ConfigManager::Instance();
    const WeaponEntity* weapon = tables.GetWeaponEntity(weaponId);
    const NpcPropEntity* prop = weapon ? tables.GetNpcPropEntityByName(weapon->name) : nullptr;
    return prop ? prop->id : "";
}

std::string NpcController::GetWeaponIdByProp(std::string_view propId) {
    const ConfigManager& tables = *ConfigManager::Instance();
    const NpcPropEntity* prop = tables.GetNpcPropEntity(propId);
    const WeaponEntity* weapon =
        prop ? tables.lstWeaponEntity.First(&WeaponEntity::name, prop->name) : nullptr;
    return weapon ? weapon->id : "";
}

VehicleController* NpcController::CurVehicle() const {
    const MissionCtrl* mission = MissionCtrl::Current();
    return mission ? mission->GetVehicle(*this) : nullptr;
}

bool NpcController::CheckEquipSniperGun() const {
    return npcModelCtrl_ && npcModelCtrl_->curPropCtrl && npcModelCtrl_->curPropCtrl->Row()->id == "109";
}

void NpcController::DoLogic(float seconds) {
    if (npcFSMMgr)
        npcFSMMgr->OnUpdate(seconds);
}

void NpcController::OnFrame() {
    const float seconds = GetWorld().clock.delta;
    SearchCorpses(seconds);
    if (IsAlive() && isDrop)
        LogicDrop(seconds);
    const MissionCtrl* mission = lookPlayer ? MissionCtrl::Current() : nullptr;
    if (const Place* player = mission ? mission->PlayerPlace() : nullptr)
        LookAtTarget(false, player->Position());
    if (viewEffect_ && GetPlace().Changes() != viewLaidAt_)
        LayViewEffect();
}

void NpcController::HideAfter(float seconds) {
    After(seconds, [this] { Object().SetActive(false); });
}

void NpcController::Hide() {
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->RemoveNpc(*this);
    HideAfter(SecondsUntilHidden);
}
