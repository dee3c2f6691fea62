#include "rules/services/Register.h"

#include "rules/services/IOSHelper.h"
#include "rules/services/QVSDKManager.h"

void RegisterServices() {
    RegisterComponent<QVSDKManager>("QVSDKManager");
    RegisterComponent<IOSHelper>("IOSHelper");
}
