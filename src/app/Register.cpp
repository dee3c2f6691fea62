/*
 * Ties two component types to the names that the start scene uses.
 */
#include "app/Register.h"

#include "app/GameController.h"
#include "app/GameManager.h"

void RegisterApp() {
    RegisterComponent<GameController>("GameController");
    RegisterComponent<GameManager>("GameManager");
}
