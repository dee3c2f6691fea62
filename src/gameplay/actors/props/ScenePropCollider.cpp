/*
 * Passes hits on a model to its thing, and for a falling thing also runs the body that hangs,
 * drops and strikes. Init has to come first: it fills in what was not authored, and for a falling
 * thing adds the body and hands over two callbacks. Contacts go back to that thing as states:
 * touching a person leads to Collide, landing to End.
 */
#include "gameplay/actors/props/ScenePropCollider.h"

#include "app/audio/AudioManager.h"
#include "core/DebugUtil.h"
#include "core/Layers.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "gameplay/actors/NpcCollider.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/props/kinds/SceneDropPropController.h"

FIELDS(ScenePropCollider, propCtrl, collider, models, animator, clearsTheWay)

namespace {
constexpr float SecondsUntilLoose = 0.5f;
constexpr float KilogramsAfterStrike = 100, KilogramsOnGround = 10;
constexpr float ForceOfStrike = 50;
} // namespace

void ScenePropCollider::Init(ScenePropController& prop) {
    if (!propCtrl)
        propCtrl = &prop;
    if (!collider)
        collider = Object().Get<physics::Collider>();
    Object().tag = NameOf(TagType::Tag_Prop);
    // Null for every other kind of thing; such a prop gets no body and ignores contacts.
    falling_ = dynamic_cast<SceneDropPropController*>(&prop);
    if (!falling_)
        return;
    rigidbody_ = &Object().Add<physics::Body>();
    // Without gravity and kinematic, it hangs still until a callback frees it.
    rigidbody_->SetGravity(false);
    rigidbody_->SetKinematic(true);
    falling_->activedCallback = WhileAlive([this] { ComeLoose(); });
    falling_->collideCallback = WhileAlive([this] { Rebound(); });
}

void ScenePropCollider::GiveWay() {
    if (clearsTheWay && collider)
        collider->SetEnabled(false);
}

// The sound is played in any case, the damage counts only if there is a thing to take it.
void ScenePropCollider::OnHit(float damage, glm::vec3 point, physics::Collider* hitCollider, float force,
                              glm::vec3 direction, HitPos pos, HitType type) {
    AudioManager::Instance()->PlaySound3D(GameSound::GasBroke, point);
    if (propCtrl)
        propCtrl->OnHit(damage, point, hitCollider, force, direction, pos, type);
}

std::string ScenePropCollider::GetName() const { return propCtrl ? propCtrl->Object().name : Object().name; }

physics::Collider* ScenePropCollider::CurCollider() const { return collider.Get(); }

// --- Of falling things

void ScenePropCollider::ComeLoose() {
    DebugUtil::Log("actived~");
    // Only the kinematic hold ends here. Gravity stays off until Rebound or Land turns it on.
    After(SecondsUntilLoose, [this] { rigidbody_->SetKinematic(false); });
}

/// Off its arc, which would take it down through him.
void ScenePropCollider::Rebound() {
    DebugUtil::Log("collide~");
    // Moves up beside the falling thing, so that it no longer follows that thing's movement.
    Object().SetParent(falling_->Object().Parent());
    rigidbody_->SetMass(KilogramsAfterStrike);
    rigidbody_->SetGravity(true);
    rigidbody_->SetKinematic(false);
    if (falling_->reboundForce > 0)
        rigidbody_->AddSpeed(falling_->reboundDir * falling_->reboundForce);
}

void ScenePropCollider::OnContact(const Contact& contact) {
    if (!falling_)
        return;
    const SceneObject& other = contact.collider.Object();
    const auto is = [&other](TagType tag) { return other.tag == NameOf(tag); };
    if (is(TagType::Tag_NpcHead) || is(TagType::Tag_NpcBody)) {
        if (auto* bone = other.Get<NpcCollider>())
            Strike(*bone);
    } else if (contact.solid && !rigidbody_->IsKinematic() && // the wall that it hangs on is no landing
               (is(TagType::Tag_Ground) || is(TagType::Tag_Building))) {
        Land();
    }
}

void ScenePropCollider::Strike(NpcCollider& bone) {
    NpcController* npc = bone.GetNpcCtrl();
    // A person has several bones that may touch, but is struck once: the first bone registers him
    // and the others stop here. After End nobody is struck any more.
    if (!npc || falling_->state == SceneDropPropController::State::End || falling_->CheckHited(npc->Object()))
        return;
    falling_->RegisterHited(npc->Object());
    falling_->ChangeState(SceneDropPropController::State::Collide);
    // The bone or the falling thing may be gone a frame later, so both are checked again. The push
    // points from this model to the bone: from (0, 3, 0) to (0, 1, 0) it is straight down.
    AfterFrames(1, [this, struck = Ref(&bone)] {
        if (!struck || !falling_)
            return;
        const glm::vec3 point = struck->GetPlace().Position();
        struck->OnHit(falling_->damage, point, struck->CurCollider(), ForceOfStrike,
                      Normal(point - GetPlace().Position()), HitPos::Body, HitType::Collide);
    });
}

// Also reached without a strike, so gravity is turned on here too. After a strike the mass drops
// from 100 to 10. End is what keeps a thing on the ground from hurting whoever walks into it.
void ScenePropCollider::Land() {
    rigidbody_->SetGravity(true);
    rigidbody_->SetMass(KilogramsOnGround);
    falling_->ChangeState(SceneDropPropController::State::End);
}
