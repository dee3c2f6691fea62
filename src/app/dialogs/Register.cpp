/*
 * Binds the common dialog classes to their panel names, one call for each. The template argument
 * alone picks the class and the argument alone picks the name, so the two on a line must belong
 * together. A further dialog needs its include and its own line here.
 */
#include "app/dialogs/Register.h"

#include "app/dialogs/BuyBgWindow.h"
#include "app/dialogs/BuyTipPanel.h"
#include "app/dialogs/CommonBgPanel.h"
#include "app/dialogs/GetRewardWindow.h"
#include "app/dialogs/GradeWindow.h"
#include "app/dialogs/MissOutWindow.h"
#include "app/dialogs/SkipTimeWindow.h"
#include "app/dialogs/TipWindow.h"
#include "app/dialogs/VisionLowWindow.h"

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
