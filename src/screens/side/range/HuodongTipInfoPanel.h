#pragma once

#include "app/ui/FairyUIBase.h"
#include "core/Types.h"

/// What a round of the side modes counts. At the range: the board to hit, hits and seconds. In the candy
/// defence: gifts and seconds, and each gain or loss as a number that moves.
class HuodongTipInfoPanel : public FairyUIBase {
public:
    static inline Ref<HuodongTipInfoPanel> Instance;

    void RefreshTimeText(float seconds) { text_time->SetText(static_cast<int>(seconds)); }
    void RefreshNumText(int now, int need);
    void PlayTimeTras() { minus->Play(); }
    static std::string GetTargetIcon();

    void OnInit() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    void MissionStateChangedCallback(MissionState old, MissionState current);
    void GiftCost(int cost, bool kill);
    void ChristmasGiftFly(glm::vec3 position, int score);
    void ShowKilledGuest(int cost);
    void DropNumber(int cost);
    void ShowGifts();

    Ref<ui::Text> text_time, text_num, text_gifttime, text_giftnumble;
    Ref<ui::Loader> Gloader_target;
    Ref<ui::Object> bg_setkillgift, bg_setgiftplus, bg_setgiftminus; ///< where numbers appear
    Ref<ui::Controller> eventstype, textcolor;
    Ref<ui::Transition> minus, giftshake;
};
