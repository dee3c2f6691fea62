#pragma once

#include "engine/ui/objects/Group.h"

namespace ui {

/// Shows a value between 0 and full as the share of its child `bar`, a picture; with `ring` in the line of
/// the bar it is a ring. The child `title` is free for words.
class ProgressBar : public Group {
public:
    float Value() const { return value_; }
    void SetValue(float value); ///< at once; ends a tween
    float Full() const { return full_; }
    void SetFull(float full); ///< 100 when not told
    Tween& TweenTo(float value, float seconds);

    void OnBuilt() override { ShowValue(); }
    bool Apply(const Setting& setting) override;

protected:
    virtual void ShowValue();

private:
    float value_ = 0, full_ = 100;
};

} // namespace ui
