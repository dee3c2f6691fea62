#pragma once

#include "engine/world/SceneObject.h"

/// Fills a mission scene: puts the level of the chosen mission into its container. A mission whose level is
/// missing or broken leads back to the menus.
class MissionLoader : public Component {
public:
    Ref<SceneObject> container;

    void OnFirstFrame() override { LoadMissionEntities(); }
    const FieldList& Fields() const override;

    static void GiveUp(); ///< the level that was loaded cannot begin: back to the menus

private:
    void LoadMissionEntities();
    void Fill(SceneObject* original);
    Routine ReturnToMenus();
};
