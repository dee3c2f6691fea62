#pragma once

#include "engine/world/Component.h"

class FightingPanel;

/// Mouse and keys of a fight. They press the window's own controls, so what is hidden or locked there does
/// not answer. Holds the mouse while the fight runs.
class FightKeys : public Component {
public:
    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Turn(float zoom);

    Ref<FightingPanel> panel_;
    bool ran_ = false; ///< the fight, in the frame before
    float opened_ = 0; ///< zoom to which the scope opens again
};
