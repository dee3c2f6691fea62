#pragma once

#include "engine/ui/drawing/Atlas.h"
#include "engine/ui/text/Markup.h"
#include "engine/ui/text/ShapedText.h"

#include <memory>
#include <span>
#include <unordered_map>

using FT_Face = struct FT_FaceRec_*;
using FT_Library = struct FT_LibraryRec_*;
struct hb_font_t;
struct hb_buffer_t;

namespace ui {

constexpr float Baseline = 0.354f;  ///< below the middle of a line, in sizes
constexpr float BoldWider = 0.012f; ///< the stronger outline needs room between signs

/// The one font of the game: Latin, Cyrillic, Chinese, Japanese and Korean signs.
class Font {
public:
    explicit Font(Atlas& atlas);
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    /// Remembers thousands of texts, so a window that opens again shapes nothing.
    std::shared_ptr<const ShapedText> Shape(const std::string& text, bool isBold);
    /// Runs with sizes of their own are scaled against `size`, that of the text.
    ShapedText Shape(std::span<const TextRun> runs, float size);

    struct Image {
        Region region;
        glm::vec2 shift; ///< from the pen to the upper left, in pixels
    };
    struct Look {
        float pixels; ///< size of the text on the screen
        bool isBold = false;
        bool isHalf = false; ///< the pen stands between two pixels
        float outline = 0;   ///< so many pixels wider on all sides
    };
    const Image& Draw(std::uint32_t glyph, const Look& look);
    std::uint32_t Dot() const { return dot_; } ///< three of them end a text that is cut

private:
    void Append(ShapedText& shaped, const TextRun& run, char32_t& before, std::uint32_t byte);

    Atlas& atlas_;
    FT_Library library_ = nullptr;
    FT_Face face_ = nullptr;
    hb_font_t* font_ = nullptr;
    hb_buffer_t* buffer_ = nullptr;
    std::uint32_t dot_ = 0;
    std::unordered_map<std::string, std::shared_ptr<const ShapedText>> shaped_;
    std::unordered_map<std::uint64_t, Image> images_;
    int generation_ = 0;
    int pixels_ = 0; ///< what the face is set to
};

} // namespace ui
