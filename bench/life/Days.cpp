#include "core/TimeMgr.h"
#include "engine/base/DateText.h"
#include "life/Diary.h"
#include "life/Possessions.h"
#include "life/Runs.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/draws/LotteryManager.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/liveops/gifts/Mail.h"
#include "rules/liveops/pass/PassReward.h"
#include "rules/liveops/pass/PassTask.h"
#include "rules/liveops/pass/PermitManager.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/liveops/tasks/WeekTaskMgr.h"
#include "rules/pvp/PvpMgr.h"
#include "support/ScriptedPlayer.h"

namespace {

using namespace std::chrono_literals;
using Milestone = LotteryManager::Milestone;

const Date Begin = Date::From({2026, 5, 13, 10}); ///< a Wednesday

/// What he has earned towards something that ends at a date, by his own count.
class Tally {
public:
    void Add(int amount) {
        sum_ += amount;
        best_ = std::max(best_, amount);
    }
    void Begin() { sum_ = best_ = 0; }
    /// He reads when it ends; or nearer, when his clock went back. What comes after that belongs to the next
    /// one.
    void Read(Date end) {
        if (end > Now())
            end_ = end;
    }
    int Sum() { return BeginIfOver(), sum_; }
    int Best() { return BeginIfOver(), best_; }

    static Date Now() { return World::Current().clock.date; }

private:
    void BeginIfOver() {
        if (end_ != Date() && end_ <= Now()) {
            Begin();
            end_ = Date();
        }
    }

    int sum_ = 0, best_ = 0;
    Date end_;
};

/// Comes by at his own hours. Whatever he has earned he finds there the next time, or has it.
class Regular {
public:
    Regular(const std::string& whose, std::uint64_t seed, bool isClockSynchronised)
        : diary_(whose), player_({.save = "passed up to 4-15, 90000 coins, 900 diamonds, owns weapon 110",
                                  .date = WriteDate(Begin),
                                  .seed = seed,
                                  .framesPerSecond = 30,
                                  .isClockSynchronised = isClockSynchronised}) {
        player_.Run(1.5);
        Leave();
    }

    void Come(Date date) {
        player_.RestartAt(WriteDate(date));
        diary_.Did(WriteDate(date));
        Arrive();
    }
    void Stay(std::chrono::seconds time) {
        player_.Skip(time);
        diary_.Did("until " + WriteDate(Tally::Now()));
        Arrive();
    }
    /// With a clock that is wrong. He sees it, and takes nothing.
    void LookIn(const std::string& date) {
        player_.RestartAt(date);
        player_.Run(1.5);
        diary_.Did("a look at " + date);
        Look();
    }

    /// Some tasks, a duel, an endless run and all draws of the jackpot.
    void Play() {
        ++played_;
        const int starsBefore = Stars();
        for (const TaskType type : {TaskType::Kills, TaskType::Headshots, TaskType::MainLine})
            TaskMgr::Instance()->RegisterTask(type, Work);
        kills_.Add(Work);
        stars_.Add(Stars() - starsBefore);
        PvpMgr::UploadScore(Win, PvpMode::Solo, {});
        duels_.Add(Win);
        const int run = 900 - 100 * (played_ % 7);
        AgentMgr::KeepBestScore(run);
        runs_.Add(run);
        LotteryManager& jackpot = *LotteryManager::Instance();
        while (jackpot.DrawsLeft() > 0) {
            jackpot.BeginDraw();
            jackpot.GetReward();
        }
        player_.Run(0.5);
        diary_.Did("plays");
        Look();
    }
    void Collect() {
        for (const SelectTask list : {SelectTask::Day, SelectTask::week})
            for (bool isMore = true; std::exchange(isMore, false);)
                for (const PassTask& task : PassTask::Of(list))
                    isMore = task.Claim() || isMore;
        Take();
        diary_.Did("collects");
        Look();
    }
    void PlayAndCollect() {
        Play();
        Collect();
        Leave();
    }
    /// And remembers what he has, and what lies ready for him.
    void Leave() {
        owned_ = OwnedNow();
        for (const GetRewardItem& item : Ready())
            if (item.getRewardType == GetRewardType::Item)
                owned_[item.id] += item.getCount;
            else
                owned_[NameOf(item)] = std::max(owned_[NameOf(item)], 1);
    }

