#include "gameplay/shooting/cameras/Tumble.h"

#include "engine/world/Clock.h"

void Tumble::Begin(const Clock& clock) { began_ = moved_ = clock.now; }

void Tumble::Follow(glm::vec3 middle, const Clock& clock) {
    constexpr float far = 0.12f; // metres; a limb that trembles doesn't count
    if (glm::distance(middle, place_) < far)
        return;
    place_ = middle;
    moved_ = clock.now;
}

bool Tumble::IsOn(const Clock& clock) const {
    constexpr double longest = 6, still = 0.5; // seconds
    return clock.now < began_ + longest && clock.now < moved_ + still;
}
