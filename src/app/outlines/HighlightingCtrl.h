#pragma once

#include "engine/picture/things/Outline.h"
#include "engine/world/World.h"

/// Shows and hides the outline of its object. While it shows, a second order to show changes nothing.
class HighlightingCtrl : public Component {
public:
    void Init(std::optional<glm::vec3> colour = {});
    void Show(bool fading);
    void Show(glm::vec3 colour); ///< at once
    void Hide();
    void SwitchEditor(); ///< for developers: shows it in the colour of props, or hides it
    bool IsShown() const { return isShow_; }

private:
    Ref<picture::Outline> outline_;
    bool isShow_ = false;
};
