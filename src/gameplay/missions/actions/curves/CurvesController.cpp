/*
 * Moves objects along curves over time and calls back on arrival. DoCurve queues a move, and
 * OnFrame advances each one until its progress reaches 1.
 */
#include "gameplay/missions/actions/curves/CurvesController.h"

void CurvesController::DoCurve(SceneObject& obj, glm::vec3 startPos, glm::vec3 middlePos, glm::vec3 endPos,
                               float duration, std::function<void()> callback) {
    curveElements_.push_back(std::make_shared<CurveElement>(
        CurveElement{&obj, startPos, middlePos, endPos, duration, std::move(callback)}));
}

void CurvesController::ClearCurveElements() {
    // Cleared moves stop where they are, and their callbacks are not called.
    for (const auto& move : std::exchange(curveElements_, {}))
        move->IsRun = false;
}

glm::vec3 CurvesController::GetCurvePoint(glm::vec3 p0, glm::vec3 p1, glm::vec3 p2, float t) {
    t = std::clamp(t, 0.f, 1.f);
    // Halfway the weights are 0.25, 0.5 and 0.25: heights 0, 4 and 0 give 2, so the middle point
    // pulls the path without lying on it.
    return (1 - t) * (1 - t) * p0 + 2 * t * (1 - t) * p1 + t * t * p2;
}

float CurvesController::CurveElement::Progress() const {
    if (timer <= 0)
        return 0;
    // A duration of 0 gives 1 here without dividing.
    return timer >= duration ? 1 : timer / duration;
}

void CurvesController::OnFrame() {
    // A callback may add or clear moves, so a copy is walked; IsRun then skips those cleared in
    // this frame.
    for (const auto& move : std::vector(curveElements_)) {
        if (!move->IsRun)
            continue;
        move->timer += GetWorld().clock.delta;
        const float t = move->Progress();
        if (move->obj)
            move->obj->place.SetPosition(GetCurvePoint(move->startPos, move->middlePos, move->endPos, t));
        if (t < 1)
            continue;
        move->IsRun = false;
        std::erase(curveElements_, move);
        if (move->callback)
            move->callback();
    }
}
