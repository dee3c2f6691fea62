#include "gameplay/shooting/cameras/Onlooker.h"

#include "engine/animation/Animator.h"
#include "engine/world/World.h"
#include "gameplay/actors/NpcController.h"
#include "gameplay/actors/vehicles/VehicleController.h"
#include "gameplay/missions/MissionCtrl.h"

namespace {

/// A share of the way that leads round somebody, as the straight one may lead through him.
glm::vec3 GoRound(glm::vec3 middle, glm::vec3 from, glm::vec3 to, float share) {
    from -= middle, to -= middle;
    const float begin = std::atan2(from.x, from.z),
                turn = std::remainder(std::atan2(to.x, to.z) - begin, glm::two_pi<float>()),
                away = glm::mix(std::hypot(from.x, from.z), std::hypot(to.x, to.z), share);
    return middle + glm::vec3(away * std::sin(begin + turn * share), glm::mix(from.y, to.y, share),
                              away * std::cos(begin + turn * share));
}

std::vector<Bystander> AllBut(const SceneObject& person) {
    std::vector<Bystander> others;
    if (const MissionCtrl* mission = MissionCtrl::Current())
        for (const Ref<NpcController>& npc : mission->AllNpcList)
            if (npc && &npc->Object() != &person &&
                !(npc->GetAnimator() && &npc->GetAnimator()->Object() == &person))
                others.emplace_back(*npc);
    return others;
}

} // namespace

Lookout Onlooker::Foresee(const Lookout::View& view, std::vector<glm::vec3> places,
                          const SceneObject& person) {
    return {view, Subject(std::move(places)), AllBut(person)};
}

void Onlooker::Begin(const SceneObject& person, glm::vec3 wayOfFall, glm::vec3 eye) {
    person_ = &person;
    wayOfFall_ = wayOfFall;
    const auto* npc = person.GetAbove<NpcController>();
    vehicle_ = npc ? npc->CurVehicle() : nullptr;
    began_ = middle_ = Subject(person).Middle();
    vehicleBegan_ = vehicle_ ? vehicle_->GetPlace().Position() : glm::vec3(0);
    drift_ = glm::vec3(0);
    eye_ = goal_ = eye;
    judged_.reset();
    judgedAt_ = 0;
    search_.reset();
    isSeen_ = isFalling_ = true;
    const bool isAboard = vehicle_ && vehicle_->category != VehicleCategory::Paraglider;
    fall_.Begin(person.GetWorld().clock, isAboard ? Tumble::FromAboard : Tumble::FromHigh);
}

void Onlooker::Watch(const Lookout::View& view, glm::vec3 eye, float arrived) {
    constexpr float haste = 5; // shares of the way, a second
    if (!person_)
        return;
    const Clock& clock = person_->GetWorld().clock;
    const Subject him(*person_);
    arrived_ = arrived;
    FollowVehicle(him.Middle());
    middle_ = him.Middle() - drift_;
    fall_.Follow(middle_, vehicle_ ? 0 : him.Height(), clock); // who drove stays in his seat
    if (search_)
        SearchOn();
    else
        Judge(view, him, eye);
    if (eye_ != goal_)
        eye_ = GoRound(middle_, eye_, goal_, std::min(haste * clock.delta, 1.f));
}

/// The view goes where the vehicle takes him, until he falls off. When a wrecked boat sinks it stays above
/// the water.
void Onlooker::FollowVehicle(glm::vec3 him) {
    constexpr float fallen = 5; // metres from where he rode
    if (!vehicle_)
        return;
    glm::vec3 way = vehicle_->GetPlace().Position() - vehicleBegan_;
    if (glm::distance(him, began_ + way) > fallen)
        return;
    if (vehicle_->category == VehicleCategory::Boat && !vehicle_->IsAlive())
        way.y = std::max(way.y, 0.f);
    drift_ = way;
}

/// Nobody knows how he will fall before he lies. So it looks again and again from where more of him is seen;
/// when the film has arrived only while he stirs.
void Onlooker::Judge(const Lookout::View& view, const Subject& him, glm::vec3 eye) {
    constexpr double seconds = 0.1;
    constexpr float stirred = 0.05f; // metres since it judged last
    constexpr float fast = 2;        // metres a second
    const double now = person_->GetWorld().clock.now;
    if (now < judgedAt_ + seconds)
        return;
    const auto since = static_cast<float>(now - std::exchange(judgedAt_, now));
    Subject still = him.Moved(-drift_);
    const float moved = judged_ ? still.FarthestFrom(*judged_) : std::numeric_limits<float>::max();
    if (arrived_ >= 1 && !isFalling_ && moved < stirred)
        return;
    isFalling_ = moved > fast * since;
    judged_ = std::move(still);
    Lookout lookout(view, him.AboveWater(), AllBut(*person_));
    isSeen_ = lookout.HiddenFrom(eye) < 1;
    if (lookout.CostOf(goal_ + drift_) < LeastGain())
        return;
    search_.emplace(std::move(lookout));
    search_->Begin(wayOfFall_, eye);
    driftThen_ = drift_;
}

/// Few places in a frame, or it would stutter.
void Onlooker::SearchOn() {
    constexpr int places = 25;
    constexpr float buried = 0.4f; // share of him
    if (search_->GoOn(places))
        return;
    const Lookout lookout = *std::exchange(search_, std::nullopt);
    const std::optional<glm::vec3> other = lookout.Best();
    if (other && lookout.CostOf(*other) + LeastGain() < lookout.CostOf(goal_ + driftThen_)) {
        goal_ = *other - driftThen_;
        fall_.GoOn(person_->GetWorld().clock);
    }
    const bool hidesHim = vehicle_ && vehicle_->IsAlive() && !isFalling_; // he may still come out of it
    if (hidesHim && arrived_ > Settled && lookout.HiddenFrom(goal_ + driftThen_) > buried)
        others_.LookInto(vehicle_->Object());
}

/// For which it turns. While he falls only for much of him, or it would turn to and fro.
float Onlooker::LeastGain() const {
    constexpr float lying = 1.6f, falling = 0.4f * Lookout::HalfOfHim;
    return isFalling_ ? falling : lying;
}

void Onlooker::LeaveOutOthers(glm::vec3 eye, float seconds) {
    if (person_)
        others_.LeaveOut(eye, *person_, Subject(*person_), seconds);
}

bool Onlooker::FollowsFall() const { return person_ && fall_.IsOn(person_->GetWorld().clock); }
