#pragma once

#include "app/ui/Navigation.h"
#include "core/PanelName.h"

/// Opens the library on one class of weapons. The reason decides what it shows first.
void OpenLibrary(TiaoZhuanType reason, WeaponType type);

/// The screen where the player gets better for a mission, and what it is opened with.
struct BetterWay {
    PanelName screen;
    TiaoZhuanType reason{};
    ActionItemBase payload{};
    const char *name = "home_UPGRADES", *icon = "arrow-up"; ///< of the button that leads there
};
std::optional<BetterWay> WayToBetter(const MissionEntity& mission); ///< nothing where nothing would help
void GoToBetter(const MissionEntity& mission);                      ///< from the map

/// Asks for a film and does `watched` at its end; a toast says so when there is none now.
void AskForFilm(int placement, const PanelAction& watched);

/// Turns the background of the menus to one of its pages.
void TintBackground(int page);

constexpr int TrialPlacement = -27; ///< of the film that pays for a trial
