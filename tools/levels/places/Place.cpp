/*
 * Turns the lines of a place into data, then answers from its models where one can stand, walk and
 * look. Place::Read hands the lines one by one to ReadLineOf, which tries the table of place words
 * first, then spots and roads, then things. The order of the lines matters: a height counts only
 * for the lines after it, and a house needs its roof before it. Site joins the place and its
 * houses into one model and lays the Ground on it, while Outlook keeps the models apart, since a
 * house hides things only from its own roof.
 */
#include "levels/places/Place.h"

#include "engine/models/ModelLibrary.h"
#include "engine/models/ModelReader.h"
#include "levels/writing/Words.h"

#include <utility>

namespace levels {

namespace {

constexpr float EyeHeight = 1.68f;
constexpr int FewestPeople = 12;

// The point is where the feet are, so a roof at height 10 gives an eye at 11.68. Fewer than 12
// people, or none said, count as 12.
void ReadRoof(Place& place, const Entry& entry) {
    entry.Allow({"looks", "people", "above"});
    const Roof roof{entry.Point() + glm::vec3(0, EyeHeight, 0), entry.Point("looks"),
                    std::max(static_cast<int>(entry.Number("people", 0)), FewestPeople),
                    entry.Number("above", 1)};
    if (!place.roofs.emplace(entry.name, roof).second)
        entry.line.Refuse("two roofs are called " + entry.name);
}

/// house port/netLoft under net loft
void ReadHouse(Place& place, const Entry& entry) {
    // In the line above, " under " begins at 12 and is seven long: the first 12 characters are the
    // model, and what follows from 19 on, "net loft", is the roof.
    const std::size_t under = entry.name.find(" under ");
    const auto roof = place.roofs.find(under == std::string::npos ? "" : entry.name.substr(under + 7));
    if (roof == place.roofs.end())
        entry.line.Refuse("write a model, 'under' and a roof of the lines above");
    roof->second.house = entry.name.substr(0, under);
}

void ReadScene(Place& place, const Entry& entry) {
    place.hours = Split(entry.name);
    if (place.hours.size() < 2)
        entry.line.Refuse("write the name of the scene and its usual hour");
    // The first word is moved out of the list, so that the usual hour comes to the front, where
    // SceneAt looks for it.
    place.scene = place.hours.front();
    place.hours.erase(place.hours.begin());
}

void ReadStreet(Place& place, const Entry& entry) {
    // The box begins inside out, so the two corners may come in any order.
    Bounds& street = place.streets.emplace_back();
    for (const glm::vec3 corner : entry.Points(2))
        street.Add(corner);
}

void ReadFigures(Place& place, const Entry& entry) {
    // A figure becomes a line of its own that keeps the source of this one, so a later complaint
    // still leads here.
    for (const std::string& figure : Split(entry.name, ','))
        place.figures.push_back({entry.line.source, 0, figure});
}

void ReadSound(Place& place, const Entry& entry) {
    entry.Allow({"at", "noon", "dusk", "night"});
    // The values read here are dropped, as the entry is kept whole.
    entry.Numbers("", 1);
    if (entry.Has("at"))
        entry.Point("at");
    place.sounds.push_back(entry);
}

void ReadGuest(Place& place, const Entry& entry) {
    entry.Allow({"facing"});
    entry.Point();
    place.guests.push_back(entry);
}

using Reader = void (*)(Place&, const Entry&);
// A kind in this table never gets as far as the spots or the things, so a new word here would hide
// the same word there.
const std::map<std::string, Reader> placeLines{
    {"model", [](Place& place, const Entry& entry) { place.model = entry.name; }},
    {"surface", [](Place& place, const Entry& entry) { place.surface = entry.name; }},
    {"scenery", [](Place& place, const Entry& entry) { place.scenery = entry.name; }},
    {"kit", [](Place& place, const Entry& entry) { place.kit = entry.name; }},
    {"height", [](Place& place, const Entry& entry) { place.height = entry.Numbers("", 1).front(); }},
    {"scene", ReadScene},
    {"roof", ReadRoof},
    {"house", ReadHouse},
    {"street", ReadStreet},
    {"figures", ReadFigures},
    {"sound", ReadSound},
    {"band", ReadSound},
    {"with", ReadGuest},
};

void ReadLineOf(Place& place, const Line& line) {
    const Entry entry(line, place.height);
    if (const auto known = placeLines.find(entry.kind); known != placeLines.end())
        return known->second(place, entry);
    if (place.spots.Read(line, place.height))
        return;
    if (!Recognise(ThingKinds(), entry.kind, line))
        line.Refuse("a place knows no '" + entry.kind + "'");
    entry.Point();
    // A thing without a name goes by its kind, so a second nameless one of that kind is refused.
    const std::string name = entry.name.empty() ? entry.kind : entry.name;
    if (!place.things.emplace(name, entry).second)
        line.Refuse("two things are called " + name);
    // Only a ladder gives its spot a facing, 0 when none is said. With "at" and "to", a nameless
    // ladder makes the spots "ladder" and "ladder end".
    const auto facing = entry.kind == "ladder" ? std::optional(entry.Number("facing", 0)) : std::nullopt;
    if (entry.Has("at")) // where one stands on it or before it
        place.spots.Add({name, entry.Point("at"), facing}, line);
    if (entry.Has("to"))
        place.spots.Add({name + " end", entry.Point("to")}, line);
}

// The houses are added unmoved, so they must be modelled in the coordinates of the place. A
// runtime error on the way is reported at the head of the place.
models::Model WholeOf(const Place& place, models::ModelLibrary& library) try {
    models::ModelReader reader(library);
    reader.Add(place.model, {}, glm::mat4(1));
    for (const auto& [name, roof] : place.roofs)
        if (!roof.house.empty())
            reader.Add(roof.house, {}, glm::mat4(1));
    return reader.Finish();
} catch (const std::runtime_error& fault) {
    place.head.Refuse(fault.what());
}

// Sight drops the faces outside its area, so the area must hold both ends of a look. Roof eyes and
// road corners are added because Area leaves them out; a straight line between two points of a box
// stays in it.
Bounds WithViews(const Place& place) {
    Bounds area = place.Area();
    for (const auto& [name, roof] : place.roofs)
        area.Add(roof.eye);
    for (const auto& [name, road] : place.spots.Roads())
        for (const glm::vec3 corner : road->way)
            area.Add(corner);
    return area;
}

Way AlongRow(const Spots::Row& row, std::size_t from, std::size_t to) {
    const std::size_t count = row.spots.size();
    // A round row is walked the shorter way, forward on a tie. With 8 spots, 6 to 1 is 3 steps
    // ahead and goes 6, 7, 0, 1; 1 to 6 would be 5 ahead and goes 1, 0, 7, 6. Going back adds
    // count - 1, as an unsigned index cannot drop below 0.
    const bool isForward = row.isRound ? (to + count - from) % count * 2 <= count : to > from;
    Way way{row.spots[from].at};
    while (from != to)
        way.push_back(row.spots[from = (from + (isForward ? 1 : count - 1)) % count].at);
    return way;
}

} // namespace

Place Place::Read(const std::string& name, const std::vector<Line>& lines, Faults& faults) {
    Place place;
    place.name = name;
    // A place without lines gets a made-up head, so that the faults below still have a source to
    // name.
    place.head = lines.empty() ? Line{"places/" + name + ".place:1", 0, ""} : lines.front();
    for (const Line& line : lines)
        faults.Attempt([&] { ReadLineOf(place, line); });
    if (place.model.empty() || place.scene.empty() || place.spots.All().empty())
        faults.Add(place.head.source + ": a place needs a model, a scene and a spot");
    return place;
}

/// The game knows night by the scene's name.
std::string Place::SceneAt(const std::string& hour) const {
    // Night gets its own name even where it is the usual hour: the scene "harbour" becomes
    // "harbour_Night".
    if (hour.empty() || (hour != "night" && !hours.empty() && hour == hours.front()))
        return scene;
    return scene + "_" + static_cast<char>(std::toupper(hour.front())) + hour.substr(1);
}

Bounds Place::Area() const {
    // The margin goes on all three axes: a lone spot at 10 0 5 gives a box from 2 -8 -3 to 18 8
    // 13.
    constexpr float margin = 8;
    Bounds area;
    for (const auto& [called, spot] : spots.All())
        area.Add(spot.at);
    for (const auto& [called, thing] : things)
        area.Add(thing.Point());
    for (const Bounds& street : streets)
        area.Add(street.low), area.Add(street.high);
    return {area.low - margin, area.high + margin};
}

Outlook::Outlook(const Place& place, models::ModelLibrary& library)
    : place_(library.Get(place.model), WithViews(place)) {
    if (!place.surface.empty())
        surface_.emplace(library.Get(place.surface), WithViews(place));
    for (const auto& [name, roof] : place.roofs)
        if (!roof.house.empty())
            houses_.emplace_back(roof.eye, Sight(library.Get(roof.house), WithViews(place)));
}

bool Outlook::IsFree(glm::vec3 from, glm::vec3 to) const {
    // Only the beginning of the look decides whether a house counts, so swapping the two ends can
    // change the answer.
    constexpr float near = 2;
    return place_.IsFree(from, to) && (!surface_ || surface_->IsFree(from, to)) &&
           std::ranges::all_of(houses_, [&](const auto& house) {
               return glm::distance(from, house.first) > near || house.second.IsFree(from, to);
           });
}

// The ground is built from the member `model`, which therefore has to stay declared before it.
Site::Site(const Place& place, models::ModelLibrary& library)
    : model(WholeOf(place, library)), ground(model, place.Area()), sight(place, library) {}

Spot Site::Settled(Spot spot) const {
    if (spot.aside > 0) {
        // The one who is accompanied is settled first, because a seat may move and get its facing
        // there, and Beside counts its turns from that. Setting `aside` to 0 ends the recursion.
        const int companion = std::exchange(spot.aside, 0);
        spot = Settled(spot);
        spot.kind = Spot::Kind::Open;
        spot.at = Beside(spot, companion);
        return spot;
    }
    // A facing from the file wins: such a seat stays exactly where it was written.
    if (spot.kind != Spot::Kind::Seat || spot.facing)
        return spot;
    const auto distance = [&](const models::Spot& own) { return glm::distance(own.where.position, spot.at); };
    const auto nearest = std::ranges::min_element(model.spots, {}, distance);
    // The check for the end comes first, as a model without spots has no nearest one to measure.
    if (nearest != model.spots.end() && distance(*nearest) <= 1) {
        spot.at = nearest->where.position;
        spot.facing = YawOf(nearest->where.rotation * glm::vec3(0, 0, 1));
    }
    return spot;
}

/// A step to his right, to his left, or wherever that leads over open ground.
glm::vec3 Site::Beside(const Spot& spot, int companion) const {
    constexpr float step = 0.95f, farthest = 3;
    const glm::vec3 from = spot.from.value_or(spot.at);
    // Tries rings at 0.95, 1.9 and 2.85 metres, six directions in each. Only places one can reach
    // count down `companion`, so when the right is blocked, the first companion stands to the left
    // and the second gets the next free place. When the places run out, he stays where he began.
    for (float metres = step; metres < farthest; metres += step)
        for (const float turn : {90.f, -90.f, 135.f, -135.f, 180.f, 0.f})
            if (const auto at = ground.Floor(from + metres * Ahead(spot.facing.value_or(0) + turn));
                at && ground.IsOpen(from, *at) && --companion == 0)
                return *at;
    return from;
}

std::optional<Way> Site::WayBetween(const Spot& from, const Spot& to, const Spots& spots) const {
    // One gets up from a bench to its front.
    const auto gateOf = [&](const Spot& spot) {
        const bool isSeat = spot.kind == Spot::Kind::Seat && spot.facing;
        const glm::vec3 gate = spot.from.value_or(isSeat ? spot.at + 0.25f * Ahead(*spot.facing) : spot.at);
        // From a vehicle one walks from the shore, or from the gate itself where Shore finds
        // nothing.
        return spot.vehicle.empty() ? gate : ground.Shore(gate).value_or(gate);
    };
    std::optional<Way> way = ground.Between(gateOf(from), gateOf(to));
    // The row must be among the spots handed in, since the result of FindRow is used unchecked.
    if (!way && !from.row.empty() && from.row == to.row)
        return AlongRow(*spots.FindRow(from.row), from.index, to.index);
    if (!way)
        return way;
    // With a `from`, the way found begins at the threshold, so the spot goes before it and the
    // threshold stays as a corner. Without one, the first point is merely replaced by the spot
    // below, which takes the gate before a bench out again.
    if (from.from)
        way->insert(way->begin(), from.at);
    if (to.from)
        way->push_back(to.at);
    way->front() = from.at;
    way->back() = to.at;
    return way;
}

} // namespace levels
