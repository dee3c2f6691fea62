/*
 * Presents rewards one after another. Showing the window fills the list; ShowLine hides each line
 * and sets its wait, Pop gives it its look and plays it, and LineStands follows when that
 * animation ends. The close button stays locked until the last line stands. Rewards for the status
 * bar are queued as flights on the way, and OnDisabled raises the event that lets them start.
 */
#include "screens/common/dialogs/GetRewardWindow.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/TweenAnimationManager.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Economy.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/racing/RacingCarMgr.h"

FIELDS(GetRewardWindow, btn_close, Text_desc, List_GetAll, rows)
FIELDS(GetRewardWindow::Line, icon, GLoader_Icon, Text_Count, show)

namespace {

constexpr float SecondsBetweenLines = 0.15f;
constexpr std::size_t LinesInARow = 7, LargeLines = 4; ///< so many in one row, and as many that stand larger

/// What the status bar counts up by itself when the reward flies there.
bool FliesToStatusBar(ItemType type) {
    return type == ItemType::Diamond || type == ItemType::Coin || type == ItemType::Power ||
           type == ItemType::Token;
}

// Empty for weapons, equipment and cars, and for an item whose id matches no ItemType.
std::optional<ItemType> ItemOf(const GetRewardItem& line) {
    return line.getRewardType == GetRewardType::Item ? MemberOf<ItemType>(line.id) : std::nullopt;
}

} // namespace

void GetRewardWindow::OnAddEvent() { OnClick(btn_close, &GetRewardWindow::Close, UISound::Cancel); }

void GetRewardWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    item_ = PayloadOrDefault<GetRewardWindowItem>();
    // With an empty list no line would ever unlock the button, so it is open from the start.
    btn_close->SetTouchable(item_.listGetRewardItems.empty());
    const std::size_t lines = item_.listGetRewardItems.size();
    // Up to 4 lines are "few", 5 to 7 "one", and 8 or more "two".
    rows->Turn(lines <= LargeLines ? "few" : lines <= LinesInARow ? "one" : "two");
    List_GetAll.Fill(item_.listGetRewardItems, {this, &GetRewardWindow::ShowLine});
    List_GetAll->ScrollTo(0);
    Text_desc->SetText(item_.descString);
}

void GetRewardWindow::ShowLine(const Line& line, const GetRewardItem& item, int index) {
    ui::Tween::StopAll(*line.self); // of the show before
    line.show->Stop();
    line.self->SetAlpha(0);
    if (const auto type = ItemOf(item); type && FliesToStatusBar(*type)) {
        const std::string key = "STOREITEM" + item.id;
        // Adds to what is already on its way. The sum is made in 64 bits because an int could
        // overflow: 2147483600 and 100 more are stored as 2147483647.
        const std::int64_t onTheirWay = std::int64_t{Preferences::Current().GetInt(key)} + item.getCount;
        Preferences::Current().SetInt(
            key, static_cast<int>(std::min<std::int64_t>(onTheirWay, std::numeric_limits<int>::max())));
        // Raised after the amount is stored, so that a listener reading the key finds the new sum.
        EngineNotifications::RaiseItemyChanged(*type, 0);
    }
    ui::Tween::Wait(SecondsBetweenLines * static_cast<float>(index)).For(*line.self).OnEnd({this, [=, this] {
                                                                                                Pop(line,
                                                                                                    item,
                                                                                                    index);
                                                                                            }});
}

void GetRewardWindow::Pop(const Line& line, const GetRewardItem& item, int index) {
    const Look look = LookOf(item);
    line.icon->SetIcon(look.background);
    line.GLoader_Icon->SetIcon(look.icon);
    line.Text_Count->SetText(look.words);
    line.self->SetAlpha(1);
    line.show->Play({this, [=, this] { LineStands(line, item, index); }});
    List_GetAll->ScrollToCell(index, SecondsBetweenLines);
    AudioManager::Instance()->PlaySound(UISound::Reward);
}

void GetRewardWindow::LineStands(const Line& line, const GetRewardItem& item, int index) {
    const auto type = ItemOf(item);
    const ItemEntity* row = type ? ConfigManager::Instance()->GetItemEntityById(item.id) : nullptr;
    // A row is found only when type is set, so *type holds a value here. The icon's place is read
    // now because the line has finished moving.
    if (row && FliesToStatusBar(*type) && FairyUIManager::Instance()->PanelIsShow(PanelName::ZhuangtaiWindow))
        TweenAnimationManager::Instance()->showitemList.push_back(
            {item.getCount, line.GLoader_Icon->To(*mainUI), *type, row->aniIcon});
    // Indexes start at 0, so of five lines the one with index 4 opens the button.
    if (index + 1 == List_GetAll->Count())
        btn_close->SetTouchable(true);
}

GetRewardWindow::Look GetRewardWindow::LookOf(const GetRewardItem& item) const {
    const ConfigManager& config = *ConfigManager::Instance();
    const std::string count = std::to_string(item.getCount);
    if (item.getRewardType == GetRewardType::Item) {
        const ItemEntity* row = config.GetItemEntityById(item.id);
        const bool isFull = item_.fullpowerShow && ItemOf(item) == ItemType::Power;
        // An unknown id gives an empty look. The line still plays, so the sequence reaches its end
        // and the window can be closed.
        return row ? Look{row->icon, row->rewardIcon, isFull ? TranslateText("fullPower_tip") : "×" + count}
                   : Look();
    }
    if (item.getRewardType == GetRewardType::Weapon) {
        const WeaponEntity* row = config.GetWeaponEntity(item.id);
        return row ? Look{"GunImage/" + row->getrewardIcon, row->rewardIcon, row->name} : Look();
    }
    if (item.getRewardType == GetRewardType::Equipment)
        return {GearLooks::GetUrl(item.id),
                GearLooks::GetRewardItemUrl(EquipmentManager::GetEquimentQuality(item.id)),
                GearLooks::GetEQName(item.id)};
    if (item.getRewardType == GetRewardType::Car)
        return {RacingCarMgr::GetCarIcon(item.id), RacingCarMgr::GetCarBgIcon(item.id), "×1"};
    return {};
}

void GetRewardWindow::Close() {
    // Locked at once against a second press, which would run the close action twice.
    btn_close->SetTouchable(false);
    List_GetAll->SetCount(0);
    if (item_.closeAction)
        PanelAction(item_.closeAction)(); // a copy: it may open this window anew
    HideCurPanel();
    EngineNotifications::RaiseWeaponWindowPush(true);
}

/// Hidden or gone: what was won may fly to its counters.
void GetRewardWindow::OnDisabled() { EngineNotifications::RaiseGetShowRewardAnimtion(); }
