/*
 * Keeps the record of each mission and what follows from a win: the next chapter, the furthest
 * level, the level played last, and the tasks and services that are told. Load must run first,
 * because wins are entered only in records that exist. The records go through SaveManager, while
 * chapter, furthest level and counters are written to the preferences at once. RegisterMainPass is
 * the way in for a win; the latter part hands out rewards, pictures, odd jobs and prefabs from the
 * table.
 */
#include "rules/progress/MissionsManager.h"

#include "app/bundles/BundlesManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/DebugUtil.h"
#include "core/MissionId.h"
#include "core/settings/ConstsHelper.h"
#include "core/settings/TestNeed.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "host/UPlayerUtils.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/services/QVSDKManager.h"
#include "rules/side/ExMissionMgr.h"

FIELDS(MissionSprite, currChapterid, url, lang_key)
FIELDS(MissionsManager, missionSpriteList)

namespace {

constexpr const char* PassMaxChapter = "KEY_PASSMAXCHAPTER";
constexpr const char* LastPlay = "KEY_LASTPLAY_CHAPTERANDLEVEL";
constexpr const char* LastPlaySide = "KEY_LASTPLAY_SIDE_CHAPTERANDLEVEL";
constexpr std::string_view LevelCounts = "LevelCounts";
constexpr std::string_view SpecialCounts = "LevelSpecialCounts";
constexpr int FirstLevelWithPushes = 106;

/// "Special_01_07".
std::string IdOf(int chapter, int level, MissionType type) {
    const std::string story = VariousTimesManager::GetMissionId(chapter, level);
    // The story id "Main_01_07" is kept from its first underscore, "_01_07", and the name of the
    // type is put before it.
    return std::string(NameOf(type)) + story.substr(story.find('_'));
}

bool AllOpen() {
    const TestNeed* settings = TestNeed::Instance();
    return settings && settings->testLevel;
}

MissionsManager::Played ReadPlayed(const char* key, std::string_view fallback) {
    const auto parts = GameUtil::ToListString(Preferences::Current().GetText(key, fallback), '_');
    return {GameUtil::ToInt(parts.front()), GameUtil::ToInt(parts.back())};
}

void WritePlayed(const char* key, const MissionId& mission) {
    Preferences::Current().SetText(key,
                                   std::to_string(mission.chapter) + "_" + std::to_string(mission.level));
}

// Each of the two counts of a mission has a prefix of its own, so that they never share a key.
std::string FailKey(std::string_view id) { return "KEY_PLAYCOUNT" + std::string(id); }
std::string StartKey(std::string_view id) { return "KEY_PLAYLEVELCOUNT" + std::string(id); }
int CountOf(const std::string& key) { return Preferences::Current().GetInt(key); }
void Count(const std::string& key) { Preferences::Current().SetInt(key, CountOf(key) + 1); }

int CoinsOf(const MissionEntity* mission) {
    const auto parts = GameUtil::ToListString(mission ? std::string_view(mission->rewards) : "");
    // The amount is the second of exactly two parts. No mission, or rewards of another shape, pay
    // 0.
    return parts.size() == 2 ? GameUtil::ToInt(parts[1]) : 0;
}

} // namespace

// --- Missions won

void MissionsManager::Load(const MissionDatas* stored) {
    if (stored && !stored->lstMissionData.empty()) {
        data_.lstMissionData.clear();
        // When an id is stored twice, the first record wins.
        for (const MissionData& mission : stored->lstMissionData)
            if (!Find(mission.missionId))
                data_.lstMissionData.push_back(mission);
    }
    // Levels added to the table since the last save get an empty record here. Without it
    // RegisterMainPass would find nothing to mark, and the level could never be passed.
    for (const MissionEntity& row : ConfigManager::Instance()->lstMissionEntity)
        if (!Find(row.id))
            data_.lstMissionData.push_back({.missionId = row.id});
    SaveManager::Instance()->Save(*this);
    DebugUtil::Log("Register MissionEntity Complete!");
}

// The pointer leads into the vector, so it must not be kept across a Load, which clears and
// extends it.
const MissionData* MissionsManager::Find(Id id) const {
    const auto mission = std::ranges::find(data_.lstMissionData, id, &MissionData::missionId);
    return mission == data_.lstMissionData.end() ? nullptr : &*mission;
}

