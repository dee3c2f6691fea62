// "Your target is frightened" is said of those who then run or hide; and who is told by his fright gets one.
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "levels/judge/Laws.h"
#include "levels/judge/Runners.h"

namespace levels {

namespace {

/// Runs away, or makes himself small.
bool ShowsFear(const Trial& trial, const Person& person) {
    const int shown = std::stoi(Trial::Person(person.name).CurAnimId());
    return std::ranges::any_of(std::array{"run", "panic", "cower"}, [&](const char* word) {
        const auto own = person.figure.ways.find(word);
        return shown ==
               trial.played.vocabulary.doings.at(own == person.figure.ways.end() ? word : own->second)
                   .animation;
    });
}

/// In his own way.
bool AnswersFright(const Person& person) {
    return std::ranges::any_of(person.answers, [](const Answer& answer) {
        const std::string_view form = answer.reason.form;
        return form == "frightened" || form == "startled by * #" || form == "wounded";
    });
}

std::string WhoIsFrightenedInVain(const Case& played) {
    constexpr double early = 1, later = 5, soon = 5, away = 12; // seconds
    constexpr double step = 0.2;
    if (played.level.hasCamera)
        return "";
    for (const double moment : {early, later}) {
        Trial trial(played, false);
        Runners& runners = Runners::In(trial);
        trial.RunUntil(moment);
        if (Trial::IsOver())
            continue;
        runners.Begin();
        MissionCtrl::Current()->CreatePanic(played.level.View().eye, 1000, PanicLevel::Level_2);
        std::vector<const Person*> calm;
        for (const Person* target : played.level.Targets())
            if (!target->vehicle && !AnswersFright(*target) && Trial::Person(target->name).EffectedPanic())
                calm.push_back(target);
        for (; !calm.empty() && !Trial::IsOver() && trial.Now() < moment + soon; trial.Run(step))
            std::erase_if(calm, [&](const Person* target) { return ShowsFear(trial, *target); });
        if (!calm.empty() && !Trial::IsOver()) // whoever was in a house has got away
            return calm.front()->name + " is said to be frightened, and doesn't mind";
        trial.AwaitLoss(moment + away - trial.Now());
        if (const std::string fault = runners.Fault(); !fault.empty())
            return fault;
    }
    return "";
}

/// A crowd answers it in its own way, too: so it is what tells him from them.
std::string WhomAMufflerHides(const Case& played) {
    constexpr int crowd = 3;
    const Level& level = played.level;
    const Person* target = nullptr;
    int others = 0;
    for (const Person& person : level.people)
        if (std::ranges::any_of(person.answers,
                                [](const Answer& answer) { return answer.reason.form == "frightened"; }))
            person.IsTarget() ? void(target = &person) : void(++others);
    if (!target || others < crowd || level.hasCamera || level.Setting("jumpy"))
        return "";
    return "a fright tells " + target->name + " from others, and a muffled shot frightens few: say 'jumpy'";
}

constexpr RuleOfCase frightRules[]{WhomAMufflerHides, WhoIsFrightenedInVain};

} // namespace

constinit const Law FrightLaw{.ofCase = frightRules};

} // namespace levels
