/*
 * Declares the lobby panel, whose own state between frames is just the chosen mode and whether the
 * PvP bundle is still missing.
 */
#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/pvp/PvpModeListItem.h"

/// The lobby: two ways to play, and the way into a match for a ticket.
class PVPPanel : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    void Choose(PvpMode mode);
    void BtnStartOnClick();
    void ShowTickets();
    // Ignores which item changed and redraws the ticket count from ItemManager each time.
    void UpdateInfo(ItemType, int) { ShowTickets(); }
    void CheckGuide();

    void UpdateDownloadUI();

    Ref<ui::Button> btn_return, btn_paiming, btn_pvpshop, btn_wuqiku, btn_start;
    Ref<PvpModeListItem> btn_danren, btn_duoren;
    Ref<ui::Object> graph_hudtouch, season;
    Ref<ui::Text> text_time, text_pvppower, text_pvppowerdaojishi, text_choose;
    ui::Child<ui::Object> lab_remain{"btn_wuqiku.badge"};
    ui::Child<ui::Text> text_remain{"btn_wuqiku.badge.title"};
    Ref<ui::ProgressBar> bar_Download;
    Ref<ui::Button> btn_redownload;
    Ref<ui::Controller> Download;
    Ref<ui::Transition> power, redownload;
    PvpMode curPvpMode_ = PvpMode::None;
    // True while the bundle is missing; OnFrame polls only then, and the change from false to true
    // sends the request.
    bool isDownload_ = false;
};
