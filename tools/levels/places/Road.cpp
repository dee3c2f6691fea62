/*
 * Reads a road from its line and finds points on it by their metres from its beginning. Read
 * collects the corners, closes a round road, measures it, sets the marks and only then smooths it,
 * because Smooth finds the marks again by their old metres. Afterwards `way` and `metres` run side
 * by side, and At, Along and Between rely on that.
 */
#include "levels/places/Road.h"

#include "engine/base/Numbers.h"

#include <glm/glm.hpp>

namespace levels {

namespace {

bool TakeEnd(std::string& text, const std::string& word) {
    const bool ends = text.ends_with(" " + word);
    if (ends)
        text.erase(text.size() - word.size() - 1);
    return ends;
}

/// From b to c, coming from a and going on to d.
glm::vec3 Curve(glm::vec3 a, glm::vec3 b, glm::vec3 c, glm::vec3 d, float part) {
    // A Catmull-Rom curve: part 0 gives b and part 1 gives c, so it runs through the corners
    // themselves.
    return 0.5f *
           (2.f * b +
            part * (c - a + part * (2.f * a - 5.f * b + 4.f * c - d + part * (3.f * b - a - 3.f * c + d))));
}

} // namespace

Road Road::Read(const Line& line, float height) {
    const std::size_t colon = line.text.find(':');
    if (colon == std::string::npos)
        line.Refuse("write 'road quay road: west end -60 12, customs -10 12, east end 60 12'");
    Road road;
    road.line = line;
    road.name = Split(line.text, ':').front().substr(std::string_view("road ").size());
    // The words are taken from the end, so "round" stands before "smooth": "quay road round
    // smooth" loses first "smooth", then "round".
    const bool isSmooth = TakeEnd(road.name, "smooth");
    road.isRound = TakeEnd(road.name, "round");
    std::map<std::string, std::size_t> corners;
    for (const std::string& said : Split(line.text.substr(colon + 1), ',')) {
        const Entry point({line.source, 0, "point " + said}, height);
        if (!point.name.empty() && !corners.emplace(point.name, road.way.size()).second)
            line.Refuse("two points of the " + road.name + " are called " + point.name);
        road.way.push_back(point.Point());
    }
    // Checked before a round road is closed, or its repeated first point would count as the
    // second.
    if (road.way.size() < 2)
        line.Refuse("a road needs two points at least");
    if (road.isRound)
        road.way.push_back(road.way.front());
    road.Measure();
    // In the example above, the corners lie at 0, 50 and 120 metres, so customs is marked at 50.
    for (const auto& [name, corner] : corners)
        road.marks[name] = road.metres[corner];
    if (isSmooth)
        road.Smooth();
    return road;
}

void Road::Measure() {
    metres = {0};
    for (std::size_t i = 1; i < way.size(); ++i)
        metres.push_back(metres.back() + glm::distance(way[i - 1], way[i]));
}

/// A curve through all points, in steps of about two metres.
void Road::Smooth() {
    constexpr float step = 2;
    const Way corners = way;
    const std::vector<float> old = metres;
    const auto last = static_cast<int>(corners.size()) - 1;
    const auto corner = [&](int i) {
        // The last corner of a round road repeats the first, so indices wrap at `last`: -1 is the
        // corner before the closing one. An open road repeats its ends instead.
        return corners[static_cast<std::size_t>(isRound ? (i + last) % last : std::clamp(i, 0, last))];
    };
    std::map<float, std::size_t> places; // where the old corners are now
    way.clear();
    for (int i = 0; i < last; ++i) {
        places[old[static_cast<std::size_t>(i)]] = way.size();
        const float count =
            std::ceil(glm::distance(corner(i), corners[static_cast<std::size_t>(i) + 1]) / step);
        // A stretch of 5 metres gets 3 points, at 0, 1/3 and 2/3; its end is the first point of
        // the next stretch.
        for (float part = 0; part < count; ++part)
            way.push_back(Curve(corner(i - 1), corner(i), corner(i + 1), corner(i + 2), part / count));
    }
    places[old.back()] = way.size();
    way.push_back(corners.back());
    Measure();
    // The marks are exact copies of old corner metres, so they can be looked up as keys although
    // they are floats.
    for (auto& [name, place] : marks)
        place = metres[places.at(place)];
}

glm::vec3 Road::At(float place) const {
    // On a round road of 100 metres, -5 becomes 95.
    if (isRound)
        place -= std::floor(place / Length()) * Length();
    const auto next = std::ranges::upper_bound(metres, place);
    // Keeping i between 1 and the last corner carries the outer stretches on in a straight line:
    // with corners at 0, 50 and 120, place 130 lies 10 metres behind the end.
    const auto i = static_cast<std::size_t>(
        std::clamp<std::ptrdiff_t>(next - metres.begin(), 1, std::ssize(metres) - 1));
    return glm::mix(way[i - 1], way[i], (place - metres[i - 1]) / (metres[i] - metres[i - 1]));
}

glm::vec3 Road::Along(float place) const { return glm::normalize(At(place + 0.05f) - At(place - 0.05f)); }

Way Road::Between(float from, float to) const {
    constexpr float apart = 0.3f;
    Way part{At(from)};
    // `round` is where the current lap begins. From 90 to 130 on 100 metres, the first pass takes
    // corners after 90.3 and the second those before 129.7. The seam belongs to both laps, and the
    // distance to the last point keeps it from being added twice.
    for (float round = isRound ? std::floor(from / Length()) * Length() : 0; round < to; round += Length()) {
        for (std::size_t i = 0; i < way.size(); ++i)
            if (const float place = round + metres[i];
                place > from + apart && place < to - apart && glm::distance(part.back(), way[i]) > apart)
                part.push_back(way[i]);
        if (!isRound)
            break;
    }
    part.push_back(At(to));
    return part;
}

} // namespace levels
