/*
 * Offers a way into a run and starts it once it is paid for. CurOffer reads the saved run and
 * picks the page; Play, JoinForFilm and JoinForDiamonds each settle their own terms and then share
 * Enter, which starts the run's data before the booth is loaded. Beside this, CheckDownload asks
 * for the mode's bundle and sets isdown, and OnFrame follows the progress until the bundle is
 * ready.
 */
#include "screens/side/gamble/GambleOutStartWindow.h"

#include "app/GameController.h"
#include "app/bundles/BundlesManager.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/settings/VariousTimesManager.h"
#include "host/GameEvents.h"
#include "rules/economy/ItemManager.h"
#include "rules/services/QVSDKManager.h"
#include "screens/common/purse/Price.h"
#include "screens/side/gamble/GambleScene.h"

FIELDS(GambleOutStartWindow, btn_start, btn_continue, btn_adscontinue, btn_close, enterType, download, close,
       handShow, hand, com_download)
FIELDS(GambleOutStartWindow::Download, bar, btn_redownload, redownload)

namespace {

constexpr int JoinFilm = -24;
constexpr std::string_view FirstVisit = "tip040";

} // namespace

void GambleOutStartWindow::OnAddEvent() {
    OnClick(btn_close, &GambleOutStartWindow::HideCurPanel, UISound::Cancel);
    OnDecision(btn_start, &GambleOutStartWindow::Play);
    OnClick(btn_adscontinue, [this] {
        QVSDKManager::Instance()->ShowAdAndVideo(JoinFilm, WhileAlive([this] { JoinForFilm(); }));
    });
    OnDecision(btn_continue, &GambleOutStartWindow::JoinForDiamonds);
    OnClick(com_download.btn_redownload, [this] {
        // A press while the transition still plays is ignored; CheckDownload is called when it has
        // played.
        if (!com_download.redownload->IsPlaying())
            com_download.redownload->Play({this, &GambleOutStartWindow::CheckDownload});
    });
}

GambleOutStartWindow::Offer GambleOutStartWindow::CurOffer() {
    const GambleSaveData& run = GambleRules().Run();
    // Tested first, so an open run goes on for nothing, whatever a new one would cost. An unset
    // firstJoin comes next, and only then the price decides: above 0 it is diamonds, else a film.
    if (run.InGame)
        return GoOn;
    if (!run.firstJoin)
        return FirstRun;
    return GambleRules().NextJoinPrice() > 0 ? ForDiamonds : ForFilm;
}

void GambleOutStartWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    // Undoes the lock that Enter puts on the window at a join.
    mainUI->SetTouchable(true);
    ShowPrice(btn_continue->Get<ui::Group>("price"), ItemType::Diamond, GambleRules().CostGemJoinPrice);
    CheckDownload();
    VariousTimesManager& times = *VariousTimesManager::Instance();
    const bool isFirstVisit = times.GetGameTipTimes(FirstVisit) == 0;
    hand->SetVisible(isFirstVisit);
    if (isFirstVisit) {
        handShow->PlayAgain(-1);
        times.SetGameTipTimes(FirstVisit);
    }
}

void GambleOutStartWindow::OnLanguageChange() {
    const Offer offer = CurOffer();
    // The page is turned here together with the text, since btn_start serves both GoOn and
    // FirstRun and needs the words for the one on show.
    enterType->Turn(offer);
    if (offer == GoOn || offer == FirstRun)
        btn_start->SetTextId(offer == GoOn ? "gamble_lose_continue" : "gamble_enterbtn");
}

// --- Joining

void GambleOutStartWindow::Play() {
    GambleManager& rules = GambleRules();
    // An open run leaves here, so it goes neither through SaveFirstJoin nor through Enter, which
    // would start new data and send another game start.
    if (rules.Run().InGame)
        return EnterGamble();
    rules.SaveFirstJoin();
    Enter(GambleType::FREE);
}

void GambleOutStartWindow::JoinForFilm() {
    GambleRules().FreeAdsJoinGame();
    DebugUtil::LogTrace("广告进入");
    Enter(GambleType::ADS);
}

void GambleOutStartWindow::JoinForDiamonds() {
    GambleManager& rules = GambleRules();
    const auto join = [this, &rules] {
        rules.CostGemJoinGame();
        Enter(GambleType::GEM);
    };
    ItemManager::Instance()->Cost(ItemType::Diamond, rules.CostGemJoinPrice, join, [this] { UndoDecision(); },
                                  CostType::None, {TranslateText("gamble_entertitle_1")});
}

void GambleOutStartWindow::Enter(GambleType type) {
    mainUI->SetTouchable(false); // one join is enough
    GambleRules().SaveJoinType(type);
    GambleRules().StartGameData(); // what was paid for is there, whatever happens on the way
    EnterGamble();
    if (GameController::SendsAnalytics())
        GameEvents::sendGameStart(GameController::Instance()->GetMissionLevel());
}

// --- What the mode needs

void GambleOutStartWindow::CheckDownload() {
    BundlesManager& bundles = *BundlesManager::Instance();
    isdown = !bundles.IsReady(BundledContent::Gamble);
    download->Turn(isdown);
    if (isdown)
        bundles.Request(BundledContent::Gamble);
    else
        DebugUtil::LogTrace("赌场下载完成");
}

void GambleOutStartWindow::OnFrame() {
    if (!isdown)
        return;
    BundlesManager& bundles = *BundlesManager::Instance();
    // CheckDownload finds the bundle ready, clears isdown and turns the page back, so later frames
    // leave at the first test.
    if (bundles.IsReady(BundledContent::Gamble))
        return CheckDownload();
    const BundleDownloadState state = bundles.GetDownloadState(BundledContent::Gamble);
    com_download.bar->SetValue(static_cast<float>(state.FProgress()));
    com_download.bar->SetText(GameUtil::FormatBytes(state.availableSize, state.totalSize));
}
