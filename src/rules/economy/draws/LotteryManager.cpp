/*
 * Runs the daily jackpot from the draw to its gifts. A draw is written down as owed before its
 * prize is shown, and is granted when it is taken back, so a game that closes in between can still
 * pay at the next start. The day's count of draws opens three gifts, whose flags stand in the
 * saved record beside the day of the last draw or claim. Init must close the old day before it
 * pays what is owed.
 */
#include "rules/economy/draws/LotteryManager.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Weapons.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "data/saves/SaveManager.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/Exchange.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/LateRewards.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/economy/draws/OwedTurn.h"
#include "rules/economy/draws/WeightedDraw.h"

FIELDS(LotteryManager, HorseLempList, HorseLempCurve, threeRewardlist, sixRewardlist)

namespace {

constexpr OwedTurn OwedDraw("OWED_JACKPOT");

struct GrandPrize {
    ItemSnatch prize;
    const char *picture, *name;
};

/// The last one repeats.
const std::array<GrandPrize, 3> GrandPrizes{{
    {{.isWeapon = true, .id = "205", .count = 1, .probilty = 1}, "ui://dbglzfg7eyzy1si4p61", "jackpot_item1"},
    {{.id = "3", .count = 1, .probilty = 1, .quality = EquipmentQuality::Epic},
     "ui://dbglzfg7eyzy1si4p4l",
     "jackpot_item2"},
    {{.item = ItemType::LuxuryBox, .count = 2, .probilty = 1}, "ui://dbglzfg7oqsa1si4p7i", "jackpot_item3"},
}};

// Claims of 0, 1 and 2 give the places 0, 1 and 2; a count of 5 is clamped to 2, the boxes.
std::size_t GrandPrizeAfter(int claimed) {
    return static_cast<std::size_t>(std::clamp(claimed, 0, static_cast<int>(GrandPrizes.size()) - 1));
}

void ShowWonWeapon() {
    AudioManager::Instance()->PlaySound(UISound::Click);
    FairyUIManager& windows = *FairyUIManager::Instance();
    windows.HidePanelNew(PanelName::JackPotWindow);
    windows.GoTo(PanelName::WuqikuPanel, TiaoZhuanType::JackpotToWeapon,
                 WuqiKuWindowItem{WeaponType::Special});
}

} // namespace

void LotteryManager::Load(const LotteryDatas* stored) {
    data_ = stored ? *stored : LotteryDatas();
    data_.GetTimes = std::clamp(data_.GetTimes, 0, DrawsADay);
    Store();
}

void LotteryManager::Init() {
    GotServerTimeCallback(); // a draw that is owed counts for its own day
    PayOwed(false);
    Listen(EngineNotifications::GotServerTime, &LotteryManager::GotServerTimeCallback);
}

void LotteryManager::Store() { SaveManager::Instance()->Save(*this); }

// --- The day

void LotteryManager::SetEverDayFirstWatch() {
    data_.firstGet = true;
    Store();
}

void LotteryManager::GotServerTimeCallback() {
    if (data_.startTime.IsToday())
        return;
    const Preferences::OneFlush together;
    // An owed draw is not in the count yet. With 2 counted and one owed the count becomes 3, and
    // the loop below still grants the first gift. PayOwed later sees an old start day and does not
    // count the draw again.
    if (OwedDraw.IsOwed())
        ++data_.GetTimes;
    for (const Milestone milestone : {Milestone::Three, Milestone::Six, Milestone::Nine})
        if (CanClaim(milestone))
            Grant(milestone, false);
    // Cleared only after the loop, because CanClaim reads both these flags and the count.
    data_.threeget = data_.sixget = data_.nineget = data_.firstGet = false;
    data_.GetTimes = 0;
    Store();
    EngineNotifications::RaisePotPlay();
}

// --- The lamp

int LotteryManager::BeginDraw() {
    const Preferences::OneFlush together;
    // One key holds the owed draw, so an earlier one is paid out before Owe overwrites it.
    PayOwed(false);
    const int cell = WeightedDraw::Place(HorseLempList);
    OwedDraw.Owe({cell, ""});
    data_.startTime = Daily::Today();
    Store();
    return cell;
}

void LotteryManager::PayOwed(bool show) {
    const Preferences::OneFlush together;
    // A stored place beyond the present list comes back as nothing, and then there is neither a
    // prize nor a count.
    const auto draw = OwedDraw.Take(HorseLempList.size());
    if (!draw)
        return;
    LateRewards::Grant({GetCode(HorseLempList[static_cast<std::size_t>(draw->place)])}, show);
    // A draw that began on an earlier day must not use up one of today's nine.
    if (data_.startTime.IsToday())
        ++data_.GetTimes;
    EngineNotifications::RaisePotPlay();
    Store();
}

// --- The gifts

bool LotteryManager::IsClaimed(Milestone milestone) const {
    return milestone == Milestone::Three ? data_.threeget
           : milestone == Milestone::Six ? data_.sixget
                                         : data_.nineget;
}

bool LotteryManager::CanClaim(Milestone milestone) const {
    // The value of a milestone is its number of draws: a count of 6 opens Three and Six but not
    // Nine.
    return data_.GetTimes >= static_cast<int>(milestone) && !IsClaimed(milestone);
}

