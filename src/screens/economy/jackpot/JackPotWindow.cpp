/*
 * Runs the jackpot's lamp and keeps its window up to date. The prizes, the count of draws and the
 * gifts come from LotteryManager; the window itself holds the cells, the place of the light and
 * whether the lamp runs. A draw starts in DrawForDiamonds or DrawForFilm, must pass HasDrawLeft,
 * and goes through RunLamp, Light and LampStands, which asks for the prize at the end. Refresh
 * follows a prize, a claimed gift or a new server time.
 */
#include "screens/economy/jackpot/JackPotWindow.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "engine/files/Preferences.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/WeaponPurchase.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/common/purse/Price.h"
#include "screens/economy/jackpot/DescWindow.h"

FIELDS(JackPotWindow, com_zhuanpan, btn_return, btn_ads, btn_cost, price, btn_3, btn_6, btn_9, bar, bar2,
       bar3, gloader_touch, gloder_reward, img_bird, n29, text_rewadname, text_lefttime, com_lightpoint, draw,
       close)
FIELDS(JackPotWindow::Cell, icon, gloder_di1, gloder_di2, title, reward, text_level, effect, show)
FIELDS(JackPotWindow::Gift, icon, img_tick, show)
FIELDS(JackPotWindow::Lights, showout0, showout1, stop)

namespace {

constexpr int JackpotFilm = -18, DrawsOfABar = 3;
constexpr float SecondsOfRun = 5, SecondsOfBar = 0.5f;
constexpr auto TakenGift = "ui://dbglzfg7h43x1si4p3e", WrappedGift = "ui://dbglzfg7h43x1si4p3d";

LotteryManager& Jackpot() { return *LotteryManager::Instance(); }

/// A weapon that the library has for coins.
std::string SayOtherWay(const ItemSnatch& prize) {
    // A prize that is no weapon leaves this null, and a weapon that is unlocked or has no coin
    // price gives 0 coins; either way the text stays empty.
    const WeaponManager::Weapon weapon =
        prize.isWeapon ? WeaponManager::Instance()->GetWeaponData(prize.id) : nullptr;
    const int coins = weapon && !weapon->IsUnlock() ? LibraryPrice(*weapon).coin : 0;
    return coins > 0 ? "\n" + Texts::Say("weapon_incoins", {std::to_string(coins)}) : "";
}

} // namespace

void JackPotWindow::OnAddEvent() {
    OnClick(
        btn_return, [this] { HideAfter(close, &JackPotWindow::DestoryCurPanel); }, UISound::Cancel);
    OnClick(btn_cost, &JackPotWindow::DrawForDiamonds);
    OnClick(btn_ads, &JackPotWindow::DrawForFilm);
    OnClick(btn_3.self, [this] { AskForGift(Milestone::Three); });
    OnClick(btn_6.self, [this] { AskForGift(Milestone::Six); });
    OnClick(btn_9.self, [this] { AskForGift(Milestone::Nine); });
    OnClick(gloader_touch, [this] { AskForGift(Milestone::Nine); });
    Listen(EngineNotifications::WeaponWindowPush, &JackPotWindow::RewardTaken);
    Listen(EngineNotifications::GotServerTime, &JackPotWindow::ClockSet);
}

void JackPotWindow::DoShowAnimation() {
    BuildLamp();
    SetInGame(false);
    // The bars are set to zero without a tween, so that the Refresh below lets them grow from
    // empty to the present count.
    RefreshBars(0);
    Refresh();
}

// --- What it shows

void JackPotWindow::BuildLamp() {
    cells_.clear();
    for (const ItemSnatch& prize : Jackpot().HorseLempList) {
        // The name is made before the cell is added, so the size is the index of the new cell:
        // lab0 comes first, then lab1.
        const Cell& cell = cells_.emplace_back(
            ui::ViewOf<Cell>(com_zhuanpan->Get<ui::Group>("lab" + std::to_string(cells_.size()))));
        const bool isWeapon = prize.item == ItemType::None && prize.isWeapon;
        cell.reward->SetVisible(isWeapon);
        if (isWeapon)
            cell.text_level->SetText(
                Texts::Say("shop_gunlevel", {std::to_string(WeaponManager::GetWeaponLevel(prize.id))}));
        cell.icon->SetIcon(LotteryManager::GetJackURL(prize));
        cell.gloder_di1->SetIcon(GearLooks::GetBGItemURL(prize.quality));
        cell.gloder_di2->SetIcon(GearLooks::GetItemUrl(prize.quality));
        cell.title->SetText("×" + std::to_string(BoxManager::GetUncertainReward(prize)));
    }
}

