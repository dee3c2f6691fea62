/*
 * Measures what each mode of the game pays to players of different skill. Compare plays one use in
 * many lives side by side, each in its own process with its own seed. In each life, Play repeats
 * the use and adds up what the player gained, how long it took and how often he won. The outcomes
 * come back through shared memory, and Print turns them into one line of the table for each skill.
 */
#include "app/loading/LoadingSceneManager.h"
#include "core/PanelName.h"
#include "core/settings/TestNeed.h"
#include "gameplay/pvp/PvpMatchCtrl.h"
#include "life/Marksman.h"
#include "life/Runs.h"
#include "rules/agent/AgentStart.h"
#include "rules/pvp/PvpMgr.h"
#include "rules/racing/RacingMgr.h"

namespace {

using enum PanelName;

/// Something to play again and again, with what one owns by then.
struct Use {
    const char* name;
    bool (*play)(Marksman& marksman); ///< answers whether it was won
    int times;                        ///< in a row
    const char* weapon = "101";
    int rank = 1; ///< on the ladders, from 0
};

constexpr auto Sees = [](PanelName window) { return ScriptedPlayer::Sees(window); };

// The win is given and not fought for, so the row shows what the level pays but says nothing about
// its difficulty.
bool PlayLevel(Marksman& marksman) {
    marksman.player.StartMission("Main_03_03");
    marksman.player.Win();
    marksman.player.AwaitWindow(SuccessWindow);
    return true;
}

bool PlayRange(Marksman& marksman) {
    marksman.player.LoadMission("Target_01_01");
    marksman.PlayUntil([] { return Sees(DBSuccessWindow) || Sees(DBFailedWindow); });
    return Sees(DBSuccessWindow);
}

// The last switch of scenes has to be over before a new run begins. The success window alone does
// not end the run: it must be complete as well.
bool PlayRun(Marksman& marksman, AgentMgr::Mode mode) {
    marksman.player.Wait("the end of the last switch", [] { return !LoadingSceneManager::IsLoading(); });
    AgentStart::Begin(mode);
    const auto run = AgentMgr::Instance()->CurAgentMission;
    marksman.PlayUntil(
        [&] { return Sees(AgentFailedWindow) || (run->CheckComplete() && Sees(AgentSuccessWindow)); });
    return run->CheckComplete();
}
bool PlayRegion(Marksman& marksman) { return PlayRun(marksman, AgentMgr::Mode::NORMAL); }
bool PlayEndlessly(Marksman& marksman) { return PlayRun(marksman, AgentMgr::Mode::LOOP); }

// An endless race cannot be won, so each one counts as won and its row shows 100 %.
bool Race(Marksman& marksman) {
    marksman.player.LoadMission("Racing_01_03");
    marksman.PlayUntil([] { return Sees(AgentSuccessWindow); });
    return true;
}

bool PlayMatch(Marksman& marksman, PvpMode mode) {
    PvpMgr::Instance()->StartGame(mode, [] { LoadingSceneManager::LoadScene(); });
    marksman.player.Wait("an opponent", [] { return LoadingSceneManager::IsLoading(); });
    marksman.PlayUntil([] { return Sees(PvpAccomplishWindow); });
    return PvpMatchCtrl::Current()->IsWin(PvpCamp::Allied);
}
bool PlayDuel(Marksman& marksman) { return PlayMatch(marksman, PvpMode::Solo); }
bool PlayTeams(Marksman& marksman) { return PlayMatch(marksman, PvpMode::Multi); }

constexpr std::array Uses{
    Use{"level 3-3, without its riddle", &PlayLevel, 1},
    Use{"range", &PlayRange, 10},
    Use{"region run", &PlayRegion, 2},
    Use{"endless run", &PlayEndlessly, 2},
    Use{"endless race", &Race, 5},
    Use{"team match", &PlayTeams, 4},
    Use{"duel", &PlayDuel, 12},
    Use{"duel at rank 8", &PlayDuel, 12, "104", 7},
    Use{"duel at rank 14", &PlayDuel, 12, "107", 13},
    Use{"duel at rank 20", &PlayDuel, 12, "112", 19},
    Use{"duel at rank 26", &PlayDuel, 12, "116", 25},
};

/// Sums of one life.
struct Outcome {
    // Plain numbers only, because a child writes this into shared memory: a string or pointer in
    // it would lead into memory that the parent does not have.
    int played, won, fights;
    double coins, tokens, seconds, fought, score; ///< the best one, where there is a board
};

Outcome Play(const Use& use, const Skill& skill, std::uint64_t seed) {
    const std::string weapon = use.weapon;
    ScriptedPlayer player({.save = "passed up to 3-2, wears 2+102+202+302, perfected weapon " + weapon +
                                   ", holds weapon " + weapon,
                           .seed = seed,
                           .framesPerSecond = 30});
    TestNeed::Instance()->noGuid = true;
    Marksman marksman(player, skill, seed);
    Outcome sum{};
    for (; sum.played < use.times; ++sum.played) {
        for (const PvpMode ladder : {PvpMode::Solo, PvpMode::Multi})
            PvpMgr::UploadScore(100 * use.rank + 50 - PvpMgr::GetScore(ladder), ladder, {});
        player.Run(2); // until the boards know it
        const int coins = player.Count(ItemType::Coin), tokens = player.Count(ItemType::Token);
        // Starts after the ladders are set and ends with the play, so the time includes loading
        // and waiting for an opponent, but not the pauses around it.
        const double begin = player.GetWorld().clock.realNow;
        sum.won += use.play(marksman);
        sum.seconds += player.GetWorld().clock.realNow - begin;
        player.Run(1); // the pay comes with the window
        sum.coins += player.Count(ItemType::Coin) - coins;
        sum.tokens += player.Count(ItemType::Token) - tokens;
        LoadingSceneManager::LoadUI(HomePanel);
        player.Wait("the way back", [] { return !LoadingSceneManager::IsLoading(); });
    }
    // A life plays one use only, so at most one of the two boards has been played on.
    sum.score = std::max(AgentMgr::MaxScoreLoop(), RacingMgr::Instance()->bestScore);
    sum.fights = marksman.Fights();
    sum.fought = marksman.SecondsOfFights();
    return sum;
}

/// Of all lives of one kind.
void Print(const Use& use, const Skill& skill, std::span<const Outcome> lives) {
    // All sums run over the lives except the score, which becomes their mean: with 8 lives each
    // adds an eighth of its best.
    Outcome sum{};
    for (const Outcome& each : lives) {
        sum.played += each.played;
        sum.won += each.won;
        sum.fights += each.fights;
        sum.coins += each.coins;
        sum.tokens += each.tokens;
        sum.seconds += each.seconds;
        sum.fought += each.fought;
        sum.score += each.score / static_cast<double>(lives.size());
    }
    // The lower bounds keep the divisions below from dividing by zero when no life came to its
    // end.
    const double played = std::max(1, sum.played), minutes = std::max(1.0, sum.seconds) / 60;
    std::printf("%-30s %-6s %4.0f %% %8.0f %7.0f %8.1f %9.0f %10.0f %16.0f %6.0f\n", use.name, skill.name,
                100 * sum.won / played, sum.coins / played, sum.tokens / played, minutes / played,
                sum.coins / minutes, sum.tokens / minutes, sum.fought / std::max(1, sum.fights), sum.score);
}

/// By all players, each in so many lives. Answers how many of these met a fault.
int Compare(const Use& use, std::size_t lives, std::uint64_t seed) {
    // Must be shared memory: the children would fill their own copies of a vector, and the parent
    // would print an empty one. In the long form it holds 3 * 8 = 24 outcomes, ordered by skill.
    const std::span outcomes(Shared<Outcome>(Skills.size() * lives), Skills.size() * lives);
    const int failed = SideBySide(static_cast<int>(outcomes.size()), [&](int life) {
        const auto number = static_cast<std::size_t>(life);
        try {
            // Of 24 lives, number 19 is the third skill (19 / 8 = 2) with seed + 3. Every skill
            // gets the same seeds, so the rows differ by skill and not by luck of the draw.
            outcomes[number] = Play(use, Skills[number / lives], seed + number % lives);
        } catch (const std::exception& fault) {
            std::printf("%s, %s: %s\n", use.name, Skills[number / lives].name, fault.what());
            // Caught in the child, whose outcome was never written: its rounds are missing from
            // the sums, but it still counts among the lives by which the score is divided.
            return 1;
        }
        return 0;
    });
    for (std::size_t i = 0; i < Skills.size(); ++i)
        Print(use, Skills[i], outcomes.subspan(i * lives, lives));
    return failed;
}

} // namespace

/// What each mode pays, and how often it is won.
int PlayForPay(const Order& order) {
    std::puts("                               player   won    coins  tokens  minutes  coins/min tokens/min  "
              "seconds a fight  score");
    int failed = 0;
    // One use after the other, so that the rows appear in the order of the table; only the lives
    // within a use run side by side.
    for (const Use* use : Chosen(Uses, order))
        failed += Compare(*use, order.isShort ? 1 : 8, order.seed);
    return failed;
}
