#include "levels/judge/Ends.h"

#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/kinds/SceneTrapPropController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "levels/judge/Idleness.h"
#include "levels/judge/Traffic.h"

namespace levels {

namespace {

using Names = std::vector<std::string>;

/// Sees who stands on a ladder, a plank or a cover that has fallen. Behind a railing there is ground, and
/// where a rope hung nobody stands.
class SeesFeet : public Onlooker<SeesFeet> {
public:
    static constexpr double Pause = 0;
    std::set<std::string>* onAir = nullptr;

    void Look() {
        constexpr double secondsOfFright = 5; // until then he may fall with it, or look where it was
        for (const std::string& name : trial_->played.Things("SceneTrapPropController")) {
            const auto& trap = dynamic_cast<const SceneTrapPropController&>(Trial::Thing(name));
            using enum SceneTrapPropController::Type;
            if (!trap.isActive || trap.type == Railing || trap.type == None)
                continue;
            const double fell = fallen_.try_emplace(name, now_).first->second;
            for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
                if (npc && npc->IsAlive() && now_ > fell + secondsOfFright && IsOn(*npc, name))
                    onAir->insert(npc->Name() + " on " + name);
        }
    }

private:
    /// From one end to the other, or where one stands on it.
    bool IsOn(const NpcController& npc, const std::string& name) const {
        constexpr float near = 0.35f;
        const Spots& spots = trial_->played.level.spots;
        const glm::vec3 from = spots.Find(name)->at, feet = npc.GetPlace().Position();
        const Spot* end = spots.Find(name + " end");
        const glm::vec3 way = end ? end->at - from : glm::vec3(0);
        const float share = end ? glm::clamp(glm::dot(feet - from, way) / glm::dot(way, way), 0.f, 1.f) : 0;
        const bool isBeside = end && (share < 0.15f || share > 0.85f);
        return !isBeside && glm::distance(feet, from + share * way) < near;
    }

    std::map<std::string, double> fallen_;
};

/// Sees who stands in the wagons of a train that drives.
class SeesRails : public Onlooker<SeesRails> {
public:
    static constexpr double Pause = 0.3; ///< who is hit falls in the next frame
    std::set<std::string>* unhurt = nullptr;

