/*
 * Declares the briefing panel and the row type that both of its player lists share.
 */
#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/pvp/match/Duellists.h"

struct Player;

/// The two sides of a match, face to face, and five seconds until it begins.
class PvpMissionBiefingPanel : public FairyUIBase {
public:
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    // One player's row. side picks the page for own or other, and just one of the two transitions
    // plays: show in the left list, show_right in the right.
    struct Entry : ui::View {
        Ref<ui::Text> title, text_id;
        Ref<ui::Loader> Gloader_Country, Gloader_weapon;
        Ref<ui::Controller> side;
        Ref<ui::Transition> show, show_right;
        const FieldList& Fields() const;
    };
    void ShowPlayer(const Entry& entry, const Player& player, int index) const;
    void Enter(const Ref<ui::Transition>& entry, int index);
    void Pulse();

    Ref<ui::Text> text_time;
    Ref<ui::Object> group_coldTime, text_start;
    ui::Cells<Entry> list_id, list_id2;
    Duellists faces;
    Ref<ui::Controller> mode;
    Ref<ui::Transition> daojishi;
    PanelAction hideAction_;
    float left_ = 0;       ///< seconds until the fight
    float sincePulse_ = 0; ///< seconds
    // False before the show and after the hide, which keeps OnFrame idle.
    bool startPvp_ = false;
};