// The as_const picks the overload above; without it this one would call itself without end.
MissionData* MissionsManager::Find(Id id) { return const_cast<MissionData*>(std::as_const(*this).Find(id)); }

bool MissionsManager::RegisterMissionExperience(Id id) {
    MissionData* mission = Find(id);
    // The exchange lets only the first report through, so true comes once for each mission. An
    // unknown id gives false.
    if (!mission || std::exchange(mission->experience, true))
        return false;
    SaveManager::Instance()->Save(*this);
    return true;
}

bool MissionsManager::CheckMissionPass(Id id) const {
    // An unknown id counts as not passed. This overload heeds the record alone, unlike the one by
    // numbers, which says yes to everything while all levels are open for a test.
    const MissionData* mission = Find(id);
    return mission && mission->pass;
}

bool MissionsManager::CheckMissionPass(int chapter, int level, MissionType type) const {
    return AllOpen() || CheckMissionPass(IdOf(chapter, level, type));
}

bool MissionsManager::CheckMissionLastPass(int chapter, int level, MissionType type) const {
    // For level 1 this asks after a level 0, so callers such as Campaign::IsOpen must treat the
    // first level themselves.
    return CheckMissionPass(chapter, level - 1, type);
}

bool MissionsManager::CheckMissionPrograssPass(int chapter, int level, MissionType type) const {
    // The test setting plays no part here: only the record tells whether the opening was shown.
    const MissionData* mission = Find(IdOf(chapter, level, type));
    return mission && mission->show;
}

void MissionsManager::SetMissionPrograssShow(int chapter, int level, MissionType type) {
    MissionData* mission = Find(IdOf(chapter, level, type));
    if (!mission || std::exchange(mission->show, true))
        return;
    SaveManager::Instance()->Save(*this);
}

void MissionsManager::RegisterMainPass(Id id, bool pass) {
    // What is due once for a mission happens here and is skipped when it is won again. It comes
    // before the check for the story, so odd jobs and others are recorded too.
    if (MissionData* mission = Find(id); mission && !mission->pass)
        RegisterFirstPass(*mission, pass);
    const MissionId won(id);
    if (!won.IsStory())
        return;
    // Levels beyond the chapter's count are side missions. They have their own last place and must
    // not move the story's, open a chapter or raise the furthest level.
    if (won.level > LevelsOfChapter)
        return WritePlayed(LastPlaySide, won);
    if (ExMissionMgr::CheckMissionIsEXmission(won.chapter, won.level))
        return;
    WritePlayed(LastPlay, won);
    // From now on Campaign::NextLevel follows the level played last.
    hasWonSinceStart = true;
    VariousTimesManager::Instance()->SetMissionSuccessUpDiscountTimes(id);
    if (won.level == LevelsOfChapter)
        OpenNextChapter(won.chapter + 1);
    SaveMaxUnlockedLevel(won.chapter, won.level);
    VariousTimesManager::Instance()->SetMissionSuccessTimes(id);
}

void MissionsManager::RegisterFirstPass(MissionData& mission, bool pass) {
    for (const auto& [id, event] : {std::pair("Main_01_10", StreamEventType::pass_level_10),
                                    std::pair("Main_01_20", StreamEventType::pass_level_20),
                                    std::pair("Main_01_30", StreamEventType::pass_level_30)})
        if (mission.missionId == id)
            QVSDKManager::Instance()->SendStreamEvent(event);
    if (mission.missionId == "Main_01_30")
        WeaponManager::Instance()->UpgradeMaxlevel("101");
    // A win counts as experience too, so RegisterMissionExperience returns false for this mission
    // afterwards.
    mission.experience = mission.pass = pass;
    // Only first wins are counted for this task, which is why TaskMgr::CanProgress stops dealing
    // it when the story is won.
    TaskMgr::Instance()->RegisterTask(TaskType::MainProgress, 1);
    SaveManager::Instance()->Save(*this);
}

// --- What is open

