// Waves of the side modes: there are as many thieves and windows as one may ask for, and each fright exists.
#include "Check.h"

#include "gameplay/side/candy/TowerDefenseCtrl.h"
#include "gameplay/side/theatre/TheatresCtrl.h"
#include "rules/liveops/festivals/FestivalManager.h"
#include "support/ScriptedPlayer.h"

namespace {

// The most weights that `halloScareProlist` may have; a shorter list passes.
constexpr int Frights = 4;

// Throws at the first demand that fails, so the later demands on the same file are not asked.
void Require(bool holds, const char* otherwise) {
    if (!holds)
        throw std::runtime_error(otherwise);
}

const Check festivalsCheck("Festivals", [](Findings& findings) {
    const ScriptedPlayer game;
    Templates& templates = ScriptedPlayer::GetWorld().templates;
    findings.Each("templates/Bundles/MissionPrefabs", ".json", [&](const std::string& name) {
        const auto* defence = templates.Get("Bundles/MissionPrefabs/" + name).Get<TowerDefenseCtrl>();
        // Most files have no such component. `!defence ||` lets them pass and keeps the null
        // pointer from being followed, so each demand has to begin with it.
        Require(!defence || defence->maxNpcCount <= std::ssize(defence->templateNpcList),
                "a wave wants more thieves than there are");
        Require(!defence || defence->missionTime > 0, "it has no time");
    });
    findings.Each("scenes", ".json", [&](const std::string& name) {
        const auto* theatre = templates.GetScene(name).GetBelow<TheatresCtrl>(true);
        // Only windows marked `use` count: with six TheatreSpawn of which four are in use, a
        // `waveTheatreMax` of 5 is refused.
        Require(!theatre || theatre->waveTheatreMax <=
                                std::ranges::count(theatre->Object().GetAll<TheatreSpawn>(true), true,
                                                   &TheatreSpawn::use),
                "a wave wants more windows than there are");
    });
    findings.Each("templates/managers", ".json", [&](const std::string& name) {
        const auto* festivals = templates.Get("managers/" + name).Get<FestivalManager>();
        // Four weights or fewer pass, a fifth would belong to no fright.
        Require(!festivals || std::ssize(festivals->halloScareProlist) <= Frights,
                "there are more weights than frights");
    });
});

} // namespace
