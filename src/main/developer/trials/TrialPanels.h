#pragma once

#include "main/developer/trials/TrialButtons.h"

/// Shows and hides the trial panels, which are templates of their own name below `trials/`.
class Panel_Mgr : public Component {
public:
    enum class PanelName { Panel_1, Panel_2 };

    Ref<SceneObject> uiRoot; ///< else its own object

    void ShowPanel(PanelName panel);
    void HidePanel(PanelName panel, bool destroy);
    const FieldList& Fields() const override;

private:
    std::map<PanelName, Ref<SceneObject>> pool_;
};

/// Dresses a figure again and again, to see what that costs.
class Panel_1 : public TrialButtons {
public:
    Ref<SceneObject> modelContainer;
    bool destroyPanel = false; ///< when it is left

    void OnCreated() override;
    void OnEnabled() override;
    const FieldList& Fields() const override;

private:
    void LoadModel() const;
    void GoOn() const;
};

/// Shows one of two weapons as the shop does, to see what changing them costs.
class Panel_2 : public TrialButtons {
public:
    Ref<SceneObject> gunContainer;

    void OnCreated() override;
    void OnEnabled() override;
    const FieldList& Fields() const override;

private:
    void ShowWeapon(std::string_view id) const;
    void GoBack() const;
};
