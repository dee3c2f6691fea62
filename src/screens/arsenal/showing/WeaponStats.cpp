/*
 * Turns the properties of a weapon into words and bars. WeaponStat::All is the table behind it:
 * each entry ties a text, a unit and a cap to two member pointers, one into the current properties
 * and one into the data row, so the same functions serve all the stats. SayFigures and SayFacts
 * build text for windows that sell, and StatBar draws one stat as two shares of its cap.
 */
#include "screens/arsenal/showing/WeaponStats.h"

#include "app/ui/Texts.h"
#include "data/rows/Arsenal.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"

#include <charconv>

FIELDS(StatBar, text_desc, text_title, bar, bar1)

std::string StatText(float number) {
    std::array<char, 24> text{};
    // The string is built from two pointers, so no terminator is needed. Seven digits take 13
    // characters at most, as in -1.234567e-38, and fit into the 24.
    return {text.data(), std::to_chars(text.begin(), text.end(), number, std::chars_format::general, 7).ptr};
}

// The order is that of the display, and WeaponItem takes the first entry as damage. PartAdsWindow
// finds entries by name, so names have to stay unique.
const std::array<WeaponStat, 5> WeaponStat::All{{
    {"damage", "arsenal_damage", "", 1996, &WeaponProperty::damage, &WeaponEntity::damage},
    {"range", "arsenal_range", "ft", 2738, &WeaponProperty::range, &WeaponEntity::range},
    {"zoomLevels", "arsenal_scope", "x", 16, &WeaponProperty::zoomLevels, &WeaponEntity::zoomLevels},
    {"clipSize", "arsenal_clip", "", 11, &WeaponProperty::clipSize, &WeaponEntity::clipSize},
    {"reloadTime", "arsenal_reload", "s", 5.59f, &WeaponProperty::reloadTime, &WeaponEntity::reloadTime},
}};

std::vector<WeaponStat> WeaponStat::ShownOf(const WeaponData& weapon) {
    std::vector<WeaponStat> stats(All.begin(), All.end());
    if (!weapon.HasScope())
        std::erase_if(stats,
                      [](const WeaponStat& stat) { return stat.value == &WeaponProperty::zoomLevels; });
    return stats;
}

float WeaponStat::BestOf(const WeaponData& weapon) const {
    // Starts from the base value in the data row, not from the current property that Of reads,
    // which would bring in the present state of the parts.
    return weapon.weaponEntity->*base + weapon.GetWeaponMaxAttributeByComponentCategory().*value;
}

bool WeaponStat::IsChangedBy(const WeaponProperty& gain) const {
    // Reload time gets better by falling, so a change of either sign counts for it. The others
    // count only when they grow.
    return IsLessBetter() ? gain.*value != 0 : gain.*value > 0;
}

std::string SayFigures(const WeaponData& weapon) {
    std::string words;
    for (const WeaponStat& stat : WeaponStat::ShownOf(weapon))
        words += (words.empty() ? "" : " · ") + Texts::Say(stat.textId) + " " + StatText(stat.Of(weapon)) +
                 stat.unit;
    // An owned weapon gets 0 coins here and so no line about its price.
    const int coins = weapon.IsUnlock() ? 0 : LibraryPrice(weapon).coin;
    return coins > 0 ? words + "\n" + Texts::Say("weapon_incoins", {std::to_string(coins)}) : words;
}

std::string SayFacts(const RewardList& goods) {
    // Only the first weapon among the goods is described.
    const auto piece = std::ranges::find(goods, GetRewardType::Weapon, &GetRewardItem::getRewardType);
    const WeaponManager::Weapon weapon =
        piece == goods.end() ? nullptr : WeaponManager::Instance()->GetWeaponData(piece->id);
    return weapon ? Texts::Say("weapon_" + weapon->id + "_desc") + "\n" + SayFigures(*weapon) : "";
}

void StatBar::Show(const WeaponStat& stat, float now, float ahead, const std::string& numbers) const {
    text_desc->SetTextId(stat.textId);
    text_title->SetText(numbers);
    // A damage of 998 fills 998 / 1996 = 0.5 of the bar; a reload of 5.59 s gives 1 - 1 = 0, and a
    // shorter one fills more. Values beyond the cap would leave the range from 0 to 1, hence the
    // clamp.
    bar->Apply({ui::Key::Share, std::clamp(stat.Share(now), 0.f, 1.f)});
    bar1->Apply({ui::Key::Share, std::clamp(stat.Share(ahead), 0.f, 1.f)});
}
