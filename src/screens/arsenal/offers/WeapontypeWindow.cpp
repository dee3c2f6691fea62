/*
 * Sends the player to the library's rifles or lets the window go. Quitting plays the closing
 * transition and hands it DestoryCurPanel, while the way to the library removes the panel
 * directly.
 */
#include "screens/arsenal/offers/WeapontypeWindow.h"

#include "screens/arsenal/showing/ArsenalWays.h"

FIELDS(WeapontypeWindow, btn_quxiao, btn_shenji, close)

void WeapontypeWindow::OnAddEvent() {
    OnDecision(
        btn_quxiao,
        [this] {
            close->Play({this, &WeapontypeWindow::DestoryCurPanel});
        },
        UISound::Cancel);
    OnDecision(btn_shenji, &WeapontypeWindow::GoToLibrary);
}

void WeapontypeWindow::GoToLibrary() {
    OpenLibrary(TiaoZhuanType::PVPToWeapon, WeaponType::Sniper);
    DestoryCurPanel();
}
