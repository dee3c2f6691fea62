/*
 * Keeps a bar of health over a scene object. Create builds the bar for its type, puts this
 * component on the bar's own scene object and hands both to InitHurtItem. From then on Hurt moves
 * the value, while OnAfterFrame places the bar, lifts it off others and decides whether it is
 * seen. Alpha belongs to OnAfterFrame, which writes it anew, so a lasting end has to go through
 * SetVisible or Free.
 */
#include "screens/fight/signs/EnemyHurtItem.h"

#include "app/ui/TweenAnimationManager.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Target.h"
#include "engine/picture/overlays/Scope.h"
#include "engine/ui/Root.h"
#include "engine/ui/Ui.h"
#include "gameplay/actors/NpcCollider.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/missions/MissionCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"

namespace {

constexpr float Stay = 1.5f; ///< seconds of game time

/// Heads of large people stand higher above their bone.
glm::vec3 AboveHead(const SceneObject& head) {
    // The size is read from the person behind the collider: a scale of 1.4 lifts the bar by 0.7
    // metres. Without a collider or its controller it is 0.5.
    const auto* bone = head.Get<NpcCollider>();
    const NpcController* npc = bone ? bone->GetNpcCtrl() : nullptr;
    return {0, 0.5f * (npc ? npc->GetPlace().Local().scale.x : 1), 0};
}

/// All of it. Around the picture of a scope there is only the dark.
bool IsSeenThrough(const picture::Camera& eye, const ui::Rect& place) {
    const auto* scope = eye.Object().Get<picture::Scope>();
    const ui::Rect view = ui::Root::Current().InRoot();
    // The corner farthest from the centre, so the whole bar has to fit into the circle. With its
    // middle 200 to the right and 100 up, a bar of 100 by 20 reaches (250, 110), about 273 away.
    const glm::vec2 farthest = glm::abs(place.Middle() - view.Middle()) + place.size / 2.f;
    return !scope || !scope->IsActive() || glm::length(farthest) < picture::Scope::radius * view.size.y / 2;
}

} // namespace

EnemyHurtItem& EnemyHurtItem::Create(ui::Group& node, BloodTipType type, float max, SceneObject& head) {
    // The type picks the file by its number. The cast is to a reference, so a file whose root is
    // no progress bar throws std::bad_cast.
    auto& shown =
        dynamic_cast<ui::ProgressBar&>(node.Add(ui::Build(HeadBar::Files[static_cast<std::size_t>(type)])));
    auto& item = shown.Scene().Add<EnemyHurtItem>();
    item.InitHurtItem(head, type == BloodTipType::Pvp ? glm::vec3(0) : AboveHead(head), type, shown, max);
    return item;
}

void EnemyHurtItem::InitHurtItem(SceneObject& target, glm::vec3 offset, BloodTipType kind,
                                 ui::ProgressBar& shown, float max) {
    targetObj = &target;
    posOffset = offset;
    type = kind;
    bar = &shown;
    view_ = ui::ViewOf<HeadBar>(shown);
    shown.SetAlpha(0); // until it has found its place
    shown.SetFull(max);
    shown.SetValue(max);
    if (type == BloodTipType::NPC) {
        shown.SetPivot({0, 0}, true);
        ShowNumber(max);
    } else if (type == BloodTipType::Normal) {
        ui::Tween::Wait(Stay).For(*this).OnEnd({&shown, [&shown] { shown.SetVisible(false); }});
    }
}

void EnemyHurtItem::ShowNumber(float health) {
    // Rounded up, so somebody with 0.3 left still reads 1 and not 0.
    ui::ViewOf<PartnerBar>(*bar).text_number->SetText(static_cast<int>(std::ceil(health)));
}

void EnemyHurtItem::Hurt(float max, float old, float now) {
    // A hit ends the wait that IsFound began after a leap.
    foundAt_ = 0;
    if (type == BloodTipType::NPC) {
        constexpr float middle = 0.6f, low = 0.2f;
        // Shares of the full health decide the transition: of 100, a fall from 70 to 50 crosses
        // 0.6 and plays tomid, one from 50 to 15 crosses 0.2 and plays tolow.
        const float before = old / max, after = now / max;
        ShowNumber(now);
        if (before > middle && after < middle)
            view_.tomid->Play();
        else if (before > low && before <= middle && after < low)
            view_.tolow->Play();
    }
    bar->SetFull(max);
    bar->SetValue(old);
    ui::Tween& way = bar->TweenTo(now, 0.5f);
    // Death waits until the bar has run down, half a second after the hit.
    if (now <= 0)
        way.OnEnd({this, &EnemyHurtItem::Die});
}

