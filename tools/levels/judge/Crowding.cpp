/*
 * Compares the living outside vehicles two by two and notes the pairs that stay too near each
 * other for two seconds or more. Each look builds new tables of when a pair began out of the last
 * ones, so a pair that is missing from one look starts again from nothing.
 */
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
    constexpr float apart = 0.35f, closer = 0.3f, still = 0.05f; // metres
    std::vector<std::pair<const NpcController*, bool>> people;   // and who stands
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList) {
        if (!npc || !npc->IsAlive())
            continue;
        const glm::vec3 at = npc->GetPlace().Position();
        const auto [before, isNew] = stood_.try_emplace(npc.Get(), at);
        // `exchange` stores the new place and hands back the old one. Who is seen for the first
        // time has moved 0 m by this measure, so `isNew` keeps him from counting as standing.
        const bool stands = glm::distance(std::exchange(before->second, at), at) < still && !isNew;
        if (!npc->CurVehicle())
            people.emplace_back(npc.Get(), stands);
    }
    std::map<std::string, double> standing, together;
    for (auto one = people.begin(); one != people.end(); ++one)
        for (auto other = one + 1; other != people.end(); ++other) {
            const glm::vec3 at = one->first->GetPlace().Position();
            const float metres = glm::distance(at, other->first->GetPlace().Position());
            if (metres >= apart || !trial_->IsSeen(at + glm::vec3(0, 1.3f, 0)) ||
                IsOut(trial_->played.level, at))
                continue;
            const std::string pair = one->first->Name() + " and " + other->first->Name();
            // Lasts runs only when both stand, so a step by either begins this time anew; the test
            // below goes on while they walk.
            if (one->second && other->second && Lasts(pair, since_, standing))
                pairs.insert(pair);
            if (metres < closer && Lasts(pair, together_, together))
                asOne.insert(pair);
        }
    since_ = std::move(standing);
    together_ = std::move(together);
}

bool Crowding::Lasts(const std::string& pair, const std::map<std::string, double>& before,
                     std::map<std::string, double>& now) const {
    constexpr double longest = 2; // seconds
    const auto since = before.find(pair);
    // A pair first seen so at 10 s keeps that 10 through each look and is reported from 12 s on.
    return now_ - (now[pair] = since == before.end() ? now_ : since->second) >= longest;
}

} // namespace levels
