#pragma once

#include "engine/world/SceneObject.h"

/// The model of a weapon's part. In the arsenal it glows once after it was made better.
class WeaponComponetCtrl : public Component {
public:
    // Authored.
    Ref<SceneObject> baseRender; ///< how it looks
    Ref<SceneObject> feedback;   ///< the same, for the glow; without it the part itself glows
    /// How it slides into its place on the screens that fit parts. Without seconds it just stands there.
    struct Entrance {
        glm::vec3 from{0}; ///< metres from its point
        float seconds = 0;
        const FieldList& Fields() const;
    };
    Entrance tweenAnim;

    void Init() { playFeedback_ = true; } ///< it was made better: the next EquipedComplete lets it glow
    void EquipedComplete();               ///< its entrance has ended

    void OnFirstFrame() override;
    const FieldList& Fields() const override;

protected:
    bool IsOnDisplay() const; ///< in the arsenal, not in a mission

private:
    bool playFeedback_ = false;
};
