/*
 * Lists what can be played now, one tab at a time, and starts what is pressed. The tab wanted
 * travels as a number in the `PassIndex` of FairyUIManager: it is written by whoever opens the
 * panel or begins a job, then read and cleared when the panel shows. ShowJobs asks the builder of
 * the current tab for its jobs, and each job carries its own start, so the list need not know what
 * kind it shows. Two offers are handed over only after the list is filled.
 */
#include "screens/frontend/map/ChoosePanel.h"

#include "app/GameController.h"
#include "app/ModeRules.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Modes.h"
#include "core/MissionId.h"
#include "core/PanelName.h"
#include "core/settings/ConstsHelper.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/missions/settlement/Settlement.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/dealing/PartStep.h"
#include "rules/liveops/festivals/FestivalManager.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"
#include "rules/progress/offers/Interruptions.h"
#include "rules/services/QVSDKManager.h"
#include "rules/side/PhotoMgr.h"
#include "rules/side/TowerDefenseMgr.h"
#include "screens/arsenal/upgrade/PartOffers.h"

FIELDS(ChoosePanel, btn_back, btn_candy, list_jobs, tab)
FIELDS(ChoosePanel::JobRow, title, value, sign)

namespace {

// These are compared with the page of `tab` and used to turn it, so their order has to be that of
// the controller's pages.
enum Tab { Missions, Photos, Candy };

/// The week of masks wants photo jobs, the winter fair candy.
Tab TabOf(int passIndex) { return passIndex == 5 ? Candy : passIndex == 4 ? Photos : Missions; }

std::string NameOf(const MissionEntity& mission) { return Texts::Say(mission.level + "_name"); }

/// Of the part that the row of the won level names.
bool OfferDiscount() {
    const VariousTimesManager& times = *VariousTimesManager::Instance();
    const MissionEntity* won = PartOffers::PlayedLevel();
    // `won` is null when there is no played level, so it has to be checked before its id is read.
    // A count of 0 or 1 still lets the offer through, 2 ends it.
    if (!times.canCheckUpDiacount || !won || times.GetMissionSuccessUpDiscountTimes(won->id) > 1)
        return false;
    // A row whose `upDiscount` names no category ends here without an offer.
    const auto part = MemberOf<ComponentCategory>(won->upDiscount);
    return part && PartOffers::ShowUpDiscountWindow(*part);
}

int PayOf(const PhotoData& job) {
    // What the pass leaves of the reward is worked out first, and the bonus is put on that, not on
    // the full reward.
    return Settlement::WithBonus(QVSDKManager::Instance()->PaidOf(PhotoMgr::GetReward(), job.pass));
}

/// Its way out leads back to its tab, also from the briefing.
void BeginJob() {
    // This has to be written before the scene is loaded, as ChoosePanel reads it when it is next
    // shown. A mode without a tab writes 0, which turns nothing. Both callers set their mission or
    // yard before they come here.
    FairyUIManager::Instance()->PassIndex = ModeRules::Current().choiceTab.value_or(0);
    LoadingSceneManager::LoadScene();
}

/// To who has played a round in the yard to its end, until he has watched two films today.
bool OfferMoreCandy() {
    // The flag is taken down only in a mode that pays candy; elsewhere the `||` stops before it
    // and leaves it up. Once taken, a second showing of the panel makes no second offer for the
    // same round.
    if (!ModeRules::Current().paysCandy || !std::exchange(TowerDefenseMgr::Instance()->hasPaid, false))
        return false;
    // The push gives no answer that is used here, so the next line looks whether the window is
    // really up.
    MissionsManager::Instance()->TryPushVipOrAD(MissionType::Tower);
    return FairyUIManager::Instance()->PanelIsShow(PanelName::AdsSugarWindow);
}

/// To who has won today all that the yard pays, and a level since the last offer; twice a day.
void OfferCandyFilm() {
    const TowerDefenseMgr& yard = *TowerDefenseMgr::Instance();
    // `sugarPushReady` has to be asked last: the exchange clears it, and a press that fails an
    // earlier condition must not use it up. With `showAdsTime` at 0 or 1 the film is still
    // offered, at 2 no more.
    if (FestivalManager::Instance()->GetChristmasEndTime() > 0 && !ModeRules::Current().paysCandy &&
        yard.CheckTodayCandyMax() && yard.CheckTodayMoneyMax() && yard.Today().showAdsTime <= 1 &&
        std::exchange(MissionsManager::Instance()->sugarPushReady, false))
        FairyUIManager::Instance()->ShowPanelNew(PanelName::AdsSugarWindow);
}

} // namespace

