#pragma once

#include "engine/ui/objects/Group.h"

namespace ui {

/// Buttons that answer one question: equally wide, with words of one size. Where the words of one are too
/// long even so, they stand one above the other, the last on top, and make their dialog higher. Its line
/// gives the height of a button.
class ButtonRow : public Group {
public:
    bool Apply(const Setting& setting) override;
    void Arrange(glm::vec2 room) override;

protected:
    void ArrangeChildren(glm::vec2 room) override;

private:
    float gap_ = 12;
    float height_ = 0; ///< that they need
};

} // namespace ui
