#include "app/ui/Texts.h"
#include "core/DebugUtil.h"
#include "core/TimeMgr.h"
#include "engine/base/DateText.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/draws/OwedTurn.h"
#include "rules/economy/draws/WeightedDraw.h"
#include "rules/progress/MissionsManager.h"

namespace {

constexpr int DrawOfFirstLegend = 30, FilmsForGreatSpin = 30;
constexpr std::array SecondsAfterFreeBox{300, 600, 1800}; // the last one repeats
constexpr OwedTurn OwedGearSpin("OWED_GEAR_SPIN");

bool IsFine(const ItemSnatch& prize) { return prize.quality >= EquipmentQuality::Epic; }

bool IsLegendaryClothing(const ItemSnatch& prize) {
    return prize.quality == EquipmentQuality::Legendary && GameUtil::ToInt(prize.id) < 400;
}

template <class Test> EquipmentManager::Prizes Only(EquipmentManager::Prizes prizes, Test test) {
    std::erase_if(prizes, std::not_fn(test));
    return prizes;
}

Date DeviceNow() { return World::Current().clock.date; }

} // namespace

// --- Boxes

EquipmentManager::Prizes EquipmentManager::GetRewardList(GetTreasureType type, bool ten) {
    const Preferences::OneFlush together;
    const bool isLuxury = type == GetTreasureType::SpecialTreasure;
    Prizes drawn;
    for (int left = !ten ? 1 : isLuxury ? 10 : 0; left > 0; --left) {
        drawn.push_back(GetPresupposeItem(type));
        if (isLuxury && IsFine(drawn.back()))
            data_.SpecialGetTreasureTime = 0;
    }
    Store();
    return CollectReward(drawn);
}

ItemSnatch EquipmentManager::GetPresupposeItem(GetTreasureType type) {
    if (type == GetTreasureType::None)
        return {};
    const bool isLuxury = type == GetTreasureType::SpecialTreasure;
    data_.SpecialyusheCount += isLuxury ? 1 : 0;
    const auto place =
        static_cast<std::size_t>(isLuxury ? data_.SpecialGetTreasureTime++ : data_.NormalGetTreasureTime++);
    const Prizes& presets = (isLuxury ? SpecialPresupposeList : NormalPresupposeList).ItemList;
    return place < presets.size() ? presets[place] : GetTreasureByType(type);
}

ItemSnatch EquipmentManager::GetTreasureByType(GetTreasureType type) const {
    Prizes candidates = SpecialList.ItemList;
    if (type == GetTreasureType::NormalTreasure)
        candidates = NormalList.ItemList;
    else if (data_.SpecialyusheCount == DrawOfFirstLegend && !HaveLengue())
        candidates = Only(candidates, IsLegendaryClothing);
    else if (data_.SpecialGetTreasureTime % SureDraw == 0)
        candidates = Only(candidates, IsFine);
    return WeightedDraw::Total(candidates) > 0
               ? candidates[static_cast<std::size_t>(WeightedDraw::Place(candidates))]
               : ItemSnatch();
}

bool EquipmentManager::HaveLengue() const {
    return std::ranges::any_of(data_.datalist, [](const EquipMentData& piece) {
        return piece.isUnlock && GetEquimentQuality(piece.id) == EquipmentQuality::Legendary;
    });
}

void EquipmentManager::AddGetTreasureTime() {
    ++data_.SpecialGetTreasureTime;
    Store();
}

EquipmentManager::Prizes EquipmentManager::GetNormalList(EquipmentQuality quality) const {
    return Only(NormalList.ItemList, [=](const ItemSnatch& prize) { return prize.quality == quality; });
}

EquipmentManager::Prizes EquipmentManager::GetSpecialList(EquipmentQuality quality) const {
    return Only(SpecialList.ItemList, [=](const ItemSnatch& prize) { return prize.quality == quality; });
}

/// One luxury draw in ten counts as a sure one.
std::string EquipmentManager::GetItemProbab(const ItemSnatch& prize) const {
    const auto shareOf = [&](const Prizes& list) {
        return static_cast<float>(prize.probilty) / static_cast<float>(WeightedDraw::Total(list));
    };
    const Prizes& list = (IsSpecial ? SpecialList : NormalList).ItemList;
    float percent = shareOf(list) * (IsSpecial && prize.quality >= EquipmentQuality::Rare ? 90.f : 100.f);
    if (IsSpecial && IsFine(prize))
        percent += shareOf(Only(list, IsFine)) * 10;
    char text[64];
    std::snprintf(text, sizeof text, "%.2f%%", static_cast<double>(percent));
    return text;
}

EquipmentQuality EquipmentManager::GetTopQuality(const Prizes& prizes) {
    EquipmentQuality top = EquipmentQuality::Common;
    for (const ItemSnatch& prize : prizes)
        top = std::max(top, prize.quality);
    return top;
}

std::string EquipmentManager::GETLZPath(const Prizes& prizes) {
    constexpr std::array lights{"Baoxiang_green", "Baoxiang_blue", "Baoxiang_purple", "Baoxiang01"};
    return lights.at(static_cast<std::size_t>(GetTopQuality(prizes)));
}

// --- Granting

