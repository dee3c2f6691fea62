#pragma once

#include "gameplay/missions/actions/ActionBase.h"

class MissionCtrl;

/// Blows its actor up, once, with everybody and everything around him. His death stops the wind-up; but what
/// is triggered after his death still goes off.
class Bomb : public ActionBase {
public:
    enum class State { None, Delay, Origin, Bomb, Complete };

    struct BombAction : ActionEntry {
        // Authored.
        float originWaitTime = 0; ///< seconds of the wind-up; used up the first time
        std::string originAnimId;
        float ATKValue = 10;  ///< damage; the carrier dies and things break whatever it is
        float ATKRadius = 10; ///< metres
        PanicLevel panicLevel = PanicLevel::None; ///< spread a frame before the blast
        float panicRadius = 5;

        State state = State::None;

        const FieldList& Fields() const;
    };

    std::vector<BombAction> bombActions;

    bool IsLit() const; ///< somebody's death has set it off, and it ticks

    void Enter() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

protected:
    BombAction* Entry(std::size_t index) override;

private:
    BombAction& CurBombAction() { return bombActions[CurIndex()]; }
    void BeginAfterDelay();
    void ChangeState(State state);
    void Explode(const BombAction& order);
    bool Reaches(const Component& other, const BombAction& order) const;
    void HurtPeople(const MissionCtrl& mission, const BombAction& order) const;
    void HurtOthers(const MissionCtrl& mission, const BombAction& order) const;

    bool hasBomb_ = false; ///< it has gone off
};
