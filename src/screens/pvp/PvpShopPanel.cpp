/*
 * Lists the token shop with one cell for each row of lstPvpShopEntity, and counts down to the
 * settlement of the solo ladder. OnAddEvent installs the renderer, each showing sets the count
 * anew, and OnFrame keeps the clock.
 */
#include "screens/pvp/PvpShopPanel.h"

#include "app/ui/TimeLeft.h"
#include "core/HouseNews.h"
#include "core/TimeMgr.h"
#include "data/rows/Pvp.h"
#include "data/tables/ConfigManager.h"
#include "rules/leaderboards/RankMgr.h"
#include "screens/frontend/guide/GuidManager.h"
#include "screens/pvp/PvpShopItem.h"

FIELDS(PvpShopPanel, btn_close, list_all, graph_hudtouch, season, text_time)

void PvpShopPanel::OnAddEvent() {
    OnClick(btn_close, &PvpShopPanel::GoBack, UISound::Cancel);
    graph_hudtouch->clicked.Set([] { EngineNotifications::RaiseZhuangTaiAction(); });
    list_all->SetRenderer([](int index, ui::Group& cell) {
        const auto row = static_cast<std::size_t>(index);
        // The cast is by reference, so a cell of another class throws std::bad_cast. The list's
        // item has to be registered as PvpShopItem.
        dynamic_cast<PvpShopItem&>(cell).Init(ConfigManager::Instance()->lstPvpShopEntity[row]);
    });
}

void PvpShopPanel::DoShowAnimation() {
    FairyUIBase::DoShowAnimation();
    list_all->SetCount(static_cast<int>(ConfigManager::Instance()->lstPvpShopEntity.size()));
    GuidManager::Instance()->TellOnce("tip024", [] { GuidManager::Instance()->ShowGameTipWindow("tip025"); });
}

void PvpShopPanel::OnFrame() {
    const Date end = RankMgr::GetPvpSettleTime(PvpMode::Solo);
    season->SetVisible(end >= TimeMgr::Instance()->NowTime());
    text_time->SetText(SayTimeLeft("daojishi_key", end));
}
