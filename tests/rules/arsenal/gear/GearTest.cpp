/*
 * Plays through the life of the player's gear: owning, wearing, raising, suits, bonuses, rewards
 * and the repair of a stored record. Most tests set the scene with Give, whose text names what the
 * player owns or wears, then act through the shared equipment manager and read its answers. State
 * carries on within a test, so later checks often rest on what earlier lines put on. Worn pieces
 * are compared as ids joined by stars, in the order of the manager's list.
 */
#include "app/GameController.h"
#include "core/HouseNews.h"
#include "data/rows/Arsenal.h"
#include "data/tables/ConfigManager.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/ItemManager.h"
#include "rules/services/QVSDKManager.h"
#include "support/GameTest.h"

#include <set>

namespace {

using Kind = EquimentType;
using Attribute = AttributeprimeType;

EquipmentManager& Gear() { return *EquipmentManager::Instance(); }

// Takes lists of pointers as well as lists of rows. The choice is made at compile time, because
// the branch that does not fit the element type would not compile.
template <class List> std::string Ids(const List& pieces) {
    std::string ids;
    for (const auto& piece : pieces)
        if constexpr (std::is_pointer_v<typename List::value_type>)
            ids += piece->id + " ";
        else
            ids += piece.id + " ";
    return ids;
}

// One call raises one level. Calls past the top are harmless, so a large number simply means "as
// far as it goes".
void Raise(std::string_view id, int levels) {
    for (int level = 0; level < levels; ++level)
        Gear().UpgradeEquipment(id);
}

// Subscribes when it is created and records what it hears as words, so the order of notices can be
// compared as text.
struct GearEars : Component {
    void OnCreated() override {
        Listen(EngineNotifications::EquipmentCallback, &GearEars::Any);
        Listen(EngineNotifications::ChangeEquipAnimatonCallback, &GearEars::Slot);
        Listen(EngineNotifications::EquipChanged, &GearEars::Clothes);
        Listen(EngineNotifications::ChangeXGQCallback, &GearEars::Waits);
    }
    void Any() { heard += "changed "; }
    void Slot(int slot) { heard += "slot" + std::to_string(slot) + " "; }
    void Clothes() { heard += "clothes "; }
    void Waits() { heard += "waits "; }
    // Hands over the words and empties the string, so the next check sees just the notices that
    // came after this one.
    std::string Take() { return std::exchange(heard, ""); }

