/*
 * Runs the frame shared by missions: it makes itself the current one, listens to the fight's
 * events, keeps the lists of actors and counts kills. The static methods reach the mission through
 * the GameController and cope with there being none. A result goes through Decide, which keeps it
 * until the fight is really running; ActOnOutcome then carries it out, and Win chooses between a
 * camera scene and the plain pass. The card getters at the end answer null unless the equipped
 * card fits.
 */
#include "gameplay/missions/MissionCtrl.h"

#include "app/GameController.h"
#include "app/ModeRules.h"
#include "app/effects/EffectManager.h"
#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/HouseNews.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "engine/picture/Camera.h"
#include "engine/picture/light/SceneLight.h"
#include "engine/world/World.h"
#include "gameplay/actors/Flock.h"
#include "gameplay/actors/LineOfSight.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/shooting/cameras/CameraDeath.h"
#include "gameplay/shooting/cameras/CameraKill.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/rockets/PoolManager.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/liveops/tasks/TaskMgr.h"

#include <sstream>

FIELDS(MissionCtrl, PlayerContainer, NpcContainer, playerCtrl, showKillCam, lstCamKill, showDeathCam,
       lstCamDeath, missionTime, settlementIntervalPass, settlementIntervalFail, autoGps, applyCustomFog,
       fogColor, fogStartDistance, fogEndDistance)

namespace {

template <class T> void AddOnce(std::vector<Ref<T>>& list, Ref<T> one) {
    if (std::ranges::find(list, one) == list.end())
        list.push_back(one);
}

/// The card of this mission when it is one of this type, else null.
template <class T> const T* CardOf(const Card& card, typename T::Type type) {
    // Both the class and the type must fit: a FightAddition of another type gives null too. The
    // pointer belongs to the card and must not outlive it.
    const auto* found = dynamic_cast<const T*>(card.get());
    return found && found->type == type ? found : nullptr;
}

} // namespace

MissionCtrl* MissionCtrl::Current() {
    return GameController::HasInstance()
               ? static_cast<MissionCtrl*>(GameController::Instance()->missionCtrl.Get())
               : nullptr;
}

PlayerController* MissionCtrl::Player() {
    const MissionCtrl* mission = Current();
    // Without a mission the last resort is the player's own instance, so this works outside a
    // mission as well.
    return mission ? mission->PlayerCtrl() : PlayerController::Instance.Get();
}

WeaponController* MissionCtrl::Weapon() {
    const PlayerController* player = Player();
    return player ? player->WeaponCtrl() : nullptr;
}

/// Not once the result is settled: whoever began anew from there would be paid again.
void MissionCtrl::Pause() {
    // IsSniping has already made sure that there is a current mission, so the later Current()
    // calls in this condition and below cannot be null.
    if (IsSniping() && ModeRules::Current().canPause && !Current()->settlemented)
        Current()->SetCurMissionState(MissionState::Paused);
}

bool MissionCtrl::IsSniping() {
    const MissionCtrl* mission = Current();
    return mission && mission->CurMissionState() == MissionState::Sniping;
}

PanelName MissionCtrl::WaysOut() const { return PanelName::PauseWindow; }

void MissionCtrl::OnCreated() {
    // From here on Current() answers with this mission, replacing the one before.
    GameController::Instance()->missionCtrl = this;
    if (!PlayerContainer)
        PlayerContainer = Object().Child("Player-Container");
    if (!NpcContainer)
        NpcContainer = Object().Child("Npc-Container");
    PoolManager::Instance()->ClearPool();
    EffectManager::Instance()->ClearPool();
    namespace Hub = EngineNotifications;
    Listen(Hub::MissionStateChanged, &MissionCtrl::MissionStateChangedCallback);
    // Listened to apart from the virtual callback above, so a subclass that overrides that one
    // cannot lose the end of the trial.
    Listen(Hub::MissionStateChanged, &MissionCtrl::EndTrial);
    if (EventsManager* events = EventsManager::Instance())
        Listen(events->NotifEvent, &MissionCtrl::HandleNotifEvent);
    Listen(Hub::MissionPass, &MissionCtrl::MissionPassCallback);
    Listen(Hub::MissionFail, &MissionCtrl::MissionFailCallback);
    Listen(Hub::BehaviorAbleDie, &MissionCtrl::BehaviorAbleDieCallback);
    Listen(Hub::MissionEntitiesLoaded, &MissionCtrl::MissionEntitiesLoadedCallback);
    Listen(Hub::PhotoPass, &MissionCtrl::PhotoPassCallback);
    Listen(Hub::PhotoFail, &MissionCtrl::PhotoFailCallback);
    Listen(Hub::EnterLoading, &MissionCtrl::EnterLoadingCallback);
}

void MissionCtrl::OnFirstFrame() {
    InitKillOrDeathCamera();
    UpdateFogSetting();
}

