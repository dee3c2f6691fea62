#include "main/Game.h"

#include "app/GameController.h"
#include "app/GameManager.h"
#include "app/bundles/BundlesManager.h"
#include "data/tables/TableRows.h"
#include "main/Boot.h"
#include "main/Register.h"

namespace {

/// Out of a loaded bundle while the game runs from bundles, else from the packaged files.
std::optional<std::string> ReadContent(const std::string& file) {
    if (GameController::HasInstance() && GameController::Instance()->applyAB)
        if (auto text = BundlesManager::Instance()->Read(file))
            return text;
    return Resources::Packed().Read(file.substr(0, file.rfind('.')));
}

std::string FullName(const std::string& language) {
    const auto name = language.empty() ? std::string() : GameManager::LanguageNamed(language);
    if (!name)
        throw std::invalid_argument("--language " + language + ": the game does not speak it");
    return *name;
}

Game* current = nullptr;

} // namespace

Game::Game(std::uint64_t seed, const std::string& scene, const std::string& language)
    : language_(FullName(language)), world(seed),
      input(world, input::Actions(Resources::Packed().FileOf("input"))), kit(Resources::Packed().Folder()),
      root(world, input) {
    if (Resources::Packed().FileOf("scenes/" + scene).empty())
        throw std::invalid_argument("--scene " + scene + ": there is no such scene");
    current = this;
    RegisterEverything();
    UpperFloors::Set(&floors_);
    world.clock.date = Date::LocalNow();
    world.templates.readFile = ReadContent;
    GameController::boot = [] {
        try {
            BootGame();
            GameManager::Instance()->Speak(current->language_);
        } catch (const TableError& fault) {
            current->fault_ = fault.what();
            current->onFault();
            throw;
        }
    };
    world.scenes.Load(scene);
}

Game::~Game() {
    current = nullptr;
    UpperFloors::Set(nullptr);
}
