#pragma once

#include "core/Types.h"

#include <string>
#include <vector>

struct MissionEntity;

/// A part's next level, offered outside the upgrade screen.
namespace PartOffers {

/// After a loss between 1-8 and 1-14: a level of the rifle's clip as a gift. Nothing when it cannot take one.
void ShowFreeUpClipTip();
void ShowUpDiscountWindow(ComponentCategory part);
void PopUp(
    const std::vector<ComponentCategory>& parts); ///< one of them for a film, if that may be offered now
const MissionEntity* PlayedLevel(); ///< null in a mode without rows, and for a row without a number

std::string IconOf(ComponentCategory part);   ///< as on a rifle; not of `none`
std::string TextIdOf(ComponentCategory part); ///< its name

} // namespace PartOffers
