// What the boards hold, and what becomes of it.
#include "app/GameController.h"
#include "app/MissionCtrlBase.h"
#include "app/Reward.h"
#include "core/GameUtil.h"
#include "core/ModeNews.h"
#include "core/settings/ConstsHelper.h"
#include "data/rows/Modes.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/draws/WeightedDraw.h"
#include "rules/progress/MissionsManager.h"
#include "rules/side/GambleManager.h"

#include <cmath>

namespace {

// The order is shared with the codes of GetGambleRewardList and the weights in GetReward: place 2
// is the diamonds in all of them.
constexpr std::array Prizes{ItemType::Coin, ItemType::Token, ItemType::Diamond}; // and then the weapon

std::string CodeOf(ItemType type, std::int64_t count) {
    const auto most = std::int64_t{std::numeric_limits<int>::max()};
    // The count is read back as an int, so a larger sum stops at the greatest int.
    return "Item_" + std::string(NameOf(type)) + "_" + std::to_string(std::min(count, most));
}

bool IsOf(const std::string& code, GetRewardType type) {
    const auto prize = ItemManager::AnalysisCode(code);
    return prize && prize->getRewardType == type;
}

std::vector<std::string> Only(GetRewardType type, const std::vector<std::string>& codes) {
    std::vector<std::string> found;
    std::ranges::copy_if(codes, std::back_inserter(found),
                         [type](const std::string& code) { return IsOf(code, type); });
    return found;
}

/// The count of an item code of that type.
std::optional<int> CountOf(ItemType type, const std::string& code) {
    const auto prize = ItemManager::AnalysisCode(code);
    if (!prize || prize->getRewardType != GetRewardType::Item || prize->id != NameOf(type))
        return std::nullopt;
    return prize->getCount;
}

/// What an owned weapon pays in place of itself.
int CoinsFor(const GetRewardItem& price) {
    // A diamond counts as 30 coins, so a weapon for 20 diamonds pays 600. Another price pays three
    // tenths, rounded: 1000 gives 300, and 1 gives 0, which the callers do not store.
    return price.id == NameOf(ItemType::Diamond)
               ? 30 * price.getCount
               : static_cast<int>(std::nearbyint(0.3f * static_cast<float>(price.getCount)));
}

} // namespace

// --- The draw

bool GambleManager::CalculateLevelProbability() {
    // Set by SaveGambleLevelFail: the first shot after a bomb wins whatever the odds, and the mark
    // is used up and stored.
    if (data_.FailRestart) {
        data_.FailRestart = false;
        Store();
        return true;
    }
    // A free run cannot meet a bomb in rounds 1 to 4, another run in round 1 alone. Special and
    // super rounds have none either.
    const int safeRounds = data_.curType == GambleType::FREE ? 4 : 1;
    if (data_.curGambleLevel <= safeRounds || GetChapter() != GambleChapter::Normal)
        return true;
    // The chance of a bomb grows with the cube of the streak. With a FailProb of 100 it is 1 in
    // 101 without a win behind, and 125 in 225, about 56 percent, after four wins. A greater
    // FailProb makes bombs rarer, and 0 makes one certain.
    const float streak = std::pow(static_cast<float>(data_.WinningTime + 1), 3.f);
    const auto luck = static_cast<float>(CurReset().FailProb);
    return GetWorld().random.Range(0.f, 1.f) > streak / (streak + luck);
}

void GambleManager::WinRewardCodeStoreData() {
    const Preferences::OneFlush together;
    Codes boards = GetGambleRewardList();
    const auto drawn = boards.begin() + static_cast<std::ptrdiff_t>(GetReward(boards));
    // Copied before erase, which ends the life of the element that drawn points to.
    const std::string prize = *drawn;
    boards.erase(drawn);
    // Three boards must be left beside the one that was shot. A normal round has three prizes, so
    // two remain and a bomb fills up; with a weapon there are four, and three remain.
    if (boards.size() < BoardCount - 1)
        boards.emplace_back(); // the bomb that was not hit
    PlaceBoards(boards, prize);
    StoreRewardData(prize);

    ++data_.WinningTime;
    // GetChapter looks at the current round, so this is read before the round is counted up.
    issuper = GetChapter() == GambleChapter::Super;
    if (data_.curGambleLevel < ConstsHelper::GambleMaxChapter) {
        ++data_.curGambleLevel;
    } else {
        // Comes before Store, so that the run is written as ended in the same step that grants it.
        // The round stays at the last one.
        SettleLastRound();
        if (MissionCtrlBase* mission = GameController::Instance()->missionCtrl.Get())
            mission->SetCurMissionState(MissionState::Pass);
    }
    Store();
    EngineNotifications::RaiseGambleAction(true);
    SetRewardCodeStrAction();
}

