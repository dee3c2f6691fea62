#pragma once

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

/// Beside the story one thing opens after the other, each after this level of the first chapter. The candy
/// shop is shut while there is no candy to be had.
enum class Door {
    Upgrades = 4,
    Gear = 6,
    Events = 7,
    OddJobs = 8,
    CandyShop = 9,
    Pass = 10,
    Gamble = 11,
    ExtraMissions = 12,
    Jackpot = 13,
    Runs = 14
};
bool IsOpen(Door door);

/// One of the missions that hang on a level, one after the other.
struct SideTask {
    const MissionEntity* mission;
    bool isOpen, wasShown; ///< it can be chosen once its opening was shown
};
std::vector<SideTask> SideTasksOf(const MissionEntity& level);
const MissionEntity* OddJobOf(int chapter); ///< null before odd jobs are open

bool HasGift(const MissionEntity& level);  ///< still, whether the level is passed or not
void TakeGift(const MissionEntity& level); ///< of a passed level, once; shows the window of rewards
bool HasWheel(const MissionEntity& level); ///< as HasGift
const MissionEntity* FirstWheel();         ///< on a passed level; null when there is none
/// After the story level that was just won, as the map chose it, the next one brings a spin.
bool IsSpinNext(const MissionEntity& won);

int EnergyFor(const MissionEntity& mission);
bool IsRatingDue();

} // namespace Campaign
