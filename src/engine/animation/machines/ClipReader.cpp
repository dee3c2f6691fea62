/*
 * Builds one clip from its words, line by line. The constructor takes the header and perhaps a
 * copy of another clip, Read sorts each further line by its first word, and Finish completes the
 * clip and hands it over. Until Finish, events and keys both stand at shares of the clip's length.
 * own_ records which body channels this clip has keyed itself, which decides what replaces
 * inherited keys and what gets mirrored.
 */
#include "engine/animation/machines/ClipReader.h"

#include "engine/models/text/Expression.h"

#include <algorithm>
#include <sstream>
#include <utility>

namespace animation {

namespace {

using Words = std::vector<std::string>;
using Error = models::ExpressionError;

// IndexIn turns a position here into an index of clip_.body. From footL on, left and right
// alternate, which AddMirroredHalf relies on to find the other side.
const std::string channelNames[channelCount] = {"hips",  "pelvis", "chest",  "head",   "footL", "footR",
                                                "handL", "handR",  "elbowL", "elbowR", "kneeL", "kneeR"};
const std::string gripNames[] = {"hand", "hands", "aimed", "hanging", "left"}; ///< in the order of Grip
const std::string kindNames[] = {"place", "angles", "scale", "active"}; ///< in the order of PartKeys::Kind

std::size_t IndexIn(std::span<const std::string> names, const std::string& name, const std::string& what) {
    const auto found = std::ranges::find(names, name);
    if (found == names.end())
        throw Error("there is no " + what + " '" + name + "'");
    return static_cast<std::size_t>(found - names.begin());
}

float Number(const Words& words, std::size_t i) {
    if (i >= words.size())
        throw Error("'" + words[i - 1] + "' needs a value");
    return static_cast<float>(models::EvaluateNumber(words[i], {}));
}

glm::vec4 Values(const std::string& word) {
    glm::vec4 all{0};
    std::istringstream parts(word);
    std::string part;
    int count = 0;
    // Values left out stay 0, so `4` reads as 4,0,0,0; a fifth one throws.
    for (; std::getline(parts, part, ','); ++count) {
        if (count == 4)
            throw Error("'" + word + "' has more than four values");
        all[count] = static_cast<float>(models::EvaluateNumber(part, {}));
    }
    return all;
}

} // namespace

ClipReader::ClipReader(const Words& header, const Clip* like) : clip_(like ? *like : Clip{}) {
    // Events are not inherited. Those of a finished clip are already in seconds, and Finish would
    // multiply them by the length again.
    clip_.events.clear();
    clip_.name = header[1];
    clip_.length = Number(header, 2);
    // Written as a negated range so that NaN is refused too.
    if (!(clip_.length >= 0.1f && clip_.length <= 60))
        throw Error("a clip lasts 0.1 to 60 seconds");
    clip_.loops = std::ranges::count(header, "loop") > 0;
    clip_.together = std::ranges::count(header, "together") > 0;
    mirrors_ = std::ranges::count(header, "mirror") > 0;
}

void ClipReader::Read(const Words& words) {
    const std::string& word = words[0];
    if (word == "stride") {
        ReadStride(words);
    } else if (word == "breaths") {
        clip_.breaths = Number(words, 1);
    } else if (word == "speed") {
        clip_.speed = Number(words, 1);
    } else if (word == "event") {
        if (words.size() != 4)
            throw Error("write 'event share name number'");
        clip_.events.push_back({Number(words, 1), words[2], static_cast<int>(Number(words, 3))});
    } else if (word == "holds" || word == "grip") {
        ReadGrip(words);
    } else {
        ReadKeys(words);
    }
}

void ClipReader::ReadStride(const Words& words) {
    clip_.stride = Number(words, 1);
    // Pairs of a name and its number follow the stride; Number throws if the last name has none.
    for (std::size_t i = 2; i < words.size(); i += 2) {
        float* const target = words[i] == "ground"  ? &clip_.grounded
                              : words[i] == "lift"  ? &clip_.lift
                              : words[i] == "apart" ? &clip_.apart
                                                    : nullptr;
        if (!target)
            throw Error("a stride has ground, lift and apart, no '" + words[i] + "'");
        *target = Number(words, i + 1);
    }
}

void ClipReader::ReadGrip(const Words& words) {
    const bool hasModel = words[0] == "holds";
    const std::size_t grip = hasModel ? 2 : 1;
    // `grip` takes exactly two words, `holds` three or four. Four words therefore mean that a
    // setting was given.
    if (words.size() <= grip || words.size() > grip + 1 + hasModel)
        throw Error("write 'holds model hand|left|hands|aimed|hanging', perhaps with a setting, or 'grip "
                    "hand|left|hands|aimed|hanging'");
    clip_.held = {hasModel ? words[1] : "", words.size() == 4 ? words[3] : "",
                  static_cast<Grip>(IndexIn(gripNames, words[grip], "grip"))};
}

void ClipReader::ReadKeys(const Words& words) {
    const float at = Number(words, 0);
    if (!(at >= 0 && at <= 1))
        throw Error("a key stands at 0 to 1 of the clip");
    // One position plus pairs makes an odd count; an even one means that a channel lacks its
    // values.
    if (words.size() % 2 == 0)
        throw Error("write a key as '0.5 chest 4,0,0 head 0,20,0'");
    for (std::size_t i = 1; i < words.size(); i += 2) {
        Keys& keys = KeysOf(words[i]);
        // Positions must rise strictly within a channel, so a repeated one is refused as well.
        if (!keys.empty() && keys.back().at >= at)
            throw Error("the keys of '" + words[i] + "' are not in order");
        keys.push_back({at, Values(words[i + 1])});
    }
}

/// `head`, or a child and what of it moves: `Box/Lid.angles`.
Keys& ClipReader::KeysOf(const std::string& word) {
    // The last dot splits the word, so the name of a part may itself contain dots.
    const std::size_t dot = word.rfind('.');
    if (dot == std::string::npos) {
        const std::size_t index = IndexIn(channelNames, word, "bone");
        // The first key of a channel throws away what came from the `like` clip; later ones add to
        // it. Channels that are not named keep their inherited keys.
        if (!std::exchange(own_[index], true))
            clip_.body[index].clear();
        return clip_.body[index];
    }
    const std::string part = word.substr(0, dot);
    const auto kind = static_cast<PartKeys::Kind>(
        IndexIn(kindNames, word.substr(dot + 1), "place, angles, scale or active called"));
    const auto found = std::ranges::find_if(
        clip_.parts, [&](const PartKeys& keys) { return keys.part == part && keys.kind == kind; });
    // The reference may dangle once another part is added, so use it before the next call.
    return found != clip_.parts.end() ? found->keys : clip_.parts.emplace_back(PartKeys{part, kind, {}}).keys;
}

void ClipReader::AddMirroredHalf() {
    // A copy, because the loop appends to clip_.body and would otherwise mirror keys that it has
    // just made.
    const auto first = clip_.body;
    for (std::size_t i = 0; i < channelCount; ++i) {
        const auto channel = static_cast<Channel>(i);
        // Channels before the feet are their own twins; after that, footL at 4 pairs with footR at
        // 5, and so on.
        const std::size_t twin = channel < Channel::FootLeft ? i : i % 2 == 0 ? i + 1 : i - 1;
        const bool turns = channel >= Channel::Pelvis && channel <= Channel::Head;
        if (!own_[twin])
            continue;
        if (!own_[i])
            clip_.body[i].clear();
        // A footL key at 0.1 with x 0.2 becomes a footR key at 0.6 with x -0.2, while for turns y
        // and z change sign. Keys from 0.5 on would land at 1 or later and are dropped. Mirrored
        // keys go at the end, so a channel's own keys must stop before the first of them.
        for (Key key : first[twin]) {
            key.at += 0.5f;
            key.value *= turns ? glm::vec4(1, -1, -1, 1) : glm::vec4(-1, 1, 1, 1);
            if (key.at < 1)
                clip_.body[i].push_back(key);
        }
    }
}

Clip ClipReader::Finish() {
    if (mirrors_)
        AddMirroredHalf();
    // A stride overrides a `speed` line: 1.4 in a clip of 0.7 seconds gives 2.
    if (clip_.stride > 0)
        clip_.speed = clip_.stride / clip_.length;
    // Shares become seconds here: 0.5 of a clip of 1.2 seconds is 0.6. The sort is stable, so
    // events at the same moment keep the order of their lines.
    for (ClipEvent& event : clip_.events)
        event.seconds *= clip_.length;
    std::ranges::stable_sort(clip_.events, {}, &ClipEvent::seconds);
    // Moves the clip out, so the reader is spent afterwards.
    return std::move(clip_);
}

} // namespace animation
