#include "core/TimeMgr.h"

#include "core/DebugUtil.h"
#include "core/HouseNews.h"
#include "engine/base/DateText.h"
#include "host/UPlayerUtils.h"
#include "host/USDKUtils.h"

namespace {
constexpr std::string_view todayKey = "TodayDate";
}

FIELDS(TimeMgr, useLocalTime, timeLongEditor, timeStrEditor)

void TimeMgr::OnCreated() {
    Log::Information("Time Mgr Awake");
    ServerTime = GetWorld().clock.date;
}

void TimeMgr::OnFirstFrame() {
    Listen(USDKUtils::UListeners::OnGotPackageListData, &TimeMgr::GotPackageListData);
}

void TimeMgr::OnFrame() {
    if (isServerTime)
        return;
    if (!USDKUtils::UCommon::IsHaveInternet())
        return TakeLocalTime("No Internet,Use local time.");
    requestInterval -= GetWorld().clock.delta;
    if (requestInterval > 0)
        return;
    requestInterval = 10;
    UZarvell::getPackageListData(
        [](const std::string& reply) { DebugUtil::Log("getPackageListData:" + reply); });
}

void TimeMgr::GotPackageListData() {
    Log::Information("获取服务器数据回调");
    if (useLocalTime)
        return TakeLocalTime("Use local time.");
    const bool hasInternet = USDKUtils::UCommon::IsHaveInternet();
    Log::Information(std::string("Is have internet:") + (hasInternet ? "True" : "False"));
    if (hasInternet)
        TakeServerTime();
}

/// A text that cannot be read leaves a clock that was set as it is.
void TimeMgr::TakeServerTime() {
    const std::string text = USDKUtils::UServerData::GetServerParamS("datetimes", "null");
    Log::Information("timeStr:" + text);
    if (text == "null")
        return TakeLocalTime("timeStr null.");
    if (const std::optional<Date> date = ReadDate(text)) {
        SetNowTime(*date);
        EngineNotifications::RaiseGotServerTime();
        return;
    }
    Log::Error("the server's date cannot be read: " + text);
    if (!isServerTime)
        TakeLocalTime("Use local time.");
}

void TimeMgr::TakeLocalTime(std::string_view reason) {
    SetNowTime(GetWorld().clock.date);
    Log::Information(reason);
    EngineNotifications::RaiseGotServerTime();
}

void TimeMgr::SetNowTime(Date date) {
    ServerTime = date;
    StartUpDelayTime = GetWorld().clock.realNow;
    isServerTime = true;
}

Date TimeMgr::NowTime() const { return ServerTime.AddSeconds(GetWorld().clock.realNow - StartUpDelayTime); }

Date TimeMgr::NextDue(Date stored, double period) const {
    return std::min(stored, NowTime().AddSeconds(period));
}

bool TimeMgr::CheckTwoTime(Date date1, Date date2) {
    const Date::Parts first = date1.Split(), second = date2.Split();
    return first.year >= second.year && first.month >= second.month && first.day >= second.day;
}

bool TimeMgr::CheckSameDate(Date date1, Date date2) { return date1.Midnight() == date2.Midnight(); }

bool TimeMgr::InSameWeek(Date baseTime, Date targetTime) {
    const Date::Parts base = baseTime.Split(), target = targetTime.Split();
    if (base.year != target.year || base.month != target.month)
        return false;
    const Date monday = baseTime.AddDays(-((baseTime.DayOfWeek() + 6) % 7));
    return monday <= targetTime && targetTime <= monday.AddDays(7).AddSeconds(-1);
}

double TimeMgr::UntilMidnight() const {
    const Date now = NowTime();
    return now.Midnight().AddDays(1).SecondsSince(now);
}

TimeMgr::DaysAndHours TimeMgr::GetNowLastTime() const {
    const int hours = static_cast<int>(UntilMidnight() / 3600);
    return {hours / 24, hours % 24};
}

TimeMgr::HoursAndMinutes TimeMgr::GetNowLastTimeMinute() const {
    const int minutes = static_cast<int>(UntilMidnight() / 60);
    return {minutes / 60 % 24, minutes % 60};
}

bool TimeMgr::AgentLoopOpen() const { return NowTime().DayOfWeek() % 2 == 0; }

std::string TimeMgr::TodayDate() {
    if (!todayDate)
        todayDate = UPlayerUtils::GetString(todayKey);
    return *todayDate;
}

void TimeMgr::SetTodayDate(std::string_view date) {
    todayDate = date;
    UPlayerUtils::Save(todayKey, date);
}

void TimeMgr::SetTimeScale(float value) { World::Current().clock.scale = value; }
