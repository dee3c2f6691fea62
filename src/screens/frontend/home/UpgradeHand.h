#pragma once

#include "app/ui/FairyUIBase.h"
#include "app/ui/Navigation.h"
#include "rules/progress/Campaign.h"

/// Lets the hand point at the way to the upgrades, if a lesson waits there: the scope after 1-4, the muffler
/// after 1-5. Each comes once a run at most, in the hub or on the map, so that it never locks a player in.
bool PointAtUpgrade(const Ref<ui::Object>& button);

/// Lets the hand point once at the way to a mode that has opened, unless the player has been there. He may go
/// elsewhere.
bool PointAtDoor(FairyUIBase& window, Campaign::Door door, const Ref<ui::Object>& button);

/// For the button of the upgrades. A press that the hand asked for has no reason.
void OpenUpgrade(TiaoZhuanType reason);
