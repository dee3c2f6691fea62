/*
 * Damages well-formed replies at random and feeds them to the code that reads mails, boards,
 * parameters, profiles and rewards. Each entry of Readers becomes one test: Spoil changes its good
 * text, the reader function parses it and passes the result on to the rules that use it. Nothing
 * may throw, and a logged error must contain " cannot be ". The current text is kept in a global,
 * so that it can still be printed when the process dies.
 */
#include "app/ui/FairyUIManager.h"
#include "core/PanelName.h"
#include "engine/base/Log.h"
#include "host/HostService.h"
#include "rules/arsenal/WeaponManager.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/economy/ItemManager.h"
#include "rules/leaderboards/RankMgr.h"
#include "rules/leaderboards/rankmodule/free/QZFreeRankCache.h"
#include "rules/liveops/gifts/Mail.h"
#include "rules/services/QVSDKManager.h"
#include "support/GameTest.h"

#include <random>

#include <sanitizer/common_interface_defs.h>

namespace {

// PaidOf runs after the delivery, so it has to cope with whatever state the damaged list has left.
void ReadParameters(const std::string& list) {
    HostService::DeliverPackageList(list);
    QVSDKManager::Instance()->PaidOf(20'000, true);
}

void ReadMails(const std::string& reply) {
    // An unreadable reply gives no list and is treated as an empty one.
    for (const Mail& mail : Mail::ReadList(reply).value_or(std::vector<Mail>())) {
        mail.CheckAlert();
        QVSDKManager::Instance()->GiveReward(mail.rewardList);
    }
}

// Reads the same row under three modes, then looks up the gear and the weapon it names, since an
// id may parse well and still not exist.
void Meet(const CommonRankItem& row) {
    for (const RankMode mode : {RankMode::PVP_Solo, RankMode::PVP_Multi, RankMode::Racing_Loop}) {
        const Player player = RankMgr::ParsePlayer(row, mode, false);
        GearLooks::GetEquipFix(player.equips);
        WeaponManager::Instance()->CheckWeaponExsist(player.realWeapon);
    }
}

void ReadBoard(const std::string& reply) {
    const CommonRankData board = ParseCommonRankData(reply);
    if (board.myRank)
        Meet(*board.myRank);
    std::ranges::for_each(board.ranks, Meet);
}

/// A board that needs no account, and is remembered for a while.
void ReadFreeBoard(const std::string& reply) {
    // One text serves as settings and as a list of ranks, so both parsers see every change. Each
    // result is used only if its Parse accepts it.
    const std::optional<nlohmann::json> object = UCommonModule::JsonHelper::ParseToJson(reply);
    if (!object)
        return;
    if (QZFreeRankConfig config; config.Parse(*object))
        QZFreeRankCache::OnGotServerConfig(config);
    if (QZFreeRankList list; list.Parse(*object)) {
        QZFreeRankCache::AddCache("board", list);
        // The good list has four rows, so a limit of 1 cuts it short and 10 reaches past its end.
        for (const int limit : {1, 10}) {
            QZFreeRankCache::GetFromCache("board", 1, limit);
            QZFreeRankCache::GetTop3AndNearFromCache("board", limit);
        }
    }
    // Empties the cache, so that the next text does not meet the ranks of this one.
    QZFreeRankCache::Clear();
}

// The text stands in for both the nickname and the info, so that either field may be the broken
// one.
void ReadProfile(const std::string& text) { Meet({.uid = "7", .nickname = text, .info = text}); }

void ReadRewards(const std::string& code) {
    ItemManager::Instance()->AddAllReward(code);
    ItemManager::Instance()->AddAllReward(code, true);
}

// The name ends up in the name of the test, so it may hold only letters, digits and underscores.
struct Reader {
    const char* name;
    void (*read)(const std::string& text);
    std::string good;
};

// The texts start out valid so that many changes get past the parser and reach the rules behind
// it. They also mix forms on purpose: one mail has its id as text and its value as an object, the
// other an id as a number and its value as JSON inside a string.
const Reader Readers[]{
    {"Parameters", ReadParameters,
     R"({"status":1,"param":{"logDebug":0,"rewardReduce":"10","pushOdds":50,"maxPowerVip":12,"videoCoin":2000}})"},
    {"Mails", ReadMails,
     R"({"status":1,"data":[{"id":"7","title":"a","content":"b","type":"1","value":{"data":["Item_101_50",)"
     R"("Item_201_1"],"createTime":1778666400}},{"id":8,"value":"{\"data\":[\"Item_102_5\"]}","start_time":"x"}]})"},
    {"Board", ReadBoard,
     R"({"myRank":{"rank":3,"uid":"7","nickname":"Falcon*7","score":120.5,"score_ext":1,"info":"7_1*105*201*301_)"
     R"(4210_3500_12_203_2_5_3_1_0_1_880_102"},"data":[{"rank":0,"uid":8,"score":"900"}],"period":3,"nextTime":17})"},
    {"FreeBoard", ReadFreeBoard,
     R"({"status":1,"data":{"time":5,"last_flush_time":1,"next_flush_time":99,"rank_sum":4,"my_info":{"rank":2,)"
     R"("uid":"7","score":5},"list":[{"rank":1,"uid":"8"},{"rank":2},{"rank":3},{"rank":4,"type":"a","cycle_num":1,)"
     R"("reward_config":{"1-3":"[\"Item_5_100\"]"}}]}})"},
    {"Profile", ReadProfile, "7_1*105*201*301_4210_3500_12_203_2_5_3_1_0_1_880_102"},
    {"Rewards", ReadRewards, "Item_Coin_500,Weapon_103_1,Equipment_6_1,Car_102_1"}};

