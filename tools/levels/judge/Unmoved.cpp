/*
 * Finds people who should have noticed a death and didn't. Look goes over the mission's people,
 * hands each new death to FindWitnesses, and then watches those witnesses until they react or
 * their time is up. Only who lets it run out gets into `names`.
 */
#include "levels/judge/Unmoved.h"

#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/Startled.h"
#include "gameplay/missions/MissionCtrl.h"

namespace levels {

namespace {

/// In his own way, which may be what he does anyway.
bool Answers(const NpcController& npc, const NpcController& fallen) {
    const auto* startled = npc.Object().Get<Startled>();
    return startled && std::ranges::count(startled->answered, Ref(&fallen.Object())) > 0;
}

bool IsStartled(const NpcController& npc) {
    const auto* startled = npc.Object().Get<Startled>();
    return npc.EffectedPanic() || (startled && startled->IsStartled());
}

} // namespace

void Unmoved::FindWitnesses(const NpcController& fallen) {
    // 0.5 is 60 degrees to either side, so he sees 120 in all.
    constexpr float near = 4, ahead = 0.5f, floor = 1; // metres; the cosine of half of what he sees
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList) {
        const Person* person =
            npc && npc->IsAlive() && !npc->CurVehicle() ? trial_->played.level.Find(npc->Name()) : nullptr;
        // Others flee, or have a weapon in their hands.
        if (!person || !person->Is("steady") || Answers(*npc, fallen))
            continue;
        const glm::vec3 way = fallen.GetPlace().Position() - npc->GetPlace().Position();
        // The height is asked apart, so a fall on another storey doesn't count.
        if (glm::length(way) < near && std::abs(way.y) < floor &&
            glm::dot(Normal(way), npc->GetPlace().Forward()) > ahead && !IsStartled(*npc))
            witnesses_.push_back({npc, npc->CurAnimId(), now_});
    }
}

void Unmoved::Look() {
    constexpr double soon = 1.5; // seconds
    // insert succeeds only the first time, so each death is looked into once.
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
        if (npc && !npc->IsAlive() && fallen_.insert(npc.Get()).second)
            FindWitnesses(*npc);
    std::erase_if(witnesses_, [&](const Witness& one) {
        // Another animation counts as an answer, so he is dropped without being named, as is one
        // who dies.
        if (!one.who || !one.who->IsAlive() || one.who->CurAnimId() != one.does || IsStartled(*one.who))
            return true;
        // Still has time; he stays on the list for the next look.
        if (now_ < one.since + soon)
            return false;
        names.insert(one.who->Name());
        return true;
    });
}

} // namespace levels
