/*
 * Holds the bar back near its end until the switch is done, then fills it and runs the closing
 * action.
 */
#include "app/loading/LoadingWindow.h"

#include "core/CoroutineHelper.h"

void LoadingWindow::ShowProgress(int value) {
    if (value < HeldBack)
        Show(value);
}

void LoadingWindow::SetBarComplete(std::function<void()> action) {
    Show(100);
    CoroutineHelper::StartYieldWaitRealTimeSecondsCallback(0.1f, std::move(action));
}
