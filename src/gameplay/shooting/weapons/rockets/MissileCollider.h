#pragma once

#include "engine/world/Component.h"

class MissileCtrl;

/// A trigger of a rocket. An exact one is for people, weak points and props, which it hurts before the blast;
/// another one for everything else that a rocket cannot fly through.
class MissileCollider : public Component {
public:
    Ref<MissileCtrl> missileCtrl;
    bool checkExact = false;

    void OnContact(const Contact& contact) override;
    const FieldList& Fields() const override;

private:
    bool HurtExactly(SceneObject& other);
};
