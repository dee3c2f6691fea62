#pragma once

#include "engine/world/Component.h"

#include <glm/vec3.hpp>

namespace picture {

/// A line around everything on its object and below it, for cameras with an `OutlineView`.
class Outline : public Component {
public:
    enum class Change { AtOnce, Fading };

    glm::vec3 colour{0.96f, 0.55f, 0.2f};
    bool throughWalls = false;

    void OnEnabled() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

    void Show(bool shown, Change how = Change::AtOnce);
    bool IsShown() const { return shown_; }
    float Strength() const; ///< 0 to 1, while it fades

private:
    bool shown_ = false;
    double since_ = -1e9; ///< real second in which the last fade began
};

/// Lets the camera beside it draw outlines.
class OutlineView : public Component {
public:
    int downSampling = 0, iterations = 1;
    /// The line is about `minSpread + iterations * spread` pixels wide at a picture 500 pixels high.
    float minSpread = 1, spread = 0.5f;
    float intensity = 0.5f; ///< from 0.5 on the line is opaque

    const FieldList& Fields() const override;
};

} // namespace picture
