#pragma once

#include "support/Printing.h"
#include "support/ScriptedPlayer.h"

#include <gtest/gtest.h>

/// The real game at its title, and the test as its player: ScriptedPlayer.h says what he can do. Managers
/// are asked as everywhere, by `Instance()`.
///     using ShopTest = GameTest;
///     TEST_F(ShopTest, WhatWasBoughtOutlastsTheProgram) {
///         Give("passed up to 1-14, 5000 coins");
///         Show(PanelName::ShopPanel);
///         Tap(PanelName::ShopPanel, "list_offers[2].btn_buy");
///         Restart();
///         EXPECT_EQ(Count(ItemType::Coin), 3800);
///     }
class GameTest : public testing::Test, public ScriptedPlayer {
protected:
    using ScriptedPlayer::Run;

    explicit GameTest(const Beginning& beginning = {}) : ScriptedPlayer(beginning) {}
};
