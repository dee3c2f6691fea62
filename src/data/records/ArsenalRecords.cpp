/*
 * Lists the saved fields of weapons and gear, and ties the name of a weapon part to the member
 * that holds its level. GetLevelByName and Upgrade both go through LevelOf, so they agree on which
 * parts exist.
 */
#include "data/records/ArsenalRecords.h"

FIELDS(UpgradeData, id, isUnlock, ammoLevel, bodyLevel, clipLevel, gripLevel, muzzleLevel, scopeLevel,
       mufflerLevel, upgradeDic, hasMuffler)
FIELDS(WeaponDatas, curWeaponID, lstUpgradeData, pushWeaponID, pushUpdatetime)
FIELDS(EquipMentData, id, isUnlock, level, New)
FIELDS(BeEquipData, id, Type)
FIELDS(EquipMentDatas, datalist, BeEqulist, SpecialyusheCount, SpecialGetTreasureTime, NormalGetTreasureTime,
       SpinGetTreasureTime, WatchAdTime, lastWatchAdTime, normalSpinTime, specialSpinTime, adstime, isget,
       Guide)

UpgradeData::UpgradeData(std::string weapon, int scope) : id(std::move(weapon)), scopeLevel(scope) {}

// Answers which member holds the level, not the level itself, so one table serves both reading and
// raising. Null means an unknown name.
int UpgradeData::*UpgradeData::LevelOf(std::string_view part) {
    static const std::map<std::string_view, int UpgradeData::*> levels{
        {"ammo", &UpgradeData::ammoLevel},      {"body", &UpgradeData::bodyLevel},
        {"clip", &UpgradeData::clipLevel},      {"grip", &UpgradeData::gripLevel},
        {"muzzle", &UpgradeData::muzzleLevel},  {"scope", &UpgradeData::scopeLevel},
        {"muffler", &UpgradeData::mufflerLevel}};
    const auto found = levels.find(part);
    return found == levels.end() ? nullptr : found->second;
}

int UpgradeData::GetLevelByName(std::string_view part) const {
    const auto level = LevelOf(part);
    return level ? this->*level : 0;
}

// At level 2 this answers 2 and leaves 3. An unknown part answers 0 and changes nothing, so the
// answer alone does not tell it from a part at level 0.
int UpgradeData::Upgrade(std::string_view part) {
    const auto level = LevelOf(part);
    return level ? (this->*level)++ : 0;
}

void VisitValue(FieldVisitor& visitor, UpgradeData& data) {
    // Derived afresh before the fields are visited, so a written true or false agrees with
    // mufflerLevel.
    data.hasMuffler = data.HasMuffler();
    visitor.Record(&data, data.Fields());
}
