#pragma once

#include "gameplay/side/theatre/TheatreBase.h"

/// The place of a window in the wall. Each time it gets one of the two that there are.
class TheatreSpawn : public Component {
public:
    bool use = true; ///< authored: it takes part

    Ref<TheatreBase> theatre;

    void OnCreated() override;
    const FieldList& Fields() const override;
};
