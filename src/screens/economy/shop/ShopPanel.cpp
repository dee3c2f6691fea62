/*
 * Shows the shop as four tabs, each with its own list. ShowTab does the whole change: it turns the
 * page, fills the tab buttons and then the list, and those buttons lead back to it with their
 * index. The payload picks the first tab.
 */
#include "screens/economy/shop/ShopPanel.h"

#include "app/ui/Texts.h"
#include "app/ui/TimeLeft.h"
#include "app/ui/payloads/Shops.h"
#include "core/TimeMgr.h"
#include "rules/economy/shop/ShopManager.h"
#include "screens/economy/shop/ShopListItem.h"

FIELDS(ShopPanel, select, btn_return, list_daily, list_gift, list_diamond, list_coin, list_btn, text_time)
FIELDS(ShopPanel::Tab, title)

namespace {
constexpr int Tabs = 4; ///< the first members of ShopCategory
}

void ShopPanel::OnAddEvent() { OnClick(btn_return, &ShopPanel::GoBack, UISound::Cancel); }

void ShopPanel::DoShowAnimation() {
    ShowTab(PayloadOrDefault<ShopPanelItem>().selectIndex);
    OnFrame();
}

void ShopPanel::ShowTab(int tab) {
    // A tab out of range goes to the nearest one: -1 opens tab 0 and 7 opens tab 3.
    tab = std::clamp(tab, 0, Tabs - 1);
    // The pages of the controller are one ahead of the tabs: tab 0 is page 1.
    select->Turn(tab + 1);
    list_btn.Fill(Tabs, {this, [this](const Tab& button, int index) {
                             button.title->SetText(Texts::Say("shopBtnTitle" + std::to_string(index)));
                             OnClick(button.self, [this, index] { ShowTab(index); });
                         }});
    list_btn->Choose(tab);

    const auto category = static_cast<ShopCategory>(tab);
    const ShopManager::Rows rows = category == ShopCategory::DayDiscount
                                       ? ShopManager::Instance()->DailyDeals()
                                       : ShopManager::Tab(category);
    // The lists must stand in the order of the tabs: tab 2 fills list_diamond.
    ui::List& list =
        *std::array{list_daily, list_gift, list_diamond, list_coin}[static_cast<std::size_t>(tab)];
    // Holds its own copy of rows, which has to outlast this call, and is set before the count so
    // that new entries draw from these rows.
    list.SetRenderer([rows](int index, ui::Group& entry) {
        dynamic_cast<ShopListItem&>(entry).Init(*rows.at(static_cast<std::size_t>(index)));
    });
    list.SetCount(static_cast<int>(rows.size()));
}

void ShopPanel::OnFrame() {
    text_time->SetText(HoursToSeconds(static_cast<int>(TimeMgr::Instance()->UntilMidnight())));
}
