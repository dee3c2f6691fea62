#pragma once

#include "engine/ui/Ui.h"

struct LevelEntity;
struct MissionEntity;

/// A level on the map, with the gift, the wheel and the side tasks that hang on it.
class Com_mappart : public ui::Group {
public:
    static constexpr auto File = "Common/Com_mappart";

    struct SideMark : ui::View {
        static constexpr auto File = "Common/MapSideTask";
        Ref<ui::Controller> state, chosen;
        Ref<ui::Transition> unlock;
        const FieldList& Fields() const;
    };

    ui::Signal<const MissionEntity&> chosen; ///< the level or one of its side tasks, open

    void Show(const MissionEntity& level, const MissionEntity* choice);
    /// Of whatever has opened here since the player last looked; whether there was something.
    bool ShowUnlocking();

    static void OpenWheel(const MissionEntity& level);

    void OnBuilt() override;
    const FieldList& Fields() const override;

private:
    void ShowFace(const LevelEntity& row);
    void ShowGifts();
    void ShowSideTasks(const MissionEntity* choice);
    void Choose(const MissionEntity& mission, bool isOpen);
    void Take(void (*take)(const MissionEntity&));

    Ref<ui::Button> btn_level, btn_gift, btn_spin;
    Ref<ui::Object> face, text_number, text_boss, ring;
    Ref<ui::Controller> kind, state;
    Ref<ui::Transition> unlock, pulse;
    std::vector<SideMark> sideMarks_;
    const MissionEntity* level_ = nullptr;
    bool isOpen_ = false;
};
