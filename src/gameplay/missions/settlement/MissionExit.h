#pragma once

/// The way out of a won mission: its last cutscene, the cards between two chapters, then the next level or
/// the menus. Goes on by itself when the mission and its windows are gone. What a row names and nobody has is
/// skipped. Modes without levels lead straight to the map.
void LeaveWonMission();
