#pragma once

#include "core/Types.h"

#include <string>

/// A part's next level, offered outside the upgrade screen.
namespace PartOffers {

/// After a loss between 1-8 and 1-14: a level of the rifle's clip as a gift. Nothing when it cannot take one.
void ShowFreeUpClipTip();
void ShowUpDiscountWindow(ComponentCategory part);

std::string IconOf(ComponentCategory part);   ///< as on a rifle; not of `none`
std::string TextIdOf(ComponentCategory part); ///< its name

} // namespace PartOffers
