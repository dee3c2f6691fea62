/*
 * Builds the world and hooks the game into it: reading of content, the shell's questions, the date
 * and the boot are set first, and then the scene is loaded, whose GameController runs Boot. A
 * table fault there is kept as text, announced and thrown on.
 */
#include "main/Game.h"

#include "app/GameController.h"
#include "app/GameManager.h"
#include "app/bundles/BundlesManager.h"
#include "data/tables/TableRows.h"
#include "host/desk/TrueDate.h"
#include "main/Boot.h"
#include "main/Register.h"

namespace {

/// Out of a loaded bundle while the game runs from bundles, else from the packaged files.
std::optional<std::string> ReadContent(const std::string& file) {
    if (GameController::HasInstance() && GameController::Instance()->applyAB)
        if (auto text = BundlesManager::Instance()->Read(file))
            return text;
    // Packed files go by names without an extension: "a/b.txt" is read as "a/b", and a name
    // without a dot stays whole.
    return Resources::Packed().Read(file.substr(0, file.rfind('.')));
}

} // namespace

Game::Game(std::uint64_t seed, const std::string& scene, std::string language)
    : language_(std::move(language)), world(seed),
      input(world, input::Actions(Resources::Packed().FileOf("input"))), kit(Resources::Packed().Folder()),
      root(world, input) {
    RegisterEverything();
    world.templates.readFile = ReadContent;
    world.templates.GetScene(scene); // throws here, where somebody can still tell the player
    UpperFloors::Set(&floors_);
    world.clock.date = desk::TrueDate::AtStart();
    GameController::boot = [this] { Boot(); };
    world.scenes.Load(scene);
}

Game::~Game() {
    // Both hooks are static and point into this object, so they must not outlive it.
    GameController::boot = [] {};
    UpperFloors::Set(nullptr);
}

void Game::Close() {
    constexpr double secondsOfHost = 0.3;
    if (!GameController::HasInstance() || !GameController::Instance()->missionCtrl)
        return;
    world.Pause(true);
    // Gives the host time to hear of the lost match before the program ends.
    world.Run(secondsOfHost);
}

void Game::Boot() {
    try {
        BootGame();
        GameManager::Instance()->Speak(language_);
    } catch (const TableError& fault) {
        // Stored before onFault, so that the handler can already ask Fault().
        fault_ = fault.what();
        onFault();
        throw;
    }
}
