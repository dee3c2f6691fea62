/*
 * Parses the layer text line by line into a table of 32 bit masks, which LayersTouch looks up. The
 * table in use is replaced only once the whole text has been read.
 */
#include "engine/physics/LayerRules.h"

#include "engine/base/Json.h"
#include "engine/world/Layers.h"

#include <sstream>

namespace physics {

namespace {

using Rules = std::array<std::uint32_t, 32>; ///< a bit for each layer that one touches

Rules rules = [] {
    Rules all;
    all.fill(layers::All);
    return all;
}();

void ReadLine(const std::string& line, Rules& read, const ContentPlace& place) {
    // Without a '#', find answers npos and substr keeps the whole line.
    std::istringstream words(line.substr(0, line.find('#')));
    int layer = 0;
    std::string name;
    if ((words >> std::ws).eof())
        return;
    if (!(words >> layer >> name) || layer < 0 || layer > 31)
        throw ContentError(place, "", "expected the number of a layer, 0 to 31, and its name");
    if (const int other = layers::Find(name); other >= 0 && other != layer)
        throw ContentError(place, name, "is layer " + std::to_string(other) + " already");
    layers::SetName(layer, name);
    // The line's own layer has its name by now, so it may list itself.
    while (words >> name) {
        const int other = layers::Find(name);
        if (other < 0)
            throw ContentError(place, name, "there is no such layer above this line");
        // Set both ways, so the order of arguments to LayersTouch does not matter: 8 listing 11
        // sets bit 11 in row 8 and bit 8 in row 11.
        read[static_cast<std::size_t>(layer)] |= 1u << other;
        read[static_cast<std::size_t>(other)] |= 1u << layer;
    }
}

} // namespace

void ReadLayerRules(std::string_view text, const std::string& file) {
    Rules read{};
    std::istringstream lines{std::string(text)};
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number)
        ReadLine(line, read, {file, "line " + std::to_string(number)});
    rules = read;
}

bool LayersTouch(int first, int second) { return rules[static_cast<std::size_t>(first)] >> second & 1; }

} // namespace physics
