#include "levels/judge/Outcomes.h"

#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/actions/attacks/Bomb.h"
#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/side/PhotoJudgeCtrl.h"
#include "levels/judge/Idleness.h"

namespace levels {

namespace {

/// Seconds that he bears while somebody gets away: the last one has a way to go, and he may still look for
/// him.
constexpr double LongestWay = 20;

std::string After(double seconds, const std::string& choice) {
    return std::to_string(std::lround(seconds)) + " s after " + choice;
}

bool GoesOffWhenHeFalls(const Person& person) {
    return std::ranges::any_of(person.answers, [&](const Answer& answer) {
        const std::optional<Phrase>& order = answer.steps.front().order;
        return answer.reason.form == "* falls" && answer.reason.Text() == person.name && order &&
               order->form == "blow up #";
    });
}

/// Shoots him as soon as he shows himself, whoever is around.
bool IsWonWhileItTicks(const Case& played, const std::string& carrier) {
    constexpr double longest = 5; // seconds until it goes off
    Trial trial(played, true);
    if (!trial.Hit(trial.Person(carrier), played.Seconds()) || trial.AwaitLoss(longest) || !Trial::IsOver())
        return false;
    const std::vector<Bomb*> bombs = trial.GetWorld().FindAll<Bomb>();
    return std::ranges::any_of(bombs, &Bomb::IsLit);
}

/// The last deed is over, and the player still looks where it was done.
std::string WhoArrivesUnseen(const Case& played, const std::vector<Shot>& winning) {
    constexpr double soon = 1; // seconds
    const Json* arrivals = played.Element("passElements", "TargetsArrive");
    if (!arrivals || played.level.Targets().empty())
        return "";
    std::vector<Shot> all = winning;
    for (const Person& person : played.level.people)
        if (person.Is("foe") && std::ranges::count(all, Shot{person.name}) == 0)
            all.push_back({person.name});
    Trial trial(played, true);
    trial.Follow(all);
    const double last = trial.Now();
    if (trial.AwaitLoss(played.Seconds()) || !Trial::IsOver() || trial.Now() - last < soon)
        return "";
    for (const std::string id : (*arrivals)["Targets"])
        if (const glm::vec3 at = Trial::MiddleOf(id.substr(1)); !Trial::IsInPicture(at) || !trial.IsSeen(at))
            return id.substr(1) + " " + After(trial.Now() - last, "the last shot");
    return "";
}

/// Answers when he was seen last.
double RunUntilHidden(Trial& trial, const std::string& name) {
    constexpr double forGood = 5; // seconds
    double last = 0;
    for (double seen = trial.Now(); !Trial::IsOver() && trial.Now() < seen + forGood; trial.RunFrames())
        if (trial.Now() < trial.played.Seconds() && trial.IsSeen(Trial::MiddleOf(name)))
            last = seen = trial.Now();
    return last;
}

/// Lets this one go, fells all others as they come, and breaks what is left when he is out of sight. Answers
/// for how long he had nothing to do before he lost, and nothing to look after: a train is long.
double IdleWithout(const Case& played, const std::vector<Shot>& winning, const std::string& spared) {
    constexpr double patience = 60, forThing = 2; // seconds
    Trial trial(played, true);
    const Idleness& idleness = Idleness::In(trial);
    for (const Shot& shot : winning)
        if (shot.at != spared && !Trial::IsOver())
            trial.Fell(shot.at, patience);
    RunUntilHidden(trial, spared);
    const bool mayRide = !Trial::IsOver() && !played.level.Find(spared)->vehicle;
    const VehicleController* ride = mayRide ? trial.Person(spared).CurVehicle() : nullptr;
    const double last = ride ? RunUntilHidden(trial, ride->Name()) : 0;
    for (const std::string& thing : played.Things())
        if (!Trial::IsOver() && !Trial::Thing(thing).isActive)
            trial.Fell(thing, forThing);
    return trial.AwaitLoss(played.Seconds()) ? std::min(idleness.Seconds(), trial.Now() - last) : 0;
}

// --- With the camera

bool IsStillWanted(const PhotoElement& subject) {
    return subject.obj && MainController::Instance->photoJudgeCtrl()->CheckPassElement(subject);
}

/// Knows since when nobody is in sight who is still to be photographed.
class SeesSubjects : public Onlooker<SeesSubjects> {
public:
    static constexpr double Pause = 0;
    double last = 0; ///< second of the fight

    void Look() {
        if (std::ranges::any_of(MainController::Instance->photoPassElement.photoElementList,
                                [&](const PhotoElement& subject) {
                                    return IsStillWanted(subject) && trial_->CanPhotograph(subject);
                                }))
            last = now_;
    }
};

/// Begins with that picture, and then takes all that he can. Answers for how long nobody was in sight before
/// he lost.
double IdleAfterPicture(const Case& played, int first) {
    Trial trial(played, false);
    const SeesSubjects& eyes = SeesSubjects::In(trial);
    trial.TakePicture(first);
    if (trial.TakePictures())
        return 0;
    trial.AwaitLoss(played.Seconds());
    return trial.Now() - eyes.last;
}

} // namespace

Outcomes::Outcomes(const Case& played, const std::vector<Shot>& winning) {
    const auto note = [&](double seconds, const std::string& choice) {
        if (seconds > LongestWay)
            late.push_back(After(seconds, choice));
    };
    if (played.level.hasCamera) {
        for (const Json& wanted : played.written["components"][0]["photoPassElement"]["photoElementList"])
            note(IdleAfterPicture(played, wanted["id"]),
                 "a first picture of " + wanted["obj"].get<std::string>().substr(1));
        return;
    }
    for (const Person* target : played.level.Targets())
        if (GoesOffWhenHeFalls(*target) && IsWonWhileItTicks(played, target->name))
            ticking.push_back(target->name);
    unseen = WhoArrivesUnseen(played, winning);
    if (const Json* leaving = played.Element("failElements", "TargetArrived"); leaving && winning.size() > 1)
        for (const std::string id : (*leaving)["Targets"])
            note(IdleWithout(played, winning, id.substr(1)), "letting " + id.substr(1) + " go");
}

} // namespace levels
