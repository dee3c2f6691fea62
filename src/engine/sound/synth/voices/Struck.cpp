#include "engine/sound/synth/voices/Struck.h"

#include "engine/sound/Clip.h"
#include "engine/sound/synth/voices/Units.h"

#include <map>

namespace sound {
namespace {

struct Partial {
    float ratio, level, ring; ///< pitch, level, and share of the decay time
};

const std::map<std::string, std::vector<Partial>> Bodies = {
    {"bar", {{1, 1, 1}, {2.756f, .6f, .5f}, {5.404f, .4f, .3f}, {8.933f, .25f, .15f}, {13.34f, .15f, .1f}}},
    {"wood", {{1, 1, 1}, {2.57f, .5f, .5f}, {4.13f, .35f, .3f}, {6.9f, .2f, .2f}}},
    {"vibe", {{1, 1, 1}, {3.98f, .25f, .3f}, {9.8f, .12f, .08f}}},
    {"glass",
     {{1, 1, 1},
      {1.58f, .7f, .8f},
      {2.41f, .7f, .7f},
      {3.17f, .5f, .5f},
      {4.53f, .5f, .4f},
      {6.1f, .3f, .3f}}},
    {"bell",
     {{.5f, .4f, 1.3f}, {1, 1, 1}, {1.19f, .6f, .8f}, {1.5f, .3f, .6f}, {2, .7f, .5f}, {2.66f, .3f, .3f}}},
    {"skin", {{1, 1, 1}, {1.594f, .6f, .7f}, {2.136f, .45f, .5f}, {2.653f, .3f, .4f}, {3.5f, .2f, .3f}}},
};

/// Pulled aside at about a fifth of its length, with some noise.
std::vector<float> PulledString(std::size_t length, float bright, Random& random) {
    std::vector<float> line(length);
    const auto nail = static_cast<std::size_t>(static_cast<float>(length) * random.Range(0.15f, 0.23f));
    float smooth = 0, mean = 0;
    for (std::size_t i = 0; i < length; ++i) {
        const float pulled = (i < nail ? 0.8f : -0.2f) + random.Range(-0.25f, 0.25f);
        smooth += (0.15f + 0.85f * bright) * (pulled - smooth);
        line[i] = smooth;
        mean += smooth / static_cast<float>(length);
    }
    for (float& x : line)
        x -= mean;
    return line;
}

/// The wave runs round the string and is a little duller each time.
void Pluck(std::vector<float>& samples, const Ring& ring, Random& random) {
    const float trip = Rate / ring.pitch, dull = 0.5f * (1 - ring.bright);
    const float loss = std::pow(10.0f, -3 / (ring.pitch * ring.decay));
    const auto whole = static_cast<std::size_t>(trip - dull - 0.3f);
    const float rest = trip - dull - static_cast<float>(whole), tuning = (1 - rest) / (1 + rest);
    std::vector<float> line = PulledString(whole, ring.bright, random);
    float last = 0, before = 0, after = 0;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        float& x = line[i % whole];
        samples[i] = x;
        const float softer = loss * ((1 - dull) * x + dull * last);
        last = x;
        x = after = tuning * (softer - after) + before; // an all-pass: the fraction of a sample
        before = softer;
    }
}

} // namespace

bool IsStruck(const std::string& source) { return source == "pluck" || Bodies.contains(source); }

void Strike(std::vector<float>& samples, const std::string& source, const Ring& ring, Random& random) {
    if (source == "pluck")
        return Pluck(samples, ring, random);
    float level = 0.7f;
    for (const Partial& partial : Bodies.at(source)) {
        const float turn = Tau * ring.pitch * partial.ratio / Rate;
        if (turn > 2.8f)
            break;
        const float loss = std::pow(10.0f, -3 / (ring.decay * partial.ring * Rate));
        const float a = 2 * loss * std::cos(turn), b = loss * loss;
        float y1 = 0, y2 = -level * partial.level * std::sin(turn) / b;
        for (float& x : samples) {
            const float y = a * y1 - b * y2;
            y2 = y1;
            y1 = y;
            x += y;
        }
        level *= 0.4f + 1.2f * ring.bright;
    }
}

} // namespace sound
