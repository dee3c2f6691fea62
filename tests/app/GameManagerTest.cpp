#include "app/GameManager.h"
#include "data/saves/SaveManager.h"
#include "engine/files/Machine.h"

namespace {

constexpr Date Noon(int day) { return {Date::PerDay * (739'000 + day) + Date::PerDay / 2}; }

/// One run of the program after the other, on the same computer.
class GameManagerTest : public testing::Test {
protected:
    ~GameManagerTest() override { Machine::This() = machine; }
    GameManager& Start(Date now = Noon(0)) {
        world.reset();
        world.emplace();
        world->clock.date = now;
        GameManager& settings = *GameManager::Instance();
        SaveManager::Instance()->Init({&settings});
        SaveManager::Instance()->Load();
        return settings;
    }

    const Machine machine = Machine::This();
    Preferences preferences;
    std::optional<World> world;
};

TEST_F(GameManagerTest, SettingsOutliveTheProgram) {
    GameManager& settings = Start();
    settings.SetLanguage("Japanese");
    settings.SetSensitivityNormal(2.5f);
    settings.SetSensitivityScope(0.5f);
    settings.SetCountryId(42);
    settings.SetGameLayout(1);
    settings.SetPictureQuality(PictureQualityType::Low);
    settings.Speak("German");
    const GameManager& next = Start();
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
    for (const auto& [code, memory, language, index, quality] :
         {Case{"fr", 2048, "French", 6, Low}, Case{"zh-Hant", 2049, "ChineseTraditional", 2, Mid},
          Case{"ko", 4096, "Korean", 10, Mid}, Case{"ms", 4097, "Afrikaans", 10, High},
          Case{"af", 9999, "English", 0, High}}) {
        preferences.Delete(SaveManager::EntryOf("GameData"));
        Machine::This().language = code;
        Machine::This().memory = memory;
        const GameManager& settings = Start();
        EXPECT_EQ(settings.Language(), language);
        EXPECT_EQ(settings.GetLanguageIndex(), index) << code;
        EXPECT_EQ(settings.PictureQuality(), quality) << memory;
        EXPECT_TRUE(settings.CountryId() >= 0 && settings.CountryId() < 10);
    }
}

TEST_F(GameManagerTest, ADayBeginsWithItsFirstStart) {
    Start().WeaponTrialTimes.Set(0);
    preferences.SetText("UpgradedPartsName", "scope");
    EXPECT_EQ(Start(Noon(0).AddSeconds(3600)).WeaponTrialTimes.Get(), 0);
    const GameManager& next = Start(Noon(1));
    EXPECT_TRUE(next.isCurDayFirstRun);
    EXPECT_EQ(next.WeaponTrialTimes.Get(), 3);
    EXPECT_EQ(next.UpgradedPartsName.Get(), "");
    EXPECT_EQ(preferences.GetInt("WeaponTrialTimes"), 3);
}

TEST_F(GameManagerTest, TheDateOfTheLastStartMayBeAnything) {
    GameManager& settings = Start(Date::From({2026, 3, 1, 8}));
    for (const auto& [stored, answer] : {std::pair{"20260301", 0},
                                         {"20260302", 0}, // the clock was set back
                                         {"20260303", -1},
                                         {"20260228", 1},
                                         {"20260227", -1},
                                         {"2026-3-1", -1},
                                         {"soon", -1},
                                         {"", -1}}) {
        preferences.SetText("LastLogIn", stored);
        EXPECT_EQ(settings.CheckLastLogIn(), answer) << stored;
    }
}

} // namespace
