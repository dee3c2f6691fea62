#pragma once

#include "gameplay/actors/falls/LyingPlace.h"

#include "engine/physics/Ragdoll.h"

/// Draws somebody who sits, kneels, leans or hangs to where he can lie: past what stands about him, or below
/// it. Curled up where there is no room for more.
class Pull {
public:
    void Forget() { *this = Pull(); }
    /// Looks for a place from time to time; `now` counts his seconds. Answers whether he has one, or waits
    /// for his turn: one person looks in a physics step, or an explosion would be felt.
    bool Seek(const physics::Ragdoll& doll, float now);
    void Draw(physics::Ragdoll& doll); ///< for one physics step
    void LetGo(physics::Ragdoll& doll);
    float Seconds() const { return drawn_; }           ///< since it began to draw him
    bool Passes() const { return drawn_ > patience_; } ///< through what is in his way

private:
    bool IsDue(float now) const;
    bool LiesOnStairs(const physics::Ragdoll& doll) const; ///< in his place
    void Search(const physics::Ragdoll& doll);
    void Draw(physics::Ragdoll& doll, animation::Limb limb) const;
    /// From the middle of a limb to where it will lie.
    glm::vec3 WayOf(const physics::Ragdoll& doll, animation::Limb limb) const;

    std::optional<LyingPlace> place_; ///< as his object sees it, which may ride on
    float length_ = 1;                ///< of him there: 1 is 1.8 m
    float patience_ = 0;              ///< seconds, before he goes there through what is in his way
    float searched_ = 0;              ///< when
    float drawn_ = 0;                 ///< seconds
};
