#pragma once

#include "app/ui/FairyUIBase.h"
#include "screens/frontend/guide/TipCard.h"

/// A tip that offers something. Only its button ends it.
class GameTipPlusWindow : public FairyUIBase {
public:
    /// The button runs `action`, and then the window goes. Without such a tip the action runs at once.
    static void ShowGameTipPluseWindow(std::string_view id, PanelAction action);
    static void HideGameTipPluseWindow();

    void OnAddEvent() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;
    const FieldList& Fields() const override;

private:
    void Accept();

    TipCard card;
    const GameTipEntity* freeClipGameTipEntity = nullptr;
    PanelAction freeClipAction;
};
