#pragma once

#include "engine/world/SceneObject.h"

/// Splats at the edges of the screen, one for each zombie that was run over; each goes after a moment.
class bianyuanxueji : public Component {
public:
    std::vector<Ref<SceneObject>> bloodList;
    float HideTime = 1.5f; ///< seconds of real time

    void ShowBlood(); ///< the first that is hidden; nothing when all show

    void OnCreated() override;
    const FieldList& Fields() const override;
};
