/*
 * Listens for deaths and throws a further TargetDead for each set of people in which nobody is
 * left alive. The flag of a set keeps it from being told twice.
 */
#include "gameplay/actors/fights/NpcGroup.h"

#include "gameplay/actors/NpcController.h"

FIELDS(NpcGroup::GroupElement, npcList)
FIELDS(NpcGroup, groupElementList)

void NpcGroup::OnCreated() { Listen(EventsManager::Instance()->NotifEvent, &NpcGroup::HandleNotifEvent); }

bool NpcGroup::CheckAllNpcDie(const std::vector<Ref<NpcController>>& people) {
    return !people.empty() &&
           std::ranges::none_of(people, [](const Ref<NpcController>& npc) { return npc && npc->IsAlive(); });
}

void NpcGroup::HandleNotifEvent(const EventsManager::Thrown& event) {
    if (event->eventType != EventsManager::EventType::TargetDead)
        return;
    // The event does not say here which set it concerns, so every set not yet told is checked.
    // Several may be told for one death.
    for (std::size_t i = 0; i < groupElementList.size(); ++i) {
        GroupElement& set = groupElementList[i];
        if (set.trigger || !CheckAllNpcDie(set.npcList))
            continue;
        set.trigger = true; // first: it hears what it throws
        EventsManager::Instance()->ThrowEvent(EventsManager::EventType::TargetDead, nullptr, &Object(),
                                              {std::to_string(i)});
    }
}
