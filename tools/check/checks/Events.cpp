// What hangs on the wall of the event hub, and the places of the shooting range.
#include "Check.h"

#include "data/rows/Progress.h"
#include "data/tables/ConfigManager.h"
#include "gameplay/side/range/TargetCtrl.h"
#include "support/ScriptedPlayer.h"

namespace {

const Check eventsCheck("Events", [](Findings& findings) {
    const ScriptedPlayer game;
    if (findings.Means("tables/Activity")) {
        // Counts the rows while it compares: the third row must have the id "2". After the loop it
        // equals the number of rows, which the next demand relies on.
        int place = 0;
        for (const ActivityEntity& row : ConfigManager::Instance()->lstActivityEntity)
            if (row.id != std::to_string(place++))
                findings.Report("tables/Activity.tsv",
                                "row " + row.id + ": a row's place is its mode, and its id says the same");
        // One of the names of ActivityType gets no row, hence the 1 taken off.
        if (place != std::ssize(NamesOf(ActivityType{})) - 1)
            findings.Report("tables/Activity.tsv", "each mode has one row");
    }
    findings.Each("templates/Bundles/MissionPrefabs", ".json", [](const std::string& name) {
        const auto* range =
            World::Current().templates.Get("Bundles/MissionPrefabs/" + name).GetBelow<TargetCtrl>(true);
        // A prefab without a TargetCtrl gives a null pointer and is passed over. Ten places
        // satisfy a `waveTargetMax` of 10, nine do not.
        if (range && std::ssize(range->allSpawnList) < range->waveTargetMax)
            throw std::runtime_error("a wave takes up to " + std::to_string(range->waveTargetMax) +
                                     " places");
    });
});

} // namespace
