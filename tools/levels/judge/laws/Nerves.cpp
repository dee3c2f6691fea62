/*
 * Looks for two things in a Case that would mislead the player: a watchful person whose view seems
 * to run through a wall, and an armoured one who bleeds or wears nothing that explains his luck.
 * The first is worked out from spots and lines of sight; the second fires at him in a Trial and
 * looks for the effects that appear. Both end at the first person at fault.
 */
#include "app/effects/EffectController.h"
#include "gameplay/actors/NpcController.h"
#include "levels/judge/Laws.h"

namespace levels {

namespace {

/// The sign on the ground would say that he sees through the wall.
std::string WhoSeesThroughWalls(const Case& played) {
    constexpr float farthestShown = 20, eyes = 1.5f, most = 0.8f, halfAngle = 20;
    for (const Person& person : played.level.people) {
        const Phrase* watchful = FindPhrase(person.traits, "watchful #");
        if (!watchful || watchful->Number() > farthestShown)
            continue;
        // Only 0.8 of the distance is tried: with a number of 20 the rays end 16 from his eyes.
        const auto distance = static_cast<float>(watchful->Number()) * most;
        for (const Step* step : person.AllSteps()) {
            if (!step->spot || step->spot->IsHidden())
                continue;
            const glm::vec3 eye = played.site.Settled(*step->spot).at + glm::vec3(0, eyes, 0);
            const Phrase* facing = FindPhrase(step->endings, "facing *");
            // A "facing" ending goes before the spot's own direction; with neither there is no
            // yaw, and no ray is tried.
            const std::optional<float> yaw =
                facing ? YawOf(played.level.SpotCalled(facing->Text(), facing->line).at - step->spot->at)
                       : step->spot->facing;
            for (const float aside : {-halfAngle, 0.f, halfAngle})
                if (yaw && !played.site.sight.IsFree(eye, eye + distance * Ahead(*yaw + aside)))
                    return person.name + " seems to see through a wall at " + step->spot->name;
        }
    }
    return "";
}

/// A hit on who is proof shows that it did nothing, and why.
std::string WhoHidesHisArmour(const Case& played) {
    constexpr double patience = 20; // seconds
    std::set<std::string> looks;
    for (const Person& person : played.level.people) {
        // One person for each look is enough. The look is put in only once "proof" is known, so
        // somebody without armour can't use it up.
        if (!person.Is("proof") || !looks.insert(person.figure.Look()).second)
            continue;
        Trial trial(played, true);
        if (!trial.Hit(trial.Person(person.name), patience))
            continue;
        const auto shows = [&](std::string_view effect) {
            return std::ranges::any_of(
                trial.GetWorld().FindAll<EffectController>(),
                [&](const EffectController* one) { return one->Object().name == effect; });
        };
        if (shows("HitPerson"))
            return person.name + " bleeds, though no bullet hurts him";
        if (shows("HitThing"))
            return person.name + " is proof, and wears nothing that stops a bullet";
    }
    return "";
}

constexpr RuleOfCase nerveRules[]{WhoSeesThroughWalls, WhoHidesHisArmour};

} // namespace

constinit const Law NerveLaw{.ofCase = nerveRules};

} // namespace levels
