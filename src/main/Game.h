#pragma once

#include "engine/files/Resources.h"
#include "engine/input/Input.h"
#include "engine/ui/Root.h"
#include "engine/ui/files/Kit.h"
#include "engine/world/World.h"
#include "main/Floors.h"

/// The whole game but for what a machine may lack: picture, sound and window. The main program gives it
/// those; tests step it as it is. Needs a `Preferences`.
///     Game game(seed);
///     game.world.Run(3); // the title stands
class Game {
public:
    /// `language` is a name of GameManager's, such as "German"; empty: that of the settings. Throws, with the
    /// file's name, when the scene is missing or broken.
    explicit Game(std::uint64_t seed, const std::string& scene = "Start", std::string language = "");
    ~Game();
    Game(const Game&) = delete;
    Game& operator=(const Game&) = delete;

    /// Why the game cannot go on; empty as long as it can.
    const std::string& Fault() const { return fault_; }
    std::function<void()> onFault = [] {}; ///< called at once
    /// The player closes the program. Who leaves a match that way has lost it, and the host hears of it.
    void Close();

private:
    void Boot();

    Floors floors_;
    std::string fault_;
    std::string language_;

public:
    World world;
    input::Input input;
    ui::Kit kit;
    ui::Root root;
};
