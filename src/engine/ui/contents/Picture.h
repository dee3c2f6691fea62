#pragma once

#include "engine/ui/objects/Object.h"

namespace ui {

/// A picture of `content/art` or of a template (`ModelPictures`), or a plane of one colour. `SetIcon` takes
/// its name; an empty one shows nothing. In bars only a share of it shows: from the left, from below
/// (`upwards`), or clockwise from the top (`round`).
class Picture : public Object {
public:
    std::string GetIcon() const override { return picture_; }
    Colour GetColour() const { return colour_; }

    bool Apply(const Setting& setting) override;

protected:
    glm::vec2 Natural() const override;
    void DrawOwn(Canvas& canvas, const Frame& frame) override;
    bool TakesRoom() const override { return isVisible_ && (piece_ || isPlane_); }

private:
    void Choose(const std::string& address);
    Rect Shown() const; ///< what the share leaves of its place
    void DrawStretched(Canvas& canvas, const Frame& frame, const std::string& shown, Colour tint) const;

    std::string picture_; ///< empty: a plane, or nothing
    const Piece* piece_ = nullptr;
    std::unique_ptr<Piece> model_; ///< the piece of a template's picture, which has no file
    Colour colour_;
    float share_ = 1;
    Fitting fit_ = Fitting::Stretched;
    bool isPlane_ = true, isPressed_ = false, isRound_ = false, growsUp_ = false;
};

} // namespace ui
