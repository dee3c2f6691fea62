#pragma once

#include "engine/ui/drawing/Shapes.h"

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>

namespace ui {

/// `content/ui/tokens.json`: the colours, lengths and durations that the whole interface shares.
class Tokens {
public:
    explicit Tokens(std::string_view json);

    /// `sun`, `#FF8800`, or `sun 16 lit`: 16 % on the way to another colour.
    std::optional<Colour> Tone(std::string_view tone) const;
    std::optional<float> Seconds(std::string_view name) const;

    const std::map<std::string, Colour, std::less<>>& Colours() const { return colours_; }
    const std::map<std::string, float, std::less<>>& TextSizes() const { return textSizes_; }
    /// White and grey, to be multiplied by the colour of the text beside them.
    bool TakesColour(const std::string& icon) const { return glyphIcons_.contains(icon); }

    float lineHeight = 1.45f; ///< in sizes of the text
    float shrinkTo = 0.8f;    ///< how far a text may shrink that is too long
    float leastSize = 16;     ///< and to which size at least

private:
    std::map<std::string, Colour, std::less<>> colours_;
    std::map<std::string, float, std::less<>> textSizes_, seconds_;
    std::set<std::string> glyphIcons_;
};

} // namespace ui
