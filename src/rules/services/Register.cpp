/*
 * Registers the host service, the SDK manager and the notch helper under their class names.
 */
#include "rules/services/Register.h"

#include "host/HostService.h"
#include "rules/services/IOSHelper.h"
#include "rules/services/QVSDKManager.h"

void RegisterServices() {
    RegisterComponent<HostService>("HostService");
    RegisterComponent<QVSDKManager>("QVSDKManager");
    RegisterComponent<IOSHelper>("IOSHelper");
}
