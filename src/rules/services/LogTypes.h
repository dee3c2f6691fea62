/*
 * Holds the identifiers that logs carry.
 */
#pragma once

// By their numbers in the host's logs.

enum class GuideStep {
    // Counts up to Level4Start = 6; a step put in between shifts the later numbers.
    StartVideo = 1,
    GuideLevel2Start,
    GuideLevel3Start,
    GuideEnterWeaponPanel,
    GuideGetWeapon,
    Level4Start
};

enum class ButtonType { GpsButton = 5, LevelEndAdButton = 6, MallButton = 11, PassAdButton = 12 };

/// Sent by their names.
enum class StreamEventType {
    pass_level_10,
    pass_level_20,
    pass_level_30,
    rare_box_ad,
    rare_box_1,
    luxury_box_1,
    luxury_box_10,
    SugarShop,
    Spin_AD,
    Spin_Gem,
    Jackpot_AD,
    Jackpot_Gem,
    Gamble_EndLevel,
    Gamble_GemCost,
    Gamble_ReplayTime,
    // SendStreamEvent sizes its names by this member, so it stays last.
    Gamble_Reward
};
