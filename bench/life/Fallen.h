#pragma once

#include "engine/animation/BodyPoints.h"
#include "engine/base/Ref.h"
#include "engine/world/Transform.h"

#include <string>
#include <vector>

class NpcController;
class VehicleController;

/// Somebody who has been felled, from now on: whether he comes to rest, lying on something.
class Fallen {
public:
    explicit Fallen(const NpcController& who);

    /// From time to time, for who is also watched while he falls.
    void Watch();
    bool LiesStill() const; ///< or sits, or hangs
    /// What is wrong with him so many seconds after the last look, in words; empty: nothing.
    std::string Fault(float seconds) const;

private:
    struct Carrier {
        Ref<VehicleController> vehicle;
        Transform was;
    };
    struct Moment {
        std::optional<animation::BodyPoints> body;
        std::vector<Carrier> carriers;
        double at = 0; ///< seconds
    };

    Moment Now() const;
    static float WaySince(const Moment& then, const animation::BodyPoints& now);

    Ref<const NpcController> who_;
    Moment last_;
    Moment lay_;   ///< when he came to lie, and no longer skidded
    Moment stood_; ///< when he moved last
};
