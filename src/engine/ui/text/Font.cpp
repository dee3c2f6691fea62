#include "engine/ui/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb-ot.h>

#include <algorithm>
#include <cctype>
#include <cmath>
#include <stdexcept>

namespace ui {

namespace {

constexpr std::u32string_view NeverBefore =
    U"、。，．！？：；ー～・…‥）」』】〉》〕％々ゝぁぃぅぇぉっゃゅょァィゥェォッャュョ,.!?:;)%”’";
constexpr std::u32string_view NeverAfter = U"（「『【〈《〔“‘";

constexpr float ThousandsGap = 0.2f; ///< 18 450

char32_t Decode(std::string_view text, std::size_t at) {
    const auto byte = [&](std::size_t i) {
        return at + i < text.size() ? static_cast<unsigned char>(text[at + i]) : 0u;
    };
    if (byte(0) < 0x80)
        return byte(0);
    if (byte(0) < 0xE0)
        return (byte(0) & 0x1F) << 6 | (byte(1) & 0x3F);
    if (byte(0) < 0xF0)
        return (byte(0) & 0x0F) << 12 | (byte(1) & 0x3F) << 6 | (byte(2) & 0x3F);
    return (byte(0) & 0x07) << 18 | (byte(1) & 0x3F) << 12 | (byte(2) & 0x3F) << 6 | (byte(3) & 0x3F);
}

bool IsDigit(char sign) { return '0' <= sign && sign <= '9'; }

/// Whether this digit of a long number is followed by threes. What hangs on a letter or point is a name, or
/// the small part of a number.
bool EndsThousands(std::string_view text, std::size_t at) {
    if (!IsDigit(text[at]))
        return false;
    std::size_t first = at, end = at + 1;
    while (first > 0 && IsDigit(text[first - 1]))
        --first;
    while (end < text.size() && IsDigit(text[end]))
        ++end;
    const unsigned char before = first > 0 ? static_cast<unsigned char>(text[first - 1]) : ' ';
    const bool isAmount = before >= 0x80 || !(std::isalpha(before) || before == '.' || before == '_');
    return isAmount && end - at > 1 && (end - at) % 3 == 1;
}

/// Chinese and Japanese signs, which need no space between words.
bool IsWide(char32_t sign) { return sign >= 0x2E80 && sign < 0xFFF0 && !(sign >= 0xAC00 && sign < 0xD7B0); }

/// Of an apostrophe or quotation mark that stands at a letter, 0 of any other sign. The font gives them the
/// cell of a Chinese one, in which those that open there stand at the right.
float QuoteWidth(char32_t sign, char32_t neighbour) {
    if (IsWide(neighbour))
        return 0;
    return sign == U'‘' || sign == U'’' ? 0.24f : sign == U'“' || sign == U'”' ? 0.5f : 0;
}

ShapedText::Break BreakBetween(char32_t left, char32_t right) {
    using enum ShapedText::Break;
    if (left == '\n')
        return Line;
    const auto isIn = [](std::u32string_view signs, char32_t sign) { return signs.find(sign) != signs.npos; };
    if (isIn(NeverBefore, right) || isIn(NeverAfter, left) || right == ' ')
        return No;
    return left == ' ' || left == '-' || IsWide(left) || IsWide(right) ? Here : No;
}

} // namespace

Font::Font(Atlas& atlas) : atlas_(atlas), buffer_(hb_buffer_create()) {
    if (FT_Init_FreeType(&library_) || FT_New_Face(library_, FONT_FILE, 0, &face_))
        throw std::runtime_error(std::string("cannot read the font ") + FONT_FILE);
    hb_blob_t* blob = hb_blob_create_from_file(FONT_FILE);
    hb_face_t* face = hb_face_create(blob, 0);
    font_ = hb_font_create(face);
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    dot_ = FT_Get_Char_Index(face_, '.');
}

Font::~Font() {
    hb_buffer_destroy(buffer_);
    hb_font_destroy(font_);
    FT_Done_FreeType(library_);
}

std::shared_ptr<const ShapedText> Font::Shape(const std::string& text, bool isBold) {
    constexpr std::size_t most = 2048; // what runs down, a second at a time, is never shown again
    if (shaped_.size() > most)
        shaped_.clear();
    auto& shaped = shaped_[isBold ? text + '\b' : text];
    if (!shaped) {
        const TextRun run{text, {}, 0, isBold};
        shaped = std::make_shared<ShapedText>(Shape(std::span(&run, 1), 1));
    }
    return shaped;
}

ShapedText Font::Shape(std::span<const TextRun> runs, float size) {
    ShapedText shaped;
    char32_t before = U'（'; // nothing breaks before the first sign
    std::uint32_t byte = 0;
    for (const TextRun& run : runs) {
        shaped.looks.push_back({run.size > 0 ? run.size / size : 1, run.isBold, run.colour});
        shaped.tallest = std::max(shaped.tallest, shaped.looks.back().scale);
        Append(shaped, run, before, byte);
        byte += static_cast<std::uint32_t>(run.text.size());
    }
    return shaped;
}

void Font::Append(ShapedText& shaped, const TextRun& run, char32_t& before, std::uint32_t byte) {
    hb_buffer_reset(buffer_);
    hb_buffer_add_utf8(buffer_, run.text.data(), static_cast<int>(run.text.size()), 0, -1);
    hb_buffer_guess_segment_properties(buffer_);
    hb_shape(font_, buffer_, nullptr, 0);
    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer_, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer_, &count);
    const float scale = shaped.looks.back().scale, unit = scale / static_cast<float>(face_->units_per_EM);
    const auto look = static_cast<std::uint16_t>(shaped.looks.size() - 1);
    shaped.signs.reserve(shaped.signs.size() + count);
    for (unsigned i = 0; i < count; ++i) {
        const char32_t sign = Decode(run.text, infos[i].cluster);
        const bool isSpace = sign == ' ' || sign == '\n' || sign == U'　';
        const float bolder = run.isBold ? BoldWider * scale : 0;
        const bool opens = sign == U'‘' || sign == U'“';
        const char32_t after = i + 1 < count ? Decode(run.text, infos[i + 1].cluster) : U' ';
        const float quote = QuoteWidth(sign, opens ? after : before) * scale;
        const float advance = quote > 0 ? quote : static_cast<float>(positions[i].x_advance) * unit;
        const float shift =
            quote > 0 && opens ? quote - scale : static_cast<float>(positions[i].x_offset) * unit;
        const float gap = EndsThousands(run.text, infos[i].cluster) ? ThousandsGap * scale : 0;
        const float width = sign == '\n' ? 0 : advance + bolder + gap;
        shaped.signs.push_back({isSpace && sign != U'　' ? 0 : infos[i].codepoint, shaped.width, width, shift,
                                static_cast<float>(positions[i].y_offset) * unit, BreakBetween(before, sign),
                                isSpace, look, byte + infos[i].cluster});
        shaped.lacksSigns |= infos[i].codepoint == 0 && !isSpace;
        shaped.width += width;
        before = sign;
    }
}

