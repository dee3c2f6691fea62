/*
 * Supplies the bullet as a means against a person, and the rules that judge a target's chances, a
 * watched level and the outcome of its plays. Bullet and the helpers above it read the running
 * trial, so their answers hold for the present moment only and have to be asked again once time
 * has moved on. The rules work on finished records instead, and return an empty string when they
 * have no complaint. CommonLaw hands out both.
 */
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePropCollider.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "levels/judge/Idleness.h"
#include "levels/judge/Laws.h"
#include "levels/judge/Traffic.h"
#include "rules/arsenal/WeaponManager.h"

namespace levels {

namespace {

/// Whether he does or holds that just now.
bool Betrays(const Trial& trial, const Person& person, const std::string& word) {
    const Vocabulary& vocabulary = trial.played.vocabulary;
    const int animation = std::stoi(trial.Person(person.name).CurAnimId());
    // The last two digits tell whether something is held. If Holding were 50, animation 153 would
    // count as holding, and the last line would compare both 153 and 103 with the doing.
    const bool holds = animation % 100 >= Vocabulary::Holding;
    if (vocabulary.held.contains(word))
        return holds;
    // A figure's own way of doing something replaces the word before the lookup. The word must be
    // in the vocabulary, or at() throws.
    const auto own = person.figure.ways.find(word);
    const Doing& doing = vocabulary.doings.at(own == person.figure.ways.end() ? word : own->second);
    const auto isDoing = [&](int number) { return number == doing.animation || number == doing.seated; };
    return isDoing(animation) || (holds && isDoing(animation - Vocabulary::Holding));
}

/// Some look like everybody else until they do or hold something, and none of their doubles does.
bool IsKnown(const Trial& trial, const Person& target) {
    const Phrase* known = trial.played.level.Setting("known by *");
    const auto doesItToo = [&](const Person& other) {
        return IsDouble(other, target) && Betrays(trial, other, known->Text());
    };
    // Without the setting there is nothing to tell apart, and everybody counts as known. That test
    // has to stay first, because known is dereferenced further on, also inside doesItToo.
    return !known || trial.played.level.IsKnownFromAfar() ||
           (Betrays(trial, target, known->Text()) &&
            std::ranges::none_of(trial.played.level.people, doesItToo));
}

/// A bullet goes on through him, and may burst what stands behind.
bool SparesBehind(const Trial& trial, glm::vec3 aim) {
    const glm::vec3 eye = trial.played.level.View().eye;
    // A thing matters only while it is not active, has a collider and lies on the line of the
    // shot. It spoils the shot if the first means to break it would not spare people right now, so
    // there must be at least one such means for each thing reached.
    return std::ranges::none_of(trial.played.Things(), [&](const std::string& name) {
        const ScenePropController& thing = Trial::Thing(name);
        return !thing.isActive && thing.propCollider &&
               Trial::Reaches(eye, aim, thing.propCollider->Object()) &&
               !MeansToBreak(trial, name).front()->Spares(trial);
    });
}

/// He carries what goes off when he falls.
bool SparesAround(const Trial& trial, const Person& target) {
    constexpr float reachOfParcel = 5.5f;
    // Counts an answer whose reason is the fall of this very target and whose first step orders a
    // blast.
    const auto goesOff = [&](const Answer& answer) {
        const std::optional<Phrase>& order = answer.steps.front().order;
        return answer.reason.form == "* falls" && answer.reason.Text() == target.name && order &&
               order->form == "blow up #";
    };
    const glm::vec3 at = Trial::BodyOf(target.name).GetPlace().Position();
    // If no answer goes off, distances don't matter and nobody near him is looked at.
    return std::ranges::none_of(target.answers, goesOff) ||
           std::ranges::none_of(MissionCtrl::Current()->AllNpcList, [&](const auto& npc) {
               // He himself, the dead and those who need not live are passed over. Somebody 5.4
               // away spoils the shot, somebody exactly 5.5 away does not.
               return npc && npc->IsAlive() && npc->Name() != target.name && trial.HasToLive(*npc) &&
                      glm::distance(npc->GetPlace().Position(), at) < reachOfParcel;
           });
}

// Keeps references to the person and his controller, not copies, so both must outlive it.
class Bullet : public Means {
public:
    Bullet(const Person& target, const NpcController& npc) : target_(target), npc_(npc) {}

