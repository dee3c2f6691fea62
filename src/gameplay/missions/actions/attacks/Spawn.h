#pragma once

#include "core/EventsManager.h"

class NpcController;

/// Sends in waves of people: the next one a while after the last of the one before has fallen. Each newcomer
/// throws `NpcSpawned`, on which his scripts begin. It needs no actor, but ends when its own object throws
/// `TargetDead`.
class Spawn : public Component {
public:
    enum class State { None, Delay, Spawn, Complete };

    struct SpawnAction {
        // Authored.
        std::vector<EventsManager::Event> triggerEvents;
        float delay = 0; ///< seconds before the first wave
        /// The patterns, of which a wave takes each at most once. They live in the level, invincible: put
        /// them where nobody sees them, and let nothing but `NpcSpawned` begin their scripts.
        std::vector<Ref<NpcController>> allNpcList;
        int maxWave = 10;
        int minNpcCount = 1, maxNpcCount = 5;
        float spawnInterval = 5; ///< seconds
        /// Copies stand in it as their patterns do in their parent. Without it: in the spawner's parent.
        Ref<SceneObject> spawnContainer;

        // How far it has come.
        State state = State::None;
        std::vector<Ref<NpcController>> curNpcList;
        int curWave = 0;
        float spawnTimer = 0;

        bool CheckAllNpcDie() const; ///< of the wave; false before the first
        const FieldList& Fields() const;
    };

    std::vector<SpawnAction> spawnActions;

    /// A mortal copy of a pattern, standing in `parent` as that does in its own. It throws `NpcSpawned` one
    /// frame later.
    static NpcController& SendIn(const SceneObject& pattern, SceneObject* parent);

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    SpawnAction* CurSpawnAction() { return current_ ? &spawnActions[*current_] : nullptr; }
    void HandleNotifEvent(const EventsManager::Thrown& event);
    void TestTriggers(const EventsManager::Event& event);
    bool IsBroken() const; ///< the person or thing that it stands on
    void Enter(SpawnAction& order);
    void ChangeState(SpawnAction& order, State state);
    void AwaitNextWave(SpawnAction& order, float seconds);
    void SpawnNpc(SpawnAction& order);
    static void ClearPrevNpcList(SpawnAction& order);

    std::optional<std::size_t> current_;
    bool ready2Spawn_ = false; ///< the wave has fallen
};
