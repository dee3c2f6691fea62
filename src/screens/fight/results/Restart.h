#pragma once

inline constexpr int RestartCosts = 1; ///< energy

/// Begins the mission anew, once it is paid; answers whether it was. Without enough energy the player is
/// asked to buy some, which tries again. As long as there is no window for that, the title comes back.
bool RestartMission();
