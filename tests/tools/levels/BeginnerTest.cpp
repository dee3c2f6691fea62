// Who plays for the first time is late, aims a little beside, and wins what is fair all the same.
#include "Unfair.h"

namespace {

/// When one falls, the other crosses the court.
std::string PairOf(const std::string& first) {
    return "limit 40\ncrowd 14\ntarget Moro, waiter, steady\n  left: wait\n  when Otto falls\n" + first +
           "    run gate\ntarget Otto, cook, steady\n  right: wait\n  when Moro falls\n" + first +
           "    run shed";
}
const Unfair levelsForBeginners[]{
    {"WhoIsLeftRunsAtOnce", PairOf(""), "a beginner wins only"},
    {"WhoIsLeftCowersFirst", PairOf("    cower 6\n"), ""},
};

using BeginnerTest = testing::TestWithParam<Unfair>;

TEST_P(BeginnerTest, WinsWhatIsFair) { GetParam().Expect(); }
INSTANTIATE_TEST_SUITE_P(, BeginnerTest, testing::ValuesIn(levelsForBeginners), Unfair::NameOf);

} // namespace
