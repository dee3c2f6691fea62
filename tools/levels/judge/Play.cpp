/*
 * Plays a level again and again to learn how it is won and lost, and fills Play with the results.
 * OrdersFor turns the watched time lines and the things that can be shot into candidate orders,
 * and FindOrder tries them until one wins with enough health. The loud winner then serves the
 * tests of a player who stands still, the muffled one those for traps, draws, fright and idle
 * time, so both are sought first. With a camera, pictures are taken instead. Last, the listed ways
 * to lose are acted out by blunders. Components that listen or look must join a trial before it
 * runs on.
 */
#include "levels/judge/Play.h"

#include "core/EventsManager.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/shots/NpcMissileCtrl.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/missions/actions/attacks/Kill.h"
#include "gameplay/missions/actions/attacks/RPG.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "levels/judge/Idleness.h"
#include "levels/judge/Losses.h"
#include "levels/judge/Runners.h"

namespace levels {

namespace {

// Limits how long LettingGo tries to fell somebody, and how long CanBeLost waits after a blunder
// for the loss.
constexpr double LongestFlight = 60; ///< seconds

using Order = std::vector<Shot>;

/// All lines in this sequence, and before each what it needs.
Order OrderOf(const std::vector<const TimeLine*>& lines, double from) {
    Order order;
    // What several lines need is entered once, at the place where the first of them needs it.
    for (const TimeLine* line : lines)
        for (Shot shot : line->Order())
            if (std::ranges::count(order, shot) == 0) {
                // Only the first shot of the whole order has to wait for a moment; the others get
                // 0 and follow as soon as their turn comes.
                shot.from = order.empty() ? from : 0;
                order.push_back(shot);
            }
    return order;
}

/// Those who shoot back are shot too: after the others, as long as the fight lasts, or before them.
std::vector<Order> WithFoes(const Case& played, const std::vector<Order>& orders) {
    Order foes;
    for (const Person& person : played.level.people)
        if (person.Is("foe"))
            foes.push_back({person.name});
    if (foes.empty())
        return orders;
    // Three orders become seven: the foes before the first order, the three with the foes after
    // them, and the three as they were. Without any order the foes alone are still tried.
    std::vector<Order> all{Joined(foes, orders.empty() ? Order() : orders.front())};
    for (const Order& order : orders)
        all.push_back(Joined(order, foes));
    all.insert(all.end(), orders.begin(), orders.end());
    return all;
}

/// So far apart that somebody who is driven on has arrived before the next.
Order AllInTurn(const std::vector<std::string>& openers) {
    constexpr double apart = 8; // seconds
    Order order;
    // Three openers are shot no earlier than 8, 16 and 24 seconds; size() is read before the new
    // shot is in.
    for (const std::string& name : openers)
        order.push_back({name, apart * static_cast<double>(order.size() + 1)});
    return order;
}

/// Who waits for the middle of a chance, as for two that one rocket reaches once both have stopped.
std::vector<Order> PatientOrders(const Watch& watch) {
    constexpr std::size_t mostChances = 3;
    std::vector<Order> orders;
    for (const TimeLine& first : watch.lines) {
        if (!first.after.empty()) // his chance comes with another shot, not with time
            continue;
        std::vector<const TimeLine*> lines{&first};
        for (const TimeLine& line : watch.lines)
            if (&line != &first)
                lines.push_back(&line);
        // A chance that begins at 10 and lasts 6 seconds gives 13 as the moment of the first shot.
        // The other lines follow in the sequence of the watch.
        for (const TimeLine::Chance& chance : first.Chances() | std::views::take(mostChances))
            orders.push_back(OrderOf(lines, chance.from + chance.seconds / 2));
    }
    return orders;
}

/// The orders of the targets, those first that begin with the earliest chance. Where there are no targets,
/// what else can be shot: all in turn, alone, and two after each other.
std::vector<Order> OrdersFor(const Case& played, const Watch& watch) {
    // 24 is the number of sequences of four targets, so up to four are tried in full for each
    // chance.
    constexpr std::size_t mostOrders = 24, mostChances = 3;
    std::vector<Order> orders;
    std::vector<const TimeLine*> lines;
    for (const TimeLine& line : watch.lines)
        lines.push_back(&line);
    for (std::size_t chance = 0; !lines.empty() && chance < mostChances; ++chance) {
        // With more than four targets the loop below stops before the permutations have come
        // round, so every round has to sort again to begin with the same sequence.
        std::ranges::sort(lines);
        std::size_t tried = 0;
        do {
            const std::vector<TimeLine::Chance> chances = lines.front()->Chances();
            // A line that depends on another shot has that shot put before it by OrderOf, so the
            // moment of its chance can't be used as the start of the order and 0 stands in for it.
            if (chance < chances.size())
                orders.push_back(OrderOf(lines, lines.front()->after.empty() ? chances[chance].from : 0));
        } while (++tried < mostOrders && std::ranges::next_permutation(lines).found);
    }
    std::ranges::copy(PatientOrders(watch), std::back_inserter(orders));
    const std::vector<std::string> openers = played.Openers();
    // A copy, because the loop below makes orders grow, which would leave a reference to its front
    // dangling. Where there are no targets it is empty, and each opener is then shot alone.
    const Order usual = orders.empty() ? Order() : orders.front();
    for (const std::string& first : openers) {
        orders.push_back({{first}});
        std::ranges::copy_if(usual, std::back_inserter(orders.back()),
                             [&](const Shot& shot) { return shot.at != first; });
    }
    // Put in front so that it is tried first, and so that WithFoes takes it as the order to which
    // the foes are added in front. Three openers give ten orders here: one in turn, three alone
    // and six pairs.
    if (lines.empty())
        orders.insert(orders.begin(), AllInTurn(openers));
    if (lines.empty())
        for (const std::string& first : openers)
            for (const std::string& second : openers)
                if (first != second)
                    orders.push_back({{first}, {second}});
    return WithFoes(played, orders);
}

// Replays the order with the seeds 2 to 5 and counts the failures, so the result lies between 0
// and 4. Where nothing is drawn no trial is made and it is 0.
int CountLostDraws(const Case& played, const Order& order) {
    constexpr std::uint64_t seeds = 5;
    const auto isDrawn = [](const Person& person) {
        // Everybody in the level needs at least one step, as the first is read without a test.
        const std::optional<Phrase>& feat = person.steps.front().feat;
        return person.ComesInWaves() || (feat && feat->form == "vanish #");
    };
    int lost = 0;
    for (std::uint64_t seed = 2; std::ranges::any_of(played.level.people, isDrawn) && seed <= seeds; ++seed)
        lost += !Trial(played, true, seed).Wins(order);
    return lost;
}

/// What a drum, gas or current has done is not all: they stay, and people run. Here the player takes his time
/// after the thing, and after the next shot. Before a target has fallen it may have been the wrong moment.
std::vector<std::string> FindTraps(const Case& played, const Order& winning) {
    // Each thing is shot first, with the winning shots after it. It is a trap if that order wins,
    // yet stopping after the thing or after the next shot, loud or muffled, has somebody die
    // wrongly within this time. Without targets there are no traps, because nobody can have
    // fallen.
    constexpr double later = 20; // seconds
    const std::vector<const Person*> targets = played.level.Targets();
    const auto hasFallen = [](const Person* target) { return !Trial::IsAlive(target->name); };
    const auto killsLater = [&](const Order& order) {
        return std::ranges::any_of(std::array{false, true}, [&](bool isMuffled) {
            Trial trial(played, isMuffled);
            // Asked before the wait: a target that falls only while the player takes his time does
            // not count, since the thing may then have been shot at the wrong moment.
            const bool isBegun = trial.Follow(order) && std::ranges::any_of(targets, hasFallen);
            const std::optional<MissionFailType> loss = trial.AwaitLoss(later);
            return isBegun && (loss == MissionFailType::NonTargetDied || loss == MissionFailType::TargetDied);
        });
    };
    std::vector<std::string> traps;
    for (const std::string& name : played.Things("SceneRangePropController")) {
        Order order{{name}};
        // The moments are dropped, as they were found for an order that did not begin with this
        // thing; the waits are kept.
        for (const Shot& shot : winning)
            if (shot.at != name)
                order.push_back({shot.at, 0, shot.wait});
        const bool isRight = Trial(played, true).Wins(order);
        // With two shots in all, the first two would be the whole order, which has just won; hence
        // the test for more than two.
        if (isRight && (killsLater({order.front()}) ||
                        (order.size() > 2 && killsLater({order.begin(), order.begin() + 2}))))
            traps.push_back(name);
    }
    return traps;
}

/// An early shot may drive away whoever makes the call for which all others wait. Who lets a target get away
/// has lost as he should.
bool HangsAfterFright(const Case& played, const Order& winning) {
    constexpr double soon = 20; // seconds
    Order order = winning;
    // Without targets the moments stay as they were found.
    if (!played.level.Targets().empty()) // they may be gone before their chance comes
        for (Shot& shot : order)
            shot.from = 0;
    Trial trial(played, true);
    trial.Run(1);
    MissionCtrl::Current()->CreatePanic(played.level.View().eye, 1000, PanicLevel::Level_2);
    if (trial.Wins(order))
        return false;
    const std::optional<MissionFailType> loss = trial.AwaitLoss(soon);
    // After a lost fight only the player's death counts as hanging; any other loss is a proper
    // end. If no loss comes in time, it hangs unless the fight is over in another way.
    return loss ? loss == MissionFailType::PlayerDied : !Trial::IsOver();
}

// Idleness joins before the first shot, so it may also have counted pauses between the shots; the
// time since the last shot is therefore the upper limit. If it counts 30 seconds but the trial
// went on for only 20 after that shot, the result is 20. A fight that is lost gives 0.
double IdleAfter(const Case& played, const Order& all) {
    Trial trial(played, true);
    const Idleness& idleness = Idleness::In(trial);
    trial.Follow(all);
    const double last = trial.Now();
    const bool isLost = trial.AwaitLoss(played.Seconds()).has_value();
    return isLost ? 0 : std::min(idleness.Seconds(), trial.Now() - last);
}

/// He spares nobody who may fall, and then waits for whoever has to arrive. If nothing stops him he has fired
/// all his shots in the first moments.
double IdleBeforeVictory(const Case& played, const Order& winning) {
    // The question arises only where the level is won by an arrival; elsewhere no trial is made.
    if (!played.Element("passElements", "TargetsArrive"))
        return 0;
    Order all = winning;
    for (const Person& person : played.level.people)
        if (person.Is("foe"))
            all = Joined(all, {{person.name}});
    // Played twice, first with the moments and waits of the winning order, then with all of them
    // set to 0. The longer idle time counts.
    const double asFound = IdleAfter(played, all);
    for (Shot& shot : all)
        shot.from = shot.wait = 0;
    return std::max(asFound, IdleAfter(played, all));
}

/// Hears who is frightened, and who is called afterwards.
class CallsBack : public Component {
public:
    // Has to be set before the trial runs on, because Hear follows it without a test.
    const Level* level = nullptr;
    std::map<std::string, double> frightened; ///< since when
    // A set, so that somebody who is called several times is named once.
    std::set<std::string> names;

