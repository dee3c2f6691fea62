/*
 * Feeds packed and hand-built tables to the reader and checks the typed rows and lookups that come
 * out. The TableFile tests hand an unpacked text and a row type to TableRows, which matches cells
 * to fields by column name. The ConfigManager tests go the whole way: a Desk sets up a world and a
 * folder of packed tables, and Load fills the lists that the getters search. A lookup before Load
 * finds no row, so a test must load before it expects one.
 */
#include "data/rows/Actors.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Effects.h"
#include "data/rows/Missions.h"
#include "data/rows/Modes.h"
#include "data/rows/Pvp.h"
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"
#include "data/tables/TableFile.h"
#include "data/tables/TestTables.h"

#include <gtest/gtest.h>

namespace {

// Two digits make one byte, so "78da" gives the bytes 0x78 and 0xda. A pair that does not start
// with a hex digit makes stoi throw.
std::string FromHex(std::string_view hex) {
    std::string bytes;
    for (std::size_t i = 0; i < hex.size(); i += 2)
        bytes += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

TEST(TableFile, ReadsAKnownFile) {
    // These bytes are fixed instead of coming from Pack, so a change made to packing and unpacking
    // alike still shows here.
    const std::string plain = table_file::Unpack(
        FromHex("78da3331343236333533b7b2d4507377d156d7d2f5f5b2d7f47035337608f073b6b07474727029292bf3f2ec7c04"
                "00d4250b84"),
        "0123456789ABCDEFGHIJKL");
    const TableRows rows(rowType<EmojiEntity>, plain);
    ASSERT_EQ(rows.Count(), 1u);
    const auto* row = static_cast<const EmojiEntity*>(rows.First("101"));
    ASSERT_TRUE(row);
    EXPECT_EQ(row->name, "é");
    EXPECT_EQ(row->material, "");
}

/// Two notes of the packer, then rows, the first of them the names.
std::string Plain(const std::vector<std::vector<std::string>>& rows) {
    std::string plain;
    // Writes the raw bytes of the number, as many as its type has; the casts at the calls
    // therefore decide the layout.
    const auto put = [&plain](auto number) {
        plain.append(reinterpret_cast<const char*>(&number), sizeof number);
    };
    // The row of names is written three times, hence two more than the rows given: names and two
    // rows of data make 3 + 2 = 5.
    put(static_cast<std::int32_t>(rows.size() + 2));
    put(static_cast<std::int32_t>(rows[0].size()));
    for (std::size_t i = 0; i < rows.size(); ++i)
        for (int copy = 0; copy < (i == 0 ? 3 : 1); ++copy)
            for (const std::string& cell : rows[i]) {
                // The length counts bytes in 16 bits, so a cell may hold at most 65,535 of them; a
                // longer one would be written with a wrong length.
                put(static_cast<std::uint16_t>(cell.size()));
                plain += cell;
            }
    return plain;
}

std::string ErrorOf(const RowType& type, const std::string& plain) {
    try {
        const TableRows rows(type, plain);
        return "no error";
    } catch (const std::runtime_error& error) {
        return error.what();
    }
}

TEST(TableFile, ReadsCellsByTheNameOfTheirColumn) {
    // The columns stand in an order of their own and "name" comes twice, where the later cell
    // wins. Both rows share the id 7, which lets First and Last tell them apart.
    const TableRows rows(rowType<NpcPropEntity>,
                         Plain({{"pvp", "extra", "name", "id", "abandon", "name"},
                                {"True", "x", "first", "7", "true", "last"},
                                {"False", "x", "", "7", "True", std::string(65'535, 'a')}}));
    const auto* first = static_cast<const NpcPropEntity*>(rows.First("7"));
    const auto* last = static_cast<const NpcPropEntity*>(rows.Last("7"));
    EXPECT_EQ(first->name, "last");
    EXPECT_TRUE(first->pvp);
    EXPECT_FALSE(first->abandon) << "only \"True\" is true";
    EXPECT_EQ(last->name.size(), 65'535u);
    EXPECT_TRUE(last->abandon);
    EXPECT_EQ(rows.First("8"), nullptr);

    const TableRows numbers(rowType<AgentNpcEntity>,
                            Plain({{"id", "basicHp"}, {"1", "12.5"}, {"2", "many"}}));
    EXPECT_EQ(static_cast<const AgentNpcEntity*>(numbers.First("1"))->basicHp, 12.5f);
    EXPECT_EQ(static_cast<const AgentNpcEntity*>(numbers.First("2"))->basicHp, 0);
    EXPECT_EQ(TableRows(rowType<EmojiEntity>, Plain({{"id"}})).Count(), 0u);
}

TEST(TableFile, RefusesWhatIsDamaged) {
    EXPECT_EQ(ErrorOf(rowType<EmojiEntity>, Plain({{"name"}, {"x"}})), "column id is missing");
    EXPECT_EQ(ErrorOf(rowType<NpcPropEntity>, Plain({{"id", "pvp"}, {"x", "True"}})),
              "column abandon is missing");
    const std::string whole = Plain({{"id", "name"}, {"1", "note"}});
    // Cuts the table at each length from 0 to one byte short of the whole, so inside the counts,
    // inside a cell's length and inside its text.
    for (std::size_t size = 0; size < whole.size(); ++size)
        EXPECT_EQ(ErrorOf(rowType<EmojiEntity>, whole.substr(0, size)), "the table is damaged") << size;
    // The counts are little-endian: -1 rows of 2 columns, then 2,147,483,647 of both, then 4 rows
    // of no columns. The cells behind them stay intact.
    for (const char* counts : {"ffffffff02000000", "ffffff7fffffff7f", "0400000000000000"})
        EXPECT_EQ(ErrorOf(rowType<EmojiEntity>, FromHex(counts) + whole.substr(8)), "the table is damaged");
    EXPECT_THROW(table_file::Unpack("no table"), std::runtime_error);
    EXPECT_THROW(table_file::Unpack(table_file::Pack(whole).substr(0, 20)), std::runtime_error);
}

/// A world with the facade, and some tables replaced.
struct Desk {
    explicit Desk(std::initializer_list<std::pair<const std::string, std::string>> replaced = {})
        : packed(replaced), config(*ConfigManager::Instance()) {}

    // Members are built in this order whatever the initialiser list says, so the world and the
    // packed files exist before the ConfigManager is asked for.
    World world;
    PackedTables packed;
    ConfigManager& config;
};

TEST(ConfigManager, AnswersByIdAfterLoad) {
    Desk desk;
    EXPECT_EQ(desk.config.GetWeaponEntity("117"), nullptr);
    EXPECT_EQ(desk.config.GetPvpRankLevel(150), 1);
    desk.config.Load();
    EXPECT_EQ(desk.config.GetWeaponEntity("117")->name, "Heron");
    EXPECT_EQ(desk.config.GetMissionEntity(1, 7)->id, "Main_01_07");
    EXPECT_EQ(desk.config.GetMissionEntity(11, 30)->level, "Main_10_30");
    EXPECT_EQ(desk.config.GetLanguageEntity("pause_title")->RU, "Пауза");
    EXPECT_EQ(desk.config.GetNpcColliderEntity("501")->head, "0,0.18,0|0.14");
    EXPECT_EQ(desk.config.GetWeaponEntityByName("Heron"), desk.config.GetWeaponEntity("117"));
    EXPECT_EQ(desk.config.GetSceneBundleName("Chapter1_Square"), "scene_chapter1_square");
    EXPECT_EQ(desk.config.GetSceneBundleName(""), "");
    EXPECT_EQ(desk.config.GetMaterial("Old_Player_Coat"), "Player_High");
    EXPECT_EQ(desk.config.GetMaterial("Wall"), "");
    EXPECT_EQ(desk.config.GetMissionPhoto().size(), 6u);
    EXPECT_GE(desk.config.GetVehicleEntities(VehicleCategory::Car).size(), 4u);
    EXPECT_EQ(desk.config.GetAgentNpcEntity(NpcType::Rifle)->id, "2");
    EXPECT_EQ(desk.config.GetPvpAIEntity(PvpMode::Solo, PvpCamp::Enemy, 2)->id, "2");
    EXPECT_EQ(desk.config.GetPvpEntityList(1, PvpMode::Multi).size(), 2u);
    EXPECT_EQ(desk.config.GetWeaponEntitiesByLevel(4).front()->name, "Waxwing");
}

TEST(ConfigManager, TakesTheFirstOfDoublesAndKnowsTheEndsOfRanges) {
    Desk desk;
    desk.config.Load();
    // A score range takes in its lower end but not its upper one: 99 is still rank 1, 100 is rank
    // 2. A score below all ranges, such as -5, gets rank 1.
    EXPECT_EQ(desk.config.GetPvpRankLevel(99), 1);
    EXPECT_EQ(desk.config.GetPvpRankLevel(100), 2) << "the upper end belongs to the next rank";
    EXPECT_EQ(desk.config.GetPvpRankLevel(-5), 1);
    EXPECT_EQ(desk.config.GetRankEntity(10)->ranking, "4-10") << "both ends belong to a place";
    EXPECT_EQ(desk.config.GetRankEntity(1'000'000), nullptr);
    const int drawn = desk.config.GetPvpScoreRandom(2);
    EXPECT_TRUE(100 <= drawn && drawn < 200) << drawn;
    EXPECT_EQ(desk.config.GetPvpScoreRandom(99), 0);

    const TableRows doubles(rowType<EmojiEntity>, Plain({{"id", "name"}, {"1", "a"}, {"1", "b"}}));
    EXPECT_EQ(static_cast<const EmojiEntity*>(doubles.First("1"))->name, "a");
    EXPECT_EQ(static_cast<const EmojiEntity*>(doubles.Last("1"))->name, "b");
}

TEST(ConfigManager, AChangedRowShowsAndADamagedTableStopsTheStart) {
    // A replacement gives this desk a packed folder of its own. Without one, the write below would
    // damage the files that all desks without replacements share.
    Desk desk{{"Emoji", "id\tname\tmaterial\ticon\n1\tnew\tNew\t\n"}};
    const auto file = desk.packed.FileOf("Emoji");
    const std::string good = ReadFile(file.string()).value();
    WriteFile(file, "x");
    try {
        desk.config.Load();
        FAIL();
    } catch (const TableError& error) {
        EXPECT_STREQ(error.what(), "table Emoji: the file is damaged");
    }
    EXPECT_FALSE(desk.config.HasLoaded());
    // Tables load one after another, and the error stops the rest: missions were read before Emoji
    // and keep their rows, while the gamble list is still empty. A second Load on the same manager
    // must then succeed.
    EXPECT_GT(desk.config.lstMissionEntity.size(), 0u);
    EXPECT_EQ(desk.config.lstGambleEntity.size(), 0u);
    WriteFile(file, good);
    desk.config.Load();
    ASSERT_EQ(desk.config.lstEmojiEntity.size(), 1u);
    EXPECT_EQ(desk.config.lstEmojiEntity[0].name, "new");
}

} // namespace
