#include "engine/sound/synth/Reverb.h"

#include "engine/sound/synth/voices/Units.h"

#include <map>
#include <stdexcept>

namespace sound {
namespace {

struct Room {
    std::vector<float> walls; ///< seconds until each echo
    float ring;               ///< seconds until -60 dB
    float size;
    float low, high; ///< frequencies that stay
};

const Room& FindRoom(const std::string& name) {
    static const std::map<std::string, Room> rooms = {
        {"square", {{.043f, .071f, .118f, .163f, .221f, .305f}, 2.1f, 1.7f, 45, 5500}},
        {"street", {{.017f, .029f, .047f, .068f}, 1.1f, 1.0f, 60, 3800}},
        {"chamber", {{.004f, .007f, .011f}, 0.35f, 0.4f, 120, 5000}},
        {"hall", {{.013f, .021f, .034f, .047f}, 1.5f, 0.9f, 220, 5200}},
    };
    const auto found = rooms.find(name);
    if (found == rooms.end())
        throw std::invalid_argument("'" + name + "' is not a known room");
    return found->second;
}

constexpr std::array<float, 16> PathSeconds = {.0211f, .0239f, .0263f, .0297f, .0331f, .0371f,
                                               .0411f, .0437f, .0479f, .0533f, .0571f, .0599f,
                                               .0641f, .0677f, .0701f, .0731f};

} // namespace

void Reverb::Delay::Write(float x) {
    line[at] = x;
    at = at + 1 == line.size() ? 0 : at + 1;
}

Reverb::Reverb(const std::string& name, float wet)
    : wet_(wet), ring_(FindRoom(name).ring), floor_(FindRoom(name).low), air_(FindRoom(name).high * 1.5f) {
    const Room& room = FindRoom(name);
    for (const float seconds : room.walls)
        walls_.emplace_back(seconds);
    damp_.assign(Paths, Smooth(room.high));
    for (std::size_t i = 0; i < Paths; ++i) {
        lines_.emplace_back(PathSeconds[i] * room.size);
        loss_[i] = Factor(-60 * PathSeconds[i] * room.size / room.ring) / 4;
    }
}

void Reverb::Sound(Frame& frame) {
    float in = 0.5f * (frame[0] + frame[1]);
    in -= floor_.Low(in);
    const Frame echo = Echo(in), late = Tail(in, echo);
    for (std::size_t side = 0; side < 2; ++side)
        frame[side] += wet_ * (air_.Low(echo[side], side) + 0.42f * late[side]);
}

Frame Reverb::Echo(float in) {
    Frame echo{};
    float level = 0.8f;
    for (std::size_t i = 0; i < walls_.size(); ++i, level *= 0.8f) {
        echo[i % 2] += level * walls_[i].Read();
        echo[1 - i % 2] += 0.4f * level * walls_[i].Read();
        walls_[i].Write(in);
    }
    return echo;
}

Frame Reverb::Tail(float in, const Frame& echo) {
    Frame late{};
    std::array<float, Paths> wave;
    for (std::size_t i = 0; i < Paths; ++i) {
        wave[i] = damp_[i].Low(lines_[i].Read());
        late[i % 2] += (i & 4) != 0 ? -wave[i] : wave[i];
    }
    for (std::size_t half = 1; half < Paths; half *= 2) // every path feeds all others
        for (std::size_t i = 0; i < Paths; ++i)
            if ((i & half) == 0) {
                const float a = wave[i];
                wave[i] += wave[i + half];
                wave[i + half] = a - wave[i + half];
            }
    for (std::size_t i = 0; i < Paths; ++i)
        lines_[i].Write(loss_[i] * wave[i] + 0.5f * in + 0.25f * echo[i % 2]);
    return late;
}

} // namespace sound
