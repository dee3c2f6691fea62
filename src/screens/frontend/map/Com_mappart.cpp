/*
 * Draws one level of the map with its gift, wheel and side tasks, and answers presses on them.
 * Show stores the level and whether it is open; the helpers, the buttons and ShowUnlocking all
 * work from these two, so it has to come first. A press on the level or a side task ends in
 * Choose, which raises `chosen` or refuses, and one on the gift or the wheel in Take, which asks
 * for a passed level. ShowUnlocking also needs the marks that Show has made.
 */
#include "screens/frontend/map/Com_mappart.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "core/MissionId.h"
#include "core/PanelName.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "rules/liveops/tasks/SideTaskManager.h"
#include "rules/progress/Campaign.h"
#include "rules/progress/MissionsManager.h"
#include "screens/economy/wheels/NewSpinPanel.h"

FIELDS(Com_mappart, btn_level, btn_gift, btn_spin, face, text_number, text_boss, ring, kind, state, unlock,
       pulse)
FIELDS(Com_mappart::SideMark, state, chosen, unlock)

namespace {

// The marks run to the left in one row: the first at x -32, then -82 and -132, all at y 47.
constexpr glm::vec2 FirstSideMark{-32, 47}, SideMarkStep{-50, 0};

void Refuse(std::string_view textId) {
    AudioManager::Instance()->PlaySound(UISound::ClickWarning);
    FairyUIManager::Instance()->ShowTipWindow(textId);
}

/// Who has plenty now sees how far it would fill him up.
std::string SayEnergyGift() {
    const std::string full = std::to_string(Campaign::FullEnergy());
    const int lacking = Campaign::LackingEnergy();
    // If 30 is full and 12 are lacking, this says "+12"; if nothing is lacking, "30/30".
    return lacking > 0 ? "+" + std::to_string(lacking) : full + "/" + full;
}

} // namespace

void Com_mappart::OnBuilt() {
    // The handlers are set once and read `level_` and `isOpen_` at the press, so they follow each
    // later Show.
    btn_level->clicked.Set([this] { Choose(*level_, isOpen_); });
    btn_gift->clicked.Set([this] { Take(Campaign::TakeGift); });
    btn_spin->clicked.Set([this] { Take(OpenWheel); });
}

// Listeners of `chosen` hear only of open missions. The caller says whether it is open, since a
// side task has a state of its own, apart from `isOpen_`.
void Com_mappart::Choose(const MissionEntity& mission, bool isOpen) {
    if (isOpen)
        chosen.Raise(mission);
    else
        Refuse("map_locked");
}

// Gift and wheel share this gate: the function given is run only for a passed level, and otherwise
// a warning is shown.
void Com_mappart::Take(void (*take)(const MissionEntity&)) {
    if (!Campaign::IsPassed(*level_))
        return Refuse("map_gift_locked");
    AudioManager::Instance()->PlaySound(UISound::Click);
    take(*level_);
}

// Static, so that it fits the pointer that Take expects and can be called without a node.
void Com_mappart::OpenWheel(const MissionEntity& level) {
    const MissionId id(level.id);
    FairyUIManager::Instance()->ShowPanelNew(PanelName::NewSpinPanel,
                                             NewSpinPanelItem{.chapter = id.chapter, .level = id.level});
}

void Com_mappart::Show(const MissionEntity& level, const MissionEntity* choice) {
    const MissionId id(level.id);
    // Both members have to be set before the helpers below, which read them instead of taking the
    // level.
    level_ = &level;
    isOpen_ = Campaign::IsOpen(id.chapter, id.level);
    text_number->SetText(id.level);
    // The choice is compared by address, so it must be the same row of the table and not a copy.
    // Null rings nothing.
    ring->SetVisible(choice == &level);
    ShowFace(*ConfigManager::Instance()->GetLevelEntity(level.level));
    ShowGifts();
    ShowSideTasks(choice);
}

