#include "screens/common/dialogs/GetRewardWindow.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/TweenAnimationManager.h"
#include "data/tables/ConfigManager.h"
#include "engine/files/Preferences.h"

FIELDS(GetRewardWindow, btn_close, Text_Title, Text_Dianji, Text_desc, List_GetAll, rows)

namespace {

constexpr float SecondsBetweenLines = 0.15f;
constexpr std::size_t LinesInARow = 7;

/// What the status bar counts up by itself when the reward flies there.
bool FliesToStatusBar(ItemType type) {
    return type == ItemType::Diamond || type == ItemType::Coin || type == ItemType::Power ||
           type == ItemType::Token;
}

std::optional<ItemType> ItemOf(const GetRewardItem& line) {
    return line.getRewardType == GetRewardType::Item ? MemberOf<ItemType>(line.id) : std::nullopt;
}

struct Pictures {
    std::string icon, background;
};

/// Of a piece of gear or a car that was won; neither can be owned yet.
Pictures RewardPictures(GetRewardType, const std::string& /*id*/) { return {}; }

} // namespace

void GetRewardWindow::OnAddEvent() {
    List_GetAll->SetRenderer({this, &GetRewardWindow::ShowLine});
    btn_close->clicked.Set({this, &GetRewardWindow::Close});
}

void GetRewardWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const auto* item = Payload<GetRewardWindowItem>();
    item_ = item ? *item : GetRewardWindowItem();
    btn_close->SetTouchable(item_.listGetRewardItems.empty());
    rows->Turn(item_.listGetRewardItems.size() > LinesInARow ? "two" : "one");
    List_GetAll->SetCount(static_cast<int>(item_.listGetRewardItems.size()));
    Text_desc->SetText(item_.descString);
}

void GetRewardWindow::OnLanguageChange() {
    Text_Title->SetText(TranslateText("reward_01"));
    Text_Dianji->SetText(TranslateText("cover_clickclose"));
}

void GetRewardWindow::ShowLine(int index, ui::Group& line) {
    const GetRewardItem& item = item_.listGetRewardItems[static_cast<std::size_t>(index)];
    line.SetAlpha(0);
    if (const auto type = ItemOf(item); type && FliesToStatusBar(*type)) {
        const std::string key = "STOREITEM" + item.id;
        Preferences::Current().SetInt(key, Preferences::Current().GetInt(key) + item.getCount);
        EngineNotifications::RaiseItemyChanged(*type, 0);
    }
    ui::Tween::Wait(SecondsBetweenLines * static_cast<float>(index))
        .For(line)
        .InRealTime()
        .OnEnd({this, [this, index, look = LookOf(item), cell = Ref<ui::Group>(&line)] {
                    Pop(index, *cell, look);
                }});
}

void GetRewardWindow::Pop(int index, ui::Group& line, const Look& look) {
    line.Get<ui::Loader>("icon").SetIcon(look.background);
    line.Get<ui::Loader>("GLoader_Icon").SetIcon(look.icon);
    line.Get<ui::Text>("Text_Count").SetText(look.count);
    line.SetAlpha(1);
    auto& show = line.Get<ui::Transition>("show");
    show.isInRealTime = true;
    show.Play({this, [this, index, cell = Ref<ui::Group>(&line)] { LineStands(index, *cell); }});
    AudioManager::Instance()->PlaySound(UISound::Reward);
}

void GetRewardWindow::LineStands(int index, const ui::Group& line) {
    const auto place = static_cast<std::size_t>(index);
    if (place >= item_.listGetRewardItems.size())
        return;
    const GetRewardItem& item = item_.listGetRewardItems[place];
    const auto type = ItemOf(item);
    const ItemEntity* row = type ? ConfigManager::Instance()->GetItemEntityById(item.id) : nullptr;
    if (row && FliesToStatusBar(*type) && FairyUIManager::Instance()->PanelIsShow(PanelName::ZhuangtaiWindow))
        TweenAnimationManager::Instance()->showitemList.push_back(
            {item.getCount, line.Find("GLoader_Icon")->To(*mainUI), *type, row->aniIcon});
    if (place + 1 == item_.listGetRewardItems.size())
        btn_close->SetTouchable(true);
}

GetRewardWindow::Look GetRewardWindow::LookOf(const GetRewardItem& item) const {
    const ConfigManager& config = *ConfigManager::Instance();
    const std::string count = std::to_string(item.getCount);
    if (item.getRewardType == GetRewardType::Item) {
        const ItemEntity* row = config.GetItemEntityById(item.id);
        const bool isFull = item_.fullpowerShow && ItemOf(item) == ItemType::Power;
        return row ? Look{row->icon, row->rewardIcon, isFull ? TranslateText("fullPower_tip") : "x" + count}
                   : Look();
    }
    if (item.getRewardType == GetRewardType::Weapon) {
        const WeaponEntity* row = config.GetWeaponEntity(item.id);
        return row ? Look{"GunImage/" + row->getrewardIcon, row->rewardIcon, "x" + count} : Look();
    }
    if (item.getRewardType == GetRewardType::Equipment || item.getRewardType == GetRewardType::Car) {
        const auto [icon, background] = RewardPictures(item.getRewardType, item.id);
        return {icon, background, "×1"};
    }
    return {};
}

void GetRewardWindow::Close() {
    AudioManager::Instance()->PlaySound(UISound::Cancel);
    btn_close->SetTouchable(false);
    List_GetAll->SetCount(0);
    if (item_.closeAction)
        PanelAction(item_.closeAction)(); // a copy: it may open this window anew
    HideCurPanel();
    EngineNotifications::RaiseWeaponWindowPush(true);
}

/// Hidden or gone: what was won may fly to its counters.
void GetRewardWindow::OnDisabled() { EngineNotifications::RaiseGetShowRewardAnimtion(); }
