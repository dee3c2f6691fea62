/*
 * Tests how saves are enciphered, turned into JSON and kept by SaveManager, plus the mission marks
 * of PlayerPrefsMgr. A record goes through WriteRecord, is encrypted and lies under its entry in
 * Preferences; loading takes the way back and hands each owner its record, or null if there is
 * none. Most SaveManager tests put the store outside the Game, so that it outlives one game and
 * feeds the next. The story string shows which owners were loaded, in what order and with what.
 */
#include "data/records/ArsenalRecords.h"
#include "data/records/EconomyRecords.h"
#include "data/records/ProgressRecords.h"
#include "data/rows/Missions.h"
#include "data/saves/Crc16.h"
#include "data/saves/EncryptUtil.h"
#include "data/saves/Game.h"
#include "data/saves/PlayerPrefsMgr.h"
#include "data/tables/ConfigManager.h"
#include "data/tables/TestTables.h"
#include "engine/base/Log.h"

#include <gtest/gtest.h>

namespace {

// Fixed outputs pin the format: if one of them changes, saves already written can no longer be
// read.
TEST(EncryptUtil, GivesKnownAnswers) {
    const std::string key = "0123456789abcdef0123456789abcdefABCDEFGHIJKLMNOP";
    EXPECT_EQ(EncryptUtil::Encrypt("GameData", key), "fRhx5WH6q0Imdsqv81kYhw==");
    EXPECT_EQ(EncryptUtil::Encrypt("café 你好", key), "4aqTNOeL/TsJwl2cavw5kg==");
    EXPECT_EQ(EncryptUtil::Encrypt("GameData", "2b3c4d5e-0000-1111-2222-333344445555ABCDEFGHIJKLMN_P"),
              "mr4HGpE4QErNZTrPRSo7Lw==");
    for (const std::string text : {"", "eight by", "café 你好", "a longer text, of several blocks"})
        EXPECT_EQ(EncryptUtil::Decrypt(EncryptUtil::Encrypt(text, key), key), text);
    EXPECT_EQ(EncryptUtil::Md5("abc"), "900150983CD24FB0D6963F7D28E17F72");
    // An empty text and a missing file both give an empty string, while an empty file that can be
    // read has a real hash.
    EXPECT_EQ(EncryptUtil::Md5("") + EncryptUtil::GetFileMD5("/none"), "");
    EXPECT_EQ(EncryptUtil::GetFileMD5("/dev/null"), "D41D8CD98F00B204E9800998ECF8427E")
        << "empty, no failure";
    EXPECT_EQ(Crc16::CalculateCrc16("123456789"), 0x374B);
    EXPECT_EQ(Crc16::CalculateCrc16(""), 0xFFFF);
}

TEST(EncryptUtil, RefusesWhatIsDamaged) {
    const std::string key = "0123456789abcdef";
    const std::string good = EncryptUtil::Encrypt("a save", key);
    // In turn: nothing, a cut front, a stump, a sign outside base64, and a whole text under
    // another key. Four base64 signs are three bytes, so the cut leaves an incomplete block.
    for (const std::string& bad : {std::string(), good.substr(4), good.substr(0, 5), "*" + good.substr(1),
                                   EncryptUtil::Encrypt("a save", "another key of it")})
        EXPECT_EQ(EncryptUtil::Decrypt(bad, key), std::nullopt) << bad;
}

TEST(Records, KeepTheirNamesInJson) {
    UpgradeData weapon("101", 2);
    EXPECT_EQ(weapon.Upgrade("scope"), 2);
    // Part names are matched by case: "Scope" gives 0 and leaves the scope at 3.
    EXPECT_EQ(weapon.Upgrade("Scope"), 0);
    EXPECT_EQ(weapon.GetLevelByName("scope"), 3);
    weapon.Upgrade("muffler");
    weapon.upgradeDic["clip"] = "12/26/2026 08:30:00";
    WeaponDatas weapons{"101", {weapon}, "", ""};
    // Compares the whole text, so names, their spelling and the order of fields are all held fast.
    EXPECT_EQ(
        WriteRecord(weapons),
        R"({"curWeaponID":"101","lstUpgradeData":[{"id":"101","isUnlock":false,"ammoLevel":0,"bodyLevel":0,)"
        R"("clipLevel":0,"gripLevel":0,"muzzleLevel":0,"scopeLevel":3,"mufflerLevel":1,)"
        R"("upgradeDic":{"clip":"12/26/2026 08:30:00"},"hasMuffler":true}],"pushWeaponID":"","pushUpdatetime":""})");

    FestivalDatas festival;
    festival.halloRewardGetlist = {true, false};
    // The last part counts in tenths of a microsecond: 5'000'000 is half a second, written as
    // .5000000. The date left unset is written as the first day of year 1.
    festival.LastGetTime.date = Date::From({2026, 12, 26, 8, 30, 0, 5'000'000});
    EXPECT_EQ(WriteRecord(festival),
              R"({"HalloTaskCompletelist":[],"halloRewardGetlist":[true,false],"GetRewardTime":0,)"
              R"("LastGetTime":"2026-12-26T08:30:00.5000000","TodayJoinHall":false,)"
              R"("joinhallTime":"0001-01-01T00:00:00.0000000","TodayTaskComplete":false})");

    BeEquipData worn{"3", BeWearingType::None};
    EXPECT_EQ(WriteRecord(worn), R"({"id":"3","Type":-1})");
}

TEST(Records, ReadOlderAndNewerSaves) {
    GameData settings{"German", 1.5f, 1, 7, 0, PictureQualityType::Mid};
    // A null keeps the value that was there, a field not mentioned does too, and an unknown one is
    // skipped, even if it holds a list. So a save from another version loads over the defaults.
    ReadRecord(settings, R"({"language":null,"countryId":9,"pictureQuality":3,"shoeSize":[44]})");
    EXPECT_EQ(settings.language, "German");
    EXPECT_EQ(settings.countryId, 9);
    EXPECT_EQ(settings.pictureQuality, PictureQualityType::High);
    EXPECT_EQ(settings.sensitivityNormal, 1.5f);

    UpgradeData weapon;
    ReadRecord(weapon, R"({"mufflerLevel":0,"hasMuffler":true,"upgradeDic":{"body":"soon"}})");
    // The stored hasMuffler is not believed; the answer follows mufflerLevel, which is 0.
    EXPECT_FALSE(weapon.HasMuffler());
    EXPECT_EQ(weapon.upgradeDic.at("body"), "soon");

    SevenDayData signs;
    ReadRecord(signs, R"({"signInTime":"2026-02-03T04:05:06.5"})");
    // A single decimal is read as a fraction of a second, so .5 becomes 5'000'000 and not 5.
    EXPECT_EQ(signs.signInTime.date, Date::From({2026, 2, 3, 4, 5, 6, 5'000'000}));
    // 4294967296 is 2 to the power of 32 and does not fit a 32-bit number; it must be refused, not
    // wrapped to 0. Month 00 is refused as well, and 1.5 is not rounded.
    for (const char* bad :
         {"", "[]", "{", R"({"signInDay":"one"})", R"({"signInDay":4294967296})",
          R"({"signInTime":"yesterday"})", R"({"signInTime":"2026-00-01T00:00:00"})", R"({"signInDay":1.5})"})
        EXPECT_THROW(ReadRecord(signs, bad), std::invalid_argument) << bad;
    EXPECT_THROW(ReadRecord(weapon, R"({"upgradeDic":{"body":1}})"), std::invalid_argument);
}

TEST(SaveManager, BringsBackWhatWasSavedInOrder) {
    Preferences store;
    {
        Game game;
        // Owners load in the manager's fixed order, not in the order in which Game passes them to
        // Init, where the photos come first. No number follows, as nothing was stored.
        EXPECT_EQ(story, "GameData, PhotoDatas, RacingDatas, ");
        game.photos.value = 5;
        SaveManager::Instance()->Save(game.photos);
        game.racing.value = 7;
        SaveManager::Instance()->SaveAll();
        // Set after the last save, so the next game must see 7 and not 8.
        game.racing.value = 8;
    }
    Game game;
    // The settings' 100 is the value that their owner took when it had no record; SaveAll then
    // stored it.
    EXPECT_EQ(story, "GameData 100, PhotoDatas 5, RacingDatas 7, ");
    EXPECT_EQ(SaveManager::Order().size(), 25u);
}

TEST(SaveManager, KeepsWhatCannotBeReadAndGoesOn) {
    Preferences store;
    {
        Game game;
        SaveManager::Instance()->SaveAll();
    }
    store.SetText(SaveManager::EntryOf("PhotoDatas"), "damaged");
    LogWatch log;
    Game game(false);
    game.settings.failsToLoad = game.settings.savesInLoad = true;
    // Read before Load, because the owner saves while it loads and so replaces the entry.
    const std::string taken = store.GetText(SaveManager::EntryOf("GameData"));
    SaveManager::Instance()->Load();
    // GameData appears twice: its owner got 100, threw, and was then loaded again without a
    // record. PhotoDatas gets only the empty load, as its entry could not be opened. Neither keeps
    // RacingDatas from loading.
    EXPECT_EQ(story, "GameData 100, GameData, PhotoDatas, RacingDatas 100, ");
    EXPECT_EQ(log.Errors(), (std::vector<std::string>{"save GameData: cannot take it",
                                                      "save PhotoDatas: the entry is damaged"}));
    EXPECT_EQ(store.GetText(SaveManager::EntryOf("PhotoDatas kept")), "damaged");
    // The copy is the entry as it was before loading, not the one that the owner wrote meanwhile.
    EXPECT_EQ(store.GetText(SaveManager::EntryOf("GameData kept")), taken);
    EXPECT_FALSE(store.Has(SaveManager::EntryOf("RacingDatas kept")));
    SaveManager::Instance()->Save(game.photos);
    // A later save goes to the normal entry and leaves the kept copy alone.
    EXPECT_EQ(store.GetText(SaveManager::EntryOf("PhotoDatas kept")), "damaged");
}

TEST(SaveManager, RefusesToSaveWhatNobodyHasLoaded) {
    Preferences store;
    LogWatch log;
    Game game(false);
    // Before loading, the owner holds only its starting value, and saving that would replace a
    // stored record.
    SaveManager::Instance()->Save(game.photos);
    EXPECT_FALSE(store.Has(SaveManager::EntryOf("PhotoDatas")));
    EXPECT_EQ(log.Errors(), std::vector<std::string>{"save PhotoDatas: refused, it is not loaded yet"});
    // Saving from within its own Load is allowed, since the owner has its data by then. The error
    // count stays at 1.
    game.photos.savesInLoad = true;
    SaveManager::Instance()->Load();
    EXPECT_TRUE(store.Has(SaveManager::EntryOf("PhotoDatas")));
    EXPECT_EQ(log.Errors().size(), 1u);
}

TEST(PlayerPrefsMgr, CountsEachMissionOnce) {
    World world;
    Preferences store;
    PackedTables tables;
    ConfigManager& config = *ConfigManager::Instance();
    config.Load();
    const MissionEntity& seventh = *config.GetMissionEntity(2, 7);
    const MissionEntity& eighth = *config.GetMissionEntity(2, 8);
    // The home check for mission 7 looks at mission 8: it is true while the spin of 8 is open, and
    // turns false once that is spent.
    EXPECT_TRUE(PlayerPrefsMgr::GetSpinisOver_Home(seventh));
    PlayerPrefsMgr::SetSpinIsOver(eighth);
    // Despite the name, true means that the spin is still to be had.
    EXPECT_FALSE(PlayerPrefsMgr::GetSpinIsOver(eighth));
    EXPECT_TRUE(PlayerPrefsMgr::GetSpinIsOver(seventh));
    EXPECT_FALSE(PlayerPrefsMgr::GetSpinisOver_Home(seventh));
    EXPECT_FALSE(PlayerPrefsMgr::GetSpinisOver_Home(*config.GetMissionEntity(2, 30)))
        << "there is no level 31";
    EXPECT_TRUE(PlayerPrefsMgr::GetNormalSpinINotOver(eighth));
    PlayerPrefsMgr::SetNormalSpinisOver(eighth);
    EXPECT_FALSE(PlayerPrefsMgr::GetNormalSpinINotOver(eighth));
    EXPECT_TRUE(PlayerPrefsMgr::GetMissionPassReward(eighth));
    // The reward answers true until it is taken.
    PlayerPrefsMgr::SaveGetMissionPassReward(eighth);
    EXPECT_FALSE(PlayerPrefsMgr::GetMissionPassReward(eighth));
    EXPECT_EQ(store.GetInt("SPIN_Main_02_08"), 1);
}

} // namespace
