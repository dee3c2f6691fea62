#pragma once

#include <string_view>
#include <vector>

struct MissionEntity;

/// The rules of the map: what is open, what lies ready on a level, and what a start costs.
namespace Campaign {

/// Of a level of the story: the one before it is passed, or it is the first of an open chapter.
bool IsOpen(int chapter, int level);
bool IsPassed(const MissionEntity& level);
int OpenChapters();
/// The level after the one won last. Where that leads nowhere, the first that is not passed.
const MissionEntity& NextLevel();
/// The first of an open chapter that is not passed, or its last.
const MissionEntity& NextLevelOf(int chapter);

/// Beside the story one thing opens after the other, each after this level, counted through all chapters. The
/// candy shop is shut while there is no candy to be had.
enum class Door {
    Weapons = 3, ///< until then everybody plays with the same rifle
    Upgrades = 4,
    Gear = 6,
    Events = 7,
    OddJobs = 8,
    CandyShop = 9,
    Pass = 10,
    Gamble = 11,
    ExtraMissions = 12,
    Jackpot = 13,
    Runs = 14,
    PhotoJobs = 31, ///< and the candy yard
    Duels = 32
};
bool IsOpen(Door door);
inline constexpr std::string_view FirstRifle = "101"; ///< that the player buys with a gift, when he may

/// One of the missions that hang on a level, one after the other.
struct SideTask {
    const MissionEntity* mission;
    bool isOpen, wasShown; ///< it can be chosen once its opening was shown
};
std::vector<SideTask> SideTasksOf(const MissionEntity& level);
const MissionEntity* OddJobOf(int chapter); ///< null before odd jobs are open

bool HasGift(const MissionEntity& level);  ///< still, whether the level is passed or not
void TakeGift(const MissionEntity& level); ///< of a passed level, once; shows the window of rewards. Energy
                                           ///< and tickets stay there while they would not fit
int FullEnergy();
int LackingEnergy(); ///< what a gift of full energy would bring now
/// Whether a gift can be taken on one of these sheets.
bool HasGiftToTake(int firstChapter, int lastChapter);
/// The level on which this weapon lies, to be taken; or null.
const MissionEntity* LevelThatGives(const std::string& weapon);
bool HasWheel(const MissionEntity& level); ///< as HasGift
const MissionEntity* FirstWheel(); ///< on a passed level, rather with a free turn; null when there is none
/// The level whose wheel waits for its free turn after the story level that was played last: the next one, or
/// that one itself when there was no time before. Null when there is none.
const MissionEntity* WheelDue();
/// A task of the pass, of the day or of the week, is done and not collected.
bool HasTaskToCollect();
inline constexpr const char* PassTip = "tip041"; ///< tells what the pass is

int EnergyFor(const MissionEntity& mission); ///< the first three levels cost none, however often
bool IsRatingDue();

} // namespace Campaign
