#include "Court.h"
#include "levels/judge/Laws.h"
#include "levels/writing/Crowd.h"

#include <gtest/gtest.h>

namespace {

levels::Level Told(const Court& court, const std::string& briefing) {
    return court.stock.Read("Main_01_04", "Title\ncourt, noon, from attic\n" + briefing +
                                              "\ncrowd 40\ntarget Moro, waiter, steady\n  left: read\n");
}

/// The briefing says by what those are told whom it speaks of.
TEST(SingledOutTest, NoPasserByDoesWhatTheWordsTellThemBy) {
    Court court;
    const auto countReaders = [&](const std::string& briefing) {
        const levels::Level level = Told(court, briefing);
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

struct Worn {
    std::string briefing, figure;
};
const Worn worn[]{{"A man in white.", "reader"},
                  {"He wears a green jacket.", "tourist"},
                  {"Look for the blue dress.", "shopper"},
                  {"Whose is that sand hat?", "tourist"},
                  {"They have put on straw hats.", "gardener"}};

TEST(SingledOutTest, NoPasserByWearsWhatTheWordsTellThemBy) {
    Court court;
    for (const Worn& one : worn) {
        const auto count = [&](const std::string& briefing) {
            const levels::Level level = Told(court, briefing);
            levels::Draft draft(level, court.stock);
            return std::ranges::count(levels::DrawCrowd(draft, 1), one.figure,
                                      [](const levels::Person& person) { return person.figure.name; });
        };
        EXPECT_GT(count("His van is white, and the hat stand green."), 0) << one.figure;
        EXPECT_EQ(count(one.briefing), 0) << one.briefing;
    }
}

TEST(SingledOutTest, TheJudgeSeesWhoWearsIt) {
    Court court;
    const auto judge = [&](const std::string& told, const std::string& drawnFor) {
        const levels::Level level = Told(court, told);
        return levels::SingledOutLaw.ofCase.front()(
            {level, court.stock.SiteOf(*level.place), court.stock.vocabulary,
             levels::TemplateOf(Told(court, drawnFor), court.stock), level.id});
    };
    for (const Worn& one : worn) {
        EXPECT_NE(judge(one.briefing, "He is bald.").find(" wears what "), std::string::npos) << one.briefing;
        EXPECT_EQ(judge(one.briefing, one.briefing), "");
    }
    EXPECT_EQ(judge("A brown hat.", "He is bald."), "") << "that is hair";
}

} // namespace
