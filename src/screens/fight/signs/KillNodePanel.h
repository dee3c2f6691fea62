#pragma once

#include "app/ui/FairyUIBase.h"

struct KillTipElement;
class KillTipItem;

/// The window of kill banners, one at a time, and of damage numbers. Shows what the hub tells it.
class KillNodePanel : public FairyUIBase {
public:
    void OnInit() override;

    /// Dropped while another banner shows.
    void KillItemCallBack(const KillTipElement& element);
    /// Pixels from the upper left; the number rises from there.
    void HurtNumShow(int amount, bool critical, glm::vec3 place);

private:
    Ref<KillTipItem> curKillTipItem;
};
