/*
 * Checks that a watch collects log lines from any thread and that errors nobody asked about are
 * kept as overlooked. Errors by design are logged, but belong to neither kind of error.
 */
#include "engine/base/Log.h"
#include "engine/base/OverlookedErrors.h"

#include <thread>

TEST(LogTest, CollectsFromAllThreadsAndCountsNoErrorsByDesign) {
    LogWatch log;
    Log::Error("broken");
    std::thread([] { Log::ErrorByDesign("expected"); }).join();
    Log::Information("fine");
    EXPECT_EQ(log.Lines().size(), 3u);
    EXPECT_EQ(log.Errors(), std::vector<std::string>{"broken"});
    EXPECT_TRUE(log.Has("expect"));
}

TEST(Log, AnErrorIsOverlookedUntilAWatchIsAskedAboutIt) {
    const OverlookedErrors overlooked;
    const LogWatch log;
    Log::Error("meant");
    Log::Error("accident");
    Log::ErrorByDesign("wanted");
    // Asking for a text settles the errors that contain it, so "accident" remains. Asking for all
    // errors, two lines below, settles that one too; the order of these checks matters.
    EXPECT_TRUE(log.Has("meant"));
    EXPECT_EQ(overlooked.Texts(), std::vector<std::string>{"accident"});
    EXPECT_EQ(log.Errors().size(), 2u);
    EXPECT_TRUE(overlooked.Texts().empty());
}
