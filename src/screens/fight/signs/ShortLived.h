#pragma once

#include "engine/ui/objects/Shown.h"

/// On the scene object of something shown: frees it 1.5 seconds of game time after its first frame.
class ShortLived : public Component {
public:
    void OnFirstFrame() override {
        constexpr float seconds = 1.5f;
        ui::Tween::Wait(seconds).For(*this).OnEnd(
            {this, [this] { Object().Get<ui::Shown>()->object->Free(); }});
    }
};

class KillTipItem : public ShortLived {};
class HurtTipItem : public ShortLived {};
