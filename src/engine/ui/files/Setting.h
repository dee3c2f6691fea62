#pragma once

#include "engine/ui/drawing/Shapes.h"

#include <cmath>
#include <limits>
#include <string>

namespace ui {

/// What one word of a component file asks for.
enum class Key : std::uint8_t {
    // the place; the first eight in the order of their letters `lrcwtbmh`
    Left,
    Right,
    Centre,
    Width,
    Top,
    Bottom,
    Middle,
    Height,
    Fill,
    // texts
    Text,
    TextId,
    Size,
    Colour,
    Bold,
    Align,
    Wrap,
    Grow,
    Spacing,
    Outline,
    Markup,
    Most,
    // anything
    Picture,
    Fit,
    Pressed,
    Share,
    Shown,
    Alpha,
    Turn,
    Scale,
    Grey,
    Opaque,
    Clip,
    Untouched,
    RealTime,
    // components
    Row,
    Gap,
    Hug,
    Zoom,
    Main,
    Back,
    Switch,
    Turns,
    Page,
    // lists and bars
    Item,
    Columns,
    Sideways,
    Sample,
    Value,
    Full,
    Ring,
    Upwards
};

/// How something with a ratio of its own stands in its place.
enum class Fitting : char { Stretched, Inside, Covering };
/// Where it lies then, in the middle of `room`.
Rect Fitted(Fitting fit, glm::vec2 natural, glm::vec2 room);

struct Setting {
    Key key{};
    float number = 0;
    Colour colour{};
    std::string text{}; ///< a text, its id, a picture, or `controller=page`
};

constexpr float Unset = std::numeric_limits<float>::quiet_NaN();

/// One direction of a place. Near is left or top, far is right or bottom; all in points from that edge.
struct Span {
    float near = Unset, far = Unset, middle = Unset, length = Unset;

    struct Place {
        float start, length;
    };
    /// `natural` is the length of what stands there, used when the file gives none.
    Place In(float room, float natural) const;
};

struct Box {
    Span x, y;
    void Set(Key key, float number); ///< takes one letter and its number: `l32`
    static Box Whole() { return {{0, 0, Unset, Unset}, {0, 0, Unset, Unset}}; }
};

} // namespace ui
