/*
 * Runs the PvP lobby, from picking a mode to paying a ticket and loading the match. Each show sets
 * up both mode buttons, takes over the mode kept by PvpMgr and checks the PvP bundle; OnFrame then
 * keeps the season clock, the scores and the download bar up to date. Choose writes curPvpMode_,
 * which the start button reads for its checks and hands to the match. Item changes arrive through
 * ItemChanged and redraw the ticket count.
 */
#include "screens/pvp/PVPPanel.h"

#include "app/bundles/BundlesManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/TimeLeft.h"
#include "core/GameUtil.h"
#include "core/HouseNews.h"
#include "core/PanelName.h"
#include "core/TimeMgr.h"
#include "core/settings/VariousTimesManager.h"
#include "host/USDKUtils.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/economy/EntryFee.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/RefillTimer.h"
#include "rules/economy/draws/BoxManager.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/pvp/PvpMgr.h"
#include "screens/frontend/guide/GuidManager.h"
#include "screens/leaderboards/CountryWindow.h"

FIELDS(PVPPanel, btn_return, btn_paiming, btn_pvpshop, btn_wuqiku, btn_start, text_choose, btn_danren,
       btn_duoren, graph_hudtouch, season, text_time, text_pvppower, text_pvppowerdaojishi, lab_remain,
       text_remain, bar_Download, btn_redownload, Download, power, redownload)

void PVPPanel::OnAddEvent() {
    OnClick(btn_return, &PVPPanel::GoBack, UISound::Cancel);
    OnClick(btn_wuqiku, [] { ShowPanel(PanelName::EquipmentPanel); });
    OnClick(btn_pvpshop, [] { ShowPanel(PanelName::PvpShopPanel); });
    OnClick(btn_paiming, [] {
        FairyUIManager::Instance()->SetMode(RankMode::PVP_Solo);
        ShowPanel(PanelName::NewrankPanel);
    });
    OnClick(btn_start, &PVPPanel::BtnStartOnClick);
    OnClick(
        btn_danren, [this] { Choose(PvpMode::Solo); }, UISound::Set);
    OnClick(
        btn_duoren, [this] { Choose(PvpMode::Multi); }, UISound::Set);
    OnClick(btn_redownload, [this] {
        // Clicks are ignored while the transition plays, so a burst of them makes a single
        // request.
        if (!redownload->IsPlaying())
            redownload->Play([] { BundlesManager::Instance()->Request(BundledContent::Pvp); });
    });
    graph_hudtouch->clicked.Set([] { EngineNotifications::RaiseZhuangTaiAction(); });
    Listen(EngineNotifications::ItemChanged, &PVPPanel::UpdateInfo);
}

void PVPPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    VariousTimesManager::Instance()->SetPvpTime();
    btn_danren->Init(PvpMode::Solo);
    btn_duoren->Init(PvpMode::Multi);
    Choose(PvpMgr::Instance()->curPvpMode);
    const int boxes = BoxManager::Instance()->NowBoxNum();
    lab_remain->SetVisible(boxes != 0);
    text_remain->SetText(boxes);
    ShowTickets();
    CheckGuide();
    UpdateDownloadUI();
    EngineNotifications::RaiseEquipment();
}

// None is a valid choice here: neither button is chosen, the start button hides and text_choose
// takes its place.
void PVPPanel::Choose(PvpMode mode) {
    curPvpMode_ = mode;
    btn_danren->SetChosen(mode == PvpMode::Solo);
    btn_duoren->SetChosen(mode == PvpMode::Multi);
    btn_start->SetVisible(mode != PvpMode::None);
    text_choose->SetVisible(mode == PvpMode::None);
}

/// Only the last question costs something.
void PVPPanel::BtnStartOnClick() {
    PvpMgr& matches = *PvpMgr::Instance();
    // Nothing happens while a ticket is held or a scene is loading; without this a second click
    // could start a second payment.
    if (EntryFee::IsHeld(ItemType::Ticket) || LoadingSceneManager::IsLoading())
        return;
    // A mode whose time has ended turns the player away with a tip, except when offLine is set.
    if (PvpMgr::CheckPvpTimeEnd(curPvpMode_) && !matches.offLine)
        return ShowTip(TranslateText("pvp_cantpaly"));
    if (WeaponManager::Instance()->CheckWeaponSpecial())
        return ShowPanel(PanelName::WeapontypeWindow);
    if (!USDKUtils::UCommon::IsHaveInternet())
        return ShowTip(TranslateText("noInternet_key"));
    const auto start = [&] {
        power->Play();
        matches.StartGame(curPvpMode_, LoadingSceneManager::LoadScene);
    };
    // One ticket is the price. The start step is handed to Pay rather than called here; the other
    // callback opens TicketWindow.
    EntryFee::Pay(
        ItemType::Ticket, 1, start, [] { ShowPanel(PanelName::TicketWindow); }, CostType::EnterPvp);
}

void PVPPanel::OnFrame() {
    const Date end = RankMgr::GetPvpSettleTime(PvpMode::Solo);
    // The season block shows up to and including the settle time, which is read for Solo only.
    season->SetVisible(end >= TimeMgr::Instance()->NowTime());
    text_time->SetText(SayTimeLeft("daojishi_key3", end));
    for (const Ref<PvpModeListItem>& mode : {btn_danren, btn_duoren})
        mode->FollowScore();
    // Polls only while the bundle is missing; the call that finds it ready clears isDownload_ and
    // thereby ends the polling.
    if (isDownload_)
        UpdateDownloadUI();
}

void PVPPanel::ShowTickets() {
    const int tickets = ItemManager::Instance()->GetItem(ItemType::Ticket);
    text_pvppower->SetText(tickets);
    text_pvppowerdaojishi->SetVisible(tickets >= TicketManager::maxNum);
}

void PVPPanel::CheckGuide() {
    VariousTimesManager& times = *VariousTimesManager::Instance();
    if (times.GetGameTipTimes("tip027") == 0) {
        // The tip is marked as seen only when the window calls back, so leaving before that brings
        // it up again at the next show. The second CheckGuide can then move on to tip020.
        const auto chosen = WhileAlive([this] {
            VariousTimesManager::Instance()->SetGameTipTimes("tip027");
            CheckGuide();
        });
        FairyUIManager::Instance()->ShowPanelNew(PanelName::CountryWindow, CountryWindowItem{chosen});
        GuidManager::Instance()->ShowGameTipWindow("tip027");
    } else if (times.GetGameTipTimes("tip020") == 0) {
        times.SetGameTipTimes("tip020");
    }
}

void PVPPanel::UpdateDownloadUI() {
    BundlesManager& bundles = *BundlesManager::Instance();
    // exchange stores the new state and returns the old one, so the request below goes out once
    // when the bundle turns out missing, not on every frame.
    const bool wasDownload = std::exchange(isDownload_, !bundles.IsReady(BundledContent::Pvp));
    Download->Turn(isDownload_ ? "fetching" : "here");
    if (!isDownload_)
        return;
    if (!wasDownload)
        bundles.Request(BundledContent::Pvp);
    const BundleDownloadState progress = bundles.GetDownloadState(BundledContent::Pvp);
    bar_Download->SetValue(static_cast<float>(progress.FProgress()));
    bar_Download->SetText(GameUtil::FormatBytes(progress.availableSize, progress.totalSize));
}
