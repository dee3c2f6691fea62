/*
 * Binds the type FestivalManager to the name that content uses.
 */
#include "rules/liveops/festivals/Register.h"

#include "rules/liveops/festivals/FestivalManager.h"

void RegisterFestivals() { RegisterComponent<FestivalManager>("FestivalManager"); }
