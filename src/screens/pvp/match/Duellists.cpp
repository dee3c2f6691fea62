/*
 * Puts two dressed and armed figures into the holders of a duel. Each call of Show replaces the
 * figures of the call before, and both sides go through the same steps, differing only in holder,
 * player and angle.
 */
#include "screens/pvp/match/Duellists.h"

#include "core/scene/GameObjectUtil.h"
#include "engine/world/World.h"
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "rules/arsenal/gear/GearLooks.h"
#include "rules/pvp/Player.h"
#include "screens/pvp/match/FighterWeapon.h"

FIELDS(Duellists, own, other)

namespace {

// Of what is shown of each.
constexpr float Height = 1.45f;           ///< metres, from the knees to above a hat
constexpr float Middle = 1.25f;           ///< metres above his feet
// The figures turn by 180 - 25 = 155 and 180 + 25 = 205 degrees, mirrored about the half turn.
constexpr float ToUs = 180, ToOther = 25; ///< degrees

void Stand(ui::Holder& holder, const Player& player, float yaw) {
    // The holder's last figure goes first, or each new showing would leave one behind in the
    // scene.
    if (SceneObject* last = holder.Held())
        last->Destroy();
    SceneObject& stand = World::Current().Create("Duellist", &holder.Scene());
    SceneObject& figure = GearLooks::CreateSuitPlay(player.equipEntityList);
    // Hung 1.25 metres below the stand, so that the stand's origin lies at the middle of what is
    // shown.
    GameObjectUtil::SetParent(figure, &stand, {0, -Middle, 0}, glm::vec3(1), {0, yaw, 0});
    holder.height = Height;
    holder.Hold(stand);
    auto* ctrl = figure.Get<EqimentPlayerCtrl>();
    ctrl->Stand(SeriesType::None);
    ctrl->InitWeapon(WeaponOf(player));
}

} // namespace

void Duellists::Show(const Player& self, const Player& opponent) const {
    Stand(*own, self, ToUs - ToOther);
    Stand(*other, opponent, ToUs + ToOther);
}
