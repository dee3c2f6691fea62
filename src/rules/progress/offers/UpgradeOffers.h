#pragma once

#include "core/Types.h"

#include <vector>

struct MissionEntity;

/// Levels for parts of the weapon in hand that are offered after a mission: one a day for nothing, then for a
/// film each, until three parts of that weapon were raised on that day.
namespace UpgradeOffers {

using Parts = std::vector<ComponentCategory>;

bool IsFree(); ///< the next one
bool CanGrow(ComponentCategory part);
bool IsMaxLevel();                ///< none of the five parts can be offered
int CheckCurWeaponUpgradeTimes(); ///< today

/// After a win, drawn anew at every call: the free one, or up to three. The clip comes first.
Parts Draw();
void Give(ComponentCategory part); ///< its next level, and counts it for today: both last together
void Take(ComponentCategory part); ///< the same, and the free one is gone

/// After a loss: the parts that help with what the mission asks for. None when it is fought with a lent
/// weapon.
Parts GetUpPartList(const MissionEntity& mission);

/// Whether a window of its own may offer parts for a film now.
bool MayPopUp();
bool IsFilmReady();

} // namespace UpgradeOffers
