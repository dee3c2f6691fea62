/*
 * Draws the score, clock, warnings, kill list and protection bar over a running match. The match
 * pushes its news in through the public methods, which compare with the values last shown so that
 * animations play on a change only. DoShowAnimation resets those values and the kill list, since
 * the panel can be shown again for another match. In team matches it also opens and closes the
 * scoreboard.
 */
#include "screens/pvp/match/PvpScoreInfoPanel.h"

#include "app/GameManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/TimeLeft.h"
#include "app/ui/payloads/Modes.h"
#include "core/PanelName.h"
#include "data/rows/Arsenal.h"
#include "engine/input/Input.h"
#include "gameplay/pvp/PvpMatchCtrl.h"
#include "gameplay/pvp/PvpPlayerCtrl.h"
#include "rules/pvp/PvpMgr.h"
#include "screens/fight/hud/FightKeys.h"
#include "screens/pvp/match/FighterWeapon.h"
#include "screens/pvp/match/PvpSoloGetScoreWindow.h"
#include "screens/pvp/match/PvpTabWindow.h"

FIELDS(PvpScoreInfoPanel, text_time, text_desc, text_play, text_npc, text_warning, btn_tab, bar_invincible,
       com_Warning, list_kill, mode, Allied, Enemy, Overtime, warning)
FIELDS(PvpScoreInfoPanel::KillLine, text_name1, text_name2, icon, killer, victim, show)

namespace {

// From this second down to the last, each new second plays Overtime: 11 doesn't, 10 does.
constexpr int LastSeconds = 10;
constexpr std::size_t MostKills = 4;

bool IsTeamMatch() { return PvpMgr::Instance()->curPvpMode == PvpMode::Multi; }

} // namespace

void PvpScoreInfoPanel::OnInit() {
    // The hooks set in RegisterMatchWindows reach the panel through this, and PvpTabWindow uses it
    // to bring the button back.
    Instance = this;
    FightKeys::ShowKey("scores", *btn_tab);
}

void PvpScoreInfoPanel::OnAddEvent() { OnClick(btn_tab, &PvpScoreInfoPanel::OpenTab); }

void PvpScoreInfoPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    mode->Turn(IsTeamMatch() ? "teams" : "duel");
    const PvpMatchCtrl* match = PvpMatchCtrl::Current();
    // Protection may have begun before the panel shows, so its state is asked for here as well.
    ShowBarInvincible(match && match->selfCtrl && match->selfCtrl->IsInvincible());
    ShowTabBtn(IsTeamMatch());
    com_Warning->SetVisible(false);
    kills_.clear();
    list_kill.Fill(kills_, {this, &PvpScoreInfoPanel::ShowKill});
    // A first report of 0 to 0 therefore plays nothing.
    oldMy_ = oldOther_ = 0;
    // No second that is shown equals -1, so the first report is written even when it is 0.
    oldSeconds_ = -1;
}

/// The key opens the scoreboard and closes it again.
void PvpScoreInfoPanel::OnFrame() {
    // A duel has no scoreboard to open, and a hidden panel mustn't answer the key.
    if (!mainUI->IsVisible() || !IsTeamMatch() || !input::Input::Current().IsPressed("scores"))
        return;
    if (auto* tab = FairyUIManager::Instance()->GetPanel<PvpTabWindow>(PanelName::PvpTabWindow);
        tab && tab->mainUI->IsVisible())
        tab->Close();
    else
        OpenTab();
}

void PvpScoreInfoPanel::OpenTab() {
    const PvpMatchCtrl* match = PvpMatchCtrl::Current();
    if (!match || !match->IsFighting())
        return;
    // The button stays away while the board is open; PvpTabWindow::DoHideAnimation shows it again.
    ShowTabBtn(false);
    FairyUIManager::Instance()->ShowPanelNew(PanelName::PvpTabWindow, PvpTabWindowItem{.isTab = true});
}

// --- What the match tells

void PvpScoreInfoPanel::RefreshInfo(int own, int others, bool isPoint) {
    text_play->SetText(own);
    text_npc->SetText(others);
    // The exchange stores the new score and yields the old one in one step. Going from 1 to 2
    // plays the animation, a second report of 2 doesn't.
    if (std::exchange(oldMy_, own) != own)
        Allied->Play();
    if (std::exchange(oldOther_, others) != others)
        Enemy->Play();
    if (isPoint)
        FairyUIManager::Instance()->ShowPanelNew(PanelName::PvpSoloGetScoreWindow,
                                                 PvpSoloGetScoreWindowItem{own, others});
}

/// Comes every frame.
void PvpScoreInfoPanel::RefreshTextDesc(int seconds, bool isOvertime) {
    // Without this the texts would be set, and Overtime started again, on every frame of the same
    // second.
    if (std::exchange(oldSeconds_, seconds) == seconds)
        return;
    text_time->SetText(TwoDigits(seconds));
    text_desc->SetTextId(isOvertime ? "pvp_overtime" : "pvp_roundtime");
    if (seconds <= LastSeconds)
        Overtime->Play();
}

void PvpScoreInfoPanel::ShowWarningText(std::string_view textId, bool force, bool passes) {
    // A warning already on show keeps its place unless the new one is forced.
    if (!force && com_Warning->IsVisible())
        return;
    text_warning->SetTextId(std::string(textId));
    com_Warning->SetVisible(true);
    // The animation's end hides the warning only if it passes. One that doesn't stays up and holds
    // back later ones that aren't forced.
    warning->Play({this, [this, passes] {
                       if (passes)
                           com_Warning->SetVisible(false);
                   }});
}

// Starts full and drains to 0 over invincibleDuration, so the bar itself tells the time left. Each
// call fills it again.
void PvpScoreInfoPanel::ShowBarInvincible(bool show) {
    bar_invincible->SetVisible(show);
    bar_invincible->SetFull(100);
    bar_invincible->SetValue(100);
    if (show)
        bar_invincible->TweenTo(0, PvpPlayerCtrl::invincibleDuration);
}

void PvpScoreInfoPanel::ShowKillListItem(const Player& killer, const Player& victim, PvpCamp killerSide) {
    // The side is tested before the uid, so nobody on the other side is taken for self or mate.
    const auto side = [](const Player& player, bool isAllied) {
        return !isAllied ? Who::Rival : player.uid == GameManager::UID() ? Who::Self : Who::Mate;
    };
    const bool isOurs = killerSide == PvpCamp::Allied;
    // The victim belongs to the side opposite the killer. When a rival fells the player, isOurs is
    // false: the killer becomes Rival and the victim Self.
    kills_.push_back({killer.nickname, victim.nickname, side(killer, isOurs), side(victim, !isOurs),
                      WeaponPictureOf(killer)});
    // A fifth kill pushes out the oldest, which stands at the front.
    if (kills_.size() > MostKills)
        kills_.erase(kills_.begin());
    list_kill.Fill(kills_, {this, &PvpScoreInfoPanel::ShowKill});
    // The newest line is the last one, index 3 when four are shown. It exists only after the list
    // has been filled.
    list_kill.At(static_cast<int>(kills_.size()) - 1)->show->Play();
}

void PvpScoreInfoPanel::ShowKill(const KillLine& line, const Kill& kill) {
    line.text_name1->SetText(kill.killer);
    line.text_name2->SetText(kill.victim);
    // The enum's order is the order of the controller's pages: Self 0, Mate 1, Rival 2. Changing
    // one means changing the other.
    line.killer->Turn(static_cast<int>(kill.killerIs));
    line.victim->Turn(static_cast<int>(kill.victimIs));
    line.icon->SetIcon(kill.weapon);
}
