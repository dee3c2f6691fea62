/*
 * Leads a race from loading to its settlement. The mission state drives it: each change comes to
 * MissionStateChangedCallback, which builds road, car and camera, starts the drive, pauses, or
 * settles the end. The car reads that state and isTriggerEnd from here, and writes back its
 * distance, its kills and the win or the loss. An endless race shares this path but is paid by
 * score, while the others are paid from their row. The remaining methods answer questions for the
 * windows and the settlement.
 */
#include "gameplay/racing/RacingCtrl.h"

#include "app/GameController.h"
#include "app/GameManager.h"
#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "core/settings/ConstsHelper.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Progress.h"
#include "data/tables/Activities.h"
#include "engine/physics/PhysicsWorld.h"
#include "gameplay/missions/cutscenes/CGMgr.h"
#include "gameplay/missions/settlement/Settlement.h"
#include "gameplay/missions/story/MissionLoader.h"
#include "gameplay/racing/CameraRacing.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/road/RacingRoad.h"
#include "host/GameEvents.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/racing/RacingCarMgr.h"
#include "rules/racing/RacingMgr.h"
#include "rules/services/QVSDKManager.h"

using enum MissionState;

FIELDS(RacingCtrl::TrackSpeedElement, trackIndex, speedAdd)
FIELDS_AFTER(MissionCtrl, RacingCtrl, infinite, speedLimit, trackSpeedElementList)

namespace {

// The race pulls three times as hard as usual; OnDisabled puts the usual value back.
constexpr glm::vec3 RacingGravity{0, -30, 0}, UsualGravity{0, -10, 0};

FairyUIManager& Windows() { return *FairyUIManager::Instance(); }

/// The kind, the currency and the amount of a reward such as "Item_Coin_300".
std::vector<std::string> RewardOf(const RacingEntity& row) {
    std::vector<std::string> parts = GameUtil::ToListString(row.rewardCode, '_');
    // A short or empty code leaves empty strings, so parts 1 and 2 can always be read.
    parts.resize(3);
    return parts;
}

bool SeesFar() { return GameManager::Instance()->PictureQuality() == PictureQualityType::High; }

void StopCarSounds() {
    AudioManager::Instance()->StopSound(GameSound::CarNormal);
    AudioManager::Instance()->StopSound(GameSound::CarBurst);
}

} // namespace

// False without a controller too, so whoever has asked this may use Instance at once.
bool RacingCtrl::IsDriving() { return Instance && Instance->CurMissionState() == Sniping; }

void RacingCtrl::OnCreated() {
    Instance = this;
    MissionCtrl::OnCreated();
    physics::PhysicsWorld::Current().SetGravity(RacingGravity);
    StopCarSounds();
}

void RacingCtrl::OnFirstFrame() {
    const bool hasCutscene = !GameController::Instance()->GetCgID(CGType::LevelStartCG).empty();
    // Leaves the state None, which starts the chain: the callback plays the cutscene or builds the
    // race straight away.
    SetCurMissionState(hasCutscene ? CG : Briefing);
}

/// A race that begins anew has its next controller already when the old one goes.
void RacingCtrl::OnDisabled() {
    // Puts gravity back only if no newer race has taken over Instance, as that one has already set
    // its own. The physics world itself may be gone by now.
    if (auto* physics = physics::PhysicsWorld::Existing(); physics && (!Instance || Instance == Ref(this)))
        physics->SetGravity(UsualGravity);
}

void RacingCtrl::OnPhysicsStep() {
    if (road_ && carCtrl)
        road_->WakeUp();
}

// --- The way through the race

void RacingCtrl::MissionStateChangedCallback(MissionState old, MissionState current) {
    const auto is = [&](MissionState from, MissionState to) { return old == from && current == to; };
    if (is(None, CG))
        CGMgr::PlayStartCutscene();
    else if (is(CG, Briefing) || is(None, Briefing))
        Build(old == None);
    else if (is(Briefing, Sniping))
        Drive();
    else if (is(Sniping, Paused))
        SetPaused(true);
    else if (old == Paused)
        SetPaused(false);
    else if (is(Sniping, Fail))
        Settle(false);
    else if (is(Sniping, MissionState::Pass))
        Settle(true);
}

// The flag is true when no cutscene came first; only then does this method report that loading is
// over.
void RacingCtrl::Build(bool endsLoading) {
    road_ = Object().Get<RacingRoad>();
    const bool hasRoad = road_ && road_->LoadScene();
    if (!hasRoad)
        Log::Error("a race without a road: " + GetMissionID());
    // The order counts: the camera is set up with the car, and the first failure skips the rest
    // and gives the mission up.
    if (!hasRoad || !LoadCar() || !LoadCamera())
        return MissionLoader::GiveUp();
    AfterFrames(1, [endsLoading] {
        if (endsLoading)
            EngineNotifications::RaiseMissionEntitiesLoaded();
        Windows().ShowPanelNew(PanelName::MissionBiefingPanel);
    });
}

