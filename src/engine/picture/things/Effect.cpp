/*
 * Loads effects from packed JSON, once for each file, and derives from their parts bounds on how
 * long and how far particles fly.
 */
#include "engine/picture/things/Effect.h"

#include "engine/base/Json.h"
#include "engine/files/Resources.h"

#include <map>

namespace picture {

FIELDS(EffectPart, model, settings, burst, rate, delay, lifeLeast, lifeMost, speedLeast, speedMost, spread,
       area, gravity, drag, floor, sizeBegin, sizeEnd, sizeVaries, alphaBegin, alphaEnd, spin, steady,
       stretch, travels)
FIELDS(Effect, duration, loops, parts)

float Effect::LongestLife() const {
    float longest = 0;
    for (const EffectPart& part : parts)
        longest = std::max(longest, part.lifeMost);
    return longest;
}

float Effect::Reach() const {
    float reach = 0;
    for (const EffectPart& part : parts) {
        // Way under gravity alone, g·t²/2: gravity 10 and a life of 2 seconds give 20 metres. The
        // sign is dropped, as rising particles go just as far.
        const float fall = std::abs(part.gravity) * part.lifeMost * part.lifeMost / 2;
        reach = std::max(reach, part.speedMost * part.lifeMost + fall + glm::length(part.area) / 2 +
                                    std::max(part.sizeBegin, part.sizeEnd) * 2);
    }
    return reach;
}

const Effect* Effect::Find(const std::string& name) {
    // Nodes of a `std::map` stay where they are when others are added, so the pointers handed out
    // remain valid.
    static std::map<std::filesystem::path, Effect> known;
    const std::string resource = "effects/" + name;
    const std::filesystem::path file = Resources::Packed().FileOf(resource);
    if (const auto found = known.find(file); found != known.end())
        return &found->second;
    const std::optional<std::string> text = Resources::Packed().Read(resource);
    if (!text)
        return nullptr;
    // Filled before it is stored: when `ReadJson` throws, nothing is remembered and the next call
    // reads the file again.
    Effect effect;
    ReadJson(effect, *text, {resource + ".json", ""});
    return &known.emplace(file, std::move(effect)).first->second;
}

} // namespace picture