void ChoosePanel::OpenFor(MissionType mode) {
    // A mode without a tab of its own gives 0, and DoShowAnimation then leaves the tab where it
    // stands. The number must be there before ShowPanel, since showing the panel takes it.
    FairyUIManager::Instance()->PassIndex = ModeRules::Of(mode).choiceTab.value_or(0);
    ShowPanel(PanelName::ChoosePanel);
}

void ChoosePanel::OnAddEvent() {
    OnClick(btn_back, &ChoosePanel::GoBack, UISound::Cancel);
    OnClick(btn_candy, OfferCandyFilm);
    tab->changed.Add({this, &ChoosePanel::ShowJobs});
}

void ChoosePanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    // Taking the number puts 0 in its place, so a later opening that asks for nothing is not
    // turned to an old tab.
    if (const int asked = std::exchange(FairyUIManager::Instance()->PassIndex, 0); asked != 0)
        tab->Turn(TabOf(asked));
    // With 0 no tab is turned and `changed` cannot be relied on, so the rows are filled here in
    // either case.
    ShowJobs();
    // The candy offer stands before the discount. Each function tells by its result whether it has
    // put something up.
    Interruptions::Instance()->Come(*this, {{OfferMoreCandy}, {OfferDiscount}});
}

void ChoosePanel::ShowJobs() {
    // Whatever page is neither the first nor the second counts as candy.
    const Jobs jobs = tab->Page() == Missions ? MapJobs() : tab->Page() == Photos ? PhotoJobs() : CandyJobs();
    list_jobs.Fill(jobs, {this, [this](const JobRow& row, const Job& job) {
                              row.self->SetIcon(job.icon);
                              row.title->SetText(job.title);
                              row.value->SetText(job.value);
                              row.sign->SetIcon(job.sign);
                              // The jobs of the map give no sign and keep the empty default, so
                              // the loader is hidden for them.
                              row.sign->SetVisible(!job.sign.empty());
                              OnDecision(row.self, job.start);
                          }});
}

/// The next level of the story and the odd job of its chapter. Both are begun from the map.
ChoosePanel::Jobs ChoosePanel::MapJobs() {
    // Calling this only builds the start for a row and stores the flag in it; the panel opens when
    // the row is pressed.
    const auto goToMap = [](bool showsOddJob) {
        return [showsOddJob] {
            FairyUIManager::Instance()->ShowPanelNew(PanelName::NewChoosePanel,
                                                     NewChoosePanelItem{showsOddJob});
        };
    };
    const MissionEntity& next = Campaign::NextLevel();
    const MissionId id(next.id);
    // Chapter 2, level 5 is shown as "2-5".
    Jobs jobs{
        {"map", NameOf(next), std::to_string(id.chapter) + "-" + std::to_string(id.level), goToMap(false)}};
    // A chapter without an odd job gives null, and the tab then has one row.
    if (const MissionEntity* oddJob = Campaign::OddJobOf(id.chapter))
        jobs.push_back({"coin", NameOf(*oddJob), "", goToMap(true)});
    return jobs;
}

/// Those that are done stay open, for less.
ChoosePanel::Jobs ChoosePanel::PhotoJobs() {
    Jobs jobs;
    // A job whose mission is not in the tables is left out. The row keeps the pointer to the
    // mission, not the job, so it does not depend on the list that is walked here.
    for (const PhotoData& job : PhotoMgr::Instance()->GetPhotoDataList())
        if (const MissionEntity* mission = ConfigManager::Instance()->GetMissionEntity(job.missionId))
            jobs.push_back({job.pass ? "check" : "camera", NameOf(*mission), std::to_string(PayOf(job)),
                            [mission] {
                                GameController::Instance()->SetCurMissionEntity(mission);
                                BeginJob();
                            },
                            "coin"});
    return jobs;
}

/// With the candy that today has paid.
ChoosePanel::Jobs ChoosePanel::CandyJobs() {
    // With 20 candies won of 50, the row ends in "20/50".
    const std::string paid = Texts::Say("chrisreward_limit") + " " +
                             std::to_string(TowerDefenseMgr::Instance()->Today().todayCandyNum) + "/" +
                             std::to_string(ConstsHelper::TowerDefenseMaxCandy);
    return {{"candy", Texts::Say("chrisevent_title"), paid,
             [] {
                 // The yard is fetched at the press, not when the row is filled. If there is none,
                 // nothing is set and no scene is loaded.
                 if (const TowerDefenseEntity* yard = TowerDefenseMgr::Instance()->GetTowerRandom()) {
                     GameController::Instance()->SetCurTowerEntity(yard);
                     BeginJob();
                 }
             },
             "candy"}};
}
