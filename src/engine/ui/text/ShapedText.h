#pragma once

#include "engine/ui/drawing/Shapes.h"

#include <optional>
#include <vector>

namespace ui {

/// A text as signs of the font. Lengths count in sizes of the text, so one shaping serves every size.
struct ShapedText {
    enum class Break : std::uint8_t { No, Here, Line }; ///< before this sign; Line: the text asks for it
    struct Sign {
        std::uint32_t glyph;
        float x, width, shiftX, shiftY;
        Break before;
        bool isSpace;
        std::uint16_t look;
        std::uint32_t byte; ///< where it begins in the text, markup left out
    };
    struct Look {
        float scale = 1; ///< of the text's size
        bool isBold = false;
        std::optional<Colour> colour{};
    };
    std::vector<Sign> signs;
    std::vector<Look> looks;
    float width = 0;
    float tallest = 1;       ///< the largest scale
    bool lacksSigns = false; ///< the font has none for them
};

/// A text in its place.
struct FittedText {
    struct Line {
        std::size_t first, end;
        float width; ///< in points
    };
    float size = 0;       ///< in points
    float lineHeight = 0; ///< in points
    std::vector<Line> lines;
    bool isCut = false;   ///< even small and broken it does not fit: it ends with three dots
    bool isSplit = false; ///< a word is longer than the line
    float Height() const { return static_cast<float>(lines.size()) * lineHeight; }
};

/// From the tokens: the height of a line in sizes, how far a text may shrink, and to which size at least.
struct TextRules {
    float lineHeight = 1.45f, shrinkTo = 0.8f, least = 16;
};
inline TextRules textRules;

/// Sentences break first and shrink afterwards, all others the other way round. The words of a typed text
/// stay on their lines while it grows.
FittedText Fit(const ShapedText& text, float size, glm::vec2 room, bool isSentence, bool isTyped = false);

} // namespace ui
