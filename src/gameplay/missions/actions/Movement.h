#pragma once

#include "gameplay/missions/actions/ActionBase.h"
#include "gameplay/missions/actions/MissionAction.h"

class NpcController;
class ScenePropController;

/// Scripts that lead an actor along points: wait, stand at the start, go, stay at points, complete. A route
/// that is entered again goes on where it stood. The animation of a leg decides how fast the actor is.
class Movement : public ActionBase {
public:
    enum class State { None, Delay, Origin, Move, Node, Complete };
    enum class Mode {
        Once,
        Loop,     ///< from the last point to the first
        PingPong, ///< there and back
        Reset     ///< jumps from the last point to the first
    };

    struct Waypoint {
        Ref<SceneObject> point;
        std::string moveAnimId; ///< on the way to this point; empty: walks
        float speedMul = 1;     ///< on the way to this point; 0 or less counts as 1
        MissionAction onArrive; ///< with an animation in it the actor stays for a while
        Ref<ScenePropController>
            thing;            ///< that leads there: once it has given way, the actor stops before it
        bool isFaced = false; ///< he only turns towards it, where he stands

        bool waited = false; ///< did so on this visit
        AnimElement* Wait();
        const FieldList& Fields() const;
    };

    struct MoveAction : ActionEntry {
        float originWaitTime = 0; ///< seconds at the start, with `originAnimId`
        std::string originAnimId;
        std::vector<Waypoint> waypoints;
        Mode mode = Mode::Once;
        bool keepHorizontal = true; ///< goes where it faces, not straight to the point
        bool reverseMove = false;   ///< goes backwards
        bool countsEntries = false; ///< each one on the way leaves out a stay
        /// Thrown once the actor has stood for a while before a thing that has given way.
        std::vector<EventsManager::Event> heldUpEvents;

        State state = State::None;
        int curNodeIndex = -1; ///< reached last
        int nextNodeIndex = 0;
        int waitingIndex = -1;
        bool moveForward = true;
        bool isClimb = false; ///< no turning, and only the height counts
        float timerWait = 0;  ///< seconds at the start
        float heldUp = 0;     ///< seconds before what has given way
        bool stands = false;  ///< until a train has passed, or whoever is before him has gone
        int staysToSkip = 0;
        AnimPlayback animation;

        Waypoint* At(int index);
        Waypoint* Next() { return At(nextNodeIndex); }
        bool IsLast(int index) const { return index == static_cast<int>(waypoints.size()) - 1; }
        const FieldList& Fields() const;
    };

    MoveAction* CurMoveAction() { return Entry(CurIndex()); }
    void Enter() override;
    void OnFrame() override;

protected:
    MoveAction* Entry(std::size_t index) override = 0;
    void Rewind(ActionEntry& entry) override;
    virtual void LogicOrigin(MoveAction& action);
    virtual void LogicMove(MoveAction& action);
    virtual void DoComplete(MoveAction& action) { ThrowCompleteEvents(action); }

    void ChangeState(MoveAction& action, State state);
    virtual std::string GetMoveAnim(MoveAction& action) const;
    virtual float GetMoveSpeedMultiple(MoveAction& action) const;
    /// Does what is to happen at this point. True when the actor stays there.
    bool CheckNodeWait(MoveAction& action, int index);
    /// Metres that the actor makes in this frame.
    float StepLength(MoveAction& action);
    /// At the end of a lap: a vehicle comes round as another model.
    void JumpBackTo(glm::vec3 start) const;
    /// Turns the actor level, as far as it gets in this frame.
    void TurnAlong(glm::vec3 way) const;

private:
    bool IsOnTheWay(const MoveAction& action) const;
    const NpcController* WhomToLetAhead(float sign) const; ///< -1: he goes backwards; null: nobody
    void LogicDelay(MoveAction& action);
    void StandBefore(MoveAction& action) const;
    bool IsBeforeTrain(glm::vec3 goal) const;
    /// Where others have stopped before what has given way, there is no place for him.
    bool StandsBehindOthers(MoveAction& action) const;
    void LogicNode(MoveAction& action);
    void Arrive(MoveAction& action);
    bool IsFacing(glm::vec3 point) const;
    void StepToPoint(MoveAction& action, glm::vec3 point);
    static State AfterWait(const MoveAction& action) {
        return action.waypoints.empty() ? State::Complete : State::Move;
    }

    Ref<const NpcController> letsAhead_;                 ///< on his way
    std::size_t entered_ = static_cast<std::size_t>(-1); ///< the order that was last
};

constexpr auto NamesOf(Movement::Mode) {
    return std::to_array<std::string_view>({"Once", "Loop", "PingPong", "Reset"});
}
