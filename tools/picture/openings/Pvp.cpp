/*
 * Supplies payloads for the windows around a match between players: the briefing, a purchase
 * question, the season's end, a new rank and the result. The briefing is filled with virtual
 * players, the others with fixed values or texts looked up by key.
 */
#include "Opening.h"

#include "app/ui/Texts.h"
#include "app/ui/payloads/Modes.h"
#include "app/ui/payloads/Shops.h"
#include "core/PanelName.h"
#include "rules/pvp/PvpMgr.h"
#include "screens/pvp/AnnoWindow.h"
#include "screens/pvp/PvpLevelUpPanel.h"

namespace {

PvpMissionBiefingItem Match(int each) {
    // The sides come from two separate calls with the same arguments; Match(4) asks for four
    // players on each.
    return {PvpMgr::InitVirtualPlayers(each, 1), PvpMgr::InitVirtualPlayers(each, 1)};
}

const Opening duel(PanelName::PvpMissionBiefingPanel, "", [] { return Match(1); });
const Opening teams(PanelName::PvpMissionBiefingPanel, "teams", [] { return Match(4); });
const Opening question(PanelName::PvpShopBuyTipWindow, "", [] {
    return PvpShopBuyTipWindowItem{Texts::Say("popup_tokenbuy_desc", {"600"}),
                                   Texts::Say("lottery_luxurybox")};
});
const Opening seasonOver(PanelName::AnnoWindow, "", [] { return AnnoWindowItem{"Item_Diamond_20"}; });
const Opening rankUp(PanelName::PvpLevelUpPanel, "",
                     [] { return PvpLevelUpPanelItem{.iconUrl = "ui://Common/rank_3"}; });
const Opening won(PanelName::PVPupPanel, "won", [] {
    // The three scores have to agree: 390 + 30 = 420.
    return PVPupPanelItem{.isPvpOver = true,
                          .PvpMode = PvpMode::Solo,
                          .oldScore = 390,
                          .newScore = 420,
                          .addScore = 30,
                          .win = true};
});

} // namespace
