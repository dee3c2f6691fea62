/*
 * Binds the class Diamonds to Common/Diamonds, so that the component counts by itself.
 */
#include "screens/common/purse/Register.h"

#include "screens/common/purse/Price.h"

void RegisterPurse() { ui::RegisterClass<Diamonds>("Common/Diamonds"); }
