/*
 * Keeps the times of an effect and the way of its object, but no single particle. `Play` sets the
 * beginning and the seed, `Stop` only brings the end forward. `OnAfterFrame` notes where the
 * object went, and `PlaceAt` reads from that where it was at a given time.
 */
#include "engine/picture/things/Particles.h"

#include "engine/picture/things/Active.h"
#include "engine/picture/things/Effect.h"
#include "engine/world/World.h"

namespace picture {

FIELDS(Particles, effect, playsAtOnce, scales, isEndless)

void Particles::OnCreated() {
    shown_ = effect.empty() ? nullptr : Effect::Find(effect);
    if (!shown_ && !effect.empty())
        throw std::invalid_argument("there is no effect 'effects/" + effect + ".json'");
}

void Particles::OnEnabled() {
    Active<Particles>::Add(*this);
    if (playsAtOnce)
        Play();
}

void Particles::OnDisabled() {
    Active<Particles>::Remove(*this);
    // Ends the flight of all particles at once, where `Stop` would let them finish.
    began_ = -1;
}

// The count of plays goes into the seed, so that playing twice in one frame gives two different
// seeds.
void Particles::Play() {
    World& world = GetWorld();
    began_ = world.clock.now;
    ended_ = 1e30;
    // Not the world's own random numbers: whether somebody looks must not change the game.
    seed_ = static_cast<std::uint32_t>(world.clock.frame) * 2654435761u + ++plays_ * 40503u;
    way_.clear();
    last_ = GetPlace().Position();
}

// The earlier time wins: a second `Stop` does not lengthen the effect.
void Particles::Stop() { ended_ = std::min(ended_, GetWorld().clock.now); }

bool Particles::Loops() const { return isEndless || (shown_ && shown_->loops); }

bool Particles::IsPlaying() const {
    if (!shown_ || began_ < 0)
        return false;
    // Begun at 10, with a duration of 2 and a longest life of 1, it plays until 13; stopped at 11,
    // until 12.
    const double last = std::min(ended_, Loops() ? 1e30 : began_ + shown_->duration);
    return GetWorld().clock.now < last + shown_->LongestLife();
}

float Particles::Duration() const { return shown_ ? shown_->duration : 0; }

void Particles::OnAfterFrame() {
    const glm::vec3 place = GetPlace().Position();
    // Nothing is noted while the object rests.
    if (!IsPlaying() || (way_.empty() ? place == last_ : place == way_.back().place))
        return;
    const double now = GetWorld().clock.now, oldest = now - shown_->LongestLife() - 0.1;
    // The first movement also needs its starting point, dated one frame back.
    if (way_.empty())
        way_.push_back({now - GetWorld().clock.delta, last_});
    way_.push_back({now, place});
    // No living particle set out before `oldest`, so nobody asks for those steps any more.
    std::erase_if(way_, [&](const Step& step) { return step.time < oldest && &step != &way_.back(); });
    last_ = place;
}

glm::vec3 Particles::PlaceAt(double time) const {
    const auto after = std::ranges::find_if(way_, [&](const Step& step) { return step.time >= time; });
    if (after == way_.end())
        return GetPlace().Position();
    if (after == way_.begin())
        return after->place;
    const Step &from = *std::prev(after), &to = *after;
    // Steps at 1.0 and 1.1 seconds with x 0 and 2 give x 1 for 1.05. `from` is earlier than `time`
    // and `to` is not, so the divisor is above 0.
    return glm::mix(from.place, to.place, static_cast<float>((time - from.time) / (to.time - from.time)));
}

} // namespace picture
