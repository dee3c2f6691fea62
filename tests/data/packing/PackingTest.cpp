/*
 * Guards the way from text tables to packed ones. The checks first run on the game's own tables,
 * then on copies in which Edited spoils one cell, to see that the right fault is named by file,
 * line and id. FaultsOfTables judges form and references, FaultsOfCampaign the meaning of the
 * numbers. Further tests cover joining the files of one table, lending English to untranslated
 * texts, laying folders over each other, and refusing to pack faulty tables.
 */
#include "data/packing/CampaignCheck.h"
#include "data/packing/TablePacker.h"
#include "data/packing/TextTable.h"
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"
#include "data/tables/TableFile.h"
#include "data/tables/TestTables.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace {

TEST(Packing, TheTablesOfTheGameHaveNoFault) {
    EXPECT_EQ(FaultsOfTables(SourcesFolder() / "tables"), std::vector<std::string>());
    EXPECT_EQ(FaultsOfCampaign(SourcesFolder() / "tables"), std::vector<std::string>());
}

/// Replaces the first `old` in the row that begins with `id`.
std::string Edited(const std::string& table, const std::string& id, const std::string& old,
                   const std::string& fresh) {
    std::string text = TextOf(table);
    // The line break and tab pin the id to a whole first cell: "101" finds neither the header nor
    // a row such as 101_ammo.
    const std::size_t row = text.find("\n" + id + "\t");
    // The search starts at the row but does not stop at its end, so old must occur in that row, or
    // a later row is edited. It may match the id itself, which is how the cases rename rows.
    const std::size_t place = text.find(old, row);
    EXPECT_NE(place, std::string::npos) << table << " " << old;
    return text.replace(place, old.size(), fresh);
}

