/*
 * Presents both sides of a match while five seconds run down. Each show takes the players and
 * hideAction_ from the payload, fills the two lists and starts the first pulse. OnFrame counts
 * left_ down, repeats the pulse about every second and hides the panel once left_ is below zero.
 * hideAction_ is called from DoHideAnimation, not from the countdown itself.
 */
#include "screens/pvp/PvpMissionBiefingPanel.h"

#include "app/audio/AudioManager.h"
#include "app/ui/FairyUIManager.h"
#include "app/ui/TimeLeft.h"
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"
#include "rules/pvp/PvpMgr.h"
#include "screens/pvp/match/FighterWeapon.h"

FIELDS(PvpMissionBiefingPanel, text_time, group_coldTime, text_start, list_id, list_id2, faces, mode,
       daojishi)
FIELDS(PvpMissionBiefingPanel::Entry, title, text_id, Gloader_Country, Gloader_weapon, side, show, show_right)

namespace {
constexpr float seconds = 5;
constexpr double secondsBetweenEntries = 0.2;
} // namespace

void PvpMissionBiefingPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const auto match = PayloadOrDefault<PvpMissionBiefingItem>();
    hideAction_ = match.hideAction;
    left_ = seconds;
    startPvp_ = true;
    text_time->SetText(TwoDigits(static_cast<int>(seconds)));
    group_coldTime->SetVisible(true);
    text_start->SetVisible(false);
    const auto fill = [this](const ui::Cells<Entry>& list, const PvpMgr::Players& players, bool isOwnSide) {
        list.Fill(players, [=, this](const Entry& entry, const std::shared_ptr<Player>& player, int index) {
            ShowPlayer(entry, *player, index);
            entry.side->Turn(isOwnSide ? "own" : "other");
            Enter(isOwnSide ? entry.show : entry.show_right, index);
        });
    };
    // faces needs exactly one player a side, which isDuel makes sure of before front() is read; 1
    // against 2 counts as teams.
    const bool isDuel = match.left.size() == 1 && match.right.size() == 1;
    mode->Turn(isDuel ? "duel" : "teams");
    if (isDuel)
        faces.Show(*match.left.front(), *match.right.front());
    fill(list_id, match.left, true);
    fill(list_id2, match.right, false);
    Pulse();
}

/// Nicknames come from outside: this text reads no markup.
void PvpMissionBiefingPanel::ShowPlayer(const Entry& entry, const Player& player, int index) const {
    entry.title->SetText(std::to_string(index + 1) + ".");
    entry.text_id->SetText(player.nickname);
    const CountryEntity* country = ConfigManager::Instance()->GetCountryEntity(player.country);
    entry.Gloader_Country->SetIcon(country ? FairyUIManager::GetFlagPhotoPath(country->photoF) : "");
    entry.Gloader_weapon->SetIcon(WeaponPictureOf(player));
}

/// One after the other.
void PvpMissionBiefingPanel::Enter(const Ref<ui::Transition>& entry, int index) {
    entry->Play();
    // Held right after its start until its turn: index 0 goes on with no delay, index 3 after 0.6
    // s. The entry may be gone by then, hence the test.
    entry->Pause(true);
    After(secondsBetweenEntries * index, [entry] {
        if (entry)
            entry->Pause(false);
    });
}

void PvpMissionBiefingPanel::Pulse() {
    sincePulse_ = 0;
    daojishi->Play();
    AudioManager::Instance()->PlaySound(UISound::CountDown);
}

void PvpMissionBiefingPanel::OnFrame() {
    if (!startPvp_)
        return;
    const float passed = GetWorld().clock.delta;
    left_ -= passed;
    sincePulse_ += passed;
    if (sincePulse_ >= 1)
        Pulse();
    // The last second belongs to the start text: at 1.5 the clock reads 01, at 0.9 text_start
    // takes its place.
    group_coldTime->SetVisible(left_ >= 1);
    text_start->SetVisible(left_ < 1);
    text_time->SetText(TwoDigits(static_cast<int>(std::max(0.f, left_))));
    if (left_ >= 0)
        return;
    HideCurPanel();
    AudioManager::Instance()->PlaySound(UISound::PvpStart);
}

void PvpMissionBiefingPanel::DoHideAnimation() {
    startPvp_ = false;
    // Emptied before the call, so hiding twice cannot run it twice.
    if (hideAction_)
        std::exchange(hideAction_, nullptr)();
    FairyUIBase::DoHideAnimation();
}
