/*
 * Registers the window, its place and the mission under the names that content uses.
 */
#include "gameplay/side/theatre/Register.h"

#include "gameplay/side/theatre/TheatresCtrl.h"

void RegisterTheatre() {
    RegisterComponent<TheatreBase>("TheatreBase");
    RegisterComponent<TheatreSpawn>("TheatreSpawn");
    RegisterComponent<TheatresCtrl>("TheatresCtrl");
}
