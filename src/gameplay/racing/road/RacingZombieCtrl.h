#pragma once

#include "core/Sounds.h"
#include "gameplay/actors/NpcController.h"
#include "rules/racing/RacingMgr.h"

/// A figure of straw and paper on the road of a race. It sways a while, walks a while, turns back at the
/// kerbs, and falls when the car hits it. Others do more: RacingZombieChase, RacingZombieBomb; or less.
class RacingZombieCtrl : public NpcController {
public:
    enum class SeekType { Forward, Back, Random };

    // Authored.
    bool apply = true;                     ///< else it never wakes
    bool randomModel = true;               ///< one of the bodies of its kind; else that of `npcEntityId`
    SeekType seekType = SeekType::Forward; ///< where it walks: +z, -z, anywhere
    float idleDurationMin = 1, idleDurationMax = 3; ///< seconds
    float walkDurationMin = 3, walkDurationMax = 5;

    RacingZombiesType type = RacingZombiesType::Normal;
    bool immuneCarHit = false; ///< the car can no longer run it over

    GameSound GetHitedSoundIndex() const; ///< one of three
    void AvoidObstacle(glm::vec3 place);  ///< walks away from there, if it was walking that way
    void Recycle();                       ///< at once
    virtual void LeaveCar() {}            ///< the car has shaken it off: it hurts nobody any more

    void OnCreated() override;
    void OnPhysicsStep() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

    void OnIdle() override;
    void DoIdle(float seconds) override;
    void OnSeek() override;
    void DoSeek(float seconds) override;
    void OnDie() override;

protected:
    void ChangeState(StateID state);
    void Show(StateID state); ///< one of the animations that it has for this
    void Forward(float seconds);

    void Init() override;
    void InitAction() override;
    void OnDead(const HitInfo& hit) override;

    float timer_ = 0; ///< seconds in this state

private:
    void StayOnRoad();

    float duration_ = 0; ///< seconds of this state
};
constexpr auto NamesOf(RacingZombieCtrl::SeekType) {
    return std::to_array<std::string_view>({"Forward", "Back", "Random"});
}
