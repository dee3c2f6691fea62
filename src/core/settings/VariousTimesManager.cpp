#include "core/settings/VariousTimesManager.h"

#include "core/MissionId.h"
#include "core/settings/ConstsHelper.h"
#include "core/settings/TestNeed.h"
#include "engine/files/Preferences.h"
#include "host/UPlayerUtils.h"

using namespace ConstsHelper;

namespace {

std::string Key(std::string_view name, std::string_view id) { return std::string(name) + std::string(id); }

int Plain(const std::string& key) { return Preferences::Current().GetInt(key); }
void CountPlain(const std::string& key) { Preferences::Current().SetInt(key, Plain(key) + 1); }

void Count(const std::string& key) { UPlayerUtils::Save(key, UPlayerUtils::GetInt(key) + 1); }

/// Without a guide everything has been shown.
int Guide(std::string_view key) {
    const TestNeed* settings = TestNeed::Instance();
    return settings && settings->noGuid ? -1 : UPlayerUtils::GetInt(key);
}

void SetOnce(std::string_view key) {
    if (UPlayerUtils::GetInt(key) != 1)
        UPlayerUtils::Save(key, 1);
}

} // namespace

using Times = VariousTimesManager;

std::string Times::GetMissionId(int chapter, int level) { return MissionId::OfStory(chapter, level); }

int Times::GetMissionSuccessUpDiscountTimes(Id mission) const {
    return Plain(Key(VTM_MISSIONSUCCESSTIMES_KEY, mission));
}
void Times::SetMissionSuccessUpDiscountTimes(Id mission) {
    CountPlain(Key(VTM_MISSIONSUCCESSTIMES_KEY, mission));
}
int Times::GetFailCpuntByMissionId(Id mission) const { return Plain(Key(VTM_MISSIONFAILTIMES_KEY, mission)); }
void Times::SetFailCpuntByMissionId(Id mission) { CountPlain(Key(VTM_MISSIONFAILTIMES_KEY, mission)); }
int Times::GetLevelFreeGPSCpuntByMissionId(Id mission) const {
    return Plain(Key(FAIL_LEVELFREEGPSCOUNT_KEY, mission));
}
void Times::SetLevelFreeGPSCpuntByMissionId(Id mission) {
    CountPlain(Key(FAIL_LEVELFREEGPSCOUNT_KEY, mission));
}
int Times::GetALLFreeGPSCpunt() const { return Plain(std::string(FAIL_ALLFREEGPSCOUNT_KEY)); }
void Times::SetALLFreeGPSCpunt() { CountPlain(std::string(FAIL_ALLFREEGPSCOUNT_KEY)); }
bool Times::CheckShowFailFreeGpsTip(Id mission, bool freeGPS) const {
    return canUseFreeGPS && freeGPS && GetALLFreeGPSCpunt() <= 1 && GetFailCpuntByMissionId(mission) <= 0;
}
void Times::CountFreeUpClip(Id mission) {
    CountPlain(Key(FREE_FREEUPCLIP_KEY, mission));
    CountPlain(std::string(FREE_FREEUPCLIPALL_KEY));
}
bool Times::IsFreeUpClipLeft(Id mission) const {
    return Plain(Key(FREE_FREEUPCLIP_KEY, mission)) <= 0 && Plain(std::string(FREE_FREEUPCLIPALL_KEY)) <= 1;
}
bool Times::TakeUpgradeTip(Id mission) {
    const std::string key = Key(FAIL_UPGRADETIP_KEY, mission);
    if (Plain(key) > 0)
        return false;
    CountPlain(key);
    return true;
}

int Times::GetMissionSuccessTimes(Id mission) const { return Guide(Key(VTM_MISSIONSUCCESS_KEY, mission)); }
void Times::SetMissionSuccessTimes(Id mission) { Count(Key(VTM_MISSIONSUCCESS_KEY, mission)); }
int Times::GetGameTipTimes(Id tip) const { return Guide(Key(VTM_GAMETIPTIMES_KEY, tip)); }
void Times::SetGameTipTimes(Id tip) { Count(Key(VTM_GAMETIPTIMES_KEY, tip)); }

int Times::GetinActivityTime() const { return Guide(COME_ACTIVITY_TIME); }
void Times::SetActivityTime() { SetOnce(COME_ACTIVITY_TIME); }
int Times::GetinAgentTime() const { return Guide(COME_AGENT_TIME); }
void Times::SetAgentTime() { SetOnce(COME_AGENT_TIME); }
int Times::GetPvpTime() const { return Guide(COME_PVP_TIME); }
void Times::SetPvpTime() { SetOnce(COME_PVP_TIME); }
int Times::GetActivityAnimationTime(ActivityType type) const {
    return Guide(Key(COME_ACTIVITY_ANI, NameOf(type)));
}
void Times::SaveActivityAnimationShow(ActivityType type) {
    UPlayerUtils::Save(Key(COME_ACTIVITY_ANI, NameOf(type)), 1);
}
int Times::GetActivityBtn_Garage() const { return UPlayerUtils::GetInt(GUID_RACING_BTN_GARAGE); }
void Times::SaveGarageBtnShow() { UPlayerUtils::Save(GUID_RACING_BTN_GARAGE, 1); }
int Times::GetGamePassData() const { return UPlayerUtils::GetInt(GAMEPASS_SETDATA); }
void Times::SetGamePassData() { UPlayerUtils::Save(GAMEPASS_SETDATA, 1); }
int Times::GetGamePassVersion() const { return UPlayerUtils::GetInt(GAMEPASS_VERSION); }
void Times::SetGamePassVerison(int version) { UPlayerUtils::Save(GAMEPASS_VERSION, version); }

int Times::GetGuidShowMeiriTime() const { return Guide(GUID_MEIRI_SHOW); }
void Times::SetGuidShowMeiriTime() { SetOnce(GUID_MEIRI_SHOW); }
int Times::GetGambleShowTime() const { return Guide(GUID_GAMBLE_SHOW); }
void Times::SetGambleShowTime() { SetOnce(GUID_GAMBLE_SHOW); }
int Times::GetGuidShowShootTime() const { return Guide(GUID_SHOTRANGE_SHOW); }
void Times::SetGuidShowShootRangeTime() { SetOnce(GUID_SHOTRANGE_SHOW); }
int Times::GetGuidShowAgentTime() const { return Guide(GUID_AGENT_SHOW); }
void Times::SetGuidShowAgentTime() { SetOnce(GUID_AGENT_SHOW); }
int Times::GetGuidShowPVPTime() const { return Guide(GUID_PVP_SHOW); }
void Times::SetGuidShowPVPTime() { SetOnce(GUID_PVP_SHOW); }
int Times::GetGuidShowEXTime() const { return Guide(GUID_EXMISSION_SHOW); }
void Times::SetGuidShowEXMissionTime() { SetOnce(GUID_EXMISSION_SHOW); }
