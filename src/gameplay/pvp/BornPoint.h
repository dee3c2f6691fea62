#pragma once

#include "engine/world/Component.h"

/// Where an opponent of a duel can stand, and how far he turns his head from where it faces.
class BornPoint : public Component {
public:
    float eulerAnglesLeft = 180, eulerAnglesRight = 180; ///< degrees

    const FieldList& Fields() const override;
};
