/*
 * Checks the free boards: lists kept in a cache until their refresh time, and the host's replies
 * on configuration and uploads. Keep stores a numbered board, and Places turns a cached reply back
 * into its place numbers. A fresh board is answered at once, while requests to the host need a Run
 * before their callbacks are heard.
 */
#include "host/HostService.h"
#include "rules/leaderboards/rankmodule/free/QZFreeRankAPI.h"
#include "rules/leaderboards/rankmodule/free/QZFreeRankCache.h"
#include "support/GameTest.h"

namespace {

class FreeBoardsTest : public GameTest {
protected:
    // The cache is static and would carry its boards over into the next test.
    ~FreeBoardsTest() override { QZFreeRankCache::Clear(); }

    /// The places 1 to `total`.
    static void Keep(int own, int total, std::int64_t until) {
        QZFreeRankList list;
        for (int place = 1; place <= total; ++place)
            list.ranks.emplace_back().rankNum = place;
        list.myRank.rankNum = own;
        list.nextRefreshTime = until;
        list.totalRanks = total;
        QZFreeRankCache::AddCache("free", list);
    }
    static std::string Places(const std::optional<std::string>& reply) {
        QZFreeRankList list;
        if (!reply || !list.Parse(nlohmann::json::parse(*reply)))
            return "none";
        std::string places;
        for (const QZFreeRankItem& row : list.ranks)
            places += std::to_string(row.rankNum) + " ";
        return places;
    }
};

TEST_F(FreeBoardsTest, AFreshBoardIsAnsweredFromTheCache) {
    Keep(10, 50, 60);
    // Place 0 does not exist, so six places from 0 on give 1 to 5. At the other end the list stops
    // at 50.
    EXPECT_EQ(Places(QZFreeRankCache::GetFromCache("free", 0, 6)), "1 2 3 4 5 ");
    EXPECT_EQ(Places(QZFreeRankCache::GetFromCache("free", 49, 10)), "49 50 ");
    EXPECT_EQ(Places(QZFreeRankCache::GetTop3AndNearFromCache("free", 2)), "1 2 3 8 9 10 11 12 ");
    // An own place of -1 has no neighbours, so the last three places are shown instead of those
    // around it.
    Keep(-1, 50, 60);
    EXPECT_EQ(Places(QZFreeRankCache::GetTop3AndNearFromCache("free", 3)), "1 2 3 48 49 50 ");

    int places = 0;
    QZFreeRankAPI::GetRanks(
        "free", 1, 4, [&](const QZFreeRankList& list) { places = static_cast<int>(list.ranks.size()); });
    EXPECT_EQ(places, 4) << "at once";
    // The board was kept until second 60, so it has run out now.
    Run(61);
    EXPECT_EQ(Places(QZFreeRankCache::GetFromCache("free", 1, 4)), "none");
}

TEST_F(FreeBoardsTest, ConfigurationsAndUploadsAreReadAsTheyCome) {
    auto& scripts = HostService::Current()->scripts;
    // The entry without a type and the bare 3 are dropped. In the one that stays, the key "x" is
    // no range and is left out, while "4" still counts although its item has no readable amount,
    // which makes two ranges.
    scripts["freerank_getconfig"].text = R"({"status": 1, "data": {"time": 5000, "list": [{"type": ""}, 3,
        {"type": "free", "cycle_num": 2, "reward_config": {"1-3": "[\"Item_5_100\", \"Item_6_2\"]", "4": "[\"Item_7_x\"]", "x": "[]"}}]}})";
    scripts["freerank_uploadranks"].text = R"({"status": 1003})";
    QZFreeRankConfig config;
    QZFreeRankAPI::GetRankConfig([&](const QZFreeRankConfig& heard) { config = heard; });
    auto reason = QZFreeRankUploadCode::INVALID;
    QZFreeRankAPI::UploadRank("free", 5, "",
                              [&](const QZFreeRankUploadResult& result) { reason = result.reason; });
    Run(0.2);
    ASSERT_EQ(config.openRanks.size(), 1u);
    const auto& rewards = config.openRanks[0].rewards;
    EXPECT_EQ(rewards.at({1, 3}), (QZFreeRankItemConfig::Counts{{"5", 100}, {"6", 2}}));
    EXPECT_EQ(rewards.size(), 2u);
    EXPECT_EQ(reason, QZFreeRankUploadCode::BLACK_USER);
    EXPECT_GE(QZFreeRankCache::CurrentServerTime(), 5000);
    EXPECT_NE(QZFreeRankAPI::RandStr(8), QZFreeRankAPI::RandStr(8));
}

} // namespace
