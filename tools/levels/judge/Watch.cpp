/*
 * Plays a case in which nobody shoots beyond a given opening, and marks every 0.2 seconds how each
 * target or picture stands. SeeTargets drives the clock: it questions the means, feeds the other
 * observers, heals, and runs on to the next step; only afterwards are the records of all means
 * merged into the marks. LookFurther plays more watches with openings and takes over the lines
 * that gain a chance by them. It also merges several collections of faults, so that one Watch may
 * end up describing many trials.
 */
#include "levels/judge/Watch.h"

#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "engine/picture/things/Active.h"
#include "engine/picture/things/FirstSeen.h"
#include "engine/picture/things/ModelRenderer.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "levels/judge/Crowding.h"
#include "levels/judge/Losses.h"

namespace levels {

namespace {

// Five steps of 0.2 seconds: SeeShots runs once a second, beginning with step 0.
constexpr std::size_t StepsBetweenShots = 5;

/// The better of two.
Mark Best(char one, char other) {
    // From best to worst. A character that is missing here gives npos and loses to any that is
    // present, so a new Mark needs its place in this string.
    constexpr std::string_view ranks{"#+o?."};
    return static_cast<Mark>(ranks.find(one) < ranks.find(other) ? one : other);
}

/// How a target stands by one kind of means. What takes a while has to find him where he is then.
struct Record {
    // Both grow by one entry per step: how the line of fire looks if he shoots now, and whether
    // the means would fell the target and spare the others if it struck now.
    std::string marks{};
    std::vector<bool> works{};

