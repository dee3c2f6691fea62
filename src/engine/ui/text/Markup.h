#pragma once

#include "engine/ui/drawing/Shapes.h"

#include <optional>
#include <string>
#include <vector>

namespace ui {

/// A stretch of text that looks the same.
struct TextRun {
    std::string text;
    std::optional<Colour> colour; ///< the text's own where empty
    float size = 0;               ///< in points; 0: the text's own
    bool isBold = false;
};

/// `[color=#CA2828]`, `[size=24]` and `[b]` with their ends `[/color]`, `[/size]` and `[/b]`, inside each
/// other as you like. What is no such tag is shown as it stands.
struct Markup {
    std::vector<TextRun> runs;
    std::string fault; ///< a tag that lacks its beginning, its end or a value, or empty

    static Markup Read(std::string_view text, bool isBold);
    /// For text from outside, which may hold brackets of its own.
    static std::string Escape(std::string_view text);
};

} // namespace ui
