#pragma once

#include "core/TSingleton.h"

/// Carries objects along arcs, in game time. Moves are never merged: of two on one object the later one
/// places it last. One whose object is gone still runs its time and calls back.
class CurvesController : public TSingleton<CurvesController> {
public:
    /// The arc leaves towards `middlePos` and does not pass through it. The callback may start and drop
    /// moves; what it starts begins with the next frame.
    void DoCurve(SceneObject& obj, glm::vec3 startPos, glm::vec3 middlePos, glm::vec3 endPos, float duration,
                 std::function<void()> callback = {});
    void ClearCurveElements(); ///< nobody is called back
    /// `t` counts from 0 to 1, and no farther.
    static glm::vec3 GetCurvePoint(glm::vec3 p0, glm::vec3 p1, glm::vec3 p2, float t);

    void OnFrame() override;

private:
    struct CurveElement {
        Ref<SceneObject> obj;
        glm::vec3 startPos, middlePos, endPos;
        float duration; ///< seconds
        std::function<void()> callback;
        float timer = 0;
        bool IsRun = true;

        float Progress() const;
    };

    std::vector<std::shared_ptr<CurveElement>> curveElements_;
};
