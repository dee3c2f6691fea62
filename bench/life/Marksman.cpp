#include "life/Marksman.h"

#include "engine/picture/Camera.h"
#include "gameplay/agent/AgentCtrl.h"
#include "gameplay/pvp/PvpMultiVirtualPlayerCtrl.h"
#include "gameplay/racing/RacingCarCtrl.h"
#include "gameplay/racing/RacingCtrl.h"
#include "gameplay/racing/road/RacingObstacleCtrl.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "gameplay/side/range/TargetCtrl.h"
#include "support/Fights.h"

namespace {

constexpr double LongestUse = 900;         ///< seconds; then he has had enough
constexpr double Search = 5;               ///< times as long as a look at somebody whom he knows of
constexpr double Hand = 0.8;               ///< seconds until it has moved the mouse
constexpr double LongestAim = 3;           ///< seconds; then he looks for something else
constexpr glm::vec3 Beside{0, 1.5f, 0};    ///< metres to what he hits when he misses
constexpr float Sight = 1.5f;              ///< seconds of the road that a driver keeps an eye on
constexpr float Width = 2.4f, Edge = 5.5f; ///< metres: of a van and what is in its way; of half the road

glm::vec3 Eye() { return MissionCtrl::Player()->playerCamera->GetPlace().Position(); }

bool IsFoe(const NpcController& npc) {
    if (!npc.IsAlive() || !npc.Model())
        return false;
    if (const auto* fighter = dynamic_cast<const PvpMultiVirtualPlayerCtrl*>(&npc))
        return fighter->CurCamp() == PvpCamp::Enemy && !fighter->IsInvincible();
    const auto* station = dynamic_cast<const AgentCtrl*>(MissionCtrl::Current());
    return !station || station->CheckTarget(npc);
}

bool IsInSight(const NpcController& npc) {
    const auto met = ScriptedPlayer::InLine(Eye(), ScriptedPlayer::ChestOf(npc));
    return !met.empty() && met.front() == &npc;
}

/// Those at whom he is to look first: they go for somebody whom he guards.
bool IsUrgent(const NpcController& foe) {
    const auto* target = foe.killTarget ? foe.killTarget->Get<NpcController>() : nullptr;
    return target && MissionCtrl::Current()->CheckProtectTarget(*target);
}

} // namespace

void Marksman::PlayUntil(const std::function<bool()>& isOver) {
    player.AwaitFight();
    const double end = player.GetWorld().clock.realNow + LongestUse;
    for (bool fought = false; !isOver() && player.GetWorld().clock.realNow < end;) {
        const bool fights = MissionCtrl::IsSniping();
        fights_ += fights && !fought;
        fought = fights;
        if (fights) {
            const double begin = player.GetWorld().clock.now;
            Act();
            seconds_ += player.GetWorld().clock.now - begin;
        } else {
            foe_ = {};
            if (player.CanTap(PanelName::ActivityWeaponWindow, "btn_quit")) // his own rifle is what he knows
                player.Tap(PanelName::ActivityWeaponWindow, "btn_quit");
            GoOn(player);
            player.Run(0.2);
        }
    }
}

void Marksman::Act() {
    if (RacingCtrl::IsDriving())
        Steer();
    else if (dynamic_cast<const TargetCtrl*>(MissionCtrl::Current()))
        ShootBoard();
    else
        ShootFoe();
}

void Marksman::Fire(const std::function<glm::vec3()>& aim, const std::function<bool()>& isThere) {
    player.Run(skill_.late + Hand);
    const glm::vec3 error = chance_.Range(0, 100) < skill_.misses ? Beside : glm::vec3(0);
    player.Track([&] { return aim() + error; }, isThere, LongestAim);
}

void Marksman::ShootBoard() {
    const Ref<TargetBase> board = StandingBoard(*TargetCtrl::Instance);
    if (!board)
        return player.Run(0.1);
    Fire([&] { return board ? MiddleOf(*board) : Eye() + glm::vec3(0, 0, 50); },
         [&] { return board && board->CurState() == TargetBase::State::Reveal; });
}

/// The one at whom he looks, as long as he stands.
void Marksman::ShootFoe() {
    if (!foe_ || !IsFoe(*foe_) || !IsInSight(*foe_)) {
        foe_ = {};
        for (NpcController* npc : player.GetWorld().FindAll<NpcController>())
            if (IsFoe(*npc) && IsInSight(*npc) && (!foe_ || (IsUrgent(*npc) && !IsUrgent(*foe_))))
                foe_ = npc;
        return player.Run(foe_ ? Search * skill_.late : 0.1);
    }
    glm::vec3 last = ScriptedPlayer::ChestOf(*foe_);
    Fire([&] { return foe_ && IsFoe(*foe_) ? last = ScriptedPlayer::ChestOf(*foe_) : last; },
         [&] { return foe_ && IsFoe(*foe_) && IsInSight(*foe_); });
}

/// To the nearest place that is free for a while. A full nitro is burnt at once.
void Marksman::Steer() {
    const RacingCarCtrl& car = *RacingCtrl::Instance->carCtrl;
    if (car.CheckBurstReady())
        return player.Press("Space");
    const glm::vec3 here = car.GetPlace().Position();
    const float far = here.z + car.Speed.z * (Sight - static_cast<float>(skill_.late));
    std::vector<float> taken;
    for (const RacingObstacleCtrl* thing : player.GetWorld().FindAll<RacingObstacleCtrl>())
        if (const glm::vec3 there = thing->GetPlace().Position(); there.z > here.z - 2 && there.z < far)
            taken.push_back(there.x);
    const auto isFree = [&](float x) {
        return std::abs(x) < Edge &&
               std::ranges::none_of(taken, [x](float each) { return std::abs(each - x) < Width; });
    };
    for (float way = 0; way < 2 * Edge; way += 0.5f)
        for (const float side : {-1.f, 1.f})
            if (isFree(here.x + side * way))
                return way < 0.5f ? player.Run(0.05) : player.Press(side < 0 ? "A" : "D", 0.1);
    player.Run(0.05);
}
