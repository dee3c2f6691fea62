/*
 * Leads from the title into the game. While the game runs from bundles, Preload fills the bar and
 * sets bundlesPreloaded; only then does OnFrame begin to fetch the weapon and outfit, and it turns
 * the controller to ready once both are there. StartGame goes straight into an opening level that
 * has not been passed, or else to the home menu.
 */
#include "screens/frontend/title/StartPanel.h"

#include "app/GameController.h"
#include "app/audio/AudioManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/liveops/gifts/SevenDayManager.h"
#include "rules/progress/MissionsManager.h"

FIELDS(StartPanel, btn_start, btn_set, text_load, bar_load, state)

namespace {

// False when the game does not use bundles, and also when the title is shown again after they were
// loaded, so the bar appears only once.
bool IsWaitingForBundles() {
    return GameController::Instance()->applyAB && !BundlesManager::Instance()->bundlesPreloaded;
}

/// The first three levels follow each other without a menu. Null once they are passed.
const MissionEntity* NextOpeningLevel() {
    // The lowest level not yet passed wins: with level 1 passed and level 2 not, it is level 2,
    // whatever is recorded for level 3.
    for (const int level : {1, 2, 3})
        if (!MissionsManager::Instance()->CheckMissionPass(1, level))
            return ConfigManager::Instance()->GetMissionEntity(1, level);
    return nullptr;
}

} // namespace

void StartPanel::OnAddEvent() {
    OnClick(btn_start, &StartPanel::StartGame);
    OnClick(btn_set, [] { ShowPanel(PanelName::SetWindow); });
}

void StartPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    SevenDayManager::Instance()->SetReset();
    SevenDayManager::GetSevenDayReward();
    if (AudioManager& audio = *AudioManager::Instance(); audio.Music())
        audio.UnPauseMusic(); // at the start no change of scenes begins it
    if (IsWaitingForBundles())
        Start(Preload());
    else
        state->Turn("ready");
}

void StartPanel::OnEnabled() {
    if (const SceneObject* view = GetWorld().templates.Find("title/View")) {
        view_ = &GetWorld().Clone(*view);
        // The view is taken out of the scene's lifetime, so nothing but OnDisabled removes it when
        // the title closes.
        view_->LiveAcrossScenes();
    }
}

void StartPanel::OnDisabled() {
    if (view_)
        view_->Destroy();
}

Routine StartPanel::Preload() {
    state->Turn("loading");
    BundlesManager& bundles = *BundlesManager::Instance();
    // One step a frame until the bar itself is full. The flag is set only after the half second
    // that follows, which keeps OnFrame from turning the controller to fetching while the full bar
    // is still on view.
    while (bar_load->Value() < bar_load->Full()) {
        bar_load->SetValue(static_cast<float>(bundles.preloadProgress));
        co_await NextFrame();
    }
    co_await Seconds(0.5);
    bundles.bundlesPreloaded = true;
    state->Turn("ready");
}

void StartPanel::OnFrame() {
    // Once both are ready this stays true, and the later frames cost nothing.
    if (hasOutfit_ || !GameController::Instance()->applyAB)
        return;
    BundlesManager& bundles = *BundlesManager::Instance();
    if (!bundles.HasBundles() || !bundles.bundlesPreloaded)
        return;
    // The weapon is read anew each frame, and readiness is asked of the bundles rather than
    // remembered. If both are missing, the outfit is fetched second, so its progress is what the
    // bar and the text end up showing.
    const std::string weapon = WeaponManager::Instance()->GetCurWeaponID();
    const bool isDressed = bundles.IsReady(BundledContent::BeEquip);
    const bool isArmed = bundles.IsReady(BundledContent::Weapon, weapon);
    if (!isArmed)
        Fetch(BundledContent::Weapon, weapon, hasAskedWeapon_);
    if (!isDressed)
        Fetch(BundledContent::AllEquip, "", hasAskedOutfit_);
    hasOutfit_ = isDressed && isArmed;
    state->Turn(hasOutfit_ ? "ready" : "fetching");
}

void StartPanel::Fetch(BundledContent content, const std::string& id, bool& isAsked) {
    BundlesManager& bundles = *BundlesManager::Instance();
    // OnFrame calls this every frame; the exchange lets only the first call send the request, and
    // the later ones just refresh the progress.
    if (!std::exchange(isAsked, true))
        bundles.Request(content, id);
    const BundleDownloadState progress = bundles.GetDownloadState(content, id);
    bar_load->SetValue(static_cast<float>(progress.FProgress()));
    text_load->SetText(GameUtil::FormatBytes(progress.availableSize, progress.totalSize));
}

void StartPanel::StartGame() {
    // A second press while the scene is already loading must not start another load.
    if (LoadingSceneManager::IsLoading())
        return;
    if (const MissionEntity* level = NextOpeningLevel()) {
        GameController::Instance()->SetCurMissionEntity(level);
        return LoadingSceneManager::LoadScene();
    }
    HideCurPanel();
    FairyUIManager::Instance()->ShowMenu(PanelName::HomePanel);
}
