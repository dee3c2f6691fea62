/*
 * Holds four small components, each of which tries out one effect by itself: a glow, a leap, a
 * spin and a cutscene. They share nothing with each other and take their settings from their
 * listed fields.
 */
#include "main/developer/trials/SmallTrials.h"

#include "core/scene/AnimEventTools.h"
#include "core/scene/GameObjectUtil.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Timeline.h"
#include "engine/base/Log.h"
#include "engine/world/World.h"
#include "gameplay/missions/actions/curves/CurvesController.h"

FIELDS(Test_FeiNieEr, renderer, _upgradeFeedbackColor, _upgradeFeedbackCurve, _upgradeFeedbackSpeed)
FIELDS(Test_Jump, startPos, middlePos, endPos, duration)
FIELDS(Test_Rotate, rotateObj, axis, rotateSpeed)
FIELDS(Test_Timeline, cg_01)

Routine Test_FeiNieEr::Glow() {
    // Time advances by the frame's delta times the speed, so at a speed of 2 the curve is run
    // through in half a second.
    for (float time = 0; time < 1; time += GetWorld().clock.delta * _upgradeFeedbackSpeed) {
        renderer->SetColour("_FresnerColor",
                            _upgradeFeedbackColor * std::clamp(_upgradeFeedbackCurve.At(time), 0.f, 1.f));
        co_await NextFrame();
    }
    Log::Information("...");
}

void Test_Jump::OnFirstFrame() {
    After(0.5, [this] {
        CurvesController::Instance()->DoCurve(Object(), startPos, middlePos, endPos, duration,
                                              [] { Log::Information("...."); });
    });
}

void Test_Rotate::OnAfterFrame() {
    // The object to turn is optional; without one the frame does nothing.
    if (rotateObj)
        rotateObj->place.Turn(axis * GetWorld().clock.delta * rotateSpeed);
}

void Test_Timeline::PlayCG() {
    SceneObject& cutscene = GameObjectUtil::Clone(*cg_01, &Object());
    // The clone's animators get their AnimEventTools before the timeline plays, so that the
    // component is there from the first animation event on.
    for (const animation::Animator* animator : cutscene.GetAll<animation::Animator>(true))
        GameObjectUtil::GetOrCreatComponent<AnimEventTools>(animator->Object());
    if (auto* timeline = cutscene.Get<animation::Timeline>())
        timeline->Play();
}
