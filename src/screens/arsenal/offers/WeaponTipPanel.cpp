/*
 * Tells the player which class of weapon a fight wants and offers three ways on: start anyway,
 * visit the library or go back. DoShowAnimation copies the payload into item_, and the button
 * handlers take the class, the reason and the action from that copy.
 */
#include "screens/arsenal/offers/WeaponTipPanel.h"

#include "screens/arsenal/showing/ArsenalWays.h"

FIELDS(WeaponTipPanel, btn_quit, btn_arsenal, btn_strat, wanted)

void WeaponTipPanel::OnAddEvent() {
    OnDecision(btn_quit, &WeaponTipPanel::DestoryCurPanel, UISound::Cancel);
    OnDecision(btn_strat, &WeaponTipPanel::StartAnyway);
    OnDecision(btn_arsenal, &WeaponTipPanel::GoToLibrary);
}

void WeaponTipPanel::DoShowAnimation() {
    item_ = PayloadOrDefault<WeaponTipWindowItem>();
    wanted->Turn(item_.classify == WeaponClassify::Sniper  ? "rifle"
                 : item_.classify == WeaponClassify::Rpg   ? "launcher"
                 : item_.classify == WeaponClassify::Sling ? "sling"
                                                           : "other");
}

void WeaponTipPanel::StartAnyway() {
    // Copied out before the panel goes, so that the call below doesn't depend on item_.
    const PanelAction start = item_.yesAction;
    DestoryCurPanel();
    if (start)
        start();
}

void WeaponTipPanel::GoToLibrary() {
    // Only Sniper opens the library on rifles; Rpg, Sling and the rest all lead to Special.
    OpenLibrary(item_.reason,
                item_.classify == WeaponClassify::Sniper ? WeaponType::Sniper : WeaponType::Special);
    DestoryCurPanel();
}
