/*
 * Runs the week of masks day by day and holds the weights and dates for photo boxes and the winter
 * fair. A won photo job marks the current day, the next server time on a later date opens the
 * following day, and GetHallReward grants and marks a gift. All progress lives in one record,
 * which is stored after each change. Load must come before the day lists are used, since it brings
 * them to the length of the gift list.
 */
#include "rules/liveops/festivals/FestivalManager.h"

#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "data/saves/SaveManager.h"
#include "engine/files/Preferences.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/shop/Refusal.h"

FIELDS(FestivalManager, HallweenGiftList, halloScareProlist, photoFirstRewardLuxxPro,
       photoFirstRewardNormalPro, HalloweenEquipmentPath, halloweenScale, halloweenRotate, snowmanScale,
       fatherChristmasScale, SnowmanEulerAngles, fatherChristmasAngles, RotateValue)
FIELDS(FestivalManager::FestivalGift, rewardCode)

namespace {

constexpr Date::Parts EndOfFair{2022, 1, 10};

Date Now() { return TimeMgr::Instance()->NowTime(); }

} // namespace

void FestivalManager::OnCreated() {
    Listen(EngineNotifications::GotServerTime, &FestivalManager::GotServerTimeCallback);
}

void FestivalManager::GotServerTimeCallback() {
    CheckRefresh();
    CheckJoinHallTime();
}

// --- The record

FestivalDatas FestivalManager::Save() const {
    FestivalDatas record = data_;
    // Cleared only in the copy that is written out; the running record keeps its value.
    record.TodayTaskComplete = false;
    return record;
}

void FestivalManager::Store() { SaveManager::Instance()->Save(*this); }

/// One from a time when the week was shorter is filled up.
void FestivalManager::Load(const FestivalDatas* stored) {
    data_ = stored ? *stored : FestivalDatas();
    if (!stored)
        data_.LastGetTime = Daily::Today();
    const auto days = static_cast<std::size_t>(Days());
    // The lists only grow. Marks beyond their end would be dropped silently by Mark.
    for (std::vector<Flag>* list : {&data_.HalloTaskCompletelist, &data_.halloRewardGetlist})
        list->resize(std::max(list->size(), days));
    // With 7 gifts a stored day 9 becomes 6. The inner max keeps the upper bound at 0 when there
    // are no gifts, as std::clamp needs bounds in order.
    data_.GetRewardTime = std::clamp(data_.GetRewardTime, 0, std::max(Days() - 1, 0));
    if (!stored)
        Store();
}

// --- The week of masks

bool FestivalManager::HasGiftLeft() const {
    return std::ranges::any_of(std::views::iota(0, Days()), [this](int day) { return !IsRewardGot(day); });
}

bool FestivalManager::HasNews() const {
    const auto isDue = [this](int day) { return IsTaskComplete(day) && !IsRewardGot(day); };
    return (HasGiftLeft() && !data_.TodayJoinHall) || std::ranges::any_of(std::views::iota(0, Days()), isDue);
}

void FestivalManager::SetTaskComplete() {
    Mark(data_.HalloTaskCompletelist, CurrentDay());
    // Today's date keeps CheckRefresh from opening the next day until the date has changed.
    data_.LastGetTime = Daily::Today();
    Store();
    EngineNotifications::RaiseHalloweenRefresh();
}

void FestivalManager::CheckRefresh() {
    if (!data_.LastGetTime.IsToday())
        TestAddDay();
}

void FestivalManager::TestAddDay() {
    // The new day has no finished task yet, so repeated calls stop here: after a win on day 0,
    // days of absence still lead only to day 1. The last day is never passed.
    if (!GetNowDayTaskComplete() || CurrentDay() >= Days() - 1)
        return;
    ++data_.GetRewardTime;
    Store();
}

void FestivalManager::GetHallReward(int day, const std::function<void()>& action) {
    if (day < 0 || day >= Days())
        return;
    const RewardList gift = HallweenGiftList[static_cast<std::size_t>(day)].rewardCode;
    // Checked before anything changes, so a refused gift stays unclaimed and the action is not
    // called.
    if (RefusesGoods(gift))
        return;
    // Lives to the end of the function and so spans the grant, the mark and the save.
    const Preferences::OneFlush together;
    ItemManager::Instance()->AddAllReward(gift, true);
    Mark(data_.halloRewardGetlist, day);
    Store();
    if (action)
        action();
}

void FestivalManager::SaveTodayJoinHall() {
    data_.joinhallTime = Daily::Today();
    data_.TodayJoinHall = true;
    Store();
}

void FestivalManager::CheckJoinHallTime() {
    // Writes only when the flag was set on an earlier date, so a repeated time message costs no
    // save.
    if (!data_.TodayJoinHall || data_.joinhallTime.IsToday())
        return;
    data_.TodayJoinHall = false;
    Store();
}

// --- Photo jobs, and the fair

GetRewardItem FestivalManager::GetPhotoFirstReward(bool isFirst) const {
    // Odds gives the index of the drawn weight, so 1 stands for the second one, the luxury box.
    // The first photo skips the draw.
    const bool isLuxury =
        isFirst || GameUtil::Odds(std::array{photoFirstRewardNormalPro, photoFirstRewardLuxxPro}) == 1;
    return GetRewardItem::Of(isLuxury ? ItemType::LuxuryBox : ItemType::AirdropBox, 1);
}

int FestivalManager::GetHalloPlayAni() const { return GameUtil::Odds(halloScareProlist); }

double FestivalManager::GetChristmasEndTime() const { return Date::From(EndOfFair).SecondsSince(Now()); }
