#pragma once

#include "gameplay/shooting/weapons/parts/WeaponComponetCtrl.h"

/// On display a scope shows the model that can glow.
class ScopeCtrl : public WeaponComponetCtrl {
public:
    void OnFirstFrame() override;
};
