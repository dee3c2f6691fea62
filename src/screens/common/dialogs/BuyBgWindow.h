#pragma once

#include "app/ui/FairyUIBase.h"

/// Waits for an answer of the host and takes all touches. Without a payload it gives up after 10 s of game
/// time.
class BuyBgWindow : public FairyUIBase {
public:
    void DoShowAnimation() override;
    void DoHideAnimation() override;

private:
    Ref<ui::Tween> delay_;
};
