/*
 * Registers outlines while they are enabled and works out their strength from the time of the last
 * switch, so a fade needs no step in each frame.
 */
#include "engine/picture/things/Outline.h"

#include "engine/picture/things/Active.h"
#include "engine/world/World.h"

namespace picture {

namespace {

constexpr double fadeTime = 0.25; ///< Seconds, also while the game stands still.

} // namespace

FIELDS(Outline, colour, throughWalls)
FIELDS(OutlineView, downSampling, iterations, minSpread, spread, intensity)

void Outline::OnEnabled() { Active<Outline>::Add(*this); }
void Outline::OnDisabled() { Active<Outline>::Remove(*this); }

void Outline::Show(bool shown, Change how) {
    if (shown == shown_)
        return;
    shown_ = shown;
    // A switch so long ago makes the share 1, so there is no fade.
    since_ = how == Change::Fading ? GetWorld().clock.realNow : -1e9;
}

float Outline::Strength() const {
    const auto share = static_cast<float>(std::clamp((GetWorld().clock.realNow - since_) / fadeTime, 0., 1.));
    // A tenth of a second after a fading hide the share is 0.4 and the strength 0.6.
    return shown_ ? share : 1 - share;
}

} // namespace picture
