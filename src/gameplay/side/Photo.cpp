/*
 * Runs each order of a photo subject as a small state machine driven by events. One frame after an
 * event is thrown, HandleNotifEvent goes through the orders in list order and starts those with a
 * matching trigger. Enter makes an order the current one and leads it to Delay or straight to
 * Photo. OnFrame then times this current order alone, and ChangeState tells the listeners when the
 * subject opens or closes.
 */
#include "gameplay/side/Photo.h"

#include "core/DebugUtil.h"
#include "core/ModeNews.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/shooting/player/PhotoElement.h"

FIELDS(Photo, photoActions, company, tall)
FIELDS(Photo::PhotoAction, triggerEvents, delay, type, photoId, duration)

std::vector<Ref<SceneObject>> Photo::ShownBy(const PhotoElement& element) {
    // The object comes first even when it is null, so the list has at least one entry.
    std::vector<Ref<SceneObject>> all{element.obj};
    if (const auto* photo = element.obj ? element.obj->Get<Photo>() : nullptr)
        all.insert(all.end(), photo->company.begin(), photo->company.end());
    return all;
}

void Photo::OnCreated() {
    for (PhotoAction& action : photoActions)
        EventsManager::InitEvents(action.triggerEvents, &Object(), &Object());
}

void Photo::OnFirstFrame() { Listen(EventsManager::Instance()->NotifEvent, &Photo::HandleNotifEvent); }

void Photo::HandleNotifEvent(const EventsManager::Thrown& event) {
    // The event is captured by value, because the lambda runs a frame after the reference was
    // passed in.
    AfterFrames(1, [this, event] {
        for (std::size_t i = 0; i < photoActions.size(); ++i)
            if (std::ranges::any_of(photoActions[i].triggerEvents, [&](const EventsManager::Event& trigger) {
                    return trigger.VerifyTo(*event);
                }))
                Enter(i);
    });
}

/// The dead and the broken are no subjects any more.
bool Photo::IsAble() const {
    const auto* npc = Object().Get<NpcController>();
    const auto* thing = Object().Get<ScenePropController>();
    return (!npc || npc->IsAlive()) && (!thing || !thing->isActive);
}

void Photo::Enter(std::size_t action) {
    curPhotoAction_ = action;
    if (!IsAble())
        return;
    // Without this reset ChangeState would see an unchanged state and ignore a trigger that comes
    // again while the order is open.
    photoActions[action].state = State::None;
    ChangeState(photoActions[action].delay > 0 ? State::Delay : State::Photo);
}

void Photo::ChangeState(State state) {
    PhotoAction& action = photoActions[*curPhotoAction_];
    if (state == action.state)
        return;
    // Each state counts from zero: with a delay of 2 and a duration of 5 the subject opens after 2
    // seconds and closes 5 seconds later, not 3.
    action.timerAction = 0;
    action.state = state;
    if (state == State::Photo) {
        EngineNotifications::RaisePhotoValid(&Object(), action.photoId, action.type == Type::ON);
        DebugUtil::LogTrace("Photo Enter.=>" + Object().name + "______" + std::to_string(action.photoId) +
                            "______" + std::string(NameOf(action.type)));
    } else if (state == State::Complete) {
        EngineNotifications::RaisePhotoValid(&Object(), action.photoId, false);
        DebugUtil::LogTrace("Photo Complete.=>" + Object().name + "______False");
    }
}

void Photo::OnFrame() {
    if (!curPhotoAction_)
        return;
    PhotoAction& action = photoActions[*curPhotoAction_];
    const bool isWaiting = action.state == State::Delay;
    if (!isWaiting && (action.state != State::Photo || action.duration <= 0))
        return;
    action.timerAction += GetWorld().clock.delta;
    if (action.timerAction >= (isWaiting ? action.delay : action.duration))
        ChangeState(isWaiting ? State::Photo : State::Complete);
}