bool RacingCtrl::LoadCar() {
    const std::string& id = RacingCarMgr::Instance()->curCarID;
    const RacingCarEntity* row = ConfigManager::Instance()->GetRacingCarEntity(id);
    if (!row) {
        Log::Error("curCarEntity is null_____" + id);
        return false;
    }
    // The clone hangs below this object. A missing prefab and a prefab without the car's component
    // end the same way, with a null carCtrl and a failed build.
    if (SceneObject* model = RacingCarMgr::GetCarPrefab(id, RacingCarDisplayPos::Game))
        carCtrl = GetWorld().Clone(*model, &Object()).Get<RacingCarCtrl>();
    if (carCtrl)
        carCtrl->Init(*row);
    else
        Log::Error("carPrefab is null_____" + row->name);
    return static_cast<bool>(carCtrl);
}

bool RacingCtrl::LoadCamera() {
    if (SceneObject* model = RacingMgr::GetCameraPrefab())
        cameraRacing = GetWorld().Clone(*model, &Object()).GetBelow<CameraRacing>();
    if (cameraRacing)
        cameraRacing->Init(*carCtrl);
    else
        Log::Error("cameraPrefab is null");
    return static_cast<bool>(cameraRacing);
}

// Reached only from the briefing, so the start is announced once and not again after each pause.
void RacingCtrl::Drive() {
    carCtrl->ChangeState(RacingCarCtrl::CarState::Running);
    EventsManager::Instance()->ThrowEvent(EventsManager::EventType::LevelStart);
    Windows().ShowPanelNew(PanelName::RacingFightPanel);
    Windows().ShowPanelNew(PanelName::KillNodePanel);
    if (GameController::SendsAnalytics())
        GameEvents::sendGameStart(GameController::Instance()->GetMissionLevel());
    AudioManager::Instance()->PlaySound(UISound::MissionStart);
}

void RacingCtrl::SetPaused(bool paused) {
    // Stops the game's clock rather than each object. The window is only opened here; leaving the
    // pause closes nothing.
    GetWorld().clock.scale = paused ? 0.f : 1.f;
    if (paused)
        Windows().ShowPanelNew(WaysOut());
}

PanelName RacingCtrl::WaysOut() const {
    return infinite ? PanelName::RacingPauseWindow : PanelName::PauseWindow;
}

void RacingCtrl::RegisterPassTrack() {
    ++passTrack;
    // Looks for the track that now begins: after the first one passTrack is 1, so the entry with
    // index 2 applies. Without an entry the top speed stays as it is.
    const auto step = std::ranges::find(trackSpeedElementList, passTrack + 1, &TrackSpeedElement::trackIndex);
    if (step != trackSpeedElementList.end())
        carCtrl->IncreaseMaxSpeed(step->speedAdd, speedLimit);
    if (passTrack != 1 || VariousTimesManager::Instance()->GetGameTipTimes("tip038") != 0)
        return;
    // Fills the energy completely, as AddEnergy cuts off the excess. This happens after the first
    // track only, and only while the tip's count is zero.
    carCtrl->AddEnergy(carCtrl->maxEnergy);
    FirstTrackPassed.Raise();
}

// --- The end

void RacingCtrl::Settle(bool isWin) {
    // Set before the guard, so that even a repeated call tells the car whether to roll on as a
    // winner. The rest runs once, until settlemented is cleared.
    isTriggerEnd = isWin;
    if (std::exchange(settlemented, true))
        return;
    StopCarSounds();
    // Paid right away, ahead of the delayed result window. An endless race is recorded below
    // instead, whichever way it ended.
    if (isWin && !infinite)
        Settlement::PaidFor(*this);
    After(isWin ? settlementIntervalPass : settlementIntervalFail, [this, isWin] { ShowResult(isWin); });
    if (infinite)
        RecordRun();
    QVSDKManager::Instance()->LevelLog(GameController::Instance()->GetMissionLevel(), isWin,
                                       WeaponManager::Instance()->GetCurWeaponID());
}

void RacingCtrl::ShowResult(bool isWin) {
    Windows().HidePanelNew(PanelName::RacingFightPanel);
    // An endless race shows the same window for either outcome.
    Windows().ShowPanelNew(infinite ? PanelName::AgentSuccessWindow
                           : isWin  ? PanelName::SuccessWindow
                                    : PanelName::FailedWindow);
}

