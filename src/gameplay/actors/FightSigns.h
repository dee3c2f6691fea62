#pragma once

#include "core/Types.h"
#include "engine/base/Ref.h"

class SceneObject;

/// A bar that shows how much life somebody has left.
class HpBar {
public:
    virtual ~HpBar() = default;
    virtual void Hurt(float max, float old, float now) = 0;
};

/// What missions ask of the fight's screens, which set these. Until then nothing is shown.
struct FightSigns {
    enum class Bar { Enemy, Boss, Partner, Rival };

    /// A full bar above a head. The screens may dispose it at any time; the next hit asks for a new one.
    static inline Ref<HpBar> (*showBar)(Bar kind, float max, SceneObject& head) =
        [](Bar, float, SceneObject&) { return Ref<HpBar>(); };
    /// Points to whoever has hit the player.
    static inline void (*showHurtArrow)(const SceneObject& attacker) = [](const SceneObject&) {};
    /// The banner of a kill that counts.
    static inline void (*showKillTip)(HitType type, HitPos pos) = [](HitType, HitPos) {};
    /// The buttons and bars of the player; gone once the fight is decided.
    static inline void (*showControls)(bool show) = [](bool) {};
    /// What a shot was worth, as a text id: above the middle when it was good, else below.
    static inline void (*showWorth)(std::string_view textId, bool good) = [](std::string_view, bool) {};

    // The clock and the counter of the side modes.
    static inline void (*showClock)(float seconds) = [](float) {};
    static inline void (*showCount)(int now, int needed) = [](int, int) {};
    static inline void (*flashClock)() = [] {}; ///< time was lost
};
