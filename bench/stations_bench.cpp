// What it costs to build the next station of a run in the running scene, without a picture.
#include "gameplay/actors/NpcController.h"
#include "gameplay/agent/AgentCtrl.h"
#include "support/ScriptedPlayer.h"

#include <cstdio>
#include <ctime>

namespace {

double Step() {
    const std::clock_t begin = std::clock();
    ScriptedPlayer::GetWorld().Step(1.0 / 60);
    return static_cast<double>(std::clock() - begin) * 1000 / CLOCKS_PER_SEC;
}

} // namespace

/// Budget: 8 ms for the longest frame.
int main() {
    ScriptedPlayer player({.save = "passed up to 1-12"});
    for (const char* first : {"Agent_01_01", "Agent_02_01", "Agent_03_01"}) {
        player.StartMission(first);
        for (int walks = 0; walks < 4; ++walks) {
            player.Win();
            const Ref<AgentCtrl> last = AgentCtrl::Instance;
            double built = 0;
            while (AgentCtrl::Instance == last)
                built = Step();
            const double begun = Step();
            std::printf("%s: %.2f ms, its first frame %.2f ms\n", AgentCtrl::Instance->GetMissionID().c_str(),
                        built, begun);
            player.AwaitFight();
        }
    }
}
