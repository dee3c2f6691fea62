/*
 * Registers no windows: the function has an empty body.
 */
#include "screens/side/Register.h"

void RegisterSideWindows() {}
