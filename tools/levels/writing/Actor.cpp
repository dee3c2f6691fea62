/*
 * Turns one person or vehicle of a level, with its timetable and answers, into the JSON of an
 * entity: an npc part and scripts by type. The constructor fills the npc values; Write then runs
 * the parts in turn, gathers orders in scripts_ through Add and Set, and moves them out at the
 * end, so it serves once. WriteTimetable and WriteAnswer both let WriteSteps lay lines onto a
 * Route. Orders are joined by named calls: one throws a call, another waits for it. Members such
 * as answering_ and isForGood_ describe the answer being written, so the order of the steps in
 * Write matters.
 */
#include "levels/writing/Actor.h"

#include "levels/writing/Words.h"

#include <utility>

namespace levels {

namespace {

/// In the order of the table `Emoji`.
constexpr std::string_view emojis[]{"surprise", "question", "anger", "laughter",
                                    "note",     "heart",    "sleep", "fear"};

Leg LegOf(Actor& actor, const Step& step, Spot& where, Route& route) {
    Leg leg{actor, step, where, route};
    for (const Phrase& ending : step.endings)
        Apply(Endings(), ending, leg);
    return leg;
}

/// From where he stands on the ladder, which he never lets go.
bool ClimbsNext(std::span<const Step> steps, const Step& step) {
    // The step must be an element of `steps` itself and not a copy, since its neighbour is found
    // by address.
    const Step* next = &step == &steps.back() ? nullptr : std::next(&step);
    return next && next->feat && next->feat->form == "climb" && !step.spot;
}

/// Whoever has been photographed has nothing more to lose.
bool IsHisPicture(const Person& person, const Answer& answer) {
    return answer.reason.form == "* is photographed" && answer.reason.Text() == person.name;
}

/// An answer that is called for again while it lasts.
Json BegunAnew(Json order, const Json& triggers) {
    order["anewEvents"] = triggers;
    return order;
}

} // namespace

Json HandOverTo(Leg& leg, const char* word, double seconds) {
    Actor& actor = leg.actor;
    const std::vector<const Step*> steps = actor.person.AllSteps();
    // The number is the place of this step among those of the person, from 1, so that the calls of
    // several steps differ: with the word "climb" the third step gives "climb 3" and "climb 3,
    // done". It is searched by address, so leg.step has to be one of AllSteps.
    const std::string number = std::to_string(std::ranges::find(steps, &leg.step) - steps.begin() + 1);
    const Json begins = CallOf(actor.person.name, word + (" " + number)),
               ends = CallOf(actor.person.name, word + (" " + number + ", done"));
    leg.route.Throw(begins);
    // With a duration the route throws the end itself. Without one the end must come from the
    // order that takes the returned completeEvents, or the route waits on.
    if (seconds > 0)
        leg.route.Throw(ends, seconds);
    leg.route.Stay(actor.AnimationOf("", "", {}), Route::Forever);
    leg.route.GoOnAfter(ends);
    return {{"triggerEvents", Json::array({begins})}, {"completeEvents", Json::array({ends})}};
}

Actor::Actor(Draft& level, const Person& who)
    : draft(level), person(who), home_(draft.site.Settled(who.Home())) {
    // A person needs at least one step, since the first supplies his default animation.
    const Step& first = person.steps.front();
    if (person.vehicle) {
        npc = VehicleValues();
        place_ = person.Begins();
        return;
    }
    flees = std::ranges::any_of(person.AllSteps(),
                                [](const Step* step) { return step->spot && step->spot->vehicle.empty(); });
    npc = {{"type", "NpcController"},
           {"npcEntityId", person.figure.body},
           {"affectedPanicLevel", "Level_2"},
           {"ableWarn", true}, // of whoever drops right beside him
           {"warnRadius", 2},
           {"maxHp", 1}, // a target gets those of the mission
           {"defaultAnimId", AnimationOf(first.doing, first.held, home_)}};
    if (draft.level.IsAttacked(person.name) || person.Is("foe"))
        npc["maxHp"] = draft.HealthOf(person.name);
    if (!person.figure.Look().empty())
        npc["look"] = person.figure.Look();
}

Json Actor::Write(Faults& faults) {
    if (!person.vehicle)
        faults.Attempt([&] { draft.stock.CheckLook(person.figure); });
    // The parts run in Attempts of their own, so a fault in one still lets the others report
    // theirs.
    faults.Attempt([&] { WriteHeld(); });
    for (const Phrase& trait : person.traits) {
        faults.Attempt([&] { Apply(Roles(), trait, *this); });
        faults.Attempt([&] { Apply(Traits(), trait, *this); });
    }
    if (const Json waves = WavesUntilHeFalls(*this); !waves.is_null())
        Set(waves);
    if (IsStruck())
        Set({{"type", "Shielding"}, {"anim", AnimationOf("cower", "", {})}});
    float yaw = 0;
    // The comma runs the timetable first; if it refuses, yaw stays 0.
    faults.Attempt([&] { WriteTimetable(), yaw = FirstFacing(); });
    for (const Answer& answer : person.answers)
        faults.Attempt([&] { WriteAnswer(answer); });
    // WriteAnswer leaves answering_ set, and WalkTo and TurnAbout would take what follows for a
    // part of the last answer.
    answering_ = nullptr;
    faults.Attempt([&] { GoneWithVehicles(); });
    if (flees && !person.vehicle && !draft.level.hasCamera)
        faults.Attempt([&] { WriteFlight(); });
    if ((person.Is("by accident") || (person.Is("boss #") && person.Is("proof"))) && !person.vehicle)
        faults.Attempt([&] { WriteLeaving(); });
    if (!person.vehicle && !MindsFright())
        npc["affectedPanicLevel"] = "None"; // or the player is told of his fright, and he goes on
    // Needs interruptions_ and pictures_ complete, so it follows the timetable and the answers.
    WritePictures();
    Json components = Json::array({npc});
    for (auto& [type, script] : scripts_)
        components.push_back(std::move(script));
    Json written{{"id", person.name},
                 {"name", person.name},
                 {"position", ToJson(person.vehicle ? person.vehicle->At(person.Begins()).at : home_.at)},
                 {"angles", ToJson({0, std::round(yaw), 0})},
                 {"components", std::move(components)}};
    BeginAboard(written);
    return written;
}

/// At arm's length, and does not strike back.
bool Actor::IsStruck() const {
    // An empty victim means an attack on anybody, which is how his own steps are tested.
    const auto strikes = [&](const Person& other, const std::string& victim) {
        return std::ranges::any_of(other.AllSteps(), [&](const Step* step) {
            return step->order && step->order->form == "attack *" &&
                   (victim.empty() || step->Attacks() == victim);
        });
    };
    return !strikes(person, "") && std::ranges::any_of(draft.level.people, [&](const Person& other) {
        return strikes(other, person.name);
    });
}

/// Runs, or has an answer to it, or is whom others run with.
bool Actor::MindsFright() const {
    const auto answers = [&](const Person& other) {
        return std::ranges::any_of(other.answers, [&](const Answer& answer) {
            const std::string_view form = answer.reason.form;
            return &other == &person ? form == "frightened" || form == "startled by * #" || form == "wounded"
                                     : (form == "* is frightened" || form == "* is wounded") &&
                                           answer.reason.Text() == person.name;
        });
    };
    const auto runsWithHim = [&](const std::string& name) {
        const Person& other = *draft.level.Find(name);
        return &other != &person && !other.vehicle && !other.Is("steady") && !other.Is("armed *") &&
               !other.Is("partner");
    };
    return flees || std::ranges::any_of(draft.level.people, answers) ||
           (draft.level.Find(person.name) && std::ranges::any_of(draft.CircleOf(person), runsWithHim));
}

void Actor::Add(const std::string& script, const std::string& list, Json order) {
    scripts_[script]["type"] = script;
    if (isForGood_ && script != "Effect" && script != "Photo") // which do not lead him
        order["forGood"] = true;
    scripts_[script][list].push_back(std::move(order));
}

void Actor::Set(Json script) {
    // The type is copied out first, since the move empties `script`. A script of the same type is
    // replaced whole, with the orders that Add has put there.
    const std::string type = script["type"];
    scripts_[type] = std::move(script);
}

bool Actor::Shows(const std::string& emoji, const std::vector<Json>& triggers, float seconds) {
    if (person.vehicle)
        return true;
    const auto found = std::ranges::find(emojis, emoji);
    const bool isLow = person.StaysPut() && home_.kind == Spot::Kind::Seat && home_.vehicle.empty();
    const double health = person.Is("partner") ? 1 : 0; // metres that its bar and number take
    // The id counts from 1 in the order of `emojis`: "anger" is the third, so 3.
    const Json entry{{"id", found - emojis + 1}, {"duration", Rounded(seconds)}};
    // The height is 1.8 for one who stays on a seat outside a vehicle and 2.3 otherwise, with 1
    // more for a partner, so such a seated partner has 2.8.
    const Json element{{"type", "Emoji"},
                       {"pos", {0, (isLow ? 1.8 : 2.3) + health, 0}},
                       {"perspective", true}, // a roof would cut it, and with it the clue
                       {"time", Rounded(seconds)},
                       {"effectParams", Json::array({entry})}};
    const Json order{{"triggerEvents", triggers}, {"effectElement", element}};
    const Json& known = scripts_["Effect"]["effectActions"];
    // The same order is written once, however often the emoji is asked for. Before the first one
    // the list is null, which iterates as empty.
    if (std::find(known.begin(), known.end(), order) == known.end())
        Add("Effect", "effectActions", order);
    return found != std::end(emojis);
}

Json Actor::Frights() const {
    Json triggers = Json::array();
    if (person.Rides()) // the others would make him walk inside
        return Json::array({EventOf("Panicked", person.name)});
    for (const std::string& name : draft.CircleOf(person))
        triggers.push_back(EventOf("Panicked", name));
    return triggers;
}

std::string Actor::AnimationOf(const std::string& doing, const std::string& held, const Spot& where) const {
    const std::string& word = doing.empty() ? "wait" : doing;
    if (person.vehicle) {
        const auto own = person.vehicle->kind->doings.find(word);
        return own == person.vehicle->kind->doings.end() ? "201" : std::to_string(own->second);
    }
    if (word == "drive" && !where.vehicle.empty() &&
        draft.level.Find(where.vehicle)->vehicle->kind->category == VehicleKind::Paraglider)
        return "2105";
    const auto own = person.figure.ways.find(word);
    const Doing& done =
        draft.stock.vocabulary.DoingOf(own == person.figure.ways.end() ? word : own->second, person.line);
    const int number = where.kind == Spot::Kind::Seat && done.seated != 0 ? done.seated : done.animation;
    if (held.empty())
        return std::to_string(number);
    // Holding is added to the number, and the sum may be the number of another doing, which would
    // then be shown in its place. That is refused, not written.
    for (const auto& [other, shown] : draft.stock.vocabulary.doings)
        if (number + Vocabulary::Holding == shown.animation || number + Vocabulary::Holding == shown.seated)
            person.line.Refuse("with a " + held + " in the hand, '" + word + "' is shown as '" + other + "'");
    return std::to_string(number + Vocabulary::Holding);
}

void Actor::WriteHeld() {
    for (const Step* step : person.AllSteps()) {
        if (step->held.empty())
            continue;
        const std::string& id = draft.stock.vocabulary.held.at(step->held);
        // The first thing held sets propId: without one, value() gives back `id` itself and the
        // test passes. Two words with the same id count as one kind.
        if (npc.value("propId", id) != id)
            step->line.Refuse(person.name + " can hold one kind of thing only");
        npc["propId"] = id;
    }
}

// --- Timetable and answers

/// A route that is entered again goes on where it stood, so the end of an answer only has to say "goes on".
void Actor::WriteTimetable() {
    Route route(person.name, npc["defaultAnimId"]);
    Spot here = home_;
    if (draft.level.IsSuspect(person) && !person.vehicle && home_.vehicle.empty()) // he may never leave it
        draft.aims.push_back(home_.at);
    const Road* road = person.vehicle ? person.vehicle->road.get() : nullptr;
    if (road && person.GoesRound())
        route.BeginAt(person.vehicle->At(place_).at, "201");
    // WriteSteps stands first in the condition because it has to run whatever the rest says. It
    // also moves `here` to where the last line leaves him, and from there the way back to the
    // first step closes the round.
    const bool goesRound = WriteSteps(route, person.steps, here) ||
                           (!road && person.IsCalledOn() && !person.steps.back().IsLast());
    if (goesRound && road)
        DriveOn(route, EndOfRound());
    else if (goesRound)
        WalkTo(route, person.steps.front(), here);
    if (npc["type"] == "BossTeleport") // has a will of his own
        return;
    Json triggers = CallsOn();
    const char* begins = person.ComesInWaves() ? "NpcSpawned" : "LevelStart";
    // "goes on" is the call with which answers and backward walks hand him back to this route.
    triggers.insert(triggers.begin(), {EventOf(begins), CallOf(person.name, "goes on")});
    Json timetable = route.Order(triggers, person.ComesAnew() ? "Reset" : goesRound ? "Loop" : "Once");
    // What comes on his way is obeyed where it ends. But his own calls he hears when he has set out.
    const auto hearsHimself = [&](const Answer& answer) {
        return answer.IsGoOn() && answer.reason.form == "*" && person.Calls(answer.reason.Text());
    };
    if (std::ranges::any_of(person.answers, &Answer::IsGoOn) &&
        std::ranges::none_of(person.answers, hearsHimself))
        timetable["countsEntries"] = true;
    if (person.Is("by accident"))
        timetable["heldUpEvents"] = Json::array({CallOf(person.name, "gives up")});
    Add("Move", "moveActions", std::move(timetable));
    for (Json& order : backwards_)
        Add("Move", "moveActions", std::move(order));
}

Json Actor::CallsOn() {
    Json triggers = Json::array();
    for (const Answer& answer : person.answers)
        if (answer.IsGoOn()) {
            // The cue lives just for this: its reason becomes one more start event of the
            // timetable, not an order of its own.
            Cue cue{*this};
            Apply(Reasons(), answer.reason, cue);
            triggers.insert(triggers.end(), cue.triggers.begin(), cue.triggers.end());
        }
    for (const Step& step : person.steps)
        if (step.feat && step.feat->form == "pass")
            triggers.push_back(EventOf("PropTriggered", step.spot->name));
    return triggers;
}

void Actor::WriteAnswer(const Answer& answer) {
    // Go-on answers need no order here, since CallsOn has made their reasons triggers of the
    // timetable.
    if (answer.IsGoOn() || answer.IsCome())
        return;
    stops_.clear();
    answering_ = &answer;
    const bool hasLostHisRide = answer.reason.form == "* falls" && person.RidesOn(answer.reason.Text());
    // LeavesBy applies to the whole inner group: a fright, a lost ride, his own picture or an
    // accident count for good only if it holds too, while "all have fallen" counts without it. Add
    // reads this flag and marks the orders written below.
    isForGood_ = answer.reason.form == "all have fallen" ||
                 ((answer.reason.form == "frightened" || hasLostHisRide || IsHisPicture(person, answer) ||
                   person.Is("by accident")) &&
                  LeavesBy(answer));
    Cue cue{*this};
    Apply(Reasons(), answer.reason, cue);
    // Keep the real reasons before cue.triggers is replaced by calls below; WritePictures switches
    // pictures off by them.
    interruptions_.push_back(cue.triggers);
    std::span<const Step> steps = answer.steps;
    const std::string wait = AnimationOf("", "", {});
    const auto walks = std::ranges::find_if(steps, [](const Step& step) { return step.spot.has_value(); });
    const Step* asking = person.AsksAt(answer);
    const Trail trail = asking ? Trail() : TrailBut(&answer);
    const bool mayStand = std::ranges::any_of(trail, [](const auto& leg) {
        return leg.first.kind != Spot::Kind::Seat || leg.second.kind != Spot::Kind::Seat;
    });
    const bool isHome = trail.empty() || (person.StaysPut() && !(home_.kind == Spot::Kind::Seat && mayStand));
    // Where the answer finds him. The spot where he asks is known; home serves when he has no
    // trail or stays put, unless he sits at home and the trail has an end that is no seat.
    // Otherwise the place is open, and `here` begins as an empty Spot.
    Spot here = asking && asking->spot ? draft.site.Settled(*asking->spot) : isHome ? home_ : Spot{};
    // He may be anywhere on his trail, so the answer is split into orders joined by calls. Take
    // the second answer, with its first spot in a later line: the reason starts the lines before
    // it, which end in "answers 2, sets out"; that starts the ways from the trail, which end in
    // "answers 2, is there"; and that starts the lines from the spot on.
    if (walks != steps.end() && !trail.empty()) {
        const std::string name = "answers " + std::to_string(&answer - person.answers.data() + 1);
        const auto handOver = [&](Route& route, const Json& next) {
            route.Throw(next), route.Stay(wait, Route::Forever);
        };
        // This first order is left out when the spot stands in the first line and he does not
        // ride; then the reason starts the ways directly.
        if (walks != steps.begin() || person.Rides()) {
            Route still(person.name, wait);
            GetOutOfAll(still);
            if (walks != steps.begin())
                WriteSteps(still, {steps.begin(), walks}, here);
            handOver(still, CallOf(person.name, name + ", sets out"));
            Add("Move", "moveActions", BegunAnew(still.Order(Json::array(), "Loop"), cue.triggers));
            cue.triggers = Json::array({CallOf(person.name, name + ", sets out")});
        }
        here = draft.site.Settled(*walks->spot);
        const auto facing = FacingAt(*walks, here);
        const auto arrive = [&](Route& route) {
            if (facing)
                route.Turn(*facing);
            handOver(route, CallOf(person.name, name + ", is there"));
        };
        trapAhead_ = person.vehicle ? "" : TrapAt(*walks, here);
        if (person.vehicle)
            DriveFromAnywhere(cue.triggers, here, arrive);
        else
            WriteFromAnywhere(
                cue.triggers, trail, AnimationOf(walks->gait, walks->held, {}),
                [&](const Spot& from) { return draft.WayBetween(from, here, walks->line); }, arrive);
        trapAhead_.clear();
        cue.triggers = Json::array({CallOf(person.name, name + ", is there")});
        steps = {walks, steps.end()};
    }
    Route route(person.name, wait);
    const bool goesOn = WriteSteps(route, steps, here);
    bool staysAboard = false; // who boards goes on when he sits
    // He has left his place and the last line ends, so he must go back. That works for one who
    // stays put, since the way leads to the spot of his first step.
    if (goesOn && walks != steps.end()) {
        if (!person.StaysPut())
            steps.back().line.Refuse(person.name + " cannot find back to a timetable with several spots: "
                                                   "end this answer with a line that lasts");
        // Taken before WalkTo, which moves `here`.
        staysAboard = here.vehicle == home_.vehicle;
        goesHome_ = true;
        WalkTo(route, person.steps.front(), here);
        goesHome_ = false;
    }
    const bool boards = walks != steps.end() && !home_.vehicle.empty() && !staysAboard;
    if (goesOn && !boards) {
        route.Throw(CallOf(person.name, "goes on"));
        route.Stay(AnimationOf(steps.back().doing, steps.back().held, here), Route::Forever);
    }
    // Who runs at once runs on at a second call. A pause before it begins anew.
    const bool runsOn = trail.empty() && walks == steps.begin() && LeavesBy(answer);
    Add("Move", "moveActions",
        runsOn ? route.Order(cue.triggers, "Once")
               : BegunAnew(route.Order(Json::array(), goesOn ? "Loop" : "Once"), cue.triggers));
    isForGood_ = false;
}

/// Whether the last line ends. If not, he stays there.
bool Actor::WriteSteps(Route& route, std::span<const Step> steps, Spot& here) {
    for (const Step& step : steps) {
        WalkTo(route, step, here);
        Leg leg = LegOf(*this, step, here, route);
        const Phrase* on = FindPhrase(step.endings, "on *");
        const std::string under = on ? on->Text() : here.name;
        const auto doing = draft.stock.vocabulary.doings.find(step.doing);
        if (!on && !person.vehicle && doing != draft.stock.vocabulary.doings.end() && doing->second.isOnRope)
            step.line.Refuse("who hangs on a rope falls with it: write 'on' and the name of that rope");
        // A thing he stands on is linked on arrival and released at the end. The release is left
        // out when he climbs on from here, or when the line has no seconds and he is not called
        // on, since it then has no end.
        if (!step.feat && draft.IsStoodOn(under)) {
            traps_.insert(under);
            leg.atArrival.push_back(LinkOf("TrapPropLink", under, true));
            if ((step.seconds || person.IsCalledOn()) && !ClimbsNext(steps, step))
                leg.atEnd.push_back(LinkOf("TrapPropLink", under, false));
        }
        // Runs before the order and after it. The exchange empties the list, so the second run
        // throws what the order has added and nothing twice.
        const auto throwArrival = [&] {
            for (const Json& event : std::exchange(leg.atArrival, {}))
                route.Throw(event);
        };
        throwArrival(); // an order may keep him for good
        if (step.order)
            Apply(Orders(), *step.order, leg);
        throwArrival();
        if (!step.doing.empty())
            route.Stay(AnimationOf(step.doing, step.held, here), step.seconds.value_or(Route::Forever));
        if (step.feat)
            Apply(Feats(), *step.feat, leg);
        // Calls at the end come after the stay. If that lasts forever and nobody calls him on,
        // they would not be thrown.
        if (!leg.atEnd.empty() && route.StaysForever() && !person.IsCalledOn())
            step.line.Refuse("a line without seconds never ends, so it cannot call");
        for (const Json& event : leg.atEnd)
            route.Throw(event);
        // A last line that leads to a hidden spot, with nothing to do there and no end, counts as
        // an escape for a target or for a vehicle with targets aboard, even if no ending says so.
        const bool leaves = &step == &steps.back() && !step.Ends() && step.doing.empty() && here.IsHidden();
        if (leg.arrives || leg.isGone || (leaves && (person.IsTarget() || !TargetsAboard().empty()))) {
            leg.arrives ? Arrive(route) : GetAway(route);
            break;
        }
    }
    // Whether the steps ran out or broke off, a last line without an end keeps him here with the
    // waiting animation.
    if (!steps.back().Ends() && !route.StaysForever())
        route.Stay(AnimationOf("", steps.back().held, here), Route::Forever);
    return steps.back().Ends();
}

void Actor::WalkTo(Route& route, const Step& step, Spot& here) {
    // One who looks about can name the spot he is on already, and then he turns there instead of
    // walking a way of no length.
    if (!step.spot || (step.spot->name == here.name && person.LooksAbout()))
        return TurnAbout(route, step, here);
    if (person.vehicle)
        return DriveTo(route, step, here);
    if (!step.spot->vehicle.empty() || !here.vehicle.empty())
        return Ride(route, step, here);
    const Spot goal = draft.site.Settled(*step.spot);
    // The exchange moves `here` to the goal and hands the old place to WayBetween, so the next
    // step starts from this goal.
    const Way way = draft.WayBetween(std::exchange(here, goal), goal, step.line);
    if (person.IsWanted() || (!answering_ && draft.level.IsSuspect(person)))
        draft.aims.insert(draft.aims.end(), way.begin(), way.end());
    const std::string gait = AnimationOf(step.gait, step.held, {});
    if (FindPhrase(step.endings, "backwards"))
        return WalkBackwards(route, way, gait);
    const double speed = draft.stock.vocabulary.DoingOf(step.gait, step.line).speed;
    const std::string trap = TrapAt(step, goal);
    if (!trap.empty() && step.feat && FindPhrase(step.endings, "on *")) // the way is on it already
        route.Throw(LinkOf("TrapPropLink", trap, true));
    const bool leaves = person.IsTarget() && goal.IsHidden() && step.Leaves() && trap.empty();
    // The escape is thrown where WhileSeen cuts the way, not at the goal, and he walks the rest
    // after it. Without a second part he walks on as usual below.
    if (const auto [seen, rest] = leaves ? WhileSeen(way, 1.5f) : std::pair(Way(), Way()); !rest.empty()) {
        route.Go(seen, gait, speed);
        GetAway(route);
        return route.Go(rest, gait, speed);
    }
    GoOnto(route, way, gait, speed, trap, goal.from ? glm::distance(*goal.from, goal.at) : BeforeTrap);
    if (!trap.empty() && !step.doing.empty())
        route.Throw(LinkOf("TrapPropLink", trap, true)); // also while he turns
    if (const auto facing = FacingAt(step, goal); facing && !step.doing.empty())
        route.Turn(*facing);
    // Ends the stretch that GoOnto opened with LeadOver(trap). It comes after the turn, which
    // still happens on the trap.
    route.LeadOver("");
}

void Actor::GoOnto(Route& route, Way way, const std::string& gait, double speed, const std::string& trap,
                   float before) {
    if (!trap.empty() && way.size() > 1) {
        const glm::vec3 last = way.back() - *std::next(way.rbegin());
        // Cut the last stretch at `before` from the goal. From x = 0 to x = 4 with `before` 1 the
        // new point lies at 4 - 4 * 1/4 = 3. A shorter stretch is taken whole, as the factor stops
        // at 1.
        way.insert(std::prev(way.end()), way.back() - last * std::min(1.f, before / glm::length(last)));
        route.Go({way.begin(), std::prev(way.end())}, gait, speed);
        way.erase(way.begin(), std::prev(way.end(), 2));
        route.LeadOver(trap);
        if (IsWalkedOn(trap)) { // he falls with it from his first step
            // Cut once more, at FirstStep from the goal, so that the link is thrown there and the
            // remaining bit is walked with it in force.
            const glm::vec3 step = way.back() - last * std::min(1.f, FirstStep / glm::length(last));
            route.Go({way.front(), step}, gait, speed);
            route.Throw(LinkOf("TrapPropLink", trap, true));
            way.front() = step;
        }
    }
    route.Go(way, gait, speed);
}

/// A cover or a board, and no ladder or railing.
bool Actor::IsWalkedOn(const std::string& trap) const {
    const ThingRow row = RowOf(*draft.ThingCalled(trap));
    return row == ThingRow::Cover || row == ThingRow::Board;
}

/// Who asks whether it is down has an answer to that.
std::string Actor::TrapAt(const Step& step, const Spot& goal) const {
    const Phrase* on = FindPhrase(step.endings, "on *");
    // The ending "on *" counts before the spot. A spot named after the end of a thing stands for
    // the thing: "plank end" has 9 characters, and 9 - 4 leaves "plank".
    const std::string name = on                            ? on->Text()
                             : goal.name.ends_with(" end") ? goal.name.substr(0, goal.name.size() - 4)
                                                           : goal.name;
    return draft.IsStoodOn(name) && !FindPhrase(step.endings, "asks *") ? name : "";
}

/// Only who looks about where he stands has to turn back for his other lines. In an answer he does
/// so once it has led him somewhere.
void Actor::TurnAbout(Route& route, const Step& step, const Spot& here) const {
    if (FindPhrase(step.endings, "facing *") && (here.kind == Spot::Kind::Seat || !here.vehicle.empty()))
        step.line.Refuse("nobody turns round on a seat or aboard: give him another spot");
    const bool isThere = !answering_ || (!here.name.empty() && here.name != home_.name);
    if (person.LooksAbout() && here.kind != Spot::Kind::Seat && isThere)
        route.TurnAbout(here.at, FacingAt(step, here).value_or(FirstFacing()),
                        AnimationOf(step.gait, step.held, {}));
}

/// An order of its own, since one order goes one way round.
void Actor::WalkBackwards(Route& route, const Way& way, const std::string& gait) {
    const Json call = CallOf(person.name, "backs " + std::to_string(backwards_.size() + 1));
    const std::string wait = AnimationOf("", "", {});
    // The route waits here while the other order walks. The "goes on" at the end of that order is
    // among the timetable's triggers and leads him on from this stay.
    route.Throw(call);
    route.Stay(wait, Route::Forever);
    Route back(person.name, gait);
    back.Go(way, gait);
    back.Throw(CallOf(person.name, "goes on"));
    back.Stay(wait, Route::Forever);
    backwards_.push_back(back.Order(Json::array({call}), "Loop"));
    backwards_.back()["reverseMove"] = true;
}

// --- With the camera

void Actor::PoseDuring(const Step& step, const Spot& where, std::vector<Json>& atArrival) {
    if (step.doing.empty())
        step.line.Refuse("a picture shows what somebody does: write it behind the spot");
    const Spot& there = where.name.empty() ? home_ : where;
    const int id =
        draft.AddSubject(person.name, {there.vehicle.empty() ? there.at : NearestOf(there)}, step.line);
    Json action{{"type", "ON"}, {"photoId", id}};
    // A picture without words counts from the start of the level, which leaves no room for a
    // second one. It is not put into pictures_, so WritePictures does not switch it off.
    if (step.Picture()->values.empty()) {
        if (std::ranges::count_if(person.AllSteps(), &Step::Picture) > 1)
            step.line.Refuse("of several pictures of somebody each says in words when he counts");
        action["triggerEvents"] = Json::array({EventOf("LevelStart")});
        return Add("Photo", "photoActions", action);
    }
    const Json call = CallOf(person.name, "picture " + std::to_string(id));
    action["triggerEvents"] = Json::array({call});
    // With seconds the picture has a duration of its own. Without them it lasts until an answer
    // switches it off, and "goes on" switches it on again.
    if (step.seconds)
        action["duration"] = Rounded(*step.seconds);
    else // after an answer he goes on with it
        action["triggerEvents"].push_back(CallOf(person.name, "goes on"));
    Add("Photo", "photoActions", action);
    atArrival.push_back(call);
    pictures_.push_back(id);
}

/// Of the places where his vehicle has a line, the one in sight that is nearest to the player.
glm::vec3 Actor::NearestOf(const Spot& seat) const {
    const glm::vec3 eye = draft.level.View().eye;
    // The seat as given is the starting value, and also the result when no nearer place is in free
    // sight.
    glm::vec3 nearest = seat.at;
    for (const auto& [line, pose] : draft.level.Find(seat.vehicle)->Places())
        if (const glm::vec3 at = pose.ToWorld(seat.within);
            glm::distance(at, eye) < glm::distance(nearest, eye) && draft.site.sight.IsFree(eye, at))
            nearest = at;
    return nearest;
}

/// An answer ends the line that it interrupts, and with it the picture.
void Actor::WritePictures() {
    // Reasons and pictures are paired: two answers and three pictures give six OFF orders.
    for (const Json& triggers : interruptions_)
        for (const int id : pictures_)
            Add("Photo", "photoActions", {{"triggerEvents", triggers}, {"type", "OFF"}, {"photoId", id}});
}

void Actor::GetAway(Route& route) {
    if (!TargetsAboard().empty()) // it is they who have got away
        return route.Throw(CallOf(person.name, "has gone"));
    route.Throw(EventOf("ReachEndPoint", person.name));
    draft.LostBy("TargetArrived", person.name);
}

void Actor::Arrive(Route& route) {
    // The event is the same as for an escape; what makes it a win is the condition given to the
    // draft.
    route.Throw(EventOf("ReachEndPoint", person.name));
    draft.WonBy("TargetsArrive", person.name);
}

std::optional<float> Actor::FacingAt(const Step& step, const Spot& spot) const {
    // What the line says comes before what the spot says. With neither the result is empty, and
    // the caller decides: WalkTo leaves the turn out, FirstFacing looks further.
    const Phrase* facing = FindPhrase(step.endings, "facing *");
    return facing ? YawOf(draft.level.SpotCalled(facing->Text(), facing->line).at - spot.at) : spot.facing;
}

/// As his spot says, else towards where he goes next, else towards the player.
float Actor::FirstFacing() const {
    if (person.vehicle)
        return person.vehicle->At(person.Begins()).yaw;
    if (const auto facing = FacingAt(person.steps.front(), home_))
        return *facing;
    const Trail trail = TrailBut(nullptr);
    const bool sets = !person.StaysPut() && !trail.empty();
    // front().second is the far end of his first leg. One who stays put, or has no trail, looks
    // towards the player's eye.
    return YawOf((sets ? trail.front().second.at : draft.level.View().eye) - home_.at);
}

} // namespace levels
