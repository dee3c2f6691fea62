#pragma once

#include "rules/arsenal/models/WeaponComponetCtrl.h"

/// On display a scope shows the model that can glow.
class ScopeCtrl : public WeaponComponetCtrl {
public:
    void OnFirstFrame() override;
};
