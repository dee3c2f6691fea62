#pragma once

#include "app/ItemSnatch.h"
#include "app/ui/FairyUIBase.h"
#include "screens/arsenal/showing/WeaponView.h"

struct DescWindowItem {
    ItemSnatch Item{};
};

/// A look at the grand prize of the jackpot: the weapon's model, or a figure that wears the piece. It waits
/// for the bundles of both. Takes a DescWindowItem.
class DescWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

private:
    void ShowModel();

    Ref<ui::Holder> Ggraph_Mode;
    WeaponView weapon;
    Ref<ui::Object> Gloader_icon, text_name, text_desc, btn_close, btn_redownload;
    Ref<ui::ProgressBar> bar;
    Ref<ui::Controller> download;
    Ref<ui::Transition> redownload, close;

    ItemSnatch Item;
    bool tryDownload = false;
    Ref<SceneObject> player; ///< only while the window shows
};
