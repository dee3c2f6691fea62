#include "engine/ui/files/Setting.h"

#include <array>

namespace ui {

Rect Fitted(Fitting fit, glm::vec2 natural, glm::vec2 room) {
    if (fit == Fitting::Stretched || natural.x <= 0 || natural.y <= 0)
        return {{0, 0}, room};
    const glm::vec2 ratio = room / natural;
    const glm::vec2 size =
        natural * (fit == Fitting::Inside ? std::min(ratio.x, ratio.y) : std::max(ratio.x, ratio.y));
    return {(room - size) / 2.f, size};
}

Span::Place Span::In(float room, float natural) const {
    if (!std::isnan(near) && !std::isnan(far))
        return {near, room - near - far};
    const float own = std::isnan(length) ? natural : length;
    if (!std::isnan(far))
        return {room - far - own, own};
    if (!std::isnan(middle))
        return {(room - own) / 2 + middle, own};
    return {std::isnan(near) ? 0 : near, own};
}

void Box::Set(Key key, float number) {
    constexpr std::array parts{&Span::near, &Span::far, &Span::middle, &Span::length}; // in the order of Key
    Span& span = key < Key::Top ? x : y; // g++ 12 writes into a copy when this stands before the `.*`
    span.*parts[static_cast<std::size_t>(key) % 4] = number;
}

} // namespace ui
