/*
 * Moves one board of the gamble through its states and tells GambleCtrl about the shot. Init
 * starts Enter, which swings the board up into Reveal, the one state that accepts a hit. A hit, or
 * HitAction on a board that was not shot, leads to Hit, where it turns and ends in End. HitAction
 * also schedules Revert, after which the place is asked for the next board. The timed states share
 * timer_, so each must begin with it at zero.
 */
#include "gameplay/side/gamble/GambleBase.h"

#include "core/Layers.h"
#include "engine/physics/Collider.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/World.h"
#include "gameplay/side/gamble/GambleCtrl.h"
#include "gameplay/side/gamble/GambleSpawn.h"
#include "gameplay/side/gamble/PaintedNumber.h"
#include "rules/economy/ItemManager.h"
#include "rules/side/GambleManager.h"

FIELDS(GambleBase, RewardIcon, text)

namespace {

constexpr glm::vec3 Lying{0, 0, -90}, Facing{0, 0, 0}, Turned{0, -180, 0};

} // namespace

void GambleBase::Init(GambleSpawn& place) {
    spawn = &place;
    GetPlace().SetLocalAngles(Lying);
    RewardIcon->SetEnabled(false);
    curState_ = State::Enter;
    GambleCtrl::Instance->RoundOver = false;
}

void GambleBase::OnFirstFrame() {
    Object().tag = NameOf(TagType::Tag_Prop);
    Object().SetLayerBelow(static_cast<int>(LayerType::Layer_Prop));
}

/// A pause may begin in the middle of a frame. What follows a hit, and new boards, wait for its end.
void GambleBase::OnFrame() {
    if (curState_ == State::None || GambleCtrl::Instance->CurMissionState() == MissionState::Paused)
        return;
    switch (curState_) {
    case State::Enter: return DoEnter();
    case State::Hit: return DoHited();
    case State::Revert: return DoRevert();
    default: return;
    }
}

void GambleBase::OnHit(float, glm::vec3, physics::Collider*, float, glm::vec3, HitPos, HitType) {
    // The change to Hit below makes further shots at the same board count for nothing, and
    // RoundOver shuts out the other boards.
    if (curState_ != State::Reveal || GambleCtrl::Instance->RoundOver)
        return;
    // Set before the controller is called, because HitAction reads it: a shot board is already
    // turning and must not start again.
    isShoot_ = true;
    curState_ = State::Hit;
    GambleCtrl::Instance->HitCalllback(*this);
    ShowPrize();
}

std::string GambleBase::GetName() const { return Object().name; }

physics::Collider* GambleBase::CurCollider() const { return Object().Get<physics::Collider>(); }

void GambleBase::HitAction() {
    constexpr float untilFold = 1;
    if (!isShoot_) {
        curState_ = State::Hit;
        ShowPrize();
    }
    // This second is as long as the turn in DoHited. If timer_ stayed close to 1, DoRevert would
    // find its half second already over and the board would jump into its folded place.
    After(untilFold, [this] {
        curState_ = State::Revert;
        timer_ = 0; // its turn may end in the same moment
    });
}

// --- Its moves

void GambleBase::Turn(glm::vec3 towards, float speed) {
    const glm::quat here = GetPlace().Local().rotation;
    GetPlace().SetLocalRotation(
        Between(here, Transform::FromAngles(towards), speed * static_cast<float>(GetWorld().clock.delta)));
}

bool GambleBase::HasLasted(float seconds) {
    timer_ += static_cast<float>(GetWorld().clock.delta);
    if (timer_ < seconds)
        return false;
    timer_ = 0;
    return true;
}

void GambleBase::DoEnter() {
    Turn(Facing, 6.5f);
    if (!HasLasted(0.5f))
        return;
    GetPlace().SetLocalAngles(Facing);
    curState_ = State::Reveal;
}

void GambleBase::DoHited() {
    constexpr float untilTold = 0.8f;
    Turn(Turned, 8);
    const bool isOver = HasLasted(1);
    // HasLasted puts timer_ back to 0 when the second is over, so isOver is asked as well. A long
    // frame from 0.7 to 1.1 seconds would otherwise skip the notice.
    if (isShoot_ && !isTurned_ && (isOver || timer_ >= untilTold)) {
        isTurned_ = true;
        GambleCtrl::Instance->DoHitEndCallback();
    }
    if (!isOver)
        return;
    GetPlace().SetLocalAngles(Turned);
    curState_ = State::End;
    if (isShoot_)
        GambleCtrl::Instance->EndCallback();
}

void GambleBase::DoRevert() {
    const glm::vec3 angles = GetPlace().Local().Angles();
    Turn({angles.x, angles.y, 100}, 9);
    if (!HasLasted(0.5f))
        return;
    GetPlace().SetLocalAngles({angles.x, angles.y, 95});
    // A new board is asked for only while the fight goes on; otherwise this one rests in None,
    // where OnFrame leaves it alone.
    if (MissionCtrl::IsSniping())
        spawn->Init();
    else
        curState_ = State::None;
}

/// On its back, so that nobody sees it before the turn.
void GambleBase::ShowPrize() {
    const GambleManager& rules = *GambleManager::Instance();
    // TarGetNum must be an index into curEntityList; at() throws for anything outside it, and a
    // negative number becomes a huge index.
    const std::string& code = rules.curEntityList.at(static_cast<std::size_t>(spawn->TarGetNum));
    RewardIcon->SetModel("fair/prize", "shows=" + GambleManager::GetSprite(code));
    RewardIcon->SetEnabled(true);
    // If the code yields no prize, the icon is still shown and the number stays as it was.
    if (const auto prize = ItemManager::AnalysisCode(code))
        text->Show(prize->getCount);
}