void MissionsManager::OpenNextChapter(int chapter) {
    if (chapter > Chapters || chapter <= GetPassMaxChapter()) // the last level was won once more
        return;
    // Reached only for a chapter that is really new, so the tip does not come back with every win
    // of a last level.
    FairyUIManager::Instance()->SetNewChapterTip();
    SetPassMaxChapter(chapter);
}

int MissionsManager::GetPassMaxChapter() const { return Preferences::Current().GetInt(PassMaxChapter, 1); }

void MissionsManager::SetPassMaxChapter(int chapter) {
    // A chapter past the last is ignored, but a lower one is written as it is; OpenNextChapter is
    // what keeps the value from falling.
    if (chapter <= Chapters)
        Preferences::Current().SetInt(PassMaxChapter, chapter);
}

const MissionEntity* MissionsManager::GetMaxUnlockedLevel() const {
    // RegisterMainPass stores the level that was won, so this is the furthest one won and not the
    // one after it. Before the first win it is the first level all the same. Null when the stored
    // id has no row.
    return ConfigManager::Instance()->GetMissionEntity(
        UPlayerUtils::GetString(ConstsHelper::MAX_UNLOCKLEVEL_KEY, "Main_01_01"));
}

void MissionsManager::SaveMaxUnlockedLevel(int chapter, int level) {
    const MissionId last(UPlayerUtils::GetString(ConstsHelper::MAX_UNLOCKLEVEL_KEY, "Main_01_01"));
    // Pairs compare the chapter first, so level 1 of chapter 2 goes beyond level 30 of chapter 1.
    // Winning an old level again leaves the furthest one as it is.
    const auto furthest = std::max(std::pair(last.chapter, last.level), std::pair(chapter, level));
    SetMaxUnlockedLevel(VariousTimesManager::GetMissionId(furthest.first, furthest.second));
}

void MissionsManager::SetMaxUnlockedLevel(Id id) {
    UPlayerUtils::Save(ConstsHelper::MAX_UNLOCKLEVEL_KEY, id);
}

int MissionsManager::GetMaxLevel() const {
    const MissionEntity* last = GetMaxUnlockedLevel();
    // The level after the furthest one, within a chapter: 7 gives 8, and the last level wraps
    // round to 1 of the next.
    return last ? MissionId(last->id).level % LevelsOfChapter + 1 : 1;
}

// --- What was played

MissionsManager::Played MissionsManager::GetLastPlayChapterAndLevel() const {
    return ReadPlayed(LastPlay, "1_1");
}
MissionsManager::Played MissionsManager::GetLastPlaySideChapterAndLevel() const {
    return ReadPlayed(LastPlaySide, "1_51");
}

int MissionsManager::GetLevelPlayCount(Id id) { return CountOf(FailKey(id)); }
// Adds one, whatever the name says; there is no way here to set a given number.
void MissionsManager::SetLevelPlayCount(Id id) { Count(FailKey(id)); }
int MissionsManager::GetLevelPlayCountByStartMission(Id id) { return CountOf(StartKey(id)); }
void MissionsManager::SetLevelPlayCountByStartMission(Id id) { Count(StartKey(id)); }

void MissionsManager::MissionChosen() {
    const MissionEntity* last = GetMaxUnlockedLevel();
    // Nothing is counted before the furthest level reaches the bound, nor while a push is still
    // waiting.
    if (!last || MissionId(last->id).Number() < FirstLevelWithPushes || pushReady)
        return;
    const int count = UPlayerUtils::GetInt(LevelCounts) + 1;
    // With an interval of 3 the choices count 1, 2, 3; the fourth makes 4 > 3, sets pushReady and
    // puts the stored count back to 0.
    pushReady = count > QVSDKManager::Instance()->pushInterval;
    UPlayerUtils::Save(LevelCounts, pushReady ? 0 : count);
}

// --- What there is

/// A boss's fee is no measure for what else is paid.
int MissionsManager::GetDynamicReward() const {
    constexpr int levelsToABoss = 10;
    const MissionEntity* won = GetMaxUnlockedLevel();
    const MissionId id(won ? won->id : "");
    // Level 20 pays as level 19, level 13 as itself. The test for more than 0 is needed because 0
    // % 10 is 0 as well, and would lead to level -1.
    return CoinsOf(id.level > 0 && id.level % levelsToABoss == 0
                       ? ConfigManager::Instance()->GetMissionEntity(id.chapter, id.level - 1)
                       : won);
}

