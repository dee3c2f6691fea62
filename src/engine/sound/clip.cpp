// Whole clips: mixing, rooms, loudness, WAV files.
#include "engine/sound/sound.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>

namespace sound {
namespace {

struct Room { std::vector<float> walls; float ring, size, low, high; };  // echoes in s, -60 dB in s, frequencies that stay
const std::map<std::string, Room> rooms = {
    {"square", {{.043f, .071f, .118f, .163f, .221f, .305f}, 2.1f, 1.7f, 45, 5500}},
    {"street", {{.017f, .029f, .047f, .068f}, 1.1f, 1.0f, 60, 3800}},
    {"chamber", {{.004f, .007f, .011f}, 0.35f, 0.4f, 120, 5000}},
    {"hall", {{.013f, .021f, .034f, .047f}, 1.5f, 0.9f, 220, 5200}},
};

// Runs over a clip. In a loop the process first hears the end, so that its state fits the seam.
template <class Process>
void pass(Clip& clip, float memory, Process process)
{
    const auto count = std::ptrdiff_t(clip.frames.size());
    for (std::ptrdiff_t i = clip.loop ? -std::ptrdiff_t(memory * rate) : 0; i < count; ++i) {
        Frame& frame = clip.frames[size_t(i < 0 ? (i % count + count) % count : i)], kept = frame;
        process(frame);
        if (i < 0) frame = kept;
    }
}

struct Smooth {  // a soft low-pass
    float share;
    Frame state{};
    explicit Smooth(float cutoff) : share(1 - std::exp(-tau * cutoff / rate)) {}
    float low(float x, size_t side = 0) { return state[side] += share * (x - state[side]); }
};

struct Delay {
    std::vector<float> line;
    size_t at = 0;
    explicit Delay(float seconds) : line(size_t(seconds * rate) + 1) {}
    float read() const { return line[at]; }
    void write(float x) { line[at] = x; at = at + 1 == line.size() ? 0 : at + 1; }
};

void reverberate(Clip& clip, const Room& room, float wet)
{
    constexpr std::array<float, 16> paths = {.0211f, .0239f, .0263f, .0297f, .0331f, .0371f, .0411f, .0437f,
                                             .0479f, .0533f, .0571f, .0599f, .0641f, .0677f, .0701f, .0731f};
    std::vector<Delay> lines, walls(room.walls.begin(), room.walls.end());
    for (const float path : paths) lines.emplace_back(path * room.size);
    std::vector<Smooth> damp(paths.size(), Smooth(room.high));
    Smooth floor(room.low), air(room.high * 1.5f);
    std::array<float, paths.size()> wave{}, loss{};
    for (size_t i = 0; i < paths.size(); ++i) loss[i] = factor(-60 * paths[i] * room.size / room.ring) / 4;
    pass(clip, room.ring, [&](Frame& frame) {
        float in = 0.5f * (frame[0] + frame[1]), level = 0.8f;
        in -= floor.low(in);
        Frame echo{}, late{};
        for (size_t i = 0; i < walls.size(); ++i, level *= 0.8f) {
            echo[i % 2] += level * walls[i].read();
            echo[1 - i % 2] += 0.4f * level * walls[i].read();
            walls[i].write(in);
        }
        for (size_t i = 0; i < paths.size(); ++i) {
            wave[i] = damp[i].low(lines[i].read());
            late[i % 2] += i & 4 ? -wave[i] : wave[i];
        }
        for (size_t half = 1; half < paths.size(); half *= 2)  // every path feeds all others
            for (size_t i = 0; i < paths.size(); ++i)
                if (!(i & half)) { const float a = wave[i]; wave[i] += wave[i + half]; wave[i + half] = a - wave[i + half]; }
        for (size_t i = 0; i < paths.size(); ++i) lines[i].write(loss[i] * wave[i] + 0.5f * in + 0.25f * echo[i % 2]);
        for (size_t side = 0; side < 2; ++side) frame[side] += wet * (air.low(echo[side], side) + 0.42f * late[side]);
    });
}

float size(const Frame& frame) { return std::max(std::abs(frame[0]), std::abs(frame[1])); }

}  // namespace

void mix(Clip& clip, const std::vector<float>& samples, size_t start, float gain, float pan)
{
    if (!clip.loop) clip.frames.resize(std::max(clip.frames.size(), start + samples.size()));
    const float angle = tau / 8 * (1 + std::clamp(pan, -1.0f, 1.0f)), level = factor(gain + 3.01f);
    const float left = level * std::cos(angle), right = level * std::sin(angle);
    const size_t count = clip.frames.size();
    for (size_t i = 0, at = start % count; i < samples.size(); ++i, at = at + 1 == count ? 0 : at + 1) {
        clip.frames[at][0] += left * samples[i];
        clip.frames[at][1] += right * samples[i];
    }
}

float loudness(const Clip& clip)  // ITU-R BS.1770, filters for 48 kHz
{
    constexpr size_t hop = rate / 10;
    std::vector<double> tenths(std::max<size_t>(4, clip.frames.size() / hop + !clip.loop));
    for (size_t side = 0; side < (clip.stereo ? 2 : 1); ++side) {
        double a1 = 0, a2 = 0, b1 = 0, b2 = 0;
        for (size_t i = 0; i < clip.frames.size(); ++i) {
            const double a = clip.frames[i][side] + 1.69065929318241 * a1 - 0.73248077421585 * a2;
            const double head = 1.53512485958697 * a - 2.69169618940638 * a1 + 1.19839281085285 * a2;
            const double b = head + 1.99004745483398 * b1 - 0.99007225036621 * b2, ear = b - 2 * b1 + b2;
            a2 = a1; a1 = a; b2 = b1; b1 = b;
            if (i / hop < tenths.size()) tenths[i / hop] += ear * ear / hop;
        }
    }
    const auto units = [](double power) { return -0.691 + 10 * std::log10(power + 1e-12); };
    double gate = -70, mean = 0, most = 0;
    for (int round = 0; round < 2; ++round, gate = units(mean) - 10) {
        double sum = 0, count = 0;
        for (size_t i = 0; i + 4 <= tenths.size(); ++i) {
            const double block = (tenths[i] + tenths[i + 1] + tenths[i + 2] + tenths[i + 3]) / 4;
            most = std::max(most, block);
            if (units(block) > gate) { sum += block; ++count; }
        }
        mean = sum / std::max(1.0, count);
    }
    return float(units(clip.loop ? mean : most));
}

void finish(Clip& clip, const Sound& sound)
{
    float wet = sound.wet;
    if (sound.distance > 0) {  // air takes the heights, the room grows against the direct sound
        Smooth first(18000 / (1 + sound.distance / 25)), second = first;
        pass(clip, 0.05f, [&](Frame& f) { for (size_t s = 0; s < 2; ++s) f[s] = second.low(first.low(f[s], s), s); });
        wet += 6 * std::log2(1 + sound.distance / 60);
    }
    if (!sound.room.empty()) {
        const auto found = rooms.find(sound.room);
        if (found == rooms.end()) throw std::runtime_error("'" + sound.room + "' is not a known room");
        const Room& room = found->second;
        if (!clip.loop) clip.frames.resize(clip.frames.size() + size_t(room.ring * rate));
        reverberate(clip, room, factor(wet));
    }
    float peak = 1e-6f;
    for (const Frame& frame : clip.frames) peak = std::max(peak, size(frame));
    const float strength = sound.drive > 0 ? factor(sound.drive) / peak : 1;
    Smooth constant(12);
    pass(clip, 0.3f, [&](Frame& frame) {
        for (size_t side = 0; side < 2; ++side) {
            const float x = frame[side] * strength, y = sound.drive > 0 ? std::tanh(x) : x;
            frame[side] = y - constant.low(y, side);
        }
    });
    if (!clip.loop) {  // ends where nothing is left to hear
        while (clip.frames.size() > 1 && size(clip.frames.back()) < 0.0006f * std::min(1.0f, peak)) clip.frames.pop_back();
        const size_t end = clip.frames.size(), fade = end / 8 + 1;
        for (size_t i = 0; i < fade; ++i)
            for (float& x : clip.frames[end - 1 - i]) x *= float(i) / float(fade);
    }
    constexpr float knee = 0.6f, top = 0.88f;  // peaks bend from here, and stay below -1 dB
    for (int round = 0; round < 4 && sound.loudness < 0; ++round) {
        const float gain = factor(sound.loudness - loudness(clip));
        if (round > 0 && gain < 1.02f) break;
        for (Frame& frame : clip.frames)
            for (float& x : frame) {
                x *= gain;
                const float over = (std::abs(x) - knee) / (top - knee);
                if (over > 0) x = std::copysign(knee + (top - knee) * std::tanh(over), x);
            }
    }
}

void writeWav(const std::filesystem::path& file, const Clip& clip)
{
    const uint32_t sides = clip.stereo ? 2 : 1, bytes = uint32_t(clip.frames.size()) * sides * 2;
    std::string data = "RIFF";
    const auto put = [&](uint32_t value, int size) { for (; size--; value >>= 8) data += char(value & 255); };
    put(36 + bytes, 4); data += "WAVEfmt "; put(16, 4); put(1, 2); put(sides, 2);
    put(rate, 4); put(rate * sides * 2, 4); put(sides * 2, 2); put(16, 2); data += "data"; put(bytes, 4);
    for (const Frame& frame : clip.frames)
        for (size_t side = 0; side < sides; ++side) put(uint32_t(std::lround(frame[side] * 32767)), 2);
    if (!std::ofstream(file, std::ios::binary).write(data.data(), std::streamsize(data.size())))
        throw std::runtime_error("cannot write " + file.string());
}

}  // namespace sound
