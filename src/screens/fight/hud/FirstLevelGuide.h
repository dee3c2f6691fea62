#pragma once

#include "engine/ui/Ui.h"

class FightingPanel;

/// Hands a new player the controls one after the other, until the first level was won once: first none, then
/// the zoom, then fire and reload.
class FirstLevelGuide : public Component {
public:
    void Begin(); ///< at every show
    void End();   ///< the fight is decided
    bool IsLeading() const { return levelPass_1; }
    /// The zoom was turned. False when that is all about it.
    bool ZoomStep(float value);

    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    struct Bubble : ui::View {
        Ref<ui::Text> Text_tip1;
        const FieldList& Fields() const;
    };
    Routine Lead();
    Routine HandOver();
    void Say(int bubble, const char* textId); ///< and no other bubble; 0: none
    void ShowTrigger(bool show);

    Ref<FightingPanel> panel_;
    bool levelPass_1 = false;
    int step = 0; ///< times that the zoom was turned far enough
    Bubble Com_guide1, Com_guide2, Com_guide3, Com_guide4, Com_guide5, Com_guide6;
};
