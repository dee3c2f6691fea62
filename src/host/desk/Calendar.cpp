/*
 * Decides which date to believe by comparing this start with the two before it, which are kept in
 * the preferences. The first call takes over the stored starts; later ones note each new day and
 * judge again.
 */
#include "host/desk/Calendar.h"

#include "engine/base/DateText.h"
#include "engine/files/Preferences.h"

#include <algorithm>

namespace desk {
namespace {

constexpr const char* StartKeys[] = {"StartBeforeLast", "LastStart"};
constexpr int UsualAbsence = 15, UsualReturn = 2; ///< days; nobody comes back before he has left

// With 20 March, noon, as `before`, it accepts 18 March, noon, to the end of 4 April.
bool IsUsual(Date start, Date before) {
    return before.AddDays(-UsualReturn) <= start &&
           start.Midnight() <= before.Midnight().AddDays(UsualAbsence);
}

} // namespace

Date Calendar::Lasting(Date now) {
    Preferences& store = Preferences::Current();
    if (!begin_) {
        begin_ = now;
        for (const char* key : StartKeys)
            starts_.push_back(ReadDate(store.GetText(key)).value_or(now));
        // The last start moves down before its own entry is overwritten below.
        store.SetText(StartKeys[0], WriteDate(starts_.back()));
    }
    if (noted_.Midnight() != now.Midnight()) {
        noted_ = now;
        store.SetText(StartKeys[1], WriteDate(now));
        store.Flush();
    }
    std::array dates{starts_[0], starts_[1], *begin_};
    // The middle of three dates outvotes one wrong clock: days 10, 11 and 400 give 11.
    std::ranges::sort(dates);
    const bool lasts = IsUsual(*begin_, dates[1]) || std::abs(now.ticks - begin_->ticks) >= Date::PerDay;
    return lasts ? now : dates[1];
}

} // namespace desk
