/*
 * Reads layers from a text file, numbers them by their order from 0, and notes in bit masks which
 * of them meet.
 */
#include "engine/physics/Layers.h"

#include "engine/models/TextFile.h"

namespace physics {

Layers Layers::Read(const std::string& folder, const std::string& file) {
    Layers layers;
    for (const models::TextLine& line : models::ReadLines(folder, file)) {
        const auto number = static_cast<int>(layers.numbers.size());
        // The masks have 32 bits, so numbers end at 31. The name goes in before the rest of the
        // line is read, so a layer may list itself.
        if (number == 32 || !layers.numbers.emplace(line.words[0], number).second)
            throw models::FormatError(line.source + ": a layer is named once, and there are 32 at most");
        for (std::size_t i = 1; i < line.words.size(); ++i) {
            const auto other = layers.numbers.find(line.words[i]);
            if (other == layers.numbers.end())
                throw models::FormatError(line.source + ": there is no layer '" + line.words[i] +
                                          "' above this line");
            // Both rows are marked: if layer 2 lists layer 0, row 2 gets bit 0 and row 0 gets bit
            // 2.
            layers.meets[static_cast<std::size_t>(number)] |= 1u << other->second;
            layers.meets[static_cast<std::size_t>(other->second)] |= 1u << number;
        }
    }
    return layers;
}

// Throws for an unknown name and adds nothing.
int Layers::operator[](const std::string& name) const {
    const auto found = numbers.find(name);
    if (found == numbers.end())
        throw std::invalid_argument("there is no layer '" + name + "'");
    return found->second;
}

} // namespace physics
