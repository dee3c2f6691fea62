#include "engine/ui/contents/Picture.h"

#include "engine/picture/Target.h"
#include "engine/ui/contents/ModelPictures.h"
#include "engine/ui/files/Kit.h"

#include <glm/common.hpp>

namespace ui {

bool Picture::Apply(const Setting& setting) {
    switch (setting.key) {
    case Key::Picture:
        if (piece_ && picture_ == setting.text)
            return true;
        Choose(setting.text);
        break;
    case Key::Colour: colour_ = setting.colour; break;
    case Key::Share:
        if (share_ == setting.number)
            return true;
        share_ = std::clamp(setting.number, 0.f, 1.f);
        break;
    case Key::Pressed: isPressed_ = setting.number != 0; break;
    case Key::Fit: fit_ = static_cast<Fitting>(setting.number); break;
    case Key::Ring: isRound_ = setting.number != 0; break;
    case Key::Upwards: growsUp_ = setting.number != 0; break;
    default: return Object::Apply(setting);
    }
    Changed();
    return true;
}

void Picture::Choose(const std::string& address) {
    const Kit& kit = Kit::Current();
    isPlane_ = false;
    model_.reset();
    picture_ = ModelPictures::Is(address) ? address : kit.Resolve(address);
    if (ModelPictures::Is(picture_)) {
        if (const std::string fault = ModelPictures::FaultOf(picture_); fault.empty())
            model_ = std::make_unique<Piece>(Piece{.file = "", .size = ModelPictures::SizeOf(picture_)});
        else
            kit.report(Describe() + ": " + fault);
        piece_ = model_.get();
        return;
    }
    piece_ = kit.pieces.Find(picture_);
    if (!piece_ && !address.empty())
        kit.report(Describe() + ": there is no picture '" + address + "'");
}

void Picture::SetPhoto(std::shared_ptr<picture::Target> photo) {
    photo_ = std::move(photo);
    Changed();
}

glm::vec2 Picture::Natural() const {
    if (!piece_)
        return {0, 0};
    const glm::vec2 size = piece_->size;
    if (!std::isnan(place_.x.length)) // one length given: the other keeps the ratio
        return {size.x, piece_->insets.x > 0 ? size.y : size.y * place_.x.length / size.x};
    return {std::isnan(place_.y.length) ? size.x : size.x * place_.y.length / size.y, size.y};
}

Rect Picture::Shown() const {
    if (isRound_)
        return {{0, 0}, rect_.size};
    if (growsUp_)
        return {{0, rect_.size.y * (1 - share_)}, {rect_.size.x, rect_.size.y * share_}};
    return {{0, 0}, {rect_.size.x * share_, rect_.size.y}};
}

bool Picture::FindGround(const Frame& outside) {
    const Frame frame = Inside(outside);
    const bool isWhole = piece_ ? !model_ && !isRound_ && piece_->insets.x <= 0 : isPlane_;
    if (photo_ || !isWhole || colour_.a < 255 || frame.alpha < 1 || frame.IsTurned())
        return false;
    const Rect place = piece_ ? Fitted(fit_, piece_->size, rect_.size).Common(Shown()) : Shown();
    const glm::vec2 from = glm::round(frame.ToScreen(place.at)), to = glm::round(frame.ToScreen(place.End()));
    const glm::vec2 end = glm::round(screenFrame.ToScreen(rootSize));
    return from.x <= 0 && from.y <= 0 && to.x >= end.x && to.y >= end.y &&
           (isPlane_ || Kit::Current().atlas.IsOpaque(picture_));
}

/// Black without a graphics card.
void Picture::DrawPhoto(Canvas& canvas, const Frame& frame) const {
    const Rect place = Fitted(fit_, glm::vec2(photo_->Size()), rect_.size);
    canvas.Clip(frame, rect_.size);
    if (const unsigned texture = photo_->TextureId())
        canvas.AddTexture(frame, place, texture);
    else
        canvas.Add(frame, place, Kit::Current().atlas.White(), {0, 0, 0});
    canvas.Unclip();
}

void Picture::DrawOwn(Canvas& canvas, const Frame& frame) {
    if (photo_)
        return DrawPhoto(canvas, frame);
    Atlas& atlas = Kit::Current().atlas;
    if (!piece_) {
        if (isPlane_)
            canvas.Add(frame, Shown(), atlas.White(), colour_);
        return;
    }
    const std::string& drawn = isPressed_ && !piece_->pressed.empty() ? piece_->pressed : picture_;
    const Colour tint = piece_->takesColour ? colour_ : Colour{255, 255, 255, colour_.a};
    if (piece_->insets.x > 0 && !isRound_)
        return DrawStretched(canvas, frame, drawn, tint);
    const Rect place = Fitted(fit_, piece_->size, rect_.size);
    const glm::ivec2 pixels(glm::round(place.size * frame.sharp));
    Region region =
        model_ ? ModelPictures::Show(picture_, pixels) : atlas.PictureOrSketch(drawn, pixels.x, pixels.y);
    if (region.size.x <= 0)
        return;
    if (isRound_)
        return canvas.AddSector(frame, place, region, tint, share_);
    // Of the picture only what the share leaves, and what stands in its place.
    const Rect shown = Shown().Common(place);
    region.at += region.size * (shown.at - place.at) / place.size;
    region.size *= shown.size / place.size;
    canvas.Add(frame, shown, region, tint);
}

/// Nine parts, or three when the height is kept. Corners take exactly their pixels.
void Picture::DrawStretched(Canvas& canvas, const Frame& frame, const std::string& shown, Colour tint) const {
    const auto [at, size] = Shown();
    const glm::vec4 insets = piece_->insets;
    const float scale = piece_->keepHeight ? size.y / piece_->size.y : 1;
    const glm::vec2 pixels = glm::round(piece_->size * scale * frame.sharp);
    const Region region =
        Kit::Current().atlas.Picture(shown, static_cast<int>(pixels.x), static_cast<int>(pixels.y));
    if (region.size.x <= 0)
        return;
    const auto cut = [&](float inset) { return std::round(inset * scale * frame.sharp); };
    const std::array<float, 4> fromX{0, cut(insets.x), pixels.x - cut(insets.z), pixels.x};
    const std::array<float, 4> fromY{0, piece_->keepHeight ? 0 : cut(insets.y),
                                     piece_->keepHeight ? pixels.y : pixels.y - cut(insets.w), pixels.y};
    const auto spread = [&](const std::array<float, 4>& from, float length) {
        const float first = from[1] / frame.sharp, last = (from[3] - from[2]) / frame.sharp;
        const float squeeze = std::min(1.f, length / std::max(first + last, 0.01f));
        return std::array<float, 4>{0, first * squeeze, length - last * squeeze, length};
    };
    const auto toX = spread(fromX, size.x), toY = spread(fromY, size.y);
    for (std::size_t y = 0; y < 3; ++y)
        for (std::size_t x = 0; x < 3; ++x)
            if (fromX[x + 1] > fromX[x] && fromY[y + 1] > fromY[y] && toX[x + 1] > toX[x] &&
                toY[y + 1] > toY[y])
                canvas.Add(frame,
                           Rect{at + glm::vec2(toX[x], toY[y]), {toX[x + 1] - toX[x], toY[y + 1] - toY[y]}},
                           {region.at + glm::vec2(fromX[x], fromY[y]),
                            {fromX[x + 1] - fromX[x], fromY[y + 1] - fromY[y]},
                            region.page},
                           tint);
}

} // namespace ui
