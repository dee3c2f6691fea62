// What the endless race costs, without a picture: a frame with sixty figures awake, and the frame that lays
// the next block of the road.
#include "core/settings/VariousTimesManager.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/racing/road/RacingRoad.h"
#include "support/ScriptedPlayer.h"

#include <cstdio>
#include <ctime>

namespace {

double Milliseconds(std::clock_t begin) {
    return static_cast<double>(std::clock() - begin) * 1000 / CLOCKS_PER_SEC;
}

} // namespace

/// Budgets: 2 ms, and 4 ms.
int main() {
    constexpr int figures = 60, frames = 600, blocks = 8;
    constexpr double frame = 1.0 / 60;
    ScriptedPlayer player({.save = "passed up to 1-3"});
    for (const char* guide : {"tip037", "tip038"})
        VariousTimesManager::Instance()->SetGameTipTimes(guide);
    player.StartMission("Racing_01_03");
    World& world = ScriptedPlayer::GetWorld();
    RacingCtrl& race = *RacingCtrl::Instance;
    RacingCarCtrl& van = *race.carCtrl;

    // The van stands still while the figures are measured, and runs again for the second part.
    van.State = RacingCarCtrl::CarState::Waiting;
    // Ten in a row, 2 m apart, and six rows from z = 20 to 50: figure 25 stands at x = 1, z = 32.
    for (int i = 0; i < figures; ++i)
        world.Clone(world.templates.Get("Prefabs/Racing/Zombie/Zombie_Normal"), &race.Object())
            .place.SetPosition({i % 10 * 2 - 9, 0, 20 + i / 10 * 6});
    // One second before the clock starts, so that the first frames of the new figures do not
    // count.
    player.Run(1);
    const std::clock_t begin = std::clock();
    for (int i = 0; i < frames; ++i)
        world.Step(frame);
    std::printf("%d more figures: %.2f ms a frame\n", figures, Milliseconds(begin) / frames);

    van.State = RacingCarCtrl::CarState::Running;
    double sum = 0, longest = 0;
    // Turns until eight frames have laid something; there is no limit on the frames between them.
    for (int laid = 0; laid < blocks;) {
        // Filled up before each step, so that damage on the way does not add up and end the drive.
        van.curHp = van.maxHp;
        const int before = race.Object().Get<RacingRoad>()->StageCount();
        const std::clock_t start = std::clock();
        world.Step(frame);
        // A changed count marks the frame that laid a block. Frames without one are dropped, and
        // two blocks in one frame would count as one.
        if (race.Object().Get<RacingRoad>()->StageCount() == before)
            continue;
        ++laid;
        sum += Milliseconds(start);
        longest = std::max(longest, Milliseconds(start));
    }
    std::printf("a new block: %.2f ms, at most %.2f\n", sum / blocks, longest);
}