bool LotteryManager::RedPointShow() const {
    return CanClaim(Milestone::Three) || CanClaim(Milestone::Six) || CanClaim(Milestone::Nine);
}

void LotteryManager::Claim(Milestone milestone) {
    if (!CanClaim(milestone))
        return;
    const Preferences::OneFlush together;
    // GetNineReward copies this day into NineTime, so it has to be set before Grant.
    data_.startTime = Daily::Today();
    Grant(milestone, true);
    Store();
}

void LotteryManager::Grant(Milestone milestone, bool show) {
    if (milestone == Milestone::Three) {
        data_.threeget = true;
        GetTimesReward(threePool_, threeRewardlist, show);
    } else if (milestone == Milestone::Six) {
        data_.sixget = true;
        GetTimesReward(sixPool_, sixRewardlist, show);
    } else {
        GetNineReward(show);
    }
}

/// Two prizes, of which the first leaves the pool.
void LotteryManager::GetTimesReward(std::vector<ItemSnatch>& pool, const std::vector<ItemSnatch>& list,
                                    bool show) {
    // Two prizes are needed, so a single leftover is dropped and the pool filled anew. A list of
    // four serves three calls, at sizes 4, 3 and 2, before the fourth call refills it.
    if (pool.size() < 2)
        pool = list;
    const auto any = [&] { return pool.begin() + GameUtil::GetRandom(0, static_cast<int>(pool.size())); };
    const auto first = any();
    // Read before the erase, which invalidates the iterator.
    const GetRewardItem won = GetCode(*first);
    pool.erase(first);
    EngineNotifications::RaisePotPlay();
    // `any` holds the pool by reference, so this draw runs without the first prize. The second
    // prize stays in the pool for later calls.
    LateRewards::Grant({won, GetCode(*any())}, show);
}

// --- The grand prize

/// Whatever the player owns by now is passed over. Nobody has enough of the last one.
std::size_t LotteryManager::NextGrandPrize() const {
    std::size_t next = GrandPrizeAfter(data_.NineGetTime);
    while (next + 1 < GrandPrizes.size() && Exchange::InPlaceOf(GetCode(GrandPrizes[next].prize)))
        ++next;
    return next;
}

void LotteryManager::GetNineReward(bool show) {
    const std::size_t next = NextGrandPrize();
    // The day of the draws, not of the grant: a gift handed out late does not show as claimed
    // today.
    data_.NineTime = data_.startTime;
    data_.nineget = true;
    // Prizes passed over count too. From 0 with the weapon owned and the gear not, `next` is 1 and
    // the count becomes 2. From 5, `next` is 2, and max lets the count go on to 6.
    data_.NineGetTime = std::max(data_.NineGetTime, static_cast<int>(next)) + 1;
    const ItemSnatch& prize = GrandPrizes[next].prize;
    LateRewards::Grant({GetCode(prize)}, show, prize.isWeapon ? PanelAction(ShowWonWeapon) : PanelAction());
    EngineNotifications::RaisePotPlay();
}

ItemSnatch LotteryManager::GetNineItemSnatch() const {
    return data_.NineGetTime < std::ssize(GrandPrizes) ? GrandPrizes[NextGrandPrize()].prize : ItemSnatch();
}

std::size_t LotteryManager::ShownGrandPrize() const {
    // A claim leaves the count one past its prize: a count of 2 leads back to place 1, the gear.
    return data_.nineget ? GrandPrizeAfter(data_.NineGetTime - 1) : NextGrandPrize();
}

std::string LotteryManager::GetNineRewardUrl() const { return GrandPrizes[ShownGrandPrize()].picture; }

std::string LotteryManager::GetRewardName() const { return Texts::Say(GrandPrizes[ShownGrandPrize()].name); }

bool LotteryManager::IsNowDay() const { return data_.NineTime.IsToday(); }

// --- Of any prize

GetRewardItem LotteryManager::GetCode(const ItemSnatch& prize) {
    if (prize.item == ItemType::None)
        return {prize.isWeapon ? GetRewardType::Weapon : GetRewardType::Equipment, prize.id, 1};
    // Coins and tokens get their amount from BoxManager; other items keep the authored count.
    const bool grows = prize.item == ItemType::Coin || prize.item == ItemType::Token;
    return GetRewardItem::Of(prize.item, grows ? BoxManager::GetUncertainReward(prize) : prize.count);
}

std::string LotteryManager::GetURL(const ItemSnatch& prize) {
    if (prize.item != ItemType::None)
        return ItemManager::GetItemAniURL(NameOf(prize.item));
    return prize.isWeapon ? WeaponManager::GetWeaponRewardIcon(prize.id) : GearLooks::GetUrl(prize.id);
}

std::string LotteryManager::GetJackURL(const ItemSnatch& prize) {
    return prize.item == ItemType::None ? GetURL(prize) : ItemManager::GetItemLuckDraw(NameOf(prize.item));
}

std::string LotteryManager::GetItemName(const ItemSnatch& prize) {
    if (prize.item != ItemType::None)
        return ItemManager::GetItemDesc(NameOf(prize.item));
    return prize.isWeapon ? WeaponManager::GetWeaponName(prize.id) : GearLooks::GetEQName(prize.id);
}
