// What thirty people cost who fire at the player, with tracers, flashes and sound: the logic of a frame.
#include "Work.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "support/ScriptedPlayer.h"

#include <cstdio>

/// Budget: 1 ms.
int main() {
    constexpr int foes = 30, frames = 1200;
    ScriptedPlayer player({.save = "passed up to 1-3"});
    player.StartMission("Special_00_01");
    World& world = ScriptedPlayer::GetWorld();
    MissionCtrl& mission = *MissionCtrl::Current();
    MissionCtrl::Player()->maxHp = MissionCtrl::Player()->curHp = 1e6f;
    for (const Ref<NpcController>& npc : mission.AllNpcList)
        npc->Object().SetActive(false);

    const char* kinds[]{"levels/PistolFoe", "levels/RifleFoe", "levels/SniperFoe"};
    for (int i = 0; i < foes; ++i) {
        SceneObject& foe = world.Clone(world.templates.Get(kinds[i % 3]), &mission.Object());
        foe.place.SetPosition(glm::vec3(i % 10 * 2 - 9, 0, 20 + i / 10 * 4));
        player.RunFrames(5);
        foe.Get<NpcController>()->TryEffectedByPanic(PanicLevel::Level_2, {});
    }
    player.Run(5);

    const double work = Work([&] { player.RunFrames(frames); });
    std::printf("%d foes: %.2f ms a frame; they took %.0f points\n", foes, work / frames,
                static_cast<double>(1e6f - MissionCtrl::Player()->curHp));
}
