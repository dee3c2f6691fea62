#pragma once

#include "core/TSingleton.h"
#include "data/records/ProgressRecords.h"
#include "data/saves/ISaveAble.h"

struct SidetaskEntity;

/// The small missions that hang on a level of the map, one after the other. Keeps only whose opening the map
/// has shown; whether one is passed, MissionsManager knows.
class SideTaskManager : public TSingleton<SideTaskManager>, public ISaveAble<SideTaskDatas> {
public:
    using Id = std::string_view;

    /// Those that hang on this mission of the story, in their order.
    static std::vector<const SidetaskEntity*> GetLevelDataByMissionid(Id mission);
    static bool GetNowchapterHaveSideTask(Id mission);
    // Null when there is none.
    static const SidetaskEntity* GetSideTaskEntityById(Id id);
    static const SidetaskEntity* GetSideTaskEntityBychapter(int chapter, int level);
    const SideTaskData* GetLevelData(Id id) const;

    void SetDataShowAni(Id id); ///< its opening was shown, and from now on it can be chosen

    SideTaskDatas Save() const override { return data_; }
    void Load(const SideTaskDatas* stored) override;

private:
    void AddIfNew(const SideTaskData& task);

    SideTaskDatas data_;
};
