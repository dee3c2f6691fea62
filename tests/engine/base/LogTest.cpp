#include "engine/base/Log.h"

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
