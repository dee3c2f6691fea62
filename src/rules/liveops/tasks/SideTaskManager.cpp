/*
 * Looks up side missions in the config table and keeps a saved entry for each, with a mark that
 * its opening was shown. Load merges the stored entries with the table's rows through AddIfNew,
 * which keeps ids unique.
 */
#include "rules/liveops/tasks/SideTaskManager.h"

#include "data/rows/Progress.h"
#include "data/saves/SaveManager.h"
#include "data/tables/ConfigManager.h"

namespace {

const TableList<SidetaskEntity>& SideTasks() { return ConfigManager::Instance()->lstSidetaskEntity; }

} // namespace

void SideTaskManager::Load(const SideTaskDatas* stored) {
    data_ = {};
    // Stored entries go in first, so their showani marks win over the blank entries made from the
    // table.
    if (stored)
        for (const SideTaskData& task : stored->taskdatalist)
            AddIfNew(task);
    for (const SidetaskEntity& row : SideTasks())
        AddIfNew({row.id});
    // With an empty table the stored record is not overwritten.
    if (SideTasks().size() > 0)
        SaveManager::Instance()->Save(*this);
}

void SideTaskManager::AddIfNew(const SideTaskData& task) {
    if (!GetLevelData(task.taskid))
        data_.taskdatalist.push_back(task);
}

std::vector<const SidetaskEntity*> SideTaskManager::GetLevelDataByMissionid(Id mission) {
    return SideTasks().Where([&](const SidetaskEntity& row) { return row.unlockMissionId == mission; });
}

bool SideTaskManager::GetNowchapterHaveSideTask(Id mission) {
    return !GetLevelDataByMissionid(mission).empty();
}

const SidetaskEntity* SideTaskManager::GetSideTaskEntityById(Id id) { return SideTasks().Find(id); }

const SidetaskEntity* SideTaskManager::GetSideTaskEntityBychapter(int chapter, int level) {
    // Numbers below 10 get a leading zero: chapter 3, level 12 gives "Main_03_12".
    const auto part = [](int number) { return (number < 10 ? "_0" : "_") + std::to_string(number); };
    return GetSideTaskEntityById("Main" + part(chapter) + part(level));
}

const SideTaskData* SideTaskManager::GetLevelData(Id id) const {
    const auto task = std::ranges::find(data_.taskdatalist, id, &SideTaskData::taskid);
    // Points into the list itself, so it must not be kept across Load or an added entry.
    return task == data_.taskdatalist.end() ? nullptr : &*task;
}

// An unknown id changes no entry, but the record is saved all the same.
void SideTaskManager::SetDataShowAni(Id id) {
    for (SideTaskData& task : data_.taskdatalist)
        if (task.taskid == id)
            task.showani = true;
    SaveManager::Instance()->Save(*this);
}
