// What the windows around its fight are told of a story or special mission.
#include "app/ModeRules.h"
#include "app/ui/Texts.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/settlement/Settlement.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/missions/story/MissionJudgeController.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/side/PhotoJudgeCtrl.h"
#include "rules/liveops/festivals/FestivalManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"
#include "rules/side/PhotoMgr.h"

namespace {

// AddRewardLines multiplies these by the mission's counters: 3 head kills make a line of 90, 2
// prop kills one of 20.
constexpr int HeadShotPays = 30, CleverWayPays = 10;

// Gives the key of a text, not the text; ExplainLoss puts it through Texts::Say. A type without a
// case, such as BulletsExhausted, gives an empty key.
const char* TextOfLoss(MissionFailType type) {
    switch (type) {
    case MissionFailType::MissionTimeout: return "popup_lose_desc06";
    case MissionFailType::TargetKilledNotByAccident: return "popup_lose_desc05";
    case MissionFailType::TargetDied: return "popup_lose_desc03";
    case MissionFailType::TargetArrived: return "popup_lose_desc02";
    case MissionFailType::PlayerDied: return "popup_lose_desc04";
    case MissionFailType::NonTargetDied:
    case MissionFailType::PlayerKilledTarget: return "popup_lose_desc01";
    default: return "";
    }
}

/// A photo job pays in full once a day.
int PaidToday(int amount, const std::string& mission) {
    // CheckPass is asked anew at each call, so the base reward and the score line of one job
    // follow the same rule only while its answer stays the same between them.
    return QVSDKManager::Instance()->PaidOf(amount, PhotoMgr::Instance()->CheckPass(mission));
}

/// It counts for the week of masks.
void RegisterPhotoJob(const std::string& mission) {
    PhotoMgr& jobs = *PhotoMgr::Instance();
    FestivalManager::Instance()->SetTaskComplete();
    jobs.RegisterPass(mission);
    jobs.RegisterPassTimes();
}

/// Brings a box when it was not done today.
void SetPhotoReward(Settlement& settlement, const std::string& mission) {
    const PhotoMgr& jobs = *PhotoMgr::Instance();
    // RegisterPhotoJob registers both the pass and the count that are read here, so a win
    // registered before this call can change what is paid.
    const bool isFirst = jobs.PassTimes() == 0;
    settlement.currency = ItemType::Coin;
    settlement.base = PaidToday(PhotoMgr::GetReward(), mission);
    if (isFirst || !jobs.CheckPass(mission))
        settlement.gifts.push_back(FestivalManager::Instance()->GetPhotoFirstReward(isFirst));
}

} // namespace

// The name and description are keys built from the level's id: "12" gives "12_name" and "12_desc".
// Without a level all fields stay empty; without a wanted man only these two are filled.
MissionCtrl::Info MainController::GetInfo() const {
    if (!levelEntity)
        return {};
    Info info{levelEntity->id + "_name", levelEntity->id + "_desc"};
    if (const auto* man = ConfigManager::Instance()->GetWantedManEntity(levelEntity->wantedManId)) {
        info.photo = man->npcphoto;
        info.caption = man->name;
        info.remark = man->desc;
        // The occupation stands in for a missing description, unless it would only repeat the
        // caption.
        if (info.remark.empty() && man->occupation != man->name)
            info.remark = man->occupation;
    }
    return info;
}

