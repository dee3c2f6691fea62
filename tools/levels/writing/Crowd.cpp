/*
 * Draws a level's passers-by from a seed made of its id and a draw number, so that equal input
 * gives an equal crowd. The constructor first collects what they must keep clear of: the spots and
 * ways of the level's own people, roads in use, and things that reach some metres around. Draw
 * then seats some, sends walkers round and fills up with groups. Each addition leaves less room
 * for the next through taken_, ways_ and draft.standing. One random_ runs through it all, so one
 * value drawn more or less changes whatever comes after it.
 */
#include "levels/writing/Crowd.h"

#include "engine/base/Random.h"
#include "levels/writing/SingledOut.h"

#include <utility>

namespace levels {

namespace {

// Starts from the draw and takes the letters in as digits to the base 131: "a" with draw 2 gives 2
// * 131 + 97 = 359. Long ids wrap around, and the cast to unsigned char gives the same seed where
// char is signed.
std::uint64_t SeedOf(const std::string& level, int draw) {
    auto seed = static_cast<std::uint64_t>(draw);
    for (const char letter : level)
        seed = seed * 131 + static_cast<unsigned char>(letter);
    return seed;
}

class Crowd {
public:
    Crowd(Draft& draft, int draw)
        : draft_(draft), level_(draft.level), ground_(draft.site.ground), random_(SeedOf(level_.id, draw)),
          singledOut_(level_, draft.stock.vocabulary) {
        for (const Line& said : level_.place->figures) {
            const Figure figure = draft.stock.vocabulary.FigureOf(said.text, said);
            if (std::ranges::none_of(level_.Targets(),
                                     [&](const Person* one) { return one->figure.name == figure.name; }))
                figures_.push_back(figure);
        }
        // The shuffle comes before the replacing, which draws no random value, so a change in who
        // is meant swaps single figures and leaves the rest in order.
        Shuffle(figures_);
        ReplaceWhoIsMeant();
        for (const Person& person : level_.people)
            if (!person.vehicle)
                MindWaysOf(person);
            else if (person.vehicle->road)
                roads_.insert(person.vehicle->road);
        // The road's name is the last value of a traffic setting. A road that isn't found is
        // passed over here.
        for (const Phrase& setting : level_.settings)
            if (const auto road =
                    level_.spots.Roads().find(setting.values.empty() ? "" : setting.values.back());
                setting.form.starts_with("traffic") && road != level_.spots.Roads().end())
                roads_.insert(road->second);
        for (const Json& thing : draft.things)
            if (const Json& part = thing["components"][0]; part.contains("damageRadius"))
                dangers_.push_back({level_.place->things.at(thing["id"]).Point(), part["damageRadius"]});
        if (level_.Setting("rockets"))
            for (const Person* target : level_.Targets())
                MindRocketsAt(*target);
    }

    std::vector<Person> Draw(int wanted) {
        // With 20 wanted, up to 6 are seated, up to 6 more walk, and groups fill up to 20. They
        // count to the whole number, so they also make up for seats and walkers that found no
        // room.
        const auto count = static_cast<std::size_t>(std::max(wanted, 0));
        // Add picks a figure by a remainder, which needs at least one.
        if (figures_.empty())
            return {};
        Seat(count * 3 / 10);
        if (level_.place->streets.empty())
            return people_;
        Fill(people_.size() + count * 3 / 10,
             [&](std::size_t room) { AddWalkers(room > 1 && Chance(0.3f)); });
        Fill(count, [&](std::size_t room) {
            AddGroup(std::min<std::size_t>(room, Pick(std::array{1, 2, 2, 2, 3, 3, 4})));
        });
        return people_;
    }

private:
    static constexpr int Attempts = 60;

