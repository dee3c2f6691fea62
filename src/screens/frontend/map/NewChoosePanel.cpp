/*
 * Runs the campaign map: a choice, made by press, arrow key or on opening, goes through Select,
 * which records it here, publishes it to FairyUIManager and then redraws. Choose wraps Select for
 * the player's own choices, adding sound and motion and passing over a repeat. While link_ is set
 * the strip of extra missions shows, otherwise the sheet of chapter_. OnFrame goes on with a
 * pending download and plays unlockings once other windows are out of the way.
 */
#include "screens/frontend/map/NewChoosePanel.h"

#include "app/GameController.h"
#include "app/audio/AudioManager.h"
#include "app/loading/LoadingSceneManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Modes.h"
#include "core/HouseNews.h"
#include "core/MissionId.h"
#include "core/PanelName.h"
#include "core/settings/VariousTimesManager.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/ui/Arrows.h"
#include "engine/ui/Root.h"
#include "rules/liveops/tasks/SideTaskManager.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"
#include "rules/progress/offers/Interruptions.h"
#include "rules/side/ExMissionMgr.h"
#include "rules/side/GambleManager.h"
#include "screens/arsenal/showing/ArsenalWays.h"
#include "screens/frontend/guide/GameTipWindow.h"
#include "screens/frontend/guide/GuidManager.h"
#include "screens/frontend/home/UpgradeHand.h"

FIELDS(NewChoosePanel, picture, text_chapter, ground, ground_extra, tab, btn_back, btn_previous, btn_next,
       btn_odd, btn_extra, btn_activity, btn_spin, btn_pvp, btn_gamble, card, extras, balloon, leaf)

namespace {

FairyUIManager& Windows() { return *FairyUIManager::Instance(); }

/// Only those of the story are counted beyond the first.
int WinsOf(const MissionEntity& mission) {
    // The sum matters only by comparison with its earlier value: when it differs, OpeningChoice
    // takes the mission as won since it was chosen.
    return MissionsManager::Instance()->CheckMissionPass(mission.id) +
           VariousTimesManager::Instance()->GetMissionSuccessUpDiscountTimes(mission.id);
}

} // namespace

void NewChoosePanel::OnInit() {
    sheet_.Build(*ground);
    strip_.Build(*ground_extra);
}

void NewChoosePanel::OnAddEvent() {
    OnClick(btn_back, &NewChoosePanel::GoBack, UISound::Cancel);
    OnClick(
        btn_previous, [this] { TurnSheet(-1); }, UISound::ChangeRegion);
    OnClick(
        btn_next, [this] { TurnSheet(1); }, UISound::ChangeRegion);
    // OddJobOf can give null. ShowSheet hides the button in that case, and this dereference relies
    // on it.
    btn_odd->clicked.Set([this] { Choose(*Campaign::OddJobOf(chapter_)); });
    btn_extra->clicked.Set([this] { Choose(ExtraStrip::Next()); });
    for (const Ref<Com_mappart>& node : sheet_.Nodes())
        node->chosen.Add({this, [this](const MissionEntity& mission) { Choose(mission); }});
    for (const Ref<Com_mappart_Ex>& node : strip_.Nodes())
        node->chosen.Add({this, [this](const ExMissionEntity& link) { Choose(link); }});
    mainUI->Add<ui::Arrows>().pressed.Add(
        {this, [this](glm::vec2 way, bool& isUsed) { isUsed = Follow(way); }});
    picture->clicked.Set([] { EngineNotifications::RaiseZhuangTaiAction(); });

    OnClick(card.btn_start, &NewChoosePanel::StartPressed);
    OnClick(card.btn_upgrade, &NewChoosePanel::Upgrade);
    OnClick(card.btn_weapon, [] {
        OpenLibrary(TiaoZhuanType::ChooseToShowGun, WeaponManager::Instance()->CheckWeaponSpecial()
                                                        ? WeaponType::Special
                                                        : WeaponType::Sniper);
    });

    OnClick(btn_activity, [] { ShowPanel(PanelName::ActivityPanel); });
    OnClick(btn_pvp, [this] {
        Windows().pvpChapter = chapter_;
        ShowPanel(PanelName::PVPPanel);
    });
    OnClick(btn_gamble, [] {
        const GambleSaveData& run = GambleManager::Instance()->Run();
        // A run that still waits for the answer about a replay opens at that question, any other
        // state at the start window.
        const bool awaitsAnswer = run.InGame && run.NeedReplay;
        ShowPanel(awaitsAnswer ? PanelName::GambleLoseWindow : PanelName::GambleOutStartWindow);
    });
    OnClick(btn_spin, [] {
        if (const MissionEntity* level = Campaign::FirstWheel())
            Com_mappart::OpenWheel(*level);
    });
    extras.Join(*this);
    balloon.Join(*this);
    for (Event<>* change : {&EngineNotifications::SpinRefresh, &EngineNotifications::WeaponEquiped,
                            &EngineNotifications::WeaponUpdate})
        Listen(*change, &NewChoosePanel::Redraw);
    // Energy has its own handler, because it needs the sheet redrawn but neither the card nor the
    // ways.
    Listen(EngineNotifications::ItemChanged, &NewChoosePanel::CountEnergy);
}

