#pragma once

#include "app/ui/PanelAction.h"
#include "core/PanelName.h"

enum class TiaoZhuanType;

// The ways out of a running or a lost mission. While one is taken, all others do nothing and answer false.

enum class RestartFrom { Pause, Loss };

std::optional<int> RestartPrice(RestartFrom from); ///< energy; nothing where there is no restart

/// Begins the mission anew, once it is paid; answers whether it was. Without enough energy the player is
/// asked to buy some, which tries again.
bool RestartMission(RestartFrom from);
/// Begins the endless race anew for a ticket. Without one nothing happens. No window offers it.
bool ReStartRacingLoop();

/// Whether the player may leave now: the first three levels follow each other.
bool HasWayOut();
/// Before the fight, when nothing has to stand still for them.
void ShowWaysOut();
/// Ends a pause. Before the fight nothing has stood still, and nothing happens.
void GoOnFromPause();
bool IsPaused();

/// Back to the menus, into this window.
bool LeaveMission(PanelName panel, TiaoZhuanType reason = {}, ActionItemBase payload = {});