    void OnCreated() override { Listen(EventsManager::Instance()->NotifEvent, &CallsBack::Hear); }

private:
    void Hear(const EventsManager::Thrown& event) {
        const double now = GetWorld().clock.now;
        // emplace keeps the first fright; a later one does not move the moment.
        if (event->eventType == EventsManager::EventType::Panicked)
            frightened.emplace(event->sender->name, now);
        if (event->eventType != EventsManager::EventType::PlayAnimation)
            return;
        // Somebody stays where he is if he has an answer to fright in which no step names a spot.
        // With no such answer, or only with answers that lead to a spot, he counts as fleeing.
        const auto flees = [](const Person& person) { // and has no answer for where he is
            return std::ranges::none_of(person.answers, [](const Answer& answer) {
                return answer.reason.form == "frightened" &&
                       std::ranges::none_of(answer.steps,
                                            [](const Step& step) { return step.spot.has_value(); });
            });
        };
        // The animation has to be the one by which this person answers a call, and it has to come
        // after his fright: frightened at 1.0, he is not noted for one that starts at 1.0, but is
        // for one at 1.1.
        for (const Person& person : level->people)
            for (const Answer& answer : person.answers)
                if (const auto since = frightened.find(person.name);
                    since != frightened.end() && since->second < now && answer.reason.form == "*" &&
                    answer.reason.Text() == event->parameters.at(0) && flees(person))
                    names.insert(person.name);
    }
};

std::vector<std::string> FindCalledBack(const Case& played, const Watch& watch) {
    const auto answersCalls = [](const Person& person) {
        return std::ranges::any_of(person.answers,
                                   [](const Answer& answer) { return answer.reason.form == "*"; });
    };
    // Where nobody answers a call there is nobody to call back, and the trial is saved.
    if (std::ranges::none_of(played.level.people, answersCalls))
        return {};
    Trial trial(played, false);
    // The ear has to be there before the panic, or it would miss who is frightened and since when.
    // Nobody is shot in this trial; it runs on for half the watched time.
    auto& ear = trial.GetWorld().Create("Ear").Add<CallsBack>();
    ear.level = &played.level;
    trial.Run(1);
    MissionCtrl::Current()->CreatePanic(played.level.View().eye, 1000, PanicLevel::Level_2);
    trial.Run(watch.seconds / 2);
    return {ear.names.begin(), ear.names.end()};
}

// --- In his first clothes

/// Sees the first weapon that is raised at the player.
class SeesWeapons : public Component {
public:
    // Set once and then kept, so that the time he lives is counted from the first weapon, not from
    // the latest.
    std::optional<double> raised; ///< when

