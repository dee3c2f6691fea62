/*
 * Passes each stage of a drag to its callback, testing it first because calling an empty
 * std::function throws an exception.
 */
#include "gameplay/shooting/cameras/TouchController.h"

void TouchController::TellBegin() const {
    if (callbacks_.begin)
        callbacks_.begin();
}

void TouchController::TellMove(glm::vec2 way) const {
    if (callbacks_.move)
        callbacks_.move(way);
}

void TouchController::TellScale(float distance) const {
    if (callbacks_.scale)
        callbacks_.scale(distance);
}

void TouchController::TellEnd() const {
    if (callbacks_.end)
        callbacks_.end();
}
