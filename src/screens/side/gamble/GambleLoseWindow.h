#pragma once

#include "app/ui/FairyUIBase.h"
#include "rules/economy/RewardList.h"

/// The end of a run: after a bomb the player goes on, for diamonds or once for a film, or gives up; after the
/// last round he takes it all home. Also opens on the map, while a bomb waits for its answer.
class GambleLoseWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    enum Page { Bomb, BombWithFilm, Completed }; ///< of continueType

    struct Gun : ui::View {
        Ref<ui::Loader> gloader_gun;
        Ref<ui::Text> text_guntier, text_gunname;
        const FieldList& Fields() const;
    };
    void ShowPrizes();
    void ShowGun(const Gun& cell, const std::string& code);
    void PayOn();
    void GoOn(bool isPaid);
    static void Resume(bool isPaid);

    Ref<ui::Button> btn_continue, btn_freecontinue, btn_giveup, btn_getit;
    ui::Child<ui::Text> text_cashcount{"cash.text_count"}, text_medalscount{"medals.text_count"},
        text_diacount{"diamonds.text_count"};
    Ref<ui::Object> text_continuedesc, text_EMPTY;
    Ref<ui::Loader> Gloader3D_leftlihua, Gloader3D_rightlihua; ///< fireworks
    ui::Cells<Gun> list_gun;
    Ref<ui::Controller> continueType;
    Ref<ui::Transition> close;
    int resetDiamond = 0; ///< price of the next continue
    RewardList rewards;   ///< that a completed run has granted
};
