#include "arsenal/Register.h"

#include "arsenal/WeaponManager.h"

void RegisterArsenal() { RegisterComponent<WeaponManager>("WeaponManager"); }