TEST(Packing, RefusesWhatTheGameWouldReadAsNothing) {
    struct Case {
        std::string table, id, old, fresh, fault;
    };
    const std::vector<Case> cases{
        {"Weapon", "101", "\t52\t", "\t52x\t", "line 2 (101): damage: \"52x\" is no number"},
        {"Weapon", "101", "False", "false", "line 2 (101): vip: \"false\" is neither True nor False"},
        {"Weapon", "103", "103", "101", "line 3 (101): id: stands there twice"},
        {"Weapon", "101", "101", "", "line 2 (): id: is empty"},
        {"Weapon", "101", "600/0", "600", "line 2 (101): price: \"600\" needs 2 numbers, has 1"},
        {"Weapon", "101", "Sniper", "sniper",
         "line 2 (101): weaponType: \"sniper\" is none of the names that it may have"},
        {"Weapon", "101", "\tPlover", "", "line 2 (101): has 24 cells, the table 25 columns"},
        {"Mission", "Main_01_01", "\tMain_01_01", "\tMain_77_01",
         "line 2 (Main_01_01): level: \"Main_77_01\" names no row of Level"},
        {"Mission", "Main_01_01", "Coin,150", "Gold,150",
         "line 2 (Main_01_01): rewards: \"Gold,150\" is no item and count"},
        {"SevenDay", "1", "Item_Coin_500", "Item_Coin_500,Weapon_999_1",
         "line 2 (1): code: \"Item_Coin_500,Weapon_999_1\" grants what there is not: Weapon_999_1"},
        {"WeaponUpgrade", "101_ammo", "410/820", "410/eight",
         "line 3 (101_ammo): coinCost: \"410/eight/1400/2200/3400\" holds what is no number"},
        {"Language", "pause_title", "\tPause", "\t", "(pause_title): EN: \"\" is empty"},
        {"EffectUI", "101", "0,0,0", std::string(70'000, '1'), "is longer than a cell can be"},
    };
    for (const Case& each : cases) {
        // Each case gets tables of its own, so no edit carries over to the next.
        const TextTables tables{{each.table, Edited(each.table, each.id, each.old, each.fresh)}};
        const auto faults = FaultsOfTables(tables.Folder());
        // Searches all faults, as one edit can raise others beside the expected one.
        EXPECT_TRUE(std::ranges::any_of(faults,
                                        [&](const std::string& fault) {
                                            return fault.starts_with(each.table + ".tsv: ") &&
                                                   fault.find(each.fault) != std::string::npos;
                                        }))
            << each.fault << "\n got " << (faults.empty() ? "nothing" : faults.front().substr(0, 200));
    }
}

TEST(Packing, SeesTheTrapsThatNumbersSet) {
    struct Case {
        std::string table, id, old, fresh, fault;
    };
    // Each edit keeps the form right and breaks the sense. Renaming weapon 102 to 192 parts it
    // from its rows in WeaponUpgrade, and starting a rank at 110 instead of 100 leaves a gap.
    for (const Case& each : std::vector<Case>{
             {"Mission", "Main_01_02", "Coin,", "Diamond,", "Main_01_02: pays something dearer than coins"},
             {"Mission", "Special_02_01", "Special_", "Odd_", "Odd_02_01: begins with none of Main, Special"},
             {"Mission", "Main_03_07", "Main_03_07", "Main_03_70", "Main_03_07: the game needs this row"},
             {"Weapon", "102", "20000/130", "20000/0", "102: costs no diamonds"},
             {"Weapon", "102", "102", "192", "192: has no parts in WeaponUpgrade"},
             {"WeaponUpgrade", "101_ammo", "8/11/", "8/0/", "101_ammo: step 2 changes nothing"},
             {"WeaponUpgrade", "101_scope", "/2/3", "/2/1", "101_scope: level 5 says 8.0x and shows 9.5x"},
             {"RacingCar", "103", "Item_Coin_", "Item_Token_", "103: is sold for neither coins nor diamonds"},
             {"PvpRank", "1", "100-200", "110-200", "1: leaves a gap"}}) {
        const TextTables tables{{each.table, Edited(each.table, each.id, each.old, each.fresh)}};
        const auto faults = FaultsOfCampaign(tables.Folder());
        // Has to stop the test here, since front() on an empty list is undefined.
        ASSERT_FALSE(faults.empty()) << each.fault;
        // Stricter than the test above: the expected fault must come first in the list.
        EXPECT_TRUE(faults.front().starts_with(each.table + ".tsv: " + each.fault)) << faults.front();
    }
}

const std::string EmojiColumns = "id\tname\tmaterial\ticon\n";

TEST(Packing, JoinsTheFilesOfATableInTheOrderOfTheirNames) {
    // The table's own file comes first, then its parts by name, so foes precedes street though it
    // is listed after it. The ids 7, 9, 3, 1 show that rows are not sorted. The foes part lacks a
    // final line break, and joining must supply one.
    const PackedTables packed{{"Emoji", EmojiColumns + "7\tfirst\t\t\n"},
                              {"Emoji/street", EmojiColumns + "1\tlast\t\t\n"},
                              {"Emoji/foes", EmojiColumns + "9\tsecond\t\t\n3\tthird\t\t"}};
    // The header appears once, however many files bring it.
    const std::string whole = EmojiColumns + "7\tfirst\t\t\n9\tsecond\t\t\n3\tthird\t\t\n1\tlast\t\t\n";
    EXPECT_EQ(ReadFile(packed.FileOf("Emoji").string()),
              table_file::Pack(TextTable::Parse("", whole).ToPlain()));
}

TEST(Packing, NamesTheFileOfATableThatDoesNotFitTheOthers) {
    // An id must be unique across all files of a table: 90 in street collides with 90 in foes. The
    // fault names the later file and points to the first.
    const TextTables tables{{"Emoji/foes", EmojiColumns + "90\tone\t\t\n"},
                            {"Emoji/street", EmojiColumns + "91\ttwo\t\t\n90\tagain\t\t\n"},
                            {"Emoji/town", "id\tname\tmaterial\n92\tthree\t\n"},
                            {"Emojis/town", EmojiColumns}};
    // The order is part of the check: unknown table names come before faults inside the known
    // tables.
    EXPECT_EQ(FaultsOfTables(tables.Folder()),
              (std::vector<std::string>{
                  "Emojis/town.tsv: no table has that name",
                  "Emoji/street.tsv: line 3 (90): id: stands there twice, first in Emoji/foes.tsv",
                  "Emoji/town.tsv: column icon is missing"}));
}

TEST(Packing, LendsEnglishToATextThatLacksALanguageAndNamesIt) {
    const std::string columns = "id\tCN_s\tEN\tTC\tJP\tRU\tFR\tDE\tES\tPT\tRI\tMY\n";
    // The row has 10 cells for 12 columns: CN_s is empty, and RI and MY are not there at all. Both
    // kinds count as lacking.
    const TextTables tables{{"Language/zoo", columns + "yak\t\tYak\ta\tb\tc\td\te\tf\tg\n"}};
    const auto lacking = UntranslatedTexts(tables.Folder());
    ASSERT_FALSE(lacking.empty());
    // Looks only at the last entry, so texts of other tables may be listed before it.
    EXPECT_EQ(lacking.back(), "Language/zoo.tsv: line 2 (yak): has no text in CN_s RI MY");

    const PackedTables packed{{"Language/zoo", columns + "yak\t\tYak\n"}};
    const World world;
    ConfigManager::Instance()->Load();
    const LanguageEntity* yak = ConfigManager::Instance()->GetLanguageEntity("yak");
    ASSERT_TRUE(yak);
    // One field was an empty cell and the other a missing one; both must have borrowed "Yak".
    EXPECT_EQ(yak->CN_s + yak->MY, "YakYak");
}

TEST(Packing, LaysGeneratedFilesOverTheWrittenOnesAndForgetsWhatIsGone) {
    const TemporaryFolder folder;
    const auto written = folder.path / "written", generated = folder.path / "generated",
               all = folder.path / "all";
    for (const auto& file :
         {written / "a/kept", written / "a/both", generated / "a/both", generated / "b/new"}) {
        std::filesystem::create_directories(file.parent_path());
        // Each file holds its own path, so its content tells later which folder it came from.
        WriteFile(file, file.string());
    }
    const auto origin = [&](const char* file) { return ReadFile((all / file).string()).value_or(""); };
    // Later folders win: a/both exists in each and has to come from generated.
    LayOver({written, generated}, all);
    EXPECT_EQ(origin("a/kept"), written / "a/kept");
    EXPECT_EQ(origin("a/both"), generated / "a/both");
    EXPECT_EQ(origin("b/new"), generated / "b/new");

    std::filesystem::remove_all(generated);
    // The second run goes over the result of the first, and must bring the covered a/both back and
    // drop b/new.
    LayOver({written, generated}, all);
    EXPECT_EQ(origin("a/both"), written / "a/both");
    // Asks for the link itself, since exists() follows links and would say false for one left
    // dangling.
    EXPECT_FALSE(std::filesystem::is_symlink(all / "b/new"));
}

TEST(Packing, ComparesColumnsAndTables) {
    const TextTables tables{{"Emoji", "id\tname\ticon\tcolour\n"}, {"Emojis", "id\n"}};
    EXPECT_EQ(FaultsOfTables(tables.Folder()),
              (std::vector<std::string>{"Emojis.tsv: no table has that name",
                                        "Emoji.tsv: column material is missing",
                                        "Emoji.tsv: column colour is unknown"}));
    const std::filesystem::path packed = tables.Folder() / "packed";
    EXPECT_THROW(PackTables(tables.Folder(), packed), std::runtime_error);
    // Refusal must come before the target folder is made, so that no half-packed tables remain.
    EXPECT_FALSE(std::filesystem::exists(packed));
}

} // namespace
