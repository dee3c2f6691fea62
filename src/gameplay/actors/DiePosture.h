#pragma once

#include "core/Types.h"
#include "engine/base/Fields.h"

/// Ways to fall, by the numbers of their animations.
enum class DieAnim {
    DieElectrocuted = 501,
    DieFallBackward,
    DieCrushed1,
    DieSpin360,
    DieClutchGroin,
    DieCrushed2
};
constexpr auto NamesOf(DieAnim) {
    return std::to_array<std::string_view>(
        {"DieElectrocuted", "DieFallBackward", "DieCrushed1", "DieSpin360", "DieClutchGroin", "DieCrushed2"});
}
constexpr int FirstOf(DieAnim) { return 501; }

/// How somebody dies: in one of these animations, or else as a ragdoll.
struct DiePosture {
    struct Anim {
        bool apply = false;
        std::vector<DieAnim> bulletAnimList; ///< by most kinds of hits; empty: backwards
        std::vector<DieAnim> hitAnimList;    ///< by what falls on them; empty: crushed
        const FieldList& Fields() const;
    };
    struct Bone {
        bool apply = false;
        std::vector<DieAnim> hipAnimList;
        const FieldList& Fields() const;
    };

    Anim anim;
    Bone bone;

    /// The animation's id, drawn among those that fit. Empty for a ragdoll.
    std::string GetDieAnim(HitType type, bool atHips) const;
    const FieldList& Fields() const;
};
