/*
 * Puts a text sign over the people, vehicles and things of the running mission. AllNamed collects
 * each name with a point in the world above its owner; WriteNames projects these points through
 * the player's camera and adds the signs to the window that the sitting named last. Without a
 * mission, a player and that camera it throws before anything is drawn.
 */
#include "Names.h"

#include "engine/picture/Camera.h"
#include "engine/ui/Ui.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/ScenePropController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"

#include <cstdio>

namespace {

struct Named {
    std::string name;
    glm::vec3 above; ///< where its name stands
};

std::vector<Named> AllNamed(const MissionCtrl& mission) {
    std::vector<Named> all;
    const auto add = [&](const Component& one, float height) {
        all.push_back({one.Object().name, one.GetPlace().Position() + glm::vec3(0, height, 0)});
    };
    for (const Ref<NpcController>& npc : mission.AllNpcList)
        if (npc && !npc->Object().name.starts_with("passer-by"))
            add(*npc, 2);
    for (const Ref<VehicleController>& vehicle : mission.AllVehicleList)
        if (vehicle)
            add(*vehicle, 2.5f);
    // Only props directly under a parent called "Things" count, so props elsewhere in the scene,
    // or without a parent, stay unnamed.
    for (const Ref<ScenePropController>& thing : mission.AllPropList)
        if (thing && thing->Object().Parent() && thing->Object().Parent()->name == "Things")
            add(*thing, 0.8f);
    return all;
}

} // namespace

void WriteNames(Sitting& sitting, const std::string&) {
    const MissionCtrl* mission = MissionCtrl::Current();
    const PlayerController* player = MissionCtrl::Player();
    if (!mission || !player || !player->playerCamera)
        throw std::invalid_argument("names: no fight runs");
    auto& window = ScriptedPlayer::Child<ui::Group>(sitting.window);
    const glm::vec2 size = player->playerCamera->PixelSize();
    for (const Named& one : AllNamed(*mission)) {
        const glm::vec3 pixel = player->playerCamera->ToScreen(one.above);
        // Clamping leaves a point as it was only inside the picture, edges included: at a width of
        // 1280 an x of 1300 becomes 1280, differs, and is refused.
        if (pixel.z <= 0 || glm::clamp(glm::vec2(pixel), glm::vec2(0), size) != glm::vec2(pixel)) {
            std::printf("  out of the picture: %s\n", one.name.c_str());
            continue;
        }
        auto& sign = dynamic_cast<ui::Group&>(window.Add(ui::Build("Fight/com_ScoreTip")));
        sign.Get<ui::Object>("text_score").SetText(one.name);
        sign.SetSize({400, 60});
        sign.SetScale(0.5f);
        // The height is flipped for the window: in a picture 720 high, a pixel.y of 700 becomes
        // 20. Half the sign's size is taken off to bring its middle to the point.
        sign.SetPosition(window.FromScreen({pixel.x, size.y - pixel.y}) -
                         sign.Size() / 2.f); // it scales about its middle
    }
}
