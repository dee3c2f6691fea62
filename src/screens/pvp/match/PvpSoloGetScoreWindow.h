#pragma once

#include "app/ui/FairyUIBase.h"

struct PvpSoloGetScoreWindowItem {
    int own = 0, others = 0; ///< points
};

/// The score of a duel after a round, for a moment.
class PvpSoloGetScoreWindow : public FairyUIBase {
public:
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

private:
    Ref<ui::Text> text_player, text_npc;
    Ref<ui::Transition> show;
};
