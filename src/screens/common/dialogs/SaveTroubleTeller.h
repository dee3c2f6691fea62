#pragma once

#include "core/TSingleton.h"

/// Tells the player in a toast that the save was damaged or cannot be written. Waits until it can be read:
/// behind no loading screen and no other toast. As long as nothing can be written he hears it again whenever
/// he comes to the terrace.
class SaveTroubleTeller : public TSingleton<SaveTroubleTeller> {
public:
    void OnFrame() override;

private:
    const char* NextWords();

    std::size_t told_ = 0;
    bool isOnTerrace_ = false;
};
