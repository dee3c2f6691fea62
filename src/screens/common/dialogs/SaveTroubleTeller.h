#pragma once

#include "core/TSingleton.h"

/// Tells the player in a toast that the save was damaged or cannot be written, each once in a run. Waits
/// until it can be read: behind no loading screen and no other toast.
class SaveTroubleTeller : public TSingleton<SaveTroubleTeller> {
public:
    void OnFrame() override;

private:
    std::size_t told_ = 0;
};