void NewChoosePanel::DoShowAnimation() {
    // The window outlives a mission, so the lock that Depart set is lifted here. This must come
    // before Select, because Redraw does nothing while isDeparting_ is set.
    isDeparting_ = false;
    mainUI->SetTouchable(true);
    // A request by the opener goes first, then an extra mission still chosen from last time, then
    // the story. An extra mission passed meanwhile gives way to the next one.
    if (const MissionEntity* asked = AskedFor())
        Select(*asked);
    else if (link_)
        Select(ExMissionMgr::CheckLevelPass(*link_) ? ExtraStrip::Next() : *link_);
    else
        Select(OpeningChoice());
    FairyUIBase::DoShowAnimation();
    extras.Show();
    balloon.Show();
    // The selection above must be made first: several of these look at link_, choice_ or the state
    // of the card.
    Interruptions::Instance()->Come(*this, {{[this] { return PointAtLesson(); }},
                                            {PraiseFirstBoss},
                                            {OfferWheel},
                                            {[this] { return ExplainDemands(); }},
                                            {TellOfChapter},
                                            {ExplainPass},
                                            {AskForRating},
                                            {[this] { return PointAtNewDoor(); }}});
}

/// From the strip to the campaign first.
void NewChoosePanel::GoBack() {
    // Selecting a story mission clears link_, so a second press on the button takes the other
    // branch and leaves the map.
    if (link_) {
        Select(OpeningChoice());
        leaf->Play();
    } else {
        // Without a stored choice, OpeningChoice falls back to the next level when the map opens
        // again.
        choice_ = nullptr;
        FairyUIBase::GoBack();
    }
}

/// A lesson is held at the upgrades even where the rifle cannot become good enough, and leads back here.
void NewChoosePanel::Upgrade() {
    GuidManager& guide = *GuidManager::Instance();
    // Outside a lesson the button leads to whatever would serve the chosen mission better.
    if (guide.Target() != card.btn_upgrade.Get())
        return GoToBetter(*Mission());
    guide.HideGuidPanel_New();
    OpenUpgrade(TiaoZhuanType::ChooseToUpgradeGun);
}

// --- The choice

/// Once: a detour comes back to what was chosen here.
const MissionEntity* NewChoosePanel::AskedFor() const {
    if (!PayloadOrDefault<NewChoosePanelItem>().showsOddJob)
        return nullptr;
    Windows().Remember({});
    // The chapter is that of the next level. When it has no odd job the result is null, and
    // DoShowAnimation goes on to its other cases.
    return Campaign::OddJobOf(MissionId(Campaign::NextLevel().id).chapter);
}

/// What was chosen last, until it or the next level has been won.
const MissionEntity& NewChoosePanel::OpeningChoice() const {
    const MissionEntity& next = Campaign::NextLevel();
    // Three things must hold: a choice is stored, the story has not moved on, and the win figure
    // is unchanged. If it was 2 at the choice and is 3 now, the next level is taken. Levels are
    // compared by address, so their rows must stay where they are.
    return choice_ && nextAtChoice_ == &next && winsAtChoice_ == WinsOf(*choice_) ? *choice_ : next;
}