    std::string heard;
};

using GearTest = GameTest;

TEST_F(GearTest, ANewPlayerWearsFourPiecesThatCountAlready) {
    EXPECT_EQ(Gear().GetCurEquipments(), "1*101*201*301");
    // The four starting pieces are unlocked from the beginning and do not carry the mark for new
    // ones.
    EXPECT_EQ(std::ranges::count(Gear().EquipMentDataList(), true, &EquipMentData::isUnlock), 4);
    EXPECT_FALSE(Gear().ReturnEquimentHaveNew(Kind::Head));
    EXPECT_FLOAT_EQ(Gear().GetBonusByType(Attribute::CritDamagePercent).Addvalue, 2);
    EXPECT_FLOAT_EQ(Gear().GetBonusByType(Attribute::HpPercentUp).Addvalue, 0);
    EXPECT_EQ(Gear().GetAllFightPower(), WeaponManager::Instance()->GetCurDamage() + 343 + 46);
}

TEST_F(GearTest, ThePlayerSeesHisOwnSleevesAndGloves) {
    EXPECT_EQ(GearLooks::GetArmSettings(), "sleeve=navy hand=ink trim=sun");
    Give("owns gear 104, owns gear 203");
    // Owning a piece does not put it on; the looks follow SetChange.
    Gear().SetChange("104");
    Gear().SetChange("203");
    EXPECT_EQ(GearLooks::GetArmSettings(), "sleeve=blue hand=brass trim=steel");
}

TEST_F(GearTest, WearingTellsWhatChangedAndAThirdModifierWaitsForItsSlot) {
    Give("owns gear 304, owns gear 401, owns gear 402, owns gear 403");
    GearEars& ears = GetWorld().Create("Ears").Add<GearEars>();
    // The rows build on each other. 304 replaces 301 and changes the clothes, 401 and 402 fill the
    // two modifier slots without doing so, and 403 finds both taken: the outfit stays and a notice
    // asks for a choice.
    for (const auto& [piece, heard, worn] : {std::tuple{"304", "changed slot3 clothes ", "1*101*201*304"},
                                             {"401", "changed slot4 ", "1*101*201*304*401"},
                                             {"402", "changed slot5 ", "1*101*201*304*401*402"},
                                             {"403", "waits ", "1*101*201*304*401*402"}}) {
        Gear().SetChange(piece);
        EXPECT_EQ(ears.Take(), heard);
        EXPECT_EQ(Gear().GetCurEquipments(), worn);
        // Trying a piece on clears its mark as new, even for 403, which is not worn yet.
        EXPECT_FALSE(Gear().TheEquipmentISNew(piece));
    }
    // The waiting piece is remembered here until a slot is named. ChangeXiugaiqi then puts it in
    // the first slot, so 403 replaces 401 while 402 stays.
    EXPECT_EQ(Gear().SelectItemID, 403);
    Gear().ChangeXiugaiqi("403", BeWearingType::Modifier1);
    Restart();
    EXPECT_EQ(Gear().GetCurEquipments(), "1*101*201*304*403*402");
}

TEST_F(GearTest, ACellIsTheWholeValueOfItsLevelAndExtrasComeWithTheirs) {
    Give("wears 304+204+405");
    const auto trousers = Gear().GetEquiment_Allproperty_List("304");
    ASSERT_EQ(trousers.size(), 2u);
    EXPECT_EQ(trousers[0].type, Attribute::DefenseUp); // the main one, before a lower number
    // The next value is a total as well: the bonus goes from 12 to 18, not from 12 to 30.
    EXPECT_EQ(std::pair(trousers[1].nowPrime, trousers[1].Nextperme), std::pair(12.f, 18.f));

    // The base of 100 plus the bonus, with its fraction cut off by the cast.
    const int health = 100 + static_cast<int>(Gear().GetBonusByType(Attribute::HpUp).Addvalue);
    EXPECT_EQ(Gear().GetHPShow(), health);

    Raise("204", 5);
    EXPECT_FLOAT_EQ(Gear().GetBonusByType(Attribute::AttackPercentUp).Addvalue, 5);
    // The sixth level lifts the main value from 5 to 5.6 and also brings an extra of 4, which
    // makes 9.6 percent in all.
    Raise("204", 1);
    EXPECT_FLOAT_EQ(Gear().GetBonusByType(Attribute::AttackPercentUp).Addvalue, 5.6f + 4);
    // 9.6 percent written as 1096 / 1000. The damage has to be multiplied first, since 1096 / 1000
    // by itself is 1 in whole numbers.
    EXPECT_EQ(Gear().GetAttackShow(), WeaponManager::Instance()->GetCurDamage() * 1096 / 1000);
    EXPECT_EQ(Gear().GetUpgradePrice("204").token, 580);
    EXPECT_EQ(Gear().GetUpgradePrice("204").diamond, 2);

    // Goes well past the top. There the price and the next value both read 0, which is how "no
    // further level" is told.
    Raise("204", 20);
    EXPECT_EQ(Gear().GetEquipFightPower("204"), 26 + 12 * 12);
    EXPECT_EQ(Gear().GetUpgradePrice("204").token, 0);
    EXPECT_EQ(Gear().GetEquiment_Allproperty_List("204")[0].Nextperme, 0);
}

TEST_F(GearTest, TheBagHoldsOwnedPiecesFirstThenByQualityThenByPower) {
    Give("owns gear 2, owns gear 4, owns gear 5");
    Raise("5", 1);
    Raise("2", 10);
    // The worn head, 1, is not listed. 2 stays behind 5 and 4 in spite of its ten levels, because
    // quality is compared before power; the pieces after 2 are not owned.
    EXPECT_EQ(Ids(Gear().GetTypeOfEqipmentList(Kind::Head)), "5 4 2 6 13 3 12 ");
    EXPECT_TRUE(Gear().CheckEquiment("4"));
    EXPECT_FALSE(Gear().CheckEquiment("408")) << "no modifier is worn";
}

TEST_F(GearTest, OnlyFourPiecesOfASeriesAreASuit) {
    // The number alone makes no suit: 5, 105, 205 and 305 belong together by their ids yet give
    // None. A modifier beside the four pieces, as in the last row, does no harm.
    for (const auto& [pieces, series] : {std::pair{"3+103+203+303", SeriesType::Tembrix},
                                         {"4+104+204+304", SeriesType::Youngster},
                                         {"5+105+205+305", SeriesType::None},
                                         {"6+106+206+306", SeriesType::Grelmor},
                                         {"12+112+212+312", SeriesType::Snowman},
                                         {"13+113+213+313+401", SeriesType::SantaClaus}}) {
        Give(std::string("wears ") + pieces);
        EXPECT_EQ(Gear().WornSeries(), series) << pieces;
    }
    // Relies on the last row of the loop, whose outfit is still worn. Changing the head to 4
    // leaves three pieces of that series, and the bonus drops to 0 at once.
    EXPECT_FLOAT_EQ(Gear().EquipmentSuitTokenGetAdd(), 0.12f);
    EXPECT_FALSE(Gear().CheckEquipSuitIsTrue("2"));
    Give("wears 4");
    EXPECT_EQ(Gear().EquipmentSuitTokenGetAdd(), 0);
    EXPECT_EQ(Gear().CheckNowhaveSertype("13"), 3);
    EXPECT_TRUE(Gear().CheckEquipSuitIsTrue("2"));
    // 102 is shown together with the other pieces worn now, whereas 106 brings up the four of its
    // own series.
    EXPECT_EQ(Ids(Gear().GetSuitList("102")), "102 4 213 313 ");
    EXPECT_EQ(Ids(Gear().GetSuitList("106")), "6 106 206 306 ");
}

TEST_F(GearTest, TheSnowmansLauncherHitsHarderEverywhereAndGlovesOnlyInDuelsAndRuns) {
    // The long range keeps distance from lowering the damage, so what differs below comes from
    // gear alone.
    const WeaponProperty shot{.name = "", .damage = 100, .range = 10'000};
    Give("passed up to 1-3, holds weapon 201");
    StartMission("Main_01_02");
    EXPECT_FLOAT_EQ(shot.GetRealDamage(), 100);
    Give("wears 12+112+212+312");
    // The suit adds 5 percent with weapon 201 in hand. In a duel the gloves add another 4 percent,
    // and the two multiply.
    EXPECT_FLOAT_EQ(shot.GetRealDamage(), 105);
    GameController::Instance()->missionType = MissionType::Pvp;
    EXPECT_FLOAT_EQ(shot.GetRealDamage(), 104 * 1.05f);

    Restart();
    // The suit is still on after the restart, but with rifle 117 in hand it adds nothing.
    Give("holds weapon 117");
    StartMission("Main_01_02");
    EXPECT_FLOAT_EQ(shot.GetRealDamage(), 100);
}

TEST_F(GearTest, LettersBringPiecesTheCostumePackOrEverything) {
    // Counts all unlocked pieces, so the numbers run on: 4 from the start, 1 more makes 5, and the
    // pack's 4 make 9.
    const auto ownedAfter = [](std::string gift) {
        QVSDKManager::Instance()->GiveReward(std::vector{gift});
        return std::ranges::count(Gear().EquipMentDataList(), true, &EquipMentData::isUnlock);
    };
    EXPECT_EQ(ownedAfter("Equipment_305_1"), 5);
    EXPECT_EQ(ownedAfter("LiBao_405_1"), 9);
    EXPECT_EQ(ownedAfter("Other_403_1"), 40);
}

TEST_F(GearTest, AnOpponentsOutfitIsDrawnAndMadeComplete) {
    std::set<std::string> outfits;
    // The text offers two outfits split by a bar, and a draw picks one. Thirty draws make it very
    // unlikely that either is missed. 414 and x are dropped, 206 gives way to 205 of the same
    // kind, and the missing head and top are filled with 1 and 101.
    for (int draw = 0; draw < 30; ++draw)
        outfits.insert(Ids(Gear().GetRandomSuit("3,104,205,302,414|205,302,206,x")));
    EXPECT_EQ(outfits, (std::set<std::string>{"3 104 205 302 ", "205 302 1 101 "}));
}

TEST_F(GearTest, NoPieceRaisesWhatNoFightReads) {
    // Goes through the whole table, so a new row with either attribute fails here and its id is
    // printed.
    for (const EquipmentEntity& row : ConfigManager::Instance()->lstEquipmentEntity)
        for (const propertyStr& attribute : Gear().GetEquiment_Allproperty_List(row.id))
            EXPECT_TRUE(attribute.type != Attribute::HpPercentUp &&
                        attribute.type != Attribute::DefensePercentUp)
                << row.id;
}

TEST_F(GearTest, APieceThatIsOwnedIsPaidOut) {
    ItemManager& items = *ItemManager::Instance();
    Give("0 of Token, 0 diamonds, 0 coins");
    items.AddAllReward("Equipment_3_1,Equipment_6_1");
    // Clears the marks from the first gifts, so the last check shows that a repeated piece does
    // not count as new.
    Gear().SetNewFalse(Kind::Head);
    items.AddAllReward("Equipment_3_1,Item_Coin_500");
    items.AddAllReward("Equipment_6_1");
    // The repeats of 3 and 6 pay 2000 Token and 500 diamonds between them; the 500 coins are the
    // ordinary gift.
    EXPECT_EQ(std::tuple(Count(ItemType::Token), Count(ItemType::Coin), Count(ItemType::Diamond)),
              std::tuple(2000, 500, 500));
    EXPECT_FALSE(Gear().ReturnEquimentHaveNew(Kind::Head));
}

TEST_F(GearTest, ADamagedRecordIsMendedAndUnknownIdsChangeNothing) {
    // Damage of several kinds: a level far too high, an unknown id, an empty id in a slot, and a
    // second modifier without a first.
    const EquipMentDatas stored{.datalist = {{"4", true, 99}, {"77", true, 3}},
                                .BeEqulist = {{"4", BeWearingType::Head},
                                              {"", BeWearingType::Top},
                                              {"402", BeWearingType::Modifier2}},
                                .SpecialyusheCount = 2,
                                .lastWatchAdTime = "",
                                .adstime = 7};
    Gear().Load(&stored);
    Restart();
    // The usable entries come first, in stored order, and the empty places are then filled with
    // starting clothes. Level 99 is cut to the top one.
    EXPECT_EQ(Gear().GetCurEquipments(), "4*402*101*201*301");
    EXPECT_TRUE(Gear().IsMaxLevel("4"));
    EXPECT_EQ(Gear().EquipMentDataList().size(), 41u);
    EXPECT_EQ(Gear().Save().adstime, 7);
    // The second modifier slot is taken by 402, so the free first one is proposed.
    EXPECT_EQ(Gear().SetWear(Kind::Modifier), BeWearingType::Modifier1);

    EquipMentDatas before = Gear().Save();
    for (const char* id : {"77", "78", "499", "999", "-1", "hat", ""}) {
        Gear().UnlockEquipment(id);
        Gear().UpgradeEquipment(id);
        Gear().SetChange(id);
        Gear().ChangeXiugaiqi(id, BeWearingType::Modifier1);
        EXPECT_EQ(GearLooks::GetUrl(id), "");
        EXPECT_EQ(Gear().GetEquimentQuality(id), EquipmentQuality::None);
    }
    EquipMentDatas after = Gear().Save();
    // Comparing the written records covers all stored fields at once, so a change by any of these
    // calls would show.
    EXPECT_EQ(WriteRecord(after), WriteRecord(before));
    // An unknown id still yields a row: 178 is answered with 101, the starting piece of its kind.
    EXPECT_EQ(Gear().GetEntity("178")->id, "101");
}

} // namespace
