/*
 * Reads the description of a match's arena, works out who sees whom in it and turns the result
 * into the JSON of a template. Read gathers the covers and the points of both sides, FindViews
 * gives the points their facing and their list `sees`, and Template writes this out, so it has to
 * come last. `sees` holds indices into the list of the other side, and Template makes its ids from
 * the same indices, so the points must keep the order in which they were read. Faults of the
 * points are gathered and thrown together.
 */
#include "levels/writing/Arena.h"

namespace levels {

namespace {

constexpr float EyeOfPoint = 1.5f, LegHeight = 0.5f, ChestHeight = 1.2f; ///< above the points
constexpr std::size_t MostThroughMates = 4, LeastSeen = 3, PointsOfTeam = 8, PointsOfPlayer = 6,
                      PointsOfOther = 8;
constexpr float LeastWay = 12;             ///< metres; nearer ones are no match for rifles
constexpr float FaceWay = 5, FaceTurn = 7; ///< metres and degrees that are clear before a player's face
constexpr float Turns = 60;                ///< degrees that an opponent looks to each side
constexpr float Picture = 57; ///< degrees of a first picture, without its rims and the signs there

// The count of words is tested first, because `words[0]` and `words[2]` are there for certain only
// after it; the lookup of the place has a guard of its own. The arena keeps a pointer into
// `stock.places`, so the stock must outlive it.
void ReadHead(Arena& arena, const Line& line, const Stock& stock) {
    const std::vector<std::string> words = Split(line.text, ',');
    const auto place = words.size() > 1 ? stock.places.find(words[1]) : stock.places.end();
    if (words.size() != 3 || (words[0] != "duel" && words[0] != "teams") || place == stock.places.end() ||
        !stock.hours.contains(words[2]))
        line.Refuse("begin with 'duel' or 'teams', a place and an hour: duel, square, noon");
    arena.isDuel = words[0] == "duel";
    arena.place = &place->second;
    arena.hour = words[2];
}

/// Whether a look and a bullet pass by all that stands there.
class View {
public:
    // The sight of a cover is built in the coordinates of its model, and the inverse placement
    // brings each look there instead of moving the model. Covers are taken once, here: one that is
    // added to the arena later hides nothing from this view.
    View(const Arena& arena, Stock& stock) : site_(stock.SiteOf(*arena.place)) {
        const Bounds everywhere{glm::vec3(-1e4f), glm::vec3(1e4f)};
        for (const Arena::Cover& cover : arena.covers) {
            covers_.push_back({cover.where.Inverse(), Sight(stock.ModelOf(cover.model), everywhere)});
        }
    }
    bool IsFree(const Arena::Point& from, const Arena::Point& to) const {
        const auto above = [](const Arena::Point& point, float metres) {
            return point.at + glm::vec3(0, metres, 0);
        };
        // Legs and chest must both be in sight, so a low wall before the legs is enough to hide
        // somebody. The answer may differ the other way round, since a look begins at the eyes and
        // ends lower, so a team match needs a look from each side.
        const glm::vec3 eye = above(from, EyeOfPoint), legs = above(to, LegHeight),
                        chest = above(to, ChestHeight);
        return Passes(site_.sight, eye, legs, chest) && std::ranges::all_of(covers_, [&](const Cover& cover) {
                   return Passes(cover.sight, cover.inside * eye, cover.inside * legs, cover.inside * chest);
               });
    }

    /// Otherwise he begins with his nose to something that hides half of the first picture.
    bool IsClearAhead(const Arena::Point& point) const {
        const glm::vec3 eye = point.at + glm::vec3(0, EyeOfPoint, 0);
        return std::ranges::all_of(std::array{-FaceTurn, 0.f, FaceTurn}, [&](float turn) {
            const float yaw = glm::radians(point.facing + turn);
            // Yaw 0 looks along z and 90 degrees along x. The three rays are level, and at 5 m
            // their ends are some 0.6 m apart.
            const glm::vec3 ahead = eye + FaceWay * glm::vec3(std::sin(yaw), 0, std::cos(yaw));
            return site_.sight.IsFree(eye, ahead) && std::ranges::all_of(covers_, [&](const Cover& cover) {
                       return cover.sight.IsFree(cover.inside * eye, cover.inside * ahead);
                   });
        });
    }

private:
    struct Cover {
        models::Placement inside;
        Sight sight;
    };

    static bool Passes(const auto& sight, glm::vec3 eye, glm::vec3 legs, glm::vec3 chest) {
        return sight.IsFree(eye, legs) && sight.IsFree(eye, chest);
    }

