// What twenty drums cost that set each other off among sixty people: the logic of the slowest frame.
#include "Work.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/kinds/SceneRangePropController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "support/ScriptedPlayer.h"

#include <cstdio>

/// Budget: 4 ms.
int main() {
    constexpr int drums = 20, people = 60, frames = 600;
    ScriptedPlayer player({.save = "passed up to 1-3"});
    player.StartMission("Special_00_17");
    World& world = ScriptedPlayer::GetWorld();
    MissionCtrl& mission = *MissionCtrl::Current();
    // Walks a copy, since RemoveNpc may change the list that the loop would otherwise stand in.
    for (const Ref<NpcController>& npc : std::vector(mission.AllNpcList)) {
        mission.RemoveNpc(*npc);
        npc->Object().SetActive(false);
    }
    const auto place = [&](glm::vec3 position) -> SceneObject& {
        SceneObject& object = world.Create("In the row", &mission.Object());
        object.place.SetPosition(position + glm::vec3(-40, 0, 70));
        return object;
    };
    // Drums stand 4 apart in one line: before the shift x runs from 0 to 76, so after it from -40
    // to 36, at z 70.
    for (int i = 0; i < drums; ++i)
        place(glm::vec3(i * 4, 0, 0)).Add<SceneRangePropController>().propEntityId = "200";
    // The division is between whole numbers: x goes 0, 1, 2, 4 and ends at 78 for the last person.
    // Odd and even ones stand on either side of the drums, at z 72 and 68.
    for (int i = 0; i < people; ++i)
        place(glm::vec3(i * 4 / 3, 0, i % 2 * 4 - 2)).Add<NpcController>();
    player.Run(1);

    mission.AllPropList.back()->Break(HitType::Bullet);
    std::vector<double> times;
    for (int i = 0; i < frames; ++i)
        times.push_back(Work([&] { player.RunFrames(); }));
    // Ascending, so the slowest frame is the last entry and the middle one has the index 300.
    std::ranges::sort(times);
    std::printf("%d drums, %zu dead: %.2f ms in the slowest frame, %.2f ms in the middle one\n", drums,
                mission.DieNpcList.size(), times.back(), times[frames / 2]);
}
