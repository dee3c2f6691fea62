#pragma once

#include "app/ui/FairyUIBase.h"

/// Asks before something is bought. The answers close it: `FairyUIManager::HideTipPane`.
class BuyTipPanel : public FairyUIBase {
public:
    Ref<ui::Text> text_info, text_item;
    Ref<ui::Button> btn_no, btn_yes;

    void DoShowAnimation() override;
    void OnLanguageChange() override;
    const FieldList& Fields() const override;

private:
    static bool IsFirstPurchase(); ///< of parts, before any tip has told of them
};
