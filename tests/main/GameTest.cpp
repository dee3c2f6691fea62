#include "app/GameManager.h"
#include "app/ui/Texts.h"
#include "main/Game.h"

#include <gtest/gtest.h>

namespace {

TEST(GameTest, SpeaksTheWantedLanguageInThisRunOnly) {
    Preferences preferences;
    Game game(1, "Start", "ru");
    game.world.Run(1);
    EXPECT_EQ(Texts::Say("pause_title"), "Пауза");
    EXPECT_NE(GameManager::Instance()->Save().language, "Russian");
}

TEST(GameTest, RefusesWhatThereIsNot) {
    Preferences preferences;
    EXPECT_THROW(Game(1, "Start", "moon"), std::invalid_argument);
    EXPECT_THROW(Game(1, "Moon"), std::invalid_argument);
}

} // namespace
