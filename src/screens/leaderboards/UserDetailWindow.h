#pragma once

#include "app/ui/FairyUIBase.h"
#include "core/Types.h"

struct Player;

struct UseDescWindowItem {
    std::shared_ptr<const Player> player{};
    RankMode mode = RankMode::NONE;
};

/// The card of somebody from a leaderboard: what he wears and shoots with, and what he has done. Takes a
/// UseDescWindowItem. The figure waits for its bundles; the texts don't.
class UserDetailWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override { HideAfter(close); }
    void OnFrame() override;
    void OnDisabled() override { FreeFigure(); }
    const FieldList& Fields() const override;

private:
    struct Slot : ui::View {
        Ref<ui::Loader> gloader_di, gloader_icon;
        const FieldList& Fields() const;
    };

    void RefreshMode();
    void ShowFigure();
    void FreeFigure();
    void RefreshInfo();
    void RefreshGear();
    void Request() const;
    bool IsEquipmentReady() const;

    Ref<ui::Button> btn_close, btn_redownload;
    Ref<ui::Holder> Ggraph_Mode1;
    Ref<ui::Loader> gloader_flag, gloader_rankicon, gloader_car;
    Ref<ui::Text> text_user, text_id, text_rankname, text_ranknum, text_winround, text_maxmum, text_winrate,
        text_beststage, text_bestscore, text_mile, text_carname;
    ui::Child<ui::Text> text_power{"power.title"};
    ui::Cells<Slot> list_gear;
    Ref<ui::ProgressBar> bar;
    Ref<ui::Controller> download, state, monthlycard;
    Ref<ui::Transition> close, redownload;

    UseDescWindowItem item_;
    std::string curWeapon_, curEquips_; ///< of the figure
    Ref<SceneObject> figure_;           ///< only while the window shows
    bool isFetching_ = false;
};
