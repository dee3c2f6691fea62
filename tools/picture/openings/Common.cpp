/*
 * Opens the messages that many areas share: a short tip, rewards in several amounts and the
 * question before a purchase. The tip and the rewards travel in the payload, while the purchase is
 * left in the UI manager.
 */
#include "Opening.h"

#include "app/ui/FairyUIManager.h"
#include "app/ui/payloads/Messages.h"
#include "core/PanelName.h"
#include "rules/economy/Exchange.h"

namespace {

const Opening toast(PanelName::TipWindow, "", [] { return TipWindowItem{.languageID = "fullPower_tip"}; });

const Opening oneReward(PanelName::GetRewardWindow, "", [] {
    return GetRewardWindowItem{.listGetRewardItems = {{GetRewardType::Item, "Coin", 1500}}};
});

const Opening manyRewards(PanelName::GetRewardWindow, "many", [] {
    using enum GetRewardType;
    // Mixes the three kinds of reward, with amounts from 1 to 12000, to show short and long
    // numbers side by side.
    return GetRewardWindowItem{.listGetRewardItems = {{Item, "Coin", 12000},
                                                      {Item, "Diamond", 30},
                                                      {Item, "LuxuryBox", 2},
                                                      {Weapon, "102", 1},
                                                      {Equipment, "106", 1},
                                                      {Item, "Token", 450}}};
});

/// As for who owns these pieces: `given "owns gear 201, .."`.
const Opening ownedRewards(PanelName::GetRewardWindow, "owned", [] {
    // The rewards and the description come from the same Exchange, so the list and the text below
    // speak of the same four pieces.
    const Exchange came = Exchange::Of("Equipment_201_1,Equipment_202_1,Equipment_203_1,Equipment_204_1");
    return GetRewardWindowItem{.listGetRewardItems = came.rewards, .descString = came.description};
});

const Opening purchase(PanelName::BuyTipPanel, "", [] {
    const auto close = [] { FairyUIManager::Instance()->HideTipPane(); };
    // Yes and no share one action that only hides the pane, so a tap on either buys nothing.
    // PayloadOf runs before the window is shown, so the item is in place by then.
    FairyUIManager::Instance()->tipItem = {.info = Texts::Say("popup_candy_desc", {"2400"}),
                                           .itemInfo = "Waxwing",
                                           .yesAction = close,
                                           .noAction = close};
    return std::any();
});

} // namespace
