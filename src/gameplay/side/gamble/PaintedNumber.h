#pragma once

#include "engine/world/Component.h"

/// A number in painted digits, its middle at the place of its object. It looks along +z.
class PaintedNumber : public Component {
public:
    float widest = 1; ///< authored: metres; a longer number is painted smaller

    void Show(int number);

    const FieldList& Fields() const override;
};