void Com_mappart::ShowFace(const LevelEntity& row) {
    const bool isPassed = Campaign::IsPassed(*level_), isNext = isOpen_ && !isPassed;
    kind->Turn(row.whichMission);
    state->Turn(isPassed ? "passed" : isOpen_ ? "open" : "locked");
    // Rows with `showMission` know only open and locked, so a passed one keeps the open icon. The
    // others have three looks, two of them named by the row.
    if (row.showMission)
        face->SetIcon(isOpen_ ? "level-node-boss" : "level-node-boss-locked");
    else
        face->SetIcon(isNext ? "level-node-open" : isPassed ? row.passIcon : row.lockIcon);
    if (!row.bossName.empty())
        text_boss->SetTextId(row.bossName);
    // A pulse that is running is left alone, as Show is called again and again and would make it
    // start over.
    if (!isNext)
        pulse->Stop();
    else if (!pulse->IsPlaying())
        pulse->PlayAgain(-1);
}

void Com_mappart::ShowGifts() {
    btn_gift->SetVisible(Campaign::HasGift(*level_));
    // A gift without an item is energy. Its amount is written only once the level is passed;
    // before that, and for items, the text is empty.
    const bool fillsEnergy = level_->getItem.empty();
    btn_gift->SetIcon(fillsEnergy ? "energy" : level_->getItemIcon);
    btn_gift->SetText(fillsEnergy && Campaign::IsPassed(*level_) ? SayEnergyGift() : "");
    btn_spin->SetVisible(Campaign::HasWheel(*level_));
    for (const Ref<ui::Button>& button : {btn_gift, btn_spin})
        button->FindController("ready")->Turn(Campaign::IsPassed(*level_) ? 1 : 0);
}

void Com_mappart::ShowSideTasks(const MissionEntity* choice) {
    const std::vector<Campaign::SideTask> tasks = Campaign::SideTasksOf(*level_);
    // Marks are only added, never removed. When a later level has fewer tasks, the surplus ones
    // are hidden below.
    while (sideMarks_.size() < tasks.size()) {
        const SideMark mark = ui::AddView<SideMark>(*this);
        mark.self->name = "side" + std::to_string(sideMarks_.size() + 1);
        mark.self->SetPosition(FirstSideMark + SideMarkStep * static_cast<float>(sideMarks_.size()));
        sideMarks_.push_back(mark);
    }
    for (std::size_t i = 0; i < sideMarks_.size(); ++i) {
        const SideMark& mark = sideMarks_[i];
        mark.self->SetVisible(i < tasks.size());
        if (i >= tasks.size())
            continue;
        const MissionEntity& mission = *tasks[i].mission;
        // A task that has opened but was not yet shown still looks locked and refuses presses, so
        // that ShowUnlocking can reveal it. It counts as open in the first Show that finds it
        // shown.
        const bool isOpen = tasks[i].isOpen && tasks[i].wasShown;
        mark.state->Turn(!isOpen ? "locked" : Campaign::IsPassed(mission) ? "passed" : "open");
        mark.chosen->Turn(choice == &mission ? "yes" : "no");
        // Set anew with each Show, as the mark may now stand for another task. The reference is to
        // the mission behind the pointer, not to the local list, which is gone by the time of the
        // press.
        mark.self->clicked.Set([this, &mission, isOpen] { Choose(mission, isOpen); });
    }
}

bool Com_mappart::ShowUnlocking() {
    MissionsManager& missions = *MissionsManager::Instance();
    const MissionId id(level_->id);
    bool isNew = isOpen_ && !Campaign::IsPassed(*level_) &&
                 !missions.CheckMissionPrograssPass(id.chapter, id.level, MissionType::Main);
    if (isNew) {
        // Noted as seen along with the playing, so that the next call does not play it again.
        missions.SetMissionPrograssShow(id.chapter, id.level, MissionType::Main);
        unlock->Play();
    }
    const std::vector<Campaign::SideTask> tasks = Campaign::SideTasksOf(*level_);
    for (std::size_t i = 0; i < tasks.size(); ++i)
        if (tasks[i].isOpen && !tasks[i].wasShown) {
            SideTaskManager::Instance()->SetDataShowAni(tasks[i].mission->id);
            // The marks stand in the order of the tasks, so the same index fits both. `at` throws
            // if Show has not made enough of them.
            sideMarks_.at(i).unlock->Play();
            isNew = true;
        }
    return isNew;
}