void JackPotWindow::Refresh() {
    const LotteryManager& jackpot = Jackpot();
    RefreshBars(SecondsOfBar);
    RefreshGift(btn_3, Milestone::Three, jackpot.IsClaimed(Milestone::Three) ? TakenGift : WrappedGift);
    RefreshGift(btn_6, Milestone::Six, jackpot.IsClaimed(Milestone::Six) ? TakenGift : WrappedGift);
    RefreshGift(btn_9, Milestone::Nine, jackpot.GetNineRewardUrl());
    RefreshGrandPrize();
    RefreshButtons();
    const std::string left = std::to_string(jackpot.DrawsLeft());
    n29->SetText(Texts::Say("lottery_daytimes", {left}));
    text_lefttime->SetText(Texts::Say("jackpot_lefttime", {left}) + SayOtherWay(jackpot.GetNineItemSnatch()));
    text_lefttime->SetVisible(jackpot.DrawsLeft() > 0);
}

/// It may be a new day. A lamp that runs is left alone: its prize brings the next refresh.
void JackPotWindow::ClockSet() {
    if (!inGame)
        Refresh();
}

void JackPotWindow::RefreshBars(float seconds) const {
    // Each bar takes up to three draws and hands on the rest. With 5 draws the values are 3, 2 and
    // 0: 5 is cut to 3, then 2 are left, then -1 is cut to 0.
    for (int draws = Jackpot().GetTimes(); const Ref<ui::ProgressBar>& part : {bar, bar2, bar3}) {
        const auto value = static_cast<float>(std::clamp(draws, 0, DrawsOfABar));
        if (seconds > 0)
            part->TweenTo(value, seconds);
        else
            part->SetValue(value);
        draws -= DrawsOfABar;
    }
}

void JackPotWindow::RefreshGift(const Gift& gift, Milestone milestone, const std::string& picture) const {
    gift.icon->SetIcon(picture);
    gift.img_tick->SetVisible(Jackpot().IsClaimed(milestone));
    // The show runs only while the gift can be claimed; Stop ends one that an earlier refresh has
    // started.
    if (Jackpot().CanClaim(milestone))
        gift.show->PlayAgain(-1);
    else
        gift.show->Stop();
}

void JackPotWindow::RefreshGrandPrize() const {
    gloder_reward->SetIcon(Jackpot().GetNineRewardUrl());
    text_rewadname->SetText(Jackpot().GetRewardName());
    img_bird->SetVisible(Jackpot().IsBirdGet());
    // The lights go out first, so that a blink from a run or an earlier refresh does not go on
    // when there is nothing to claim.
    PutOutLights();
    if (Jackpot().CanClaim(Milestone::Nine))
        com_lightpoint.showout0->Play([blink = com_lightpoint.showout1] { blink->PlayAgain(-1); });
}

void JackPotWindow::PutOutLights() const {
    com_lightpoint.showout0->Stop();
    com_lightpoint.showout1->Stop();
    com_lightpoint.stop->Play();
}

/// The free draw has its button also where films do not pay.
void JackPotWindow::RefreshButtons() const {
    const QVSDKManager& host = *QVSDKManager::Instance();
    const bool isFree = Jackpot().HasFreeDraw();
    draw->Turn(isFree ? "free" : "film");
    btn_ads->SetVisible(isFree || host.jackpotCostAd);
    ShowPrice(*price, ItemType::Diamond, host.JackpotCostNum);
}

// Sets inGame and the input together, so that the two agree. The draw buttons are disabled, while
// return and the gifts merely take no touch, so the player cannot leave or claim by them during a
// run.
void JackPotWindow::SetInGame(bool runs) {
    inGame = runs;
    btn_ads->SetEnabled(!runs);
    btn_cost->SetEnabled(!runs);
    for (const Ref<ui::Object>& button : std::initializer_list<Ref<ui::Object>>{
             btn_return, btn_3.self, btn_6.self, btn_9.self, gloader_touch})
        button->SetTouchable(!runs);
}

// --- Drawing

bool JackPotWindow::HasDrawLeft() {
    // The tip is for a lack of draws; a running lamp refuses without a word.
    if (Jackpot().DrawsLeft() <= 0)
        ShowTip(TranslateText("event_noround"));
    return !inGame && Jackpot().DrawsLeft() > 0;
}