// Takes over a story mission, side task or odd job as the choice, along with the state that
// OpeningChoice later compares.
void NewChoosePanel::Select(const MissionEntity& mission) {
    const MissionId id(mission.id);
    const bool isOddJob = id.IsOddJob();
    choice_ = &mission;
    link_ = nullptr;
    nextAtChoice_ = &Campaign::NextLevel();
    winsAtChoice_ = WinsOf(mission);
    chapter_ = id.chapter;
    // Ends the wait for a download, so that content which arrives late does not start a mission
    // the player has turned away from.
    isFetching_ = false;
    isSheetNew_ = true;

    FairyUIManager& windows = Windows();
    windows.curmissionEntity = &mission;
    windows.sideEntity = SideTaskManager::GetSideTaskEntityById(mission.id);
    // An odd job is told by its id and goes before the side task lookup; what is neither belongs
    // to the main story.
    windows.uiType = isOddJob             ? SelectType::Special
                     : windows.sideEntity ? SelectType::Side
                                          : SelectType::Main;
    // Level 7 of chapter 2 becomes "2_7", while an odd job is "1_0" whatever its chapter.
    MissionsManager::Instance()->chooseChapterAndLevel =
        isOddJob ? "1_0" : std::to_string(id.chapter) + "_" + std::to_string(id.level);
    Redraw();
}

void NewChoosePanel::Choose(const MissionEntity& mission) {
    // A press on what is already chosen must stop here, since Select would also break off a
    // running download.
    if (&mission == choice_)
        return;
    AudioManager::Instance()->PlaySound(UISound::ChangeLevel);
    Select(mission);
    card.turn->Play();
}

void NewChoosePanel::Select(const ExMissionEntity& link) {
    // choice_ and chapter_ keep their values: Redraw needs a choice even for the strip, and GoBack
    // returns to it through OpeningChoice.
    link_ = &link;
    isFetching_ = false;
    isSheetNew_ = true;

    FairyUIManager& windows = Windows();
    windows.uiType = SelectType::Exmission;
    windows.exEntity = &link;
    windows.curmissionEntity = nullptr;
    windows.sideEntity = nullptr;
    Redraw();
}

void NewChoosePanel::Choose(const ExMissionEntity& link) {
    if (&link == link_)
        return;
    // Coming from the story counts as a change of region, with its sound and the turning leaf.
    // Both tests of link_ must precede Select, which overwrites it.
    AudioManager::Instance()->PlaySound(link_ ? UISound::ChangeLevel : UISound::ChangeRegion);
    if (!link_)
        leaf->Play();
    Select(link);
    card.turn->Play();
}

const MissionEntity* NewChoosePanel::Mission() const {
    return link_ ? ExMissionMgr::MissionOf(*link_) : choice_;
}

void NewChoosePanel::TurnSheet(int by) {
    // No range check is made on the chapter here. ShowSheet hides the buttons at the first and
    // last open chapter, and Follow turns the sheet through those same buttons.
    Select(Campaign::NextLevelOf(chapter_ + by));
    card.turn->Play();
    leaf->Play();
}

/// Along the road, which goes on from sheet to sheet. From a side task or an odd job, sideways leads back to
/// the story. Up and down lead to the buttons.
bool NewChoosePanel::Follow(glm::vec2 arrow) {
    // The answer goes back to the arrows as isUsed. Up and down have no sideways part, so they
    // give 0 and are left to others.
    const int by = static_cast<int>(arrow.x);
    if (by == 0)
        return false;
    if (link_) {
        // At either end of the strip Beside gives null, which becomes the answer false.
        const ExMissionEntity* next = ExtraStrip::Beside(*link_, by);
        if (next)
            Choose(*next);
        return next;
    }
    const int level = MissionId(choice_->id).level + by;
    const bool isOnRoad = Windows().uiType == SelectType::Main;
    ui::Button& turn = by > 0 ? *btn_next : *btn_previous;
    // From level 30 a step right gives 31, beyond LevelsOfChapter, so the sheet turns if its
    // button shows. Clicking the button brings the same sound and motion as a press.
    if (isOnRoad && (level < 1 || level > MissionsManager::LevelsOfChapter) && turn.IsVisible()) {
        turn.Click();
        return true;
    }
    // Before a level that is not open the choice stays. A step right still counts as used while
    // nothing is framed, whereas a step left answers false.
    if (isOnRoad && !Campaign::IsOpen(chapter_, level))
        return by > 0 &&
               !ui::Root::Current().Framed(); // no button lies there, and the way back is the road's
    Choose(isOnRoad ? *ConfigManager::Instance()->GetMissionEntity(chapter_, level)
                    : Campaign::NextLevelOf(chapter_));
    return true;
}

