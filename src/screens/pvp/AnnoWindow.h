#pragma once

#include "app/ui/FairyUIBase.h"

struct AnnoWindowItem {
    std::string rewardCode{};
};

/// Tells that a season has ended, and pays for it.
class AnnoWindow : public FairyUIBase {
public:
    void OnAddEvent() override;
    void DoShowAnimation() override;
    const FieldList& Fields() const override;

    /// Opens it for the best rank of the season, which is forgotten then.
    static void RewardCompensate();

private:
    Ref<ui::Button> btn_claim;
    Ref<ui::Loader> gloader_awardbg, gloader_awardicon;
    Ref<ui::Text> text_awardnumber;
};
