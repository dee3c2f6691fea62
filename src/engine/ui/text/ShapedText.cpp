#include "engine/ui/text/ShapedText.h"

#include <cmath>

namespace ui {

namespace {

/// Fills lines one after the other; spaces may hang over the end.
FittedText Wrap(const ShapedText& text, float size, float room) {
    using enum ShapedText::Break;
    FittedText result;
    result.size = size;
    result.lineHeight = size * textRules.lineHeight * text.tallest;
    const auto& signs = text.signs;
    const float most = room / size + 0.01f;
    std::size_t first = 0;
    std::size_t chance = 0; // the last place where this line may end
    const auto end = [&](std::size_t next) {
        std::size_t last = next;
        while (last > first && signs[last - 1].isSpace)
            --last;
        const float width = last > first ? signs[last - 1].x + signs[last - 1].width - signs[first].x : 0;
        result.lines.push_back({first, last, width * size});
        first = chance = next;
    };
    for (std::size_t i = 0; i < signs.size(); ++i) {
        if (signs[i].before == Line)
            end(i);
        else if (signs[i].before == Here)
            chance = i;
        if (i > first && !signs[i].isSpace && signs[i].x + signs[i].width - signs[first].x > most) {
            result.isSplit |= chance == first;
            end(chance == first ? i : chance);
        }
    }
    end(signs.size());
    return result;
}

/// Without a sign or two alone on the last line, where the lines above have room for them.
FittedText WrapEvenly(const ShapedText& text, float size, float room) {
    FittedText full = Wrap(text, size, room);
    const auto endsAlone = [&](const FittedText& fitted) { return fitted.lines.back().width < size * 2.5f; };
    if (full.lines.size() > 1 && endsAlone(full))
        for (float narrower = 0.95f; narrower > 0.6f; narrower -= 0.05f)
            if (FittedText even = Wrap(text, size, room * narrower);
                even.lines.size() == full.lines.size() && even.isSplit == full.isSplit && !endsAlone(even))
                return even;
    return full;
}

} // namespace

FittedText Fit(const ShapedText& text, float size, glm::vec2 room, bool isSentence, bool isTyped) {
    const auto wrap = isTyped ? &Wrap : &WrapEvenly;
    const float least = std::max(size * textRules.shrinkTo, std::min(size, textRules.least));
    const auto rows = [&](const FittedText& fitted) {
        return static_cast<std::size_t>(std::max(1.f, room.y / fitted.lineHeight + 0.25f));
    };
    FittedText fitted;
    if (isSentence) {
        for (float smaller = size; smaller >= least; smaller -= size / 20)
            if (fitted = wrap(text, smaller, room.x); !fitted.isSplit && fitted.lines.size() <= rows(fitted))
                return fitted;
    } else {
        // Half points keep the number of different signs in the atlas small.
        const float wanted = std::min(size, std::floor(room.x / std::max(text.width, 0.01f) * 2) / 2);
        fitted = wrap(text, std::max(wanted, least), room.x);
    }
    if (fitted.lines.size() > rows(fitted)) {
        fitted.lines.resize(rows(fitted));
        fitted.isCut = true;
        auto& last = fitted.lines.back();
        while (last.end > last.first && last.width + fitted.size > room.x) // the dots take one size
            last.width -= text.signs[--last.end].width * fitted.size;
    }
    return fitted;
}

} // namespace ui
