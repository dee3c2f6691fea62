#include "gameplay/actors/falls/Faller.h"

#include "core/FightNews.h"
#include "engine/animation/Body.h"
#include "engine/models/Model.h"
#include "engine/physics/ModelColliders.h"
#include "engine/picture/things/ModelRenderer.h"
#include "engine/world/Clock.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/falls/Lids.h"
#include "gameplay/actors/falls/Release.h"
#include "gameplay/actors/falls/Untangle.h"
#include "gameplay/actors/held/LooseThing.h"

using animation::Limb;

namespace {

constexpr float Step = static_cast<float>(Clock::PhysicsStep);
constexpr float LongestOnFeet = 1.2f; ///< seconds: others, or a railing, may hold him up
constexpr float FallsFreely = 0.5f; ///< seconds since he was fast: earlier nobody rests or is drawn anywhere
constexpr float LongestTumble = 4.5f; ///< seconds since he was fast: something may stir him for good
constexpr float LatestPull = 2.5f;    ///< seconds since he was fast: the result opens soon after,
constexpr float LeastPull = 1.5f;     ///< but who was drawn later has these seconds

constexpr float Stirring = 0.5f; ///< metres a second
constexpr float Torn = 0.06f;    ///< metres between two limbs: something goes through him
constexpr float NearFloor = 1;   ///< metres from his hips down: higher, and he is in the air

bool IsArm(Limb limb) { return limb >= Limb::UpperArmLeft && limb <= Limb::LowerArmRight; }
bool IsShin(Limb limb) { return limb == Limb::LowerLegLeft || limb == Limb::LowerLegRight; }

} // namespace

void Faller::OnCreated() { doll_ = Object().Get<physics::Ragdoll>(); }

void Faller::Fall() {
    constexpr float pressed = 0.08f;       // metres into his seat, which would throw him out or swallow him
    constexpr float low = FallsFreely / 2; // seconds that who sits has fallen already
    if (!doll_ || doll_->IsLimp())
        return;
    auto* figure = Object().Get<animation::Body>();
    if (figure)
        figure->LetGo();
    slump_.Remember(*doll_);
    Release(*doll_);
    const bool sits = Posture(*doll_, -std::numeric_limits<float>::infinity()).Sits();
    if (sits)
        doll_->Shift({0, pressed, 0});
    doll_->Fall();
    if (figure)
        Drop(*figure);
    water_.Enter(*doll_, sits);
    PassThroughLids(*doll_);
    ride_.Begin();
    sunk_.Forget();
    pull_.Forget();
    toppled_ = calm_ = lain_ = 0;
    isPinned_ = false;
    tumbled_ = sits ? low : 0;
    phase_ = sits || water_.IsIn() ? Phase::Tumbles : Phase::Topples; // though these fall slowly
    Slow(false);
}

/// What he held falls to the ground. It doesn't touch him, or it would keep him awake.
void Faller::Drop(animation::Body& figure) const {
    constexpr float longest = 1.2f; // metres to its ends; a rod with its line would stand like a tent
    constexpr float kilograms = 2, tumble = 3; // newton metres, for one physics step
    SceneObject* thing = figure.Held();
    const auto* renderer = thing ? thing->Get<picture::ModelRenderer>() : nullptr;
    const models::Model* model = renderer ? renderer->Shown() : nullptr;
    if (!model || model->radius > longest)
        return;
    thing->SetParent(&Object());
    physics::AddDrawn(*thing, *model, "", Object().Layer());
    auto& body = thing->Add<physics::Body>();
    body.SetFriction(0.1f); // nor lean on anything
    body.SetMass(kilograms);
    body.SetDrag(0.6f, 0.3f);
    body.SetSpeed(figure.Velocity(0));
    body.PushTurn({tumble, 0, tumble}); // or it would stand on its edge
    thing->Add<LooseThing>();
}

void Faller::FallInto(glm::vec3 hole) {
    if (phase_ != Phase::Stands && phase_ != Phase::Slumps && doll_)
        hole_.Open(*doll_, hole);
}

/// With what he has dropped, or that would lie over the hole.
void Faller::Vanish() const {
    if (auto* person = Object().GetAbove<NpcController>())
        EngineNotifications::RaiseClearUnloadedProp(person);
    Object().SetActive(false);
}

void Faller::StaySeated() {
    if (std::exchange(phase_, Phase::Stands) == Phase::Stands || !doll_)
        return;
    doll_->Stiffen();
    if (!doll_->HasTrunkAndLegs())
        return;
    slump_.Begin(*doll_);
    phase_ = Phase::Slumps;
}

void Faller::OnPhysicsStep() {
    if (phase_ == Phase::Stands || !doll_ || (phase_ == Phase::Rests && doll_->Fastest() == 0))
        return;
    if (phase_ == Phase::Slumps)
        return slump_.Step(*doll_);
    if (hole_.IsOpen()) {
        if (hole_.Swallow(*doll_))
            Vanish();
        return;
    }
    ride_.Step(*doll_);
    Brake();
    water_.FallIn(*doll_);
    water_.Bear(*doll_);
    if (doll_->Stretch() > Torn)
        Untangle(*doll_, ride_.IsAboard());
    speed_ = doll_->Fastest();
    phase_ = water_.Floats()            ? Float()
             : phase_ == Phase::Topples ? Topple()
             : phase_ == Phase::IsDrawn ? StayDrawn()
                                        : Tumble();
}

Faller::Phase Faller::Float() {
    if (phase_ == Phase::IsDrawn)
        pull_.LetGo(*doll_);
    Count();
    Slow(false);
    return Phase::Floats;
}

