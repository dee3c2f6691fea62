#include "gameplay/missions/actions/ActionBase.h"

#include "gameplay/actors/vehicles/VehicleController.h"

FIELDS(ActionEntry, triggerEvents, anewEvents, completeEvents, delay, forGood, aboard)

void ActionBase::OnCreated() { Init(); }

void ActionBase::FindActor() { behaviorAble_ = Object().Get<IBehaviorAble>(); }

void ActionBase::Init() {
    FindActor();
    if (!behaviorAble_)
        return;
    for (std::size_t i = 0; ActionEntry* entry = Entry(i); ++i) {
        EventsManager::InitEvents(entry->triggerEvents, &Object(), &Object());
        EventsManager::InitEvents(entry->anewEvents, &Object(), &Object());
        EventsManager::InitEvents(entry->completeEvents, &Object(), &Object());
    }
}

void ActionBase::OnFirstFrame() {
    Listen(EventsManager::Instance()->NotifEvent, &ActionBase::HandleNotifEvent);
}

void ActionBase::Enter() {
    if (!behaviorAble_)
        return;
    behaviorAble_->SetCurAction(this);
    for (ActionBase* other : Object().GetAll<ActionBase>(true))
        if (other != this && &other->Object() == &Object())
            other->Exit();
    curStatus_ = Status::Activate;
}

void ActionBase::HandleNotifEvent(const EventsManager::Thrown& event) {
    AfterFrames(1, [this, event] { TestTriggers(*event); });
}

void ActionBase::TestTriggers(const EventsManager::Event& event) {
    const auto waitsForIt = [&event](const EventsManager::Event& trigger) { return trigger.VerifyTo(event); };
    for (std::size_t i = 0; ActionEntry* entry = Entry(i); ++i) {
        const bool isAnew = std::ranges::any_of(entry->anewEvents, waitsForIt);
        if ((!isAnew && std::ranges::none_of(entry->triggerEvents, waitsForIt)) ||
            (!entry->forGood && IsLedForGood()) || (entry->aboard && !entry->aboard->Carries(Object())))
            continue;
        if (isAnew)
            Rewind(*entry);
        current_ = i;
        Enter();
    }
}

bool ActionBase::IsLedForGood() const {
    const Ref<ActionBase> leads = behaviorAble_ ? behaviorAble_->CurAction() : nullptr;
    const ActionEntry* entry = leads ? leads->Entry(leads->current_) : nullptr;
    return entry && entry->forGood;
}

void ActionBase::ThrowCompleteEvents(const ActionEntry& entry) {
    for (const EventsManager::Event& event : entry.completeEvents)
        EventsManager::Instance()->ThrowEvent(event);
}
