#include "engine/sound/synth/voices/Units.h"

#include <cctype>
#include <stdexcept>
#include <string_view>

namespace sound {

int NoteNumber(const std::string& name) {
    const std::size_t letter =
        name.empty() ? std::string::npos : std::string_view("c d ef g a b").find(name[0]);
    const bool isAltered = name.size() == 3 && (name[1] == '#' || name[1] == 'b');
    if (letter > 11 || name[0] == ' ' || name.size() != (isAltered ? 3 : 2) || !std::isdigit(name.back()))
        throw std::invalid_argument("'" + name + "' is not a note");
    const int half = !isAltered ? 0 : name[1] == '#' ? 1 : -1;
    return static_cast<int>(letter) + half + 12 * (name.back() - '0' + 1);
}

} // namespace sound
