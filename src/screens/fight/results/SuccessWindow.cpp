/*
 * Shows what a mission has paid and lets the player double it with a film. DoShowAnimation fetches
 * the settlement, fills the lines while they are hidden and starts BringIn, which reveals them one
 * by one as CountUp raises the sum. Here shown_ is the sum that the text is heading for, and each
 * count starts from it. Next stops that routine, starts the delayed hiding and leaves the mission.
 */
#include "screens/fight/results/SuccessWindow.h"

#include "app/GameManager.h"
#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "core/DebugUtil.h"
#include "core/HouseNews.h"
#include "core/settings/ConstsHelper.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/settlement/MissionExit.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/progress/MissionsManager.h"
#include "rules/services/QVSDKManager.h"
#include "rules/side/TowerDefenseMgr.h"

FIELDS(SuccessWindow, text_get, text_cash, gloader_rewardicon, sucessLihua, pay, list_otherGet, candy, btn_ad,
       btn_next, outcome, film, show, text_onePart, list_partAds)
FIELDS(SuccessWindow::Line, text_title, text_count, show, pays)
FIELDS(SuccessWindow::Candy, text_sugarget, text_daycandynumber, text_daymoneynumber)

namespace {

constexpr float SecondsBetweenLines = 0.6f, CountSeconds = 0.8f;
constexpr float FirstDaysSpeed = 1.5f; ///< until story level 1-4 is passed
constexpr int DoublingFilm = -6;

/// Red once there is no more to be had today.
std::string OfMost(int had, int most) {
    return std::string(had >= most ? "[color=#F85555]" : "[color=#D6E1F1]") + std::to_string(had) + "/" +
           std::to_string(most) + "[/color]";
}

} // namespace

void SuccessWindow::OnAddEvent() {
    OnClick(btn_ad, &SuccessWindow::OfferFilm);
    OnDecision(btn_next, &SuccessWindow::Next);
    Listen(EngineNotifications::RefreshSucessWindow, &SuccessWindow::InitUpagradeList);
    sucessLihua->Animate("ui://UISpine/SuccessLihua", "yanhua", true);
}

void SuccessWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    StopRoutines(); // of the victory before
    show->speed = MissionsManager::Instance()->CheckMissionPass(1, 4) ? 1 : FirstDaysSpeed;
    const MissionCtrl* mission = MissionCtrl::Current();
    // Without a mission an empty settlement stands in, so that what follows needs no check.
    settlement_ = mission ? Settlement::PaidFor(*mission) : Settlement();
    film->Turn(settlement_.canDouble ? "yes" : "no");
    // Double turns the button off, and the window can be shown again for another settlement.
    btn_ad->SetEnabled(true);
    GameManager::Instance()->isShowPartUpWindow = true;
    isVideoUpgradePart_ = false;
    DebugUtil::LogTrace("当前升级枪支的ID" + WeaponManager::Instance()->GetCurWeaponID());
    ShowOffers(settlement_.offers);
    if (!settlement_.gifts.empty())
        ItemManager::ShowRewardWindow(settlement_.gifts);
    // In modes that pay candy this window also ends a lost mission: a score of 0 changes the
    // picture and the sound.
    const bool isLost = ModeRules::Current().paysCandy && mission && mission->ShowScore() == 0;
    outcome->Turn(isLost ? "lost" : "won");
    AudioManager::Instance()->PlaySound(isLost ? UISound::Fail : UISound::Win);

    ShowCandy();
    const bool isToken = settlement_.currency == ItemType::Token;
    text_cash->SetText(TranslateText(isToken ? "pvp_shop_title05" : "pvp_shop_title02"));
    gloader_rewardicon->SetIcon(isToken ? "ui://itrw55czobhd1si4pt9" : "ui://itrw55czovpf1si4oil");
    // Starts at the base alone, and BringIn adds the lines: a base of 100 with lines of 20 and 30
    // reads 100, then 120, then 150.
    shown_ = settlement_.base;
    text_get->SetText("+" + std::to_string(shown_));
    // A copy is filtered, because BringIn still needs the hidden lines for the sum.
    std::vector lines = settlement_.lines;
    std::erase_if(lines, [](const Settlement::Line& line) { return !line.isShown; });
    pay.text_count->SetText(text_get->GetText());
    pay.self->SetVisible(!lines.empty());
    list_otherGet.Fill(lines, {this, &SuccessWindow::ShowLine});
    Start(BringIn());
}

