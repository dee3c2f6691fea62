#include "levels/judge/Rounds.h"

#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/actions/Move.h"

namespace levels {

namespace {

/// The line of his timetable that lasts now; -1: he is on his way, or does something else.
int LineOf(const NpcController& npc) {
    auto* move = npc.Object().Get<Move>();
    if (!npc.IsAlive() || npc.CurVehicle() || !move || npc.CurAction().Get() != move ||
        move->CurMoveAction() != &move->moveActions.front())
        return -1;
    const Movement::MoveAction& timetable = move->moveActions.front();
    return timetable.state == Movement::State::Node ? timetable.waitingIndex : -1;
}

bool WatchesSomebody(const Person& person) {
    return std::ranges::any_of(person.AllSteps(), [](const Step* step) {
        return step->order && step->order->form != "go on" && step->order->form != "come";
    });
}

} // namespace

void Rounds::Look() {
    constexpr double settled = 0.8; // seconds after which he has turned, and so have others
    for (const Person& person : trial_->played.level.people) {
        if (person.vehicle || person.ComesInWaves() || !person.GoesRound() || WatchesSomebody(person))
            continue;
        const int line = LineOf(Trial::Person(person.name));
        Stay& stay = stays_[person.name];
        if (stay.line != line)
            stay = {line, now_};
        else if (line >= 0 && now_ >= stay.since + settled) {
            Compare(person, line);
            stay.since = std::numeric_limits<double>::infinity(); // once for each visit
        }
    }
}

void Rounds::Compare(const Person& person, int line) {
    constexpr float aside = 0.7f, apart = 6; // the cosine of 45 degrees; metres
    First now{Trial::Person(person.name).GetPlace().Forward(), {}};
    for (const Answer& answer : person.answers)
        for (const Person& caller : trial_->played.level.people)
            if (answer.IsGoOn() && answer.reason.form == "*" && caller.Calls(answer.reason.Text()))
                now.callers[caller.name] = Trial::MiddleOf(caller.name);
    const auto [before, isNew] = first_.try_emplace({person.name, line}, now);
    if (isNew)
        return;
    const bool minds = person.IsTarget() && !person.Is("steady"); // what he sees
    if (minds && glm::dot(before->second.ahead, now.ahead) < aside)
        faults.insert(person.name + " looks elsewhere");
    for (const auto& [caller, at] : now.callers)
        if (glm::distance(before->second.callers.at(caller), at) > apart)
            faults.insert(caller + " is no longer where " + person.name + " expects him");
}

} // namespace levels
