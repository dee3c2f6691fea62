#pragma once

#include "engine/ui/Ui.h"
#include "engine/ui/contents/Holder.h"
#include "engine/world/SceneObject.h"

/// Common/WeaponView: a weapon's model in a window, with the parts that the player has on it. While its
/// bundle is on the way it shows how far that has come. The model ends with the window.
class WeaponView : public ui::View {
public:
    const FieldList& Fields() const;

    /// In place of the one before. False while it has to be fetched: ask `HasArrived` in each frame.
    bool Show(const std::string& weaponID);
    bool HasArrived(); ///< true in the one frame in which a fetched model appears
    void Clear();

    const std::string& WeaponID() const { return weaponID_; }
    SceneObject* Model() const { return model_.Get(); } ///< null without one

    void Turn(float degrees) const;                                ///< about the upright axis
    void Swing(glm::vec3 from, glm::vec3 to, float seconds) const; ///< between two angles, for ever

private:
    void MakeModel();
    void ShowProgress() const;

    Ref<ui::Holder> graph;
    Ref<ui::ProgressBar> bar;
    Ref<ui::Button> btn_redownload;
    Ref<ui::Controller> Download;
    Ref<ui::Transition> redownload;

    std::string weaponID_;
    Ref<SceneObject> model_;
    bool isDownload_ = false;
};

/// A clone of this template in the holder, which ends with it. Null when there is no such template.
SceneObject* HoldEffect(ui::Holder& holder, const std::string& path);
