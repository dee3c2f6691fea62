/*
 * Keeps the player's race progress in memory and in the save. Load merges the stored record with
 * the table of races, and afterwards RegisterPass, UpdateBestDis and UpdateBestScore change that
 * state and save the whole record again. UploadScore does not touch bestScore itself; it reports
 * through its callback, where a caller can do so. The remaining methods look up rows, scene names
 * and the camera prefab and change nothing.
 */
#include "rules/racing/RacingMgr.h"

#include "app/bundles/BundlesManager.h"
#include "core/DebugUtil.h"
#include "core/settings/ConstsHelper.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "data/tables/ScenesOf.h"
#include "host/USDKUtils.h"
#include "rules/leaderboards/RankMgr.h"

#include <charconv>

FIELDS(RacingMgr, testScore)

void RacingMgr::Load(const RacingDatas* stored) {
    DebugUtil::Log("RacingMgr Load.");
    if (stored) {
        bestDis = stored->bestDis;
        bestScore = stored->bestScore;
        // Find skips an id that is already held, so the first of two records with the same id
        // stays.
        for (const RacingData& race : stored->lstRacingData)
            if (!Find(race.missionId))
                races_.push_back(race);
    }
    // Only open rows get a new record, but a race whose row is closed later keeps the one it has.
    for (const RacingEntity& row : ConfigManager::Instance()->lstRacingEntity)
        if (row.open && !Find(row.id))
            races_.push_back({.missionId = row.id});
    SaveManager::Instance()->Save(*this);
}

RacingDatas RacingMgr::Save() const { return {bestDis, bestScore, races_}; }

// The pointer leads into races_ and is void once Load adds to that list.
const RacingData* RacingMgr::Find(Id mission) const {
    const auto race = std::ranges::find(races_, mission, &RacingData::missionId);
    return race == races_.end() ? nullptr : &*race;
}

std::vector<std::string> RacingMgr::GetScenesName() {
    return ScenesOf(ConfigManager::Instance()->lstRacingEntity);
}

bool RacingMgr::CheckPass(Id mission) const {
    const RacingData* race = Find(mission);
    return race && race->pass;
}

// Searches anew because Find gives out const records only.
void RacingMgr::RegisterPass(Id mission) {
    const auto race = std::ranges::find(races_, mission, &RacingData::missionId);
    if (race == races_.end())
        return;
    race->pass = true;
    SaveManager::Instance()->Save(*this);
}

void RacingMgr::UpdateBestDis(int distance) {
    if (distance <= bestDis)
        return;
    bestDis = distance;
    SaveManager::Instance()->Save(*this);
}

// Unlike UpdateBestDis this does not compare, so a lower score replaces a higher one.
void RacingMgr::UpdateBestScore(int score) {
    bestScore = score;
    SaveManager::Instance()->Save(*this);
}

// 4827 metres are 4827 / 1609 = 3, written as "3.00". The 64 characters hold even the largest
// float in fixed notation.
std::string RacingMgr::Miles(float metres) {
    constexpr float metresOfMile = 1609;
    std::array<char, 64> text{};
    return {text.begin(),
            std::to_chars(text.begin(), text.end(), metres / metresOfMile, std::chars_format::fixed, 2).ptr};
}

void RacingMgr::UploadScore(int score, const std::function<void()>& confirmed) {
    if (!USDKUtils::UCommon::IsHaveInternet())
        return;
    const std::string profile = RankMgr::GetUserInfo();
    // The answer comes after this method may have returned, so the lambda holds copies of score,
    // profile and confirmed. A negative stored value means no confirmation, but the log line is
    // written either way.
    RankMgr::SetRanks(RankMode::Racing_Loop, static_cast<float>(score), 0, profile, "",
                      [=](float stored, float, const std::string&, RankMode mode) {
                          if (stored >= 0 && confirmed)
                              confirmed();
                          DebugUtil::LogTrace(
                              "RacingUploadScoreComplete______模式:" + std::string(NameOf(mode)) +
                              " 分数:" + std::to_string(score) + " 信息:" + profile);
                      });
}

const RacingZombieEntity* RacingMgr::GetZombieEntity(RacingZombiesType kind) const {
    return ConfigManager::Instance()->lstRacingZombieEntity.Find(NameOf(kind));
}

const RacingObstacleEntity* RacingMgr::GetObstacleEntity(RacingObstacleType kind) const {
    return ConfigManager::Instance()->lstRacingObstacleEntity.Find(NameOf(kind));
}

SceneObject* RacingMgr::GetCameraPrefab() {
    return BundlesManager::FindAsset("Bundles/Racing/Prefabs", std::string(ConstsHelper::RACING_CAMERA_NAME));
}
