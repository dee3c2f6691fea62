#pragma once

#include "engine/ui/Ui.h"

struct ExMissionEntity;

/// A link of the extra missions on the map: what it is called and what it pays. The one that pays the car
/// shows that, too, until it is passed.
class Com_mappart_Ex : public ui::Group {
public:
    static constexpr auto File = "Common/Com_mappart2";

    ui::Signal<const ExMissionEntity&> chosen; ///< an open one

    void Show(const ExMissionEntity& link, bool isOpen, bool isChosen);
    void ShowCar(bool isAhead);
    bool ShowUnlocking(); ///< once, when it has opened; whether that was now

    void OnBuilt() override;
    const FieldList& Fields() const override;

private:
    Ref<ui::Button> btn_level;
    Ref<ui::Object> ring, prize, pay;
    Ref<ui::Text> text_name;
    Ref<ui::Loader> car;
    Ref<ui::Controller> kind, state;
    Ref<ui::Transition> unlock, pulse;
    const ExMissionEntity* link_ = nullptr;
    bool isOpen_ = false;
};
