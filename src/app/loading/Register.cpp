#include "app/loading/Register.h"

#include "app/loading/EmptyMission.h"

void RegisterLoading() { RegisterComponent<EmptyMission>("EmptyMission"); }
