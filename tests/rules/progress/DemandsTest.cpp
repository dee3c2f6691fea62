/*
 * Compares weapons with what levels demand, both as they are and fully upgraded. The comparison
 * yields one flag for each demand, and the tests turn the unmet ones into letters so that a whole
 * result fits into one table row. Further tests cover levels that waive demands, the question
 * whether the weapon in hand must be changed, and the simpler check of a weapon by its id against
 * the next level.
 */
#include "core/MissionId.h"
#include "data/rows/Missions.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/progress/MissionsManager.h"
#include "support/GameTest.h"

namespace {

class DemandsTest : public GameTest {
protected:
    static const MissionsManager& Missions() { return *MissionsManager::Instance(); }
    /// The initials of what falls short.
    static std::string Lacks(const MissionsManager::Flags& flags) {
        // Flag i stands for letter i of the string, and only unmet flags add theirs. If the second
        // and third are false the result is "dr"; if all are met it is empty. The order of the
        // letters must follow the order of the flags.
        std::string initials;
        for (std::size_t i = 0; i < flags.size(); ++i)
            if (!flags[i])
                initials += std::string_view("tdrzch").at(i);
        return initials;
    }
};

} // namespace

TEST_F(DemandsTest, TheWeaponInHandAsItIsAndAtItsBest) {
    struct Case {
        const char* weapon;
        int chapter, level;
        // The letters still lacking with the weapon as it is, and after every upgrade. For 101 in
        // level 3-28 they are "drzh" and "rh": upgrades cure d and z but not r and h.
        const char *now, *atBest;
    };
    for (const Case& c : {Case{"101", 1, 2, "", ""}, // until 1-3 is won it hands out a rifle
                          {"101", 1, 6, "", ""},
                          {"101", 1, 11, "d", ""}, // range and zoom are exactly enough
                          {"101", 3, 28, "drzh", "rh"},
                          {"102", 1, 5, "t", "t"},
                          {"205", 2, 28, "trh", "trh"}, // its zoom does not count
                          {"301", 2, 28, "h", "h"},     // nothing exempts the gear
                          {"101", 3, 12, "h", "h"},     // made for a launcher, which it hands out
                          {"201", 3, 12, "h", "h"},     // also in place of a plain one of his own
                          {"101", 11, 29, "", ""}}) {
        Give(std::string("holds weapon ") + c.weapon);
        SCOPED_TRACE(std::string(c.weapon) + " in level " + std::to_string(c.level));
        EXPECT_EQ(Lacks(Missions().ContrastWeaponAndChapterData(c.chapter, c.level)), c.now);
        EXPECT_EQ(Lacks(Missions().ContrastWeaponMaxAndChapterData(c.chapter, c.level)), c.atBest);
    }
}

TEST_F(DemandsTest, ALevelForTheCameraWaivesTierAndClass) {
    // Looks the level up in the table instead of naming it, so the test holds when the camera
    // moves to another level.
    const MissionId photo(ConfigManager::Instance()
                              ->lstMissionEntity
                              .First([](const MissionEntity& row) {
                                  // Ten characters and the prefix fit ids such as Main_01_04 and
                                  // leave out other kinds of rows.
                                  return row.recomWeapon == "Camera" && row.id.size() == 10 &&
                                         row.id.starts_with("Main");
                              })
                              ->id);
    Give("holds weapon 119");
    EXPECT_TRUE(Missions().ContrastWeaponAndChapterData(photo.chapter, photo.level)[0]);
    EXPECT_TRUE(Missions().ContrastWeaponMaxAndChapterData(photo.chapter, photo.level)[0]);
    EXPECT_FALSE(Missions().NeedChangeWeapon(photo.chapter, photo.level));
    // The same weapon does need a change here, so the waiver above comes from the level and not
    // from the weapon.
    EXPECT_TRUE(Missions().NeedChangeWeapon(2, 22));
    Give("holds weapon 206");
    EXPECT_FALSE(Missions().NeedChangeWeapon(4, 12)) << "that of the festival is a launcher, too";
    // A level that recommends nothing gives no reason to change, whatever is in hand.
    EXPECT_TRUE(Missions().RecomIsEmpty(2, 5));
    EXPECT_FALSE(Missions().NeedChangeWeapon(2, 5));
}

TEST_F(DemandsTest, AnyWeaponAgainstTheNextLevel) {
    // The next level follows from the furthest win, so after 1-5 the check is made against 1-6.
    // One more win moves it to 1-7, where 101 no longer suffices.
    Give("passed up to 1-5");
    EXPECT_TRUE(Missions().CheckWeaponAccordNextLevel("101"));
    EXPECT_TRUE(Missions().CheckWeaponAccordNextLevel("119")) << "its tier does not count";
    EXPECT_FALSE(Missions().CheckWeaponAccordNextLevel("301")) << "nor do its exemptions";
    EXPECT_FALSE(Missions().CheckWeaponAccordNextLevel("none"));
    Give("passed up to 1-6");
    EXPECT_FALSE(Missions().CheckWeaponAccordNextLevel("101"));
    Give("passed up to 1-30");
    EXPECT_TRUE(Missions().CheckWeaponAccordLevel("106", "Main_01_30"));
    EXPECT_FALSE(Missions().CheckWeaponAccordNextLevel("106")) << "2-1 asks for a third round";
    // Checks the test support itself: the weapon it puts into the hand must pass the very check
    // that other tests rely on.
    Give("meets Main_02_01");
    EXPECT_TRUE(
        Missions().CheckWeaponAccordLevel(WeaponManager::Instance()->GetCurWeaponData()->id, "Main_02_01"));
}
