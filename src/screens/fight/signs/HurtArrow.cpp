#include "screens/fight/signs/HurtArrow.h"

#include "engine/picture/Camera.h"
#include "engine/ui/Ui.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "screens/fight/signs/ShortLived.h"
#include "screens/fight/signs/Views.h"

namespace {

/// From the middle of the picture to the nearest of him, from his feet to his head.
glm::vec2 WayTo(const SceneObject& attacker, const picture::Camera& eye) {
    constexpr glm::vec3 height{0, 1.8f, 0}; // metres
    const glm::vec3 feet = attacker.place.Position();
    const glm::vec2 low(eye.ToScreen(feet)), high(eye.ToScreen(feet + height)), middle(eye.PixelSize() / 2);
    return glm::vec2(low.x, std::clamp(middle.y, low.y, std::max(low.y, high.y))) - middle;
}

/// To the right of straight up, which is also for whoever stands in the crosshair. Whoever looks about the
/// same way as the player stands beside or behind him, where the screen says nothing.
float AngleTo(const SceneObject& attacker, const picture::Camera& eye) {
    const float turned = eye.GetPlace().Local().Angles().y - attacker.place.World().Angles().y;
    if ((turned > 0 && turned < 90) || (turned > -360 && turned < -270))
        return 90;
    if ((turned > -90 && turned < 0) || (turned > 270 && turned < 360))
        return -90;
    const glm::vec2 way = WayTo(attacker, eye);
    const bool isAhead = glm::length(way) < static_cast<float>(eye.PixelSize().y) / 8;
    return isAhead ? 0 : glm::degrees(std::atan2(way.x, way.y));
}

} // namespace

void ShowHurtArrow(ui::Group& node, const SceneObject& attacker) {
    const PlayerController* player = MissionCtrl::Player();
    if (!player || !player->playerCamera)
        return;
    const auto view = ui::AddView<HurtArrow>(node);
    ui::Group& arrow = *view.self;
    arrow.Scene().Add<HurtTipItem>();
    arrow.SetPosition((node.Size() - arrow.Size()) / 2.f);
    arrow.SetTurn(AngleTo(attacker, *player->playerCamera));
    view.show->Play();
}
