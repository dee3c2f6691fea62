#pragma once

#include "core/Types.h"
#include "data/rows/Cells.h"

struct MissionEntity;

/// A step of the thirty-day pass.
struct PermitEntity {
    std::string id;
    int point = 0;
    RewardCode normalReward;
    RewardCode specialReward;
    std::string normalIcon, specialIcon;
    std::string rewardbg;

    const FieldList& Fields() const;
};

/// The id is the day.
struct SevenDayEntity {
    std::string id;
    RewardCode code;
    std::string url;

    const FieldList& Fields() const;
};

/// An entry of the event hub, found by its place in the list.
struct ActivityEntity {
    std::string id;
    std::string bgUrl;
    std::string activityTitleIcon;
    std::string titleBG; ///< a note for authors
    TextIdOrNone title;
    TextIdOrNone titleDesc;
    std::string windowTitleUrl;
    std::string windowDescUrl;
    TextIdOrNone windowDesc;
    std::string weaponIcon;
    std::string costIcon; ///< a note for authors
    int costType = 0;     ///< page of the price label
    int costCount = 0;    ///< a note for authors, like the two below
    std::string reward, Ce;

    const FieldList& Fields() const;
};

/// An odd job on the map. The id is that of its mission.
struct SidetaskEntity {
    RowId<MissionEntity> id;
    RowId<MissionEntity> unlockMissionId;
    std::string missionType, taskReward; ///< notes for authors

    const FieldList& Fields() const;
};

/// A node of the extra map: a mission or a race.
struct ExMissionEntity {
    std::string id;
    std::string missionId;
    NameOrNone<MissionType> missionType;
    std::string taskReward; ///< a note for authors

    const FieldList& Fields() const;
};

/// Tasks as authors plan them; the game does not load this table.
struct TaskEntity {
    std::string id, name;
    int times = 0;

    const FieldList& Fields() const;
};
