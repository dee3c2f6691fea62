#include "Court.h"
#include "levels/writing/Crowd.h"

#include <gtest/gtest.h>

namespace {

/// The briefing says by what those are told whom it speaks of.
TEST(SingledOutTest, NoPasserByDoesWhatTheWordsTellThemBy) {
    Court court;
    const auto countReaders = [&](const std::string& briefing) {
        const levels::Level level =
            court.stock.Read("Main_01_04", "Title\ncourt, noon, from attic\n" + briefing +
                                               "\ncrowd 40\ntarget Moro, waiter, steady\n  left: read\n");
        levels::Draft draft(level, court.stock);
        const std::vector<levels::Person> crowd = levels::DrawCrowd(draft, 1);
        return std::ranges::count_if(crowd, [](const levels::Person& person) {
            return std::ranges::any_of(person.steps,
                                       [](const levels::Step& step) { return step.doing == "read"; });
        });
    };
    EXPECT_GT(countReaders("He is bald."), 0);
    EXPECT_EQ(countReaders("He hides behind two newspapers."), 0);
}

} // namespace
