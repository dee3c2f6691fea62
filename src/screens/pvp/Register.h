#pragma once

/// Names the windows around a match: the lobby, the wait, and what is won.
void RegisterPvpWindows();
