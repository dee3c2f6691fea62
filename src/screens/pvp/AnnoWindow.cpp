/*
 * Shows the reward named by a code and pays it when the button is pressed. RewardCompensate opens
 * the window with the season reward of the highest rank and then sets the score to 0, so a second
 * call finds nothing to pay.
 */
#include "screens/pvp/AnnoWindow.h"

#include "app/ui/FairyUIManager.h"
#include "core/DebugUtil.h"
#include "core/GameUtil.h"
#include "core/PanelName.h"
#include "data/tables/ConfigManager.h"
#include "rules/economy/ItemManager.h"
#include "rules/pvp/PvpMgr.h"

FIELDS(AnnoWindow, btn_claim, gloader_awardbg, gloader_awardicon, text_awardnumber)

void AnnoWindow::OnAddEvent() {}

void AnnoWindow::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    const std::string code = PayloadOrDefault<AnnoWindowItem>().rewardCode;
    if (code.empty())
        return CloseForLackOfPayload();
    gloader_awardbg->SetIcon(ItemManager::GetRankIcon(code));
    gloader_awardicon->SetIcon(ItemManager::GetItemacAniIconUrlByCode(code));
    // The count is the last part of the code: one that ends in _50 gives ×50.
    text_awardnumber->SetText("×" + GameUtil::ToListString(code, '_').back());
    OnDecision(btn_claim, [this, code] {
        ItemManager::Instance()->AddAllReward(code, true);
        DestoryCurPanel();
    });
}

void AnnoWindow::RewardCompensate() {
    const PvpRankEntity* rank =
        ConfigManager::Instance()->GetPvpRankEntityByLevel(PvpMgr::HeightLevelCurrent());
    // Without a score or a rank nothing opens, and the score is left as it is.
    if (PvpMgr::GetHeightScore() <= 0 || !rank)
        return;
    DebugUtil::LogTrace("rankEntity.seasonReward:" + rank->seasonReward);
    FairyUIManager::Instance()->ShowPanelNew(PanelName::AnnoWindow, AnnoWindowItem{rank->seasonReward});
    PvpMgr::SetHeightScore(0);
}