void SuccessWindow::ShowCandy() {
    const bool isPaid = ModeRules::Current().paysCandy;
    candy.self->SetVisible(isPaid);
    if (!isPaid)
        return;
    const TowerData& today = TowerDefenseMgr::Instance()->Today();
    candy.text_sugarget->SetText("+" + std::to_string(settlement_.candy));
    candy.text_daycandynumber->SetText(OfMost(today.todayCandyNum, ConstsHelper::TowerDefenseMaxCandy));
    candy.text_daymoneynumber->SetText(OfMost(today.todayMoneyNum, ConstsHelper::TowerDefenseMaxMoney));
}

void SuccessWindow::ShowLine(const Line& cell, const Settlement::Line& line) {
    cell.text_title->SetTextId(line.text);
    cell.text_count->SetText("+" + std::to_string(line.amount));
    cell.pays->Turn(line.amount > 0 ? "something" : "nothing");
    // Stays hidden, though filled, until BringIn reaches it.
    cell.self->SetVisible(false);
}

Routine SuccessWindow::BringIn() {
    int shownLines = 0;
    for (const Settlement::Line& line : settlement_.lines) {
        // The index moves only for shown lines and so fits the filtered list: shown, hidden, shown
        // use cells 0, none and 1.
        if (const auto cell = line.isShown ? list_otherGet.At(shownLines++) : std::nullopt) {
            cell->self->SetVisible(true);
            cell->show->Play();
        }
        // Hidden lines are counted too, or the sum would end too low.
        CountUp(line.amount);
        co_await Seconds(SecondsBetweenLines);
    }
    co_await Seconds(CountSeconds); // the hand darkens what is being read
    PointAtFreePart();
}

void SuccessWindow::CountUp(int amount) {
    // Lines follow after 0.6 seconds but a count takes 0.8, so the one before is often still
    // running and would write into the same text.
    ui::Tween::StopAll(*text_get);
    // Starts from the sum the last count was heading for, not from the number on display, so a
    // count that was cut short loses nothing.
    const int from = std::exchange(shown_, shown_ + amount);
    ui::Tween::Run(static_cast<float>(from), static_cast<float>(shown_), CountSeconds)
        .For(*text_get)
        .OnStep({this, [this](ui::Tween& tween) {
                     text_get->SetText("+" + std::to_string(static_cast<int>(tween.Value())));
                 }});
}

void SuccessWindow::OfferFilm() {
    QVSDKManager& host = *QVSDKManager::Instance();
    // The click is logged only in modes that name a page for it.
    if (const auto page = ModeRules::Current().winPage)
        host.ClickLog(*page, ButtonType::LevelEndAdButton);
    host.ShowAdAndVideo(DoublingFilm, WhileAlive([this] { Double(); }));
}

void SuccessWindow::Double() {
    // Adds to shown_ rather than setting it, so lines that BringIn has yet to count still come on
    // top.
    CountUp(settlement_.Total());
    settlement_.GrantTotal();
    btn_ad->SetEnabled(false);
}

void SuccessWindow::Next() {
    // Must come before HideSoon is started, or it would stop that routine as well.
    StopRoutines(); // the hand comes too late
    Start(HideSoon());
    if (MissionCtrl* mission = MissionCtrl::Current())
        mission->SetCurMissionState(MissionState::None);
    LeaveWonMission();
}

Routine SuccessWindow::HideSoon() {
    // The window stays for a second while LeaveWonMission, called right after the start, leads on.
    co_await Seconds(1);
    HideCurPanel();
}