    void OnFrame() override {
        if (!raised && std::ranges::any_of(MissionCtrl::Current()->AllNpcList, AimsAtPlayer))
            raised = GetWorld().clock.now;
    }

private:
    static bool AimsAtPlayer(const Ref<NpcController>& npc) {
        const auto isRaised = [](const Attack::Order& order) {
            using enum Attack::State;
            // An order that waits in Delay is not yet a raised weapon, and a completed one no
            // longer is.
            return order.type == TargetType::Player && order.state != None && order.state != Delay &&
                   order.state != Complete;
        };
        const auto* gun = npc ? npc->Object().Get<Kill>() : nullptr;
        const auto* launcher = npc ? npc->Object().Get<RPG>() : nullptr;
        return (gun && std::ranges::any_of(gun->killActions, isRaised)) ||
               (launcher && std::ranges::any_of(launcher->RPGActions, isRaised));
    }
};

/// He stands still. Where nobody answers that with a weapon, he begins as one who wins.
double SecondsUndressed(const Case& played, const Order& winning) {
    // The second order holds just the first winning shot. If no winning order was found it is
    // empty too, and adding the bool to begin() keeps the range valid.
    for (const Order& order : {Order(), Order(winning.begin(), winning.begin() + !winning.empty())}) {
        Trial trial(played, false);
        Trial::Undress();
        const auto& eyes = trial.GetWorld().Create("Eyes").Add<SeesWeapons>();
        trial.Follow(order);
        const bool isShot = trial.AwaitLoss(played.Seconds()) == MissionFailType::PlayerDied;
        // A weapon raised at 12 and a death at 19.5 give 7.5 seconds, which is less than
        // LeastSecondsUndressed.
        if (eyes.raised && isShot)
            return trial.GetWorld().clock.now - *eyes.raised;
        // He was aimed at and did not die of it, so the answer is infinity and the second order is
        // not played.
        if (eyes.raised)
            break;
    }
    return std::numeric_limits<double>::infinity();
}

// --- Rockets

/// Sees whether the rockets that nobody shoots down take any of the player's health.
class SeesRockets : public Component {
public:
    // Holds an entry only for those of whom a rocket has ended while the fight lasted. One that
    // hurts is enough to make it true for good.
    std::map<std::string, bool> hurts; ///< by who fires

