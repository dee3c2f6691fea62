#pragma once

#include "app/ui/FairyUIBase.h"

/// The box at the end of a whole run. It opens once, and then the result shows.
class AirDropWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnDestroyed() override;
    const FieldList& Fields() const override;

private:
    void Open();
    void ShowReward();

    Ref<ui::Button> btn_open;
    Ref<ui::Holder> Ggraph_effect;
    Ref<ui::Loader> AirDrop;
};
