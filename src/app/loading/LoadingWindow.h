#pragma once

#include "app/ui/FairyUIBase.h"

/// What shows the way of a scene switch, 0 to 100.
class LoadingWindow : public FairyUIBase {
public:
    static constexpr int HeldBack = 96; ///< from here on only the end moves it

    void ShowProgress(int value);
    void SetBarComplete(std::function<void()> action); ///< full, and a moment later the action

protected:
    virtual void Show(int value) = 0;
};
