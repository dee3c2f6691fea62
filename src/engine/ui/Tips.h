#pragma once

#include "engine/ui/objects/Group.h"

namespace ui {

class Root;
class Text;

/// Shows the whole of a text that its place has cut, while the mouse rests on it.
class Tips {
public:
    void Follow(Root& root, glm::vec2 pointer, float seconds); ///< it rests there
    void Hide();

private:
    void Show(Root& root, const Text& text);

    float rest_ = 0;
    Ref<Group> tip_;
    Ref<const Object> text_; ///< that it shows
};

} // namespace ui
