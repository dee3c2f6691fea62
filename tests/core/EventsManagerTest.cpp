/*
 * Checks how authored triggers get their target and sender, when a trigger matches a thrown event,
 * and that a thrown event can be kept. Script stands for a component with triggers: its OnCreated
 * passes them to InitEvents, and Hear stores what was thrown.
 */
#include "core/EventsManager.h"

#include <gtest/gtest.h>

namespace {

using Type = EventsManager::EventType;

class Script : public Component {
public:
    std::vector<EventsManager::Event> triggers;
    EventsManager::Thrown last;

    // Offers the own object both as target and as sender; which of the two gets filled in depends
    // on the kind of event.
    void OnCreated() override { EventsManager::InitEvents(triggers, &Object(), &Object()); }
    void Hear(const EventsManager::Thrown& event) { last = event; }
    const FieldList& Fields() const override;
};
FIELDS(Script, triggers)

TEST(EventsManager, FillsInTheOwnerOfAuthoredEventsInItsOwnCopy) {
    World world;
    RegisterComponent<Script>("Script");
    const SceneObject& authored = world.templates.Load("guard", R"({"name": "Guard", "components": [
        {"type": "Script", "triggers": [{"eventType": "Panicked", "parameters": ["Level_3"]},
            {"eventType": "LevelStart"}, {"eventType": "CausePanic"}, {"eventType": "TargetDead", "sender": "@hat"}]}],
        "children": [{"id": "hat", "name": "Hat"}]})");
    // Writes target and sender of each trigger, with a dash for none.
    const auto names = [](const SceneObject& object) {
        std::vector<std::string> found;
        const auto name = [](const Ref<SceneObject>& named) { return named ? named->name : "-"; };
        for (const EventsManager::Event& event : object.Get<Script>()->triggers)
            found.push_back(name(event.target) + " " + name(event.sender));
        return found;
    };
    SceneObject& guard = world.Clone(authored);
    EXPECT_EQ(names(guard), (std::vector<std::string>{"Guard Guard", "- -", "Guard -", "Guard Hat"}));
    // Names alone cannot tell the copy from the template, as both are called Guard, so the object
    // itself is compared.
    EXPECT_EQ(guard.Get<Script>()->triggers[0].target.Get(), &guard);
    EXPECT_EQ(names(authored), (std::vector<std::string>{"- -", "- -", "- -", "- Hat"}));
}

TEST(EventsManager, ATriggerMatchesByKindSenderAndFirstParameters) {
    World world;
    SceneObject& guard = world.Create("Guard");
    SceneObject& thief = world.Create("Thief");
    const EventsManager::Event thrown{Type::Panicked, &thief, &guard, {"1", "2"}};
    // A trigger's parameters must be the beginning of the thrown ones: {"1"} fits {"1", "2"}, but
    // {"2"} and the longer {"1", "2", "3"} do not. The last case names guard as target where the
    // event has thief and still matches, so targets are not compared.
    const std::vector<std::pair<EventsManager::Event, bool>> triggers{
        {{Type::Panicked, {}, &guard, {"1", "2"}}, true}, {{Type::Panicked, {}, &guard, {"1"}}, true},
        {{Type::Panicked, {}, &guard, {"2"}}, false},     {{Type::Panicked, {}, {}, {"1", "2", "3"}}, false},
        {{Type::Panicked, {}, &thief, {}}, false},        {{Type::TargetDead, {}, &guard, {}}, false},
        {{Type::Panicked, &guard, {}, {}}, true}};
    for (std::size_t i = 0; i < triggers.size(); ++i)
        EXPECT_EQ(triggers[i].first.VerifyTo(thrown), triggers[i].second) << i;

    const EventsManager::Event waitsForThief{Type::Panicked, {}, &thief, {}};
    // While thief lives, this trigger would not match, as the event came from guard.
    thief.DestroyNow();
    EXPECT_TRUE(waitsForThief.VerifyTo(thrown)) << "a sender that is gone counts as none";
}

TEST(EventsManager, WhatWasThrownCanBeLookedAtLater) {
    World world;
    Script& script = world.Create("Guard").Add<Script>();
    EventsManager::Instance()->NotifEvent.Add({&script, &Script::Hear});
    EventsManager::Instance()->ThrowEvent(Type::PhotoSuccess, nullptr, &script.Object(), {"7"});
    // Lets a frame pass, so that the handle kept by Hear is read after the throw is over.
    world.Step(0.02);
    EXPECT_EQ(script.last->parameters, std::vector<std::string>{"7"});
    EXPECT_EQ(script.last->sender.Get(), &script.Object());
}

} // namespace
