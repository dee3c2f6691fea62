#pragma once

#include "core/PanelName.h"
#include "engine/files/Preferences.h"
#include "gameplay/missions/MissionCtrl.h"
#include "main/Game.h"

namespace ui {
class Button;
}

/// Plays the whole game as somebody with a mouse does: taps buttons, turns the view, opens the scope, waits
/// for a clear line and fires. Where people stand it asks, as a player sees it. What it waits for in vain it
/// throws as std::runtime_error. Needs a `Preferences`, as the game does.
///     ScriptedPlayer player;
///     player.StartGame();
///     player.Shoot("Milo Brass");
///     player.Tap(PanelName::SuccessWindow, "btn_next");
class ScriptedPlayer {
public:
    explicit ScriptedPlayer(std::uint64_t seed = 1) : game(seed) {}

    void StartGame();  ///< from the title into the fight
    void AwaitFight(); ///< through loading and briefing
    bool Sees(PanelName window) const;
    void AwaitWindow(PanelName window);
    /// Waits until nothing covers the button, and presses it.
    void Tap(PanelName window, const char* button);

    NpcController& Person(std::string_view name) const; ///< of the running level
    /// Follows this one through the open scope until a bullet would hit nobody else, and fires.
    void Shoot(std::string_view name);
    void ShootThrough(std::string_view name); ///< when somebody else stands in the line, too
    void ShootAt(glm::vec3 place);

    void Wait(const std::string& what, const std::function<bool()>& done, double longest = 60);

    Game game;

private:
    ui::Button* Reachable(PanelName window, const char* button) const;
    void Press(std::string_view key);
    void OpenScope();
    bool Fires();
    float TurnTo(glm::vec3 place);
    std::vector<const NpcController*> InLine() const; ///< whom a bullet would hit now
    void Follow(const NpcController& person, const std::function<bool()>& isMoment);
};
