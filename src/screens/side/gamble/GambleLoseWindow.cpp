/*
 * Shows how a run stands after a bomb or the last round and carries out the player's answer.
 * DoShowAnimation picks the page, fixes the price in resetDiamond and fills the prizes; a won
 * run's rewards are collected there and handed to ExitGame by btn_getit. Paying goes through PayOn
 * and a film through its button's own callback, and both meet in GoOn, which closes the window
 * before Resume returns to the mission or loads the booth.
 */
#include "screens/side/gamble/GambleLoseWindow.h"

#include "app/GameController.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Modes.h"
#include "core/FightNews.h"
#include "core/ModeNews.h"
#include "core/PanelName.h"
#include "engine/files/Preferences.h"
#include "gameplay/missions/MissionCtrl.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/common/purse/Price.h"
#include "screens/side/gamble/GambleScene.h"

FIELDS(GambleLoseWindow, btn_continue, btn_freecontinue, btn_giveup, btn_getit, text_cashcount,
       text_medalscount, text_diacount, text_continuedesc, text_EMPTY, Gloader3D_leftlihua,
       Gloader3D_rightlihua, list_gun, continueType, close)
FIELDS(GambleLoseWindow::Gun, gloader_gun, text_guntier, text_gunname)

namespace {

constexpr int ContinueFilm = -23;

} // namespace

void GambleLoseWindow::OnAddEvent() {
    OnDecision(btn_continue, &GambleLoseWindow::PayOn);
    OnClick(btn_freecontinue, [this] {
        QVSDKManager::Instance()->ShowAdAndVideo(ContinueFilm, WhileAlive([this] {
                                                     // Lives to the end of the callback, so it spans both
                                                     // StoreWatchAdReset and the SetNeedReplay call
                                                     // inside GoOn.
                                                     const Preferences::OneFlush together;
                                                     GambleRules().StoreWatchAdReset();
                                                     GoOn(false);
                                                 }));
    });
    OnClick(
        btn_giveup, [] { ShowPanel(PanelName::GambleQuitConfirmWindow); }, UISound::Cancel);
    OnDecision(btn_getit, [this] { GambleRules().ExitGame(rewards); });
    for (const Ref<ui::Loader>& fireworks : {Gloader3D_leftlihua, Gloader3D_rightlihua})
        fireworks->Animate("ui://UISpine/SuccessLihua", "yanhua", true).isInRealTime = true;
}

void GambleLoseWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const bool isWon = PayloadOrDefault<GambleLoseWindowItem>().win;
    const GambleSaveData& run = GambleRules().Run();
    const bool hasFilm = run.RestartTime == 0 && run.curType != GambleType::ADS;
    // A win comes first; after a bomb the film is offered only while RestartTime is 0 and the run
    // was not joined by a film. With RestartTime 0 and curType ADS the page is Bomb.
    continueType->Turn(isWon ? Completed : hasFilm ? BombWithFilm : Bomb);
    // Kept for the whole show, so that the amount on the button, the one charged and the one
    // stored in PayOn are the same.
    resetDiamond = GambleRules().ReturnResetDiamond();
    ShowPrice(btn_continue->Get<ui::Group>("price"), ItemType::Diamond, resetDiamond);
    text_continuedesc->SetVisible(!run.FirstWin);
    ShowPrizes();
    rewards = isWon ? GambleRules().CollectReward() : RewardList{};
}

void GambleLoseWindow::ShowPrizes() {
    const std::vector<std::string> guns = GambleRules().GetWeaponList();
    text_EMPTY->SetVisible(guns.empty());
    list_gun->SetVisible(!guns.empty());
    list_gun.Fill(guns, {this, &GambleLoseWindow::ShowGun});
    text_cashcount->SetText(GambleRules().GetRewardTypeNum(ItemType::Coin));
    text_medalscount->SetText(GambleRules().GetRewardTypeNum(ItemType::Token));
    const std::string diamonds = std::to_string(GambleRules().GetRewardTypeNum(ItemType::Diamond));
    // With 30 won and 20 to come back this reads "30 + 20"; after FirstWin, or with no refund,
    // just "30".
    const int refund = GambleRules().Run().FirstWin ? 0 : GambleRules().RefundDiamonds();
    text_diacount->SetText(refund > 0 ? diamonds + " + " + std::to_string(refund) : diamonds);
}

void GambleLoseWindow::ShowGun(const Gun& cell, const std::string& code) {
    const std::string id = ItemManager::AnalysisCode(code)->id;
    cell.gloader_gun->SetIcon(WeaponManager::GetWeaponRewardIcon(id));
    cell.text_guntier->SetText(
        Texts::Say("shop_gunlevel", {std::to_string(WeaponManager::GetWeaponLevel(id))}));
    cell.text_gunname->SetText(WeaponManager::GetWeaponName(id));
}

// --- Going on

void GambleLoseWindow::PayOn() {
    const auto goOn = [this] {
        GambleRules().StoreResetDiamond(resetDiamond);
        GoOn(true);
    };
    // Nothing is stored or closed until Cost calls goOn; its other callback frees the decision for
    // another press.
    ItemManager::Instance()->Cost(ItemType::Diamond, resetDiamond, goOn, [this] { UndoDecision(); },
                                  CostType::None, {TranslateText("gamble_entertitle_1")});
}

/// The bomb is answered with the payment, whatever happens before the window has closed.
void GambleLoseWindow::GoOn(bool isPaid) {
    GambleRules().SetNeedReplay(false);
    HideAfter(close, [this, isPaid] {
        DestoryCurPanel();
        Resume(isPaid);
    });
}

void GambleLoseWindow::Resume(bool isPaid) {
    // DestoryCurPanel has been called by now, so this method is static and uses no field of the
    // window. On the map, or without a mission, the booth is loaded instead.
    MissionCtrl* mission = IsInGambleScene() ? MissionCtrl::Current() : nullptr;
    if (!mission)
        return EnterGamble();
    if (isPaid && !GambleRules().Run().FirstWin)
        EngineNotifications::RaiseGambleReplayAction();
    if (GambleRules().ctrlAction)
        GambleRules().ctrlAction();
    mission->SetCurMissionState(MissionState::Sniping);
    EngineNotifications::RaiseShootCompleted();
}
