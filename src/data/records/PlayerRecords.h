#pragma once

#include "core/Types.h"
#include "data/records/RecordFields.h"

// What the core managers keep. In all records the names of classes and fields are keys of the saves: they
// never change, and odd spellings stay.

/// The settings.
struct GameData {
    std::string language; ///< "English", "ChineseSimplified"; "Afrikaans" stands for Malay
    float sensitivityNormal = 0;
    float sensitivityScope = 0;
    int countryId = 0;
    int gameLayout = 0; ///< of the fight's controls
    PictureQualityType pictureQuality = PictureQualityType::None;

    const FieldList& Fields() const;
};

struct ItemData {
    std::string id; ///< name of an ItemType
    int count = 0;
    std::string value; ///< not used yet

    const FieldList& Fields() const;
};

struct ItemDatas {
    std::vector<ItemData> lstItemData;

    const FieldList& Fields() const;
};

struct MissionData {
    std::string missionId;
    bool experience = false; ///< played to a result
    bool pass = false;
    bool show = false; ///< the map has shown that it is open

    const FieldList& Fields() const;
};

struct MissionDatas {
    std::vector<MissionData> lstMissionData;

    const FieldList& Fields() const;
};

struct PhotoData {
    std::string missionId;
    bool pass = false;

    const FieldList& Fields() const;
};

struct PhotoDatas {
    int passTimes = 0;
    bool tourist = false, tourist2 = false; ///< steps of the lesson that are done
    int day = 0;
    std::string updateTime; ///< day of the list, "yyyy-MM-dd"
    std::vector<PhotoData> lstPhotoData;

    const FieldList& Fields() const;
};
