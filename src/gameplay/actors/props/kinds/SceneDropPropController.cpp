/*
 * Makes a hanging prop fall: `Init` works out the three points of its path, `DoLogic` starts the
 * curve, and `OnFrame` turns the object while it is Dropping. `ChangeState` handles striking and
 * landing, and whichever comes first spreads the panic. The points must exist before a hint is
 * shown, since the marker lies at the landing point.
 */
#include "gameplay/actors/props/kinds/SceneDropPropController.h"

#include "app/audio/AudioManager.h"
#include "app/effects/EffectManager.h"
#include "gameplay/missions/actions/curves/CurvesController.h"

FIELDS_AFTER(ScenePropController, SceneDropPropController, type, damage, dropOffsetX, dropOffsetZ, dropHeight,
             dropTime, rotateSpeed, reboundForce, reboundDir)

void SceneDropPropController::Init() {
    constexpr float deadly = 99999;
    ScenePropController::Init();
    // The id `100` gives FlowerPot, `101` Billboard and `102` AirConditioner; with other ids the
    // authored type stays.
    type = TypeOfId(100, Type::FlowerPot, Type::AirConditioner, type);
    damage = damage == 0 ? 0 : deadly;
    startPos_ = GetPlace().Position();
    // The middle point lies level with the start, straight above the landing point. From (3, 8, 2)
    // with offsets of 1 and a `dropHeight` of 0, the path runs by (4, 8, 3) to (4, 0, 3).
    midPos_ = startPos_ + glm::vec3(dropOffsetX, 0, dropOffsetZ);
    endPos_ = {midPos_.x, dropHeight, midPos_.z};
    // Brings the angle into the range from -180 to 180, so that 350 counts as -10 and the way to
    // flat is measured from there.
    pitch_ = std::remainder(GetPlace().Local().Angles().x, 360.f);
    state = State::Ready;
}

void SceneDropPropController::DoLogic() {
    ScenePropController::DoLogic();
    if (state != State::Ready)
        return;
    AudioManager::Instance()->PlaySound3D(GameSound::PropDrop, GetPlace().Position());
    if (activedCallback)
        activedCallback();
    state = State::Dropping;
    CurvesController::Instance()->DoCurve(Object(), startPos_, midPos_, endPos_, dropTime,
                                          WhileAlive([this] { Arrive(); }));
}

void SceneDropPropController::Arrive() {
    ChangeState(State::End);
    PlayLoudly(GameSound::PropHitGround);
}

void SceneDropPropController::OnFrame() {
    if (state == State::Dropping && !rotateOver_)
        RotateLogic();
}

void SceneDropPropController::RotateLogic() {
    float degrees = rotateSpeed * GetWorld().clock.delta;
    // A billboard at 88 degrees that would turn 4 in this frame has only 2 left, so it turns 2 and
    // stops at exactly 90. With a negative speed the goal is -90. Other types turn until they
    // leave Dropping.
    const float untilFlat = (rotateSpeed < 0 ? -90.f : 90.f) - pitch_;
    rotateOver_ = type == Type::Billboard && std::abs(degrees) >= std::abs(untilFlat);
    if (rotateOver_)
        degrees = untilFlat;
    pitch_ += degrees;
    GetPlace().TurnAbout({1, 0, 0}, degrees);
}

void SceneDropPropController::ChangeState(State next) {
    // Asking for the present state again does nothing, so the callback does not run twice for one
    // collision.
    if (std::exchange(state, next) == next)
        return;
    if (next == State::Collide && collideCallback)
        collideCallback();
    if (next == State::Collide || next == State::End)
        CreatePanic();
    if (next == State::End)
        AudioManager::Instance()->StopSound(GameSound::PropDrop);
}

void SceneDropPropController::CreatePanic() {
    if (!std::exchange(createdPanic_, true))
        SpreadPanic();
}

bool SceneDropPropController::CheckHited(SceneObject& person) const {
    return std::ranges::find(hitedList_, Ref(&person)) != hitedList_.end();
}

void SceneDropPropController::RegisterHited(SceneObject& person) {
    if (!CheckHited(person))
        hitedList_.push_back(&person);
}

void SceneDropPropController::ShowTips(PropTipsType kind) {
    // The pieces only decide whether and how often to mark; the marker itself lies 0.1 above the
    // landing point, not on the model.
    for (std::size_t pieces = PiecesToMark(kind).size(); pieces > 0; --pieces) {
        RegisterTips(EffectManager::Instance()->PlayEffect("119", nullptr, endPos_ + glm::vec3(0, 0.1f, 0),
                                                           glm::vec3(0),
                                                           type == Type::FlowerPot ? 0.5f : 0.6f, 0));
        ShowOutline();
    }
}
