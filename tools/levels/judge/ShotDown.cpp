/*
 * Tries in trials of their own what falls or gives way when it is shot. For each thing that drops
 * and each target on foot one trial waits until he stands below, shoots and sees whether he loses
 * health; if not, the pair goes into misses. All traps share one more trial, in which those that
 * should come down are broken one after the other, and those that stay go into stands.
 */
#include "levels/judge/ShotDown.h"

#include "engine/models/Model.h"
#include "engine/picture/things/ModelRenderer.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/kinds/SceneDropPropController.h"
#include "gameplay/actors/props/kinds/SceneTrapPropController.h"

namespace levels {

namespace {

/// As soon as he has come to stand where it falls.
bool FellsWhomItHangsAbove(const Case& played, const std::string& name, const Person& target) {
    constexpr float near = 0.4f;                     // metres
    constexpr double seenStanding = 0.6, fall = 2.5; // seconds
    Trial trial(played, false);
    const auto& thing = dynamic_cast<const SceneDropPropController&>(Trial::Thing(name));
    const NpcController& victim = trial.Person(target.name);
    glm::vec3 stood(0);
    double since = 0;
    const auto standsThere = [&] {
        const glm::vec3 feet = victim.GetPlace().Position();
        // Any move of more than a millimetre since the last call, or a place more than 0.4 m from
        // where the thing ends, starts the 0.6 s again. Who only walks through below it never
        // counts as standing.
        if (glm::distance(std::exchange(stood, feet), feet) > 1e-3f ||
            glm::distance(feet, thing.EndPos()) > near)
            since = trial.Now();
        return victim.IsAlive() && trial.Now() - since > seenStanding &&
               trial.LineTo(thing).first == LineOfFire::Clean;
    };
    trial.Track([&] { return trial.LineTo(thing).second; }, standsThere, played.Seconds());
    if (!thing.isActive && !Trial::IsOver()) // a bullet is on its way
        trial.Run(0.5);
    // A thing that is still not active has not come down on anybody, so this pair is no miss.
    if (!thing.isActive)
        return true;
    const float health = victim.curHp; // one of a boss's hits
    // Ends with the first change of his health, or after 2.5 s. A loss is enough, he need not die.
    for (const double end = trial.Now() + fall; victim.curHp == health && trial.Now() < end;)
        trial.RunFrames();
    return victim.curHp < health;
}

std::vector<glm::vec3> PiecesOf(const SceneObject& model) {
    std::vector<glm::vec3> middles;
    // Pieces that show nothing have no middle and are left out. The places are in the world, so a
    // piece counts as moved even if only its parent did.
    for (const picture::ModelRenderer* piece : model.GetAll<picture::ModelRenderer>())
        if (piece->Shown())
            middles.push_back(piece->GetPlace().World().ToWorld(piece->Shown()->middle));
    return middles;
}

bool ComesDown(const std::string& name) {
    using enum SceneTrapPropController::Type;
    const auto type = dynamic_cast<const SceneTrapPropController&>(Trial::Thing(name)).type;
    return type == Ladder || type == WoodenBoard;
}

} // namespace

bool ShotDown::LeavesItsPlace(Trial& trial, const std::string& name) {
    constexpr double aMoment = 0.5; // seconds
    constexpr float away = 0.4f;    // metres
    ScenePropController& thing = Trial::Thing(name);
    const std::vector<glm::vec3> before = PiecesOf(*thing.model);
    // The hit is given directly, without aim or line of fire: only what follows it is tested.
    thing.Break(HitType::Bullet);
    trial.Run(aMoment);
    const std::vector<glm::vec3> after = PiecesOf(*thing.model);
    std::size_t gone = 0;
    for (std::size_t i = 0; i < before.size(); ++i)
        gone += glm::distance(before[i], after[i]) > away;
    // Half is enough: 2 of 4 pieces, or 3 of 5. A thing that showed no piece before counts as
    // gone.
    return 2 * gone >= before.size();
}

ShotDown::ShotDown(const Case& played) {
    for (const std::string& thing : played.Things("SceneDropPropController"))
        for (const Person* target : played.level.Targets())
            if (!target->vehicle && !FellsWhomItHangsAbove(played, thing, *target))
                misses.push_back(thing + " above " + target->name);
    const std::vector<std::string> traps = played.Things("SceneTrapPropController");
    // Without traps no trial has to be set up.
    if (traps.empty())
        return;
    Trial trial(played, true);
    for (const std::string& name : traps)
        if (ComesDown(name) && !LeavesItsPlace(trial, name))
            stands.push_back(name);
}

} // namespace levels
