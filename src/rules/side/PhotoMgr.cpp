/*
 * Keeps the list of photo missions for the day and marks which of them are passed. Load takes over
 * the stored list or begins the first day, and the arrival of the server time may begin another.
 * Either way BeginDay fills the list through ChooseMissions and saves it, and the Register methods
 * save their marks as well.
 */
#include "rules/side/PhotoMgr.h"

#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "core/settings/ConstsHelper.h"
#include "data/rows/Missions.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"
#include "rules/progress/MissionsManager.h"

FIELDS(PhotoMgr, presetList)
FIELDS(PhotoMgr::Preset, day, missionIDList)

void PhotoMgr::OnFirstFrame() {
    Listen(EngineNotifications::GotServerTime, &PhotoMgr::GotServerTimeCallback);
}

void PhotoMgr::Load(const PhotoDatas* stored) {
    DebugUtil::Log("PhotoMgr Load.");
    data_ = {};
    if (!stored) {
        BeginDay();
        DebugUtil::LogTrace("Prote Mgr Load:" + Account());
    } else if (!stored->updateTime.empty() && !stored->lstPhotoData.empty()) {
        data_ = *stored;
        data_.lstPhotoData.clear();
        for (const PhotoData& job : stored->lstPhotoData)
            if (!Find(job.missionId))
                data_.lstPhotoData.push_back(job);
    }
}

void PhotoMgr::GotServerTimeCallback() {
    DebugUtil::Log("PhotoMgr GotServerTimeCallback.");
    // Once a day has begun, its list stays until RegisterTouristComplete was called, however many
    // dates pass.
    if ((data_.day == 0 || data_.tourist) && data_.updateTime != Daily::Today().Text())
        BeginDay();
    DebugUtil::Log("Prote Mgr GotServerTimeCallback:" + Account());
}

std::string PhotoMgr::Account() const {
    return "day___" + std::to_string(data_.day) + "updateTime___" + data_.updateTime + "pool___" +
           std::to_string(data_.lstPhotoData.size());
}

void PhotoMgr::BeginDay() {
    data_.updateTime = Daily::Today().Text();
    // Counted up before ChooseMissions, which looks for the preset of this number.
    ++data_.day;
    data_.lstPhotoData.clear();
    for (const std::string& mission : ChooseMissions())
        if (!Find(mission))
            data_.lstPhotoData.push_back({mission});
    SaveManager::Instance()->Save(*this);
}

std::vector<std::string> PhotoMgr::ChooseMissions() const {
    const auto preset = std::ranges::find(presetList, data_.day, &Preset::day);
    if (preset != presetList.end())
        return preset->missionIDList;
    std::vector<const MissionEntity*> open = ConfigManager::Instance()->GetMissionPhoto();
    GameUtil::ShuffleNew(open);
    // When fewer are open than a day holds, all of them are taken.
    open.resize(std::min<std::size_t>(open.size(), ConstsHelper::PHOTO_LEVEL_NUM_DAILY));
    std::vector<std::string> ids;
    for (const MissionEntity* row : open)
        ids.push_back(row->id);
    return ids;
}

PhotoData* PhotoMgr::Find(std::string_view mission) {
    const auto found = std::ranges::find(data_.lstPhotoData, mission, &PhotoData::missionId);
    return found == data_.lstPhotoData.end() ? nullptr : &*found;
}

bool PhotoMgr::CheckPass(std::string_view mission) const {
    // A mission that is not in the day's list counts as not passed.
    return std::ranges::any_of(data_.lstPhotoData,
                               [&](const PhotoData& job) { return job.missionId == mission && job.pass; });
}

void PhotoMgr::RegisterPass(std::string_view mission) {
    if (PhotoData* job = Find(mission)) {
        job->pass = true;
        SaveManager::Instance()->Save(*this);
    }
}

void PhotoMgr::RegisterPassTimes() {
    ++data_.passTimes;
    SaveManager::Instance()->Save(*this);
}

void PhotoMgr::RegisterTouristComplete() {
    // Repeated calls change nothing and write nothing.
    if (!std::exchange(data_.tourist, true))
        SaveManager::Instance()->Save(*this);
}

void PhotoMgr::RegisterTouristComplete2() {
    data_.tourist2 = true;
    SaveManager::Instance()->Save(*this);
}

int PhotoMgr::GetReward() {
    // Whole numbers: 250 at a ratio of 4 gives 62.
    return MissionsManager::Instance()->GetDynamicReward() / ConstsHelper::PHOTO_AWARD_RATIO;
}
