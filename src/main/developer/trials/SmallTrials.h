#pragma once

#include "engine/base/Curve.h"
#include "engine/picture/things/Drawable.h"

/// Tries out the glow of an upgrade on any model.
class Test_FeiNieEr : public Component {
public:
    Ref<picture::Drawable> renderer;
    glm::vec4 _upgradeFeedbackColor{1};
    Curve _upgradeFeedbackCurve;     ///< how much of the colour shows, from time 0 to 1
    float _upgradeFeedbackSpeed = 1; ///< glows a second

    void Test() { Start(Glow()); }
    const FieldList& Fields() const override;

private:
    Routine Glow();
};

/// Tries out an arc: its object leaps half a second after it has appeared.
class Test_Jump : public Component {
public:
    glm::vec3 startPos{0}, middlePos{0}, endPos{0};
    float duration = 1; ///< seconds

    void OnFirstFrame() override;
    const FieldList& Fields() const override;
};

/// Turns another object for ever.
class Test_Rotate : public Component {
public:
    Ref<SceneObject> rotateObj;
    glm::vec3 axis{0};
    float rotateSpeed = 10; ///< degrees a second

    void OnAfterFrame() override;
    const FieldList& Fields() const override;
};

/// Plays a cutscene below itself, without a mission around it.
class Test_Timeline : public Component {
public:
    Ref<SceneObject> cg_01; ///< a template

    void PlayCG();
    const FieldList& Fields() const override;
};