    bool Chance(float share) { return random_.Range(0.f, 1.f) < share; }
    // The list must not be empty. Range has to leave out its upper end for whole numbers, here as
    // in Shuffle, or the index would run past the list.
    template <class List> typename List::value_type Pick(const List& list) {
        return list[static_cast<std::size_t>(random_.Range(0, static_cast<int>(list.size())))];
    }
    template <class T> void Shuffle(std::vector<T>& list) {
        for (int i = static_cast<int>(list.size()) - 1; i > 0; --i)
            std::swap(list[i], list[random_.Range(0, i + 1)]);
    }
    /// Of figures that are dressed as the words tell somebody. All else stays as it was drawn.
    void ReplaceWhoIsMeant() {
        const auto isMeant = [&](const Figure& one) {
            return singledOut_.ByDress(draft_.stock.ParametersOf(one));
        };
        std::vector<Figure> others;
        std::ranges::remove_copy_if(figures_, std::back_inserter(others), isMeant);
        // The substitute depends on the place alone: with two others, place 3 gets the second. If
        // everyone is meant, others is empty and figures_ stays as it is.
        for (std::size_t i = 0; i < figures_.size() && !others.empty(); ++i)
            if (isMeant(figures_[i]))
                figures_[i] = others[i % others.size()];
    }
    /// The next one takes the place of what would single him out, and all else stays as it was drawn.
    std::string DoingFor(const std::string& use) {
        std::vector<std::string> doings = draft_.stock.vocabulary.DoingsFor(use);
        if (doings.empty())
            return "";
        // One random value is drawn, however many doings are passed over. Of a, b, c with 1 drawn
        // the order is b, c, a, and if b would single him out he does c.
        std::rotate(doings.begin(), doings.begin() + random_.Range(0, static_cast<int>(doings.size())),
                    doings.end());
        const auto fits =
            std::ranges::find_if(doings, [&](const std::string& one) { return !singledOut_.By(one); });
        return fits == doings.end() ? "" : *fits;
    }
    void Fill(std::size_t count, const std::function<void(std::size_t)>& add) {
        // Ten tries for each one wanted, 200 for 20, because add may find no room and add nobody.
        // It is told how many are missing, so that a pair or a group doesn't go beyond the count.
        for (std::size_t tries = 0; people_.size() < count && tries < count * 10; ++tries)
            add(count - people_.size());
    }

    void MindWaysOf(const Person& person) {
        Spot here = draft_.site.Settled(person.Home());
        std::vector<const Step*> steps = person.AllSteps();
        // The first step again at the end, so that the way back from the last spot is minded too.
        steps.push_back(steps.front());
        for (const Step* step : steps) {
            if (!step->spot)
                continue;
            const Spot spot = draft_.site.Settled(*step->spot);
            stage_.push_back(spot.at);
            // HasRoom keeps the player's line to these points clear, 1.2 m above the feet.
            if (person.IsTarget() || person.Is("foe"))
                chests_.push_back(spot.at + glm::vec3(0, 1.2f, 0));
            if (const auto way = draft_.FindWay(std::exchange(here, spot), spot))
                ways_.push_back(*way);
        }
    }

    /// Where he waits.
    void MindRocketsAt(const Person& target) {
        constexpr float reach = 13; // metres, with what the player is off
        if (target.vehicle) {
            for (const auto& [step, pose] : target.Places())
                if (!step->doing.empty())
                    dangers_.push_back({pose.at, reach});
            return;
        }
        for (const Step* step : target.AllSteps())
            if (step->spot)
                dangers_.push_back({step->spot->at, reach});
    }

    bool IsInPicture(glm::vec3 feet) const {
        const glm::vec3 eye = level_.View().eye, head = feet + glm::vec3(0, 1.3f, 0);
        const glm::vec3 ahead = glm::normalize(level_.Looks() - eye), way = head - eye;
        const glm::vec3 right = glm::normalize(glm::vec3(ahead.z, 0, -ahead.x)),
                        up = glm::cross(ahead, right);
        const float depth = glm::dot(way, ahead); // the picture is 40 degrees high, at 16 to 9
        // Half of 40 degrees has the tangent 0.36, and 0.65 across, so 0.33 and 0.6 stay a little
        // inside the edges: at 50 m that is 16.5 m up or down and 30 m aside. Behind the player
        // the depth is negative, and no distance is less than that.
        return depth < 110 && std::abs(glm::dot(way, right)) < 0.6f * depth &&
               std::abs(glm::dot(way, up)) < 0.33f * depth && draft_.site.sight.IsFree(eye, head);
    }

    /// Whether somebody may stay here, this far from the next.
    bool HasRoom(glm::vec3 feet, float apart) const {
        const auto isNear = [&](const std::vector<glm::vec3>& points, float metres) {
            return std::ranges::any_of(points,
                                       [&](glm::vec3 point) { return glm::distance(point, feet) < metres; });
        };
        if (isNear(stage_, 2.2f) || isNear(taken_, apart) || IsOnRoad(feet) || !IsSafe(feet, feet))
            return false;
        const glm::vec3 eye = level_.View().eye;
        // The line goes on to twice the distance, 100 m for somebody at 50 m, so that nobody
        // stands before him or behind him. Three heights are tested because a line from above may
        // pass over the feet and still meet the head.
        for (const glm::vec3 chest : chests_)
            for (const float height : {0.3f, 1.0f, 1.6f})
                if (DistanceToLine(feet + glm::vec3(0, height, 0), eye, eye + (chest - eye) * 2.f) < 1.1f)
                    return false;
        return true;
    }

    /// Where no thing of the level would reach somebody who goes there.
    bool IsSafe(glm::vec3 from, glm::vec3 to) const {
        return std::ranges::none_of(dangers_, [&](const auto& danger) {
            return DistanceToLine(danger.first, from, to) < danger.second + 0.6f;
        });
    }

