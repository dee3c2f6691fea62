/*
 * Turns a disc to a chosen angle and makes the prizes and the pointer follow. TurnTo runs one
 * linear tween and lets the given curve shape the way. Each step goes through SetTurn, which keeps
 * the prizes upright, and then sets the pointer from the angle alone. The figure that watches a
 * wheel is made here too, independent of the disc.
 */
#include "screens/economy/wheels/PrizeWheel.h"

#include "app/audio/AudioManager.h"
#include "app/bundles/BundlesManager.h"
#include "core/GameUtil.h"
#include "engine/ui/contents/Holder.h"
#include "gameplay/actors/figure/EqimentPlayerCtrl.h"
#include "rules/arsenal/gear/EquipmentManager.h"
#include "rules/arsenal/gear/GearLooks.h"

FIELDS(PrizeWheel, disc, pointer)

namespace {

constexpr float SecondsOfTurn = 3;
constexpr float BetweenPegs = 45, PegPushes = 7, PointerYields = 24; // degrees

/// How many pegs have gone under the pointer, and how much of the way to the next.
float PegsAt(float turn) { return turn / BetweenPegs + 0.5f; }

/// The next peg pushes the pointer aside, and lets it snap back.
float PointerAt(float turn) {
    // Pegs pass at turns of 22.5, 67.5 and so on. At 19 the next is 3.5 degrees off, half of
    // PegPushes, so the pointer stands at -12; at 15.5 it is still straight.
    const float toNextPeg = (std::ceil(PegsAt(turn)) - PegsAt(turn)) * BetweenPegs;
    return -PointerYields * std::max(0.f, 1 - toNextPeg / PegPushes);
}

} // namespace

void PrizeWheel::SetTurn(float degrees) const {
    disc->SetTurn(degrees);
    for (const auto& child : disc->Children()) {
        const auto* label = dynamic_cast<const ui::Group*>(child.get());
        ui::Object* prize = label ? label->Find("prize") : nullptr;
        if (!prize)
            continue;
        float turned = 0;
        // Adds up the turns from the label to the disc itself: a label at 45 on a disc at 30 needs
        // -75.
        for (const ui::Group* above = prize->Parent(); above != disc->Parent(); above = above->Parent())
            turned += above->Turn();
        prize->SetTurn(-turned);
    }
}

void PrizeWheel::TurnTo(float angle, const Curve& easing, bool clicks,
                        const std::function<void()>& end) const {
    // Full rounds of earlier turns are dropped, or they would use up the new ones and the disc
    // would hardly move.
    const float from = std::fmod(disc->Turn(), 360.f);
    const float to = static_cast<float>(GameUtil::GetRandom(3, 5)) * 360 - angle;
    SetTurn(from);
    const auto step = [wheel = *this, from, to, easing, clicks](ui::Tween& time) {
        const float turn = std::lerp(from, to, easing.At(time.Value()));
        // The disc still has the turn of the last step here, so this has to come before SetTurn.
        // Several pegs passed within one step give one click.
        if (clicks && std::floor(PegsAt(turn)) != std::floor(PegsAt(wheel.disc->Turn())))
            AudioManager::Instance()->PlaySound(UISound::LuckDrawBg);
        wheel.SetTurn(turn);
        wheel.pointer->SetTurn(PointerAt(turn));
    };
    ui::Tween::Run(0.f, 1.f, SecondsOfTurn)
        .For(*disc)
        .With(ui::Ease::Linear)
        .OnStep(step)
        .OnEnd([end](ui::Tween&) { end(); });
}

EqimentPlayerCtrl* StandSpectator(ui::Holder& holder) {
    const bool hasWardrobe = BundlesManager::Instance()->IsReady(BundledContent::AllEquip);
    SceneObject& figure =
        GearLooks::CreateSuitPlay(EquipmentManager::Instance()->GetSuitList(hasWardrobe ? "6" : "1"));
    figure.SetParent(&holder.Scene(), Keep::Local); // the menus may be loaded anew below an open wheel
    holder.height = EqimentPlayerCtrl::Room;
    holder.Hold(figure);
    auto* ctrl = figure.Get<EqimentPlayerCtrl>();
    ctrl->Stand(SeriesType::Grelmor);
    return ctrl;
}
