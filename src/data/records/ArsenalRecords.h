#pragma once

#include "data/records/RecordFields.h"

/// One weapon of the player. A part has five levels above 0, the muffler one.
struct UpgradeData {
    UpgradeData() = default;
    explicit UpgradeData(std::string id, int scopeLevel = 0);

    std::string id;
    bool isUnlock = false;
    int ammoLevel = 0, bodyLevel = 0, clipLevel = 0, gripLevel = 0;
    int muzzleLevel = 0, scopeLevel = 0, mufflerLevel = 0;
    std::map<std::string, std::string> upgradeDic; ///< part and the time at which its upgrade is ready

    /// 0 for a part that there is not: "ammo", "body", "clip", "grip", "muzzle", "scope" and "muffler" are.
    int GetLevelByName(std::string_view part) const;
    /// One level more, without a limit. Answers the level before.
    int Upgrade(std::string_view part);
    bool HasMuffler() const { return mufflerLevel > 0; }

    const FieldList& Fields() const;

private:
    friend void VisitValue(FieldVisitor& visitor, UpgradeData& data);
    static int UpgradeData::*LevelOf(std::string_view part);

    bool hasMuffler = false; ///< written for other readers of the save, and never read
};

/// Those with five levels.
inline constexpr std::array RaisedParts{&UpgradeData::ammoLevel,   &UpgradeData::bodyLevel,
                                        &UpgradeData::clipLevel,   &UpgradeData::gripLevel,
                                        &UpgradeData::muzzleLevel, &UpgradeData::scopeLevel};

struct WeaponDatas {
    std::string curWeaponID;
    std::vector<UpgradeData> lstUpgradeData;
    std::string pushWeaponID; ///< the offer of the day
    std::string pushUpdatetime;

    const FieldList& Fields() const;
};

/// Kept in saves by number: new ones go to the end.
enum class BeWearingType { None = -1, Head, Top, Gloves, Pants, Modifier1, Modifier2 };

struct EquipMentData {
    std::string id;
    bool isUnlock = false;
    int level = 0;
    bool New = false; ///< not looked at yet

    const FieldList& Fields() const;
};

struct BeEquipData {
    std::string id;
    BeWearingType Type = BeWearingType::None;

    const FieldList& Fields() const;
};

struct EquipMentDatas {
    std::vector<EquipMentData> datalist;
    std::vector<BeEquipData> BeEqulist; ///< worn
    int SpecialyusheCount = 0;          ///< luxury boxes opened
    int SpecialGetTreasureTime = 0;     ///< of them since the last epic piece
    int NormalGetTreasureTime = 0;
    int SpinGetTreasureTime = 0;
    int WatchAdTime = 0;         ///< free boxes today
    std::string lastWatchAdTime; ///< when the next one may be opened
    int normalSpinTime = 0;
    int specialSpinTime = 0;
    int adstime = 0;
    bool isget = false; ///< the wheel's only prize of its kind is gone
    int Guide = 0;

    const FieldList& Fields() const;
};
