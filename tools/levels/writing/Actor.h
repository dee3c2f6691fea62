#pragma once

#include "levels/writing/Draft.h"

namespace levels {

/// The object of a person while it is being written: his timetable is one order of a `Move`, each answer
/// another. Who may be anywhere on his ways when something happens takes his first leg by a `Flee`.
struct Actor {
    Actor(Draft& draft, const Person& person);

    Json Write(Faults& faults);

    /// Metres a second; a vehicle drives so many times as fast as usual.
    void Runs(double speed, double share);
    /// An order of one of his scripts, such as "Move" and "moveActions".
    void Add(const std::string& script, const std::string& list, Json order);
    void Set(Json script); ///< one that has no list of orders
    /// A bubble over his head. False when there is no such emoji.
    bool Shows(const std::string& emoji, const std::vector<Json>& triggers, float seconds);
    /// Those who are tied by calls run together, or a calm one would call the others back.
    Json Frights() const;
    std::string AnimationOf(const std::string& doing, const std::string& held, const Spot& where) const;
    /// He is a subject for the camera while this line lasts.
    void PoseDuring(const Step& step, const Spot& where, std::vector<Json>& atArrival);

    Draft& draft;
    const Person& person;
    Json npc;          ///< the values of NpcController
    bool flees = true; ///< by himself, when he is frightened

private:
    using Trail = std::vector<std::pair<Spot, Spot>>; ///< between which spots he walks
    using WayOn = std::function<std::optional<Way>(const Spot&)>;

    // Of vehicles: see Driving.cpp.
    Json VehicleValues() const;
    void DriveTo(Route& route, const Step& step, Spot& here);
    /// To a place of its road, at so many times its speed.
    void DriveOn(Route& route, float place, double speed = 1, bool leaves = false);
    float EndOfRound() const; ///< the place where its timetable begins again
    /// Somebody's last way, parted where he has been out of sight for a moment: nobody waits until he is at
    /// its end. The second part is empty when it is about there.
    std::pair<Way, Way> WhileSeen(const Way& way, float speed, float behind = 0) const;
    void DriveFromAnywhere(const Json& triggers, const Spot& goal, const std::function<void(Route&)>& arrive);
    std::vector<std::string> TargetsAboard() const; ///< at some time
    bool IsFollowed() const;                        ///< a vehicle that is a target, or carries a suspect

    // Of those who ride: see Riding.cpp.
    void Ride(Route& route, const Step& step, Spot& here);
    void WalkOnDeck(Route& route, const Step& step, const Spot& from, const Spot& to);
    void Board(Route& route, const Step& step, const Spot& seat);
    Pose StopOf(const Spot& seat, glm::vec3 near);
    Spot OnFoot(const Spot& spot); ///< of one aboard: where he stands once `GetOutOfAll` has let him out
    void GetOut(Route& route, const Spot& seat, std::size_t exit);
    void GetOutOfAll(Route& route);
    void GoneWithVehicles();
    void BeginAboard(Json& written) const;

    bool IsStruck() const;
    bool MindsFright() const; ///< once all his answers are written
    void WriteHeld();
    void WriteTimetable();
    void WriteAnswer(const Answer& answer);
    void WriteFlight();
    void WriteWaysOfFlight();
    void LeaveBubbles();
    bool StandsBelowSomething() const; ///< that can be shot down
    void WriteLeaving();
    std::vector<std::string> WhatFellsHim() const; ///< nothing, if some of it is never spent
    bool LeavesBy(const Answer& answer) const;
    glm::vec3 NearestOf(const Spot& seat) const;
    void WritePictures();
    Json CallsOn(); ///< what ends his lines without seconds
    bool WriteSteps(Route& route, std::span<const Step> steps, Spot& here);
    void WalkTo(Route& route, const Step& step, Spot& here);
    std::string TrapAt(const Step& step, const Spot& goal) const; ///< that he will stand on
    void TurnAbout(Route& route, const Step& step, const Spot& here) const;
    static constexpr float BeforeTrap = 1.2f, FirstStep = 0.6f; ///< metres
    bool IsWalkedOn(const std::string& trap) const;
    /// The last steps only as long as the trap is there.
    void GoOnto(Route& route, Way way, const std::string& gait, double speed, const std::string& trap,
                float before = BeforeTrap);
    void WalkBackwards(Route& route, const Way& way, const std::string& gait);
    bool MakesWay() const; ///< to a target that flees beside him
    void WriteFromAnywhere(const Json& triggers, const Trail& trail, const std::string& gait,
                           const WayOn& wayOn, const std::function<void(Route&)>& arrive);
    void GetAway(Route& route);
    void Arrive(Route& route);
    std::optional<float> FacingAt(const Step& step, const Spot& spot) const;
    float FirstFacing() const;
    Trail TrailBut(const Answer* answer) const;
    Trail TrailWithoutTraps() const;
    std::optional<Way> WayOut(const Spot& from) const;

    Spot home_;
    std::set<std::string> traps_;       ///< things with which he falls
    std::vector<Json> backwards_;       ///< orders for these ways
    float place_ = 0;                   ///< of a vehicle on its road
    std::map<std::string, Pose> stops_; ///< of vehicles, on the way that is being written
    const Answer* answering_ = nullptr;
    bool isForGood_ = false; ///< what he is led by
    bool goesHome_ = false;  ///< at the end of an answer, to his timetable
    std::string trapAhead_;  ///< where his answer leads
    int rides_ = 0;
    std::map<std::string, Json> scripts_;
    std::vector<int> pictures_;
    std::vector<Json> interruptions_; ///< what his answers wait for
};

/// The script that sends in waves until this one falls; null without any.
Json WavesUntilHeFalls(Actor& actor);

/// A line of a timetable while it is being written.
struct Leg {
    Actor& actor;
    const Step& step;
    Spot& where; ///< a feat may take him elsewhere
    Route& route;
    std::vector<Json> atArrival{}, atEnd{}; ///< events
    bool isGone = false;                    ///< he has got away when it ends
    bool arrives = false;                   ///< and so has to do
};

/// Another script takes over, on the event that begins with this word. The next line follows when it is done,
/// or after so many seconds.
Json HandOverTo(Leg& leg, const char* word, double seconds = 0);

/// What an answer waits for.
struct Cue {
    Actor& actor;
    Json triggers = Json::array();
};

} // namespace levels
