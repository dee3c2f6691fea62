#pragma once

#include "engine/base/Ref.h"

#include <string>
#include <vector>

#include <glm/glm.hpp>

class NpcController;
class VehicleController;

/// Somebody who has been felled, from now on: whether he comes to rest, lying on something.
class Fallen {
public:
    explicit Fallen(const NpcController& who);

    /// What is wrong with him so many seconds later, in words; empty: nothing.
    std::string Fault(float seconds) const;

private:
    struct Carrier {
        Ref<VehicleController> vehicle;
        glm::vec3 was;
    };

    float Speed(float seconds) const;

    Ref<const NpcController> who_;
    std::vector<glm::vec3> were_; ///< his points
    std::vector<Carrier> carriers_;
};
