#pragma once

#include "rules/arsenal/models/WeaponComponetCtrl.h"

class WeaponMuzzleController : public WeaponComponetCtrl {
public:
    Ref<SceneObject> firePoint; ///< authored: where the flash is

    const FieldList& Fields() const override;
};
