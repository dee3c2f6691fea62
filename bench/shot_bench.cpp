// What a shot costs on the shooting range: the logic of its frame and of the second after it, without a
// picture.
#include "Work.h"
#include "engine/files/Preferences.h"
#include "engine/picture/Camera.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/shooting/weapons/WeaponController.h"
#include "main/Game.h"

#include <cstdio>

namespace {

double StepMilliseconds(World& world) {
    return Work([&] { world.Step(1.0 / 60); });
}

/// Three people who stand, in a row 50 m ahead: one bullet hits them all.
void LineUp(World& world) {
    float away = 50;
    for (const char* name : {"Guard at 50", "Behind glass", "Reader at 150"})
        world.Find(std::string("Range/Npc-Container/") + name)->place.SetPosition({0, 0, away += 1.5f});
}

} // namespace

/// Budget: no frame above 2 ms.
int main() {
    const Preferences preferences;
    Game game(1, "Range");
    World& world = game.world;
    if (!world.RunUntil([] { return MissionCtrl::IsSniping(); }, 30))
        return std::fputs("the range does not begin\n", stderr), 1;
    world.Run(2);
    LineUp(world);
    world.Run(0.1);
    double usual = 0;
    for (int i = 0; i < 60; ++i)
        usual += StepMilliseconds(world) / 60;

    MissionCtrl::Player()->playerCamera->GetPlace().LookAt({0, 1.2f, 53});
    MissionCtrl::Weapon()->DoShoot();
    double longest = 0;
    for (int i = 0; i < 60; ++i)
        longest = std::max(longest, StepMilliseconds(world));
    std::printf("a frame %.2f ms, the longest after a shot through %zu people %.2f ms\n", usual,
                MissionCtrl::Current()->DieNpcList.size(), longest);
}
