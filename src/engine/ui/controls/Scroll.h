#pragma once

#include "engine/ui/objects/Group.h"

namespace ui {

/// Shows a part of what stands in it, moved by a drag, the wheel, or the bar at its edge. Glides on after a
/// quick drag. Up and down, or `sideways`.
class Scroll : public Group {
public:
    Scroll() { isOpaque_ = true; }

    float Offset() const { return offset_; } ///< points that have left at the upper or left edge
    void ScrollTo(float offset, float seconds = 0);
    float Most() const; ///< the largest offset; 0: everything is in sight
    Signal<float> scrolled;

    bool Apply(const Setting& setting) override;
    void Draw(Canvas& canvas, const Frame& outside) override;

protected:
    void ArrangeChildren(glm::vec2 room) override;
    void Limit(float content, glm::vec2 room); ///< to the length of what there is
    virtual void OnScrolled() {}
    bool isSideways_ = false;
    float offset_ = 0;

private:
    friend class Root;
    void Drag(glm::vec2 way, float seconds);
    bool HasBarAt(glm::vec2 root) const; ///< a mouse at this point of the root takes the bar
    void DragBar(glm::vec2 root);
    void Glide(float seconds);

    void MoveTo(float offset);
    float Room() const { return isSideways_ ? rect_.size.x : rect_.size.y; } ///< what it shows at once
    float BarLength() const;

    float most_ = 0, speed_ = 0;
};

} // namespace ui
