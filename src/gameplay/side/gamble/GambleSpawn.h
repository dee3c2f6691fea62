#pragma once

#include "engine/world/SceneObject.h"

class GambleBase;

/// A place in the row of boards. What authors have put there to see it goes when the game begins.
class GambleSpawn : public Component {
public:
    int TarGetNum = 0; ///< authored: 0 to 3, from the left

    Ref<GambleBase> curbase; ///< the board that stands here

    void Init(); ///< a new board for the round that comes

    void OnCreated() override;
    const FieldList& Fields() const override;
};