    int End(Date date) {
        for (int hour = 0; hour < 2; ++hour) // by then it has lasted
            Come(date.AddSeconds(hour * 3600.0));
        CountLetters();
        diary_.ReadLog();
        return diary_.Faults();
    }

private:
    static constexpr int Work = 20, Win = 30;
    static constexpr int LastOfHundred = 100; ///< in duels; whoever has more is among them

    static std::string NameOf(const GetRewardItem& item) {
        return (item.getRewardType == GetRewardType::Weapon ? "weapon " : "gear ") + item.id;
    }

    void Arrive() {
        player_.Run(1.5);
        Take();
        const Possessions now = OwnedNow();
        for (const auto& [name, count] : owned_)
            if (!IsRefilled(name) && Gain(owned_, now, name) < 0)
                diary_.Fault("lost: " + name);
        owned_.clear();
        Look();
    }

    /// What the windows would give him now.
    static RewardList Ready() {
        RewardList all;
        const auto add = [&](const RewardList& more) { all.insert(all.end(), more.begin(), more.end()); };
        for (int row = 0; row <= PermitManager::LastLevel(); ++row)
            for (const PermitType track : {PermitType::Normal, PermitType::Special})
                if (PermitManager::Instance()->CanCollect(row, track))
                    add(PassReward::Of(row, track).rewards);
        const LotteryManager& jackpot = *LotteryManager::Instance();
        if (const ItemSnatch prize = jackpot.GetNineItemSnatch();
            jackpot.CanClaim(Milestone::Nine) && prize.count > 0)
            add({LotteryManager::GetCode(prize)});
        return all;
    }
    /// Of the pass, with those that he only has to collect.
    static int Stars() {
        int stars = PermitManager::Instance()->Point();
        for (const PassTask& task : PassTask::Of(SelectTask::Day))
            stars += task.IsClaimable() ? task.point : 0;
        for (const WeekTaskData& task : WeekTaskMgr::Instance()->GetWeekTaskDatas()->weekTaskDataList)
            for (const TaskStatus& step : task.taskStatusList)
                stars += task.times >= step.target && !step.collectd ? task.point : 0;
        return stars;
    }
    void Take() {
        for (int row = 0; row <= PermitManager::LastLevel(); ++row)
            for (const PermitType track : {PermitType::Normal, PermitType::Special})
                PassReward::Of(row, track).Claim();
        for (const Milestone milestone : {Milestone::Three, Milestone::Six, Milestone::Nine})
            LotteryManager::Instance()->Claim(milestone);
    }

    void Look() {
        const PermitManager& pass = *PermitManager::Instance();
        const Date today = Tally::Now().Midnight(), monday = today.AddDays(-((today.DayOfWeek() + 6) % 7));
        if (std::exchange(monday_, monday) != monday)
            kills_.Begin();
        Expect("stars of the pass", stars_.Sum(), Stars());
        if (pass.EndTime() <= Tally::Now())
            diary_.Fault("the pass has ended, and no other one begun");
        Expect("this season's duels", duels_.Sum(), PvpMgr::GetScore(PvpMode::Solo));
        Expect("this season's best run", runs_.Best(), AgentMgr::MaxScoreLoop());
        const auto& week = WeekTaskMgr::Instance()->GetWeekTaskDatas()->weekTaskDataList;
        const auto task = std::ranges::find(week, TaskType::Kills, &WeekTaskData::taskType);
        Expect("this week's kills", kills_.Sum(), task->times);

        stars_.Read(pass.EndTime());
        duels_.Read(RankMgr::GetPvpSettleTime(PvpMode::Solo));
        runs_.Read(RankMgr::AgentSettleTime());
        if (duels_.Sum() > LastOfHundred)
            seasons_.insert(RankMgr::GetPeriod(RankMode::PVP_Solo));
        AskGunsmith();
    }
    /// He always has a part in work there, and none takes more than an hour.
    void AskGunsmith() {
        constexpr ComponentCategory part = ComponentCategory::body;
        const WeaponManager::Weapon rifle = WeaponManager::Instance()->GetWeaponData("110");
        const std::optional<Date> ready = ReadDate(rifle->GetWaitTime(part));
        if (ready && *ready > Tally::Now().AddSeconds(3600))
            diary_.Fault("the gunsmith needs until " + WriteDate(*ready));
        if (ready && *ready <= Tally::Now())
            rifle->SetWaitTime(part);
        rifle->upgradeData->bodyLevel = ComponentData::MAX_LEVEL - 1;
        rifle->UpgradeWithCoin(part);
    }
    void Expect(const std::string& what, int earned, int found) {
        if (found >= earned)
            return;
        diary_.Did("[" + std::to_string(earned) + " earned, " + std::to_string(found) + " there]");
        diary_.Fault("lost: " + what);
    }
    void CountLetters() {
        const int running = RankMgr::GetPeriod(RankMode::PVP_Solo);
        const std::ptrdiff_t due =
            std::ranges::count_if(seasons_, [=](int season) { return season < running; });
        const std::ptrdiff_t came = std::ranges::count_if(
            LettersOf(player_), [](const Mail& letter) { return letter.id.starts_with("PVP_Solo"); });
        Expect("letters at a season's end", static_cast<int>(due), static_cast<int>(came));
    }

