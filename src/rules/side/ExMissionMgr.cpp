/*
 * Runs a chain of side tasks, each of which points to a mission of the story or to a race. The
 * order of the table is the order of the chain. Whether a link is won is not stored here but asked
 * of RacingMgr or MissionsManager; the record keeps only which animations were shown and whether
 * the free car was given. Load must run first, since SetLevelAniPass changes only links that
 * already have a record. StartGame sets the current mission or race and then loads the scene.
 */
#include "rules/side/ExMissionMgr.h"

#include "app/GameController.h"
#include "app/loading/LoadingSceneManager.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/settings/TestNeed.h"
#include "data/rows/Missions.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"
#include "rules/racing/RacingCarMgr.h"
#include "rules/racing/RacingMgr.h"
#include "rules/services/QVSDKManager.h"

namespace {

// The link whose win pays the car; CheckTheNineCarGet and PaysCar both go by it.
constexpr std::string_view FreeVehicleTask = "Task_01_09";

const TableList<ExMissionEntity>& Chain() { return ConfigManager::Instance()->lstExMissionEntity; }

// Empty text stands for a piece that is not there, so callers need not count first. Place 1 of
// "Task_01_09" is "01".
std::string Piece(std::string_view text, char separator, std::size_t place) {
    const std::vector<std::string> pieces = GameUtil::ToListString(text, separator);
    return place < pieces.size() ? pieces[place] : "";
}

/// Currency and amount.
std::pair<std::string, int> PayOf(const ExMissionEntity& link) {
    // The two tables write rewards differently: a race as in "Item_Coin_300", where pieces 1 and 2
    // count, a mission as in "Coin,300", where pieces 0 and 1 do. A link that has neither row pays
    // an empty currency and 0.
    if (const RacingEntity* race = ExMissionMgr::RaceOf(link))
        return {Piece(race->rewardCode, '_', 1), GameUtil::ToInt(Piece(race->rewardCode, '_', 2))};
    if (const MissionEntity* mission = ExMissionMgr::MissionOf(link))
        return {Piece(mission->rewards, ',', 0), GameUtil::ToInt(Piece(mission->rewards, ',', 1))};
    return {};
}

} // namespace

// --- The record

/// Rows that are gone from the table stay in it.
void ExMissionMgr::Load(const ExMissionDatas* stored) {
    if (stored) {
        data_.FreeCarGet = stored->FreeCarGet;
        // A stored list that is empty leaves the present one as it is.
        if (!stored->exDatalist.empty())
            data_.exDatalist.clear();
        // Of two records with the same id the first is kept.
        for (const ExMissionData& link : stored->exDatalist)
            if (!Find(link.id))
                data_.exDatalist.push_back(link);
    }
    // Without a table there is nothing to add, and the save is left untouched.
    if (Chain().size() == 0)
        return;
    for (const Link& link : Chain())
        if (!Find(link.id))
            data_.exDatalist.push_back({.id = link.id});
    SaveManager::Instance()->Save(*this);
}

// The pointer leads into the list and holds only until Load changes it.
const ExMissionData* ExMissionMgr::Find(std::string_view id) const {
    const auto link = std::ranges::find(data_.exDatalist, id, &ExMissionData::id);
    return link == data_.exDatalist.end() ? nullptr : &*link;
}

// False for a link without a record.
bool ExMissionMgr::CheckLevlAniShow(const Link& link) const {
    const ExMissionData* data = Find(link.id);
    return data && data->showani;
}

void ExMissionMgr::SetLevelAniPass(const Link& link) {
    const auto data = std::ranges::find(data_.exDatalist, link.id, &ExMissionData::id);
    if (data == data_.exDatalist.end())
        return;
    data->showani = true;
    SaveManager::Instance()->Save(*this);
}

// --- The chain

ExMissionMgr::Links ExMissionMgr::GetExChapterList(int chapter) {
    // The chapter is the second piece of the id, so "Task_01_09" belongs to chapter 1.
    return Chain().Where(
        [&](const Link& link) { return GameUtil::ToInt(Piece(link.id, '_', 1)) == chapter; });
}

// The index of the first link not yet won, or of the last one when all are. Of three links with
// two won it is 2, and with all three won 3 - 1 = 2 as well. An empty list gives -1.
int ExMissionMgr::GetNowChapterLevel(const Links& links) {
    const auto next = std::ranges::find_if(links, [](const Link* link) { return !CheckLevelPass(*link); });
    return static_cast<int>(next - links.begin()) - (next == links.end() ? 1 : 0);
}

bool ExMissionMgr::CheckLevelPass(const Link& link) {
    // The same missionId field holds ids of both kinds, so the link's race decides who is asked.
    return RaceOf(link) ? RacingMgr::Instance()->CheckPass(link.missionId)
                        : MissionsManager::Instance()->CheckMissionPass(link.missionId);
}

