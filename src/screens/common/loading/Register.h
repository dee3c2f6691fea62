#pragma once

/// Makes the windows known that cover a switch of scenes.
void RegisterLoadingWindows();
