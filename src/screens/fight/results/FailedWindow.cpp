/*
 * Runs the window after a loss: it types out the reason, shows the price of another try and, where
 * there is one, a way to a better rifle, and reports the loss. Another try hands three possible
 * interruptions to Interruptions, with RestartMission as the step after them. The helpers at the
 * top decide from the played level which of these apply, and WayFromLoss serves both the look of
 * the upgrade button and its press.
 */
#include "screens/fight/results/FailedWindow.h"

#include "app/GameController.h"
#include "app/ModeRules.h"
#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/DebugUtil.h"
#include "core/MissionId.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "gameplay/missions/MissionCtrl.h"
#include "host/GameEvents.h"
#include "rules/arsenal/dealing/Readiness.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "rules/progress/MissionsManager.h"
#include "rules/progress/offers/Interruptions.h"
#include "rules/progress/offers/UpgradeOffers.h"
#include "rules/services/QVSDKManager.h"
#include "screens/arsenal/showing/ArsenalWays.h"
#include "screens/arsenal/upgrade/PartOffers.h"
#include "screens/fight/results/Restart.h"
#include "screens/frontend/guide/GuidManager.h"

FIELDS(FailedWindow, text_failure, btn_quit, btn_shengji, btn_restart, restart_price, ways, show)

namespace {

/// The level of the story that the map had chosen.
const MissionEntity* LostLevel() {
    // Null in any other mode or selection, which GiveClip and TellOfWeakRifle both take as nothing
    // to offer.
    return ModeRules::Current().isStory && FairyUIManager::Instance()->uiType == SelectType::Main
               ? PartOffers::PlayedLevel()
               : nullptr;
}

/// What is lent comes back as it was, whatever the own rifle gets.
bool FightsWithOwn(const MissionEntity& level) { return Readiness::For(level).isOwn; }

bool GiveClip() {
    const MissionEntity* level = LostLevel();
    if (!level || !FightsWithOwn(*level))
        return false;
    DebugUtil::LogTrace("FailTipWindow Mission id:" + level->id);
    // The tip is opened only if a free clip is left for this level, and its answer tells whether
    // it interrupts.
    return VariousTimesManager::Instance()->IsFreeUpClipLeft(level->id) && PartOffers::ShowFreeUpClipTip();
}

/// Of the parts that would help, where the button leads to them.
bool TellOfWeakRifle() {
    const MissionEntity* level = LostLevel();
    // Only for levels of chapter one, and only once level 1-7 is passed. TakeUpgradeTip stands
    // last so that it is asked only when the tip is really about to be shown.
    if (!level || MissionId(level->id).chapter > 1 || !MissionsManager::Instance()->CheckMissionPass(1, 7) ||
        Readiness::For(*level).IsWeaponEnough() ||
        Readiness::For(*level).ToBetter() != Readiness::Way::Parts ||
        !VariousTimesManager::Instance()->TakeUpgradeTip(level->id))
        return false;
    GuidManager::Instance()->ShowGameTipWindow("tip014");
    return true;
}

bool OfferParts() {
    // Takes the played level directly, so this offer, unlike the two before it, is not bound to
    // the story.
    const MissionEntity* level = PartOffers::PlayedLevel();
    return level && PartOffers::PopUp(UpgradeOffers::GetUpPartList(*level));
}

/// In a mode without levels the own rifle counts.
std::optional<BetterWay> WayFromLoss() {
    const MissionEntity* level = PartOffers::PlayedLevel();
    std::optional<BetterWay> way = level ? WayToBetter(*level) : BetterWay{PanelName::ShengjiPanel};
    // Only the way into the upgrade screen is marked as coming from a loss; other ways keep their
    // own reason.
    if (way && way->screen == PanelName::ShengjiPanel)
        way->reason = TiaoZhuanType::FailToUpgrade;
    return way;
}

} // namespace

void FailedWindow::OnAddEvent() {
    OnClick(btn_quit, &FailedWindow::Quit, UISound::Cancel);
    OnClick(btn_restart, &FailedWindow::TryAgain);
    // The way is worked out anew at the press, not kept from ShowWays; without one the press does
    // nothing.
    OnClick(btn_shengji, [] {
        if (const std::optional<BetterWay> way = WayFromLoss())
            LeaveMission(way->screen, way->reason, way->payload);
    });
}

void FailedWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    AudioManager::Instance()->PlaySound(UISound::Fail);
    if (ModeRules::Current().isCampaign)
        show->Play();
    ShowWays();
    // A free restart and an impossible one both give 0 here and hide the price. The usual price of
    // 1 is shown as -1.
    const int price = RestartPrice(RestartFrom::Loss).value_or(0);
    restart_price->SetVisible(price > 0);
    restart_price->SetText(-price);
    MissionCtrl* mission = MissionCtrl::Current();
    TypeReason(mission ? mission->ExplainLoss() : "");
    // Runs at each showing, so a loss must open this window just once or it is counted again.
    ReportLoss();
}

void FailedWindow::TryAgain() {
    Interruptions::Instance()->Come(
        *this, {{GiveClip}, {.open = TellOfWeakRifle, .isFollowedHere = true}, {OfferParts}},
        [] { RestartMission(RestartFrom::Loss); });
}

/// The task of the story counts what was played, won or not.
void FailedWindow::ReportLoss() {
    const GameController& game = *GameController::Instance();
    if (ModeRules::Current().isStory)
        TaskMgr::Instance()->RegisterTask(TaskType::MainLine, 1);
    if (game.useFirebaseLog)
        GameEvents::sendGameResult(game.GetMissionLevel(), false);
}

/// In a mode without a level the row is that of an earlier one.
void FailedWindow::Quit() {
    // The advertisement follows only when leaving has begun, so a press while a scene is already
    // loading shows none.
    if (LeaveMission(ModeRules::Current().quitsTo) && ModeRules::Current().hasLevel)
        QVSDKManager::Instance()->ShowAdLevel(GameController::Instance()->CurMissionEntity());
}

/// A new player gets them one by one.
void FailedWindow::ShowWays() {
    const ModeRules& mode = ModeRules::Current();
    const auto opensWith = [&](int level) {
        // Modes that are not gun levels have everything open from the start.
        return !mode.isGunLevel || MissionsManager::Instance()->CheckMissionPass(1, level);
    };
    const std::optional<BetterWay> better =
        mode.hasUpgrade && opensWith(4) ? WayFromLoss() : std::optional<BetterWay>();
    if (better) {
        btn_shengji->SetTextId(better->name);
        btn_shengji->SetIcon(better->icon);
    }
    // In a gun level, before 1-3 is passed there is one way, after 1-3 two, and after 1-4 some, if
    // the mode has upgrades and WayFromLoss finds a way.
    ways->Turn(!opensWith(3) ? "one" : better ? "some" : "two");
}

/// The first sign already stands where the whole text will be in the middle.
void FailedWindow::TypeReason(const std::string& reason) {
    constexpr float seconds = 0.5f;
    text_failure->SetText(reason);
    // Needs the whole text set first, since its height decides the place: a text 60 high in a
    // parent of 200 starts at 70. Only then does the typing begin.
    text_failure->SetY((text_failure->Parent()->Size().y - text_failure->Size().y) / 2);
    FairyUIManager::Instance()->ShowDotext(reason, seconds, *text_failure);
}
