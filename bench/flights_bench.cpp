// What it costs when twenty people begin to flee in one frame, across a grid of 100 x 100 full of houses.
#include "Work.h"
#include "engine/physics/Colliders.h"
#include "gameplay/missions/paths/PathController.h"
#include "support/ScriptedPlayer.h"

#include <cstdio>

/// Budget: 3 ms.
int main() {
    constexpr int people = 20, rounds = 20;
    const ScriptedPlayer player;
    World& world = ScriptedPlayer::GetWorld();
    for (int i = 0; i < 16; ++i) {
        SceneObject& house = world.Create("House");
        house.place.SetPosition(glm::vec3(i % 4 * 22 - 33, 0, i / 4 * 22 - 33));
        house.Add<physics::BoxCollider>().SetSize({12, 6, 12});
    }
    auto& grid = world.Create("Grid").Add<PathController>();
    grid.gridLength = grid.gridWidth = 100;
    grid.layerMask = {"Default"};
    std::printf("laying the grid: %.2f ms\n", Work([&] { grid.CreateGrid(); }));

    std::size_t steps = 0;
    const double work = Work([&] {
        for (int i = 0; i < people * rounds; ++i)
            steps += grid.GetPath(glm::vec3(i % people * 4 - 40, 0, 0),
                                  glm::vec3(i % 2 * 96 - 48, 0, i % 4 / 2 * 96 - 48))
                         .size();
    });
    std::printf("%d flights of %zu cells: %.2f ms\n", people, steps / people / rounds, work / rounds);
}