/// Nothing goes on below a loading screen, and nobody pauses it.
void MissionCtrl::EnterLoadingCallback(LoadType type) {
    // With the state at None a kept outcome is not carried out, as that needs Sniping. Loads other
    // than to the Ui stop here and leave the object in place.
    SetCurMissionState(MissionState::None);
    if (type != LoadType::Ui)
        return;
    WeaponTrials::MissionIsLeft();
    // Destroys the object this very controller sits on, so it has to stay the last step.
    Object().DestroyNow();
}

/// It arms for one fight with the player's weapon.
void MissionCtrl::EndTrial(MissionState old, MissionState current) {
    const ModeRules& rules = ModeRules::Current();
    // Only the first start of a fight counts, not the return from a pause. A mode that brings its
    // own weapon leaves the trial alone.
    if (old == MissionState::Briefing && current == MissionState::Sniping && rules.hasWeapon &&
        rules.weapon.empty())
        WeaponTrials::FightBegins(GetWeaponTrial());
}

PlayerController* MissionCtrl::PlayerCtrl() const {
    // The authored player goes before the global instance.
    return playerCtrl ? playerCtrl.Get() : PlayerController::Instance.Get();
}

std::optional<MissionCtrl::Shooter> MissionCtrl::GetShooter() const {
    const PlayerController* player = PlayerCtrl();
    if (!player)
        return std::nullopt;
    return Shooter{static_cast<WeaponType>(player->GetWeaponType()), player->CheckFullHp(),
                   player->GetRageRatio()};
}

Place* MissionCtrl::PlayerPlace() const {
    const PlayerController* player = PlayerCtrl();
    return player ? &player->GetPlace() : nullptr;
}

Place* MissionCtrl::EyePlace() const {
    const PlayerController* player = PlayerCtrl();
    return player && player->playerCamera ? &player->playerCamera->GetPlace() : nullptr;
}

bool MissionCtrl::SeesPlayer(const NpcController& npc) const {
    const Place* eye = EyePlace();
    // Without an eye to look from, the answer is yes.
    return !eye || IsSeenFrom(eye->Position(), npc);
}

Place* MissionCtrl::KillCameraPlace() const {
    // Null while the camera exists but is not showing, so callers can take a place as a sign that
    // the scene runs.
    return cameraKill && cameraKill->IsShowing() ? &cameraKill->GetPlace() : nullptr;
}

void MissionCtrl::RegisterNpc(NpcController& npc) { AddOnce(AllNpcList, Ref(&npc)); }

void MissionCtrl::RegisterVehicle(Ref<VehicleController> vehicle) { AddOnce(AllVehicleList, vehicle); }

VehicleController* MissionCtrl::GetVehicle(const NpcController& rider) const {
    // Entries may have been destroyed since they registered, hence the check before each question.
    for (const Ref<VehicleController>& vehicle : AllVehicleList)
        if (vehicle && vehicle->Carries(rider.Object()))
            return vehicle.Get();
    return nullptr;
}

void MissionCtrl::RegisterSceneProp(Ref<ScenePropController> prop) { AddOnce(AllPropList, prop); }

void MissionCtrl::RegisterBehaviorAbleArrived(IBehaviorAble& actor) {
    AddOnce(ArrivedBehaviorAbleList, Ref(&actor));
}

void MissionCtrl::RegisterBehaviorAbleDie(IBehaviorAble& actor) {
    AddOnce(DieBehaviorAbleList, Ref(&actor));
    auto* npc = dynamic_cast<NpcController*>(&actor);
    // The npc list also serves as the memory of who was counted: a second report of the same death
    // ends here and raises nothing twice.
    if (!npc || std::ranges::find(DieNpcList, Ref(npc)) != DieNpcList.end())
        return;
    DieNpcList.push_back(npc);
    // Who counts as a target is up to the subclass; others stay in the lists of the dead without
    // being counted.
    if (!CheckKillTarget(*npc))
        return;
    switch (npc->CurHitType()) {
    case HitType::Bomb:
    case HitType::Electric:
    case HitType::Collide:
    case HitType::Drop:    // off what was shot away under him
    case HitType::Vehicle: // with what it burst, or under its wheels
    case HitType::Gas: ++PropKillNum; break;
    default: break;
    }
    // A bullet to the head advances two tasks, Headshots here and Kills below. A bomb raises
    // PropKillNum and Kills only. The npc must therefore carry its hit type and position before it
    // is registered.
    if (npc->CurHitType() == HitType::Bullet && npc->CurHitPos() == HitPos::Head) {
        ++HeadKillNum;
        TaskMgr::Instance()->RegisterTask(TaskType::Headshots, 1);
    }
    TaskMgr::Instance()->RegisterTask(TaskType::Kills, 1);
}

// Takes the npc out of the four lists that can hold it. The kill counters stay as they are.
void MissionCtrl::RemoveNpc(NpcController& npc) {
    std::erase(AllNpcList, Ref(&npc));
    std::erase(DieNpcList, Ref(&npc));
    std::erase(DieBehaviorAbleList, Ref<IBehaviorAble>(&npc));
    std::erase(ArrivedBehaviorAbleList, Ref<IBehaviorAble>(&npc));
}