    /// Nobody lets himself be run over.
    bool IsOnRoad(glm::vec3 feet) const {
        constexpr float halfOfRoad = 2.2f;
        for (const auto& road : roads_)
            for (std::size_t i = 1; i < road->way.size(); ++i)
                if (DistanceToLine(feet, road->way[i - 1], road->way[i]) < halfOfRoad)
                    return true;
        return false;
    }
    bool CrossesRoad(const Way& way) const {
        constexpr float step = 0.5f;
        // Tests a point each half metre. The end of a leg is left out and tested as the start of
        // the next one.
        for (std::size_t i = 1; i < way.size() && !roads_.empty(); ++i)
            for (float metres = 0, all = glm::distance(way[i - 1], way[i]); metres < all; metres += step)
                if (IsOnRoad(glm::mix(way[i - 1], way[i], metres / all)))
                    return true;
        return false;
    }

    bool IsOffWays(glm::vec3 feet) const {
        for (const Way& way : ways_)
            for (std::size_t i = 1; i < way.size(); ++i)
                if (DistanceToLine(feet, way[i - 1], way[i]) < 0.7f)
                    return false;
        return true;
    }

    /// In a street, with room around it, and if possible where the player looks.
    std::optional<glm::vec3> FindRoom(float radius, const std::function<bool(glm::vec3)>& fits) {
        // The first 57 attempts ask for a place in the picture, the last three take one outside it
        // as well.
        for (int attempt = 0; attempt < Attempts; ++attempt) {
            const Bounds street = Pick(level_.place->streets);
            const float x = random_.Range(street.low.x, street.high.x),
                        z = random_.Range(street.low.z, street.high.z);
            const auto feet = ground_.Floor({x, street.low.y, z});
            if (feet && HasRoom(*feet, radius + 1.5f) && fits(*feet) &&
                ground_.IsOpen(*feet - radius * Ahead(45), *feet + radius * Ahead(45)) &&
                ground_.IsOpen(*feet - radius * Ahead(135), *feet + radius * Ahead(135)) &&
                (attempt >= Attempts - 3 || IsInPicture(*feet)))
                return feet;
        }
        return std::nullopt;
    }

    Step StepTo(glm::vec3 feet, std::optional<float> facing, const std::string& doing) {
        // The spot is taken at once, even if its walker is given up later. The growing count also
        // gives each spot a name of its own, which FindWay needs, as it takes two spots of one
        // name for the same place.
        taken_.push_back(feet);
        Step step{level_.where,
                  Spot{"spot " + std::to_string(taken_.size()) + " of the crowd", feet, facing}};
        step.doing = doing;
        return step;
    }

    void Add(std::vector<Step> steps) {
        // Whoever has a single spot stays there, and FindWay leads later walkers round him. That
        // spot has to be in the first step.
        if (std::ranges::count_if(steps, [](const Step& step) { return step.spot.has_value(); }) == 1)
            draft_.standing.push_back(steps.front().spot->at);
        people_.push_back({level_.where,
                           "passer-by " + std::to_string(people_.size() + 1),
                           figures_[people_.size() % figures_.size()],
                           {},
                           std::move(steps)});
    }

    /// On the spots of the place's models.
    void Seat(std::size_t count) {
        std::vector<models::Spot> spots = draft_.site.model.spots;
        std::erase_if(spots, [](const models::Spot& spot) { return spot.clip == "parapet"; });
        Shuffle(spots);
        for (const models::Spot& spot : spots) {
            const glm::vec3 feet = spot.where.position;
            const std::string doing = DoingFor(spot.clip);
            const bool isSeat = spot.clip == "bench" || spot.clip == "table";
            // The loop goes on when enough are seated: DoingFor still draws for each spot, so what
            // is drawn afterwards doesn't depend on how many sat down.
            if (people_.size() == count || doing.empty() || !HasRoom(feet, 0.8f) || !IsInPicture(feet) ||
                (isSeat && singledOut_.BySeat()))
                continue;
            Step step = StepTo(feet, YawOf(spot.where.rotation * glm::vec3(0, 0, 1)), doing);
            if (isSeat)
                step.spot->kind = Spot::Kind::Seat;
            Add({step});
        }
    }

