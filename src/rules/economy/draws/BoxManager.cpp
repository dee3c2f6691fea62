/*
 * Draws prizes for the two supply boxes and the gear spin, times the free box, and grants what was
 * drawn. A box draw goes from GetRewardList through GetPresupposeItem, which serves the authored
 * first prizes, to the weighted draw of GetTreasureByType, and ends in CollectReward. A spin for a
 * film has two halves: BeginSpecialSpin records the prize as owed, and PaySpecialSpin grants it
 * later. The counters that steer all this live in the record of EquipmentManager, so a change to
 * them is followed by Store.
 */
#include "rules/economy/draws/BoxManager.h"

#include "app/Reward.h"
#include "app/ui/Texts.h"
#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "engine/base/DateText.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/draws/OwedTurn.h"
#include "rules/economy/draws/WeightedDraw.h"
#include "rules/progress/MissionsManager.h"

FIELDS(EquimentSnatchTreasure, ItemList)
FIELDS(BoxManager, NormalDiamondCost, SpecialDiamondCost, SpecialDiamondTenCost, NormalList, SpecialList,
       NormalPresupposeList, SpecialPresupposeList, HideTime, openBoxShowTime, SpinNormalRewardList,
       SpinSpecialRewardList, Specialyushelist, SpinAnimationCurve)

namespace {

constexpr int DrawOfFirstLegend = 30, FilmsForGreatSpin = 30;
constexpr std::array SecondsAfterFreeBox{300, 600, 1800}; // the last one repeats
constexpr OwedTurn OwedGearSpin("OWED_GEAR_SPIN");

// Relies on EquipmentQuality rising in value with rarity, as GetTopQuality does.
bool IsFine(const ItemSnatch& prize) { return prize.quality >= EquipmentQuality::Epic; }

bool IsLegendaryClothing(const ItemSnatch& prize) {
    return prize.quality == EquipmentQuality::Legendary && GameUtil::ToInt(prize.id) < 400;
}

// Takes the list by value, so the authored lists stay whole while the copy is thinned out; the
// order is kept.
template <class Test> BoxManager::Prizes Only(BoxManager::Prizes prizes, Test test) {
    std::erase_if(prizes, std::not_fn(test));
    return prizes;
}

// Any unlocked legendary piece counts, not only clothing.
bool OwnsLegend() {
    const auto isLegend = [](const EquipMentData& piece) {
        return piece.isUnlock &&
               EquipmentManager::GetEquimentQuality(piece.id) == EquipmentQuality::Legendary;
    };
    return std::ranges::any_of(EquipmentManager::Instance()->EquipMentDataList(), isLegend);
}

int HeldBoxes() {
    const ItemManager& items = *ItemManager::Instance();
    return items.GetItem(ItemType::AirdropBox) + items.GetItem(ItemType::LuxuryBox);
}

/// Of the day's boxes, from 0.
int SecondsAfter(int box) {
    // The clamp covers both ends: box -1, which InitTime asks for when none was opened, gives 300,
    // and box 5 gives 1800.
    constexpr int last = static_cast<int>(SecondsAfterFreeBox.size()) - 1;
    return SecondsAfterFreeBox[static_cast<std::size_t>(std::clamp(box, 0, last))];
}

Date Now() { return TimeMgr::Instance()->NowTime(); }
// Despite its name, lastWatchAdTime holds the moment after which the next free box can be opened,
// not when the last film was seen.
Date NextFreeBox(const EquipMentDatas& counts) { return ReadDate(counts.lastWatchAdTime).value_or(Date()); }

} // namespace

void BoxManager::Init() {
    // Pays a spin that was begun but not paid before the game closed, without a window.
    PaySpecialSpin(false);
    InitTime();
    Listen(EngineNotifications::GotServerTime, &BoxManager::InitTime);
}

// A reference into the record itself: changes act at once, but need Store to be kept.
EquipMentDatas& BoxManager::Counts() { return EquipmentManager::Instance()->data_; }
void BoxManager::Store() { EquipmentManager::Instance()->Store(); }

// --- Boxes

BoxManager::Prizes BoxManager::GetRewardList(GetTreasureType type, bool ten) {
    const Preferences::OneFlush together;
    const bool isLuxury = type == GetTreasureType::SpecialTreasure;
    Prizes drawn;
    // Ten at once exist for the luxury box only; asked of another type, the loop does not run and
    // the answer is empty.
    for (int left = !ten ? 1 : isLuxury ? 10 : 0; left > 0; --left) {
        drawn.push_back(GetPresupposeItem(type));
        // An epic or better prize starts the count towards the sure one again, also when it came
        // early by luck or from the presets.
        if (isLuxury && IsFine(drawn.back()))
            Counts().SpecialGetTreasureTime = 0;
    }
    Store();
    return CollectReward(drawn);
}

int BoxManager::DrawsUntilSure() const { return SureDraw - Counts().SpecialGetTreasureTime; }
bool BoxManager::CheckGuidOut() const { return Counts().SpecialyusheCount > 0; }

