/*
 * Remembers what has been used up for each mission, as a number in the preferences under a prefix
 * joined to the mission's id. 0 means still open and 1 used up; nothing here opens it again. Each
 * question and its setter share a prefix and have to keep doing so.
 */
#include "data/saves/PlayerPrefsMgr.h"

#include "core/MissionId.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"

namespace {

// With "Main_01_07" the key is "SPIN_Main_01_07". Another prefix would no longer find what players
// have stored.
constexpr std::string_view luckySpin = "SPIN_";
constexpr std::string_view normalSpin = "SPIN_NORMAL_OVER";
constexpr std::string_view passReward = "MISSION_LEVEL_ITEM_GET";

bool IsOpen(std::string_view what, const MissionEntity& mission) {
    return Preferences::Current().GetInt(std::string(what) + mission.id) == 0;
}

void Close(std::string_view what, const MissionEntity& mission) {
    Preferences::Current().SetInt(std::string(what) + mission.id, 1);
    // Flushed at once, so that the mark does not wait for a later change to be written.
    Preferences::Current().Flush();
}

} // namespace

bool PlayerPrefsMgr::GetSpinIsOver(const MissionEntity& mission) { return IsOpen(luckySpin, mission); }
bool PlayerPrefsMgr::GetNormalSpinINotOver(const MissionEntity& mission) {
    return IsOpen(normalSpin, mission);
}
bool PlayerPrefsMgr::GetMissionPassReward(const MissionEntity& mission) {
    return IsOpen(passReward, mission);
}
void PlayerPrefsMgr::SetSpinIsOver(const MissionEntity& mission) { Close(luckySpin, mission); }
void PlayerPrefsMgr::SetNormalSpinisOver(const MissionEntity& mission) { Close(normalSpin, mission); }
void PlayerPrefsMgr::SaveGetMissionPassReward(const MissionEntity& mission) { Close(passReward, mission); }

bool PlayerPrefsMgr::GetSpinisOver_Home(const MissionEntity& mission) {
    const MissionId id(mission.id);
    // For level 7 of chapter 1 this asks for level 8 of the same chapter; it does not go on to the
    // next chapter.
    const MissionEntity* next = ConfigManager::Instance()->GetMissionEntity(id.chapter, id.level + 1);
    return next && GetSpinIsOver(*next);
}
