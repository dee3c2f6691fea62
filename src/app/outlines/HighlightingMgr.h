#pragma once

#include "app/outlines/HighlightingCtrl.h"
#include "core/TSingleton.h"
#include "core/Types.h"

/// Colours of outlines, and which cameras draw them: only in missions of the story, and no longer once the
/// mission is decided, and in matches.
class HighlightingMgr : public TSingleton<HighlightingMgr> {
public:
    bool apply = true;
    glm::vec3 enemyColor{0.95f, 0.1f, 0.2f};
    glm::vec3 alliedColor{0.35f, 0.75f, 0.45f};
    glm::vec3 scenePropColor{0.95f, 0.85f, 0.45f};

    /// Lets this camera draw outlines.
    void InitHighlightingEffect(SceneObject& camera, int downSampling, int iterations, float minSpread,
                                float spread, float intensity) const;
    static HighlightingCtrl& InitHighlightingCtrl(SceneObject& object, std::optional<glm::vec3> colour = {});

    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    void MissionStateChangedCallback(MissionState old, MissionState current);
};