// Walks the chain and remembers the link before. The first link has none and gives false, as does
// an id that is not in the chain.
bool ExMissionMgr::CheckLevelPassLast(const Link& link) {
    const Link* before = nullptr;
    for (const Link& each : Chain()) {
        if (each.id == link.id)
            return before && CheckLevelPass(*before);
        before = &each;
    }
    return false;
}

bool ExMissionMgr::CheckTheFirstExIsPass() {
    // The test setting comes first and counts even when the chain is empty.
    return TestNeed::Instance()->testLevel || (Chain().size() > 0 && CheckLevelPass(Chain()[0]));
}

bool ExMissionMgr::CheckTheNineCarGet() {
    const Link* link = Chain().Find(FreeVehicleTask);
    return link && CheckLevelPass(*link);
}

// Turns false once the task is won, so the car is promised only for the first win.
bool ExMissionMgr::PaysCar(const Link& link) { return link.id == FreeVehicleTask && !CheckLevelPass(link); }

bool ExMissionMgr::CheckMissionIsEXmission(int chapter, int level) {
    const MissionEntity* mission = ConfigManager::Instance()->GetMissionEntity(chapter, level);
    return mission && Chain().First([&](const Link& link) { return link.missionId == mission->id; });
}

// --- One link

const MissionEntity* ExMissionMgr::MissionOf(const Link& link) {
    // Null for a race, and also for a mission that the table does not have; callers test for both
    // at once.
    return link.missionType == NameOf(MissionType::Main)
               ? ConfigManager::Instance()->GetMissionEntity(link.missionId)
               : nullptr;
}

const RacingEntity* ExMissionMgr::RaceOf(const Link& link) {
    return link.missionType == NameOf(MissionType::Racing)
               ? ConfigManager::Instance()->GetRacingEntity(link.missionId)
               : nullptr;
}

std::string ExMissionMgr::PlaceOf(const Link& link) {
    // Counted from 1 over the whole chain, not within a chapter: index 8 of 20 links reads "9/20".
    const auto place = std::ranges::find(Chain(), link.id, &Link::id) - Chain().begin();
    return std::to_string(place + 1) + "/" + std::to_string(Chain().size());
}

std::string ExMissionMgr::GetEXmissionTitle(const Link& link) {
    if (const RacingEntity* race = RaceOf(link))
        return race->name;
    const MissionEntity* mission = MissionOf(link);
    // A race brings its name directly, while a mission gives a key made of its level and "_name".
    return mission ? mission->level + "_name" : "";
}

std::string ExMissionMgr::GetEntityIcon(const Link& link) {
    // A currency that is not a member of ItemType leaves this empty, and the icon is then "".
    const std::optional<ItemType> currency = MemberOf<ItemType>(PayOf(link).first);
    return currency == ItemType::Coin    ? "ui://ixnu9pqkbfrf1si4okx"
           : currency == ItemType::Token ? "ui://ixnu9pqkbfrf1si4okz"
                                         : "";
}

int ExMissionMgr::GetEntityReward(const Link& link) { return PayOf(link).second; }

// Depends on whether the link is won at the time of the call, so ask before the win is registered
// to get the full sum. With rewardReduce at 10, a reward of 200 pays 20 afterwards.
int ExMissionMgr::RewardNow(const Link& link) {
    return QVSDKManager::Instance()->PaidOf(GetEntityReward(link), CheckLevelPass(link));
}

void ExMissionMgr::StartGame(const Link& link) {
    GameController& game = *GameController::Instance();
    // The choice is set before the scene loads. A link with neither row returns without loading
    // anything.
    if (const MissionEntity* mission = MissionOf(link))
        game.SetCurMissionEntity(mission);
    else if (const RacingEntity* race = RaceOf(link))
        game.SetCurRacingEntity(race);
    else
        return;
    LoadingSceneManager::LoadScene();
    DebugUtil::Log("进入第" + Piece(link.missionId, '_', 1) + "章节 第" + Piece(link.missionId, '_', 2) +
                   "关");
}

// --- The car

void ExMissionMgr::GiveFreeCar() {
    // Can be called at any time: it does nothing before the task is won or after the car was
    // given.
    if (data_.FreeCarGet || !CheckTheNineCarGet())
        return;
    const Preferences::OneFlush together;
    // Set and saved before the reward is added, so a later call finds the car already given.
    data_.FreeCarGet = true;
    SaveManager::Instance()->Save(*this);
    ItemManager::Instance()->AddAllReward({{GetRewardType::Car, RacingCarMgr::Instance()->TaskCarid, 1}},
                                          true);
}
