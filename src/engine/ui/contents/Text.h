#pragma once

#include "engine/ui/objects/Object.h"
#include "engine/ui/text/ShapedText.h"

namespace ui {

/// Words in their place. A label that is too long shrinks to 80 %, then breaks, then ends with dots; a
/// sentence (`wrap`) breaks first. With markup it reads `[color=#CA2828]`, `[size=24]` and `[b]`; pass what
/// comes from outside through `Markup::Escape`.
class Text : public Object {
public:
    std::string GetText() const override; ///< as shown now, markup included
    void SetFontSize(float points) { Take({Key::Size, points}); }
    float FontSize() const { return size_; }
    void SetBold(bool isBold) { Take({Key::Bold, isBold ? 1.f : 0.f}); }
    void SetMarkup(bool isOn) { Take({Key::Markup, isOn ? 1.f : 0.f}); }
    bool HasMarkup() const { return hasMarkup_; }
    void BeTyped() { isTyped_ = true; } ///< it grows sign by sign
    void SetOutline(Colour colour, float points);
    Colour GetColour() const { return colour_; }

    const FittedText& Fitted() const { return fitted_; }
    static constexpr float NoLimit = 1000;
    void LimitSize(float points); ///< from the next layout on; smaller neighbours ask for it
    Rect Ink() const;             ///< what its signs cover, in its own points

    bool Apply(const Setting& setting) override;
    void Arrange(glm::vec2 room) override;
    Colour PlainColour() const override;

protected:
    void DrawOwn(Canvas& canvas, const Frame& frame) override;
    bool GivesWay() const override { return true; }
    glm::vec2 PlaceOf(const FittedText::Line& line, std::size_t index) const; ///< left end of its baseline
    const ShapedText* Shaped() const { return shaped_.get(); }

private:
    void Shape();
    void DrawSigns(Canvas& canvas, const Frame& frame, float outline, Colour colour) const;

    std::string text_;
    bool isId_ = false, isBold_ = false, isSentence_ = false, grows_ = false, hasMarkup_ = false;
    bool isTyped_ = false;
    float mostSize_ = NoLimit;
    float size_ = 20, align_ = 0, spacing_ = 0, outline_ = 0;
    Colour colour_, outlineColour_{0, 0, 0, 255};
    std::shared_ptr<const ShapedText> shaped_;
    std::string shapedText_;
    FittedText fitted_;
    glm::vec2 fittedFor_{-1};
};

} // namespace ui
