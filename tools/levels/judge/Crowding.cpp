#include "levels/judge/Crowding.h"

#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"

namespace levels {

namespace {

/// Through a door or an exit, where several end on one spot.
bool IsOut(const Level& level, glm::vec3 where) {
    constexpr float near = 1; // metres
    return std::ranges::any_of(level.spots.All(), [&](const auto& entry) {
        return entry.second.IsHidden() && glm::distance(where, entry.second.at) < near;
    });
}

} // namespace

void Crowding::Look() {
    constexpr double longest = 2; // seconds
    constexpr float apart = 0.35f, still = 0.05f;
    std::vector<const NpcController*> standing;
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList) {
        if (!npc || !npc->IsAlive())
            continue;
        const glm::vec3 at = npc->GetPlace().Position();
        const auto [before, isNew] = stood_.try_emplace(npc.Get(), at);
        if (glm::distance(std::exchange(before->second, at), at) < still && !isNew && !npc->CurVehicle())
            standing.push_back(npc.Get());
    }
    std::map<std::string, double> now;
    for (auto one = standing.begin(); one != standing.end(); ++one)
        for (auto other = one + 1; other != standing.end(); ++other) {
            const glm::vec3 at = (*one)->GetPlace().Position();
            if (glm::distance(at, (*other)->GetPlace().Position()) >= apart ||
                !trial_->IsSeen(at + glm::vec3(0, 1.3f, 0)) || IsOut(trial_->played.level, at))
                continue;
            const std::string pair = (*one)->Name() + " and " + (*other)->Name();
            const auto before = since_.find(pair);
            if (now_ - (now[pair] = before == since_.end() ? now_ : before->second) >= longest)
                pairs.insert(pair);
        }
    since_ = std::move(now);
}

} // namespace levels
