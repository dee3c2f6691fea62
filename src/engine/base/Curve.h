#pragma once

#include "engine/base/Fields.h"

/// An authored curve through keys, each with the slope at which it is entered and left. Before the first and
/// after the last key it rests at their values; without keys it is 0.
/// In content: `{"keys": [{"time": 0, "value": 0, "out": 1}, {"time": 1, "value": 1, "in": 1}]}`
class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        float in = 0;  ///< value per second, reached on the way into this key
        float out = 0; ///< value per second, taken on the way out
        const FieldList& Fields() const;
    };

    std::vector<Key> keys; ///< in order of time

    /// A straight line between two points.
    static Curve Straight(float fromTime, float fromValue, float toTime, float toValue);

    float At(float time) const;
    float Length() const { return keys.empty() ? 0 : keys.back().time; } ///< time of the last key
    const FieldList& Fields() const;
};
