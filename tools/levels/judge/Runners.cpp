/*
 * Tries shots in thought at running targets and counts those that would hit somebody who has to
 * live. The first real shot lets Begin open a span of 15 s, in which Look passes the targets to
 * Follow about every 0.1 s. Follow fires early shots at once and puts late ones into coming_, from
 * where a later Look fires them. Fault judges the sums in shots_.
 */
#include "levels/judge/Runners.h"

#include "core/FightNews.h"
#include "gameplay/actors/NpcController.h"
#include "rules/arsenal/WeaponManager.h"

namespace levels {

void Runners::OnCreated() { Listen(EngineNotifications::ShootEnter, &Runners::Begin); }

void Runners::Begin() {
    constexpr double longest = 15; // seconds
    // Later shots find end_ set and do not lengthen the span. While it is 0, Look returns before
    // it follows anybody, as now_ is greater.
    if (end_ == 0)
        end_ = trial_->Now() + longest;
}

void Runners::Look() {
    constexpr double pause = 0.1; // seconds
    // Shots that are due come before the return below, so those still under way when the span ends
    // are counted too.
    std::erase_if(coming_, [&](const Shot& shot) {
        const bool isDue = now_ >= shot.at;
        if (isDue)
            Fire(shot);
        return isDue;
    });
    if (now_ < next_ || now_ > end_ || WeaponManager::Instance()->CheckWeaponRPG())
        return;
    next_ = now_ + pause;
    for (const Person* target : trial_->played.level.Targets())
        if (!target->vehicle && !target->Is("by accident") && !target->Is("proof") &&
            Trial::IsAlive(target->name))
            Follow(Trial::Person(target->name));
}

void Runners::Follow(const NpcController& target) {
    constexpr float runs = 1.2f; // metres a second
    const glm::vec3 chest = Trial::ChestOf(target);
    const auto [it, isNew] = seen_.try_emplace(target.Name(), now_, chest);
    // The exchange stores the new moment and place and hands back the last ones. For a new target
    // both moments are the same, so his speed is set to 0 and not divided by 0.
    const auto [before, place] = std::exchange(it->second, std::pair(now_, chest));
    const glm::vec3 speed = isNew ? glm::vec3(0) : (chest - place) / static_cast<float>(now_ - before);
    if (target.CurVehicle() || glm::length(speed) < runs || trial_->LineTo(target).first != LineOfFire::Clean)
        return;
    // A late shot keeps the chest as aim and meets whoever is in line after the delay. For -0.15
    // the aim moves ahead: at 2 m/s it lies 0.3 m in front of him.
    for (std::size_t kind = 0; kind < late.size(); ++kind)
        if (late[kind] > 0)
            coming_.push_back({target.Name(), kind, now_ + late[kind], chest});
        else
            Fire({target.Name(), kind, now_, chest - speed * static_cast<float>(late[kind])});
}

void Runners::Fire(const Shot& shot) {
    Shots& shots = shots_[shot.target][shot.kind];
    ++shots.all;
    const auto met = Trial::InLine(trial_->played.level.View().eye, shot.aim);
    const auto dies =
        std::ranges::find_if(met, [&](const NpcController* npc) { return trial_->HasToLive(*npc); });
    if (dies != met.end())
        ++shots.deadly, shots.victim = (*dies)->Name();
}

std::string Runners::Fault() const {
    constexpr double most = 1. / 3;
    constexpr int least = 8; // shots
    // Of 8 shots 3 deadly ones are a fault, as 3 is more than 2.67, and 2 are not.
    for (const auto& [target, kinds] : shots_)
        for (std::size_t i = 0; i < late.size(); ++i)
            if (const Shots& shots = kinds[i]; shots.all >= least && shots.deadly > most * shots.all)
                return "who shoots at " + target + " on his way, a moment too " +
                       (late[i] > 0 ? "late" : "early") + ", mostly kills somebody else, such as " +
                       shots.victim;
    return "";
}

} // namespace levels
