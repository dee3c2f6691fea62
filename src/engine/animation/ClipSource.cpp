/*
 * Reads the lines of a written clip and works out the value of each channel at any share of it,
 * from 0 to 1. ReadLine gathers keys, events, a stride and a held thing; AddMirroredHalf can then
 * fill the second half from the first. ValueAt draws a smooth curve through the keys of a channel.
 * FootAt does the same for a foot, unless a stride is set: then the step is computed and the
 * foot's keys are not used.
 */
#include "engine/animation/ClipSource.h"

#include "engine/models/Expression.h"

#include <algorithm>
#include <cmath>
#include <sstream>

#include <glm/gtc/constants.hpp>

namespace animation {

namespace {

struct ChannelInfo {
    const char* name;
    glm::vec4 rest;
};

// Stands in the order of Channel, since ChannelOf turns the index into the enum. The vector is the
// value of a channel without keys.
const std::array<ChannelInfo, channelCount> channelInfo{{{"hips", {}},
                                                         {"pelvis", {}},
                                                         {"chest", {}},
                                                         {"head", {}},
                                                         {"footL", {-0.12f, 0, 0.03f, 0}},
                                                         {"footR", {0.13f, 0, -0.02f, 0}},
                                                         {"handL", {-0.25f, 0.85f, 0.06f, 0}},
                                                         {"handR", {0.25f, 0.85f, 0.06f, 0}},
                                                         {"elbowL", {-0.5f, -0.2f, -1, 0}},
                                                         {"elbowR", {0.5f, -0.2f, -1, 0}},
                                                         {"kneeL", {-0.18f, 0, 1, 0}},
                                                         {"kneeR", {0.18f, 0, 1, 0}}}};

const std::string gripNames[] = {"hand", "hands", "aimed"}; ///< In the order of Grip.

bool Turns(Channel channel) { return channel >= Channel::Pelvis && channel <= Channel::Head; }

Channel ChannelOf(const std::string& name) {
    const auto found = std::ranges::find(channelInfo, name, &ChannelInfo::name);
    if (found == channelInfo.end())
        throw models::ExpressionError("there is no bone '" + name + "'");
    return static_cast<Channel>(found - channelInfo.begin());
}

glm::vec4 Values(const std::string& word) {
    glm::vec4 all{0};
    std::istringstream parts(word);
    std::string part;
    int count = 0;
    for (; std::getline(parts, part, ','); ++count) {
        // Fewer than four values are fine, and the rest stay 0: '4,0' gives 4, 0, 0, 0.
        if (count == 4)
            throw models::ExpressionError("'" + word + "' has more than four values");
        all[count] = static_cast<float>(models::EvaluateNumber(part, {}));
    }
    return all;
}

/// Through all keys, smoothly, and never beyond them: a foot on the ground does not dip into it.
float Curve(const Key& before, const Key& from, const Key& to, const Key& after, int part, float at) {
    const auto slope = [part](const Key& a, const Key& b) {
        // Keys at the same time have slope 0, which avoids a division by zero where the end keys
        // repeat.
        return b.at > a.at ? (b.value[part] - a.value[part]) / (b.at - a.at) : 0;
    };
    const float s = slope(from, to), length = to.at - from.at;
    // Where the slopes differ in sign or one is 0, the curve runs flat through the key, so it
    // cannot overshoot. Otherwise the harmonic mean leans to the gentler slope: 1 and 3 give 1.5.
    const auto tangent = [](float a, float b) { return a * b <= 0 ? 0.f : 2 * a * b / (a + b); };
    const float m0 = tangent(slope(before, from), s), m1 = tangent(s, slope(to, after));
    const float t = length > 0 ? (at - from.at) / length : 0, t2 = t * t, t3 = t2 * t;
    return from.value[part] * (2 * t3 - 3 * t2 + 1) + to.value[part] * (3 * t2 - 2 * t3) +
           length * (m0 * (t3 - 2 * t2 + t) + m1 * (t3 - t2));
}

} // namespace

void ClipSource::ReadLine(const models::TextLine& line) {
    const auto& words = line.words;
    const auto number = [&](std::size_t i) {
        if (i >= words.size())
            throw models::ExpressionError("'" + words[i - 1] + "' needs a value");
        return static_cast<float>(models::EvaluateNumber(words[i], {}));
    };
    if (words[0] == "stride") {
        stride = number(1);
        // Names and values come in pairs, in any order, as in 'stride 1.4 ground 0.6 lift 0.1'.
        for (std::size_t i = 2; i < words.size(); i += 2) {
            float* const target = words[i] == "ground"  ? &grounded
                                  : words[i] == "lift"  ? &lift
                                  : words[i] == "apart" ? &apart
                                                        : nullptr;
            if (!target)
                throw models::ExpressionError("a stride has ground, lift and apart, no '" + words[i] + "'");
            *target = number(i + 1);
        }
    } else if (words[0] == "breaths") {
        breaths = number(1);
    } else if (words[0] == "event") {
        if (words.size() != 4)
            throw models::ExpressionError("write 'event share name number'");
        events.push_back({number(1), words[2], static_cast<int>(number(3))});
    } else if (words[0] == "holds") {
        ReadHeldThing(words);
    } else {
        const float at = number(0);
        if (at < 0 || at > 1)
            throw models::ExpressionError("a key stands at 0 to 1 of the clip");
        // The time and pairs of channel and value make an odd number of words. This check also
        // guarantees that words[i + 1] exists below.
        if (words.size() % 2 == 0)
            throw models::ExpressionError("write a key as '0.5 chest 4,0,0 head 0,20,0'");
        for (std::size_t i = 1; i < words.size(); i += 2) {
            const auto index = static_cast<std::size_t>(ChannelOf(words[i]));
            auto& channel = keys[index];
            // The first key a clip writes for a channel throws out those already there; further
            // ones are added. Channels it does not mention keep theirs.
            if (!own[index])
                channel.clear();
            own[index] = true;
            // Times must rise strictly, because ValueAt searches the keys in order; a repeated
            // time is refused as well.
            if (!channel.empty() && channel.back().at >= at)
                throw models::ExpressionError("the keys of '" + words[i] + "' are not in order");
            channel.push_back({at, Values(words[i + 1])});
        }
    }
}

void ClipSource::ReadHeldThing(const std::vector<std::string>& words) {
    // With fewer than three words the empty text matches no grip, so the check below also covers a
    // missing model.
    const std::string* const grip = std::ranges::find(gripNames, words.size() > 2 ? words[2] : "");
    if (grip == std::end(gripNames) || words.size() > 4)
        throw models::ExpressionError("write 'holds model hand|hands|aimed', and perhaps a setting");
    held = {words[1], words.size() == 4 ? words[3] : "", static_cast<Grip>(grip - gripNames)};
}

void ClipSource::AddMirroredHalf() {
    // A copy, since each side reads its twin's keys while new ones are being added.
    const auto first = keys;
    for (std::size_t i = 0; i < channelCount; ++i) {
        const auto channel = static_cast<Channel>(i);
        // From the left foot on, the channels stand in pairs that begin at an even index; those
        // before are their own twins.
        const std::size_t twin = channel < Channel::FootLeft ? i : i % 2 == 0 ? i + 1 : i - 1;
        for (Key key : first[twin]) {
            key.at += 0.5f;
            // Mirroring left and right flips a position in x, but a turn in y and z. A left foot
            // at x -0.12 and time 0.1 becomes a right foot at 0.12 and 0.6.
            key.value *= Turns(channel) ? glm::vec4(1, -1, -1, 1) : glm::vec4(-1, 1, 1, 1);
            // A key that would land at 1 or later is dropped, as time 1 is the loop's start again.
            // The keys stay in order if the given ones lie in the first half.
            if (key.at < 1)
                keys[i].push_back(key);
        }
    }
}

glm::vec4 ClipSource::ValueAt(Channel channel, float at) const {
    const auto& all = keys[static_cast<std::size_t>(channel)];
    if (all.empty())
        return channelInfo[static_cast<std::size_t>(channel)].rest;
    const auto count = static_cast<int>(all.size());
    const auto key = [&](int i) {
        if (!loops)
            return all[static_cast<std::size_t>(std::clamp(i, 0, count - 1))];
        Key turn = all[static_cast<std::size_t>((i + count) % count)];
        // Neighbours beyond the ends are borrowed from the round before or after, with their time
        // shifted by 1, so the curve closes without a kink.
        turn.at += i < 0 ? -1.f : i >= count ? 1.f : 0.f;
        return turn;
    };
    int next = 0;
    // Stops at the first key later than `at`. With keys at 0 and 0.5 and `at` 0.75, a loop runs
    // from 0.5 to the first key, now at 1; without a loop the last key's value holds.
    while (next < count && all[static_cast<std::size_t>(next)].at <= at)
        ++next;
    glm::vec4 result;
    for (int part = 0; part < 4; ++part)
        result[part] = Curve(key(next - 2), key(next - 1), key(next), key(next + 1), part, at);
    return result;
}

/// On the ground a foot moves back as fast as the body moves on, from heel to ball; in the air it swings
/// forwards.
glm::vec4 ClipSource::FootAt(bool left, float at) const {
    if (stride == 0)
        return ValueAt(left ? Channel::FootLeft : Channel::FootRight, at);
    // The right foot does the same half a round later. `reach` is how far the foot stands ahead on
    // landing and behind on leaving: stride 1.4 and ground 0.6 give 0.42.
    const float phase = left ? at : std::fmod(at + 0.5f, 1.f), reach = stride * grounded / 2;
    const float side = left ? -apart : apart;
    const auto smooth = [](float from, float to, float x) {
        const float t = std::clamp((x - from) / (to - from), 0.f, 1.f);
        return t * t * (3 - 2 * t);
    };
    const float heelOff = 30 + 18 * stride, toesUp = -20;
    if (phase < grounded) {
        const float u = phase / grounded;
        // From 0.42 to -0.42 within 0.6 of the round is a rate of 1.4, just the stride, so the
        // foot does not slide.
        return {side, 0, reach * (1 - 2 * u),
                toesUp * (1 - smooth(0, 0.2f, u)) + heelOff * smooth(0.55f, 1, u)};
    }
    const float u = (phase - grounded) / (1 - grounded), u2 = u * u, u3 = u2 * u;
    // The foot's speed on the ground, converted to the time scale of the swing. Used at both ends,
    // it lets the foot leave and land without a jerk.
    const float speed = -stride * (1 - grounded);
    const float forwards =
        -reach * (2 * u3 - 3 * u2 + 1) + reach * (3 * u2 - 2 * u3) + speed * (2 * u3 - 3 * u2 + u);
    // The power moves the highest point forward to about 0.42 of the swing. Height is 0 at both
    // ends, and the angle runs from the value at leaving to the one at landing, so both phases
    // join.
    return {side, lift * std::sin(glm::pi<float>() * std::pow(u, 0.8f)), forwards,
            glm::mix(heelOff, toesUp, smooth(0, 0.85f, u))};
}

} // namespace animation
