#pragma once

#include "app/ui/Navigation.h"

/// Opens the library on one class of weapons. The reason decides what it shows first.
void OpenLibrary(TiaoZhuanType reason, WeaponType type);

/// Asks for a film and does `watched` at its end; a toast says so when there is none now.
void AskForFilm(int placement, const PanelAction& watched);

/// Turns the background of the menus to one of its pages.
void TintBackground(int page);

constexpr int TrialPlacement = -27; ///< of the film that pays for a trial