int MissionsManager::GetNowChapter1Reward() const {
    return CoinsOf(ConfigManager::Instance()->GetMissionEntity(GetPassMaxChapter(), 1));
}

int MissionsManager::GetMissionReward(const MissionEntity& mission) const {
    const int amount = CoinsOf(&mission);
    // The second argument says that a story mission was won before. For other missions it is
    // false, however often they were won.
    return QVSDKManager::Instance()->PaidOf(amount,
                                            MissionId(mission.id).IsStory() && CheckMissionPass(mission.id));
}

bool MissionsManager::GetNextMissionEntityHaveSpins(const MissionEntity& mission) {
    const MissionId id(mission.id);
    const MissionEntity* next = ConfigManager::Instance()->GetMissionEntity(id.chapter, id.level + 1);
    // The bound matters because side missions are numbered on after the last story level, and
    // their rows would pass for a next level.
    return id.level < LevelsOfChapter && next && !next->getSpin.empty();
}

std::array<std::string, 3> MissionsManager::GetMissionPhotoUrl(std::string_view wantedMen) {
    std::array<std::string, 3> pictures{"1001", "1001", "1001"};
    if (!wantedMen.empty()) {
        auto men = GameUtil::ToListString(wantedMen, '|');
        // Cut to three, or the move would write past the end of the array. With fewer names the
        // rest keep the default: "a|b" gives a, b and 1001.
        men.resize(std::min(men.size(), pictures.size()));
        std::ranges::move(men, pictures.begin());
    }
    return pictures;
}

std::vector<const MissionEntity*> MissionsManager::GetSpecialListByChapter(int chapter) {
    return ConfigManager::Instance()->lstMissionEntity.Where([&](const MissionEntity& row) {
        const MissionId id(row.id);
        return id.IsOddJob() && id.chapter == chapter;
    });
}

const MissionEntity* MissionsManager::GetSpecialRandom(int chapter) {
    auto& rest = randomSpecialList_;
    // The list holds one chapter at a time, so its front tells which. Jobs do not repeat until the
    // list is used up; going to another chapter and back fills it anew.
    if (rest.empty() || MissionId(rest.front()->id).chapter != chapter)
        rest = GetSpecialListByChapter(chapter);
    // Still empty after filling: the chapter has no odd jobs.
    if (rest.empty())
        return nullptr;
    const auto drawn = rest.begin() + GameUtil::GetRandom(0, static_cast<int>(rest.size()));
    // Copied out before the erase, which makes the iterator invalid.
    const MissionEntity* mission = *drawn;
    rest.erase(drawn);
    DebugUtil::Log("特殊随机" + mission->id + " " + std::to_string(rest.size()));
    return mission;
}

const MissionEntity* MissionsManager::GetOddJob(int chapter) {
    // The reference is to the slot in the map, made empty on the first question. The job drawn
    // into it stays, so that the map shows the same one until OddJobBegun.
    const MissionEntity*& job = oddJobs_[chapter];
    if (!job)
        job = GetSpecialRandom(chapter);
    return job;
}

void MissionsManager::OddJobBegun(int chapter) {
    // Frees the slot, so the next GetOddJob draws another.
    oddJobs_.erase(chapter);
    UPlayerUtils::Save(SpecialCounts, SpecialLevelCount() + 1);
}

int MissionsManager::SpecialLevelCount() { return UPlayerUtils::GetInt(SpecialCounts); }

SceneObject* MissionsManager::GetLevelPrefabByName(Id name) {
    return BundlesManager::FindAsset("Bundles/MissionPrefabs", std::string(name));
}

SceneObject* MissionsManager::GetMainOrSpecialLevelPrefab(Id mission) {
    const MissionEntity* row = ConfigManager::Instance()->GetMissionEntity(mission);
    // The prefab is named by the level field of the row and not by the mission's id. An unknown
    // mission gives null.
    return row ? GetLevelPrefabByName(row->level) : nullptr;
}