EquipmentManager::Prizes EquipmentManager::CollectReward(const Prizes& prizes, bool show,
                                                         const PanelAction& close) {
    const Preferences::OneFlush together;
    Prizes copies;
    for (const ItemSnatch& prize : prizes) {
        const bool isPiece = prize.item == ItemType::None && !prize.isWeapon;
        copies.push_back({.item = prize.item,
                          .id = prize.id,
                          .count = prize.count,
                          .probilty = prize.probilty,
                          .quality = prize.quality,
                          .isHave = isPiece && CheckEquipmentIsUnlock(prize.id)});
        Grant(prize, show, close);
    }
    return copies;
}

void EquipmentManager::Grant(const ItemSnatch& prize, bool show, const PanelAction& close) {
    ItemManager& items = *ItemManager::Instance();
    std::string code;
    if (prize.item != ItemType::None) {
        code = "Item_" + std::string(NameOf(prize.item)) + "_" +
               std::to_string(show ? GetUncertainReward(prize) : prize.count);
    } else if (prize.isWeapon) {
        DebugUtil::LogTrace(prize.id);
        code = "Weapon_" + prize.id + "_1";
        if (show)
            return items.AddReward(code, true, close);
    } else if (!prize.id.empty()) {
        code =
            CheckEquipmentIsUnlock(prize.id) ? ConversionOf(prize.quality) : "Equipment_" + prize.id + "_1";
    }
    if (!code.empty())
        items.AddAllReward(code, show, "", "", close);
    else if (show && close)
        close();
}

bool EquipmentManager::CheckItemSnatchUncertain(const ItemSnatch& prize) {
    return prize.uncertain && MissionsManager::Instance()->CheckMissionPass(1, 30);
}

int EquipmentManager::GetUncertainReward(const ItemSnatch& prize) {
    if (!CheckItemSnatchUncertain(prize))
        return prize.count;
    const int grown = static_cast<int>(
        static_cast<float>(MissionsManager::Instance()->GetNowChapter1Reward()) * prize.uncertainTimes);
    const int rest = grown % 100;
    return grown - rest + (rest > 0 && rest < 50 ? 100 : 0);
}

GetRewardItem EquipmentManager::GetDuihuanUrl(EquipmentQuality quality) {
    return ItemManager::AnalysisCode(ConversionOf(quality)).value_or(GetRewardItem{.id = "None"});
}

std::string EquipmentManager::EquimentDuihuan(Id id) const {
    return CheckEquipmentIsUnlock(id) ? ConversionOf(GetEquimentQuality(id))
                                      : "Equipment_" + std::string(id) + "_1";
}

// --- The free box

Date EquipmentManager::NextFreeBox() const { return ReadDate(data_.lastWatchAdTime).value_or(Date()); }

void EquipmentManager::InitTime() {
    if (NextFreeBox().Midnight() == DeviceNow().Midnight())
        return;
    data_.lastWatchAdTime = WriteDate(Date());
    data_.WatchAdTime = 0;
    Store();
}

bool EquipmentManager::CanOpen() const { return DeviceNow() > NextFreeBox(); }

void EquipmentManager::SetWatchAd() {
    const auto before =
        std::min(static_cast<std::size_t>(data_.WatchAdTime++), SecondsAfterFreeBox.size() - 1);
    data_.lastWatchAdTime = WriteDate(DeviceNow().AddSeconds(SecondsAfterFreeBox[before]));
    Store();
}

std::string EquipmentManager::SetTimeText() const {
    const auto seconds = static_cast<std::int64_t>(std::max(0.0, NextFreeBox().SecondsSince(DeviceNow())));
    return Texts::Say("lottery_time", {std::to_string(seconds / 60 % 60), std::to_string(seconds % 60)});
}

void EquipmentManager::SetAdHideTime() { RedhideTime = TimeMgr::Instance()->NowTime().AddSeconds(HideTime); }

int EquipmentManager::HeldBoxes() {
    const ItemManager& items = *ItemManager::Instance();
    return items.GetItem(ItemType::AirdropBox) + items.GetItem(ItemType::LuxuryBox);
}

int EquipmentManager::NowBoxNum() const {
    const bool offersFree =
        CanOpen() && data_.WatchAdTime <= 2 && RedhideTime < TimeMgr::Instance()->NowTime();
    return HeldBoxes() + (offersFree ? 1 : 0);
}

// --- The gear spin

int EquipmentManager::GetSpinNormal() const { return WeightedDraw::Place(SpinNormalRewardList); }

int EquipmentManager::GetSpinSpecial() {
    if (data_.adstime >= FilmsForGreatSpin && !std::exchange(data_.isget, true))
        return 0;
    const auto turn = static_cast<std::size_t>(data_.specialSpinTime);
    return turn < Specialyushelist.size() ? Specialyushelist[turn]
                                          : WeightedDraw::Place(SpinSpecialRewardList);
}

int EquipmentManager::BeginSpecialSpin() {
    const Preferences::OneFlush together;
    PaySpecialSpin(false);
    const int place = GetSpinSpecial();
    OwedGearSpin.Owe({place, ""});
    ++data_.specialSpinTime;
    Store();
    return place;
}

void EquipmentManager::PaySpecialSpin(bool show, const PanelAction& close) {
    const Preferences::OneFlush together;
    if (const auto turn = OwedGearSpin.Take(SpinSpecialRewardList.size()))
        CollectReward({SpinSpecialRewardList[static_cast<std::size_t>(turn->place)]}, show, close);
}

void EquipmentManager::SaveAdsTime() {
    ++data_.adstime;
    Store();
}
