#include "gameplay/shooting/cameras/Tumble.h"

#include "engine/world/Clock.h"

void Tumble::Begin(const Clock& clock, double longest) {
    began_ = moved_ = clock.now;
    latest_ = began_ + longest;
}

void Tumble::Follow(glm::vec3 middle, float height, const Clock& clock) {
    constexpr float far = 0.2f;     // metres; a limb that trembles doesn't count
    constexpr float upright = 0.9f; // gas and current let him stand for a while
    constexpr double toppling = 3;  // seconds; a chair may hold him for good
    const bool isUp = height > upright && clock.now < began_ + toppling;
    if (glm::distance(middle, place_) < far && !isUp)
        return;
    place_ = middle;
    GoOn(clock);
}

void Tumble::GoOn(const Clock& clock) { moved_ = clock.now; }

bool Tumble::IsOn(const Clock& clock) const {
    constexpr double still = 0.5; // seconds
    return clock.now < latest_ && clock.now < moved_ + still;
}