void JackPotWindow::DrawForDiamonds() {
    // The lamp and the event stand in the callback of Cost and not after the call, so a refused
    // payment starts no draw.
    if (HasDrawLeft())
        ItemManager::Instance()->Cost(ItemType::Diamond, QVSDKManager::Instance()->JackpotCostNum,
                                      [this] {
                                          RunLamp();
                                          QVSDKManager::Instance()->SendStreamEvent(
                                              StreamEventType::Jackpot_Gem);
                                      },
                                      {}, CostType::None, {TranslateText("lottery_title")});
}

void JackPotWindow::DrawForFilm() {
    if (!HasDrawLeft())
        return;
    if (Jackpot().HasFreeDraw()) {
        // Lives until RunLamp has returned, so the mark of the free draw and the BeginDraw inside
        // RunLamp fall under the same flush.
        const Preferences::OneFlush together;
        // Set before RunLamp, whose RefreshButtons asks HasFreeDraw again.
        Jackpot().SetEverDayFirstWatch();
        return RunLamp();
    }
    const auto watched = [this] {
        RunLamp();
        QVSDKManager::Instance()->SendStreamEvent(StreamEventType::Jackpot_AD);
    };
    QVSDKManager::Instance()->ShowAdAndVideo(JackpotFilm, WhileAlive(watched));
}

void JackPotWindow::RunLamp() {
    SetInGame(true);
    RefreshButtons();
    com_lightpoint.showout1->PlayAgain(-1);
    const auto from = static_cast<float>(SelectIndex);
    // The target is the cell from BeginDraw plus whole rounds, which do not change the cell. With
    // twelve cells, cell 5 and 3 rounds it is 5 + 36 = 41. The rounds also keep it ahead of the
    // start, which is below 12.
    const int last = Jackpot().BeginDraw() + LotteryManager::LampCells * GameUtil::GetRandom(3, 5);
    // The curve bends the even time of the tween into a share of the way. From 2 to 41, a share of
    // 0.5 gives 21.5, which lround makes 22.
    const auto step = [this, from, last](ui::Tween& time) {
        const float share = Jackpot().HorseLempCurve.At(time.Value());
        Light(static_cast<int>(std::lround(std::lerp(from, static_cast<float>(last), share))));
    };
    const auto end = [this, last] {
        Light(last);
        LampStands();
    };
    ui::Tween::Run(0.f, 1.f, SecondsOfRun)
        .For(*mainUI)
        .With(ui::Ease::Linear)
        .OnStep({this, step})
        .OnEnd({this, end});
}

void JackPotWindow::Light(int count) {
    // Several steps may round to the same count, so the sound is played only when the count has
    // changed.
    if (std::exchange(SelectIndex, count) != count)
        AudioManager::Instance()->PlaySound(UISound::LuckDrawBg);
    // The count runs on over the rounds and its remainder names the cell: with twelve cells, 41
    // lights cell 5.
    for (int place = 0; const Cell& cell : cells_)
        cell.effect->SetVisible(place++ == count % LotteryManager::LampCells);
}

void JackPotWindow::LampStands() {
    PutOutLights();
    // Brought back to a cell index, so that it fits cells_ and the next run starts where the light
    // stands.
    SelectIndex %= LotteryManager::LampCells;
    const Cell cell = cells_.at(static_cast<std::size_t>(SelectIndex));
    cell.show->Play(WhileAlive([this, cell] {
        cell.effect->SetVisible(false);
        // The lock is lifted before the prize is asked for, so whatever GetReward sets off finds
        // inGame false.
        SetInGame(false);
        Jackpot().GetReward();
    }));
}

// --- Gifts

void JackPotWindow::AskForGift(Milestone milestone) {
    LotteryManager& jackpot = Jackpot();
    if (inGame || jackpot.IsClaimed(milestone))
        return;
    if (jackpot.CanClaim(milestone)) {
        jackpot.Claim(milestone);
        Refresh();
    } else if (milestone != Milestone::Nine) {
        // The value of the milestone is the number in the tip. Nine shows its prize instead of a
        // tip.
        ShowTip(Texts::Say("lottery_texttip", {std::to_string(static_cast<int>(milestone))}));
    } else if (const ItemSnatch prize = jackpot.GetNineItemSnatch(); !prize.id.empty()) { // no boxes
        FairyUIManager::Instance()->ShowPanelNew(PanelName::DescWindow, DescWindowItem{prize});
    }
}
