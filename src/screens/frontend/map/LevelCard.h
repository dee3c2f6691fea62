#pragma once

#include "screens/frontend/map/Demands.h"

struct BundleDownloadState;
struct ExMissionEntity;

/// What waits in the chosen mission: its name, its reward, and what it asks for.
struct LevelCard : ui::View {
    Ref<ui::Text> text_kind, text_name, text_desc, text_load;
    Ref<ui::Object> reward;
    Ref<ui::Loader> car; ///< that is driven
    Ref<ui::ProgressBar> bar_load;
    ui::Cells<DemandLine> list_demands;
    Ref<ui::Button> btn_weapon, btn_upgrade, btn_start;
    Ref<ui::Controller> state, kind;
    Ref<ui::Transition> turn;
    const FieldList& Fields() const;

    void Show(const MissionEntity& mission) const;
    void Show(const ExMissionEntity& link) const;
    void ShowDownload(const BundleDownloadState& download) const; ///< until the next Show

private:
    void ShowWords(const std::string& what, const std::string& nameId, const std::string& descId) const;
    void ShowPay(const std::string& icon, int base, int energy) const;
    void ShowDemands(const MissionEntity& mission) const;
};
