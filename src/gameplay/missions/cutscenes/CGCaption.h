#pragma once

#include "engine/world/SceneObject.h"

/// Words below the picture of a cutscene, as long as their object is active. The window with the bars shows
/// them.
class CGCaption : public Component {
public:
    static inline Ref<CGCaption> Shown; ///< the one that became active last

    std::string text; ///< its id in the language table

    void OnEnabled() override { Shown = this; }
    void OnDisabled() override;
    const FieldList& Fields() const override;
};
