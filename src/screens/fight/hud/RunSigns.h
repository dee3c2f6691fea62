#pragma once

#include "engine/ui/Ui.h"

/// What the fight's window shows of a run: how far it has come, its lasting cards, and who waits at the end
/// of a turn or wants to be guarded.
class RunSigns : public Component {
public:
    void Begin(); ///< at every show

    void OnCreated() override;
    const FieldList& Fields() const override;

private:
    struct Mark : ui::View {
        Ref<ui::Loader> n93;
        const FieldList& Fields() const;
    };
    void RefreshBuff();
    void UpdateBar();
    void ShowPlate();

    ui::Cells<Mark> list_buff;
    Ref<ui::Object> bg_black;
    ui::Child<ui::Text> position{"lab_position.title"};
    ui::Child<ui::Loader> positionIcon{"lab_position.icon"}; ///< whether the run has an end
    Ref<ui::ProgressBar> bar_turn;
    ui::Child<ui::Text> plate{"plate.text_warning"};
    Ref<ui::Transition> trans_plate;
};