    std::pair<LineOfFire, glm::vec3> LineNow(const Trial& trial) const override { return trial.LineTo(npc_); }
    bool IsOn(const Trial& trial) const override { return trial.IsInScope(npc_); }
    // Identity comes before size: a target who can't be told from his doubles is Unknown, however
    // large he is in the scope. An empty optional means no doubt.
    std::optional<Mark> Doubt(const Trial& trial) const override {
        if (!IsKnown(trial, target_))
            return Unknown;
        return IsLarge(trial, npc_) ? std::nullopt : std::optional(Small);
    }
    // The shot must pass all three tests: his riders, whoever is near when he goes off, and
    // whatever stands behind the point aimed at.
    bool Spares(const Trial& trial) const override {
        return SparesRiders(trial, npc_) && SparesAround(trial, target_) &&
               SparesBehind(trial, LineNow(trial).second);
    }

private:
    const Person& target_;
    const NpcController& npc_;
};

constexpr MeansMaker commonMeans[]{
    // Adds nothing for vehicles, for `by accident` or `proof` targets, or while CheckWeaponRPG
    // holds. The bullet goes to the end of the list, and callers such as See take the front one,
    // so the order in which makers run matters.
    [](AllMeans& means, const Trial& trial, const Person& target) {
        if (!target.vehicle && !target.Is("by accident") && !target.Is("proof") &&
            !WeaponManager::Instance()->CheckWeaponRPG())
            means.push_back(std::make_unique<Bullet>(target, trial.Person(target.name)));
    },
};

constexpr RuleOfTarget commonRulesOfTarget[]{
    [](const Level& level, const TimeLine& line) -> std::string {
        const std::vector<TimeLine::Chance> chances = line.Chances();
        // Has to come first, since the lines below use front(). A lone chance of 10 s then fails
        // and one of 12 s passes, unless `once` is set or line.after has something in it.
        if (chances.empty())
            return line.picture > 0 ? "gives no moment of 4 s" : "gives no chance of 2.5 s";
        if (chances.size() == 1 && chances.front().seconds < 12 && line.after.empty() &&
            !level.Setting("once"))
            return "gives one chance only, and a short one";
        // However many chances there are, the first must not begin later than 60 if line.after is
        // empty.
        return chances.front().from > 60 && line.after.empty() ? "gives no chance in the first minute" : "";
    },
    [](const Level&, const TimeLine& line) -> std::string {
        return line.isEverLarge ? "" : "is never 36 points high in the scope";
    },
    [](const Level& level, const TimeLine& line) -> std::string {
        if (line.picture > 0)
            return "";
        // The same test as in IsKnown, so a double found here is one that `known by` has to tell
        // from the target during a trial.
        const auto isDouble = [&](const Person& other) { return IsDouble(other, *line.target); };
        const bool isLost = std::ranges::any_of(level.people, isDouble) && !level.Setting("known by *");
        return isLost ? "has a double, and no `known by` tells them apart" : "";
    },
    [](const Level& level, const TimeLine& line) -> std::string {
        const auto isAlike = [&](const Person& other) {
            return !other.vehicle && LooksLike(other, *line.target);
        };
        return line.picture == 0 && !line.target->vehicle && !level.Setting("alike *") &&
                       std::ranges::any_of(level.people, isAlike)
                   ? "is not the only one who looks like the portrait, and no `alike` quotes the briefing on "
                     "it"
                   : "";
    },
};

constexpr RuleOfWatch commonRulesOfWatch[]{
    [](const Level& level, const Watch& watch) -> std::string {
        return watch.isTargetInMiddle && level.id != "Main_01_01"
                   ? "the target stands in the middle of the first picture"
                   : "";
    },
    [](const Level& level, const Watch& watch) -> std::string {
        // Exactly as many people as the roof asks for is enough.
        if (watch.inFirstPicture >= level.View().people)
            return "";
        return "the first picture has " + std::to_string(watch.inFirstPicture) +
               " people, and this roof asks for " + std::to_string(level.View().people);
    },
    [](const Level&, const Watch& watch) -> std::string {
        return watch.isWon ? "is won without a shot" : "";
    },
};

constexpr RuleOfPlay commonRulesOfPlay[]{
    [](const Play& play) -> std::string {
        // A level with a camera is won by pictures, so having no order of shots is no fault there.
        return play.loud.empty() && !play.hasCamera ? "no order of loud shots wins" : "";
    },
    [](const Play& play) -> std::string {
        return play.muffled.empty() && !play.hasCamera ? "no order of muffled shots wins" : "";
    },
    [](const Play& play) -> std::string {
        return play.calledBack.empty() ? "" : "called back from the flight: " + Join(play.calledBack, ", ");
    },
    [](const Play& play) -> std::string {
        return play.ends.stuck.empty() ? ""
                                       : "can neither be won nor ends once this has fallen too early: " +
                                             Join(play.ends.stuck, ", ");
    },
    [](const Play& play) -> std::string {
        return play.ends.outlastsWatching ? "can neither be won nor ends for who has only watched" : "";
    },
    [](const Play& play) -> std::string {
        const double seconds = play.idleBeforeVictory;
        // Compares the exact time and rounds only for the text, so a wait just above Longest may
        // be shown as Longest itself.
        return seconds <= Idleness::Longest
                   ? ""
                   : "is won only " + std::to_string(std::lround(seconds)) + " s after the last shot";
    },
    [](const Play& play) -> std::string {
        return play.ends.idle.empty()
                   ? ""
                   : "is lost long after the last thing that a player can do: " + Join(play.ends.idle, ", ");
    },
    [](const Play& play) -> std::string {
        const std::set<std::string>& onAir = play.ends.onAir;
        // The set is copied into a list for Join, so the names come out sorted and each of them
        // once.
        return onAir.empty() ? "" : "uses what is gone: " + Join({onAir.begin(), onAir.end()}, ", ");
    },
    [](const Play& play) -> std::string {
        return play.hangsAfterFright ? "an early shot frightens away whoever makes the call that it waits for"
                                     : "";
    },
    [](const Play& play) -> std::string {
        return play.notLost.empty() ? "" : "cannot be lost as it says: " + Join(play.notLost, ", ");
    },
};

} // namespace

// Kinds of rule that are not named here keep their defaults. With constinit the tables must be
// constants, so the law is ready before any code runs at startup.
constinit const Law CommonLaw{.ofTarget = commonRulesOfTarget,
                              .ofWatch = commonRulesOfWatch,
                              .ofPlay = commonRulesOfPlay,
                              .means = commonMeans};

} // namespace levels
