/*
 * Gives back energy and tickets over time. GotServerTime leads to FollowClock, which takes up the
 * stored due date; from then on Step adds one item whenever that date has passed and moves it on
 * by an interval. Each new date goes through SetNext, so the one in memory and the one in
 * Preferences stay equal.
 */
#include "rules/economy/RefillTimer.h"

#include "app/ui/Texts.h"
#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "engine/base/DateText.h"
#include "engine/files/Preferences.h"
#include "rules/economy/ItemManager.h"
#include "rules/services/QVSDKManager.h"

namespace {
Date Now() { return TimeMgr::Instance()->NowTime(); }
} // namespace

int RefillTimer::Count() const { return ItemManager::Instance()->GetItem(type_); }

void RefillTimer::SetNext(Date date) {
    next_ = date;
    Preferences::Current().SetText(key_, WriteDate(date));
    Preferences::Current().Flush();
}

void RefillTimer::FollowClock() {
    begun_ = true;
    const std::optional<Date> stored = ReadDate(Preferences::Current().GetText(key_));
    // With no readable date a full interval begins now.
    SetNext(TimeMgr::Instance()->NextDue(stored.value_or(Now().AddSeconds(Interval)), Interval));
}

void RefillTimer::Step() {
    if (!begun_ || IsFull() || Now() <= next_)
        return;
    const Preferences::OneFlush together;
    // Counted from the old date, not from now, so a delay is made up step by step: 1500 seconds
    // late gives three items in three steps if there is room. The date moves first, so a Changed
    // set off by AddItem would have the last word.
    SetNext(next_.AddSeconds(Interval));
    ItemManager::Instance()->AddItem(type_, 1);
}

void RefillTimer::Changed(ItemType type, int count) {
    if (type == type_ && count == most_())
        SetNext(Now().AddSeconds(Interval));
}

std::string RefillTimer::Text() const {
    if (IsFull())
        return Texts::Say("Energy_max");
    const auto seconds = begun_ ? static_cast<int>(std::abs(next_.SecondsSince(Now()))) : 0;
    std::array<char, 8> text{};
    std::snprintf(text.data(), text.size(), "%02d:%02d", seconds / 60 % 60, seconds % 60);
    return text.data();
}

std::string RefillTimer::Text(std::string_view sentence) const {
    return IsFull() ? Text() : Texts::Say(sentence, {Text()});
}

template <class Manager> void RefillManager<Manager>::OnCreated() {
    this->Listen(EngineNotifications::GotServerTime, &RefillManager::GotServerTimeCallback);
    this->Listen(EngineNotifications::ItemChanged, &RefillManager::Changed);
}

// OnCreated is defined in this source file, so both managers must be instantiated here for other
// files to link.
template class RefillManager<PowerManager>;
template class RefillManager<TicketManager>;

// The limit is a function, read anew at each check, so a changed maxPowerVip counts without a new
// timer.
PowerManager::PowerManager()
    : RefillManager(
          {ItemType::Power, "NextGetPowerTime", [] { return QVSDKManager::Instance()->maxPowerVip; }}) {}

TicketManager::TicketManager()
    : RefillManager({ItemType::Ticket, "NextGetTicketTime", [] { return maxNum; }}) {}
