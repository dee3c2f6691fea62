#pragma once

#include "core/TSingleton.h"

/// The events of a mission: action scripts, people, vehicles, props and judges tell each other here what has
/// happened. Much of it is authored: what a script waits for, and what it throws when it is done.
class EventsManager : public TSingleton<EventsManager> {
public:
    enum class EventType {
        None,
        CgStart,
        LevelStart, ///< sniping has begun
        Panicked,   ///< with the name of the PanicLevel
        CausePanic,
        StartEffect,
        DestroySceneProp,
        TargetFall,
        AttackPlayerOrNpc,
        DriveMode,
        TargetDead, ///< or destroyed; of a group with the index of the one that has died out
        PlayAnimation,
        PathFinding,
        LeaveVehicle,    ///< somebody in the target fell out of it
        TriggerPropLink, ///< "1" links, "0" unlinks the sender, a prop
        ReachEndPoint,
        TargetClimb,
        PropTriggered,
        TargetJump,
        StopEffect,
        LevelPassed,
        GoToNextLevel,
        TrapPropLink,
        NpcSpawned,
        TakePhoto,
        PhotoSuccess, ///< with the number of the photo
        AddKillTarget,
        NpcSteal
    };

    struct Event {
        EventType eventType = EventType::None;
        Ref<SceneObject> target; ///< whom it is about
        Ref<SceneObject> sender; ///< who has caused it
        std::vector<std::string> parameters;

        /// Whether what this one waits for has been thrown: the kind is the same, the sender too when there
        /// is one here, and the parameters here begin those of the other. The target never matters.
        bool VerifyTo(const Event& other) const;
        const FieldList& Fields() const;
    };
    /// Outlives the throw, for those who look at it a frame later.
    using Thrown = std::shared_ptr<const Event>;

    ::Event<const Thrown&> NotifEvent;

    void Init();
    /// Fills in whom an owner's authored events are about and who causes them, where authors have left that
    /// open. Once, when the owner begins.
    static void InitEvents(std::vector<Event>& events, SceneObject* target, SceneObject* sender);

    void ThrowEvent(const Event& newEvent);
    void ThrowEvent(EventType eventType, SceneObject* target = nullptr, SceneObject* sender = nullptr,
                    std::vector<std::string> parameters = {});
};

constexpr auto NamesOf(EventsManager::EventType) {
    return std::to_array<std::string_view>(
        {"None",          "CgStart",          "LevelStart",    "Panicked",          "CausePanic",
         "StartEffect",   "DestroySceneProp", "TargetFall",    "AttackPlayerOrNpc", "DriveMode",
         "TargetDead",    "PlayAnimation",    "PathFinding",   "LeaveVehicle",      "TriggerPropLink",
         "ReachEndPoint", "TargetClimb",      "PropTriggered", "TargetJump",        "StopEffect",
         "LevelPassed",   "GoToNextLevel",    "TrapPropLink",  "NpcSpawned",        "TakePhoto",
         "PhotoSuccess",  "AddKillTarget",    "NpcSteal"});
}
