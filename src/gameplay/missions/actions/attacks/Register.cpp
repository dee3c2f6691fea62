/*
 * Ties four script names to the component classes behind them, so that one call makes them all
 * known by name.
 */
#include "gameplay/missions/actions/attacks/Register.h"

#include "gameplay/missions/actions/attacks/Bomb.h"
#include "gameplay/missions/actions/attacks/Kill.h"
#include "gameplay/missions/actions/attacks/RPG.h"
#include "gameplay/missions/actions/attacks/Spawn.h"

void RegisterAttacks() {
    RegisterComponent<Kill>("Kill");
    RegisterComponent<RPG>("RPG");
    RegisterComponent<Bomb>("Bomb");
    RegisterComponent<Spawn>("Spawn");
}
