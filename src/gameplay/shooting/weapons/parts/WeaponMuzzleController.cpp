/*
 * Lists firePoint after the fields that the base class already has.
 */
#include "gameplay/shooting/weapons/parts/WeaponMuzzleController.h"

FIELDS_AFTER(WeaponComponetCtrl, WeaponMuzzleController, firePoint)
