/*
 * Shows the gamble windows at chosen points of a run. PlayOn loads an invented run into
 * GambleManager, and the openings that use it add at most a small payload; the others work with
 * the state that the save brought.
 */
#include "Opening.h"

#include "app/ui/payloads/Modes.h"
#include "core/PanelName.h"
#include "rules/side/GambleManager.h"

namespace {

/// A run that has come far, for any step that follows.
void PlayOn(int round, bool isBombed) {
    GambleSaveData run;
    run.firstJoin = run.InGame = run.watchAdTime = true;
    run.curType = GambleType::FREE;
    run.curGambleLevel = round;
    // The same five rewards serve for every round, so they do not grow with the number passed in.
    run.rewardCodeList = {"Item_Coin_128500", "Item_Token_9420", "Item_Diamond_1255", "Weapon_110_1",
                          "Weapon_102_1"};
    run.RestartTime = isBombed;
    // A bool counts as 0 or 1 here, so a bombed run costs 60 and any other costs nothing.
    run.RestartCostDiamond = isBombed * 60;
    run.NeedReplay = isBombed;
    GambleManager::Instance()->Load(&run);
}

const Opening bomb(PanelName::GambleLoseWindow, "far", [] {
    PlayOn(42, true);
    return GambleLoseWindowItem{};
});
const Opening completed(PanelName::GambleLoseWindow, "won", [] {
    PlayOn(100, false);
    return GambleLoseWindowItem{true};
});
const Opening givenUp(PanelName::GambleQuitConfirmWindow, "far", [] {
    PlayOn(42, true);
    return std::any();
});
const Opening paused(PanelName::GambleQuitWindow, "far", [] {
    PlayOn(42, false);
    return std::any();
});
const Opening resumed(PanelName::GambleOutStartWindow, "far", [] {
    PlayOn(42, false);
    return std::any();
});

const Opening nextRun(PanelName::GambleOutStartWindow, "diamonds", [] {
    // No run is loaded here; only the first join is recorded on top of the player's own state.
    GambleManager::Instance()->SaveFirstJoin();
    return std::any();
});

const Opening weapon(PanelName::Com_GambleGetGun, "", [] { return Com_GambleGetGunItem{"Weapon_110_1"}; });
const Opening ownedWeapon(PanelName::Com_GambleGetGun, "owned", [] {
    // The payload is the same as for the new weapon above, so only this flag tells the two
    // pictures apart.
    GambleManager::Instance()->gunIsHave = true;
    return Com_GambleGetGunItem{"Weapon_110_1"};
});

} // namespace