    void AddGroup(std::size_t size) {
        // Two stand 0.64 m from the middle, four 0.86 m. Each stands back from it against his own
        // direction and so faces it.
        const float radius = size == 1 ? 0 : 0.42f + 0.11f * static_cast<float>(size),
                    turn = random_.Range(0.f, 360.f);
        const auto yawOf = [&](std::size_t i) {
            return turn + 360.f * static_cast<float>(i) / static_cast<float>(size);
        };
        // Nobody of the group is in taken_ yet, so the 1.2 m hold towards others and not among
        // themselves.
        const auto middle = FindRoom(radius + 0.2f, [&](glm::vec3 at) {
            for (std::size_t i = 0; i < size; ++i)
                if (const glm::vec3 feet = at - radius * Ahead(yawOf(i));
                    !IsOffWays(feet) || !HasRoom(feet, 1.2f))
                    return false;
            return true;
        });
        for (std::size_t i = 0; middle && i < size; ++i) {
            const char* const use = size == 1 ? "errand" : "company";
            std::vector steps{StepTo(*middle - radius * Ahead(yawOf(i)), yawOf(i), DoingFor(use)),
                              Step{level_.where}};
            steps[1].doing = DoingFor(use);
            for (Step& step : steps)
                step.seconds = static_cast<float>(random_.Range(6, 16));
            Add(steps);
        }
    }

    /// One goes round three errands; two go to and fro side by side.
    void AddWalkers(bool isPair) {
        // Stops lie between 5 and 32 m from one another. A pair needs open ground in a straight
        // line between them, one alone just some way.
        std::vector<glm::vec3> stops;
        while (stops.size() < (isPair ? 2u : 3u)) {
            const auto stop = FindRoom(isPair ? 0.7f : 0.3f, [&](glm::vec3 at) {
                return IsOffWays(at) && std::ranges::all_of(stops, [&](glm::vec3 other) {
                           return glm::distance(at, other) > 5 && glm::distance(at, other) < 32 &&
                                  (isPair ? ground_.IsOpen(at, other)
                                          : ground_.Between(at, other).has_value());
                       });
            });
            if (!stop)
                return;
            stops.push_back(*stop);
        }
        const std::string gait = DoingFor("walking");
        const float across = YawOf(stops[1] - stops[0]) + 90;
        // Both of a pair start from this same state, so they draw the same doings and times and
        // stay side by side.
        const Random same = random_;
        for (const float side : isPair ? std::vector{-0.52f, 0.52f} : std::vector{0.f}) {
            random_ = same;
            std::vector<Step> steps;
            for (const glm::vec3 stop : stops) {
                const auto facing = isPair ? std::optional(across + (side > 0 ? 180 : 0)) : std::nullopt;
                steps.push_back(
                    StepTo(stop + side * Ahead(across), facing, DoingFor(isPair ? "company" : "errand")));
                steps.back().seconds =
                    static_cast<float>(steps.size() == 1 ? random_.Range(1, 7) : random_.Range(5, 14));
                steps.back().gait = gait.empty() ? "walk" : gait;
            }
            for (std::size_t i = 0; i < steps.size(); ++i) {
                // The remainder leads from the last stop back to the first, so the whole round is
                // tested before he is added.
                const auto way = draft_.FindWay(*steps[i].spot, *steps[(i + 1) % steps.size()].spot);
                if (!way || CrossesRoad(*way))
                    return;
                for (std::size_t k = 1; k < way->size(); ++k)
                    if (!IsSafe((*way)[k - 1], (*way)[k]))
                        return;
                ways_.push_back(*way);
            }
            Add(steps);
        }
    }

    // The order matters: random_ and singledOut_ are built from level_, so it has to be declared
    // before them.
    Draft& draft_;
    const Level& level_;
    const Ground& ground_;
    Random random_;
    SingledOut singledOut_;
    std::vector<Figure> figures_;
    std::vector<glm::vec3> stage_, chests_;            ///< spots of the level's people; of its targets
    std::vector<std::pair<glm::vec3, float>> dangers_; ///< things, and how far they reach
    std::vector<glm::vec3> taken_;                     ///< by passers-by
    std::set<std::shared_ptr<const Road>> roads_;
    std::vector<Way> ways_;
    std::vector<Person> people_;
};

} // namespace

// A level may order the number and the draw, or the number with draw 1. Otherwise it is the view's
// number plus 6, less the level's own people, but at least 6: a view for 20 with 9 people gives
// 17, one for 4 gives 6.
CrowdOrder CrowdOrder::Of(const Level& level) {
    constexpr int toSpare = 6;
    if (const Phrase* crowd = level.Setting("crowd # draw #"))
        return {static_cast<int>(crowd->Number()), static_cast<int>(crowd->Number(1))};
    if (const Phrase* crowd = level.Setting("crowd #"))
        return {static_cast<int>(crowd->Number()), 1};
    return {std::max(level.View().people + toSpare - static_cast<int>(level.people.size()), toSpare), 1};
}

std::vector<Person> DrawCrowd(Draft& draft, std::optional<int> draw) {
    const CrowdOrder order = CrowdOrder::Of(draft.level);
    // A draw from the caller goes before the level's own, but the number stays the level's.
    return Crowd(draft, draw.value_or(order.draw)).Draw(order.count);
}

} // namespace levels
