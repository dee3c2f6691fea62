/*
 * Ties four box panels to their PanelName entries. It also registers the BoxPrize view, which the
 * opening panel adds once for each prize, and a component that is known by a string name.
 */
#include "screens/economy/boxes/Register.h"

#include "core/PanelName.h"
#include "screens/economy/boxes/BoxProbabilityPanel.h"
#include "screens/economy/boxes/CommonBoxPanel.h"
#include "screens/economy/boxes/SupplyBoxOpenPanel.h"

void RegisterBoxWindows() {
    RegisterWindow<BoxProbabilityPanel>(PanelName::BoxProbabilityPanel);
    RegisterWindow<CommonBoxPanel>(PanelName::CommonBoxPanel);
    RegisterWindow<SupplyBoxPanel>(PanelName::SupplyBoxPanel);
    RegisterWindow<SupplyBoxOpenPanel>(PanelName::SupplyBoxOpenPanel);
    ui::RegisterView<BoxPrize>();
    RegisterComponent<SupplyBoxPriManager>("SupplyBoxPriManager");
}