// --- What it shows

/// A gift of full energy says how much that is.
void NewChoosePanel::CountEnergy(ItemType item, int /*count*/) {
    // The event can arrive while the map is hidden, after GoBack has dropped the choice, or while
    // the strip covers the sheet. In those cases there is nothing to update.
    if (item == ItemType::Power && choice_ && !link_ && mainUI->IsVisible())
        sheet_.Show(chapter_, choice_);
}

void NewChoosePanel::Redraw() {
    // Language changes and other events can call this with no choice, as before the first Select
    // or after GoBack. During a departure the picture is left as it is.
    if (!choice_ || isDeparting_)
        return;
    tab->Turn(link_ ? "extra" : "story");
    if (link_) {
        strip_.Show(*link_);
        btn_back->SetTextId("map_extra_title");
        text_chapter->SetTextId("map_extra_desc");
        return card.Show(*link_);
    }
    ShowSheet();
    ShowWays();
    card.Show(*choice_);
}

void NewChoosePanel::ShowSheet() {
    const std::vector<MissionSprite>& sprites = MissionsManager::Instance()->missionSpriteList;
    // A chapter without an entry in the list leaves the picture and text as they were.
    if (const auto sprite = std::ranges::find(sprites, chapter_, &MissionSprite::currChapterid);
        sprite != sprites.end()) {
        // Once the last level of the last chapter is passed, the chapter's text gives way to the
        // one for the finished story.
        const bool isTold =
            chapter_ == MissionsManager::Chapters &&
            MissionsManager::Instance()->CheckMissionPass(chapter_, MissionsManager::LevelsOfChapter);
        picture->SetIcon(sprite->url);
        text_chapter->SetTextId(isTold ? "map_story_over" : sprite->lang_key);
    }
    // The back button doubles as the title: chapter 3 shows the text "newcity_3".
    btn_back->SetTextId("newcity_" + std::to_string(chapter_));
    btn_previous->SetVisible(chapter_ > 1);
    btn_next->SetVisible(chapter_ < Campaign::OpenChapters());
    // The badges cover every sheet on their side, not just the neighbour: from chapter 4 this one
    // asks about chapters 1 to 3. At chapter 1 the range would be 1 to 0, but the button is hidden
    // then.
    btn_previous->Get<ui::Object>("badge").SetVisible(Campaign::HasGiftToTake(1, chapter_ - 1));
    btn_next->Get<ui::Object>("badge").SetVisible(
        Campaign::HasGiftToTake(chapter_ + 1, Campaign::OpenChapters()));
    sheet_.Show(chapter_, choice_);

    const MissionEntity* oddJob = Campaign::OddJobOf(chapter_);
    btn_odd->SetVisible(oddJob != nullptr);
    btn_odd->SetChosen(oddJob == choice_);
}

void NewChoosePanel::ShowWays() {
    using Campaign::Door;
    btn_extra->SetVisible(Campaign::IsOpen(Door::ExtraMissions));
    btn_activity->SetVisible(Campaign::IsOpen(Door::Events));
    btn_gamble->SetVisible(Campaign::IsOpen(Door::Gamble));
    // The button shows as long as FirstWheel finds a level; its click asks again, as the answer
    // may have changed by then.
    btn_spin->SetVisible(Campaign::FirstWheel());
    btn_pvp->SetVisible(Campaign::IsOpen(Door::Duels));
}