// Goes from the special to the general: the first check that fits gives the key, and TextOfLoss is
// asked only when none does. A new reason has to stand before those that would also cover it.
std::string MainController::ReasonOfLoss() const {
    if (photoJudge_)
        return photoJudge_->CurFailType == PhotoFailType::BulletsExhausted ? "popup_cameralose_desc01"
                                                                           : "popup_cameralose_desc02";
    const MissionFailType why = judge_ ? judge_->CurFailType : MissionFailType{};
    // A mission without pass conditions counts as one with targets, so the lack of conditions
    // alone does not lead to desc07 below.
    const bool hasTargets =
        passElements.empty() || std::ranges::find(passElements, MissionPassType::KillTargets,
                                                  &PassElement::type) != passElements.end();
    // Somebody who has arrived, has to be protected and is named by the TargetArrived condition.
    // All three must hold for the same actor.
    const bool hasLeft = std::ranges::any_of(ArrivedBehaviorAbleList, [&](const Ref<IBehaviorAble>& actor) {
        const auto* npc = dynamic_cast<const NpcController*>(actor.Get());
        return npc && CheckProtectTarget(*npc) &&
               IsListed(failElements, MissionFailType::TargetArrived, npc->Object());
    });
    if (why == MissionFailType::TargetArrived && hasLeft)
        return "popup_lose_desc09";
    // An arrival that harms nobody in a mission with targets to kill falls through to TextOfLoss
    // and gives desc02.
    if (why == MissionFailType::TargetArrived && (arrivalHarms || !hasTargets))
        return "popup_lose_desc07";
    // TargetKilledNotByAccident is left out on purpose of the list: it keeps its own text even if
    // the bullet or the blast met others too.
    const bool isSomebodyElse = why == MissionFailType::NonTargetDied || why == MissionFailType::TargetDied ||
                                why == MissionFailType::PlayerKilledTarget;
    if (isSomebodyElse && judge_->hasShotThrough)
        return "popup_lose_desc08";
    if (isSomebodyElse && judge_->HasBlastGoneFurther())
        return "popup_lose_desc10";
    return TextOfLoss(why);
}

/// The reason always; from the second loss of a level on also its own hint. Photo jobs have none.
std::string MainController::ExplainLoss() {
    std::string reason = Texts::Say(ReasonOfLoss());
    if (!levelEntity || !ModeRules::Current().isCampaign)
        return reason;
    // The count is written only while it still reads 0, so it tells a first loss from later ones
    // and is no tally of them.
    const bool isFirst = MissionsManager::GetLevelPlayCount(GetMissionID()) == 0;
    if (isFirst)
        MissionsManager::SetLevelPlayCount(GetMissionID());
    // A first loss without a reason goes on to the hint, so the player is not left with an empty
    // text. The line break below is put in only if there is a reason to part from the hint.
    if (isFirst && !reason.empty())
        return reason;
    return reason + (reason.empty() ? "" : "\n") + Texts::Say(levelEntity->id + "_tip");
}

void MainController::SetBaseReward(Settlement& settlement) const {
    if (!missionEntity)
        return;
    if (!ModeRules::Current().isCampaign)
        return SetPhotoReward(settlement, missionEntity->id);
    // The currency is what stands before the first comma: "Coin,200" gives "Coin". Without a comma
    // find returns npos, and substr takes the whole text.
    const std::string name = missionEntity->rewards.substr(0, missionEntity->rewards.find(','));
    settlement.currency = MemberOf<ItemType>(name).value_or(ItemType::None);
    // An unknown name is logged and leaves the currency at None; the amount is still filled in
    // below.
    if (settlement.currency == ItemType::None)
        Log::Error("mission " + missionEntity->id + " pays in " + name + ", which is no item");
    settlement.base = MissionsManager::Instance()->GetMissionReward(*missionEntity);
}

/// The average of its pictures.
int MainController::PhotoScore() const {
    // The average goes through the same daily rule as the base reward. Without a player the score
    // is 0.
    const PlayerController* player = PlayerCtrl();
    return player ? PaidToday(player->GetPhotoScoreAverage(), GetMissionID()) : 0;
}

void MainController::AddRewardLines(Settlement& settlement) const {
    // Levels without a gun get this single line; the kill lines below are for gun levels, and are
    // added even when they come to 0.
    if (!ModeRules::Current().isGunLevel)
        return settlement.lines.push_back({"Photo Score", PhotoScore()});
    settlement.lines.push_back({"Headshoot_kill", HeadShotPays * HeadKillNum});
    settlement.lines.push_back({"props_kill", CleverWayPays * PropKillNum});
}

void MainController::RegisterWin() const {
    const ModeRules& mode = ModeRules::Current();
    if (!mode.isCampaign)
        return RegisterPhotoJob(GetMissionID());
    MissionsManager::Instance()->RegisterMainPass(GetMissionID());
    // One win counts as one step of one task type: MainLine for story missions, CashLevel for the
    // other campaign missions.
    TaskMgr::Instance()->RegisterTask(mode.isStory ? TaskType::MainLine : TaskType::CashLevel, 1);
}
