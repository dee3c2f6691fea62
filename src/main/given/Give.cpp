/*
 * Turns short English phrases into calls on the game's managers. Give splits the text into phrases
 * and each phrase into words; Follow looks for the pattern that fits and passes the words in its
 * open places to the function beside it. Those functions check their input with Require, whose
 * std::invalid_argument Give catches and throws again with the phrase in front. Phrases take
 * effect one by one, so those before a failing one remain done.
 */
#include "main/given/Give.h"

#include "app/GameManager.h"
#include "core/HouseNews.h"
#include "core/MissionId.h"
#include "core/settings/ConstsHelper.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/Numbers.h"
#include "engine/base/Words.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/Fit.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/progress/MissionsManager.h"
#include "rules/racing/RacingMgr.h"

namespace given {
namespace {

using Words = std::vector<std::string>;

void Require(bool holds, const char* otherwise) {
    if (!holds)
        throw std::invalid_argument(otherwise);
}

// Reads a count of zero or more.
int Number(std::string_view word) {
    const std::optional<int> number = ReadNumber<int>(word);
    // An empty optional compares as less than any number, so this one test turns away both words
    // that are no number and negative ones.
    Require(number >= 0, "expected a number");
    return *number;
}

// --- Progress

void Pass(const std::string& id) {
    // Races are kept by a manager of their own, so their ids are sorted out before the story's
    // table is asked.
    if (ConfigManager::Instance()->GetRacingEntity(id))
        return RacingMgr::Instance()->RegisterPass(id);
    Require(ConfigManager::Instance()->GetMissionEntity(id), "there is no such mission");
    // This has to be asked before RegisterMainPass, which changes the answer. A mission passed
    // earlier leaves the task's count alone.
    if (!MissionsManager::Instance()->CheckMissionPass(id))
        TaskMgr::Instance()->RegisterTask(TaskType::MainProgress, -1); // it was not won today
    MissionsManager::Instance()->RegisterMainPass(id);
    Preferences::Current().SetInt(ConstsHelper::TIP_UNLOCKCHAPTER_KEY, 0); // and he knows his chapters
}

// Passes the story's levels in order up to and including the given one, leaving out those already
// passed.
void PassUpTo(const std::string& place) {
    const Words numbers = GameUtil::ToListString(place, '-');
    Require(numbers.size() == 2, "expected a level such as 1-14");
    const int lastChapter = Number(numbers[0]), lastLevel = Number(numbers[1]);
    const int levels = MissionsManager::LevelsOfChapter;
    // Checked before the loop, so a level that does not exist passes none of those before it.
    Require(lastLevel <= levels && ConfigManager::Instance()->GetMissionEntity(lastChapter, lastLevel),
            "the story has no such level");
    // Earlier chapters are walked to their last level and the last one only to lastLevel: "2-3"
    // passes all of chapter 1, then 2-1, 2-2 and 2-3.
    for (int chapter = 1; chapter <= lastChapter; ++chapter)
        for (int level = 1; level <= (chapter < lastChapter ? levels : lastLevel); ++level)
            if (const std::string id = MissionId::OfStory(chapter, level);
                !MissionsManager::Instance()->CheckMissionPass(id))
                Pass(id);
}

// --- Items

void SetCount(std::optional<ItemType> type, std::string_view count) {
    // The type is empty when the word names no ItemType; testing it first keeps it from being read
    // then.
    Require(type && ItemManager::Instance()->GetItem(*type) >= 0, "there is no such item");
    ItemManager::Instance()->SetItem(*type, Number(count));
}

void Reward(const std::string& code) {
    Require(ItemManager::AnalysisCode(code).has_value(), "expected a reward such as Item_Coin_500");
    ItemManager::Instance()->AddAllReward(code);
}

// --- Weapons

WeaponManager& Own(const std::string& weapon) {
    // Unlocks the weapon only if it is still locked, so repeating the phrase does no harm, and
    // returns the manager for the caller's next step.
    WeaponManager& weapons = *WeaponManager::Instance();
    Require(weapons.CheckWeaponExsist(weapon), "there is no such weapon");
    if (!weapons.CheckWeaponUnlock(weapon))
        weapons.UnlockWeapon(weapon);
    return weapons;
}

/// The next level of the part that adds to that stat; false when none does.
bool Raise(WeaponData& weapon, float WeaponProperty::*stat) {
    using enum ComponentCategory;
    // Takes the first part whose next level adds to the stat and raises it by one level. Once that
    // part has no more to add, later calls move on to the next in this list.
    for (const ComponentCategory part : {scope, clip, ammo, muzzle, body})
        if (const std::optional<WeaponProperty> next = weapon.GetNextLevelData(part);
            next && *next.*stat > 0) {
            weapon.Upgrade(part);
            return true;
        }
    return false;
}

/// Whether such a weapon, with its best parts, reaches all that is asked.
bool CanMeet(const WeaponEntity& weapon, const MissionEntity& asks) {
    // A weapon built for the comparison alone, with its parts at the highest level, so the
    // player's own weapons are untouched.
    const WeaponData best(weapon, ComponentData::MAX_LEVEL);
    return ServesAs(WeaponManager::GetWeaponClassify(weapon.id),
                    MemberOf<WeaponClassify>(asks.recomWeapon).value_or(WeaponClassify::Sniper)) &&
           std::ranges::all_of(StatsAsked, [&](const StatAsked& stat) {
               // A demand for zoom is waived for a weapon that has no scope.
               return best.weaponProperty.*stat.value >= asks.*stat.amount ||
                      (stat.demand == Demand::Zoom && !best.HasScope());
           });
}

/// The first weapon of the kind that the mission recommends whose parts can meet it, with as few of them as
/// do.
void Meet(const std::string& id) {
    const ConfigManager& tables = *ConfigManager::Instance();
    const MissionEntity* asks = tables.GetMissionEntity(id);
    Require(asks, "there is no such mission");
    // Chapters are searched from the first upwards, so a weapon of an early chapter is preferred
    // to a later one that would do as well.
    for (int chapter = 1; chapter <= MissionId(id).chapter; ++chapter)
        for (const WeaponEntity* row : tables.GetWeaponEntitiesByLevel(chapter))
            if (CanMeet(*row, *asks)) {
                WeaponManager& weapons = Own(row->id);
                // Must come before GetCurWeaponData, which would otherwise return the weapon held
                // until now.
                weapons.SelectWeapon(row->id);
                WeaponData& weapon = *weapons.GetCurWeaponData();
                // Each stat is raised only until it suffices: from 40, with 55 asked and 10 gained
                // a level, two levels give 60. Raise returning false also ends the loop, for a
                // stat that no part can improve.
                for (const auto& [demand, stat, amount] : StatsAsked)
                    while (weapon.weaponProperty.*stat < asks->*amount && Raise(weapon, stat))
                        ;
                return;
            }
    Require(false, "no weapon meets that mission");
}

// --- Gear

EquipmentManager& OwnGear(const std::string& piece) {
    EquipmentManager& gear = *EquipmentManager::Instance();
    Require(gear.CheckEquipExsist(piece), "there is no such piece of gear");
    if (!gear.CheckEquipmentIsUnlock(piece))
        gear.UnlockEquipment(piece);
    return gear;
}

void WearGear(const std::string& pieces) {
    // Pieces are unlocked and put on from left to right; an unknown one throws with those before
    // it already worn.
    for (const std::string& piece : GameUtil::ToListString(pieces, '+'))
        OwnGear(piece).SetChange(piece);
}

// --- Settings

void Speak(const std::string& code) {
    const std::optional<std::string> language = GameManager::LanguageNamed(code);
    Require(language.has_value(), "the game does not speak it");
    GameManager::Instance()->SetLanguage(*language);
    // Raised after the language is set, so listeners that ask for it get the new one.
    EngineNotifications::RaiseOnLanageChange();
}

// Ties a pattern to the function that carries it out. A plain function pointer is enough because
// the lambdas capture nothing, and it lets the table be constexpr.
struct Phrase {
    std::string_view pattern; ///< a word in angle brackets stands for any, and is handed to `give`
    void (*give)(const Words& said);
};

/// In the order of the alphabet.
constexpr Phrase Phrases[]{
    {"<count> coins", [](const Words& said) { SetCount(ItemType::Coin, said[0]); }},
    {"<count> diamonds", [](const Words& said) { SetCount(ItemType::Diamond, said[0]); }},
    {"<count> energy", [](const Words& said) { SetCount(ItemType::Power, said[0]); }},
    {"<count> of <item>", [](const Words& said) { SetCount(MemberOf<ItemType>(said[1]), said[0]); }},
    {"<count> stars", [](const Words& said) { PermitManager::Instance()->SetPoint(Number(said[0])); }},
    {"got <reward>", [](const Words& said) { Reward(said[0]); }},
    {"holds weapon <id>", [](const Words& said) { Own(said[0]).SelectWeapon(said[0]); }},
    {"meets <mission>", [](const Words& said) { Meet(said[0]); }},
    {"owns gear <id>", [](const Words& said) { OwnGear(said[0]); }},
    {"owns weapon <id>", [](const Words& said) { Own(said[0]); }},
    {"passed <mission>", [](const Words& said) { Pass(said[0]); }},
    {"passed up to <chapter-level>", [](const Words& said) { PassUpTo(said[0]); }},
    {"perfected weapon <id>", [](const Words& said) { Own(said[0]).UpgradeMaxlevel(said[0]); }},
    {"speaks <language>", [](const Words& said) { Speak(said[0]); }},
    {"watched <count> films",
     [](const Words& said) { TaskMgr::Instance()->RegisterTask(TaskType::WatchAd, Number(said[0])); }},
    {"wears <id+id>", [](const Words& said) { WearGear(said[0]); }},
};

/// What stands in the open places; nothing when the words are of another pattern.
std::optional<Words> Match(const Words& pattern, const Words& words) {
    // Patterns fit word for word, so the lengths must agree. "5000 coins" against "<count> coins"
    // yields the single word "5000".
    if (pattern.size() != words.size())
        return std::nullopt;
    Words said;
    for (std::size_t i = 0; i < words.size(); ++i)
        if (pattern[i].starts_with('<'))
            said.push_back(words[i]);
        else if (pattern[i] != words[i])
            return std::nullopt;
    return said;
}

void Follow(const Words& words) {
    // The first pattern that fits decides, even if its function then throws. "got energy" fits
    // "<count> energy" before "got <reward>", and so fails for want of a number.
    for (const Phrase& phrase : Phrases)
        if (const std::optional<Words> said = Match(WordsOf(phrase.pattern), words))
            return phrase.give(*said);
    throw std::invalid_argument("expected one of\n" + GivenPhrases());
}

} // namespace
} // namespace given

void Give(std::string_view phrases) {
    for (const std::string& phrase : GameUtil::ToListString(phrases))
        try {
            // A phrase without words, as between two commas, is passed over.
            if (const given::Words words = WordsOf(phrase); !words.empty())
                given::Follow(words);
        } catch (const std::invalid_argument& problem) {
            // Cuts the blanks that follow a comma. A phrase that fails has at least one word, so a
            // character other than a space is always found.
            throw std::invalid_argument("'" + phrase.substr(phrase.find_first_not_of(' ')) +
                                        "': " + problem.what());
        }
}

// Built from the same table that Follow searches, so the help in its error message cannot differ
// from what is understood.
std::string GivenPhrases() {
    std::string lines;
    for (const given::Phrase& phrase : given::Phrases)
        lines.append("    ").append(phrase.pattern).append("\n");
    return lines;
}