void NewChoosePanel::OnFrame() {
    // While content is awaited each frame goes to Fetch, and unlockings have to wait.
    if (isFetching_)
        return Fetch();
    // The flag stays set while something covers the map or an answer is due, so the unlocking is
    // put off rather than missed.
    if (!isSheetNew_ || isDeparting_ || LoadingSceneManager::IsLoading() || GameTipWindow::Instance() ||
        Windows().PanelIsShow(PanelName::NewSpinPanel) || Windows().AwaitsAnswer(this))
        return;
    // Cleared before the work, which makes this run once for each selection; Redraw does not set
    // it again.
    isSheetNew_ = false;
    // Redraw follows only when something was unlocked, to bring the views in line with the new
    // state.
    if (link_ ? strip_.ShowUnlocking() : sheet_.ShowUnlocking()) {
        AudioManager::Instance()->PlaySound(UISound::LockSound);
        Redraw();
    }
    if (link_)
        ExMissionMgr::Instance()->GiveFreeCar();
}

// --- What comes by itself

/// In the hub, where the mission that is chosen has no use for better parts.
bool NewChoosePanel::PointAtLesson() {
    // PointAtUpgrade acts as well as answers, so it comes last, after the conditions that rule it
    // out.
    if (link_ || !card.btn_upgrade->IsVisible() || !PointAtUpgrade(card.btn_upgrade))
        return false;
    card.btn_upgrade->SetTextId("home_UPGRADES"); // whatever this mission asks for
    return true;
}

bool NewChoosePanel::PraiseFirstBoss() {
    // There may be no mission played yet. TellOnce stands last, so the tip is not asked for until
    // the boss level is passed.
    const MissionEntity* played = GameController::Instance()->CurMissionEntity();
    return played && played->id == "Main_01_10" && Campaign::IsPassed(*played) &&
           GuidManager::Instance()->TellOnce("tip039");
}

bool NewChoosePanel::OfferWheel() {
    const MissionEntity* level = Campaign::WheelDue();
    if (level)
        Com_mappart::OpenWheel(*level);
    return level;
}

/// When something is red for the first time.
bool NewChoosePanel::ExplainDemands() const {
    // Waits until level 5 of chapter 1 is passed. Select has run before this, so choice_ is set
    // whenever link_ is not.
    return !link_ && Windows().uiType == SelectType::Main &&
           MissionsManager::Instance()->CheckMissionPass(1, 5) &&
           !Readiness::For(*choice_).IsWeaponEnough() && GuidManager::Instance()->TellOnce(DemandTip);
}

bool NewChoosePanel::TellOfChapter() {
    // The call may open a tip by itself, which shows only in whether GameTipWindow has an instance
    // afterwards. The second tip is added only on top of such a window, when chapter 2 is the
    // furthest.
    Windows().GetNewChapterTip();
    if (GameTipWindow::Instance() && MissionsManager::Instance()->GetPassMaxChapter() == 2)
        GuidManager::Instance()->TellOnce("tip042"); // the first rifle got the best of all parts
    return GameTipWindow::Instance();
}

bool NewChoosePanel::ExplainPass() {
    // The callback given with the tip opens the pass at its tasks, where the reward can be
    // collected.
    return Campaign::HasTaskToCollect() && GuidManager::Instance()->TellOnce(Campaign::PassTip, [] {
        Windows().ShowPanelNew(PanelName::GamePassPanel, GamePassPanelItem{.showsTasks = true});
    });
}

bool NewChoosePanel::PointAtNewDoor() {
    using Campaign::Door;
    // The chain stops at the first door that is pointed at, so one showing introduces one door at
    // most, in this order.
    return !link_ &&
           (PointAtDoor(*this, Door::Events, btn_activity) ||
            PointAtDoor(*this, Door::Pass, extras.btn_pass.self) ||
            PointAtDoor(*this, Door::Gamble, btn_gamble) ||
            PointAtDoor(*this, Door::ExtraMissions, btn_extra) || PointAtDoor(*this, Door::Duels, btn_pvp));
}

bool NewChoosePanel::AskForRating() {
    if (!Campaign::IsRatingDue())
        return false;
    ShowPanel(PanelName::EvaluationWindow);
    return true;
}
