// How a run is drawn, and where the player stands in it.
#include "app/GameController.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/ModeNews.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Modes.h"
#include "data/tables/ConfigManager.h"
#include "host/GameEvents.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/arsenal/gear/EquipmentManager.h"

namespace {

const ConfigManager& Rows() { return *ConfigManager::Instance(); }

// The upper bound isn't drawn itself, so the index fits. The list must not be empty.
template <class T> const T& AnyOf(const std::vector<T>& list) {
    return list[static_cast<std::size_t>(GameUtil::GetRandom(0, static_cast<int>(list.size())))];
}

AgentTurn TurnOf(int turn, const std::vector<const AgentEntity*>& rows) {
    AgentTurn made;
    // Ids run on through the whole run, and GetAgentCurMission divides them back into turn and
    // place. That holds only while a turn has no more than `PerTurn` levels. The rows are kept as
    // pointers and must outlive the run.
    for (const AgentEntity* row : rows)
        made.levelList.push_back(
            {.id = turn * AgentLevel::PerTurn + static_cast<int>(made.levelList.size()), .agentEntity = row});
    return made;
}

void AddScene(std::vector<std::string>& scenes, const AgentEntity& row) {
    if (!row.scene.empty() && std::ranges::find(scenes, row.scene) == scenes.end())
        scenes.push_back(row.scene);
}

/// The paths of a region, one for each turn.
std::vector<std::string> PathsOf(const AgentMgr& agent, int region) {
    // "0-3" gives the first and the fourth path. A place outside `pathList` throws; a region
    // without an element gives no paths, and so a run without turns.
    std::vector<std::string> paths;
    if (const AgentMgr::NormalElement* element = agent.GetNormalElement(region))
        for (const std::string& index : GameUtil::ToListString(element->paths, '-'))
            paths.push_back(agent.pathList.at(static_cast<std::size_t>(GameUtil::ToInt(index))));
    return paths;
}

} // namespace

void AgentMgr::InitAgentMission(Mode mode, int region) {
    // Comes first: it sets the mode and region of the new run, which the steps after it may read.
    Draw(mode, region);
    RegisterDailyPlayTimes();
    if (mode == Mode::NORMAL)
        SetPlayTimes(PlayTimes() + 1);
    if (GameController::SendsAnalytics())
        GameEvents::sendGameStart(GameController::Instance()->GetMissionLevel());
}

void AgentMgr::Draw(Mode mode, int region) {
    GameController::Instance()->missionType = MissionType::Agent;
    curMode = mode;
    // An endless run leaves the region of the last ordinary one as it was.
    if (mode == Mode::NORMAL)
        curRegion = region;
    // Has to stand before the new mission is made, since it sets the mission to null.
    // GetAgentTurnList reads `curMode` and `curRegion`, so both are set by now.
    InitDatas();
    CurAgentMission = std::make_shared<AgentMission>(AgentMission{GetAgentTurnList()});
    playerCurHp = FullHp();
    weapon = WeaponTrials::ToFight();
    SetPlayerShield(0, 0);
}

void AgentMgr::InitAgentMission(const AgentEntity& station) {
    // Sets up health, weapon and shield as for any run; the turns drawn here are replaced below.
    // Neither the daily count nor PlayTimes is touched.
    Draw(Mode::NORMAL, curRegion);
    // Takes the first path whose text contains the name of the point.
    const auto path = std::ranges::find_if(
        pathList, [&](const std::string& each) { return each.find(station.point) != std::string::npos; });
    AgentTurn turn = TurnOf(0, path == pathList.end() ? std::vector{&station} : ParsePath(*path));
    for (AgentLevel& level : turn.levelList) {
        // ParsePath may have drawn another row for this point, so the wanted one is put in. The
        // levels before it are marked complete, which makes it the current one.
        if (level.agentEntity->point == station.point) {
            level.agentEntity = &station;
            break;
        }
        level.complete = true;
    }
    CurAgentMission->turnList = {turn};
}

