#pragma once

/// Makes the windows of this room known by their names.
void RegisterWeaponUpgrade();
