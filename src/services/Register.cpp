/*
 * Registers the two service components under their names as text.
 */
#include "services/Register.h"

#include "services/IOSHelper.h"
#include "services/QVSDKManager.h"

void RegisterServices() {
    RegisterComponent<QVSDKManager>("QVSDKManager");
    RegisterComponent<IOSHelper>("IOSHelper");
}