void MissionCtrl::CreatePanic(glm::vec3 position, float radius, PanicLevel level, const SceneObject* source) {
    if (radius <= 0 || level == PanicLevel::None)
        return;
    std::ostringstream text;
    text << "恐慌源：(" << position.x << ", " << position.y << ", " << position.z << ") 恐慌范围：" << radius
         << " 恐慌等级：" << NameOf(level);
    DebugUtil::Log(text.str());
    Flock::Startle(position, radius);
    // Goes through a copy, since a frightened npc may change the list while the loop runs. The
    // source itself and the dead are left out, and one exactly at the radius is still affected.
    for (const Ref<NpcController>& npc : std::vector(AllNpcList))
        if (npc && &npc->Object() != source && npc->IsAlive() &&
            glm::distance(npc->GetPlace().Position(), position) <= radius)
            npc->TryEffectedByPanic(level, position);
}

// Has to run before the first ChooseCamera, which writes over the two authored flags read here.
// Without templates the camera stays null.
void MissionCtrl::InitKillOrDeathCamera() {
    if (showKillCam && !lstCamKill.empty())
        cameraKill = CloneCamera(killObj_, "Kill", lstCamKill)->Get<CameraKill>();
    if (showDeathCam && !lstCamDeath.empty())
        cameraDeath = CloneCamera(deathObj_, "Death", lstCamDeath)->Get<CameraDeath>();
}

Ref<SceneObject> MissionCtrl::CloneCamera(Ref<SceneObject>& holder, const char* name,
                                          const std::vector<Ref<SceneObject>>& templates) {
    // One camera per holder: a repeated call clears the old one away first. The draw below needs
    // at least one template, which both callers check.
    if (holder)
        holder->DestroyNow();
    holder = &GetWorld().Create(name, &Object());
    const int drawn = GetWorld().random.Range(0, static_cast<int>(templates.size()));
    return &GetWorld().Clone(*templates[static_cast<std::size_t>(drawn)], holder.Get(), {});
}

void MissionCtrl::UpdateFogSetting() {
    if (!applyCustomFog)
        return;
    // Reaches the lights that exist at this moment; one added later keeps its own fog.
    for (picture::SceneLight* light : GetWorld().FindAll<picture::SceneLight>())
        light->SetFog(fogColor, fogStartDistance, fogEndDistance);
}

// --- The outcome

void MissionCtrl::Decide(std::function<void()> outcome) {
    using enum MissionState;
    const MissionState state = CurMissionState();
    // The first outcome wins and later ones are dropped. States in which the result is already
    // being shown, or no fight exists, accept none.
    if (!keptOutcome_ && (state == CG || state == Briefing || state == Sniping || state == Paused ||
                          state == MissionState::Revive))
        keptOutcome_ = std::move(outcome);
    // In Sniping this acts at once. An outcome that falls during a pause waits until the state is
    // Sniping again.
    ActOnOutcome();
}

bool MissionCtrl::IsDecided() const {
    using enum MissionState;
    // Asks the state alone: an outcome that is kept but not yet carried out does not count as
    // decided.
    const MissionState state = CurMissionState();
    return state == KillCam || state == DeathCam || state == MissionState::Pass || state == Fail;
}

void MissionCtrl::ActOnOutcome() {
    // The slot is emptied before the call, so an outcome that leads back here cannot run a second
    // time.
    if (keptOutcome_ && CurMissionState() == MissionState::Sniping)
        std::exchange(keptOutcome_, {})();
}

void MissionCtrl::ChooseCamera(IBehaviorAble* actor, HitType type) {
    // A bullet may get the kill camera, and these four the death camera. Other kinds, such as Drop
    // or Vehicle, get neither, and Win then goes straight to Pass.
    const bool byThing = type == HitType::Collide || type == HitType::Electric || type == HitType::Bomb ||
                         type == HitType::Gas;
    showKillCam = type == HitType::Bullet && cameraKill;
    showDeathCam = byThing && cameraDeath;
    if (showDeathCam)
        cameraDeath->SetTarget(&dynamic_cast<Component*>(actor)->Object());
}

void MissionCtrl::Win() {
    // The cameras are asked for again because the flags may still be the authored ones, set
    // although no camera could be made.
    SetCurMissionState(showKillCam && cameraKill     ? MissionState::KillCam
                       : showDeathCam && cameraDeath ? MissionState::DeathCam
                                                     : MissionState::Pass);
}

bool MissionCtrl::CheckPlayerPhoto() const {
    const PlayerController* player = PlayerCtrl();
    return player && player->fightMode == PlayerController::FightMode::Photo;
}

const WeaponTrial* MissionCtrl::GetWeaponTrial() const {
    return dynamic_cast<const WeaponTrial*>(CardEquiped.get());
}

const FightAddition* MissionCtrl::GetFightAdd(FightAddition::Type type) const {
    return CardOf<FightAddition>(CardEquiped, type);
}

const SettlementAddition* MissionCtrl::GetSettlementAdd(SettlementAddition::Type type) const {
    return CardOf<SettlementAddition>(CardEquiped, type);
}
