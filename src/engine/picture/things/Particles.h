#pragma once

#include "engine/picture/things/Drawable.h"

namespace picture {

struct Effect;

/// Plays an effect of `content/effects`: puffs, sparks, smoke, falling snow. Counts in game time, so it
/// stands still when the game does. Costs nothing while nobody sees it.
class Particles : public Drawable {
public:
    std::string effect;      ///< as in `smoke`
    bool playsAtOnce = true; ///< whenever it becomes active
    bool scales = true;      ///< grows with its object
    bool isEndless = false;  ///< begins again, whatever the effect says

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnAfterFrame() override;
    const FieldList& Fields() const override;

    void Play();            ///< from the beginning; what still flies is gone
    void Stop();            ///< no new particles; those on their way end their flight
    bool IsPlaying() const; ///< until the last particle has gone
    float Duration() const; ///< seconds in which an effect sends out particles, once through

    const Effect* Shown() const { return shown_; }
    bool Loops() const;
    double Began() const { return began_; }
    double Ended() const { return ended_; }
    std::uint32_t Seed() const { return seed_; }
    /// Where the object stood when a particle set out; the newest place for the future.
    glm::vec3 PlaceAt(double time) const;

private:
    struct Step {
        double time;
        glm::vec3 place;
    };

    const Effect* shown_ = nullptr;
    double began_ = -1;   ///< game second; below 0 it never played
    double ended_ = 1e30; ///< when Stop was called
    std::uint32_t seed_ = 0, plays_ = 0;
    std::vector<Step> way_; ///< only when the object moves
    glm::vec3 last_{0};
};

} // namespace picture
