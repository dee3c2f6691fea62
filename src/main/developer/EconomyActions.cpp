/*
 * Gives the terminal its orders for energy, tickets, currencies, boxes and spins. Most changes of
 * stock go through AddToStock, where a negative amount takes away. BringStockTo builds on it to
 * reach a fixed count. The other orders call a manager or open a panel directly.
 */
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "main/developer/DeveloperAction.h"
#include "rules/economy/ItemManager.h"
#include "rules/economy/draws/BoxManager.h"
#include "screens/economy/wheels/NewSpinPanel.h"

namespace {

void AddToStock(ItemType type, int amount) { ItemManager::Instance()->AddItem(type, amount); }
// Adds the difference between the wanted count and the present one, so it works in both
// directions: for a target of 1, a stock of 70 gets -69 and a stock of 0 gets 1.
void BringStockTo(ItemType type, int count) {
    AddToStock(type, count - ItemManager::Instance()->GetItem(type));
}

} // namespace

DeveloperActions EconomyActions() {
    using enum ItemType;
    // CostPower and CostTicket add -1 without looking at the stock here, while TestCost goes
    // through ItemManager::Cost.
    return {
        {"AddPower", "adds 50 energy", [] { AddToStock(Power, 50); }},
        {"TestAdd", "adds 1 energy", [] { AddToStock(Power, 1); }},
        {"CostPower", "takes 1 energy", [] { AddToStock(Power, -1); }},
        {"TestCost", "spends 5 energy, if there is so much", [] { ItemManager::Instance()->Cost(Power, 5); }},
        {"CostAllPower", "sets energy to 1", [] { BringStockTo(Power, 1); }},
        {"AddTicket", "adds 100 tickets", [] { AddToStock(Ticket, 100); }},
        {"CostTicket", "takes 1 ticket", [] { AddToStock(Ticket, -1); }},
        {"CostTicketMax", "takes all tickets", [] { BringStockTo(Ticket, 0); }},
        {"ShowTicketWindow", "opens the window that sells tickets",
         [] { FairyUIManager::Instance()->ShowPanelNew(PanelName::TicketWindow); }},
        {"TestRandom", "adds 1,000,000 diamonds", [] { AddToStock(Diamond, 1'000'000); }},
        {"AddToken", "adds 10,000 tokens", [] { AddToStock(Token, 10'000); }},
        {"CostCurr", "takes all coins, diamonds and tokens",
         [] {
             // Each currency gets its own difference, since the three stocks are unrelated.
             for (const ItemType type : {Coin, Diamond, Token})
                 BringStockTo(type, 0);
         }},
        {"AddSupplyboxTime", "counts one luxury box towards the sure prize",
         [] { BoxManager::Instance()->AddGetTreasureTime(); }},
        {"OpenSpinPanel", "opens the lucky spin of level 1-20",
         [] {
             // The two numbers are the first and the last level of the spin that the panel is to
             // show.
             FairyUIManager::Instance()->ShowPanelNew(PanelName::NewSpinPanel, NewSpinPanelItem{1, 20});
         }},
        {"AddCandy", "grants 100,000 candy",
         [] { ItemManager::Instance()->AddAllReward("Item_Candy_100000", true); }},
    };
}
