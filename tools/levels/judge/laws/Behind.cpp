// A bullet goes on through whom it hits.
#include "gameplay/actors/NpcController.h"
#include "levels/judge/Laws.h"
#include "rules/arsenal/WeaponManager.h"

namespace levels {

namespace {

/// Of the moments that invite a shot at somebody's chest.
struct Shots {
    int all = 0, deadly = 0; ///< the second also cost the life of somebody behind him
    std::string behind{};
};

void See(const Trial& trial, const Person& target, Shots& shots) {
    const NpcController& npc = Trial::Person(target.name);
    const glm::vec3 eye = trial.played.level.View().eye, chest = Trial::ChestOf(npc);
    const std::vector<const NpcController*> met = Trial::InLine(eye, chest);
    if (met.empty() || met.front() != &npc || !trial.IsSeen(chest) ||
        MeansAgainst(trial, target).front()->Doubt(trial))
        return;
    ++shots.all;
    const auto dies = std::ranges::find_if(
        met, [&](const NpcController* one) { return one != &npc && trial.HasToLive(*one); });
    if (dies != met.end())
        ++shots.deadly, shots.behind = (*dies)->Name();
}

/// What the level is like when this thing has been shot, or nothing.
std::string WhoStandsBehind(const Case& played, const std::string& thing) {
    constexpr double step = 0.5, mostDeadly = 0.5, patience = 5; // seconds; a share
    constexpr int least = 6;                                     // moments
    std::map<const Person*, Shots> shots;
    Trial trial(played, true);
    if (!thing.empty())
        trial.Fell(thing, patience);
    for (; !Trial::IsOver() && trial.Now() < played.Seconds(); trial.Run(step)) {
        Trial::Endure();
        for (const Person* target : played.level.Targets())
            if (!target->vehicle && !target->Is("by accident") && !target->Is("proof") &&
                !WeaponManager::Instance()->CheckWeaponRPG() && Trial::IsAlive(target->name))
                See(trial, *target, shots[target]);
    }
    for (const auto& [target, of] : shots)
        if (of.all >= least && of.deadly > mostDeadly * of.all)
            return "a clean hit on " + target->name + " mostly kills who stands behind him, such as " +
                   of.behind;
    return "";
}

/// Something that can be shot may send them away.
std::string WhoStandsBehindHim(const Case& played) {
    std::string fault = played.level.hasCamera ? "" : WhoStandsBehind(played, "");
    for (const std::string& thing : played.Things())
        if (!fault.empty())
            fault = WhoStandsBehind(played, thing);
    return fault;
}

constexpr RuleOfCase behindRules[]{WhoStandsBehindHim};

} // namespace

constinit const Law BehindLaw{.ofCase = behindRules};

} // namespace levels
