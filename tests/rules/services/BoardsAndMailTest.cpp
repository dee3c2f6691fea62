/*
 * Talks to the simulated host as the game does: boards, mail, names and other services, each
 * answering through a callback or a message to a receiver. The helpers turn such a late answer
 * into a return value by running the game until it arrives. The season tests upload scores, move
 * the clock and then look at the new board and the letters that the old season left. The last
 * tests cover a missing connection, scripted answers, and stored files that are old or damaged.
 */
#include "core/GameUtil.h"
#include "data/rows/Arsenal.h"
#include "data/rows/Racing.h"
#include "data/rows/Texts.h"
#include "data/tables/ConfigManager.h"
#include "engine/base/DateText.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Preferences.h"
#include "host/HostService.h"
#include "host/USDKUtils.h"
#include "host/answers/HostClasses.h"
#include "host/answers/Receivers.h"
#include "host/answers/Results.h"
#include "host/answers/TestHelper.h"
#include "rules/services/QVSDKManager.h"
#include "support/GameTest.h"

#include <set>

namespace {

using namespace std::chrono_literals;

class BoardsAndMailTest : public GameTest {
protected:
    using Json = nlohmann::json;

    /// Hears what comes to the receiver that lasts.
    struct UploadEar : Component {
        desk::Reply reply;
        // Takes every message as handled, but passes on just the one that answers an upload.
        bool OnMessage(std::string_view name, std::string_view text) override {
            if (name == "OnSetRanksCallback")
                reply(std::string(text));
            return true;
        }
    };

