/*
 * Gives the user detail window an invented rival, so that it can be drawn without a real opponent.
 */
#include "Opening.h"

#include "app/ui/Payloads.h"
#include "rules/pvp/Player.h"

namespace {

const Opening rival(PanelName::UserDetailWindow, "", [] {
    // The shared pointer owns a copy of this Player, which lives on with the payload. Fields left
    // out keep their defaults, and the named ones have to follow the order of their declaration.
    return UseDescWindowItem{std::make_shared<Player>(Player{.nickname = "Falcon",
                                                             .country = "7",
                                                             .score = 420,
                                                             .level = 3,
                                                             .rank = 12,
                                                             .equips = "3*104*205",
                                                             .fightPower = 880,
                                                             .realWeapon = "104",
                                                             .pvpEnterPeriod = 14,
                                                             .pvpWinPeriod = 9}),
                             RankMode::PVP_Solo};
});

} // namespace
