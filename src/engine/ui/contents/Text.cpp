#include "engine/ui/contents/Text.h"

#include "engine/ui/files/Kit.h"

namespace ui {

namespace {

constexpr std::size_t LongestText = 16384; ///< bytes; more is a fault of whoever fills it

} // namespace

Colour Text::PlainColour() const { return Kit::Current().Word("paper")->colour; }

std::string Text::GetText() const { return isId_ ? Kit::Current().Say(text_) : text_; }

bool Text::Apply(const Setting& setting) {
    switch (setting.key) {
    case Key::Text:
    case Key::TextId:
        if (text_ == setting.text && isId_ == (setting.key == Key::TextId))
            return true;
        text_ = setting.text;
        isId_ = setting.key == Key::TextId;
        if (text_.size() > LongestText) {
            Kit::Current().report(Describe() + ": a text of " + std::to_string(text_.size()) +
                                  " bytes is cut");
            text_.resize(LongestText);
        }
        break;
    case Key::Size: size_ = std::clamp(setting.number, 1.f, 400.f); break;
    case Key::Colour: colour_ = setting.colour; break;
    case Key::Bold: isBold_ = setting.number != 0; break;
    case Key::Align: align_ = setting.number; break;
    case Key::Wrap: isSentence_ = setting.number != 0; break;
    case Key::Spacing: spacing_ = setting.number; break;
    case Key::Grow: grows_ = isSentence_ = setting.number != 0; break;
    case Key::Markup: hasMarkup_ = setting.number != 0; break;
    case Key::Outline: SetOutline(setting.colour, setting.number > 0 ? setting.number : 2); break;
    default: return Object::Apply(setting);
    }
    if (setting.key != Key::Colour)
        shaped_ = nullptr;
    Changed();
    return true;
}

void Text::SetOutline(Colour colour, float points) {
    outlineColour_ = colour;
    outline_ = points;
    Changed();
}

void Text::LimitSize(float points) {
    if (std::exchange(mostSize_, points) != points)
        fittedFor_ = glm::vec2(-1);
}

void Text::Shape() {
    const std::string words = Text::GetText();
    if (shaped_ && shapedText_ == words)
        return;
    Font& font = Kit::Current().font;
    if (hasMarkup_) {
        const Markup markup = Markup::Read(words, isBold_);
        if (!markup.fault.empty())
            Kit::Current().report(Describe() + ": in '" + words + "': " + markup.fault);
        shaped_ = std::make_shared<ShapedText>(font.Shape(markup.runs, size_));
    } else {
        shaped_ = font.Shape(words, isBold_);
    }
    shapedText_ = words;
    fittedFor_ = glm::vec2(-1);
    if (shaped_->lacksSigns)
        Kit::Current().report(Describe() + ": the font lacks a sign of '" + words + "'");
    if (spacing_ == 0)
        return;
    auto wide = std::make_shared<ShapedText>(*shaped_);
    const float more = spacing_ / size_;
    for (std::size_t i = 0; i < wide->signs.size(); ++i)
        wide->signs[i].x += more * static_cast<float>(i);
    wide->width += more * static_cast<float>(wide->signs.size());
    shaped_ = wide;
}

void Text::Arrange(glm::vec2 room) {
    Shape();
    const float edge =
        std::isnan(place_.x.near) ? std::isnan(place_.x.far) ? 0 : place_.x.far : place_.x.near;
    const Span::Place x = place_.x.In(room.x, std::min(shaped_->width * size_, std::max(0.f, room.x - edge)));
    const Span::Place y = place_.y.In(room.y, size_ * textRules.lineHeight * shaped_->tallest);
    if (const glm::vec2 fitFor{x.length, grows_ ? 1e6f : y.length}; fitFor != fittedFor_) {
        fittedFor_ = fitFor;
        fitted_ = Fit(*shaped_, std::min(size_, mostSize_), fitFor, isSentence_, isTyped_);
    }
    growth_ = grows_ ? std::max(0.f, fitted_.Height() - y.length) : 0;
    rect_ = {{x.start, y.start}, {x.length, y.length + growth_}};
    if (isAnchored_)
        rect_.at -= pose_.pivot * rect_.size;
}

Rect Text::Ink() const {
    float width = 0;
    for (const auto& line : fitted_.lines)
        width = std::max(width, line.width);
    const float height = fitted_.Height() - fitted_.lineHeight + 0.75f * fitted_.size;
    return {{align_ * (rect_.size.x - width), (rect_.size.y - height) / 2}, {width, height}};
}

glm::vec2 Text::PlaceOf(const FittedText::Line& line, std::size_t index) const {
    const bool hasDots = fitted_.isCut && &line == &fitted_.lines.back();
    const float middle = (rect_.size.y - fitted_.Height() + fitted_.lineHeight) / 2;
    return {align_ * (rect_.size.x - line.width - (hasDots ? fitted_.size : 0)),
            middle + static_cast<float>(index) * fitted_.lineHeight + Baseline * fitted_.size};
}

void Text::DrawOwn(Canvas& canvas, const Frame& frame) {
    if (!shaped_)
        return;
    if (outline_ > 0)
        DrawSigns(canvas, frame, outline_ * frame.sharp, outlineColour_);
    DrawSigns(canvas, frame, 0, colour_);
}

void Text::DrawSigns(Canvas& canvas, const Frame& frame, float outline, Colour colour) const {
    Font& font = Kit::Current().font;
    const float size = fitted_.size;
    const auto draw = [&](std::uint32_t glyph, const ShapedText::Look& look, glm::vec2 pen) {
        const bool isHalf = frame.isAtRest && std::lround(frame.ToScreen(pen).x * 2) % 2 != 0;
        const Font::Image& image =
            font.Draw(glyph, {size * look.scale * frame.sharp, look.isBold, isHalf, outline});
        if (image.region.size.x > 0)
            canvas.AddSign(frame, pen, image.shift, image.region,
                           outline > 0 ? colour : look.colour.value_or(colour));
    };
    for (std::size_t index = 0; index < fitted_.lines.size(); ++index) {
        const FittedText::Line& line = fitted_.lines[index];
        const glm::vec2 left = PlaceOf(line, index);
        for (std::size_t i = line.first; i < line.end; ++i) {
            const ShapedText::Sign& sign = shaped_->signs[i];
            if (!sign.isSpace)
                draw(sign.glyph, shaped_->looks[sign.look],
                     left +
                         glm::vec2(sign.x - shaped_->signs[line.first].x + sign.shiftX, -sign.shiftY) * size);
        }
        for (int dot = 0; dot < 3 && fitted_.isCut && index + 1 == fitted_.lines.size(); ++dot)
            draw(font.Dot(), {}, left + glm::vec2(line.width + static_cast<float>(dot) * size * 0.27f, 0));
    }
}

} // namespace ui