    void OnFrame() override {
        const float health = MissionCtrl::Player()->curHp;
        // An empty body means that the rocket is gone. Health is then compared with the value from
        // two frames ago, because the loss may already show in the last frame in which the rocket
        // was still there: with 100, 80 and 80 a comparison with the last frame would miss the
        // hit. Rockets that end after the fight are dropped without a verdict.
        std::erase_if(flying_, [&](Rocket& one) {
            if (one.body)
                one.before = std::exchange(one.last, health);
            else if (!Trial::IsOver())
                hurts[one.from] |= health < one.before;
            return !one.body;
        });
        // New rockets are entered after the ended ones have been removed. Both values begin with
        // the present health, so even a rocket that is gone by the next frame can be judged.
        for (NpcMissileCtrl* body : GetWorld().FindAll<NpcMissileCtrl>())
            if (std::ranges::none_of(flying_, [&](const Rocket& one) { return one.body.Get() == body; }))
                flying_.push_back({body, WhoFired(*body), health, health});
    }

private:
    struct Rocket {
        Ref<NpcMissileCtrl> body;
        std::string from;
        float before, last; ///< health, two frames and one frame ago
    };

    // Takes the nearest person with a launcher at the moment the rocket is first noticed, when it
    // has had the least time to fly away from him. The name is empty if there is no such person.
    static std::string WhoFired(const NpcMissileCtrl& rocket) {
        const NpcController* nearest = nullptr;
        const auto metres = [&](const NpcController& npc) {
            return glm::distance(npc.GetPlace().Position(), rocket.GetPlace().Position());
        };
        for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
            if (npc && npc->Object().Get<RPG>() && (!nearest || metres(*npc) < metres(*nearest)))
                nearest = npc.Get();
        return nearest ? nearest->Name() : "";
    }

