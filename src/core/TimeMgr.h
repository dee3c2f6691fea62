#pragma once

#include "core/TSingleton.h"

/// The game's clock. It follows the server's date once that has come, and the machine's until then; from
/// where it was set it moves on with real time. Each setting raises GotServerTime.
class TimeMgr : public TSingleton<TimeMgr> {
public:
    bool useLocalTime = false;       ///< never take the server's
    std::int64_t timeLongEditor = 0; ///< seconds since 1970 that a developer wants to read
    std::string timeStrEditor;       ///< the same as a local date

    Date NowTime() const;
    Date Today() const { return ServerTime.Midnight(); } ///< see Daily.h
    /// The end of something that lasts so many seconds: never further off than that. The player's clock may
    /// have been ahead when it began.
    Date NextDue(Date stored, double period) const;

    /// Whether the days differ, with `date1` being now.
    static bool ContrastTwoDateTime(Date date1, Date date2) { return !CheckSameDate(date1, date2); }
    /// No part of `date1` is smaller, each looked at alone.
    static bool CheckTwoTime(Date date1, Date date2);
    static bool CheckSameDate(Date date1, Date date2);
    /// From the Monday of `baseTime`'s week, at its time of day, to a second before the Monday after. False
    /// whenever the months differ.
    static bool InSameWeek(Date baseTime, Date targetTime);

    struct DaysAndHours {
        int days, hours;
    };
    struct HoursAndMinutes {
        int hours, minutes;
    };
    double UntilMidnight() const; ///< seconds
    /// The same.
    DaysAndHours GetNowLastTime() const;
    HoursAndMinutes GetNowLastTimeMinute() const;

    bool AgentLoopOpen() const; ///< Sunday, Tuesday, Thursday and Saturday
    std::string TodayDate();    ///< what was written last, empty at first
    void SetTodayDate(std::string_view date);

    static void SetTimeScale(float value); ///< of the whole game: 1 normal, 0 stands still

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    void SetNowTime(Date date);
    void TakeLocalTime(std::string_view reason);
    void TakeServerTime();
    void GotPackageListData();

    Date ServerTime;             ///< of the last setting
    double StartUpDelayTime = 0; ///< real seconds at the last setting
    bool isServerTime = false;   ///< it was set, no matter from where
    float requestInterval = 60;  ///< game seconds until the server is asked again
    std::optional<std::string> todayDate;
};