ItemSnatch BoxManager::GetPresupposeItem(GetTreasureType type) {
    if (type == GetTreasureType::None)
        return {};
    const bool isLuxury = type == GetTreasureType::SpecialTreasure;
    EquipMentDatas& counts = Counts();
    counts.SpecialyusheCount += isLuxury ? 1 : 0;
    // `place` is the count before this draw, while GetTreasureByType sees the count after it.
    // After nine luxury draws without a fine prize, place is 9 and the counter 10, which makes
    // this tenth draw the sure one if no preset takes it.
    const auto place =
        static_cast<std::size_t>(isLuxury ? counts.SpecialGetTreasureTime++ : counts.NormalGetTreasureTime++);
    const Prizes& presets = (isLuxury ? SpecialPresupposeList : NormalPresupposeList).ItemList;
    return place < presets.size() ? presets[place] : GetTreasureByType(type);
}

ItemSnatch BoxManager::GetTreasureByType(GetTreasureType type) const {
    // The cases go by rank. On exactly the thirtieth luxury draw a player without a legendary
    // piece draws from legendary clothing alone; otherwise a counter at a multiple of SureDraw
    // leaves only epic and better. Any other luxury draw uses the full list.
    Prizes candidates = SpecialList.ItemList;
    if (type == GetTreasureType::NormalTreasure)
        candidates = NormalList.ItemList;
    else if (Counts().SpecialyusheCount == DrawOfFirstLegend && !OwnsLegend())
        candidates = Only(candidates, IsLegendaryClothing);
    else if (Counts().SpecialGetTreasureTime % SureDraw == 0)
        candidates = Only(candidates, IsFine);
    // A list without weight, such as a filter that left nothing, gives an empty prize instead of a
    // place in an empty list.
    return WeightedDraw::Total(candidates) > 0
               ? candidates[static_cast<std::size_t>(WeightedDraw::Place(candidates))]
               : ItemSnatch();
}

void BoxManager::AddGetTreasureTime() {
    ++Counts().SpecialGetTreasureTime;
    Store();
}

BoxManager::Prizes BoxManager::GetNormalList(EquipmentQuality quality) const {
    return Only(NormalList.ItemList, [=](const ItemSnatch& prize) { return prize.quality == quality; });
}

BoxManager::Prizes BoxManager::GetSpecialList(EquipmentQuality quality) const {
    return Only(SpecialList.ItemList, [=](const ItemSnatch& prize) { return prize.quality == quality; });
}

/// One luxury draw in ten counts as a sure one.
std::string BoxManager::GetItemProbab(const ItemSnatch& prize) const {
    const auto shareOf = [&](const Prizes& list) {
        return static_cast<float>(prize.probilty) / static_cast<float>(WeightedDraw::Total(list));
    };
    const Prizes& list = (IsSpecial ? SpecialList : NormalList).ItemList;
    // An epic prize of weight 5 in a luxury list of 100, where the fine prizes weigh 10 together,
    // gets 5 / 100 * 90 = 4.5 here and 5 / 10 * 10 = 5 below, so "9.50%".
    float percent = shareOf(list) * (IsSpecial && prize.quality >= EquipmentQuality::Rare ? 90.f : 100.f);
    if (IsSpecial && IsFine(prize))
        percent += shareOf(Only(list, IsFine)) * 10;
    char text[64];
    std::snprintf(text, sizeof text, "%.2f%%", static_cast<double>(percent));
    return text;
}

// An empty list answers Common.
EquipmentQuality BoxManager::GetTopQuality(const Prizes& prizes) {
    EquipmentQuality top = EquipmentQuality::Common;
    for (const ItemSnatch& prize : prizes)
        top = std::max(top, prize.quality);
    return top;
}

std::string BoxManager::GETLZPath(const Prizes& prizes) {
    // The order must follow the values of EquipmentQuality, as the quality is the index; at()
    // throws for one beyond the last light.
    constexpr std::array lights{"Baoxiang_green", "Baoxiang_blue", "Baoxiang_purple", "Baoxiang01"};
    return lights.at(static_cast<std::size_t>(GetTopQuality(prizes)));
}

// --- Granting

BoxManager::Prizes BoxManager::CollectReward(const Prizes& prizes, bool show, const PanelAction& close) {
    const Preferences::OneFlush together;
    Prizes copies;
    for (const ItemSnatch& prize : prizes) {
        // Only equipment can be marked as owned; items and weapons keep isHave false.
        const bool isPiece = prize.item == ItemType::None && !prize.isWeapon;
        copies.push_back(
            {.item = prize.item,
             .id = prize.id,
             .count = prize.count,
             .probilty = prize.probilty,
             .quality = prize.quality,
             .isHave = isPiece && EquipmentManager::Instance()->CheckEquipmentIsUnlock(prize.id)});
        // Comes after the copy is made, because granting unlocks the piece and it would then look
        // owned from the start. A second copy of a new piece in the same list is therefore marked
        // as owned.
        Grant(prize, show, close);
    }
    return copies;
}

