// Levels with the camera: what they want can be had, and the film is long enough for it.
#include "Check.h"

#include "gameplay/missions/story/MainController.h"
#include "gameplay/shooting/player/PlayerController.h"
#include "support/ScriptedPlayer.h"

namespace {

// Reads each level from its template, without starting it. Only a level with a MainController
// whose first PlayerController is in Photo mode is asked further; the rest return without a
// finding.
const Check photosCheck("Photos", [](Findings& findings) {
    const ScriptedPlayer game;
    findings.Each("templates/Bundles/MissionPrefabs", ".json", [](const std::string& name) {
        const SceneObject& level = ScriptedPlayer::GetWorld().templates.Get("Bundles/MissionPrefabs/" + name);
        const auto* story = level.Get<MainController>();
        const auto players = level.GetAll<PlayerController>(true);
        if (!story || players.empty() || players.front()->fightMode != PlayerController::FightMode::Photo)
            return;
        const int wanted = story->photoPassElement.targetPhotoNum;
        // With three pictures listed, 0 and 4 are refused and 3 passes; std::ssize keeps the
        // comparison signed.
        if (wanted < 1 || wanted > std::ssize(story->photoPassElement.photoElementList))
            throw std::runtime_error("it wants " + std::to_string(wanted) + " pictures, and lists others");
        // As many as wanted is enough: five pictures pass with a film of 5 and fail with 4.
        if (story->photoFilmAmount < wanted)
            throw std::runtime_error("the film is shorter than its pictures");
    });
});

} // namespace
