/*
 * Offers the weapon in the payload as a loan and acts on the answer. DoShowAnimation reads the
 * offer, sets texts and pages and asks for the model. Take lends a free weapon at once and
 * otherwise waits for a film to call Lend. In a run the card joins or leaves the agent's cards and
 * OnClose leads on to the fight; in other modes the window goes directly.
 */
#include "screens/fight/offers/ActivityWeaponWindow.h"

#include "app/ModeRules.h"
#include "app/ui/FairyUIManager.h"
#include "core/FightNews.h"
#include "host/VXRSDK.h"
#include "rules/agent/AgentMgr.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/offers/CardMgr.h"
#include "rules/services/QVSDKManager.h"
#include "screens/fight/offers/FightSoon.h"

FIELDS(ActivityWeaponWindow, graph_weapon, graph_effect, loader_bg, text_weapon, btn_ads, btn_quit, mode,
       price, close)

namespace {

const ModeRules& RulesOf(const ActivityWeaponWindowItem& offer) { return ModeRules::Of(offer.missionType); }

} // namespace

void ActivityWeaponWindow::OnAddEvent() {
    OnDecision(btn_ads, &ActivityWeaponWindow::Take);
    OnDecision(btn_quit, &ActivityWeaponWindow::Refuse, UISound::Cancel);
    loader_bg->SetIcon(FairyUIManager::GetPanelBGPhotoPath("AgentRpg"));
}

void ActivityWeaponWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    item_ = PayloadOrDefault<ActivityWeaponWindowItem>();
    // A missing payload gives a default item; with no weapon in it there is nothing to fill in.
    if (!item_.weaponTrial)
        return;
    ShowMode();
    CreateRPG();
}

void ActivityWeaponWindow::ShowMode() {
    const ModeRules::Loan& loan = RulesOf(item_).loan;
    mode->Turn(item_.isReplenish ? "refill" : loan.page);
    // The film is asked about first, so an offer that is not free shows "film" even where the mode
    // forces the loan.
    price->Turn(!item_.isFree ? "film" : loan.isForced ? "forced" : "free");
    loader_bg->SetIcon(FairyUIManager::GetPanelBGPhotoPath(std::string(loan.picture)));
    text_weapon->SetText(item_.isReplenish
                             ? TranslateText("adweapon2_desc2")
                             : WeaponManager::GetWeaponName(std::to_string(item_.weaponTrial->id)));
}

void ActivityWeaponWindow::CreateRPG() {
    // The swing starts here if Show reports the model ready, and otherwise from OnFrame once it
    // has arrived.
    if (graph_weapon.Show(std::to_string(item_.weaponTrial->id)))
        Swing();
    HoldEffect(*graph_effect, "particles/UI/UI_HJT");
}

void ActivityWeaponWindow::OnFrame() {
    if (graph_weapon.HasArrived())
        Swing();
}

void ActivityWeaponWindow::Swing() const { graph_weapon.Swing({-8, 90, 0}, {-8, 130, 0}, 13); }

void ActivityWeaponWindow::Take() {
    if (item_.weaponTrial && item_.isFree)
        return Lend();
    UndoDecision(); // the film decides
    const int film = RulesOf(item_).loan.film;
    // A film number of 0 means there is none to show, so nothing is lent. WhileAlive keeps the
    // callback from reaching a window that has gone.
    if (item_.weaponTrial && film != 0)
        QVSDKManager::Instance()->ShowAdAndVideo(film, WhileAlive([this] { Lend(); }));
}

void ActivityWeaponWindow::Lend() {
    if (RulesOf(item_).isRun) {
        AgentMgr::Instance()->CollectCard(item_.weaponTrial);
        return OnClose();
    }
    // The card is copied out first, so that it can still be used after the panel and its item_ are
    // destroyed.
    const Card card = item_.weaponTrial;
    DestoryCurPanel();
    CardMgr::Instance()->Use(card);
}

void ActivityWeaponWindow::Refuse() {
    if (VXRSDK::isVideoRunning())
        return UndoDecision();
    if (!RulesOf(item_).isRun)
        return DestoryCurPanel();
    AgentMgr::Instance()->RemoveCard(item_.weaponTrial); // a refill that is refused
    OnClose();
}

void ActivityWeaponWindow::OnClose() {
    // The steps wait for the closing transition: panel away, fight requested, then the news that
    // the card was used.
    HideAfter(close, [this] {
        DestoryCurPanel();
        FightSoon();
        EngineNotifications::RaiseCardUsed();
    });
}
