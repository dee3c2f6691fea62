/*
 * Complains in words of attacks that go wrong in a level: shots from where the player sees nobody,
 * ways through walls, and blows that cost him too much. The two rules on a Case send each attack
 * through AskOfAttacks and take the attacker's possible places from PlacesAt. The rules on a Watch
 * and a Play read what was recorded there. An empty string means that a rule has nothing to say,
 * and GuardLaw hands out the three tables by what their rules read.
 */
#include "levels/judge/Laws.h"

namespace levels {

namespace {

/// Where somebody may stand when he comes to a line: at the last spot above it, or anywhere.
std::vector<glm::vec3> PlacesAt(const Case& played, const Person& person, const Step& line) {
    std::vector<const std::vector<Step>*> lists{&person.steps};
    for (const Answer& answer : person.answers)
        lists.push_back(&answer.steps);
    std::vector<glm::vec3> all;
    for (const std::vector<Step>* list : lists) {
        // Begins empty for each list, so a line in an answer doesn't take over the last spot of
        // the main steps.
        std::optional<glm::vec3> above;
        for (const Step& step : *list) {
            // Asked before the step's own spot is counted, so an attack that names a spot itself
            // is still made from the one above. With no usable spot above it in its list, the
            // search goes on and gathers the usable spots of all lists, also those after the line.
            if (&step == &line && above)
                return {*above};
            if (step.spot && !step.spot->IsHidden() && step.spot->vehicle.empty())
                all.push_back(*(above = played.site.Settled(*step.spot).at));
        }
    }
    return all;
}

/// A complaint about each attack, or nothing.
template <class Rule> std::string AskOfAttacks(const Case& played, Rule rule) {
    // Ends at the first fault. The rule answers with the rest of a sentence, beginning with a
    // space, since the name is put right before it.
    for (const Person& person : played.level.people)
        for (const Step* step : person.AllSteps())
            if (const std::string victim = step->Attacks(); !victim.empty())
                if (const std::string fault = rule(person, *step, victim); !fault.empty())
                    return person.name + fault;
    return "";
}

std::string WhoShootsUnseen(const Case& played) {
    return AskOfAttacks(
        played, [&](const Person& person, const Step& step, const std::string& victim) -> std::string {
            const auto isSeen = [&](glm::vec3 feet) {
                return played.site.sight.IsFree(played.level.View().eye, feet + glm::vec3(0, 1.5f, 0));
            };
            // One hidden place among several is enough for the complaint; with no place at all,
            // all_of is true and nothing is said.
            return victim != "Robin" || std::ranges::all_of(PlacesAt(played, person, step), isSeen)
                       ? ""
                       : " shoots at the player from where nobody sees him";
        });
}

/// Nobody who attacks goes around anything.
std::string WhoWalksThroughWalls(const Case& played) {
    return AskOfAttacks(played,
                        [&](const Person& person, const Step& step, const std::string& name) -> std::string {
                            const Person* victim = played.level.Find(name);
                            if (!victim || !step.order->form.starts_with("attack"))
                                return "";
                            // One open way from one of his places to one of the victim's spots is
                            // enough, and ends the search.
                            for (const glm::vec3 from : PlacesAt(played, person, step))
                                for (const Step* other : victim->AllSteps())
                                    if (other->spot && !other->spot->IsHidden() &&
                                        played.site.ground.IsOpen(from, played.site.Settled(*other->spot).at))
                                        return "";
                            return " would walk through something to attack " + name;
                        });
}

constexpr RuleOfCase guardRulesOfCase[]{WhoShootsUnseen, WhoWalksThroughWalls};

constexpr RuleOfWatch guardRulesOfWatch[]{
    [](const Level& level, const Watch& watch) -> std::string {
        for (const Person& person : level.people)
            for (const Step* step : person.AllSteps())
                if (watch.askedHealth <= 0 && step->Attacks() == "Robin")
                    return person.name + " shoots at the player, and the mission asks for no health";
        return "";
    },
    [](const Level&, const Watch& watch) -> std::string {
        std::string all;
        for (const auto& [attacker, fault] : watch.blows.faults)
            all += (all.empty() ? "" : "; ") + fault;
        return all;
    },
};

constexpr RuleOfPlay guardRulesOfPlay[]{
    [](const Play& play) -> std::string {
        // A share of 0.456 is told as 45 %, as the cast drops the rest instead of rounding.
        return play.healthLeft >= Play::LeastHealth
                   ? ""
                   : "the player or a partner is left with " +
                         std::to_string(static_cast<int>(100 * play.healthLeft)) + " % of his health";
    },
    [](const Play& play) -> std::string {
        return play.secondsUndressed >= Play::LeastSecondsUndressed
                   ? ""
                   : "in his first clothes the player falls " +
                         std::to_string(static_cast<int>(play.secondsUndressed)) +
                         " s after the first weapon is raised";
    },
    [](const Play& play) -> std::string {
        return play.harmless.empty() ? "" : "no rocket reaches the player from " + Join(play.harmless, ", ");
    },
};

} // namespace

constinit const Law GuardLaw{
    .ofCase = guardRulesOfCase, .ofWatch = guardRulesOfWatch, .ofPlay = guardRulesOfPlay};

} // namespace levels