    void Add(const Means& means, const Trial& trial) {
        marks += MarkOf(means, trial);
        works.push_back(means.Fells(trial) && means.Spares(trial));
    }
    Mark At(std::size_t step, double delay) const {
        // Joins the aim of now with the effect of later: with a delay of 1 second, step 10 shows
        // marks[10] only if works[15] holds. Rounding is needed because 0.6 / 0.2 comes out just
        // under 3 and would be cut to 2. Past the end of the record the answer is Hidden, so a
        // slow means gives no chance in the last steps.
        const std::size_t then = step + static_cast<std::size_t>(std::lround(delay / TimeLine::Step));
        return then < works.size() && works[then] ? static_cast<Mark>(marks[step]) : Hidden;
    }
};

/// One for each target that lives, or for each picture.
std::vector<TimeLine> LinesOf(const Case& played) {
    std::vector<TimeLine> lines;
    if (!played.level.hasCamera) {
        // After an opening some may be dead already, and those get no line. LookFurther therefore
        // matches lines by name and not by index.
        for (const Person* target : played.level.Targets())
            if (Trial::IsAlive(target->name))
                lines.push_back({target, target->name});
        return lines;
    }
    for (const Json& wanted : played.written["components"][0]["photoPassElement"]["photoElementList"]) {
        // The first character of the reference is no part of the name.
        const std::string name = wanted["obj"].get<std::string>().substr(1);
        const auto person = std::ranges::find(played.level.people, name, &Person::name);
        // Nobody of that name means a spot, and `target` stays null. Giving the number here also
        // sets `shortest` to 4 instead of 2.5, as its default looks at `picture`.
        lines.push_back({person == played.level.people.end() ? nullptr : &*person, name, wanted["id"]});
    }
    return lines;
}

/// So that all is seen of a level in which somebody shoots. Those who have to live can win one without
/// targets.
void Heal(const Trial& trial) {
    MissionCtrl::Player()->curHp = MissionCtrl::Player()->maxHp;
    for (const Person& person : trial.played.level.people)
        if (person.Is("keep") && !person.vehicle && !trial.played.level.Targets().empty())
            if (NpcController& npc = trial.Person(person.name); npc.IsAlive())
                npc.curHp = npc.maxHp;
}

/// Nobody moves before something is shot, and then somebody does.
bool WaitsForPlayer(const Level& level) {
    const auto stays = [](const Person& person) {
        // A single step without seconds has no end and nothing after it.
        return person.steps.size() == 1 && !person.steps.front().seconds;
    };
    const auto answers = [](const Person& person) { return !person.answers.empty(); };
    return std::ranges::all_of(level.people, stays) && std::ranges::any_of(level.people, answers);
}

/// Only waits, as anybody does.
bool IsIdle(const Trial& trial, const std::string& person) {
    // The id has to begin with a number, or std::stoi throws.
    const int shown = std::stoi(trial.Person(person).CurAnimId());
    return std::ranges::any_of(std::array{"wait", "sit", "guard"}, [&](const char* word) {
        const Doing& doing = trial.played.vocabulary.doings.at(word);
        return std::ranges::any_of(std::array{doing.animation, doing.seated}, [&](int animation) {
            return shown == animation || shown == animation + Vocabulary::Holding;
        });
    });
}

bool Acts(const Trial& trial, const Person& person, glm::vec3 stood) {
    if (!person.vehicle)
        return !IsIdle(trial, person.name);
    // Vehicles on a road act once they are more than half a metre from where they were first seen.
    if (person.vehicle->road)
        return glm::distance(trial.MiddleOf(person.name), stood) > 0.5f;
    const Step& first = person.steps.front(); // of a machine
    // A machine that waits 3 seconds acts from then on. One that waits without a number is given
    // 6.5 seconds, the very moment at which SeeStage stops looking, so it doesn't count as acting.
    return first.doing != "wait" || trial.Now() > first.seconds.value_or(Watch::SecondsToBegin);
}

/// The model that hides somebody whom a bullet would meet: a lamp, a pennant, another one's parasol. Empty:
/// none does but what he rides in, or he needn't be seen to be known.
std::string DrawnBefore(const Trial& trial, const NpcController& person) {
    constexpr std::uint32_t allLayers = ~0u;
    const Level& level = trial.played.level;
    // One and the same model has to cover both points. A post before the chest alone hides nobody,
    // nor do two models that cover one point each.
    const std::array points{Trial::ChestOf(person), Trial::HeadOf(person)};
    // If the bullet is stopped anyway, the line of fire tells it already, and there is no hidden
    // but reachable person to report.
    if (level.IsKnownFromAfar() || trial.LineTo(person).first != LineOfFire::Clean)
        return "";
    const auto* vehicle = person.Object().GetAbove<VehicleController>();
    const auto hides = [&](const Ref<picture::ModelRenderer>& part) {
        // The place's own model is left out, and so are the parts of the vehicle that he rides in.
        return part && part->model != level.place->model && picture::IsSolid(*part, allLayers) &&
               (!vehicle || part->Object().GetAbove<VehicleController>() != vehicle) &&
               std::ranges::all_of(points, [&](glm::vec3 point) {
                   return picture::StandsBetween(*part, level.View().eye, point);
               });
    };
    const auto& all = picture::Active<picture::ModelRenderer>::all;
    const auto found = std::ranges::find_if(all, hides);
    return found == all.end() ? "" : (*found)->model;
}

/// Who falls by what befalls another needs no shot of his own.
void FallWith(TimeLine& line, const std::vector<Shot>& opening) {
    // Sixty steps are 12 seconds, longer than any `shortest` in use, so the line surely has a
    // chance afterwards. LookFurther relies on that to come to an end.
    constexpr std::size_t steps = 60;
    line.after = opening;
    line.marks.assign(steps, Clean);
    line.isEverLarge = true;
}

} // namespace

bool IsLarge(const Trial& trial, const Component& body) {
    constexpr float details = 36, outline = 30;
    // The cast gives null for anything but a person.
    const float height = dynamic_cast<const NpcController*>(&body) ? 1.8f : 2.5f; // or a vehicle
    return trial.PointsInScope(height, body.GetPlace().Position()) >=
           (trial.played.level.IsKnownFromAfar() ? outline : details);
}

bool IsDouble(const Person& other, const Person& target) {
    return LooksLike(other, target) && other.figure.ways == target.figure.ways;
}

std::vector<Shot> TimeLine::Order() const {
    std::vector<Shot> order = after;
    const std::vector<Chance> chances = Chances();
    // The time is given only for a shot that needs no opening: a first chance from 4.2 gives 4.2,
    // but after another shot it is 0.
    order.push_back({name, chances.empty() || !after.empty() ? 0 : chances.front().from});
    return order;
}

std::vector<Shot> Joined(std::vector<Shot> order, const std::vector<Shot>& more) {
    // The count looks into the growing result, so repetitions within `more` are dropped too.
    std::ranges::copy_if(more, std::back_inserter(order),
                         [&](const Shot& shot) { return std::ranges::count(order, shot) == 0; });
    return order;
}

std::vector<TimeLine::Chance> TimeLine::Chances() const {
    std::vector<Chance> chances;
    // Each turn takes one unbroken run of Clean. With `began` 0, fourteen marks from index 10 give
    // a chance from second 2 that lasts 2.8; twelve marks last 2.4 and are too few for 2.5.
    for (std::size_t from = 0, to; (from = marks.find(Clean, from)) != std::string::npos; from = to) {
        // A run that reaches the end has no other mark after it, and npos becomes the size.
        to = std::min(marks.find_first_not_of(Clean, from), marks.size());
        if (const double seconds = static_cast<double>(to - from) * Step; seconds >= shortest)
            chances.push_back({began + static_cast<double>(from) * Step, seconds});
    }
    return chances;
}

Watch::Watch(const Case& played, const std::vector<Shot>& before) {
    Trial trial(played, false);
    Losses::HearOf(trial);
    const MissionEntity& row = *ConfigManager::Instance()->GetMissionEntity(played.mission);
    askedClip = row.clipSize, askedHealth = row.equipHealth;
    // If the opening can't be followed, `lines` and `fallen` stay empty, and LookFurther finds
    // nothing to take over.
    if (!before.empty() && !trial.Follow(before))
        return;
    SeeFirstPicture(trial);
    const Crowding& crowding = Crowding::In(trial);
    SeeTargets(trial);
    inOneSpot = crowding.pairs;
    asOne = crowding.asOne;
    seconds = trial.Now();
    // Dead at the end without being named in the opening: an accident or a consequence of it.
    for (const Person* target : played.level.Targets())
        if (!Trial::IsAlive(target->name) && std::ranges::count(before, target->name, &Shot::at) == 0)
            fallen.insert(target->name);
    // An end counts as a win only if no loss follows it.
    isWon = trial.IsOver() && !trial.AwaitLoss(1);
    for (TimeLine& line : lines)
        line.after = before;
    // HasChances and the check for lines must come first, for `front` needs something to return.
    // The comparison with 0 asks for a Clean mark at the very first step of a trial without delay.
    isTargetInMiddle &= !lines.empty() && HasChances() && lines.front().Chances().front().from == 0;
}

void Watch::SeeTargets(Trial& trial) {
    std::vector<std::vector<Record>> records;
    std::vector<AllMeans> means;
    const double began = trial.Now();
    lines = LinesOf(trial.played);
    for (TimeLine& line : lines) {
        line.began = began;
        // Four marks, 0.8 seconds, are then enough.
        if (trial.played.level.Setting("beat"))
            line.shortest = 0.7;
        means.push_back(line.picture > 0 ? MeansToPhotograph(line.picture)
                                         : MeansAgainst(trial, *line.target));
        records.emplace_back(means.back().size());
    }
    std::size_t steps = 0;
    // Ends with the time of the case or with the fight, so lines may hold fewer marks than the
    // case has steps.
    for (; trial.Now() < trial.played.Seconds() && !trial.IsOver(); ++steps) {
        for (std::size_t i = 0; i < lines.size(); ++i) {
            for (std::size_t k = 0; k < means[i].size(); ++k)
                records[i][k].Add(*means[i][k], trial);
            // Being large enough once is enough for the whole line.
            lines[i].isEverLarge |= lines[i].picture > 0 || IsLarge(trial, trial.BodyOf(lines[i].name));
            if (lines[i].picture == 0)
                falls.See(trial, lines[i].name), strollers.See(trial, lines[i].name);
        }
        if (steps % StepsBetweenShots == 0)
            SeeShots(trial);
        CountCollisions(trial);
        traffic.See(trial);
        SeeStage(trial);
        SeeCovers(trial);
        // The order matters: See meets the health as the step left it, then Heal restores it, and
        // Remember gets the restored one. Healing earlier would wipe out what See is to notice.
        blows.See(trial);
        Heal(trial);
        blows.Remember(trial);
        refusals.See(trial, TimeLine::Step);
        // Counted from `began` and not from the present, so that small overshoots don't add up and
        // mark n stays at n * 0.2 seconds.
        trial.RunUntil(began + static_cast<double>(steps + 1) * TimeLine::Step);
    }
    // Has to wait for the end of the loop, because At looks ahead by the delay of the means.
    for (std::size_t i = 0; i < lines.size(); ++i)
        for (std::size_t step = 0; step < steps; ++step) {
            // The worst mark to begin with: a line without any means stays hidden throughout.
            Mark mark = Hidden;
            for (std::size_t k = 0; k < means[i].size(); ++k)
                mark = Best(mark, records[i][k].At(step, means[i][k]->Delay()));
            lines[i].marks += mark;
        }
    for (TimeLine& line : lines) // by what has been shot before, and by his own fault
        if (line.target && line.target->Is("careless") && !Trial::IsAlive(line.name))
            line.marks = std::string(static_cast<std::size_t>(15 / TimeLine::Step), Clean);
}

bool Watch::HasChances() const {
    // Without lines this is true, so callers that want a chance itself must check for lines too.
    return std::ranges::none_of(lines, [](const TimeLine& line) { return line.Chances().empty(); });
}

/// First whoever can fall already, as with ranks; then each of them, each thing, and both.
void Watch::LookFurther(const Case& played) {
    if (played.level.hasCamera)
        return;
    using Order = std::vector<Shot>;
    // Another round is worthwhile only if the last one gave somebody a chance, since his order can
    // now open the way to others. Lines don't lose chances here, so there are at most as many
    // successful rounds as lines.
    for (bool isBetter = true; isBetter && !HasChances();) {
        Order others;
        std::vector<Order> openings;
        for (const TimeLine& line : lines)
            if (!line.Chances().empty())
                others = Joined(others, openings.emplace_back(line.Order()));
        // All that is known to fall comes first, as one opening; it is empty if nobody has a
        // chance yet, and is then skipped below.
        openings.insert(openings.begin(), others);
        for (const std::string& name : played.Openers())
            openings.push_back({{name}});
        for (const std::string& name : played.Openers())
            openings.push_back(Joined({{name}}, others));
        isBetter = false;
        for (const Order& opening : openings) {
            // Each opening costs a whole trial, so the rest are skipped once nobody lacks a
            // chance.
            if (opening.empty() || HasChances())
                continue;
            const Watch later(played, opening);
            // Faults are kept even from an opening that helps nobody.
            falls.faults.insert(later.falls.faults.begin(), later.falls.faults.end());
            blows.faults.insert(later.blows.faults.begin(), later.blows.faults.end());
            misses.faults.insert(later.misses.faults.begin(), later.misses.faults.end());
            strollers.faults.insert(later.strollers.faults.begin(), later.strollers.faults.end());
            // The other line brings its `after` along, so Order later names the opening as well.
            // Lines that already have a chance aren't replaced.
            for (TimeLine& line : lines)
                for (const TimeLine& other : later.lines)
                    if (line.name == other.name && line.Chances().empty() && !other.Chances().empty())
                        line = other, isBetter = true;
            // He has no line in the later watch if he fell during the opening, hence the look at
            // `fallen`.
            for (TimeLine& line : lines)
                if (line.Chances().empty() && later.fallen.contains(line.name))
                    FallWith(line, opening), isBetter = true;
        }
    }
    constexpr double wayBetween = 15; // seconds: one thing sends him to the next
    // Ordered pairs come last because they are many: four things can mean twelve more trials.
    for (const std::string& first : played.Openers())
        for (const std::string& second : played.Openers())
            if (first != second && !HasChances()) {
                const Watch later(played, {{first}, {second, 0, wayBetween}});
                for (TimeLine& line : lines)
                    for (const TimeLine& other : later.lines)
                        if (line.name == other.name && line.Chances().empty() && !other.Chances().empty())
                            line = other;
            }
}

void Watch::SeeFirstPicture(const Trial& trial) {
    constexpr float middle = 4; // degrees
    const Level& level = trial.played.level;
    const glm::vec3 eye = level.View().eye;
    // Adds one for a person whose chest or head is visible, not one for each point.
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
        inFirstPicture +=
            std::ranges::any_of(std::array{trial.ChestOf(*npc), trial.HeadOf(*npc)}, [&](glm::vec3 point) {
                return trial.IsInPicture(point) && trial.played.site.sight.IsFree(eye, point);
            });
    for (const std::string& name : trial.played.Things())
        if (!trial.IsInPicture(trial.LineTo(trial.Thing(name)).second))
            unseen.push_back(name);
    const std::vector<const Person*> targets = level.Targets();
    // With several targets no single one can be in the middle. The cosine of 4° is about 0.998.
    isTargetInMiddle =
        targets.size() == 1 && glm::dot(glm::normalize(trial.MiddleOf(targets.front()->name) - eye),
                                        glm::normalize(level.Looks() - eye)) > std::cos(glm::radians(middle));
}

/// Nobody has touched the mouse yet.
void Watch::SeeStage(const Trial& trial) {
    if (hasBegun || trial.Now() > SecondsToBegin)
        return;
    const Level& level = trial.played.level;
    const auto isInSight = [&](glm::vec3 at) {
        return trial.IsInPicture(at) && trial.played.site.sight.IsFree(level.View().eye, at);
    };
    hasBegun = WaitsForPlayer(level);
    if (const Phrase* effect = level.Setting("shows * at *"))
        hasBegun |= isInSight(level.SpotCalled(effect->Text(1), effect->line).at);
    for (const Person& person : level.people) {
        const bool isMachine = person.vehicle && !person.vehicle->road;
        const glm::vec3 at = trial.MiddleOf(person.name), top(0, isMachine ? 5 : 0.5f, 0); // steam rises
        // try_emplace keeps the first entry, so later calls still get the place where he stood at
        // first.
        const glm::vec3 stood = stood_.try_emplace(person.name, at).first->second;
        hasBegun |= Acts(trial, person, stood) && (isInSight(at) || isInSight(at + top));
    }
}

void Watch::SeeCovers(const Trial& trial) {
    const Level& level = trial.played.level;
    if (level.hasCamera || trial.Now() > SecondsToBegin)
        return;
    for (const TimeLine& line : lines) {
        const glm::vec3 at = trial.MiddleOf(line.name);
        if (!trial.IsInPicture(at) || !trial.played.site.sight.IsFree(level.View().eye, at))
            continue;
        Cover& cover = covers[line.name];
        ++cover.looks;
        // A button is looked for first, and a model only if there is none, so a look counts as
        // covered at most once. `what` keeps the latest cover.
        std::string what = trial.ControlOver(at);
        const auto* person = dynamic_cast<const NpcController*>(&Trial::BodyOf(line.name));
        if (what.empty() && person)
            what = DrawnBefore(trial, *person);
        if (!what.empty())
            ++cover.covered, cover.what = what;
    }
}

void Watch::SeeShots(const Trial& trial) {
    misses.SeeThings(trial);
    // `target` may be read here because only pictures can lack one.
    for (const TimeLine& line : lines)
        if (line.picture == 0 && !line.target->Is("by accident"))
            misses.See(trial, line.name);
}

void Watch::CountCollisions(const Trial& trial) {
    std::vector<std::pair<glm::vec3, const NpcController*>> people;
    for (const Ref<NpcController>& npc : MissionCtrl::Current()->AllNpcList)
        people.emplace_back(npc->GetPlace().Position(), npc.Get());
    decltype(touching_) now;
    for (auto one = people.begin(); one != people.end(); ++one)
        for (auto other = one + 1; other != people.end(); ++other)
            if (std::abs(one->first.x - other->first.x) < 0.4f &&
                glm::distance(one->first, other->first) < 0.4f &&
                trial.IsSeen(one->first + glm::vec3(0, 1.3f, 0)))
                collisions += !touching_.contains(*now.emplace(one->second, other->second).first);
    touching_ = std::move(now);
}

} // namespace levels
