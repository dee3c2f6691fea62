#pragma once

#include "app/IBehaviorAble.h"
#include "engine/base/Fields.h"

/// Animations that an actor plays for a while, one after the other or drawn.
struct AnimElement {
    enum class Mode { SequentialPlay, RandomPlay };
    struct AnimParam {
        bool once = false;  ///< played at most once, when one after the other
        std::string id;     ///< "101"
        float duration = 0; ///< seconds until the next one

        bool Able = true; ///< may still be played
        const FieldList& Fields() const;
    };

    Mode mode = Mode::SequentialPlay;
    float time = 0; ///< seconds of the whole
    std::vector<AnimParam> animParams;
    const FieldList& Fields() const;

    bool CanPlay() const { return time > 0 && !animParams.empty(); }
    int GetFirstAnimIndex() const;
    int GetNextAnimIndex(int index) const; ///< -1: none is left
};

constexpr auto NamesOf(AnimElement::Mode) {
    return std::to_array<std::string_view>({"SequentialPlay", "RandomPlay"});
}

/// How far an actor has got with an AnimElement.
struct AnimPlayback {
    float timer = 0;     ///< seconds since it began
    float timerAnim = 0; ///< seconds left of the current animation
    int index = 0;       ///< to be played next

    static AnimPlayback Begin(const AnimElement& element) { return {0, 0, element.GetFirstAnimIndex()}; }
    /// One frame. False when it is over; then it stands at the beginning again.
    bool Step(AnimElement& element, IBehaviorAble& actor, float seconds);
};
