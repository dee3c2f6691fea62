#pragma once

#include "engine/ui/objects/Object.h"

namespace picture {
class Target;
}

namespace ui {

/// A picture of `content/art` or of a template (`ModelPictures`), or a plane of one colour. `SetIcon` takes
/// its name; an empty one shows nothing. In bars only a share of it shows: from the left, from below
/// (`upwards`), or clockwise from the top (`round`). It can also show a photo that the game has taken.
class Picture : public Object {
public:
    std::string GetIcon() const override { return picture_; }
    Colour GetColour() const { return colour_; }
    void SetPhoto(std::shared_ptr<picture::Target> photo); ///< in place of its picture; null gives that back

    bool Apply(const Setting& setting) override;
    bool FindGround(const Frame& outside) override;

protected:
    glm::vec2 Natural() const override;
    void DrawOwn(Canvas& canvas, const Frame& frame) override;
    bool TakesRoom() const override { return isVisible_ && (piece_ || isPlane_ || photo_); }

private:
    void Choose(const std::string& address);
    Rect Shown() const; ///< what the share leaves of its place
    void DrawPhoto(Canvas& canvas, const Frame& frame) const;
    void DrawStretched(Canvas& canvas, const Frame& frame, const std::string& shown, Colour tint) const;

    std::string picture_; ///< empty: a plane, or nothing
    const Piece* piece_ = nullptr;
    std::unique_ptr<Piece> model_; ///< the piece of a template's picture, which has no file
    std::shared_ptr<picture::Target> photo_;
    Colour colour_;
    float share_ = 1;
    Fitting fit_ = Fitting::Stretched;
    bool isPlane_ = true, isPressed_ = false, isRound_ = false, growsUp_ = false;
};

} // namespace ui
