#pragma once

#include "levels/judge/Onlooker.h"

class NpcController;

namespace levels {

/// Sees who is steady, has somebody fall before his eyes, and goes on as if nothing were.
class Unmoved : public Onlooker<Unmoved> {
public:
    static constexpr double Pause = 0.2;
    void Look();

    std::set<std::string> names; ///< so far

private:
    struct Witness {
        Ref<NpcController> who;
        std::string does; ///< when it happened
        double since;
    };
    void FindWitnesses(const NpcController& fallen);

    std::set<const void*> fallen_;
    std::vector<Witness> witnesses_;
};

} // namespace levels
