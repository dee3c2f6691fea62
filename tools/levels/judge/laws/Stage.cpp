// A level shows its question before anybody touches the mouse.
#include "levels/judge/Laws.h"

namespace levels {

namespace {

constexpr RuleOfWatch stageRules[]{
    [](const Level&, const Watch& watch) -> std::string {
        return watch.unseen.empty() ? "" : "the first picture does not show " + Join(watch.unseen, ", ");
    },
    [](const Level&, const Watch& watch) -> std::string {
        return watch.hasBegun ? "" : "nobody does anything in the first picture for six seconds";
    },
    [](const Level&, const Watch& watch) -> std::string {
        // More than half of the looks must be covered before this counts: of 6 looks, 3 pass and 4
        // do not. No looks at all compare 0 with 0 and pass. The answer stops at the first name
        // over the limit.
        for (const auto& [name, cover] : watch.covers)
            if (2 * cover.covered > cover.looks)
                return name + " is behind " + cover.what + " in the first picture";
        return "";
    },
};

} // namespace

constinit const Law StageLaw{.ofWatch = stageRules};

} // namespace levels