    std::vector<Rocket> flying_;
};

/// He stands still. Where nobody answers that with a rocket, he begins as one who wins.
std::vector<std::string> FindHarmless(const Case& played, const Order& winning) {
    const auto fires = [](const Person& person) {
        return person.Is("armed *") && FindPhrase(person.traits, "armed *")->Text() == "launcher";
    };
    std::vector<std::string> harmless;
    // Saves both trials where nobody carries a launcher.
    if (std::ranges::none_of(played.level.people, fires))
        return harmless;
    for (const Order& order : {Order(), Order(winning.begin(), winning.begin() + !winning.empty())}) {
        Trial trial(played, false);
        Trial::Endure();
        const auto& eyes = trial.GetWorld().Create("Eyes").Add<SeesRockets>();
        trial.Follow(order);
        trial.AwaitLoss(played.Seconds());
        for (const auto& [name, hurts] : eyes.hurts)
            if (!hurts)
                harmless.push_back(name);
        // One round with a verdict is enough, so the names come from a single trial and none is
        // listed twice. Whoever has not fired is not listed either.
        if (!eyes.hurts.empty())
            break;
    }
    return harmless;
}

// --- Ways to lose

using Blunder = std::function<void(Trial&)>;

// The first character of each id is not part of the name. An empty id would make substr throw.
std::vector<std::string> NamesIn(const Json& element) {
    std::vector<std::string> names;
    for (const std::string id : element["Targets"])
        names.push_back(id.substr(1));
    return names;
}

// One blunder for each name. They keep a reference to played, which must outlive them, but a copy
// of the name, whose list is gone when they run.
std::vector<Blunder> HitsOn(const Case& played, const Json& element) {
    std::vector<Blunder> blunders;
    for (const std::string& name : NamesIn(element))
        blunders.emplace_back([name, &played](Trial& trial) {
            // Vehicles and partners are felled by name; all others, also those the level doesn't
            // know as people, are hit as persons of the trial.
            const Person* person = played.level.Find(name);
            if (person && (person->vehicle || person->Is("partner")))
                trial.Fell(name, played.Seconds());
            else
                trial.Hit(trial.Person(name), played.Seconds());
        });
    return blunders;
}

// Whoever is not among the people of the level counts as a bystander too.
bool IsBystander(const Level& level, const std::string& name) {
    const Person* person = level.Find(name);
    return !person || (!person->IsEnemy() && !person->ComesInWaves() && !person->Is("keep"));
}

std::vector<Blunder> HitOnBystander(const Case&, const Json&) {
    return {[](Trial& trial) {
        const MissionCtrl& mission = *MissionCtrl::Current();
        // Looks once a second for a bystander in a clean line and stops after the first hit that
        // succeeds. The list is copied because Hit lets the trial run on, during which the list
        // may change.
        for (; !Trial::IsOver() && trial.Now() < trial.played.Seconds(); trial.Run(1))
            for (const Ref<NpcController>& npc : std::vector(mission.AllNpcList))
                if (IsBystander(trial.played.level, npc->Name()) &&
                    trial.LineTo(*npc).first == LineOfFire::Clean && trial.Hit(*npc, 5))
                    return;
    }};
}

// The blunder is to do nothing for as long as the level is played.
std::vector<Blunder> Dawdling(const Case& played, const Json&) {
    return {[&played](Trial& trial) { trial.AwaitLoss(played.Seconds()); }};
}

/// After a miss, after something else has fallen, or by himself.
std::vector<Blunder> LettingGo(const Case& played, const Json& element) {
    // The blunders are tried in this sequence until one loses, and plain waiting comes last. The
    // element must name at least one target, because the first is taken without a test.
    std::vector<Blunder> blunders;
    const std::vector<std::string> leaving = NamesIn(element);
    if (const Person* first = played.level.Find(leaving.front()); first && !first->vehicle) {
        blunders.emplace_back([=](Trial& trial) { trial.Miss(trial.Person(leaving.front()), 20); });
        blunders.emplace_back([=](Trial& trial) { // a wall may have stopped that one
            const NpcController& person = trial.Person(leaving.front());
            // Waits at most until 20 seconds for the line to be free, and then misses him in any
            // case.
            while (!Trial::IsOver() && trial.Now() < 20 && trial.LineTo(person).first == LineOfFire::Blocked)
                trial.RunFrames();
            trial.Miss(person, 20);
        });
    }
    for (const std::string& name : leaving)
        if (const Person* kept = played.level.Find(name); kept && kept->Is("keep") && !kept->vehicle)
            blunders.emplace_back([=](Trial& trial) { trial.Run(5), Trial::Frighten(name); });
    // The pointer leads into the level of played, so the blunder is valid only as long as that is.
    const Person* boss = played.level.Find(leaving.front());
    if (boss && boss->Is("boss #"))
        blunders.emplace_back([=, &played](Trial& trial) {
            trial.Hit(trial.Person(boss->name), 20);
            for (const Person& person : played.level.people)
                if (person.Is("foe"))
                    trial.Fell(person.name, LongestFlight);
        });
    std::vector<std::string> others = played.Openers();
    // Felling the only one who leaves could not let him arrive, so he is left out. If two leave,
    // each is tried, since the fall of one may drive the other on.
    for (const Person* target : played.level.Targets())
        if (leaving.size() > 1 || leaving.front() != target->name)
            others.push_back(target->name);
    for (const std::string& name : others)
        blunders.emplace_back([=](Trial& trial) { trial.Fell(name, LongestFlight); });
    // Four trials, in which all things are felled one after the other from that moment on, with up
    // to 5 seconds for each.
    for (const double moment : {5, 10, 20, 30}) // nothing is left that could fell him
        blunders.emplace_back([=, &played](Trial& trial) {
            trial.RunUntil(moment);
            for (const std::string& name : played.Things())
                if (!Trial::IsOver())
                    trial.Fell(name, 5);
        });
    blunders.push_back(Dawdling(played, element).front());
    return blunders;
}

// Makes one blunder for each picture the level asks for, so that each is once the first to be
// taken.
std::vector<Blunder> BeginningWith(const Case& played, const Json&) {
    std::vector<Blunder> blunders;
    for (const Json& wanted : played.written["components"][0]["photoPassElement"]["photoElementList"])
        blunders.emplace_back([id = wanted["id"].get<int>()](Trial& trial) { trial.TakePicture(id); });
    return blunders;
}

/// What a player could do to lose in that way.
const std::map<MissionFailType, std::vector<Blunder> (*)(const Case&, const Json&)> waysToLose{
    {MissionFailType::MissionTimeout, Dawdling}, {MissionFailType::TargetKilledNotByAccident, HitsOn},
    {MissionFailType::TargetDied, HitsOn},       {MissionFailType::PlayerKilledTarget, HitsOn},
    {MissionFailType::TargetArrived, LettingGo}, {MissionFailType::NonTargetDied, HitOnBystander},
};

bool CanBeLost(const Case& played, const Json& element, std::string& hurried) {
    // Throws if the level names a type that the enumeration doesn't have.
    const MissionFailType way = MemberOf<MissionFailType>(element["type"].get<std::string>()).value();
    const auto isKept = [&](const Person& person) { return person.Is("keep"); };
    // Counts as possible without a trial, so hurried stays as it was.
    if (way == MissionFailType::MissionTimeout &&
        (played.level.IsAttacked("Robin") || std::ranges::any_of(played.level.people, [&](const Person& one) {
             return isKept(one) && played.level.IsAttacked(one.name);
         })))
        return true; // who waits is shot before
    // at throws for a way that has no entry in the map, but it is not asked where the level has a
    // camera.
    const auto blunders = !played.level.hasCamera                 ? waysToLose.at(way)
                          : way == MissionFailType::TargetArrived ? BeginningWith // a wrong picture
                                                                  : Dawdling;
    // Stops at the first blunder that works; the later ones are not played.
    return std::ranges::any_of(blunders(played, element), [&](const Blunder& blunder) {
        Trial trial(played, false);
        // Both listeners join before the blunder, so that they don't miss what it sets off.
        Losses::HearOf(trial);
        const Runners& runners = Runners::In(trial);
        blunder(trial);
        // Another loss than the listed one does not count, even if the blunder has ended the
        // fight.
        const bool isLost = trial.AwaitLoss(LongestFlight) == way;
        // Keeps the first fault over all elements, also from blunders that did not lose.
        if (hurried.empty())
            hurried = runners.Fault();
        return isLost;
    });
}

} // namespace

std::vector<Shot> FindOrder(const Case& played, const Watch& watch, bool isMuffled, double& healthLeft) {
    std::pair<double, Order> best;
    // Best begins at 0, so an order that wins without any health left is not taken, and of two
    // equal ones the earlier stays. If the orders leave 0.2, 0.25 and 0.5, the third ends the
    // search; if the third leaves 0.1, the second is returned.
    for (const Order& order : OrdersFor(played, watch)) {
        Trial trial(played, isMuffled);
        if (trial.Wins(order) && trial.HealthLeft() > best.first)
            best = {trial.HealthLeft(), order};
        if (best.first >= Play::LeastHealth)
            break;
    }
    // If nothing wins, healthLeft is not touched, so a failed search doesn't look like a loss of
    // health.
    if (!best.second.empty())
        healthLeft = std::min(healthLeft, best.first);
    return best.second;
}

Play::Play(const Case& played, const Watch& watch) : hasCamera(played.level.hasCamera) {
    if (hasCamera) {
        isPhotographed = Trial(played, false).TakePictures();
        outcomes = Outcomes(played, {});
    } else {
        // Both searches lower the same healthLeft: 0.5 loud and 0.4 muffled leave 0.4.
        loud = FindOrder(played, watch, false, healthLeft);
        muffled = FindOrder(played, watch, true, healthLeft);
        calledBack = FindCalledBack(played, watch);
        shotDown = ShotDown(played);
        if (watch.askedHealth > 0)
            secondsUndressed = SecondsUndressed(played, loud), harmless = FindHarmless(played, loud);
        // Without a muffled order these members keep their defaults, so a 0 or false there may
        // also mean that nothing was tried.
        if (!muffled.empty())
            lostDraws = CountLostDraws(played, muffled), ends = Ends(played, muffled),
            outcomes = Outcomes(played, muffled), lateness = Lateness(played, watch, muffled),
            traps = FindTraps(played, muffled), hangsAfterFright = HangsAfterFright(played, muffled),
            idleBeforeVictory = IdleBeforeVictory(played, muffled);
    }
    for (const Json& element :
         played.written["components"][0][hasCamera ? "photoFailElements" : "failElements"])
        if (!CanBeLost(played, element, hurried))
            notLost.push_back(element["type"]);
    // Copied after the last trial, so that whatever was entered there on the way is included.
    untrue = *played.untrue;
}

} // namespace levels
