#include "levels/judge/Laws.h"

namespace levels {

namespace {

constexpr RuleOfWatch fallRules[]{
    [](const Level&, const Watch& watch) -> std::string {
        std::string all;
        for (const auto& [name, fault] : watch.falls.faults)
            all += (all.empty() ? "" : "; ") + fault;
        return all;
    },
};

} // namespace

constinit const Law FallLaw{.ofWatch = fallRules};

} // namespace levels