/// Changes a good text blindly in a few places.
std::string Spoil(std::string text, std::mt19937_64& chance) {
    // Holds the limits of a 32-bit integer and the numbers just beyond them, values of the wrong
    // JSON type, the separators of the packed texts, and a byte that is not valid UTF-8.
    static const std::string odd[]{"0",
                                   "-1",
                                   "2147483647",
                                   "-2147483648",
                                   "2147483648",
                                   "-2147483649",
                                   "9223372036854775807",
                                   "1e308",
                                   "-1e99",
                                   "0.5",
                                   "null",
                                   "true",
                                   "[]",
                                   "{}",
                                   "\"\"",
                                   "\"x\"",
                                   "_",
                                   ",",
                                   "*",
                                   "|",
                                   "\xff",
                                   "中",
                                   "99999999999999999999"};
    // Gives 0 to end - 1, and 0 for an end of 0, where the remainder would be undefined.
    const auto below = [&](std::size_t end) { return end ? chance() % end : 0; };
    // Makes one to six changes, each on the result of the one before.
    for (std::size_t times = 1 + below(6); times > 0; --times) {
        // The position may be the very end. There the length is below(1), which is 0, so erasing
        // does nothing and replacing appends. Elsewhere a piece has at most 12 bytes.
        const std::size_t at = below(text.size() + 1),
                          length = below(std::min<std::size_t>(text.size() - at, 12) + 1);
        const std::size_t digits = text.find_first_of("0123456789", at);
        switch (below(4)) {
        case 0: text.erase(at, length); break;
        case 1: text.insert(below(text.size() + 1), text.substr(at, length)); break;
        case 2: text.replace(at, length, odd[below(std::size(odd))]); break;
        default: // in place of a number
            // Without a digit from here on, this change is skipped. If the number ends the text,
            // the search gives npos and replace stops at the end by itself. Starting inside a
            // number changes only its rest: from the second digit of 2000, the 2 stays in front.
            if (digits != text.npos)
                text.replace(digits, text.find_first_not_of("0123456789", digits) - digits,
                             odd[below(std::size(odd))]);
        }
    }
    return text;
}

// Global because the death callback takes a plain function pointer, and a lambda turned into one
// cannot capture anything.
std::string input;

class AnswersTest : public GameTest, public testing::WithParamInterface<Reader> {};

/// A few hundred texts here; `tests/fuzz/run` gives it more time.
TEST_P(AnswersTest, WhateverComesFromOutsideIsSurvived) {
#ifdef __SANITIZE_ADDRESS__
    __sanitizer_set_death_callback([] { std::fprintf(stderr, "it read: %s\n", input.c_str()); });
#endif
    const char* given = std::getenv("FUZZ_SECONDS");
    // Without FUZZ_SECONDS the end is already reached and the seed is 1, so the same 300 texts
    // come each time. With it the seed is random and the run lasts at least that long.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(given ? std::atoi(given) : 0);
    std::mt19937_64 chance(given ? std::random_device()() : 1);
    int count = 0;
    while (count < 300 || std::chrono::steady_clock::now() < end) {
        // A new watch for each batch of 20, so errors are reported soon after the texts that
        // caused them.
        const LogWatch log;
        for (int i = 0; i < 20; ++i, ++count) {
            input = Spoil(GetParam().good, chance);
            ASSERT_NO_THROW(GetParam().read(input)) << input;
        }
        // Closes the window that granted rewards may have opened, so that it does not stay over
        // the next batch.
        Windows().HidePanelNew(PanelName::GetRewardWindow, {}, true);
        RunFrames();
        for (const std::string& error : log.Errors())
            EXPECT_NE(error.find(" cannot be "), error.npos) << error;
    }
    std::printf("%d texts\n", count);
}

// The prefix is empty, so the name of the reader alone tells the tests apart.
INSTANTIATE_TEST_SUITE_P(, AnswersTest, testing::ValuesIn(Readers),
                         [](const auto& reader) { return reader.param.name; });

} // namespace
