/*
 * Supplies the player cards with which the user detail window can be shown. Three openings share
 * one fully filled player through CardFrom, and their payloads differ only in the RankMode beside
 * it. The fourth builds a player with hardly any data, for the other extreme.
 */
#include "Opening.h"

#include "core/PanelName.h"
#include "rules/pvp/Player.h"
#include "screens/leaderboards/UserDetailWindow.h"

namespace {

/// Somebody who has been everywhere, seen from one of the boards.
UseDescWindowItem CardFrom(RankMode board) {
    // Each call makes a new Player, so a change made through one payload does not reach the
    // others. Designated initializers must follow the order in which Player declares its fields.
    return {std::make_shared<Player>(Player{.uid = "123456789",
                                            .nickname = "SwiftButton",
                                            .country = "7",
                                            .winnum = 61,
                                            .playnum = 92,
                                            .score = 3139,
                                            .level = 8,
                                            .rank = 1,
                                            .equips = "3*9*15*21",
                                            .fightPower = 1760,
                                            .agentMaxScore = 1284500,
                                            .agentMaxRound = 34,
                                            .realWeapon = "104",
                                            .pvpRepeatWin = 12,
                                            .pvpEnterPeriod = 92,
                                            .pvpWinPeriod = 61,
                                            .racingBestDis = 31'250,
                                            .racingCarID = "102"}),
            board};
}

const Opening duellist(PanelName::UserDetailWindow, "", [] { return CardFrom(RankMode::PVP_Solo); });
const Opening runner(PanelName::UserDetailWindow, "agent", [] { return CardFrom(RankMode::AGENT_Normal); });
const Opening driver(PanelName::UserDetailWindow, "racing", [] { return CardFrom(RankMode::Racing_Loop); });
const Opening stranger(PanelName::UserDetailWindow, "stranger", [] {
    // Only three fields are given; the rest keep what Player's own defaults or value
    // initialization yield, so the window also meets a player without equipment, country or
    // scores.
    return UseDescWindowItem{std::make_shared<Player>(Player{.uid = "9", .nickname = "W", .level = 1}),
                             RankMode::PVP_Solo};
});

} // namespace
