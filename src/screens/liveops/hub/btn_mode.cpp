/*
 * Fills the card of one mode in separate steps, which set parts of the view and keep no state of
 * their own. The order counts where steps share a part: ShowTicket puts its icon over the one that
 * ShowWords gave cost_icon, and it writes the same texts as ShowReset and ShowRounds, so the last
 * call wins.
 */
#include "screens/liveops/hub/btn_mode.h"

#include "app/ui/Texts.h"
#include "core/TimeMgr.h"
#include "data/rows/Progress.h"
#include "rules/economy/ItemManager.h"
#include "screens/liveops/hub/EventMode.h"

FIELDS(btn_mode, di, icon, title, text_desc, text_time, text_tip, recom_icon, cost_icon, reward_icon,
       cost_desc, cost_title, list_money, lab_new, btn_info, region, btn_chapter_last, btn_chapter_next,
       img_lock, bar, bar_title, btn_redownload, activityMode, lockedMode, cost, Download, redownload,
       newEventShow)

void btn_mode::ShowWords(const ActivityEntity& row) const {
    di->SetIcon(row.bgUrl);
    icon->SetIcon(row.activityTitleIcon);
    cost_icon->SetIcon(row.activityTitleIcon);
    recom_icon->SetIcon(row.weaponIcon);
    title->SetTextId(row.title);
    text_desc->SetTextId(row.titleDesc);
    cost->Turn(row.costType);
}

void btn_mode::ShowLock(const char* whyClosed, bool isOpen) const {
    lockedMode->Turn(isOpen ? "open" : "locked");
    text_tip->SetTextId(whyClosed);
}

void btn_mode::ShowReset() const {
    const TimeMgr::DaysAndHours left = TimeMgr::Instance()->GetNowLastTime();
    // 1 day and 3 hours give 27. At 0 a text without a number is used.
    const int hours = left.days * 24 + left.hours; // a whole day, when it has just begun
    text_time->SetText(hours > 0 ? Texts::Say("event_reset", {std::to_string(hours)})
                                 : Texts::Say("event_reset01"));
}

void btn_mode::ShowRounds(const RoundsLeft& rounds) const {
    // With 0 free rounds and 2 films, the film text goes with 2. With 1 free and 2 films, the
    // plain text goes with 1. With nothing left, it is the plain text and 0.
    cost_desc->SetTextId(rounds.NeedsFilm() ? "event_timelastads" : "event_timelast");
    cost_title->SetText(rounds.Next());
}

void btn_mode::ShowTicket() const {
    cost_icon->SetIcon(ItemManager::GetItemAniURL("Ticket"));
    // The price is one ticket. How many the player holds goes into the line of the time instead.
    cost_title->SetText(1);
    text_time->SetText(
        Texts::Say("event_tickets", {std::to_string(ItemManager::Instance()->GetItem(ItemType::Ticket))}));
}

void btn_mode::ShowPay(const std::string& badge, int coins) const {
    reward_icon->SetIcon(badge);
    // reward_icon lies inside lab_new, so a mode without a badge hides the whole group.
    lab_new->SetVisible(!badge.empty());
    list_money->SetCount(coins);
}

void btn_mode::ShowRegion(const std::string& name, bool isLocked) const {
    region->SetText(name);
    img_lock->SetVisible(isLocked);
}
