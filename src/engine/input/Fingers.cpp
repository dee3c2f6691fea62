/*
 * Queues what fingers do and turns the queue into touches when a frame begins. BeginFrame drops
 * the touches that ended, sets the others to rest and offers Apply the changes in order; those it
 * refuses wait for the next frame.
 */
#include "engine/input/Fingers.h"

#include <algorithm>

namespace input {

void Fingers::Put(int finger, glm::vec2 place) { changes_.push_back({finger, Phase::Began, place, {}}); }

void Fingers::Move(int finger, glm::vec2 place) { changes_.push_back({finger, Phase::Moved, place, {}}); }

void Fingers::Lift(int finger) { changes_.push_back({finger, Phase::Ended, {}, {}}); }

void Fingers::Cancel(int finger) {
    // What still waits for this finger is dropped, so that the cancelling counts in the next frame
    // and not behind it.
    std::erase_if(changes_, [finger](const Touch& change) { return change.finger == finger; });
    changes_.push_back({finger, Phase::Cancelled, {}, {}});
}

void Fingers::CancelAll() {
    changes_.clear();
    for (const Touch& touch : touches_)
        Cancel(touch.finger);
}

void Fingers::BeginFrame() {
    std::erase_if(touches_, [](const Touch& touch) { return touch.phase >= Phase::Ended; });
    for (Touch& touch : touches_) {
        touch.phase = Phase::Resting;
        touch.way = {};
    }
    std::vector<Touch> later;
    for (const Touch& change : changes_) {
        // Once one change of a finger waits, its later ones wait too, or they would overtake it.
        // Down, up and down again between two frames thus take three frames.
        const bool waits =
            std::ranges::any_of(later, [&](const Touch& other) { return other.finger == change.finger; });
        if (waits || !Apply(change))
            later.push_back(change);
    }
    changes_ = std::move(later);
}

/// False when the finger's touch tells of something else in this frame.
bool Fingers::Apply(const Touch& change) {
    const auto touch = std::ranges::find(touches_, change.finger, &Touch::finger);
    if (touch == touches_.end()) {
        if (change.phase == Phase::Began)
            touches_.push_back(change);
        // Without a touch there is nothing to move or end, so the change is used up, as with a
        // pointer that moves with no button down.
        return true;
    }
    if (touch->phase != Phase::Resting && touch->phase != Phase::Moved)
        return false;
    touch->phase = change.phase;
    if (change.phase == Phase::Moved) {
        // Several moves in a frame add up: from 10 to 14 to 20 gives a way of 10.
        touch->way += change.place - touch->place;
        touch->place = change.place;
    }
    return true;
}

} // namespace input
