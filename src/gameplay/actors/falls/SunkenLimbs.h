#pragma once

#include "gameplay/actors/falls/Posture.h"

/// A limb that was pressed into the ground is held there by its face and thrown out by what is below, which
/// would make him kick and crawl: it touches nothing until it is out.
class SunkenLimbs {
public:
    void Forget() { sunk_.fill(false); }
    void Lift(physics::Ragdoll& doll, const Posture& posture, bool looksForMore); ///< for one physics step

private:
    std::array<bool, animation::limbCount> sunk_{};
};
