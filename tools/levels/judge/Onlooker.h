#pragma once

#include "levels/judge/Trial.h"

namespace levels {

/// Has a look from time to time, as long as a fight lasts: `class Idleness : public Onlooker<Idleness>` has
/// `Pause`, in seconds, and `Look`.
template <class Eyes> class Onlooker : public Component {
public:
    static Eyes& In(Trial& trial) {
        Eyes& eyes = trial.GetWorld().Create("Eyes").template Add<Eyes>();
        eyes.trial_ = &trial;
        return eyes;
    }
    void OnFrame() final {
        if (Trial::IsOver() || trial_->Now() < now_ + Eyes::Pause)
            return;
        now_ = trial_->Now();
        static_cast<Eyes&>(*this).Look();
    }

protected:
    const Trial* trial_ = nullptr;
    double now_ = 0; ///< second of the fight, at the last look
};

} // namespace levels
