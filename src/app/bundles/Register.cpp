/*
 * Makes the bundle manager known as a component under a fixed name.
 */
#include "app/bundles/Register.h"

#include "app/bundles/BundlesManager.h"

void RegisterBundles() { RegisterComponent<BundlesManager>("BundlesManager"); }
