/*
 * Makes the round's controller creatable by its name in content.
 */
#include "gameplay/side/candy/Register.h"

#include "gameplay/side/candy/TowerDefenseCtrl.h"

void RegisterCandyDefence() { RegisterComponent<TowerDefenseCtrl>("TowerDefenseCtrl"); }
