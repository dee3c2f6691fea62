/*
 * Tries the winning shots with a slow hand after three different waits, in up to six rounds, each
 * time in a fresh trial, until the result is good enough or each wait has lost too often.
 */
#include "levels/judge/Beginner.h"

#include "app/ui/Texts.h"
#include "gameplay/missions/story/MainController.h"

namespace levels {

namespace {

constexpr Hand Slow{.finds = 1, .seconds = 0.6, .late = 0.2, .aside = 0.3f};

std::string WhyLost(Trial& trial) {
    return trial.AwaitLoss(0) ? Texts::Say(MainController::Instance->ReasonOfLoss()) : "he finds no moment";
}

} // namespace

Beginner::Beginner(const Case& played, const std::vector<Shot>& order, int mayLose) {
    constexpr int most = 6, clear = 2;
    struct Start {
        double looksAbout; ///< seconds
        int won = 0, lost = 0;
    };
    std::array starts{Start{0}, Start{7}, Start{15}};
    for (int round = 0; round < most; ++round)
        for (Start& start : starts) {
            if (isContent || start.lost > mayLose)
                continue;
            Trial trial(played, false, static_cast<std::uint64_t>(++tries));
            trial.hand = Slow;
            trial.RunUntil(std::min(start.looksAbout, played.Seconds() / 6)); // where there is a limit
            if (trial.Wins(order))
                ++start.won, ++won;
            else
                ++start.lost, ++losses[WhyLost(trial)];
            // With `mayLose` 2 a start is enough at its 4th win and dropped at its 3rd loss. The
            // short way out needs tries 1 and 2, from the first two starts, both to win.
            isContent = start.won == most - mayLose || (tries == clear && won == clear);
        }
}

} // namespace levels
