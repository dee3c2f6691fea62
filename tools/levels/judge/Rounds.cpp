/*
 * Compares each later stay on a timetable line with the first one and records a fault where they
 * differ. Look runs again and again and keeps in stays_ the line that each person is on now. Once
 * he has settled there, CompareView takes his direction and CompareCallers the places of those who
 * may call him on. Both keep the first values under his name and the line, and measure later ones
 * against them.
 */
#include "levels/judge/Rounds.h"

#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/actions/Move.h"
#include "levels/writing/Route.h"

namespace levels {

namespace {

/// The line of his timetable that lasts now; -1: he is on his way, or does something else.
int LineOf(const NpcController& npc) {
    auto* move = npc.Object().Get<Move>();
    // Only the front move action is the timetable. If he is in another action, or in another move
    // action than that one, he counts as being on no line.
    if (!npc.IsAlive() || npc.CurVehicle() || !move || npc.CurAction().Get() != move ||
        move->CurMoveAction() != &move->moveActions.front())
        return -1;
    const Movement::MoveAction& timetable = move->moveActions.front();
    return timetable.state == Movement::State::Node ? timetable.waitingIndex : -1;
}

/// He stays on this line until somebody calls.
bool WaitsForCall(const NpcController& npc, int line) {
    const AnimElement* stay = npc.Object().Get<Move>()->moveActions.front().At(line)->Wait();
    return stay && stay->time >= Route::Forever;
}

bool WatchesSomebody(const Person& person) {
    return std::ranges::any_of(person.AllSteps(), [](const Step* step) {
        return step->order && step->order->form != "go on" && step->order->form != "come";
    });
}

/// Where they are who call him on.
std::map<std::string, glm::vec3> CallersOf(const Level& level, const Person& person) {
    std::map<std::string, glm::vec3> callers;
    for (const Answer& answer : person.answers)
        for (const Person& caller : level.people)
            if (answer.IsGoOn() && answer.reason.form == "*" && caller.Calls(answer.reason.Text()))
                callers[caller.name] = Trial::MiddleOf(caller.name);
    return callers;
}

} // namespace

void Rounds::Look() {
    constexpr double settled = 0.8; // seconds after which he has turned, and so have others
    for (const Person& person : trial_->played.level.people) {
        if (person.vehicle || person.ComesInWaves() || !person.ComesRound() || WatchesSomebody(person))
            continue;
        const NpcController& npc = Trial::Person(person.name);
        const int line = LineOf(npc);
        Stay& stay = stays_[person.name];
        // A change of line ends the stay. Its callers are as the last look found them, so they are
        // compared before the new stay replaces them and starts the clock again.
        if (stay.line != line) {
            if (!stay.callers.empty() && npc.IsAlive()) // one of them has called
                CompareCallers(person, stay);
            stay = {line, now_};
        } else if (line >= 0 && now_ >= stay.since + settled) {
            const bool isNew = !std::exchange(stay.isSeen, true);
            if (isNew)
                CompareView(person, line);
            // Who waits for a call may wait long while his callers walk about, so their places are
            // renewed at each look and compared when he leaves. On other lines one comparison is
            // enough, at the first look after he has settled.
            if (WaitsForCall(npc, line))
                stay.callers = CallersOf(trial_->played.level, person);
            else if (isNew)
                CompareCallers(person, {.line = line, .callers = CallersOf(trial_->played.level, person)});
        }
    }
}

void Rounds::CompareView(const Person& person, int line) {
    constexpr float aside = 0.7f; // the cosine of 45 degrees
    const glm::vec3 ahead = Trial::Person(person.name).GetPlace().Forward();
    // An entry that exists is left as it is. On the first visit he is compared with himself, which
    // gives 1 and no fault.
    const auto [first, isNew] = views_.try_emplace({person.name, line}, ahead);
    const bool minds = person.IsTarget() && !person.Is("steady"); // what he sees
    if (minds && glm::dot(first->second, ahead) < aside)
        faults.insert(person.name + " looks elsewhere");
}

void Rounds::CompareCallers(const Person& person, const Stay& stay) {
    constexpr float apart = 6; // metres
    // CallersOf picks the names from the level's answers, not from who is near, so a later stay on
    // this line has the same names and at() finds them.
    const auto& first = callers_.try_emplace({person.name, stay.line}, stay.callers).first->second;
    for (const auto& [caller, at] : stay.callers)
        if (glm::distance(first.at(caller), at) > apart)
            faults.insert(caller + " is no longer there for " + person.name);
}

} // namespace levels
