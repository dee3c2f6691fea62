#pragma once

#include "engine/base/Fields.h"

#include <glm/glm.hpp>

namespace picture {

/// How one kind of particle flies. Each is a small model; its way follows from the time alone, so nothing has
/// to be worked out while nobody looks.
struct EffectPart {
    std::string model = "effects/puff", settings;
    int burst = 0;   ///< this many at once
    float rate = 0;  ///< and this many per second, as long as the effect lasts
    float delay = 0; ///< seconds before the first
    float lifeLeast = 0.5f, lifeMost = 1;
    float speedLeast = 0, speedMost = 0; ///< metres per second
    float spread = 180;  ///< degrees around the object's +z: 0 flies straight on, 180 everywhere
    glm::vec3 area{0};   ///< they start somewhere in this box around the object, turned with it
    float gravity = 0;   ///< metres per second and second downwards; below 0 they rise
    float drag = 0;      ///< per second: how fast they lose their speed
    float floor = -1000; ///< metres against the object: nothing falls deeper
    float sizeBegin = 1, sizeEnd = 1, sizeVaries = 0; ///< the last one is a share, up and down
    float alphaBegin = 1, alphaEnd = 1;
    float spin = 0;       ///< degrees per second, up to this
    bool steady = false;  ///< stands like the object; the others turn at random
    float stretch = 0;    ///< points along its way, and is longer by this share for each metre per second
    bool travels = false; ///< moves with the object instead of staying behind

    const FieldList& Fields() const;
};

/// One file of `content/effects`.
struct Effect {
    float duration = 1; ///< seconds in which it sends out particles
    bool loops = false; ///< and begins again
    std::vector<EffectPart> parts;

    const FieldList& Fields() const;
    float LongestLife() const;
    float Reach() const; ///< metres: no particle flies farther from where it set out

    /// Null when there is none of that name. Throws ContentError when the file is broken.
    static const Effect* Find(const std::string& name);
};

} // namespace picture
