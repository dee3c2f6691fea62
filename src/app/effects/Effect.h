#pragma once

#include "app/effects/EffectController.h"
#include "core/EventsManager.h"
#include "core/Types.h"

/// Small scripted shows over a person or a prop: a marker, or a bubble with emojis, begun by an event of the
/// mission. Ends with its time, with its actor, with a `StopEffect` of the same sender, or when a kill camera
/// takes over.
class Effect : public Component {
public:
    enum class State { None, Delay, Effect, Complete };
    enum class Type { LockOn, Emoji };
    enum class Mode { SequentialPlay, RandomPlay };

    struct EffectParam {
        bool once = false;  ///< played at most once, when one after the other
        int id = 0;         ///< of the emoji
        float duration = 0; ///< seconds until the next one

        bool used = false;
        const FieldList& Fields() const;
    };
    struct EffectElement {
        Type type = Type::LockOn;
        Mode mode = Mode::SequentialPlay;
        bool perspective = false; ///< bubbles that are drawn over the scene
        float time = 0;           ///< seconds of the whole show
        float scale = 1;          ///< 0 counts as 1
        glm::vec3 pos{0};
        std::vector<EffectParam> effectParams;
        const FieldList& Fields() const;
    };
    struct EffectAction {
        std::vector<EventsManager::Event> triggerEvents; ///< any of them begins it
        float delay = 0;                                 ///< seconds, used up the first time
        EffectElement effectElement;

        State state = State::None;
        float timerAction = 0, timerEffect = 0;
        int effectIndex = 0; ///< to be played next; -1: none is left
        const FieldList& Fields() const;
    };

    std::vector<EffectAction> effectActions;

    /// Whether the actor on this object can still show something; the world's floor sets it.
    static inline bool (*isActorAble)(const SceneObject&) = [](const SceneObject&) { return true; };

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    void HandleNotifEvent(const EventsManager::Thrown& event);
    void TestTriggers(const EventsManager::Event& event);
    void MissionStateChangedCallback(MissionState old, MissionState current);
    void Enter();
    void ChangeState(State state);
    void HideShown();
    EffectAction& Current() { return effectActions[static_cast<std::size_t>(current_)]; }
    void LogicDelay();
    void LogicEffect();
    void PlayEntry(const EffectParam& entry);
    static int GetNextEffectIndex(const std::vector<EffectParam>& entries, int index);

    int current_ = -1; ///< the action that runs
    Ref<EffectController> shown_;
};

constexpr auto NamesOf(Effect::Type) { return std::to_array<std::string_view>({"LockOn", "Emoji"}); }
constexpr auto NamesOf(Effect::Mode) {
    return std::to_array<std::string_view>({"SequentialPlay", "RandomPlay"});
}
