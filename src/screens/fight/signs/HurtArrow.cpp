#include "screens/fight/signs/HurtArrow.h"

#include "engine/picture/Camera.h"
#include "engine/ui/Ui.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "screens/fight/signs/ShortLived.h"
#include "screens/fight/signs/Views.h"

namespace {

/// To the right of straight up. Whoever looks about the same way as the player stands beside or behind him,
/// where the screen says nothing.
float AngleTo(const SceneObject& attacker, const picture::Camera& eye) {
    const float turned = eye.GetPlace().Local().Angles().y - attacker.place.World().Angles().y;
    if ((turned > 0 && turned < 90) || (turned > -360 && turned < -270))
        return 90;
    if ((turned > -90 && turned < 0) || (turned > 270 && turned < 360))
        return -90;
    const glm::vec2 way = glm::vec2(eye.ToScreen(attacker.place.Position())) - glm::vec2(eye.PixelSize() / 2);
    return glm::degrees(std::atan2(way.x, way.y));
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
