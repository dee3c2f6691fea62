/*
 * Keeps the named spots, rows and roads of a place and refuses names that clash. Read turns a line
 * into one of them, or returns false so that the caller can try other kinds. Spots of all sorts
 * end up in Add, rows by way of AddRow, so a member of a row can also be found by its own name.
 */
#include "levels/places/Spots.h"

namespace levels {

namespace {

Spot SpotOf(const Entry& entry, const std::string& name, glm::vec3 at) {
    Spot spot{name, at};
    if (entry.Has("sit"))
        spot.kind = Spot::Kind::Seat;
    if (entry.Has("facing"))
        spot.facing = entry.Number("facing", 0);
    // Comes after "facing" and so wins over it. In a row it is worked out from each spot's own
    // place, so seats around a table all turn to its middle.
    if (entry.Has("towards"))
        spot.facing = YawOf(entry.Point("towards") - at);
    if (entry.Has("from"))
        spot.from = entry.Point("from");
    if (entry.Has("beyond"))
        spot.beyond = entry.Point("beyond");
    return spot;
}

} // namespace

bool Spots::Read(const Line& line, float height) {
    const Entry entry(line, height);
    if (entry.kind == "spot") {
        entry.Allow({"sit", "facing", "towards", "from", "beyond"});
        Add(SpotOf(entry, entry.name, entry.Point()), line);
    } else if (entry.kind == "row") {
        ReadRow(entry);
    } else if (entry.kind == "door" || entry.kind == "exit") {
        ReadWayOut(entry);
    } else if (entry.kind == "road") {
        // Roads are shared and const, so copies of the spots point to the same ones.
        const auto road = std::make_shared<const Road>(Road::Read(line, height));
        if (!roads_.emplace(road->name, road).second)
            line.Refuse("two roads are called " + road->name);
    } else {
        return false;
    }
    return true;
}

void Spots::Add(const Spot& spot, const Line& line) {
    if (spot.name.empty() || rows_.contains(spot.name) || !spots_.emplace(spot.name, spot).second)
        line.Refuse("a spot needs a name of its own, and '" + spot.name + "' is none");
}

/// row bench 1 to 2  -9 8  9 8
void Spots::ReadRow(const Entry& entry) {
    entry.Allow({"to", "sit", "facing", "towards", "round"});
    Entry points = entry;
    // In the line above, the numbers after "to" are 2 -9 8 9 8: the 2 is the count, and the rest
    // are two points. A count below 1 is taken as 1.
    points.numbers = entry.Numbers("to", 3);
    const auto count = static_cast<std::size_t>(std::max(points.numbers.front(), 1.f));
    points.numbers.erase(points.numbers.begin());
    std::vector<Spot> spots;
    for (const glm::vec3 at : points.Points(count))
        spots.push_back(SpotOf(entry, "", at));
    AddRow(entry.name, std::move(spots), entry.line).isRound = entry.Has("round");
}

Spots::Row& Spots::AddRow(const std::string& name, std::vector<Spot> spots, const Line& line) {
    for (std::size_t i = 0; i < spots.size(); ++i) {
        // Names count from 1 but `index` from 0: "bench 1" has index 0.
        spots[i].name = name + " " + std::to_string(i + 1);
        spots[i].row = name;
        spots[i].index = i;
        Add(spots[i], line);
    }
    // Add refuses a spot named like a row; this is the same rule the other way round.
    if (spots_.contains(name))
        line.Refuse("there is a spot called '" + name + "' already");
    return rows_[name] = {std::move(spots)};
}

void Spots::AddAll(const std::string& name, std::vector<Spot> spots, const Line& line) {
    // A single spot keeps the bare name, without a number. The list must not be empty.
    if (spots.size() > 1)
        return void(AddRow(name, std::move(spots), line));
    spots.front().name = name;
    Add(spots.front(), line);
}

void Spots::ReadWayOut(const Entry& entry) {
    const bool isDoor = entry.kind == "door";
    const char* const beyond = isDoor ? "in" : "to";
    entry.Allow({beyond});
    const glm::vec3 gate = entry.Point(), behind = entry.Point(beyond);
    // Looks from behind towards the gate: with the gate at x 4 and the point behind at x 2, that
    // is 90 degrees.
    const float outwards = YawOf(gate - behind);
    // Makes two spots: a hidden one behind, with the gate as its `from`, so that ways lead through
    // the gate, and an open one at the gate itself, called "... door" or "... mouth".
    Add({entry.name, behind, outwards, isDoor ? Spot::Kind::Door : Spot::Kind::Exit, gate}, entry.line);
    Add({entry.name + (isDoor ? " door" : " mouth"), gate, outwards}, entry.line);
}

// The pointer leads into the map: adding spots leaves it valid, but it must not outlive these
// Spots.
const Spot* Spots::Find(const std::string& name) const {
    const auto found = spots_.find(name);
    return found == spots_.end() ? nullptr : &found->second;
}

const Spots::Row* Spots::FindRow(const std::string& name) const {
    const auto found = rows_.find(name);
    return found == rows_.end() ? nullptr : &found->second;
}

} // namespace levels
