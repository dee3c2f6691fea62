#pragma once

/// Names the windows around a race.
void RegisterRacingWindows();
