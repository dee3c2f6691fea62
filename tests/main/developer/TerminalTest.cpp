/*
 * Checks the developers' terminal in two ways: by text that arrives through a pipe and is read
 * while frames run, and by calling Terminal::Answer with a line and looking at the reply. In a
 * line, name=value changes a setting and a bare word runs an action. Settings keep their values
 * from one line to the next, and a reply that reports success says "done".
 */
#include "main/developer/Terminal.h"
#include "app/GameController.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "host/UPlayerUtils.h"
#include "host/USDKUtils.h"
#include "rules/liveops/tasks/TaskMgr.h"
#include "support/GameTest.h"

#include <sstream>
#include <unistd.h>

namespace {

using TerminalTest = GameTest;

TEST_F(TerminalTest, WhatIsTypedIsDoneOnceItsLineEndsAndOutlastsTheProgram) {
    const int tokens = Count(ItemType::Token);
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    GetWorld().Create("Terminal").Add<Terminal>().file = ends[0];
    const auto type = [&](std::string_view text) {
        ASSERT_EQ(write(ends[1], text.data(), text.size()), std::ssize(text));
        RunFrames(3);
    };
    // Without a line end nothing may run yet. The next piece completes the first AddToken, worth
    // 10,000 tokens, and leaves a second one waiting.
    type("AddTo");
    EXPECT_EQ(Count(ItemType::Token), tokens);
    type("ken\nAddToken");
    EXPECT_EQ(Count(ItemType::Token), tokens + 10'000);
    // The end of the input stands in for the missing line end, so the waiting AddToken runs as
    // well. The restart then shows that both payments were saved.
    close(ends[1]);
    RunFrames(3);
    Restart();
    close(ends[0]);
    EXPECT_EQ(Count(ItemType::Token), tokens + 20'000);
}

TEST_F(TerminalTest, SettingsCountFirstAndAWrongLineDoesNothing) {
    UPlayerUtils::Save("Seen", 1);
    // Each line begins with a known action and spoils it with one word that does not fit. The
    // whole line has to be dropped, or the action would run with settings that nobody meant.
    for (const char* wrong :
         {"ClearSaveable saveableKey=Seen Nonsense", "ClearSaveable saveableKey=Seen showType=x",
          "ClearSaveable noGuid=yes", "ClearSaveable JumpCuver=1"}) {
        EXPECT_EQ(Terminal::Answer(wrong).find("done"), std::string::npos) << wrong;
        EXPECT_EQ(UPlayerUtils::GetInt("Seen"), 1) << wrong;
    }
    Terminal::Answer("saveableKey=Other");
    // The action stands before its setting, while the line above has left saveableKey at Other.
    // "Seen" is cleared only if the setting is applied first.
    Terminal::Answer("ClearSaveable saveableKey=Seen");
    EXPECT_EQ(UPlayerUtils::GetInt("Seen"), 0);

    EXPECT_EQ(Terminal::Answer("noGuid=true"), "noGuid=true\n");
    GameController::Instance()->localAB = true;
    Terminal::Answer("InitEditor");
    EXPECT_FALSE(TestNeed::Instance()->noGuid || GameController::Instance()->localAB);
}

TEST_F(TerminalTest, ATaskIsReportedAndTheInternetSwitchedOff) {
    Terminal::Answer("TestTaskEditor testTaskType=1 time_Test=3 haveInternet=false");
    EXPECT_EQ(TaskMgr::Instance()->GetDailyTaskDatas()->taskDataList[1].times, 3);
    EXPECT_FALSE(USDKUtils::UCommon::IsHaveInternet());
}

TEST_F(TerminalTest, EveryActionThatHelpListsRunsInTheMenusAndInAFight) {
    for (const bool fights : {false, true}) {
        Restart();
        if (fights)
            StartMission("Main_01_02");
        std::set<std::string> names;
        std::istringstream help(Terminal::Answer("help"));
        // Reads the actions out of the help text itself, up to the line that begins with
        // "Settings", so a new action is tried here as soon as help lists it.
        for (std::string line; std::getline(help, line) && !line.starts_with("Settings");) {
            const std::string name = line.substr(0, line.find(' '));
            if (name.empty())
                continue;
            EXPECT_TRUE(names.insert(name).second) << name << " stands for two";
            EXPECT_TRUE(Terminal::Answer(name).ends_with(name + ": done\n")) << name;
        }
    }
    AwaitWindow(PanelName::GambleInStartWindow); // the last to change the scene
    StartMission("Main_01_02");
    Terminal::Answer("PassMainLevel");
    AwaitWindow(PanelName::SuccessWindow);
}

/// The code is what `openssl enc -aes-256-ecb` gives.
TEST_F(TerminalTest, EncryptsAndDecryptsAText) {
    EXPECT_NE(
        Terminal::Answer(R"(EncryptionEditor "realValue=still air")").find("6YAT4BLle1MzDpCiPQQH0w==\n"),
        std::string::npos);
    EXPECT_TRUE(Terminal::Answer("realValue= DecryptEditor realValue").ends_with("realValue=still air\n"));
    // AES-256 needs a key of 32 bytes, so the five of "short" are turned down with that length in
    // the reply.
    EXPECT_TRUE(Terminal::Answer("keyValue=short DecryptEditor").ends_with("32 bytes\n"));
}

} // namespace
