#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/frontend/status/PurseCounter.h"

/// The status bar: what the player owns, the mail and the settings. What a reward window has shown flies here
/// and is counted. It lives through missions, hidden.
class ZhuangtaiWindow : public FairyUIBase {
public:
    static ZhuangtaiWindow* Instance(); ///< also while it is hidden; null before its first show

    /// The energy of a mission leaves the bar; then the action runs, whatever has become of the bar. At once
    /// when no bar shows.
    static void StartMissionOpen(PanelAction action);
    void ShowMailBadge(bool hasNews);

    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnAfterFrame() override;
    const FieldList& Fields() const override;

private:
    std::array<PurseCounter*, 4> Counters() const;
    PurseCounter* CounterOf(ItemType type) const;
    void ItemChangedCallback(ItemType type, int count);
    void FlyRewards();
    void CheckMail();
    void TogglePopup(ItemType type);
    void ClosePopup();
    void EndPopup(const ui::Touch& touch);
    void ShowPopup();

    Ref<PurseCounter> com_energy, com_coins, com_diamonds, com_tokens;
    Ref<ui::Button> btn_mail, btn_set;
    ui::Child<ui::Object> badge{"btn_mail.badge"};
    Ref<ui::Group> sky, popup;
    Ref<ui::Object> popup_arrow;
    Ref<ui::Text> text_energyTime, text_ticketTime;
    Ref<ui::Controller> about; ///< its pages are called like the items
    Ref<ui::Transition> powerMove, shake, drop;
    Ref<PurseCounter> explained_; ///< by the pop-up
    PanelName page_{};            ///< that it stands above; it goes with it
};
