#pragma once

#include "engine/animation/Animator.h"

/// A window of the theatre. Its animator has the flag `open`, and reports 0 for the state in which it opens
/// and 1 for the one in which it closes.
class TheatreBase : public Component, public animation::IAnimListener {
public:
    using Call = std::function<void(TheatreBase&)>;

    Ref<animation::Animator> anim; ///< authored

    void Play(Call closed); ///< opens
    void Stop();            ///< closes, and says when it has

    void OnAnimStart(int) override {}
    void OnAnimEnd(int state) override;
    void OnFirstFrame() override { anim->Listen(this); }
    const FieldList& Fields() const override;

private:
    Call endCallback_;
};
