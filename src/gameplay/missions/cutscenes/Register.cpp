/*
 * Registers the cutscene components CGCtrl, CGCaption and PlayerCG under names equal to their
 * class names.
 */
#include "gameplay/missions/cutscenes/Register.h"

#include "gameplay/missions/cutscenes/CGCaption.h"
#include "gameplay/missions/cutscenes/CGCtrl.h"
#include "gameplay/missions/cutscenes/PlayerCG.h"

void RegisterCutscenes() {
    RegisterComponent<CGCtrl>("CGCtrl");
    RegisterComponent<CGCaption>("CGCaption");
    RegisterComponent<PlayerCG>("PlayerCG");
}
