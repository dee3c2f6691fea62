#pragma once

#include "app/IBehaviorAble.h"
#include "core/EventsManager.h"
#include "engine/world/Component.h"

class VehicleController;

/// One order of a script: what it waits for, and what it throws when it is done. Scripts derive theirs.
struct ActionEntry {
    std::vector<EventsManager::Event> triggerEvents; ///< any of them begins it, one frame after it was thrown
    std::vector<EventsManager::Event> anewEvents;    ///< the same, and it begins from its start
    std::vector<EventsManager::Event> completeEvents;
    float delay = 0;               ///< seconds before the work begins; used up the first time
    bool forGood = false;          ///< from then on only others of this kind begin
    Ref<VehicleController> aboard; ///< begins only while this one carries the actor
    const FieldList& Fields() const;
};

/// A script that the author of a level puts on an actor, to drive it when something happens. Only one of an
/// object drives at a time: whichever was entered last. Without an actor on its object it does nothing.
class ActionBase : public Component {
public:
    enum class Status { Activate, Deactivate };

    Status CurStatus() const { return curStatus_; }
    IBehaviorAble* Actor() const { return behaviorAble_.Get(); }

    /// Takes the actor over. Overrides check first whether they can begin.
    virtual void Enter();
    /// Stops where it is; the order keeps its state.
    virtual void Exit() { curStatus_ = Status::Deactivate; }
    void Resume() { curStatus_ = Status::Activate; } ///< from there, if nothing else drives the actor

    void OnCreated() override;
    void OnFirstFrame() override;

protected:
    /// The orders in the author's sequence; null behind the last one.
    virtual ActionEntry* Entry(std::size_t index) = 0;
    /// The order that was triggered last.
    std::size_t CurIndex() const { return current_; }
    /// Forgets how far an order had come.
    virtual void Rewind(ActionEntry&) {}
    /// Whom and by whom authors left open in an order's events: its own object.
    virtual void Init();
    void FindActor(); ///< the first step of `Init`
    static void ThrowCompleteEvents(const ActionEntry& entry);

private:
    void HandleNotifEvent(const EventsManager::Thrown& event);
    void TestTriggers(const EventsManager::Event& event);
    bool IsLedForGood() const;

    Ref<IBehaviorAble> behaviorAble_;
    Status curStatus_ = Status::Deactivate;
    std::size_t current_ = static_cast<std::size_t>(-1);
};