/// Faster, and he would break through what he falls on.
void Faller::Brake() const {
    constexpr float fastest = 14; // metres a second downwards: from a roof 10 m up
    for (std::size_t i = 0; i < animation::limbCount; ++i)
        if (physics::Body* bone = doll_->Bone(static_cast<Limb>(i)); bone && bone->Speed().y < -fastest)
            bone->AddSpeed({0, -fastest - bone->Speed().y, 0});
}

/// Others may hold him up while he sinks, or a post. Then he has tumbled enough.
Faller::Phase Faller::Topple() {
    constexpr float fast = 2.5f; // metres a second
    toppled_ += Step;
    const bool isHeld = toppled_ > LongestOnFeet;
    if (isHeld)
        tumbled_ = FallsFreely;
    const bool isOver = isHeld || speed_ > fast || (doll_->HasTrunkAndLegs() && Pose().Lies());
    return isOver ? Tumble() : Phase::Topples;
}

Faller::Phase Faller::Tumble() {
    Count();
    return tumbled_ < LatestPull && WantsPlace() ? BeDrawn() : Settle();
}

Faller::Phase Faller::StayDrawn() {
    Count();
    if ((tumbled_ < LatestPull || pull_.Seconds() < LeastPull) && WantsPlace())
        return BeDrawn();
    Untangle(*doll_, ride_.IsAboard());
    pull_.LetGo(*doll_);
    return Settle();
}

/// Not before he has fallen as people do, and not in the air.
bool Faller::WantsPlace() {
    return tumbled_ > FallsFreely && doll_->HasTrunkAndLegs() && HasLanded() && !Pose().Lies() &&
           pull_.Seek(*doll_, tumbled_);
}

bool Faller::HasLanded() const { return Pose().IsOver(doll_->MiddleOf(Limb::Hips), NearFloor); }

Faller::Phase Faller::BeDrawn() {
    isPinned_ = false;
    pull_.Draw(*doll_);
    if (pull_.Passes()) // his arms, too, or he would hang on them
        Untangle(*doll_, ride_.IsAboard());
    Slow(true);
    return Phase::IsDrawn;
}

Faller::Phase Faller::Settle() {
    constexpr float caught = 1.2f; // seconds since he was fast: who stirs still throws himself about
    Lift();
    Pin();
    if (!isPinned_ && tumbled_ > caught && speed_ > Stirring)
        doll_->PassThroughHimself();
    Slow(false);
    if (!IsAtRest())
        return Phase::Tumbles;
    doll_->Sleep();
    return Phase::Rests;
}

void Faller::Lift() {
    constexpr float soon = 0.7f; // seconds since he was fast
    sunk_.Lift(*doll_, Pose(), tumbled_ > soon && speed_ > Stirring);
}

/// Who lies and still slides is pushed by a thing that he lies in, or goes down the stairs: his trunk and
/// legs are held fast, while his arms come to rest.
void Faller::Pin() {
    constexpr float settled = 0.6f; // seconds that he has lain,
    constexpr float slides = 0.25f; // and metres a second of his hips
    lain_ = doll_->HasTrunkAndLegs() && Pose().Lies() ? lain_ + Step : 0;
    isPinned_ = lain_ > settled && (isPinned_ || glm::length(doll_->Bone(Limb::Hips)->Speed()) > slides);
}

bool Faller::IsAtRest() const {
    constexpr float least = 0.25f;              // seconds that he has been slow
    constexpr float slow = 0.15f;               // metres a second at which he rests,
    constexpr float ofCalm = 0.15f;             // more for each second that he was slow,
    constexpr float ofLate = 0.5f, late = 1.5f; // and for each after so many since he was fast
    constexpr float borne = 0.45f; // metres from his hips down: higher, and he would float for good
    if (tumbled_ > LongestTumble && doll_->HasTrunkAndLegs() &&
        Pose().IsOver(doll_->MiddleOf(Limb::Hips), borne))
        return true;
    return tumbled_ > FallsFreely && calm_ > least &&
           speed_ < slow + ofCalm * calm_ + ofLate * std::max(0.f, tumbled_ - late);
}

/// The longer it lasts, the faster he may be and still count as slow. Who drops from a roof has all of it
/// before him when he lands.
void Faller::Count() {
    constexpr float slow = 2, drops = 4; // metres a second
    if (speed_ > drops && doll_->HasTrunkAndLegs() && !HasLanded())
        tumbled_ = 0;
    tumbled_ += Step;
    calm_ = speed_ < slow + tumbled_ ? calm_ + Step : std::max(0.f, calm_ - Step);
}

/// Drag that waits for its time: too early, people sink as in honey.
void Faller::Slow(bool isDrawn) {
    // Shares of his speed and of his spin that a second takes: at first, and more for each that he was slow.
    constexpr float air = 0.05f, more = 0.3f, most = 0.3f, held = 1;
    constexpr float loose = 0.3f, tighter = 1, tightest = 0.95f;
    constexpr float skin = 0.8f, heels = 0.3f,
                    ice = 0.02f;  // friction: heels slide, or he would sit at a wall
    constexpr float stiff = 0.2f; // seconds that his arms are pulled into a pose
    for (std::size_t i = 0; i < animation::limbCount; ++i) {
        const auto limb = static_cast<Limb>(i);
        const bool slides = isDrawn || (IsArm(limb) && calm_ > 0); // an arm off his chest
        doll_->Resist(limb, {.friction = slides         ? ice
                                         : IsShin(limb) ? heels
                                                        : skin,
                             .drag = isPinned_ && !IsArm(limb) ? held : std::min(most, air + calm_ * more),
                             .spinDrag = std::min(tightest, loose + calm_ * tighter)});
        if (IsArm(limb) && calm_ > stiff)
            doll_->Relax(limb);
    }
}
