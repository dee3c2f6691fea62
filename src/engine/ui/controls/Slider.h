#pragma once

#include "engine/ui/contents/ProgressBar.h"

namespace ui {

/// A progress bar whose child `grip` follows the finger; an upright one has its least value below. It cannot
/// be moved while its grip takes no touches.
class Slider : public ProgressBar {
public:
    Slider() { isOpaque_ = true; }

    Signal<float> moved; ///< by the player only, with the new value
    Signal<> released;

protected:
    void ShowValue() override;
    void ArrangeChildren(glm::vec2 room) override;

private:
    friend class Root;
    void Follow(glm::vec2 root); ///< a finger at this point of the root
    bool IsUpright() const { return rect_.size.y > rect_.size.x; }
};

} // namespace ui
