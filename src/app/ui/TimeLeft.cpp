/*
 * Splits a length of time into whole units and puts them into a translated text.
 */
#include "app/ui/TimeLeft.h"

#include "app/ui/Texts.h"
#include "core/TimeMgr.h"

// 135 minutes give 2 and 15, 60 give 1 and 0.
std::string SayMinutes(int minutes) {
    return minutes < 60
               ? Texts::Say("work_minutes", {std::to_string(minutes)})
               : Texts::Say("work_hours", {std::to_string(minutes / 60), std::to_string(minutes % 60)});
}

std::string SayTimeLeft(std::string_view textId, Date end) {
    // In whole seconds: 90,061 left give 1, 1, 1 and 1.
    const std::int64_t left =
        std::max<std::int64_t>(0, (end.ticks - TimeMgr::Instance()->NowTime().ticks) / Date::PerSecond);
    return Texts::Say(textId, {std::to_string(left / 86'400), std::to_string(left / 3600 % 24),
                               std::to_string(left / 60 % 60), std::to_string(left % 60)});
}