    const Site& site_;
    std::vector<Cover> covers_;
};

// The mean of the positions. Without points it would be the origin, so a caller has to bring some.
glm::vec3 MiddleOf(const std::vector<Arena::Point>& points) {
    glm::vec3 middle(0);
    for (const Arena::Point& point : points)
        middle += point.at / static_cast<float>(points.size());
    return middle;
}

/// Turns to where most of those whom he sees stand in one picture, and forgets the rest.
void Face(Arena::Point& point, const std::vector<Arena::Point>& others) {
    const auto yawTo = [&](std::size_t other) { return YawOf(others[other].at - point.at); };
    std::vector<std::size_t> most;
    // Tries each of them as the rim of the picture with the least yaw. With others at 10, 30, 60
    // and 100 degrees, the try from 10 shows three and he faces 10 + 50 / 2 = 35; the try from 30
    // shows two, as 100 is 70 degrees away.
    for (const std::size_t first : point.sees) {
        std::vector<std::size_t> shown;
        float width = 0;
        // Adding 360 before `fmod` keeps the turn from being negative: from 350 to 10 degrees it
        // is 20, not -340. `first` itself has a turn of 0, so it is in its own picture.
        for (const std::size_t other : point.sees)
            if (const float turn = std::fmod(yawTo(other) - yawTo(first) + 360, 360.f); turn <= Picture) {
                shown.push_back(other);
                width = std::max(width, turn);
            }
        // Of pictures with equally many the first one stays. Who sees nobody keeps the facing he
        // had.
        if (shown.size() > most.size()) {
            most = shown;
            point.facing = yawTo(first) + width / 2;
        }
    }
    point.sees = most;
}

// Appends to `sees`, so the lists must be empty before. Face cuts them down to one picture before
// they are counted: who sees five others, but no more than two at once, is refused.
void Look(std::vector<Arena::Point>& points, const std::vector<Arena::Point>& others, const View& view,
          Faults& faults) {
    for (Arena::Point& point : points) {
        for (std::size_t i = 0; i < others.size(); ++i)
            if (glm::distance(point.at, others[i].at) >= LeastWay && view.IsFree(point, others[i]))
                point.sees.push_back(i);
        Face(point, others);
        std::vector<std::string> names;
        for (const std::size_t i : point.sees)
            names.push_back(others[i].entry.name);
        if (names.size() < LeastSeen)
            faults.Attempt([&] {
                point.entry.line.Refuse("from here one sees only " + std::to_string(names.size()) +
                                        " of the others in one picture: " + Join(names, ", "));
            });
        else if (point.entry.kind == "self" && !view.IsClearAhead(point))
            faults.Attempt([&] { point.entry.line.Refuse("something stands right before his face"); });
    }
}

/// From each of the one side to each of the other: in how many of these lines of fire a mate stands.
std::size_t LinesThroughMates(const std::vector<Arena::Point>& points,
                              const std::vector<Arena::Point>& others) {
    constexpr float girth = 0.5f, height = 1.9f; // metres
    const auto isInLine = [](glm::vec3 mate, glm::vec3 from, glm::vec3 to) {
        const glm::vec3 way = to - from;
        // How far along the line the mate stands, as a share of it. From 0 to 20 m with a mate at
        // 5 m and 0.3 m aside, the share is 0.25 and the bullet is 1.5 - 0.25 * 0.3 = 1.425 m
        // above level ground, so it hits him. Below 0 he is behind the shooter, above 1 behind the
        // other.
        const float share = glm::dot(Flat(mate - from), Flat(way)) / glm::dot(Flat(way), Flat(way));
        const glm::vec3 there = from + share * way - mate;
        return share > 0 && share < 1 && glm::length(Flat(there)) < girth && there.y > 0 && there.y < height;
    };
    // Takes each pair, even one that a wall parts, and counts a line once however many mates stand
    // in it. Two sides of 8 points have 64 lines.
    std::size_t lines = 0;
    for (const Arena::Point& point : points)
        for (const Arena::Point& other : others)
            lines += std::ranges::any_of(points, [&](const Arena::Point& mate) {
                return &mate != &point && isInLine(mate.at, point.at + glm::vec3(0, EyeOfPoint, 0),
                                                   other.at + glm::vec3(0, ChestHeight, 0));
            });
    return lines;
}

Json Numbers(glm::vec3 value) { return {value.x, value.y, value.z}; }

// The angles are degrees, in the order pitch, yaw and roll.
Json ObjectOf(const std::string& id, const Arena::Point& point, float pitch = 0) {
    return {{"id", id},
            {"name", point.entry.name},
            {"position", Numbers(point.at)},
            {"angles", Numbers({pitch, point.facing, 0})}};
}

/// Of a look to the middle of those whom he sees.
float PitchOf(const Arena::Point& point, const std::vector<Arena::Point>& others) {
    std::vector<Arena::Point> seen;
    for (const std::size_t other : point.sees)
        seen.push_back(others[other]);
    // Both ends are at the feet, which gives the same slope as from eyes to eyes. A positive pitch
    // looks down: a middle 5 m lower and 20 m away gives about 14 degrees. FindViews must have
    // filled `sees`, or the look would go to the origin.
    const glm::vec3 way = MiddleOf(seen) - point.at;
    return glm::degrees(std::atan2(-way.y, glm::length(Flat(way))));
}

} // namespace

Arena Arena::Read(const std::string& file, const std::vector<Line>& lines, const Stock& stock) {
    Arena arena;
    arena.id = std::filesystem::path(file).stem();
    if (lines.empty())
        throw std::runtime_error(file + ": says nothing");
    arena.head = lines.front();
    // A fault in the head ends the reading at once, outside of `Attempt`, because the lines below
    // need the place and its height.
    ReadHead(arena, arena.head, stock);
    // Houses on the roofs of the place are covers as well, with a default placement: View lets
    // them hide a look, and Template writes them out.
    for (const auto& [name, roof] : arena.place->roofs)
        if (!roof.house.empty())
            arena.covers.push_back({roof.house, {}});
    Faults faults;
    for (const Line& line : std::span(lines).subspan(1))
        faults.Attempt([&] {
            const Entry entry(line, arena.place->height);
            entry.Allow({"facing"});
            // A cover keeps its whole placement, a point just the position: its facing is found by
            // FindViews.
            const auto where = models::Placement::Facing(entry.Point(), entry.Number("facing", 0));
            if (entry.kind == "cover")
                arena.covers.push_back({entry.name, where});
            else if (entry.kind == "self" || entry.kind == "other")
                (entry.kind == "self" ? arena.self : arena.other).push_back({entry, where.position});
            else
                line.Refuse("an arena knows no '" + entry.kind + "'");
        });
    // A duel needs 6 points of the player and 8 of the others, a team match 8 on each side.
    if (arena.self.size() < (arena.isDuel ? PointsOfPlayer : PointsOfTeam) ||
        arena.other.size() < (arena.isDuel ? PointsOfOther : PointsOfTeam))
        faults.Add(arena.head.source + ": too few points");
    if (!faults.all.empty())
        throw std::runtime_error(Join(faults.all, "\n"));
    return arena;
}

void Arena::FindViews(Stock& stock) {
    Faults faults;
    const View view(*this, stock);
    // In a duel nobody looks from the other side, so this facing is the one that gets written. In
    // a team match it is a start, and Look turns these points anew.
    for (Point& point : other)
        point.facing = YawOf(MiddleOf(self) - point.at);
    Look(self, other, view, faults);
    if (!isDuel) {
        Look(other, self, view, faults);
        // Each side is held to the limit by itself: 4 lines through mates pass, 5 are a fault.
        for (const std::size_t lines : {LinesThroughMates(self, other), LinesThroughMates(other, self)})
            if (lines > MostThroughMates)
                faults.Add(head.source + ": a mate stands in " + std::to_string(lines) +
                           " lines of fire of one side");
    }
    if (!faults.all.empty())
        throw std::runtime_error(Join(faults.all, "\n"));
}

Json Arena::Template() const {
    Json children = Json::array(), selfIds = Json::array(), otherIds = Json::array(),
         elements = Json::array();
    // The other side comes first, because the lists of the player's points below name its ids.
    for (std::size_t i = 0; i < other.size(); ++i) {
        const std::string id = "other" + std::to_string(i);
        children.push_back(ObjectOf(id, other[i]));
        if (isDuel)
            children.back()["components"] = Json::array(
                {{{"type", "BornPoint"}, {"eulerAnglesLeft", Turns}, {"eulerAnglesRight", Turns}}});
        otherIds.push_back("@" + id);
    }
    for (std::size_t i = 0; i < self.size(); ++i) {
        const std::string id = "self" + std::to_string(i);
        children.push_back(ObjectOf(id, self[i], isDuel ? PitchOf(self[i], other) : 0));
        selfIds.push_back("@" + id);
        Json seen = Json::array();
        for (const std::size_t point : self[i].sees)
            seen.push_back(otherIds[point]);
        elements.push_back({{"bornPoint", "@" + id}, {"relationPointList", seen}});
    }
    // The yaw is won back from where the placement turns the z axis, which is the direction of yaw
    // 0.
    for (const Cover& cover : covers)
        children.push_back(
            SolidOf(cover.model, cover.where.position, YawOf(cover.where.rotation * glm::vec3(0, 0, 1))));
    // A duel is told which opponents belong to each beginning of the player. A team match gets the
    // bare ids of both sides, and what its points see is not written.
    Json controller{{"type", isDuel ? "PvpSoloCtrl" : "PvpMultiCtrl"}};
    if (isDuel)
        controller.update({{"showKillCam", true},
                           {"lstCamKill", {"res:cameras/KillChase", "res:cameras/KillSwing"}},
                           {"selfElementList", elements}});
    else
        controller.update({{"alliedBornPointList", selfIds}, {"enemyBornPointList", otherIds}});
    return {{"name", id}, {"components", Json::array({controller})}, {"children", children}};
}

} // namespace levels
