#pragma once

#include "engine/ui/Ui.h"

/// The seven gifts side by side, for both windows that show them: UI/SignInWeek.
namespace SignInWeek {

/// Those before the day of the next gift bear a stamp. With `isGiftDue` that day stands out; `withExtra`
/// shows the count of a code's second piece.
void Show(ui::Group& week, bool isGiftDue, bool withExtra = false);
void Stamp(ui::Group& week, int day, bool isStamped);

} // namespace SignInWeek
