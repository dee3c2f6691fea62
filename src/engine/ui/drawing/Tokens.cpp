#include "engine/ui/drawing/Tokens.h"

#include "engine/base/Json.h"

#include <nlohmann/json.hpp>

#include <charconv>
#include <cmath>
#include <sstream>

namespace ui {

namespace {

std::optional<Colour> FromHex(std::string_view hex, float alpha = 1) {
    std::uint32_t value = 0;
    const auto [end, error] = std::from_chars(hex.data() + 1, hex.data() + hex.size(), value, 16);
    if (hex.size() != 7 || error != std::errc() || end != hex.data() + hex.size())
        return {};
    return Colour{static_cast<std::uint8_t>(value >> 16), static_cast<std::uint8_t>(value >> 8),
                  static_cast<std::uint8_t>(value), static_cast<std::uint8_t>(std::lround(alpha * 255))};
}

std::uint8_t Mix(std::uint8_t from, std::uint8_t to, float percent) {
    return static_cast<std::uint8_t>(
        std::lround(static_cast<float>(from) + static_cast<float>(to - from) * percent / 100));
}

} // namespace

Tokens::Tokens(std::string_view json) {
    const auto tokens = ParseJson(json, {"ui/tokens.json", ""});
    const auto colour = [](const nlohmann::json& hex, float alpha = 1) {
        const auto read = FromHex(hex.get<std::string>(), alpha);
        if (!read)
            throw ContentError({"ui/tokens.json", ""}, "colour", hex.get<std::string>() + " is no colour");
        return *read;
    };
    for (const auto& [name, hex] : tokens["colour"].items())
        colours_[name] = colour(hex);
    for (const auto& [name, tone] : tokens["role"].items())
        colours_.try_emplace(name, Tone(tone.get<std::string>()).value_or(Colour{}));
    for (const auto& [name, value] : tokens["scrim"].items())
        colours_["scrim-" + name] = colour(value[0], value[1]);
    for (const char* light : {"lit", "shade"})
        colours_[light] = colour(tokens["light"][light][0]);
    colours_["shadow"] = colour(tokens["shadow"]["colour"]);
    for (const auto& [name, value] : tokens["seconds"].items())
        seconds_[name] = value;
    for (const auto& [name, value] : tokens["text"].items())
        if (value.is_number() && value > 8)
            textSizes_[name] = value;
    for (const auto& name : tokens["glyphIcons"])
        glyphIcons_.insert(name.get<std::string>());
    lineHeight = tokens["text"]["lineHeight"];
    shrinkTo = tokens["text"]["shrinkTo"];
    leastSize = tokens["text"]["least"];
}

std::optional<float> Tokens::Seconds(std::string_view name) const {
    const auto found = seconds_.find(name);
    return found == seconds_.end() ? std::optional<float>() : found->second;
}

std::optional<Colour> Tokens::Tone(std::string_view tone) const {
    if (tone.starts_with('#'))
        return FromHex(tone);
    std::istringstream words{std::string(tone)};
    std::string from, to;
    float percent = 0;
    words >> from >> percent >> to;
    const auto base = colours_.find(from), other = colours_.find(to);
    if (base == colours_.end() || (!to.empty() && other == colours_.end()))
        return {};
    const Colour a = base->second;
    if (to.empty())
        return a;
    const Colour b = other->second;
    return Colour{Mix(a.r, b.r, percent), Mix(a.g, b.g, percent), Mix(a.b, b.b, percent), a.a};
}

} // namespace ui
