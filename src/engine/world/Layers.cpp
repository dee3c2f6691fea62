#include "engine/world/Layers.h"

#include <array>
#include <stdexcept>
#include <string>

namespace layers {

static std::array<std::string, 32>& Names() {
    static std::array<std::string, 32> names{"Default"};
    return names;
}

void SetName(int layer, std::string_view name) { Names().at(static_cast<std::size_t>(layer)) = name; }

std::string_view NameOf(int layer) {
    return layer >= 0 && layer < 32 ? Names()[static_cast<std::size_t>(layer)] : std::string_view();
}

int Find(std::string_view name) {
    for (int layer = 0; layer < 32 && !name.empty(); ++layer)
        if (NameOf(layer) == name)
            return layer;
    return -1;
}

std::uint32_t Mask(std::initializer_list<std::string_view> names) {
    std::uint32_t mask = 0;
    for (const std::string_view name : names) {
        const int layer = Find(name);
        if (layer < 0)
            throw std::invalid_argument("there is no layer \"" + std::string(name) + '"');
        mask |= 1u << layer;
    }
    return mask;
}

} // namespace layers
