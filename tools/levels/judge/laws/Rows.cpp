// What the mission that plays a level asks of the player, and so of the level.
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "levels/judge/Laws.h"
#include "rules/arsenal/WeaponManager.h"

namespace levels {

namespace {

// In metres per second and metres: a target 70 m away means 2 s of flight.
constexpr float SpeedOfRocket = 35, ReachOfRocket = 10;

/// It takes all around with it, also behind a wall, and needs a while to get there.
class Rocket : public Means {
public:
    // seconds_ is worked out with name_, so name_ has to stay declared before it. The flight time
    // is taken once, from where the target is now, and isn't changed when he moves.
    Rocket(const Trial& trial, const Person& target)
        : name_(target.name),
          seconds_(glm::distance(trial.MiddleOf(name_), trial.played.level.View().eye) / SpeedOfRocket) {}

    std::pair<LineOfFire, glm::vec3> LineNow(const Trial& trial) const override {
        // Goes from him towards the eye in steps of 1 m, up to 7 m, and takes the first point that
        // is seen. That is 3 m less than the reach, so a hit in front of a wall still gets him
        // behind it.
        constexpr float step = 1, thickest = ReachOfRocket - 3; // metres between the wall and him
        const glm::vec3 there = Ahead(trial),
                        towardsEye = glm::normalize(trial.played.level.View().eye - there);
        for (float metres = 0; metres <= thickest; metres += step)
            if (const glm::vec3 aim = there + towardsEye * metres; trial.IsSeen(aim))
                return {LineOfFire::Clean, aim};
        return {LineOfFire::Blocked, there};
    }
    double Delay() const override { return seconds_; }
    bool Spares(const Trial& trial) const override { return IsRocketSafeAt(trial, trial.MiddleOf(name_)); }

private:
    /// Where he is going to be, if he goes on like this.
    glm::vec3 Ahead(const Trial& trial) const {
        // At the first look seen_ is still at -1, so more than 0.3 s seem to have passed and he is
        // taken to stand still. If he then goes 0.2 m in 0.1 s and the flight takes 2 s, the point
        // is 4 m ahead of him.
        constexpr double longest = 0.3; // seconds between two looks
        const glm::vec3 now = trial.MiddleOf(name_);
        const double passed = trial.Now() - seen_.first;
        const glm::vec3 way =
            passed > 0 && passed < longest ? (now - seen_.second) / static_cast<float>(passed) : glm::vec3(0);
        // A second look at the same moment keeps the way already known, else it would be lost to a
        // zero.
        if (passed > 0)
            seen_ = {trial.Now(), now}, way_ = way;
        return now + way_ * static_cast<float>(seconds_);
    }

    // Only a reference, so the Person given to the constructor has to outlive the rocket.
    const std::string& name_;
    double seconds_;
    mutable std::pair<double, glm::vec3> seen_{-1, glm::vec3(0)};
    mutable glm::vec3 way_{0};
};

constexpr MeansMaker rowMeans[]{
    [](AllMeans& means, const Trial& trial, const Person& target) {
        if (WeaponManager::Instance()->CheckWeaponRPG() && !target.Is("by accident") && !target.Is("proof"))
            means.push_back(std::make_unique<Rocket>(trial, target));
    },
};

constexpr RuleOfWatch rowRules[]{
    [](const Level&, const Watch& watch) -> std::string {
        std::vector<std::string> all;
        for (const auto& [target, fault] : watch.strollers.faults)
            all.push_back(fault);
        return Join(all, "; ");
    },
    [](const Level& level, const Watch& watch) -> std::string {
        // The other half of a rule in GuardLaw, which complains when somebody shoots and no health
        // is asked for.
        const auto shoots = [](const Person& person) {
            return std::ranges::any_of(person.AllSteps(),
                                       [](const Step* step) { return step->Attacks() == "Robin"; });
        };
        return watch.askedHealth > 0 && std::ranges::none_of(level.people, shoots)
                   ? "the mission asks for health, and nobody shoots at the player"
                   : "";
    },
    [](const Level& level, const Watch& watch) -> std::string {
        // Smaller clips are let off: 8 asked and 5 targets is a fault, 5 asked and 1 target is
        // not.
        constexpr float leastOfCrowd = 6;
        const std::size_t targets = level.Targets().size();
        return watch.askedClip >= leastOfCrowd && static_cast<float>(targets) < watch.askedClip
                   ? "the mission asks for a clip of " + std::to_string(static_cast<int>(watch.askedClip)) +
                         ", and " + std::to_string(targets) + " have to fall"
                   : "";
    },
};

} // namespace

bool IsRocketSafeAt(const Trial& trial, glm::vec3 point) {
    // One metre is added to the reach, so whoever is alive and has to live must be at least 11 m
    // away.
    return std::ranges::none_of(MissionCtrl::Current()->AllNpcList, [&](const auto& npc) {
        return npc && npc->IsAlive() && trial.HasToLive(*npc) &&
               glm::distance(npc->GetPlace().Position(), point) < ReachOfRocket + 1;
    });
}

constinit const Law RowLaw{.ofWatch = rowRules, .means = rowMeans};

} // namespace levels
