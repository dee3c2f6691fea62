#pragma once

#include "app/ui/FairyUIBase.h"

/// The week of masks: a gift for every day on which a photo job was won, and somebody in the dress of the
/// week. A gift that was not taken waits. Without its bundles the figure stays away.
class HalloweenSignWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnLanguageChange() override { Refresh(); }
    void OnDisabled() override;
    const FieldList& Fields() const override;

private:
    struct Gift : ui::View {
        Ref<ui::Loader> gloader_reward, gloader_rewardbg;
        Ref<ui::Text> text_daynumber;
        Ref<ui::Controller> state; ///< locked, waiting, due, taken
        Ref<ui::Transition> get;
        const FieldList& Fields() const;
    };
    void Refresh();
    void ShowGift(const Gift& cell, int day);
    void ShowFigure();
    void Claim(int day);
    void SetClaiming(bool claiming);

    Ref<ui::Text> text_taskdesc_0;
    Ref<ui::Object> btn_close, btn_play;
    ui::Cells<Gift> list_giftgroup;
    Ref<ui::Holder> Ggraph_mode;
    Ref<ui::Transition> show, close, owned;
    Ref<ui::Controller> UIstate, download;

    Ref<SceneObject> player_; ///< only while the window shows
};