void EnemyHurtItem::Die() {
    if (type != BloodTipType::Pvp)
        view_.sign->SetGreyed(true);
    ui::Tween::Wait(Stay).For(*this).OnEnd({bar.Get(), &ui::Object::Free});
}

bool EnemyHurtItem::IsFound(glm::vec3 head) {
    constexpr float leap = 2; ///< metres in one frame
    constexpr double secondsToFindHim = 1;
    const double now = GetWorld().clock.now;
    // Without an earlier place there is no leap, so a new boss shows at once. One who moves 3
    // metres between two frames at 10.0 stays hidden until 11.0.
    if (type == BloodTipType::Boss && last_ && glm::distance(*last_, head) > leap)
        foundAt_ = now + secondsToFindHim;
    last_ = head;
    return now >= foundAt_;
}

void EnemyHurtItem::OnAfterFrame() {
    const PlayerController* player = MissionCtrl::Player();
    // Without its target the bar keeps its last place and alpha, so Die can still run its course.
    if (!targetObj || !player || !player->playerCamera)
        return;
    const glm::vec3 head = targetObj->place.Position(), at = player->playerCamera->ToScreen(head + posOffset);
    if (type == BloodTipType::NPC) {
        const TweenAnimationManager& tuning = *TweenAnimationManager::Instance();
        // Falls evenly from Multiple at the camera to 0 at the farthest distance, but not below
        // minTiple. With farthest 50 and Multiple 2, somebody 25 away gets 1.
        const float scale = (tuning.farthest - at.z) / (tuning.farthest / tuning.Multiple);
        bar->SetScale(std::max(scale, tuning.minTiple));
    }
    const auto height = static_cast<float>(player->playerCamera->PixelSize().y);
    // The camera counts y from the bottom, the interface from the top: at a height of 1080, 800
    // becomes 280.
    const glm::vec2 point = bar->Parent()->FromScreen({at.x, height - at.y});
    bar->SetPosition({point.x - bar->ActualSize().x / 2, point.y - bar->Size().y});
    // Each pass lifts the bar just clear of one other: if its room ends at 120 and the other's
    // begins at 100, it rises by 21. It only ever rises, so the loop ends.
    while (const EnemyHurtItem* other = CoveredBar())
        bar->SetY(bar->Position().y - (Room().End().y - other->Room().at.y) - 1);
    const ui::Rect room{bar->Parent()->InRoot().at + Room().at, Room().size};
    // IsFound stands first because it also notes the head's place. Behind another condition it
    // would miss frames and take the way covered meanwhile for a leap.
    const bool isSeen = IsFound(head) && at.z >= 0 && IsSeenThrough(*player->playerCamera, room);
    bar->SetAlpha(isSeen ? 1.f : 0.f);
}

/// With the sign beside the bar, and a partner's number above it.
ui::Rect EnemyHurtItem::Room() const {
    // The margin lies to the left and above, with 5 more below: a partner's bar of 100 by 20 at
    // scale 1 takes 128 by 53.
    const glm::vec2 margin = glm::vec2(28, type == BloodTipType::NPC ? 28 : 5) * bar->Scale();
    return {bar->Position() - margin, bar->ActualSize() + margin + glm::vec2(0, 5)};
}

/// Of those who were hurt earlier, one whose bar this one lies over.
const EnemyHurtItem* EnemyHurtItem::CoveredBar() const {
    // Stops at itself, so only earlier children count. Of two bars just the later one gives way,
    // and they can't push each other up in turn.
    for (const auto& child : bar->Parent()->Children()) {
        if (child.get() == bar.Get())
            break;
        const auto* other = child->Scene().Get<EnemyHurtItem>();
        const glm::vec2 common = other ? Room().Common(other->Room()).size : glm::vec2(0);
        if (common.x > 0 && common.y > 0 && child->IsVisible() && child->Alpha() > 0)
            return other;
    }
    return nullptr;
}
