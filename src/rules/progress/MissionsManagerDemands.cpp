// What a level asks of weapon and gear, against what the player has.
#include "core/DebugUtil.h"
#include "core/MissionId.h"
#include "core/settings/ConstsHelper.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "host/UPlayerUtils.h"
#include "rules/arsenal/dealing/Fit.h"
#include "rules/arsenal/dealing/WeaponTrials.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/progress/MissionsManager.h"

#include <sstream>

namespace {

using Flags = MissionsManager::Flags;

// The fallback row is static, so the returned reference stays valid for callers that keep it
// through a whole check.
const MissionEntity& DemandsOf(int chapter, int level) {
    static const MissionEntity none;
    const MissionEntity* row = ConfigManager::Instance()->GetMissionEntity(chapter, level);
    return row ? *row : none;
}

// Holds nothing when the text of the row names no member of WeaponClassify. RecomIsEmpty and
// NowLevelNeedClassify both build on that.
std::optional<WeaponClassify> WantedClass(const MissionEntity& mission) {
    return MemberOf<WeaponClassify>(mission.recomWeapon);
}

bool IsHealthEnough(const MissionEntity& mission) {
    return mission.equipHealth <= static_cast<float>(EquipmentManager::Instance()->GetHPShow());
}

// The tier goes in first and then one flag for each entry of StatsAsked, in its order. Callers go
// by position, so a new stat or another order there shifts the meaning of the flags. A damage of
// 50 against a demand of 50 gives true.
Flags Contrast(bool isTierAllowed, const WeaponProperty& has, const MissionEntity& asks) {
    Flags flags{isTierAllowed};
    for (const StatAsked& stat : StatsAsked)
        flags.push_back(has.*stat.value >= asks.*stat.amount);
    return flags;
}

/// With the exemptions of that weapon, and the gear behind them. One that the mission hands out is right for
/// it.
Flags ContrastToFight(const WeaponData& weapon, bool isTierAllowed, const WeaponProperty& has,
                      const MissionEntity& asks) {
    // Exemptions match the flags by position, so exempt[0] lifts the tier and the rest lift the
    // stats; there must not be more of them than flags. With flags {false, true, false, ...} and
    // only exempt[0] set, the tier becomes true and the third flag stays false.
    Flags flags = Contrast(isTierAllowed, has, asks);
    const std::array exempt = WeaponManager::GetFreeCheck(*weapon.weaponEntity);
    const bool isHandedOut = !WeaponTrials::HandedOutIn(asks).empty();
    for (std::size_t i = 0; i < exempt.size(); ++i)
        flags[i] = flags[i] || exempt[i] || isHandedOut;
    // Added after the loop, so that neither an exemption nor a weapon that is handed out can lift
    // the demand on health.
    flags.push_back(IsHealthEnough(asks));
    return flags;
}

std::string Versus(const char* stat, float has, float asks) {
    std::ostringstream line;
    line << stat << has << ' ' << asks;
    return line.str();
}

} // namespace

Flags MissionsManager::ContrastWeaponAndChapterData(int chapter, int level) const {
    return ContrastWeaponAndChapterData(DemandsOf(chapter, level));
}

Flags MissionsManager::ContrastWeaponAndChapterData(const MissionEntity& mission) const {
    // The pointer has to stay in this local, because `has` below refers into the weapon.
    const WeaponManager::Weapon weapon = WeaponTrials::ToFight(mission);
    const WeaponProperty& has = weapon->weaponProperty;
    const int tier = weapon->GetLevel();
    DebugUtil::Log("基础：等级" + std::to_string(tier) + " " + std::to_string(MissionId(mission.id).chapter) +
                   Versus("伤害", has.damage, mission.damage) + Versus("范围", has.range, mission.range) +
                   Versus("倍镜", has.zoomLevels, mission.maxZoom) +
                   Versus("弹夹", has.clipSize, mission.clipSize));
    // A weapon of tier 3 is allowed once chapter 3 is open.
    return ContrastToFight(*weapon, GetPassMaxChapter() >= tier, has, mission);
}