const Font::Image& Font::Draw(std::uint32_t glyph, const Look& look) {
    if (generation_ != atlas_.Generation()) {
        generation_ = atlas_.Generation();
        images_.clear();
    }
    const int size = std::max(64, static_cast<int>(std::lround(look.pixels * 4)) * 16); // 26.6, in quarters
    const int outline = static_cast<int>(std::lround(look.outline * 4)) * 16;
    const auto key = static_cast<std::uint64_t>(glyph) << 40 | static_cast<std::uint64_t>(size) << 16 |
                     static_cast<std::uint64_t>(outline & 0x3FFF) << 2 |
                     static_cast<std::uint64_t>(look.isBold) << 1 | static_cast<std::uint64_t>(look.isHalf);
    if (const auto found = images_.find(key); found != images_.end())
        return found->second;
    if (pixels_ != size)
        FT_Set_Char_Size(face_, pixels_ = size, 0, 72, 72);
    FT_Load_Glyph(face_, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP);
    FT_Outline& shape = face_->glyph->outline;
    if (look.isBold || outline > 0)
        FT_Outline_Embolden(&shape, (look.isBold ? size / 24 : 0) + 2 * outline);
    FT_Outline_Translate(&shape, (look.isHalf ? 32 : 0) - outline, -outline);
    FT_Render_Glyph(face_->glyph, FT_RENDER_MODE_NORMAL);
    const FT_Bitmap& bitmap = face_->glyph->bitmap; // its rows follow each other without a gap
    std::vector<std::uint32_t> image(static_cast<std::size_t>(bitmap.width) * bitmap.rows);
    std::transform(bitmap.buffer, bitmap.buffer + image.size(), image.begin(),
                   [](unsigned char share) { return share * 0x01010101u; });
    const glm::vec2 shift{face_->glyph->bitmap_left, -face_->glyph->bitmap_top};
    const Region region = image.empty() ? Region{}
                                        : atlas_.Add(static_cast<int>(bitmap.width),
                                                     static_cast<int>(bitmap.rows), std::move(image));
    if (generation_ != atlas_.Generation()) // the atlas began anew under this very sign
        return Draw(glyph, look);
    return images_[key] = {region, shift};
}

} // namespace ui
