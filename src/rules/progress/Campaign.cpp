/*
 * Answers what the map asks: which levels, side missions and features are open, which gifts and
 * wheels wait, and what a start costs. It keeps no state of its own, but works each answer out
 * from the mission table, the wins in MissionsManager and the stored marks of what was taken.
 * TakeGift is the one call here that changes anything; the others only look, save that OddJobOf
 * may have a job drawn. The test setting for levels opens chapters and counts levels as passed in
 * most of these checks.
 */
#include "rules/progress/Campaign.h"

#include "app/GameController.h"
#include "app/ModeRules.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Messages.h"
#include "core/HouseNews.h"
#include "core/MissionId.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Missions.h"
#include "data/rows/Progress.h"
#include "data/saves/PlayerPrefsMgr.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "host/UPlayerUtils.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/shop/Refusal.h"
#include "rules/liveops/festivals/FestivalManager.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/liveops/tasks/SideTaskManager.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"

namespace Campaign {

namespace {

constexpr int Levels = MissionsManager::LevelsOfChapter;
constexpr int FreeLevels = 103; ///< up to this one

MissionsManager& Missions() { return *MissionsManager::Instance(); }

const MissionEntity* Row(int chapter, int level) {
    return ConfigManager::Instance()->GetMissionEntity(chapter, level);
}

void FillEnergyUp() {
    // Read before the energy is added, for the window must show the amount that was given.
    const int lacking = LackingEnergy();
    ItemManager::Instance()->AddItem(ItemType::Power, lacking);
    FairyUIManager::Instance()->ShowGetRewardWindow(
        {.listGetRewardItems = {{GetRewardType::Item, std::string(NameOf(ItemType::Power)), lacking}},
         .fullpowerShow = true});
}

bool IsReady(const MissionEntity& level) {
    // Mirrors the refusals in TakeGift, so that no gift is announced which could not be taken now.
    // An empty getItem means a gift of energy.
    return HasGift(level) && IsPassed(level) &&
           (level.getItem.empty() ? LackingEnergy() > 0 : HasRoomFor(level.getItem));
}

/// The yard and the fair bring some.
bool IsCandyAbout() {
    return IsOpen(Door::PhotoJobs) || ItemManager::Instance()->GetItem(ItemType::Candy) > 0 ||
           FestivalManager::Instance()->GetChristmasEndTime() > 0;
}

} // namespace

// --- What is open

int OpenChapters() {
    // The stored chapter is held between 1 and the last, whatever the preferences say.
    return TestNeed::Instance()->testLevel
               ? MissionsManager::Chapters
               : std::clamp(Missions().GetPassMaxChapter(), 1, MissionsManager::Chapters);
}

bool IsOpen(int chapter, int level) {
    // The first level needs only its open chapter, as there is no level before it to be passed. A
    // true result also proves that the row exists, which NextLevel relies on when it dereferences
    // Row.
    return chapter <= OpenChapters() && level <= Levels && Row(chapter, level) &&
           (level == 1 || Missions().CheckMissionLastPass(chapter, level));
}

bool IsPassed(const MissionEntity& level) {
    return TestNeed::Instance()->testLevel || Missions().CheckMissionPass(level.id);
}

const MissionEntity& NextLevel() {
    const auto [chapter, level] = Missions().GetLastPlayChapterAndLevel();
    // The level played last counts only after a story win since the start; otherwise the search
    // below decides.
    if (Missions().hasWonSinceStart && IsOpen(chapter, level) && IsPassed(*Row(chapter, level))) {
        if (level < Levels)
            return *Row(chapter, level + 1);
        // After the last level of a chapter comes the first of the next one, or the same level
        // again while that is shut.
        return IsOpen(chapter + 1, 1) ? *Row(chapter + 1, 1) : *Row(chapter, level);
    }
    int first = 1;
    // NextLevelOf gives a passed level only when it has come to the last of its chapter, so this
    // skips the chapters that are done.
    while (first < OpenChapters() && IsPassed(NextLevelOf(first)))
        ++first;
    return NextLevelOf(first);
}

const MissionEntity& NextLevelOf(int chapter) {
    int level = 1;
    // Asks for the record and not for IsPassed, so the test setting does not drive it to the last
    // level. Every level it walks over must have a row.
    while (level < Levels && Missions().CheckMissionPass(Row(chapter, level)->id))
        ++level;
    return *Row(chapter, level);
}

std::vector<SideTask> SideTasksOf(const MissionEntity& level) {
    const MissionId id(level.id);
    std::vector<SideTask> tasks;
    // The first side mission opens with its level, each later one when the one before is open and
    // passed. With the first passed and the second not, the first two are open and the third is
    // shut.
    bool isOpen = IsOpen(id.chapter, id.level);
    for (const SidetaskEntity* row : SideTaskManager::GetLevelDataByMissionid(level.id)) {
        const MissionEntity* mission = ConfigManager::Instance()->GetMissionEntity(row->id);
        const SideTaskData* kept = SideTaskManager::Instance()->GetLevelData(row->id);
        // A row without a mission is left out and does not break the chain.
        if (!mission)
            continue;
        tasks.push_back({mission, isOpen, kept && kept->showani});
        isOpen = isOpen && IsPassed(*mission);
    }
    return tasks;
}

bool IsOpen(Door door) {
    // Counted from 0 for the division. Weapons = 3 gives 2, hence chapter 1, level 3; a door
    // numbered Levels still means the last level of chapter 1, not the first of chapter 2.
    const int before = static_cast<int>(door) - 1;
    return Missions().CheckMissionPass(before / Levels + 1, before % Levels + 1) &&
           (door != Door::CandyShop || IsCandyAbout());
}

const MissionEntity* OddJobOf(int chapter) {
    return IsOpen(Door::OddJobs) ? Missions().GetOddJob(chapter) : nullptr;
}

// --- What lies ready

bool HasGift(const MissionEntity& level) {
    return (!level.getItem.empty() || !level.fullPower.empty()) &&
           PlayerPrefsMgr::GetMissionPassReward(level);
}

void TakeGift(const MissionEntity& level) {
    if (!HasGift(level) || !IsPassed(level))
        return;
    // Both refusals come before the mark below, so a gift that does not fit stays on the level.
    if (level.getItem.empty() && LackingEnergy() == 0)
        return FairyUIManager::Instance()->ShowTipWindow("PowerMax_key");
    if (RefusesGoods(level.getItem))
        return;
    const Preferences::OneFlush together;
    // Marked as taken before it is handed out, so that a further call during the grant ends at
    // HasGift.
    PlayerPrefsMgr::SaveGetMissionPassReward(level);
    if (level.getItem.empty())
        FillEnergyUp();
    else
        ItemManager::Instance()->AddAllReward(level.getItem, true);
    EngineNotifications::RaiseSpinRefreshCallback();
}

int FullEnergy() { return QVSDKManager::Instance()->maxPowerVip; }
// Energy can stand above the full amount; then nothing is lacking, rather than less than nothing.
int LackingEnergy() { return std::max(0, FullEnergy() - ItemManager::Instance()->GetItem(ItemType::Power)); }

bool HasGiftToTake(int firstChapter, int lastChapter) {
    return ConfigManager::Instance()->lstMissionEntity.First([=](const MissionEntity& level) {
        const int chapter = MissionId(level.id).chapter;
        return firstChapter <= chapter && chapter <= lastChapter && IsReady(level);
    });
}

const MissionEntity* LevelThatGives(const std::string& weapon) {
    // The whole gift must match: for "101" it is "Weapon_101_1", so a gift with another number at
    // the end is not found.
    return ConfigManager::Instance()->lstMissionEntity.First(
        [gift = "Weapon_" + weapon + "_1"](const MissionEntity& level) {
            return level.getItem == gift && IsReady(level);
        });
}

bool HasWheel(const MissionEntity& level) {
    return !level.getSpin.empty() && PlayerPrefsMgr::GetSpinIsOver(level);
}

const MissionEntity* FirstWheel() {
    const TableList<MissionEntity>& levels = ConfigManager::Instance()->lstMissionEntity;
    const auto isThere = [](const MissionEntity& level) { return HasWheel(level) && IsPassed(level); };
    const MissionEntity* free = levels.First([&](const MissionEntity& level) {
        return isThere(level) && PlayerPrefsMgr::GetNormalSpinINotOver(level);
    });
    // The table is searched a second time only when no passed level has a free turn left.
    return free ? free : levels.First(isThere);
}

const MissionEntity* WheelDue() {
    const MissionEntity* won = GameController::Instance()->CurMissionEntity();
    if (!won || !ModeRules::Current().isStory || FairyUIManager::Instance()->uiType != SelectType::Main ||
        !Missions().CheckMissionPass(won->id))
        return nullptr;
    // The wheel of the level just won goes before that of the next one.
    if (HasWheel(*won) && PlayerPrefsMgr::GetNormalSpinINotOver(*won))
        return won;
    const MissionId id(won->id);
    // The check is false on the last level of a chapter, so level + 1 never leaves the story
    // levels here.
    const MissionEntity* next =
        MissionsManager::GetNextMissionEntityHaveSpins(*won) ? Row(id.chapter, id.level + 1) : nullptr;
    return next && PlayerPrefsMgr::GetSpinisOver_Home(*won) && PlayerPrefsMgr::GetNormalSpinINotOver(*next)
               ? next
               : nullptr;
}

bool HasTaskToCollect() {
    return IsOpen(Door::Pass) && (PermitManager::HaveTaskOver() || PermitManager::WeekHaveCanGet());
}

// --- Starts

int EnergyFor(const MissionEntity& mission) {
    // A mission outside the story costs 1 however low its number is.
    const MissionId id(mission.id);
    return id.IsStory() && id.Number() <= FreeLevels ? 0 : 1;
}

bool IsRatingDue() {
    // Due only between the wins of levels 12 and 13. With all levels open for a test both checks
    // are true, so it never is.
    return QVSDKManager::Instance()->commentcontrol && Missions().CheckMissionPass(1, 12) &&
           !Missions().CheckMissionPass(1, 13) && UPlayerUtils::GetInt("TIP_SCOREWINDOW_KEY") == 0;
}

} // namespace Campaign