/// The pay at once: who ends the program before the result shows has earned it. Then the distance: it goes up
/// with the score, in what the board tells about the player.
void RacingCtrl::RecordRun() {
    ItemManager::Instance()->AddItem(ItemType::Token, GetTokenInfinite());
    RacingMgr& races = *RacingMgr::Instance();
    // Before the upload, so that the new distance is already in place when the score is sent.
    races.UpdateBestDis(maxDis);
    // Only a better score is sent, and bestScore is raised in the callback rather than here. The
    // score is captured by value because this method may be over by then.
    if (const int score = GetCurScore(); score > races.bestScore)
        races.UploadScore(score, [score] { RacingMgr::Instance()->UpdateBestScore(score); });
}

// --- Questions

std::string RacingCtrl::GetMissionID() const { return racingEntity ? racingEntity->id : ""; }

float RacingCtrl::CarZ() const { return carCtrl ? carCtrl->GetPlace().Position().z : 0; }

float RacingCtrl::GetViewObj() {
    return SeesFar() ? ConstsHelper::RACING_VIEW_OBJ_MAX : ConstsHelper::RACING_VIEW_OBJ_MIN;
}
float RacingCtrl::GetViewDis() {
    return SeesFar() ? ConstsHelper::RACING_VIEW_DISTANCE_MAX : ConstsHelper::RACING_VIEW_DISTANCE_MIN;
}

// Distance plus normal and chasing figures, each with its own weight; the other two kill counters
// don't enter. The sum is cut to a whole number at the end, not term by term.
int RacingCtrl::GetCurScore() const {
    return static_cast<int>(
        static_cast<float>(maxDis) * ConstsHelper::RACING_SCORE_DIS_RATIO +
        static_cast<float>(killZombiesNormal) * ConstsHelper::RACING_SCORE_ZOMBIE_LEVEL_1_RATIO +
        static_cast<float>(killZombiesChase) * ConstsHelper::RACING_SCORE_ZOMBIE_LEVEL_2_RATIO);
}

// The limit holds for the part earned by score, and the base comes on top. With a ratio of 100, a
// limit of 5 and a base of 10, say, a score of 950 gives 9, cut to 5, so 15 in all.
int RacingCtrl::GetTokenInfinite() const {
    const auto forScore =
        static_cast<int>(static_cast<float>(GetCurScore()) / ConstsHelper::RACING_INFINITE_TOKEN_ADD_RATIO);
    return std::min(ConstsHelper::RACING_INFINITE_TOKEN_ADD_LIMIT, forScore) +
           ConstsHelper::RACING_INFINITE_TOKEN_BASE;
}

int RacingCtrl::Racingreward() const {
    // The third part of the code, so 300 for "Item_Coin_300", and 0 without a row.
    const int amount = racingEntity ? GameUtil::ToInt(RewardOf(*racingEntity)[2]) : 0;
    return QVSDKManager::Instance()->PaidOf(amount, RacingMgr::Instance()->CheckPass(GetMissionID()));
}

MissionCtrl::Info RacingCtrl::GetInfo() const {
    const RacingCarEntity* car = carCtrl ? carCtrl->carEntity : nullptr;
    // Empty without a car, or without a row in a race that has an end; this is what lets the last
    // line use racingEntity unchecked.
    if (!car || (!infinite && !racingEntity))
        return {};
    const std::string photo = "model://photo/Prefabs/Racing/CarModel/UI/" + car->carUIPath;
    const ActivityEntity& endless = RowOf(ActivityType::Racing);
    return infinite ? Info{endless.title, endless.windowDesc, photo, car->nameKey}
                    : Info{racingEntity->name, racingEntity->desc, photo, car->nameKey};
}

std::string RacingCtrl::ExplainLoss() { return racingEntity ? Texts::Say(racingEntity->tip) : ""; }

void RacingCtrl::SetBaseReward(Settlement& settlement) const {
    // The second part of the code names the currency, and an unknown name becomes None. Without a
    // row the currency is left as it was, but the base is still written.
    if (racingEntity)
        settlement.currency = MemberOf<ItemType>(RewardOf(*racingEntity)[1]).value_or(ItemType::None);
    settlement.base = Racingreward();
}

void RacingCtrl::AddRewardLines(Settlement& settlement) const {
    // Reckons from settlement.base, so SetBaseReward has to come first.
    settlement.lines.push_back({"racingcar_kill", Settlement::RacingBonus(KillHoldTime, settlement.base)});
}

void RacingCtrl::RegisterWin() const { RacingMgr::Instance()->RegisterPass(GetMissionID()); }
