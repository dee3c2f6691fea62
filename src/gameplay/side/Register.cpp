#include "gameplay/side/Register.h"

void RegisterSideModes() {}
