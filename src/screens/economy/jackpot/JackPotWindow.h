/*
 * Declares the jackpot window, whose state is split between LotteryManager, which knows draws and
 * gifts, and three members here for the lamp. The Refresh methods only carry the manager's state
 * to the views and can be called again at any time, while BuildLamp is needed once per showing,
 * before a lamp can run. Cell, Gift and Lights each bundle the views of one repeated or composed
 * part.
 */
#pragma once

#include "app/ui/FairyUIBase.h"
#include "rules/economy/draws/LotteryManager.h"

/// The jackpot: the lamp with its twelve prizes, the three gifts of the day, and the grand prize.
class JackPotWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    using Milestone = LotteryManager::Milestone;
    struct Cell : ui::View {
        Ref<ui::Loader> icon, gloder_di1, gloder_di2;
        Ref<ui::Object> title, reward, text_level, effect;
        Ref<ui::Transition> show;
        const FieldList& Fields() const;
    };
    struct Gift : ui::View {
        Ref<ui::Object> icon, img_tick;
        Ref<ui::Transition> show;
        const FieldList& Fields() const;
    };
    struct Lights : ui::View {
        Ref<ui::Transition> showout0, showout1, stop;
        const FieldList& Fields() const;
    };

    void BuildLamp();
    void Refresh();
    // The flag of the notification makes no difference here.
    void RewardTaken(bool) { Refresh(); }
    void ClockSet();
    // With 0 seconds the bars jump to their values, otherwise they glide.
    void RefreshBars(float seconds) const;
    void RefreshGift(const Gift& gift, Milestone milestone, const std::string& picture) const;
    void RefreshGrandPrize() const;
    void RefreshButtons() const;
    void SetInGame(bool runs);
    void PutOutLights() const;

    bool HasDrawLeft();
    void DrawForDiamonds();
    void DrawForFilm();
    void RunLamp();
    void Light(int count);
    void LampStands();
    void AskForGift(Milestone milestone);

    Ref<ui::Group> com_zhuanpan;
    Ref<ui::Object> btn_return, btn_ads, btn_cost;
    // Needs a path of its own, since it lies inside btn_cost.
    ui::Child<ui::Group> price{"btn_cost.price"};
    Gift btn_3, btn_6, btn_9;
    Ref<ui::ProgressBar> bar, bar2, bar3;
    Ref<ui::Object> gloader_touch, gloder_reward, img_bird, n29, text_rewadname, text_lefttime;
    Lights com_lightpoint;
    Ref<ui::Controller> draw; ///< film, free
    Ref<ui::Transition> close;

    // In the order of HorseLempList, so an index here is also a place of the light.
    std::vector<Cell> cells_;
    int SelectIndex = 0; ///< cells that the light has passed in this run, from cell 0
    // True from the start of RunLamp until the winning cell has played its show; set through
    // SetInGame.
    bool inGame = false;
};
