#include "rules/arsenal/Register.h"

#include "rules/arsenal/WeaponManager.h"

void RegisterArsenal() { RegisterComponent<WeaponManager>("WeaponManager"); }