Flags MissionsManager::ContrastWeaponMaxAndChapterData(int chapter, int level) const {
    return ContrastWeaponMaxAndChapterData(DemandsOf(chapter, level));
}

Flags MissionsManager::ContrastWeaponMaxAndChapterData(const MissionEntity& mission) const {
    const WeaponManager::Weapon weapon = WeaponTrials::ToFight(mission);
    // Builds the same weapon anew at the top level and keeps its stats by value, since the
    // temporary is gone after this statement. The player's own weapon is not touched.
    const WeaponProperty best = WeaponData(*weapon->weaponEntity, WeaponManager::MAX_LEVEL).weaponProperty;
    DebugUtil::Log(Versus("最大： 伤害", best.damage, mission.damage) +
                   Versus("范围", best.range, mission.range) +
                   Versus("弹夹", best.clipSize, mission.clipSize));
    // Only the stats are those of the top level; tier and exemptions come from the weapon as it
    // is.
    return ContrastToFight(*weapon, GetPassMaxChapter() >= weapon->GetLevel(), best, mission);
}

Flags MissionsManager::ContrastNewWeaponAndChapterData(int chapter, int level, Id weapon) const {
    const WeaponManager::Weapon data = WeaponManager::Instance()->GetWeaponData(weapon);
    // Tier and four stats, as many as Contrast gives, so that callers can read both answers by the
    // same positions.
    if (!data)
        return {false, false, false, false, false};
    return Contrast(GetPassMaxChapter() >= data->GetLevel(), data->weaponProperty, DemandsOf(chapter, level));
}

bool MissionsManager::CheckWeaponAccordLevel(Id weapon, Id mission) const {
    const MissionId id(mission);
    const Flags flags = ContrastNewWeaponAndChapterData(id.chapter, id.level, weapon);
    // Skips the tier in front and looks for a stat that falls short. The list has at least the
    // tier in it, so begin() + 1 is a valid place to start.
    return std::find(flags.begin() + 1, flags.end(), false) == flags.end();
}

bool MissionsManager::CheckWeaponAccordNextLevel(Id weapon) const {
    const MissionId last(UPlayerUtils::GetString(ConstsHelper::MAX_UNLOCKLEVEL_KEY, "Main_01_01"));
    // After the last level of a chapter comes the first of the next: from 2-3 it goes to 2-4, and
    // from the last of chapter 2 to 3-1. Where that level has no row, DemandsOf asks for nothing,
    // and a weapon that exists passes.
    return CheckWeaponAccordLevel(weapon, last.level >= LevelsOfChapter
                                              ? MissionId::OfStory(last.chapter + 1, 1)
                                              : MissionId::OfStory(last.chapter, last.level + 1));
}

WeaponClassify MissionsManager::NowLevelNeedClassify(int chapter, int level) {
    return NowLevelNeedClassify(DemandsOf(chapter, level));
}

WeaponClassify MissionsManager::NowLevelNeedClassify(const MissionEntity& mission) {
    // value_or works out its argument first, so the weapon for the fight is looked up even when
    // the row names a class.
    return WantedClass(mission).value_or(
        WeaponManager::GetWeaponClassify(WeaponTrials::ToFight(mission)->id));
}

bool MissionsManager::NeedChangeWeapon(int chapter, int level) {
    const MissionEntity& mission = DemandsOf(chapter, level);
    // Where the row names no class, both sides are the class of the same weapon.
    return !ServesAs(WeaponManager::GetWeaponClassify(WeaponTrials::ToFight(mission)->id),
                     NowLevelNeedClassify(mission));
}

bool MissionsManager::NeedCheckEquipment(int chapter, int level) {
    return !IsHealthEnough(DemandsOf(chapter, level));
}

bool MissionsManager::RecomIsEmpty(int chapter, int level) { return !WantedClass(DemandsOf(chapter, level)); }
