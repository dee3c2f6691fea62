/*
 * Lists firePoint as a field after those of WeaponComponetCtrl.
 */
#include "rules/arsenal/models/WeaponMuzzleController.h"

FIELDS_AFTER(WeaponComponetCtrl, WeaponMuzzleController, firePoint)
