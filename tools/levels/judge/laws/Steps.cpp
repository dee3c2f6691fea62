// What gives way under somebody takes him along, from his first step on it to his last.
#include "engine/physics/PhysicsWorld.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePropCollider.h"
#include "gameplay/actors/props/kinds/SceneTrapPropController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "levels/judge/Laws.h"

namespace levels {

namespace {

/// Breaks it under whoever comes onto it, or is about to leave it, and sees what becomes of him.
class BreaksUnder : public Component {
public:
    enum class Moment { FirstStep, LastStep };

    const Trial* trial = nullptr;
    std::string thing;
    Moment moment = Moment::FirstStep;
    std::set<std::string>* known = nullptr; ///< who has been tried
    Ref<NpcController> victim;

    void OnFrame() override {
        constexpr double aStep = 0.2; // seconds
        if (victim || Trial::IsOver() || Trial::Thing(thing).isActive)
            return;
        for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList) {
            if (!npc || !npc->IsAlive() || known->contains(npc->Name()))
                continue;
            const glm::vec3 feet = npc->GetPlace().Position();
            Visit& visit = visits_[npc->Name()];
            const bool moves = glm::distance(std::exchange(visit.feet, feet), feet) > 0.005f;
            if (!IsOn(*npc)) {
                visit = {feet};
                continue;
            }
            if (visit.since < 0)
                visit.since = trial->Now();
            visit.hasStood |= !moves;
            const bool isTime = moment == Moment::FirstStep ? !visit.hasStood : visit.hasStood && moves;
            if (!isTime || trial->Now() < visit.since + aStep)
                continue;
            victim = npc, known->insert(npc->Name());
            return Trial::Thing(thing).Break(HitType::Bullet);
        }
    }

private:
    struct Visit {
        glm::vec3 feet{0};
        double since = -1;
        bool hasStood = false;
    };

    /// His feet are on what is drawn of it, or where his timetable has him stand on a cover. The spot of a
    /// board lies before it.
    bool IsOn(const NpcController& npc) const {
        constexpr float near = 0.45f; // metres
        const glm::vec3 feet = npc.GetPlace().Position(), up(0, 0.4f, 0);
        const Person* person = trial->played.level.Find(npc.Name());
        const bool isCover = trial->played.level.place->things.at(thing).kind == "manhole";
        const auto isThere = [&](const Step* step) {
            return step->spot && step->spot->name == thing && glm::distance(step->spot->at, feet) < near;
        };
        return (isCover && person && std::ranges::any_of(person->AllSteps(), isThere)) ||
               std::ranges::any_of(physics::PhysicsWorld::Current().Between(feet + up, feet - up),
                                   [&](const physics::Hit& hit) {
                                       const auto* part = hit.collider->Object().Get<ScenePropCollider>();
                                       return part && part->propCtrl.Get() == &Trial::Thing(thing);
                                   });
    }

    std::map<std::string, Visit> visits_;
};

/// Who is still alive a while after it has given way below him.
std::vector<std::string> WhoHovers(const Case& played, const std::vector<Shot>& winning,
                                   const std::string& thing, BreaksUnder::Moment moment) {
    constexpr double untilHeLies = 1.5; // seconds
    std::set<std::string> known;
    std::vector<std::string> hovering;
    // That send people there, and leave it whole. The last one would end the fight.
    std::size_t shots = winning.empty() ? 0 : winning.size() - 1;
    for (bool isFound = true; std::exchange(isFound, false);) {
        Trial trial(played, true);
        auto& foot = trial.GetWorld().Create("Foot").Add<BreaksUnder>();
        foot.trial = &trial, foot.thing = thing, foot.moment = moment, foot.known = &known;
        for (std::size_t i = 0; i < shots && !foot.victim && trial.Follow({winning[i]}); ++i)
            if (!foot.victim && Trial::Thing(thing).isActive)
                shots = i, isFound = true;
        if (isFound)
            continue;
        while (!foot.victim && !Trial::IsOver() && trial.Now() < played.Seconds())
            trial.RunFrames();
        if (!foot.victim)
            break;
        isFound = true;
        trial.Run(untilHeLies);
        if (foot.victim && foot.victim->IsAlive())
            hovering.push_back(foot.victim->Name());
    }
    return hovering;
}

std::string WhoStandsOnAir(const Case& played, const Play& play) {
    std::set<std::string> all;
    for (const std::string& thing : played.Things("SceneTrapPropController")) {
        const std::string& kind = played.level.place->things.at(thing).kind;
        if (kind != "manhole" && kind != "board" && kind != "bridge") // one climbs or leans on the others
            continue;
        for (const auto moment : {BreaksUnder::Moment::FirstStep, BreaksUnder::Moment::LastStep})
            for (const std::string& name : WhoHovers(played, play.muffled, thing, moment))
                all.insert(name + " on " + thing);
    }
    return all.empty()
               ? ""
               : "stays in the air when this gives way below him: " + Join({all.begin(), all.end()}, ", ");
}

constexpr RuleOfWin stepRules[]{WhoStandsOnAir};

} // namespace

constinit const Law StepLaw{.ofWin = stepRules};

} // namespace levels
