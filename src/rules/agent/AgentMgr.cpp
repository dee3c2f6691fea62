/*
 * Keeps the agent mode's books: the starts used today, the regions passed and the records of a
 * player's whole life. The daily counts are members, saved as one record through SaveManager and
 * set back by BeginDay when a new day is noticed. The lasting values have no members; they are
 * read from and written to UPlayerUtils under the keys below.
 */
#include "rules/agent/AgentMgr.h"

#include "core/DebugUtil.h"
#include "core/FightNews.h"
#include "core/HouseNews.h"
#include "data/saves/SaveManager.h"
#include "host/UPlayerUtils.h"

FIELDS(AgentMgr::NormalElement, region, title, recommendCE, paths)
FIELDS(AgentMgr, normals, pathList, testPathList, useTestPath, roundMax_Loop, testScore)

namespace {

// Stored values are found by these texts, so changing one loses touch with what players have saved
// under it.
constexpr std::string_view AGENT_PLAY_TIMES = "Agent_Play_Times";
constexpr std::string_view AGENT_WEAPON_TRIAL_TIMES = "Agent_Weapon_Trial_Times";
constexpr std::string_view AGENT_REGION_PASS = "Agent_Region_Pass";
constexpr std::string_view AGENT_LOOP_MAX_SCORE = "Agent_Loop_Max_Score";
constexpr std::string_view AGENT_LOOP_MAX_ROUND = "Agent_Loop_Max_Round";
constexpr int FreeStarts = 3;
constexpr int StartsForFilms = 2;

// Region 2 has the key "Agent_Region_Pass2".
std::string PassKey(int region) { return std::string(AGENT_REGION_PASS) + std::to_string(region); }

} // namespace

// --- The day

void AgentMgr::OnCreated() {
    Listen(EngineNotifications::GotServerTime, &AgentMgr::GotServerTimeCallback);
    Listen(EngineNotifications::EnemyDrop, &AgentMgr::EnemyDropGet);
    // This save puts on record what RegisterDailyPlayTimes has only counted in memory.
    Listen(EngineNotifications::MissionEntitiesLoaded, &AgentMgr::SaveCount);
}

AgentSaveData AgentMgr::Save() const {
    return {agentFreeCount, agentADCount, firstLoginTimeForDay_, ShowPanelTime};
}

void AgentMgr::Load(const AgentSaveData* stored) {
    // Without a record the day begins now, which also writes the first one.
    if (!stored)
        return BeginDay();
    agentFreeCount = stored->agentFreeCount;
    agentADCount = stored->agentADCount;
    firstLoginTimeForDay_ = stored->firstLoginTimeForDay;
    ShowPanelTime = stored->ShowPanelTime;
}

void AgentMgr::GotServerTimeCallback() {
    // The stored day is compared when the server's time arrives, so counts from an earlier day are
    // dropped then.
    if (!firstLoginTimeForDay_.IsToday())
        BeginDay();
}

void AgentMgr::BeginDay() {
    // Only the day's counts go back to zero; regions and records stay.
    agentFreeCount = agentADCount = ShowPanelTime = 0;
    firstLoginTimeForDay_ = Daily::Today();
    SaveCount();
}

bool AgentMgr::HasFreeStart() const { return agentFreeCount < FreeStarts; }
bool AgentMgr::HasStartForFilm() const { return agentADCount < StartsForFilms; }

/// Saved when the run has loaded: a start that the end of the game cuts short is not lost.
void AgentMgr::RegisterDailyPlayTimes() {
    if (IsEndless())
        return;
    // Free starts are used up first, then those for films: the fourth start of a day raises
    // agentADCount to 1. After the fifth neither count rises.
    if (HasFreeStart())
        ++agentFreeCount;
    else if (HasStartForFilm())
        ++agentADCount;
}

void AgentMgr::SaveCount() { SaveManager::Instance()->Save(*this); }

// --- Regions

const AgentMgr::NormalElement* AgentMgr::GetNormalElement(int region) const {
    const auto found = std::ranges::find(normals, region, &NormalElement::region);
    // Points into normals, so it holds only as long as that list is not changed.
    return found == normals.end() ? nullptr : &*found;
}

// Finds the furthest region that may be played; the first is always open.
int AgentMgr::GetMaxUnlockRegion() const {
    int open = 1;
    for (const NormalElement& element : normals) {
        // Stops at the first region not passed, so the list must be in ascending order. With 1 and
        // 2 passed and 3 not, the answer is 3.
        if (!CheckRegionPass(element.region))
            break;
        // The cap keeps the answer at the last region once that is passed too.
        open = std::min(Regions, element.region + 1);
    }
    return open;
}

bool AgentMgr::CheckRegionPass(int region) { return UPlayerUtils::GetInt(PassKey(region)) == 1; }
void AgentMgr::RegisterRegionPass(int region) { UPlayerUtils::Save(PassKey(region), 1); }

// --- The player's whole life

int AgentMgr::PlayTimes() { return UPlayerUtils::GetInt(AGENT_PLAY_TIMES); }
void AgentMgr::SetPlayTimes(int times) { UPlayerUtils::Save(AGENT_PLAY_TIMES, times); }
int AgentMgr::WeaponTrialTimes() { return UPlayerUtils::GetInt(AGENT_WEAPON_TRIAL_TIMES); }
void AgentMgr::SetWeaponTrialTimes(int times) { UPlayerUtils::Save(AGENT_WEAPON_TRIAL_TIMES, times); }

int AgentMgr::MaxScoreLoop() { return UPlayerUtils::GetInt(AGENT_LOOP_MAX_SCORE); }
// Overwrites the record without comparing, so a lower score would replace a higher one.
void AgentMgr::SetMaxScoreLoop(int score) {
    UPlayerUtils::Save(AGENT_LOOP_MAX_SCORE, score);
    DebugUtil::LogTrace("Set MaxScore Loop:" + std::to_string(score));
}
int AgentMgr::MaxRoundLoop() { return UPlayerUtils::GetInt(AGENT_LOOP_MAX_ROUND); }
// As with the score, the new value is stored even if it is lower.
void AgentMgr::SetMaxRoundLoop(int round) {
    UPlayerUtils::Save(AGENT_LOOP_MAX_ROUND, round);
    DebugUtil::LogTrace("Set MaxRound Loop:" + std::to_string(round));
}