// Weapon, health, shield and `rewardCode` stay as they are. The list of rewards is emptied, so
// CollectReward has to come before this if the hub is to show them.
void AgentMgr::InitDatas() {
    CurAgentMission = nullptr;
    AgentRewardList.clear();
    AgentCardList.clear();
    fightAddTotalDic_.clear();
    PlayerState = AgentState::Idle;
    cardRefreshTimes = playerRePlayTime = 0;
    isBoxGranted_ = false;
}

std::vector<AgentTurn> AgentMgr::GetAgentTurnList() const {
    std::vector<AgentTurn> turns;
    if (!IsEndless()) {
        for (const std::string& path : PathsOf(*this, curRegion))
            turns.push_back(TurnOf(static_cast<int>(turns.size()), ParsePath(path)));
        return turns;
    }
    // If the test setting names an existing row, each turn consists of that one station.
    const AgentEntity* only = Rows().GetAgentEntity(TestNeed::Instance()->agentMissionID);
    std::vector<std::string> left; // no path comes again before all have come
    for (int turn = 0; turn < roundMax_Loop; ++turn) {
        // Shuffled anew when used up: with 30 paths, 100 turns use each path three times and ten
        // of them a fourth time. The same path can come twice running where two shuffles meet. The
        // chosen list must hold at least one path.
        if (left.empty())
            left = GameUtil::RandomSortList(useTestPath ? testPathList : pathList);
        turns.push_back(TurnOf(turn, only ? std::vector{only} : ParsePath(left.back())));
        left.pop_back();
    }
    return turns;
}

std::vector<const AgentEntity*> AgentMgr::ParsePath(std::string_view path) {
    std::vector<const AgentEntity*> levels;
    for (const std::string& point : GameUtil::ToListString(path, '-')) {
        // Drawn anew in each call, so the same path can give other levels. A point without rows is
        // logged and left out, which makes the turn shorter.
        if (const auto rows = Rows().GetAgentEntities(point); !rows.empty())
            levels.push_back(AnyOf(rows));
        else
            DebugUtil::LogError("AGENT Parse Path Error_____" + point);
    }
    return levels;
}

// Also null when all levels are complete. The pointer leads into the mission and must not be kept
// beyond InitDatas or a change of its turns.
AgentLevel* AgentMgr::CurLevel() const { return CurAgentMission ? CurAgentMission->GetCurLevel() : nullptr; }

int AgentMgr::GetRealLevel(int level) const {
    constexpr int PerRegion = 10;
    // Level 4 of region 3 becomes 4 + 2 * 10 = 24.
    return IsEndless() ? level : level + (curRegion - 1) * PerRegion;
}

AgentMgr::Position AgentMgr::GetAgentCurMission() const {
    // Without a current level this gives turn 1, place 1.
    const int id = CurLevel() ? CurLevel()->id : 0;
    return {id / AgentLevel::PerTurn + 1, id % AgentLevel::PerTurn + 1};
}

std::vector<std::string> AgentMgr::GetScenesNameNormal(int region) const {
    std::vector<std::string> scenes;
    for (const std::string& path : PathsOf(*this, region))
        for (const std::string& point : GameUtil::ToListString(path, '-'))
            for (const AgentEntity* row : Rows().GetAgentEntities(point))
                AddScene(scenes, *row);
    return scenes;
}

std::vector<std::string> AgentMgr::GetScenesNameLoop() {
    std::vector<std::string> scenes;
    // Goes through the whole table, whatever paths are in use.
    for (const AgentEntity& row : Rows().lstAgentEntity)
        AddScene(scenes, row);
    return scenes;
}

float AgentMgr::FullHp() {
    constexpr float Bare = 100;
    return Bare + EquipmentManager::Instance()->GetBonusByType(AttributeprimeType::HpUp).Addvalue;
}

void AgentMgr::SetPlayerShield(float current, float full) {
    shield_ = current;
    fullShield_ = full;
    // Raised after both values are set, so a listener that reads them gets the new ones.
    EngineNotifications::RaiseAgentPlayerArmor();
}