    Diary diary_;
    ScriptedPlayer player_;
    Tally stars_, duels_, runs_, kills_;
    Date monday_;           ///< of the week for which the kills count
    std::set<int> seasons_; ///< in which he was among the hundred
    Possessions owned_;     ///< when he left, with what lay ready
    int played_ = 0;
};

Date At(int day, int hour, int minute = 0) {
    return Begin.Midnight().AddDays(day).AddSeconds(hour * 3600.0 + minute * 60.0);
}

// Each day counts from `Begin`.

void OnSaturdays(Regular& player, int days) {
    for (int day = 3; day < days; day += 7) {
        player.Come(At(day, 10));
        player.PlayAndCollect();
        player.Come(At(day, 16));
        player.Play();
        player.Leave(); // and collects a week later
    }
}

/// Over midnight, and nothing is collected before.
void InTheEvenings(Regular& player, int days) {
    for (int day = 0; day < days; ++day) {
        player.Come(At(day, 23));
        player.Play();
        player.Leave();
        if (day % 2 == 0)
            continue;
        player.Stay(90min);
        player.PlayAndCollect();
    }
}

void BetweenHolidays(Regular& player, int days) {
    for (int day = 1; day < days; day += day % 28 == 7 ? 22 : 1) {
        player.Come(At(day, 18));
        player.Play();
        if (day % 2 == 0)
            player.Collect();
        player.Leave();
    }
}

/// An empty battery sets the clock back to its beginning, for two starts; and once it is far ahead, and once
/// some days, which may end a season.
void WithAWrongClock(Regular& player, int days) {
    for (int day = 1; day < days; day += 2) {
        player.Come(At(day, 18));
        player.PlayAndCollect();
        if (day % 10 == 1)
            for (int start = 0; start < 2; ++start)
                player.LookIn("1970-01-01 00:00:00");
        if (day % 10 == 5)
            player.LookIn("2027-06-17 10:00:00");
        if (day % 10 == 1)
            player.LookIn(WriteDate(At(day + 12, 10)));
    }
}

/// A new pass has begun by a clock that was some days ahead. Then it is right, and he goes on.
void SetRightInANewPass(Regular& player, int days) {
    for (int day = 1; day < days; ++day) {
        player.Come(At(day, 18));
        player.PlayAndCollect();
        if (day == 34)
            for (int hour = 9; hour < 12; ++hour) {
                player.Come(At(27, hour));
                player.PlayAndCollect();
            }
    }
}

/// In the middle of a pass and a season.
void AYearAheadForWeeks(Regular& player, int days) {
    for (int day = 1; day < days; ++day) {
        player.Come(At(day > 10 && day < 32 ? day + 365 : day, 18));
        player.PlayAndCollect();
    }
}

struct Calendar {
    const char* name;
    void (*live)(Regular& player, int days);
};

constexpr std::array Calendars{
    Calendar{"plays on Saturdays", &OnSaturdays},
    Calendar{"plays late in the evening", &InTheEvenings},
    Calendar{"is away for three weeks", &BetweenHolidays},
    Calendar{"has a clock that goes astray", &WithAWrongClock},
    Calendar{"sets his clock right in a new pass", &SetRightInANewPass},
    Calendar{"is a year ahead for weeks", &AYearAheadForWeeks},
};

} // namespace

int PlayByCalendar(const Order& order) {
    const auto chosen = Chosen(Calendars, order);
    return SideBySide(2 * static_cast<int>(chosen.size()), [&](int life) {
        const Calendar& calendar = *chosen[static_cast<std::size_t>(life / 2)];
        const bool isSynchronised = life % 2 == 1;
        Regular player(std::string("one who ") + calendar.name + (isSynchronised ? ", synchronised" : ""),
                       order.seed, isSynchronised);
        const int days = order.isShort ? 40 : 92;
        calendar.live(player, days);
        return player.End(At(days, 18));
    });
}
