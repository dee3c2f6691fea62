// Single layers: sources, envelope and filters.
#include "engine/sound/sound.h"

#include <algorithm>

namespace sound {
namespace {

struct Partial { float ratio, level, ring; };  // pitch, level, and share of the decay time
const std::map<std::string, std::vector<Partial>> bodies = {  // that are struck
    {"bar", {{1, 1, 1}, {2.756f, .6f, .5f}, {5.404f, .4f, .3f}, {8.933f, .25f, .15f}, {13.34f, .15f, .1f}}},
    {"wood", {{1, 1, 1}, {2.57f, .5f, .5f}, {4.13f, .35f, .3f}, {6.9f, .2f, .2f}}},
    {"vibe", {{1, 1, 1}, {3.98f, .25f, .3f}, {9.8f, .12f, .08f}}},
    {"glass", {{1, 1, 1}, {1.58f, .7f, .8f}, {2.41f, .7f, .7f}, {3.17f, .5f, .5f}, {4.53f, .5f, .4f}, {6.1f, .3f, .3f}}},
    {"bell", {{.5f, .4f, 1.3f}, {1, 1, 1}, {1.19f, .6f, .8f}, {1.5f, .3f, .6f}, {2, .7f, .5f}, {2.66f, .3f, .3f}}},
    {"skin", {{1, 1, 1}, {1.594f, .6f, .7f}, {2.136f, .45f, .5f}, {2.653f, .3f, .4f}, {3.5f, .2f, .3f}}},
};
constexpr std::array<std::array<float, 3>, 5> vowels = {  // the resonances of a mouth
    {{730, 1090, 2440}, {530, 1840, 2480}, {300, 2200, 2900}, {570, 840, 2410}, {320, 870, 2240}}};

struct Filter {  // state variable filter, stays stable while it moves
    float k = 1, a1 = 0, a2 = 0, a3 = 0, s1 = 0, s2 = 0, low = 0, band = 0, high = 0;
    void tune(float cutoff, float quality)
    {
        const float g = std::tan(tau / 2 * std::clamp(cutoff, 10.0f, 0.45f * rate) / rate);
        k = 1 / quality;
        a1 = 1 / (1 + g * (g + k)); a2 = g * a1; a3 = g * a2;
    }
    void feed(float x)
    {
        const float v = x - s2;
        band = a1 * s1 + a2 * v;
        low = s2 + a2 * s1 + a3 * v;
        high = x - k * band - low;
        s1 = 2 * band - s1; s2 = 2 * low - s2;
    }
};

// A string: the wave runs round and is a little duller each time.
void pluck(std::vector<float>& out, float pitch, float decay, float bright, Random& random)
{
    const float trip = rate / pitch, dull = 0.5f * (1 - bright), loss = std::pow(10.0f, -3 / (pitch * decay));
    const size_t whole = size_t(trip - dull - 0.3f);
    const float rest = trip - dull - float(whole), tuning = (1 - rest) / (1 + rest);
    std::vector<float> line(whole);
    float smooth = 0, mean = 0, last = 0, before = 0, after = 0;
    const size_t nail = size_t(float(whole) * (0.19f + 0.04f * random.next()));
    for (size_t i = 0; i < whole; ++i) {  // pulled aside at about a fifth of its length, with some noise
        smooth += (0.15f + 0.85f * bright) * ((i < nail ? 0.8f : -0.2f) + 0.25f * random.next() - smooth);
        mean += (line[i] = smooth) / float(whole);
    }
    for (size_t i = 0; i < out.size(); ++i) {
        float& x = line[i % whole];
        if (i < whole) x -= mean;
        out[i] = x;
        const float softer = loss * ((1 - dull) * x + dull * last);
        last = x;
        x = after = tuning * (softer - after) + before;  // all-pass: the fraction of a sample
        before = softer;
    }
}

void strike(std::vector<float>& out, const std::vector<Partial>& partials, float pitch, float decay, float bright)
{
    float level = 0.7f;
    for (const Partial& partial : partials) {
        const float turn = tau * pitch * partial.ratio / rate, loss = std::pow(10.0f, -3 / (decay * partial.ring * rate));
        if (turn > 2.8f) break;
        const float a = 2 * loss * std::cos(turn), b = loss * loss;
        float y1 = 0, y2 = -level * partial.level * std::sin(turn) / b;
        for (float& x : out) {
            const float y = a * y1 - b * y2;
            y2 = y1; y1 = y;
            x += y;
        }
        level *= 0.4f + 1.2f * bright;
    }
}

float saw(float phase, float step)  // without aliasing: the jump is rounded
{
    const float t = phase < step ? phase / step : phase > 1 - step ? (phase - 1) / step : 1;
    return 2 * phase - 1 - (phase < step ? t + t - t * t - 1 : phase > 1 - step ? t * t + t + t + 1 : 0);
}

struct State { float phase, step, noise, pink1, pink2, pink3, brown; std::array<Filter, 3> mouth; };
const std::map<std::string, float (*)(State&)> waves = {  // the next sample
    {"sine", [](State& s) { return std::sin(tau * s.phase); }},
    {"saw", [](State& s) { return saw(s.phase, s.step); }},
    {"square", [](State& s) { return saw(s.phase, s.step) - saw(s.phase < 0.5f ? s.phase + 0.5f : s.phase - 0.5f, s.step); }},
    {"voice", [](State& s) {
         for (Filter& part : s.mouth) part.feed(saw(s.phase, s.step));
         return s.mouth[0].band + 0.4f * (s.mouth[1].band + s.mouth[2].band);
     }},
    {"white", [](State& s) { return s.noise; }},
    {"pink", [](State& s) {  // -3 dB an octave
         s.pink1 = 0.99765f * s.pink1 + s.noise * 0.0990460f;
         s.pink2 = 0.96300f * s.pink2 + s.noise * 0.2965164f;
         s.pink3 = 0.57000f * s.pink3 + s.noise * 1.0526913f;
         return 0.4f * (s.pink1 + s.pink2 + s.pink3 + s.noise * 0.1848f);
     }},
    {"brown", [](State& s) { return 4 * (s.brown += 0.02f * s.noise - 0.003f * s.brown); }}};  // -6 dB an octave

}  // namespace

bool isSource(const std::string& word) { return word == "pluck" || waves.count(word) || bodies.count(word); }
bool isNoise(const std::string& source) { return source == "white" || source == "pink" || source == "brown"; }

float Curve::at(float time) const
{
    size_t i = 0;
    while (i + 1 < points.size() && points[i + 1].time <= time) ++i;
    const Point a = points[i], b = points[std::min(i + 1, points.size() - 1)];
    if (b.time <= a.time || time <= a.time) return a.value;
    const float share = (time - a.time) / (b.time - a.time);
    return a.value * b.value > 0 ? a.value * std::pow(b.value / a.value, share) : a.value + (b.value - a.value) * share;
}

// A held layer of a loop is calculated for two rounds, from noise that repeats and cycles that fit;
// the second round is kept. All filters have then settled, and the end leads into the beginning.
std::vector<float> play(const Layer& layer, const Note& note)
{
    const bool endless = note.loop && layer.held;
    const auto body = bodies.find(layer.source);
    const bool rings = body != bodies.end() || layer.source == "pluck", noisy = isNoise(layer.source);
    const auto wave = rings ? nullptr : waves.at(layer.source);
    const float full = layer.held ? note.seconds : layer.attack + layer.hold + (rings ? layer.decay : 0);
    const float fade = layer.held || rings ? layer.release : layer.decay;
    const float round = endless ? float(note.loop) / rate : 0;
    const auto fit = [&](float cycles) { return endless ? std::max(1.0f, std::round(cycles * round)) / round : cycles; };

    Random random(note.seed);
    const float pitch = note.pitch * (1 + layer.vary * random.next());
    std::vector<float> out(endless ? 2 * note.loop : size_t((full + fade) * rate));
    if (body != bodies.end()) strike(out, body->second, pitch * layer.pitch.at(0), layer.decay, layer.bright);
    else if (rings) pluck(out, pitch * layer.pitch.at(0), layer.decay, layer.bright, random);
    const auto& from = vowels[size_t((random.next() + 1) * 2.49f)];
    const auto& to = vowels[size_t((random.next() + 1) * 2.49f)];
    State state{};
    Filter low, high, band;
    float swell = 1;
    for (size_t i = 0; i < out.size(); ++i) {
        const float time = float(endless ? i % note.loop : i) / rate;
        if (endless && i % note.loop == 0) random = Random(note.seed);
        if (i % 16 == 0) {  // what moves
            if (!layer.pitch.points.empty()) state.step = fit(pitch * layer.pitch.at(time)) / rate;
            if (!layer.vibrato.empty()) state.step *= 1 + layer.vibrato[1] * std::sin(tau * fit(layer.vibrato[0]) * time);
            if (!layer.swell.empty()) {
                const float turn = fit(layer.swell[0]) * time + (layer.swell.size() > 2 ? layer.swell[2] : 0);
                swell = 1 - layer.swell[1] * (0.5f + 0.5f * std::cos(tau * turn));
            }
            if (!layer.high.points.empty()) high.tune(layer.high.at(time), 0.707f);
            if (!layer.low.points.empty()) low.tune(layer.low.at(time), 0.707f);
            if (!layer.band.points.empty()) band.tune(layer.band.at(time), layer.narrow);
            for (size_t f = 0; f < 3 && layer.source == "voice"; ++f)
                state.mouth[f].tune(from[f] + (to[f] - from[f]) * std::min(1.0f, time / full), 7);
        }
        state.phase += state.step;
        state.phase -= std::floor(state.phase);
        if (noisy) state.noise = random.next();
        float x = wave ? wave(state) : out[i];
        if (!layer.high.points.empty()) { high.feed(x); x = high.high; }
        if (!layer.low.points.empty()) { low.feed(x); x = low.low; }
        if (!layer.band.points.empty()) { band.feed(x); x = band.band * band.k; }
        if (!endless) {
            if (time < layer.attack) x *= time / layer.attack;
            if (time > full) x *= std::exp(-6.9f * (time - full) / fade);
            x *= std::min(1.0f, float(out.size() - i) / 96);
        }
        out[i] = layer.drive > 0 ? std::tanh(x * swell * factor(layer.drive)) : x * swell;
    }
    if (endless) out.erase(out.begin(), out.begin() + std::ptrdiff_t(note.loop));
    return out;
}

}  // namespace sound
