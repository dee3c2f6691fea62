#pragma once

#include <string_view>
#include <vector>

/// Something that a developer does to the running game by typing its name: see Terminal. Nothing in the game
/// calls one. A new one is one entry in the file of its area; a new area is a file, a line here and a word in
/// `Areas` of Terminal.cpp.
struct DeveloperAction {
    std::string_view name;
    std::string_view help; ///< what it does, with the settings that it reads
    void (*run)();         ///< what it logs is shown on the terminal
};

using DeveloperActions = std::vector<DeveloperAction>;

DeveloperActions ArsenalActions();
DeveloperActions CardActions();
DeveloperActions EconomyActions();
DeveloperActions MatchActions();
DeveloperActions MissionActions();
DeveloperActions RacingActions();
DeveloperActions ShellActions();
DeveloperActions SideActions();
DeveloperActions TaskActions();
DeveloperActions TrialActions();