void GambleManager::SaveGambleLevelFail() {
    Codes others = GetGambleRewardList();
    // Three prizes stand round the bomb; a weapon, being the fourth, is cut off.
    others.resize(BoardCount - 1);
    PlaceBoards(others, "");
    // The prizes won so far stay in the run, but the streak starts over, and with it the chance of
    // a bomb falls.
    data_.WinningTime = 0;
    // NeedReplay stops CollectRewardAndExit until the bomb is answered, and FailRestart makes the
    // next shot a prize.
    data_.NeedReplay = data_.FailRestart = true;
    Store();
}

void GambleManager::PlaceBoards(const Codes& others, std::string shot) {
    curEntityList = GameUtil::RandomSortList(others);
    // With ShootNum 2, two of the others stand before the shot board and one after it. This needs
    // three others, or the place may lie past the end.
    curEntityList.insert(curEntityList.begin() + std::clamp(ShootNum, 0, BoardCount - 1), shot);
    curEntity = std::move(shot);
}

// --- Prizes

/// Coins, tokens, diamonds and, in special and super rounds, a weapon.
GambleManager::Codes GambleManager::GetGambleRewardList() const {
    const int round = data_.curGambleLevel;
    // In round 1 with 2 as the passed chapter this gives 50 * 2 * 10 = 1000 coins, and below 300
    // tokens and 35 diamonds.
    const int coins = 50 * MissionsManager::Instance()->GetPassMaxChapter() * (round + 9);
    const int tokens = 40 * round + 260, diamonds = 5 * round + 30;
    const GambleChapter kind = GetChapter();
    // The multiple raises the three items, not the weapon, whose count is always 1.
    const float times = kind == GambleChapter::Super ? SuperRewardMultiple : 1;
    Codes prizes{CodeOf(ItemType::Coin, std::llround(double{times} * coins)),
                 CodeOf(ItemType::Token, std::llround(times * static_cast<float>(tokens))),
                 CodeOf(ItemType::Diamond, std::llround(times * static_cast<float>(diamonds)))};
    // Without weights there is nothing to draw from, and the round is left with three prizes. The
    // weapon goes last, where GetReward expects it.
    if (kind != GambleChapter::Normal && WeightedDraw::Total(gambleWeaponList, &GamebleGun::prob) > 0)
        prizes.push_back(GetWeaponReward());
    return prizes;
}

std::string GambleManager::GetWeaponReward() const {
    const int drawn = WeightedDraw::Place(gambleWeaponList, &GamebleGun::prob);
    return "Weapon_" + gambleWeaponList.at(static_cast<std::size_t>(drawn)).id + "_1";
}

/// The place of the prize that is won. The last round never pays its weapon.
std::size_t GambleManager::GetReward(const Codes& prizes) const {
    constexpr int freeDiamondsAt = 3;
    // The third round of a free run always pays diamonds, which stand at place 2.
    if (data_.curType == GambleType::FREE && data_.curGambleLevel == freeDiamondsAt)
        return 2;
    // Its weight falls to 0 when no weapon is on the boards, since place 3 would then lie past the
    // end of prizes.
    const bool paysWeapon =
        prizes.size() > Prizes.size() && data_.curGambleLevel < ConstsHelper::GambleMaxChapter;
    // With weights of 10, 10, 10 and 1, a weapon comes in 1 of 31 draws.
    return static_cast<std::size_t>(
        GameUtil::Odds(std::array{CashProb, Tokenporb, DiamondProb, paysWeapon ? SpecialGunProb : 0}));
}

void GambleManager::StoreRewardData(const std::string& code) {
    // Both speak of this round alone, so a prize held back earlier and not yet flown is dropped
    // from the announcement; it remains in the run.
    gunIsHave = false;
    curRewardStr_.clear();
    const GetRewardItem prize = ItemManager::AnalysisCode(code).value();
    if (prize.getRewardType == GetRewardType::Weapon)
        StoreWeapon(code, prize.id);
    else
        StoreItem(*MemberOf<ItemType>(prize.id), prize.getCount);
}

