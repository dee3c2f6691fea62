// What a team match costs, without a picture: its frame, and the frame in which somebody comes back to life.
#include "gameplay/pvp/PvpMultiCtrl.h"
#include "gameplay/pvp/PvpMultiVirtualPlayerCtrl.h"
#include "gameplay/pvp/PvpPlayerCtrl.h"
#include "support/ScriptedPlayer.h"

#include <cstdio>
#include <ctime>

namespace {

// std::clock adds up the processor time of all threads of the process, so time spent waiting does
// not show here.
double Milliseconds(std::clock_t begin) {
    return static_cast<double>(std::clock() - begin) * 1000 / CLOCKS_PER_SEC;
}

} // namespace

/// Budgets: 2 ms, and 4 ms.
int main() {
    constexpr int frames = 1200, lives = 8;
    constexpr double frame = 1.0 / 60;
    ScriptedPlayer player({.save = "passed up to 2-3"});
    player.LoadMission("Pvp_01_04");
    player.Wait(
        "the fight", [] { return MissionCtrl::IsSniping(); }, 20);
    World& world = ScriptedPlayer::GetWorld();
    PvpMultiCtrl& match = *PvpMultiCtrl::Instance;
    const std::vector<PvpMultiVirtualPlayerCtrl*> others = world.FindAll<PvpMultiVirtualPlayerCtrl>();
    for (PvpMultiVirtualPlayerCtrl* each : others)
        each->aiEntity.damage = 0;
    player.Run(2);

    // 1200 steps of 1/60 s are 20 s of play; the result is a plain mean, so a single slow frame
    // hardly shows in it.
    const std::clock_t begin = std::clock();
    for (int i = 0; i < frames; ++i)
        world.Step(frame);
    std::printf("a frame: %.2f ms\n", Milliseconds(begin) / frames);

    // Lets someone fall eight times and steps the world until he lives again. The sum takes just
    // the frame in which `isAlive` turns true, while `longest` looks at each frame of the wait,
    // that one included. `fall` has to leave him dead at once: otherwise the inner loop has no
    // turn, and that life adds nothing to a sum still divided by eight.
    const auto measure = [&](const char* who, const auto& isAlive, const auto& fall) {
        double sum = 0, longest = 0;
        for (int i = 0; i < lives; ++i) {
            // Each life starts from the same reading of the match timer.
            match.timer = PvpMultiCtrl::totalTime;
            player.Run(4); // nothing hurts him before
            fall();
            for (double took = 0; !isAlive(); longest = std::max(longest, took)) {
                const std::clock_t start = std::clock();
                world.Step(frame);
                took = Milliseconds(start);
                if (isAlive())
                    sum += took;
            }
        }
        std::printf("%s is back: %.2f ms, at most %.2f\n", who, sum / lives, longest);
    };
    PvpMultiVirtualPlayerCtrl& other = *others.front();
    measure(
        "an opponent", [&] { return other.IsAlive(); },
        [&] { other.OnHit(1e6f, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc); });
    measure(
        "the player", [&] { return match.selfCtrl->IsAlive(); },
        [&] { match.selfCtrl->OnHit(1e6f, {}, nullptr, 0, {}, HitPos::Body, HitType::Npc); });
}
