/*
 * Checks what the game manager keeps between runs, what it derives from the machine at a first
 * start, and when a new day hands out the daily values again. The tests set values, then restart
 * the program, move the clock or announce the server's time, and read the manager once more.
 */
#include "app/GameManager.h"
#include "core/HouseNews.h"
#include "data/saves/SaveManager.h"
#include "engine/files/Machine.h"
#include "support/GameTest.h"

namespace {

class GameManagerTest : public GameTest {
protected:
    /// The settings as the next run of the program finds them.
    GameManager& Again(std::chrono::hours away = {}) {
        // The instance is fetched after the restart, so the answers come from what was stored.
        Restart(away);
        return *GameManager::Instance();
    }
};

TEST_F(GameManagerTest, SettingsOutliveTheProgram) {
    GameManager& settings = *GameManager::Instance();
    settings.SetLanguage("Japanese");
    settings.SetSensitivityNormal(2.5f);
    settings.SetSensitivityScope(0.5f);
    settings.SetCountryId(42);
    settings.SetGameLayout(1);
    settings.SetPictureQuality(PictureQualityType::Low);
    settings.Speak("German");
    const GameManager& next = Again();
    EXPECT_EQ(next.Language(), "Japanese") << "what is only spoken is not kept";
    EXPECT_EQ(next.SensitivityNormal(), 2.5f);
    EXPECT_EQ(next.SensitivityScope(), 0.5f);
    EXPECT_EQ(next.CountryId(), 42);
    EXPECT_EQ(next.GameLayout(), 1);
    EXPECT_EQ(next.PictureQuality(), PictureQualityType::Low);
}

TEST_F(GameManagerTest, TheFirstStartFollowsTheMachine) {
    struct Case {
        const char* code;
        int memory;
        const char* language;
        int index;
        PictureQualityType quality;
    };
    using enum PictureQualityType;
    // The memory sizes sit on both sides of each limit: 2048 is still low, 2049 to 4096 are
    // middle, 4097 is high.
    for (const auto& [code, memory, language, index, quality] :
         {Case{"fr", 2048, "French", 6, Low}, Case{"zh-Hant", 2049, "ChineseTraditional", 2, Mid},
          Case{"ko", 4096, "Korean", 10, Mid}, Case{"ms", 4097, "Afrikaans", 10, High},
          Case{"af", 9999, "English", 0, High}}) {
        // Without its entry the manager meets a first start; otherwise the language of the case
        // before would be kept.
        Preferences::Current().Delete(SaveManager::EntryOf("GameData"));
        Machine::This().language = code;
        Machine::This().memory = memory;
        const GameManager& settings = Again();
        EXPECT_EQ(settings.Language(), language);
        EXPECT_EQ(settings.GetLanguageIndex(), index) << code;
        EXPECT_EQ(settings.PictureQuality(), quality) << memory;
        // Only the range of the country is fixed, not its value.
        EXPECT_TRUE(settings.CountryId() >= 0 && settings.CountryId() < 10);
    }
}

TEST_F(GameManagerTest, ADayBeginsWithItsFirstStart) {
    GameManager::Instance()->WeaponTrialTimes.Set(0);
    Preferences::Current().SetText("UpgradedPartsName", "scope");
    // An hour later it is still the same day, so the used-up trials stay at 0.
    EXPECT_EQ(Again(std::chrono::hours(1)).WeaponTrialTimes.Get(), 0);
    const GameManager& next = Again(std::chrono::days(1));
    EXPECT_TRUE(next.isCurDayFirstRun);
    EXPECT_EQ(next.WeaponTrialTimes.Get(), 3);
    EXPECT_EQ(next.UpgradedPartsName.Get(), "");
    // The renewed count must be stored as well, not just held in memory.
    EXPECT_EQ(Preferences::Current().GetInt("WeaponTrialTimes"), 3);
}

TEST_F(GameManagerTest, ADayBeginsAtMidnightForWhoStaysUp) {
    GameManager& today = *GameManager::Instance();
    // Brings all three values to their used state: no trials left, both flags at 1.
    const auto useUp = [&] {
        today.WeaponTrialTimes.Set(0);
        for (DailyValue<int>* film : {&today.IsWatchVideoGetCoin, &today.IsNormalSignIn})
            film->Set(1);
    };
    useUp();
    Run(1);
    EXPECT_EQ(today.WeaponTrialTimes.Get(), 0);
    // Fourteen hours reach the next day only if the clock stands past ten in the morning. The
    // program keeps running, so the manager has to notice midnight by itself.
    Skip(std::chrono::hours(14));
    Run(1);
    EXPECT_EQ(today.WeaponTrialTimes.Get(), 3);
    EXPECT_EQ(today.IsWatchVideoGetCoin.Get() + today.IsNormalSignIn.Get(), 0);
    useUp();
    // Midnight must have stored the new date, or this restart would hand out the trials a second
    // time.
    EXPECT_EQ(Again(std::chrono::hours(1)).WeaponTrialTimes.Get(), 0) << "that day has begun already";
}

TEST_F(GameManagerTest, TheDateOfTheLastStartMayBeAnything) {
    RestartAt("2026-03-01 08:00:00");
    GameManager& settings = *GameManager::Instance();
    // Only the exact date of today counts as the same day. A later date, an earlier one, plain
    // words and nothing at all each begin a new day.
    for (const auto& [stored, isNewDay] : {std::pair{"20260301", false},
                                           {"20260302", true}, // the clock was ahead
                                           {"20260228", true},
                                           {"soon", true},
                                           {"", true}}) {
        settings.WeaponTrialTimes.Set(0);
        Preferences::Current().SetText("LastLogIn", stored);
        // Makes the manager compare the dates again without a restart.
        EngineNotifications::RaiseGotServerTime();
        EXPECT_EQ(settings.WeaponTrialTimes.Get() > 0, isNewDay) << stored;
    }
}

} // namespace