    // Hands a reply to the request and waits up to a second for it. The host must not answer
    // within the call itself, so the text is still missing right after it. The reply writes into a
    // local variable, so it must not be used once this has returned.
    Json Answer(const std::function<void(desk::Reply)>& ask) {
        std::optional<std::string> answer;
        ask([&](const std::string& text) { answer = text; });
        EXPECT_FALSE(answer) << "it comes later";
        Wait(
            "the host", [&] { return answer.has_value(); }, 1);
        return Json::parse(*answer);
    }
    Json Board(const std::string& type) {
        return Answer([&](desk::Reply reply) {
            RankAPI::getR100(type, UTools_StringCallback::newInstance("Board", reply), "OnResult");
        });
    }
    // The answer to an upload goes to the receiver that lasts and not to a callback, so an ear is
    // attached there for the time of the call. It is destroyed at once because its reply refers to
    // a variable that is gone when Answer returns.
    Json Upload(const std::string& type, float score) {
        UploadEar& ear = SDKLinkUI::Get().Add<UploadEar>();
        Json answer = Answer([&](desk::Reply reply) {
            ear.reply = reply;
            RankAPI::setRanksT(type, score, 0, "7_profile", "", "OnSetRanksCallback");
        });
        ear.DestroyNow();
        return answer;
    }
    Json Letters() { return Answer(USDKUtils::UMail::getMailList)["data"]; }
    // Gives 1 if the letter was there and is now deleted, 0 if there was none.
    Json Delete(const std::string& id) {
        return Answer([&](desk::Reply reply) { USDKUtils::UMail::delMailList({&id, 1}, reply); })["status"];
    }
    // The callback writes into a local variable, so the short run has to bring the answer before
    // this returns. A refusal and a missing answer both give false.
    bool Rename(const std::string& name) {
        bool isDone = false;
        USDKUtils::UUser::UpdateNickName(name, "", [&](bool ok, const std::string&) { isDone = ok; });
        Run(0.1);
        return isDone;
    }
};

TEST_F(BoardsAndMailTest, ANewcomerStandsBehindAHundredWhoWearRealThings) {
    const ConfigManager& tables = *ConfigManager::Instance();
    std::set<std::string> accounts; // an account is one person, so it stands on one board
    for (const char* type : {"PVP_Solo", "PVP_Multi", "AGENT_Normal", "Racing_Loop"}) {
        const Json board = Board(type);
        EXPECT_EQ(board["myRank"]["rank"], 100);
        EXPECT_EQ(board["myRank"]["score"], 0);
        EXPECT_EQ(board["myRank"]["uid"], QVSDKManager::UID());
        EXPECT_EQ(WriteDate(LocalDate(board["nextTime"])), "2026-05-18 00:00:00");
        std::set<std::string> names;
        // Higher than any score, so the first row passes. After that the exchange returns the
        // score of the row before and stores this one, which lets scores fall or stay equal down
        // the board but not rise.
        double above = 1e9;
        for (const Json& row : board["data"]) {
            // Ranks count from 0, and the size is read before the name goes in. A name that
            // appeared twice would hold the size back and make the next rank fail.
            EXPECT_EQ(row["rank"], names.size());
            names.insert(GameUtil::ToNickName(row["nickname"].get<std::string>()));
            EXPECT_TRUE(accounts.insert(row["uid"]).second) << row;
            EXPECT_LE(row["score"], std::exchange(above, row["score"].get<double>()));
            // A profile has 14 fields joined by underscores. Field 0 must be a known country, 5 a
            // weapon and 13 a car; field 1 lists pieces of equipment joined by asterisks.
            const auto fields = GameUtil::ToListString(row["info"].get<std::string>(), '_');
            ASSERT_EQ(fields.size(), 14u);
            EXPECT_TRUE(tables.GetCountryEntity(fields[0]) && tables.GetWeaponEntity(fields[5]) &&
                        tables.GetRacingCarEntity(fields[13]))
                << row;
            for (const std::string& piece : GameUtil::ToListString(fields[1], '*'))
                EXPECT_TRUE(tables.CheckEquipExsist(piece)) << row;
        }
        EXPECT_EQ(names.size(), 100u);
    }
    EXPECT_FALSE(Board("NONE").contains("myRank"));
}

TEST_F(BoardsAndMailTest, TheOthersGainThroughASeasonAndStayWhoTheyAre) {
    const auto scores = [this] {
        std::map<std::string, int> byName;
        const Json board = Board("AGENT_Normal");
        for (const Json& row : board["data"])
            byName[row["nickname"]] = row["score"];
        return byName;
    };
    const auto before = scores();
    Restart(72h);
    // A name that was not on the board before makes at() throw, so this checks that the others
    // stay the same as well as that their scores grow.
    for (const auto& [name, score] : scores())
        EXPECT_GT(score, before.at(name)) << name;
}

TEST_F(BoardsAndMailTest, ScoreAndNameLastAndALowerScoreCounts) {
    // Enough to lead the board. After the restart the player is its first row, and the board still
    // has 100 rows: he takes a place among them instead of adding one.
    EXPECT_EQ(Upload("PVP_Solo", 9000)["data"]["score"], 9000);
    EXPECT_TRUE(Rename("Falcon"));
    // The asterisk is refused, and the name given before must remain.
    EXPECT_FALSE(Rename("Fal*con"));
    Restart();
    Json board = Board("PVP_Solo");
    EXPECT_EQ(board["data"].size(), 100u);
    EXPECT_EQ(board["data"][0], board["myRank"]);
    EXPECT_EQ(board["myRank"]["nickname"], "Falcon");
    EXPECT_EQ(board["myRank"]["info"], "7_profile");
    EXPECT_EQ(GameUtil::ToNickName(USDKUtils::UUser::NickName()), "Falcon");

    // The latest score counts, not the best, and it changes this board alone.
    Upload("PVP_Solo", 3);
    EXPECT_EQ(Board("PVP_Solo")["myRank"]["score"], 3);
    EXPECT_EQ(Board("PVP_Multi")["myRank"]["score"], 0);
}

TEST_F(BoardsAndMailTest, ASeasonEndsWithOneLetterForEachPlaceThatEarnsOne) {
    const Json welcome = Letters();
    ASSERT_EQ(welcome.size(), 1u);
    // Removed here so that later counts see nothing but the letters of seasons.
    EXPECT_EQ(Delete(welcome[0]["id"]), 1);
    Upload("PVP_Solo", 9000);
    Upload("Racing_Loop", 5);
    const int season = Board("PVP_Solo")["period"];

    // The language decides the words looked for in the letter, and starting from no diamonds makes
    // the later count equal to the reward.
    Give("speaks de, 0 diamonds");
    // Four weeks lead into the next period of PVP_Solo, whose score starts again at 0. Racing_Loop
    // keeps its 5 and brings no letter.
    Restart(28 * 24h);
    EXPECT_EQ(Board("PVP_Solo")["period"], season + 1);
    EXPECT_EQ(Board("PVP_Solo")["myRank"]["score"], 0);
    EXPECT_EQ(Board("Racing_Loop")["myRank"]["score"], 5);
    const Json letters = Letters();
    ASSERT_EQ(letters.size(), 1u);
    EXPECT_TRUE(letters[0]["content"].get<std::string>().find("Platz 1.") != std::string::npos) << letters;
    QVSDKManager::Instance()->GiveReward(letters[0]["value"]["data"].get<std::vector<std::string>>());
    EXPECT_EQ(Count(ItemType::Diamond), 600);
    EXPECT_EQ(Delete(letters[0]["id"]), 1);
    // The same letter again: it is already gone, so nothing is deleted.
    EXPECT_EQ(Delete(letters[0]["id"]), 0);

    Upload("Racing_Loop", 90'000);
    std::set<std::string> letterIds; // of a letter that was read, no second one is paid
    // The clock goes forward, back and forward again. The set gathers ids over all three starts,
    // so the counts are totals, and a letter that returns under its old id adds nothing.
    for (const auto& [date, count] : {std::pair("2026-12-01", 1u), {"2026-05-13", 1u}, {"2026-12-01", 2u}}) {
        RestartAt(date);
        for (const Json& letter : Letters())
            letterIds.insert(letter["id"]);
        EXPECT_EQ(letterIds.size(), count) << date;
    }
}

TEST_F(BoardsAndMailTest, AMatchOnTheFirstDayBackCountsForTheNewSeasonAlone) {
    for (const char* type : {"PVP_Solo", "PVP_Multi"})
        Upload(type, 9000);
    Upload("AGENT_Normal", 1);
    Restart(28 * 24h);
    // The first call after the season ended is an upload, with no look at the board before it. The
    // old 9000 must still earn its letter, and the new season must show the 10 alone.
    Upload("PVP_Solo", 10); // a lost one
    // A high score in the new season must not earn a letter for the old one, in which this board
    // had just 1.
    Upload("AGENT_Normal", 90'001);
    EXPECT_EQ(Board("PVP_Solo")["myRank"]["score"], 10);
    EXPECT_EQ(Board("PVP_Multi")["myRank"]["score"], 0);
    EXPECT_EQ(Letters().size(), 3u) << "the welcome, and two for the first place";
}

TEST_F(BoardsAndMailTest, WithoutTheInternetEverythingIsAnsweredAtOnce) {
    HostService::Current()->haveInternet = false;
    std::vector<std::string> answers;
    const auto hear = [&](const std::string& text) { answers.push_back(text); };
    USDKUtils::UMail::getMailList(hear);
    RankAPI::getR100("PVP_Solo", UTools_StringCallback::newInstance("Board", hear), "OnResult");
    USDKUtils::UUser::UpdateNickName("Falcon", "",
                                     [&](bool ok, const std::string&) { hear(ok ? "yes" : "no"); });
    // No frame has run since the requests, so the answers must have come within the calls: empty
    // texts for mail and board, and a refusal for the name.
    EXPECT_EQ(answers, (std::vector<std::string>{"", "", "no"}));
}

TEST_F(BoardsAndMailTest, RequestsOfOneFrameGetTheirOwnAnswersAsScripted) {
    auto& scripts = HostService::Current()->scripts;
    // The first request answers after 0.3 seconds, the second without a set delay and the third
    // not at all. Answers therefore arrive in another order than the requests were made.
    scripts["342ArenaList"] = {.text = "late", .seconds = 0.3};
    scripts["342ArenaRival"] = {.text = "early"};
    scripts["freerank_getconfig"].seconds = HostService::Script::Never;
    std::string heard;
    // All three receivers ask for the same name. The name returned by newInstance is what
    // addresses one of them, and the prefix shows who heard which text.
    const auto receiver = [&](const std::string& who) {
        return UTools_StringCallback::newInstance(
            "Same", [&heard, who](const std::string& text) { heard += who + text; });
    };
    const std::string first = receiver(" 1:");
    ArenaManager::getArenaList(first);
    ArenaManager::getArenaRival(receiver(" 2:"));
    FreeRankAPI::getConfig(receiver(" 3:"), "OnResult");
    Run(0.5);
    EXPECT_EQ(heard, " 2:early 1:late");
    // A receiver is gone from the world once it has had its answer.
    EXPECT_FALSE(GetWorld().Find(first));
}

TEST_F(BoardsAndMailTest, WhatTheHostDoesNotHaveIsEmptyInItsForm) {
    using namespace UCommonModule;
    const auto ask = [this](const char* action) {
        return Answer([&](desk::Reply reply) {
            TestHelper::redirect(action, "GP", {{"action", "hello"}}, reply);
        });
    };
    EXPECT_EQ(ask("commonpvp_commonInterface")["actionCode"], "hello");
    // The list must be present though it is empty, as the pointer is used without a check.
    EXPECT_EQ(JsonExtension::optArray(ask("freerank_getranks")["data"], "list")->size(), 0u);

    struct Result : Models::BaseResult, Models::IResult {
        // The comma runs the parser and then returns true, so every text counts as parsed and the
        // status alone shows what was read.
        bool Parse(const nlohmann::json& object) override { return ParseFromJson(object), true; }
    };
    for (const auto& [text, status] :
         {std::pair(ask("freerank_uploadranks").dump(), 1000), {R"({"status": null})", -1}, {"[1]", 0}}) {
        // A value that no case expects, so a callback that never came would be noticed.
        int found = 5;
        ServerResultCall::Call<Result>(text, [&](const Result& result) { found = result.StatusCode; });
        EXPECT_EQ(found, status) << text;
    }
}

TEST_F(BoardsAndMailTest, TheAccountOfAnOlderGameIsReadOnceAndBringsOnlyWhatTheTablesSay) {
    const std::filesystem::path old = Folders::Saves() / "configs/account.json";
    // The score of 777 stands in the field "before" and is the one the board must show. The letter
    // carries a reward of its own, which must give way to the two items that the tables set for
    // the first place.
    const std::string account = R"({"nickname": "Falcon", "season": 31, "left": 0, "rewarded": 30, "rows": [
        {"board": "PVP_Solo", "score": 30, "extra": 0, "profile": "", "early": 30, "before": 777}], "letters": [
        {"id": "PVP_Solo-30", "time": 0, "board": "PVP_Solo", "place": 1, "rewards": ["Level_402_1"]}]})";
    const auto write = [&](const std::string& text) {
        std::filesystem::create_directories(old.parent_path());
        WriteFile(old, text);
    };
    // The account in the preferences has to be gone and the old file in place when the game starts
    // again, or the file would not be read.
    Restart({}, [&] {
        Preferences(Folders::Saves() / "preferences").Delete("HostAccount");
        write(account);
    });
    EXPECT_EQ(Board("PVP_Solo")["myRank"]["score"], 777);
    EXPECT_EQ(GameUtil::ToNickName(USDKUtils::UUser::NickName()), "Falcon");
    const Json letters = Letters();
    ASSERT_EQ(letters.size(), 1u);
    EXPECT_EQ(letters[0]["value"]["data"], Json::parse(R"(["Item_101_600", "Item_107_10"])"));

    // This time the preferences keep their account and the old file holds no valid JSON. The score
    // stays at 777, since the file is not needed any more.
    Restart({}, [&] { write("rust"); });
    EXPECT_EQ(Board("PVP_Solo")["myRank"]["score"], 777);
}

TEST_F(BoardsAndMailTest, DamagedCountsOfFilmsArePutAsideAndBegunAnew) {
    const std::filesystem::path counts = Folders::Saves() / "configs/__sdk_ads.conf";
    std::filesystem::create_directories(counts.parent_path());
    WriteFile(counts, R"({"video_total": 3})");
    // The count of 3 in the file must not be taken over. It begins at 0, and the file is kept
    // under a new name that ends in ".damaged1".
    Restart();
    EXPECT_EQ(HostService::Current()->films.Number(), 0);
    EXPECT_TRUE(exists(std::filesystem::path(counts.string() + ".damaged1")));
}

} // namespace