// An item type goes before isWeapon, and what is neither item nor weapon is equipment. Weapons and
// equipment are granted once, whatever the count of the prize.
void BoxManager::Grant(const ItemSnatch& prize, bool show, const PanelAction& close) {
    const GetRewardItem reward =
        prize.item != ItemType::None
            ? GetRewardItem::Of(prize.item, show ? GetUncertainReward(prize) : prize.count)
            : GetRewardItem{prize.isWeapon ? GetRewardType::Weapon : GetRewardType::Equipment, prize.id, 1};
    if (!reward.id.empty())
        ItemManager::Instance()->AddAllReward({reward}, show, close);
    else if (show && close)
        close();
}

bool BoxManager::CheckItemSnatchUncertain(const ItemSnatch& prize) {
    return prize.uncertain && MissionsManager::Instance()->CheckMissionPass(1, 30);
}

int BoxManager::GetUncertainReward(const ItemSnatch& prize) {
    if (!CheckItemSnatchUncertain(prize))
        return prize.count;
    // The product is cut to a whole number before rounding, so 1200.9 counts as an exact 1200 and
    // stays.
    const int grown = static_cast<int>(
        static_cast<float>(MissionsManager::Instance()->GetNowChapter1Reward()) * prize.uncertainTimes);
    const int rest = grown % 100;
    return grown - rest + (rest > 0 && rest < 50 ? 100 : 0);
}

// --- The free box

/// The count is that of the day on which the last one was opened. Its wait goes on over midnight.
void BoxManager::InitTime() {
    EquipMentDatas& counts = Counts();
    const Date next = NextFreeBox(counts);
    // The due date less the wait of the last box gives the time it was opened. With two boxes
    // opened and the next due at 00:05, the wait was 600 seconds, so the last was opened at 23:55
    // yesterday and the count starts again.
    if (!Daily{next.AddSeconds(-SecondsAfter(counts.WatchAdTime - 1))}.IsToday())
        counts.WatchAdTime = 0;
    counts.lastWatchAdTime = WriteDate(TimeMgr::Instance()->NextDue(next, SecondsAfterFreeBox.back()));
    Store();
}

bool BoxManager::CanOpen() const { return Now() > NextFreeBox(Counts()); }

/// One for a film over midnight belongs to the day that ends.
void BoxManager::SetWatchAd() {
    const Date opened = std::min(Now(), Daily::Today().date.AddDays(1).AddSeconds(-1));
    // The wait is chosen by the count before this box: 300 seconds after the first, 600 after the
    // second, 1800 from the third on. InitTime subtracts one from the count to find the same wait
    // again.
    Counts().lastWatchAdTime = WriteDate(opened.AddSeconds(SecondsAfter(Counts().WatchAdTime++)));
    Store();
}

std::string BoxManager::SetTimeText() const {
    // A date already passed shows as zero, not as a negative wait.
    const auto seconds = static_cast<std::int64_t>(std::max(0.0, NextFreeBox(Counts()).SecondsSince(Now())));
    return Texts::Say("lottery_time", {std::to_string(seconds / 60 % 60), std::to_string(seconds % 60)});
}

void BoxManager::SetAdHideTime() { RedhideTime = Now().AddSeconds(HideTime); }

int BoxManager::NowBoxNum() const {
    // After three boxes in a day a free one no longer raises the badge, though CanOpen may still
    // allow it.
    const bool offersFree = CanOpen() && Counts().WatchAdTime <= 2 && RedhideTime < Now();
    return HeldBoxes() + (offersFree ? 1 : 0);
}

// --- The gear spin

int BoxManager::GetSpinNormal() const { return WeightedDraw::Place(SpinNormalRewardList); }

int BoxManager::GetSpinSpecial() {
    // The exchange is reached only when enough films were watched, and marks the gift as taken in
    // the same step, so the first place is given once and not again while isget stays set.
    if (Counts().adstime >= FilmsForGreatSpin && !std::exchange(Counts().isget, true))
        return 0;
    // The first spins follow the authored stops in order; when those run out the weights decide.
    const auto turn = static_cast<std::size_t>(Counts().specialSpinTime);
    return turn < Specialyushelist.size() ? Specialyushelist[turn]
                                          : WeightedDraw::Place(SpinSpecialRewardList);
}

int BoxManager::BeginSpecialSpin() {
    const Preferences::OneFlush together;
    // An older debt is paid before Owe records the new one, so that two spins in a row do not cost
    // the player a prize.
    PaySpecialSpin(false);
    const int place = GetSpinSpecial();
    OwedGearSpin.Owe({place, ""});
    ++Counts().specialSpinTime;
    Store();
    return place;
}

void BoxManager::PaySpecialSpin(bool show, const PanelAction& close) {
    const Preferences::OneFlush together;
    // Without an owed turn nothing happens, and `close` is not called either.
    if (const auto turn = OwedGearSpin.Take(SpinSpecialRewardList.size()))
        CollectReward({SpinSpecialRewardList[static_cast<std::size_t>(turn->place)]}, show, close);
}

void BoxManager::SaveAdsTime() {
    // Feeds the threshold that GetSpinSpecial checks.
    ++Counts().adstime;
    Store();
}