    void Look() {
        std::set<std::string> inside;
        for (const Ref<VehicleController>& train : MissionCtrl::Current()->AllVehicleList)
            if (train && train->category == VehicleCategory::Train && train->CurMoveSpeed() > 0)
                for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
                    if (npc && Holds(*trial_, *train, *npc))
                        inside.insert(train->Name() + " drives through " + npc->Name());
        std::ranges::set_intersection(inside, inside_, std::inserter(*unhurt, unhurt->end()));
        inside_ = std::move(inside);
    }

private:
    std::set<std::string> inside_;
};

constexpr double Patience = 5; ///< seconds for a shot at a thing

void SeeFeet(Trial& trial, Ends& ends) {
    SeesFeet::In(trial).onAir = &ends.onAir;
    SeesRails::In(trial).unhurt = &ends.unhurt;
}

/// Breaks it at once and looks who comes. Answers who stands before it for good: no bullet may move him on.
Names WatchHole(const Case& played, const std::string& trap, Ends& ends) {
    constexpr double longestStay = 20, look = 2; // seconds
    Trial trial(played, true);
    SeeFeet(trial, ends);
    if (!trial.Fell(trap, Patience) || trial.AwaitLoss(played.Seconds()) || Trial::IsOver())
        return {};
    std::map<std::string, glm::vec3> stands;
    for (const Person* target : played.level.Targets())
        if (target->Is("by accident") && !target->vehicle && !target->StaysPut() &&
            Trial::IsAlive(target->name))
            stands[target->name] = Trial::BodyOf(target->name).GetPlace().Position();
    for (double stay = 0; stay < longestStay && !Trial::IsOver(); stay += look) {
        trial.AwaitLoss(look);
        std::erase_if(stands, [](const auto& one) { // on his round he may come back later
            return Trial::IsOver() ||
                   glm::distance(Trial::BodyOf(one.first).GetPlace().Position(), one.second) >= 0.5f;
        });
    }
    for (const std::string& other : played.Things()) // one beside him may still fell him there
        if (!stands.empty() && other != trap && !Trial::IsOver())
            trial.Fell(other, Patience);
    Names waiting;
    for (const auto& [name, at] : stands)
        if (Trial::IsAlive(name))
            waiting.push_back(name);
    return waiting;
}

/// Breaks them at that moment, or only watches until then. After that he goes on as well as he can: with
/// these, one after the other. Answers for how long he had nothing to do before he lost.
bool GoesOnForEver(const Case& played, Names rest, const Names& wasted, double at, Ends& ends, double& idle) {
    constexpr double soon = 20, longest = 60; // seconds
    Trial trial(played, true);
    SeeFeet(trial, ends);
    const Idleness& idleness = Idleness::In(trial);
    trial.RunUntil(at);
    bool isBegun = wasted.empty();
    for (const std::string& name : wasted)
        isBegun |= !Trial::IsOver() && trial.Fell(name, Patience);
    if (!isBegun)
        return false;
    for (bool isBetter = true; std::exchange(isBetter, false);)
        for (auto name = rest.begin(); name != rest.end() && !Trial::IsOver();)
            if (trial.Fell(*name, longest))
                name = rest.erase(name), isBetter = true;
            else
                ++name;
    for (const std::string& name : rest) // at last he spares nobody
        if (const Names things = played.Things(); !Trial::IsOver() && std::ranges::count(things, name) > 0)
            Trial::Thing(name).Break(HitType::Bullet);
    const bool isOnHisWay = played.Element("passElements", "TargetsArrive") != nullptr;
    const bool isLost = trial.AwaitLoss(isOnHisWay ? played.Seconds() : soon).has_value();
    if (isLost)
        idle = std::max(idle, idleness.Seconds());
    return !isLost && !Trial::IsOver();
}

} // namespace

Ends::Ends(const Case& played, const std::vector<Shot>& winning) {
    const Names things = played.Things();
    Names targets, all;
    for (const Person* target : played.level.Targets())
        targets.push_back(target->name);
    for (const Shot& shot : winning)
        all.push_back(shot.at);
    for (const Names& more : {targets, played.Openers()})
        std::ranges::copy_if(more, std::back_inserter(all),
                             [&](const std::string& name) { return std::ranges::count(all, name) == 0; });
    Names sparing = targets; // others may have to shoot them
    sparing.insert(sparing.end(), things.begin(), things.end());
    const auto told = [](const Names& wasted, double at) {
        return Join(wasted, " and ") + (at > 0 ? " at " + std::to_string(std::lround(at)) + " s" : "");
    };
    const auto isStuck = [&](const Names& wasted, double at) {
        double seconds = 0;
        const bool isEndless = GoesOnForEver(played, all, wasted, at, *this, seconds) &&
                               GoesOnForEver(played, sparing, wasted, at, *this, seconds);
        if (seconds > Idleness::Longest)
            idle.push_back(std::to_string(std::lround(seconds)) + " s after " +
                           (wasted.empty() ? "watching" : told(wasted, at)));
        return isEndless;
    };
    const auto look = [&](const Names& wasted, std::initializer_list<double> moments) {
        for (const double at : moments)
            if (isStuck(wasted, at)) {
                stuck.push_back(told(wasted, at));
                return;
            }
    };
    for (const std::string& trap : played.Things("SceneTrapPropController"))
        for (const std::string& waiting : WatchHole(played, trap, *this))
            stuck.push_back(trap + ", before which " + waiting + " stands");
    outlastsWatching = isStuck({}, played.Seconds());
    for (const std::string& thing : things)
        look({thing}, {0, 5, 10, 20, 30});
    if (things.size() > 1)
        look(things, {5, 10, 20, 30});
    const bool endsByTime = played.level.Setting("limit #"); // and so perhaps long after a wrong moment
    if (targets.size() > 1)
        for (const std::string& target : targets)
            endsByTime ? look({target}, {0, 20, 40}) : look({target}, {0});
}

} // namespace levels
