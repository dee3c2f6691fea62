#include "host/desk/Calendar.h"

#include "engine/base/DateText.h"
#include "engine/files/Preferences.h"

#include <algorithm>

namespace desk {
namespace {

constexpr const char* StartKeys[] = {"StartBeforeLast", "LastStart"};
constexpr std::int64_t UsualAbsence = 2 * Date::PerDay;

std::int64_t Between(Date one, Date other) { return std::abs(one.ticks - other.ticks); }

} // namespace

Date Calendar::Lasting(Date now) {
    Preferences& store = Preferences::Current();
    if (!begin_) {
        begin_ = now;
        for (const char* key : StartKeys)
            starts_.push_back(ReadDate(store.GetText(key)).value_or(now));
        store.SetText(StartKeys[0], WriteDate(starts_.back()));
    }
    if (noted_.Midnight() != now.Midnight()) {
        noted_ = now;
        store.SetText(StartKeys[1], WriteDate(now));
        store.Flush();
    }
    std::array dates{starts_[0], starts_[1], *begin_};
    std::ranges::sort(dates);
    const bool lasts = Between(*begin_, dates[1]) <= UsualAbsence || Between(now, *begin_) >= Date::PerDay;
    return lasts ? now : dates[1];
}

} // namespace desk
