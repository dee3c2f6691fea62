#pragma once

#include "engine/world/Component.h"

/// On a person without clothes of his own: he wears what the player does.
class PlayerCG : public Component {
public:
    void OnCreated() override;
    void OnFirstFrame() override;
    const FieldList& Fields() const override;

private:
    Ref<SceneObject> bonesParentEditor; ///< a stand-in for authors, which the game does not show
};
