#pragma once

#include "screens/frontend/map/Demands.h"

struct BundleDownloadState;

/// What waits in the chosen mission: its name, its reward, and what it asks for.
struct LevelCard : ui::View {
    Ref<ui::Text> text_kind, text_name, text_desc, text_load;
    Ref<ui::Object> reward;
    Ref<ui::ProgressBar> bar_load;
    ui::Cells<DemandLine> list_demands;
    Ref<ui::Button> btn_weapon, btn_upgrade, btn_start;
    Ref<ui::Controller> state;
    Ref<ui::Transition> turn;
    const FieldList& Fields() const;

    void Show(const MissionEntity& mission) const;
    void ShowDownload(const BundleDownloadState& download) const; ///< until the next Show
};
