/*
 * Declares the card as a view whose Show methods write to its parts and leave the choice of mode
 * to the caller. A Child member carries the dotted path of a part inside another component, while
 * a Ref member has none.
 */
#pragma once

#include "engine/ui/Ui.h"

// Both are only taken by reference here, so their names are enough.
struct ActivityEntity;
struct RoundsLeft;

/// UI/btn_mode: the card of one mode on the hub's wall.
struct btn_mode : ui::View {
    void ShowWords(const ActivityEntity& row) const;
    void ShowLock(const char* whyClosed, bool isOpen) const;
    void ShowReset() const; ///< when the day's rounds come back
    void ShowRounds(const RoundsLeft& rounds) const;
    // Takes the place of ShowReset and ShowRounds, since it writes to text_time and cost_title
    // too.
    void ShowTicket() const;
    void ShowPay(const std::string& badge, int coins) const;
    void ShowRegion(const std::string& title, bool isLocked) const;

    Ref<ui::Loader> di, icon;
    Ref<ui::Text> title, text_desc, text_time, text_tip;
    ui::Child<ui::Loader> recom_icon{"lab_recom.icon"}, cost_icon{"lab_cost.icon"},
        reward_icon{"lab_new.icon"};
    ui::Child<ui::Text> cost_desc{"lab_cost.text_desc"}, cost_title{"lab_cost.title"};
    Ref<ui::List> list_money;
    Ref<ui::Group> lab_new;
    Ref<ui::Button> btn_info;

    // Only agents choose a region.
    ui::Child<ui::Text> region{"lab_position.title"};
    ui::Child<ui::Button> btn_chapter_last{"lab_position.btn_chapter_last"},
        btn_chapter_next{"lab_position.btn_chapter_next"};
    ui::Child<ui::Object> img_lock{"lab_position.img_lock"};

    // No Show method sets these three or the controller Download.
    ui::Child<ui::ProgressBar> bar{"Com_Download.bar"};
    ui::Child<ui::Text> bar_title{"Com_Download.text_bytes"};
    ui::Child<ui::Button> btn_redownload{"Com_Download.btn_redownload"};

    Ref<ui::Controller> activityMode, lockedMode, cost, Download;
    Ref<ui::Transition> redownload, newEventShow;

    const FieldList& Fields() const;
};