void GambleManager::StoreWeapon(const std::string& code, const std::string& id) {
    const WeaponManager& weapons = *WeaponManager::Instance();
    // A weapon won earlier in the same run counts as owned, though it is not unlocked until the
    // payout.
    gunIsHave = weapons.CheckWeaponUnlock(id) || std::ranges::count(data_.rewardCodeList, code) > 0;
    if (!gunIsHave) {
        data_.rewardCodeList.push_back(code);
        return;
    }
    // StoreItem sets curRewardStr_, but as gunIsHave is true the coins are held back until
    // SetRewardCodeStrAction is called with it cleared.
    if (const int coins = CoinsFor(weapons.ReturnWeaponPrice(id)))
        StoreItem(ItemType::Coin, coins);
}

/// One code holds all that was won of an item.
void GambleManager::StoreItem(ItemType type, std::int64_t count) {
    // This round's amount alone is announced: with 300 stored and 200 won, 200 fly and the code in
    // the run becomes 500.
    curRewardStr_ = CodeOf(type, count);
    for (std::string& code : data_.rewardCodeList)
        if (const auto before = CountOf(type, code)) {
            code = CodeOf(type, *before + count);
            return;
        }
    data_.rewardCodeList.push_back(curRewardStr_);
}

void GambleManager::SetRewardCodeStrAction() {
    if (curRewardStr_.empty() || gunIsHave)
        return;
    // Emptied before the event is raised, so a second call does not let the same prize fly again.
    const std::string code = std::exchange(curRewardStr_, {});
    EngineNotifications::RaiseGambleRewardCodeFlyAction(code);
}

int GambleManager::RefundDiamonds() const { return data_.FirstWin ? 0 : 2 * data_.RestartCostDiamond; }

void GambleManager::StoreRefund() {
    const int diamonds = RefundDiamonds();
    // A run completed without paid continues leaves FirstWin unset and keeps the refund for a
    // later one. Continues for 20 and 30 diamonds pay back 100.
    if (diamonds == 0)
        return;
    StoreItem(ItemType::Diamond, diamonds);
    // The refund is not a prize of a round and must not fly.
    curRewardStr_.clear();
    data_.FirstWin = true;
}

/// A weapon that has come from elsewhere meanwhile is worth what it was worth at the shot.
std::string GambleManager::JoinedRewards() {
    const WeaponManager& weapons = *WeaponManager::Instance();
    // GetWeaponList gives a list of its own, so rewardCodeList may lose the weapon and gain coins
    // during the loop.
    for (const std::string& code : GetWeaponList())
        if (const std::string id = ItemManager::AnalysisCode(code)->id; weapons.CheckWeaponUnlock(id)) {
            std::erase(data_.rewardCodeList, code);
            if (const int coins = CoinsFor(weapons.ReturnWeaponPrice(id)))
                StoreItem(ItemType::Coin, coins);
            curRewardStr_.clear();
        }
    std::string all;
    // The codes are parted by commas, and a run without prizes gives an empty text, by which
    // CollectRewardAndExit knows that nothing was won.
    for (const std::string& code : data_.rewardCodeList)
        all += (all.empty() ? "" : ",") + code;
    return all;
}

// --- Questions

std::vector<std::string> GambleManager::GetWeaponList() const {
    return Only(GetRewardType::Weapon, data_.rewardCodeList);
}

std::vector<std::string> GambleManager::GetRewardItemList() const {
    return Only(GetRewardType::Item, data_.rewardCodeList);
}

int GambleManager::GetItemInRewardLIst(ItemType type) const {
    const Codes items = GetRewardItemList();
    // Weapons are not counted: after coins, a weapon and tokens, the tokens are at place 1.
    const auto found =
        std::ranges::find_if(items, [type](const auto& code) { return CountOf(type, code).has_value(); });
    return found == items.end() ? 0 : static_cast<int>(found - items.begin());
}

int GambleManager::GetRewardTypeNum(ItemType type) const {
    int count = 0;
    for (const std::string& code : data_.rewardCodeList)
        count = CountOf(type, code).value_or(count);
    return count;
}

std::string GambleManager::GetSprite(std::string_view code) {
    // Asked before parsing, since an empty code is the bomb and not a prize that cannot be read.
    if (code.empty())
        return "bomb";
    const auto prize = ItemManager::AnalysisCode(code);
    if (!prize)
        return "";
    if (prize->getRewardType == GetRewardType::Weapon)
        return "gunicon";
    return prize->id == "Token"     ? "token"
           : prize->id == "Coin"    ? "cash"
           : prize->id == "Diamond" ? "diamond"
                                    : "";
}
