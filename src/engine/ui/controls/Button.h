#pragma once

#include "engine/ui/objects/Group.h"

namespace ui {

/// Something to press. Its file may have the controllers `touch` with the pages `up down off offDown` and
/// `chosen` with `no yes`. One with the word `switch` is chosen and left by every click. While its controller
/// `look` shows the page `ad`, it begins a film, and with `away` it leads to another screen.
class Button : public Group {
public:
    Button() { isOpaque_ = true; }

    bool IsEnabled() const override { return isEnabled_; }
    void SetEnabled(bool isEnabled) override; ///< a disabled one still catches touches
    bool IsChosen() const { return isChosen_; }
    void SetChosen(bool isChosen);
    bool IsMain() const { return isMain_; } ///< Enter presses it
    bool IsBack() const { return isBack_; } ///< Escape presses it
    bool NeedsALook() const;                ///< first, by who presses on where it has come
    void Click();                           ///< as a finger or a key does; nothing when disabled

    bool Apply(const Setting& setting) override;

private:
    friend class Root;
    void Press(bool isDown);
    void SetReady(bool isReady); ///< else it only looks disabled
    bool Link(std::string_view page);
    void ShowState();

    bool isEnabled_ = true, isReady_ = true, isDown_ = false, isMain_ = false, isBack_ = false,
         isSwitch_ = false, isChosen_ = false;
    Ref<Controller> turns_;
    int page_ = 0;
};

/// Whether Enter or Escape mean a button that shows in this group.
bool AnswersKeys(const Group& group);

} // namespace ui
