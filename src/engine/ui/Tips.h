#pragma once

#include "engine/ui/objects/Group.h"

namespace ui {

class Root;

/// Shows the whole of a text that its place has cut, while the mouse rests on it.
class Tips {
public:
    void Follow(Root& root, glm::vec2 pointer, float seconds);
    void Hide();

private:
    void Show(Root& root, const Object& text);

    glm::vec2 pointer_{-1};
    float rest_ = 0;
    Ref<Group> tip_;
};

} // namespace ui
