/*
 * Ties the shared dialog classes to their panel names in a single call. Callers such as
 * SaveTroubleTeller and CommonBoxPanel then deal with PanelName values or the window manager and
 * need not include the window classes themselves.
 */
#include "screens/common/dialogs/Register.h"

#include "core/PanelName.h"
#include "screens/common/dialogs/BuyBgWindow.h"
#include "screens/common/dialogs/BuyTipPanel.h"
#include "screens/common/dialogs/CommonBgPanel.h"
#include "screens/common/dialogs/GetRewardWindow.h"
#include "screens/common/dialogs/GradeWindow.h"
#include "screens/common/dialogs/MissOutWindow.h"
#include "screens/common/dialogs/SkipTimeWindow.h"
#include "screens/common/dialogs/TipWindow.h"
#include "screens/common/dialogs/VisionLowWindow.h"

// Each class is paired with its own PanelName. A further shared dialog needs its header included
// above and a line here.
void RegisterCommonDialogs() {
    RegisterWindow<TipWindow>(PanelName::TipWindow);
    RegisterWindow<BuyTipPanel>(PanelName::BuyTipPanel);
    RegisterWindow<GetRewardWindow>(PanelName::GetRewardWindow);
    RegisterWindow<BuyBgWindow>(PanelName::BuyBgWindow);
    RegisterWindow<MissOutWindow>(PanelName::MissOutWindow);
    RegisterWindow<CommonBgPanel>(PanelName::CommonBgPanel);
    RegisterWindow<SkipTimeWindow>(PanelName::SkipTimeWindow);
    RegisterWindow<GradeWindow>(PanelName::GradeWindow);
    RegisterWindow<VisionLowWindow>(PanelName::VisionLowWindow);
}
