/*
 * Ties each trial component to the text name under which it can be asked for.
 */
#include "main/developer/trials/Register.h"

#include "main/developer/trials/SecurityMgr.h"
#include "main/developer/trials/SmallTrials.h"
#include "main/developer/trials/Test_WeaponCtrl.h"
#include "main/developer/trials/TrialPanels.h"

void RegisterTrials() {
    // The text is matched as data, not checked by the compiler: after renaming a class, keep the
    // string that existing content uses.
    RegisterComponent<Panel_1>("Panel_1");
    RegisterComponent<Panel_2>("Panel_2");
    RegisterComponent<Panel_Mgr>("Panel_Mgr");
    RegisterComponent<SecurityMgr>("SecurityMgr");
    RegisterComponent<Test_FeiNieEr>("Test_FeiNieEr");
    RegisterComponent<Test_Jump>("Test_Jump");
    RegisterComponent<Test_Rotate>("Test_Rotate");
    RegisterComponent<Test_Timeline>("Test_Timeline");
    RegisterComponent<Test_WeaponCtrl>("Test_WeaponCtrl");
}
