#pragma once

#include "core/Types.h"

#include <string>
#include <vector>

struct MissionEntity;

/// A part's next level, offered outside the upgrade screen.
namespace PartOffers {

// Each of these three answers whether its window came.
/// The part's next level for less, where it has a price in diamonds or coins.
bool ShowUpDiscountWindow(ComponentCategory part);
/// After a loss between 1-8 and 1-14: a level of the rifle's clip as a gift, when it can take one.
bool ShowFreeUpClipTip();
/// One of the parts for a film. After a loss in which it came there is a break of one loss.
bool PopUp(const std::vector<ComponentCategory>& parts);
const MissionEntity* PlayedLevel(); ///< null in a mode without rows, and for a row without a number

std::string IconOf(ComponentCategory part);   ///< as on a rifle; not of `none`
std::string TextIdOf(ComponentCategory part); ///< its name

} // namespace PartOffers
