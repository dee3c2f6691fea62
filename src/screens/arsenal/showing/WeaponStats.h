#pragma once

#include "engine/ui/Ui.h"
#include "rules/arsenal/WeaponData.h"
#include "rules/economy/RewardList.h"

/// With seven significant digits at most, so that 2.5 less 0.1 reads "2.4".
std::string StatText(float number);

/// One of the five values of a weapon that windows show.
struct WeaponStat {
    const char *name, *textId, *unit;
    float cap; ///< where its bar ends
    float WeaponProperty::*value;
    float WeaponEntity::*base;

    static const std::array<WeaponStat, 5> All;                       ///< damage, range, zoom, clip, reload
    static std::vector<WeaponStat> ShownOf(const WeaponData& weapon); ///< no zoom where there is no scope

    bool IsLessBetter() const { return value == &WeaponProperty::reloadTime; }
    float Of(const WeaponData& weapon) const { return weapon.weaponProperty.*value; }
    float BestOf(const WeaponData& weapon) const; ///< with all parts at their top
    bool IsChangedBy(const WeaponProperty& gain) const;
    float Share(float amount) const {
        return IsLessBetter() ? 1 - amount / cap : amount / cap;
    } ///< of its bar
};

/// In words, for windows that sell a weapon without its page: what it does as it is, and for how many coins
/// the library has it.
std::string SayFigures(const WeaponData& weapon);
/// The same of the weapon among these goods, with what it is for. Empty when there is none.
std::string SayFacts(const RewardList& goods);

/// UI/StatBar: the name of a stat, its numbers, and a bar with a second one behind it.
struct StatBar : ui::View {
    Ref<ui::Text> text_desc, text_title;
    Ref<ui::Picture> bar, bar1;
    const FieldList& Fields() const;

    void Show(const WeaponStat& stat, float now, float ahead, const std::string& numbers) const;
};
